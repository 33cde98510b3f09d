import { shortDate } from '../../../model/dates'
import { writtenSo } from '../../assistant'
import type { Found, Skill, Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { boughtByBooks, paymentSaid } from '../../money'
import { bookkeepers, colleagueByJob } from '../../people'
import { applicantCalled, noMeetingWith } from './colleague-called'
import { whoRunsSales } from './who-runs-sales'

/**
 * To whoever sees no lead, that none of theirs waits would be wrong. Sellers who don't run sales see their own alone: what could
 * be everybody's says so.
 */
export const forSellers = (one: Skill): Skill => ({
  ...one,
  run: async (work, { own, ...said }) => {
    const values = own && !said.who ? { ...said, who: work.me } : said
    const level = (await work.ask('boot')).me.leads
    if (level) {
      // the days on which they will buy lie ahead, whatever was kept
      const when = values.about === 'closing' ? undefined : values.when
      const isOfOther = level !== RUNS_SALES && values.who && !isMe(work, values.who)
      // whomever they name, its figures are their own
      if (isOfOther && one.by === 'leads.figures.get') return othersUnseen(work)
      const told =
        (await beforeLeads(work, when)) ??
        (await insteadOfLead(work, values.lead)) ??
        (await one.run(work, values))
      const { who } = one.takes
      // whom the others meet, all of them see; and who has to be named, or is handed a lead, is given something
      const isOfAll =
        who &&
        !who.question &&
        !who.form &&
        one.name !== 'leads_meetings' &&
        // whoever names nobody asks whom to call themselves
        !(one.name === 'leads_due' && !values.who) &&
        !isMe(work, values.who)
      if (level === RUNS_SALES && one.takes.own && isMe(work, values.who) && !('found' in told)) {
        const all = await one.run(work, { ...said, who: undefined })
        return 'found' in all ? { ...all, text: `None is yours. Of the whole team:\n\n${all.text}` } : told
      }
      if (level === RUNS_SALES || !isOfAll || 'acts' in told) return told
      if (told.found) return { ...told, text: `${ONLY_OWN}.\n\n${told.text}` }
      // that somebody else has none would be wrong, too
      return values.who ? othersUnseen(work) : told
    }
    // whoever keeps the books tells of a customer's payment
    if (one.name === 'lead_won' && typeof values.paid === 'string') return paymentSaid(work, values.paid)
    if (one.name === 'leads_customers') {
      const bought = await whereOpen(boughtByBooks(work, values.when))
      if (bought) return bought
    }
    const { lead, about, price } = values
    if (price)
      return {
        text: `What was paid, and who owes what, isn’t open to you: ask ${await bookkeepers(work)}.`,
      }
    if (typeof lead !== 'string') return sellsNothing(work)
    const isMet = about === 'meeting'
    return (
      (isMet && (await noMeetingWith(work, lead))) ||
      (await applicantCalled(work, lead)) ||
      sellsNothing(work)
    )
  },
})

/** “Nasima Akter” may have applied for a job, and be no lead. */
async function insteadOfLead(work: Work, typed: unknown) {
  if (typeof typed !== 'string' || (await work.ask('leads.find.list', typed)).length) return undefined
  return applicantCalled(work, typed)
}

/** A nought would say that nothing was sold, where nobody wrote it down. */
export async function beforeLeads(work: Work, when: unknown): Promise<Found | undefined> {
  const { to = '', label } = (when ?? {}) as { to?: string; label?: string }
  if (!to || to >= work.today) return undefined
  const { began } = await work.ask('leads.figures.get', { from: to, to })
  return began && to < began
    ? {
        text: `Leads hold nothing from before ${shortDate(began)}, so I can’t tell how it was ${label}.`,
      }
    : undefined
}

export async function sellsNothing(work: Work): Promise<Found> {
  const knows = await colleagueByJob(work, /sales manager|head of sales/i)
  // "who do I call if I'm late?", asked on the sewing floor
  if (work.asked && !OF_SALES.test(work.asked))
    return {
      text: `I’m not sure what you mean. Say it in other words${knows ? `, or ask ${knows} if it is about sales` : ''}.`,
    }
  return {
    text: `You don't work with leads${knows ? `: ask ${knows}` : ', and an owner can change that'}.`,
  }
}

const OF_SALES = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:leads?|sales?|sell(?:s|ing|ers?)?|sold|customers?|clients?|buyers?|demos?|follow|deals?|meetings?|targets?|orders?|bikri|becha|লিড|সেলস?|বিক্রি|কাস্টমার|ক্রেতা|বায়ার|ডেমো|মিটিং|টার্গেট|অর্ডার)',
)

const RUNS_SALES = 'manager'
const ONLY_OWN = 'You see only your own leads and sales'
export const othersUnseen = async (work: Work) => ({
  text: `${ONLY_OWN}: ask ${await whoRunsSales(work)} for those of others.`,
})

const isMe = ({ me }: Work, who: unknown) =>
  typeof who === 'object' && who !== null && 'id' in who && who.id === me.id
