/*
 * Answers for how much was sold, from the books if they give an answer and otherwise from Leads.
 * run goes through the sources in a fixed order and stops at the first that settles it: the books,
 * then the access to Leads, then whether Leads can tell about those days. After that the figures
 * are worded in one of two ways, depending on whether they carry revenue.
 */
import { formatTaka } from '../../../model/money-text'
import { plural } from '../../../model/words'
import { daysOfMoney, skill, someForm } from '../../kernel/skill'
import { soldByBooks } from '../../money'
import { soldBy, thisMonth, WON } from './figures-skills'
import { beforeLeads, sellsNothing } from './for-sellers'

export const soldSkill = skill({
  comparedBy: { skill: 'money_compare', about: 'sales' },
  name: 'leads_revenue',
  title: 'Look for how much was sold',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'For how much did we sell {when}?',
    'How much money did sales bring in {when}?',
    'What is our sales revenue {when}?',
    'How are sales {when}?',
    '{when} সেলস কেমন?',
    '{when} বিক্রি কেমন?',
    'What were our sales {when}?',
    'Total sales {when}',
    'What is the total value of the deals won {when}?',
    '{when} আমাদের কত বিক্রি হয়েছে?',
    '{when} কত টাকার বিক্রি হয়েছে?',
    '{when} মোট সেল কত টাকা?',
  ],
  takes: {
    when: daysOfMoney('which days; without them, this month'),
    won: someForm('only where they ask what was won, such as "won"', WON),
  },
  async run(work, { when, won: isWon }) {
    // The days fall back to this month here, but when is left as it was: beforeLeads gets only
    // what was really asked for.
    const days = when ?? thisMonth(work)
    // sellers win only some of what the company sells: whoever sees the books gets all of it, and needs no leads for that
    // what was won stands in Leads alone, and isn't invoiced yet
    const { found, isShut } = isWon ? {} : await soldByBooks(work, days)
    // For a question about what was won, the books were never asked, so both values are undefined.
    // It goes on to Leads without the remark about closed books.
    if (found) return found
    if (!(await work.ask('boot')).me.leads) return sellsNothing(work)
    const unkept = await beforeLeads(work, when)
    if (unkept) return unkept
    const { from, to, label } = days
    const { revenue, customers, people } = await work.ask('leads.figures.get', { from, to })
    const won = plural(customers.won, 'customer')
    const page = work.link('Leads', 'leads.team')
    const begin = isShut
      ? 'The company’s revenue is in its books, which aren’t open to you. I can only tell what was won in Leads:\n'
      : ''
    // Without revenue the asker hears only of their own sales. If those come to 0, no amount is
    // told, and the last sentence says "was sold" and not "others sold".
    if (!revenue) {
      const own = await soldBy(work, people, days)
      return {
        text: `${begin}You won **${won}** ${label}${own ? `, for **${formatTaka(own)}** before VAT` : ''}. For how much ${own ? 'others sold' : 'was sold'} is open to those who run sales: see ${page}.`,
      }
    }
    // The text keeps the two amounts apart, while found adds them up: 80,000 once and 5,000 a
    // month make 85,000.
    const { monthly, once, isRecurring } = revenue
    return {
      text: `${begin}**${formatTaka(once)}** was sold ${label}${isRecurring ? `, and ${formatTaka(monthly)} a month besides` : ''}, to ${won} won in Leads, before VAT: see ${page}.`,
      found: formatTaka(once + monthly),
    }
  },
})
