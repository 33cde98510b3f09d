import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { skill, somebody, someDays, type Work } from '../../kernel/skill'
import { thisMonth } from './figures-skills'
import { openLeads } from './find-lead'

/** "What is my target?", "how much is left?", "koto baki" */
export const HOW_MUCH_LEFT = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how (?:much|many)(?: more)?(?: (?:is|are|do i have|still))*(?: (?:left|missing|to go))?|(?:ar |আর )?(?:koto|koyta|কত|কয়টা) (?:baki|বাকি)(?: (?:ache|ase|আছে))?)[^\\p{L}\\p{M}]*$',
)

export const salesTarget = skill({
  name: 'sales_target',
  title: 'Look how sales stand against the target',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'How are we doing against the sales target {when}?',
    'Did we reach our sales target {when}?',
    'How much of the sales target has {who} reached {when}?',
    'What is my sales target {when}?',
    '{when} সেলস টার্গেট কতটুকু হয়েছে?',
    '{who} এর {when} সেলস টার্গেট কত হয়েছে?',
  ],
  takes: {
    when: someDays('which days; without them, this month'),
    who: somebody('one of the sellers; without it, all whom they see'),
  },
  next: (text, before) => (HOW_MUCH_LEFT.test(text) ? { skill: 'sales_target', values: before } : undefined),
  async run(work, { when, who }) {
    const { from, to, label } = when ?? thisMonth(work)
    if (from > work.today) return { text: noSalesTarget(work) }
    const { people, customers, revenue } = await work.ask('leads.figures.get', { from, to })
    const noTarget = noSalesTarget(work)
    const seller = people.find(({ id }) => id === who?.id)
    if (who && !seller) return { text: `${who.name} has no sales that you can see. ${noTarget}` }
    const won = plural(seller ? seller.won : customers.won, 'customer')
    if (seller) {
      const { target, ramp, me } = await openLeads(work)
      // whoever just started has a target of their own, which only they see
      const calls =
        seller.id === me.id
          ? `The target is ${plural(target, 'call')} a day. `
          : ramp
            ? ''
            : `The target is ${plural(target, 'call')} a day, unless they just started. `
      return {
        text: `${work.person(seller.id, seller.name)} made **${plural(seller.calls, 'call')}** ${label}, and won **${won}**. ${calls}${noTarget}`,
        found: won,
      }
    }
    const whose = revenue ? 'We won' : 'You won'
    const sold = revenue ? `, and sold for **${formatTaka(revenue.once + revenue.monthly)}** before VAT` : ''
    return { text: `${whose} **${won}** ${label}${sold}. ${noTarget}`, found: won }
  },
})

export const noSalesTarget = (work: Work) =>
  `No target for sales is kept in Leads, only one for calls. What the company aims for is under ${work.link('Goals', 'projects.goals')}.`
