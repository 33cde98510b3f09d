/*
 * Tells people what was kept back from their own pay for a loan or an advance, added up from their
 * pay slips. What is left to pay back isn't on the slips, so each answer sends them to the pay
 * office for it.
 */
import { monthYear } from '../../../model/dates'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { pointsOf } from '../../kernel/points'
import { skill } from '../../kernel/skill'
import { payOffice } from './pay-office'
import { takenOffIn } from './taken-off'

/** What is still to be paid back stands in the books alone, which they don't see: their slips have what was kept back so far. */
export const ownLoan = skill({
  name: 'salary_loan',
  ofOther: 'salary_kept_back',
  title: 'Look what is kept back for your loan',
  module: 'payroll',
  by: 'payroll.slips.figures',
  asked: [
    'Do I have a loan from the company?',
    'How much of my loan is left?',
    'How much of my advance did I pay back?',
    'আমার কি কোনো লোন আছে?',
    'আমার লোন কত বাকি?',
    'আমার অগ্রিমের কত টাকা কাটা হয়েছে?',
  ],
  hears: text => (OWES_COMPANY.some(form => form.test(text)) ? {} : undefined),
  takes: {},
  async run(work) {
    const slips = await work.ask('payroll.slips.figures')
    const office = await payOffice(work)
    // The first slip is taken for the newest, so this counts on the list coming newest first.
    const [newest] = slips
    if (!newest)
      return {
        text: `What is kept back for a loan or an advance stands on your pay slips, and there is none of yours yet. Whether you owe the company anything, ${office} can tell you.`,
      }
    // Slips without a loan are left out before adding up, so that the list names just the months
    // that make up the total: 2,000 in two months and nothing in a third gives 4,000 and two
    // points.
    const paid = slips.filter(({ loan }) => loan)
    const rest = `What is still left to pay back doesn’t stand there: ask ${office}.`
    if (!paid.length)
      return {
        text: `By your pay slips, **nothing** was kept back for a loan or an advance: the newest is of ${work.link(monthYear(newest.month), 'documents.hub', { id: newest.id })}. ${rest}`,
      }
    const total = formatTaka(sumOf(paid, slip => takenOffIn([slip], ['loan'])))
    return {
      text: [
        `**${total}** was kept back from your pay for a loan or an advance, by your pay slips:`,
        ...pointsOf(
          paid,
          slip =>
            `${work.link(monthYear(slip.month), 'documents.hub', { id: slip.id })}: ${formatTaka(takenOffIn([slip], ['loan']))}`,
          work.link('My pay slips', 'people.payslips'),
        ),
        rest,
      ].join('\n'),
      found: total,
    }
  },
})

const COMPANY = '(?:(?:the|my|our) )?(?:company|factory|office|কোম্পানি|ফ্যাক্টরি|অফিস|কারখানা)'
const AT_MINE = '(?:amar|আমার) (?:ka(?:ch|s)h?e|কাছে)'
const GETS = '(?:pabe|pay|pai|পাবে|পায়)'
/**
 * The lookarounds stand in for `\b`, which doesn't know Bangla letters: a form mustn't begin or
 * end within a longer word. The pattern is normalised, so the text has to come in the same form to
 * match.
 */
const form = (source: string) =>
  new RegExp(`(?<![\\p{L}\\p{M}])(?:${source})(?![\\p{L}\\p{M}])`.normalize('NFKC'), 'iu')

/** "How much do I owe the company?", "company amar kache koto taka pabe": without them, it is heard as what is owed to others. */
const OWES_COMPANY = [
  form(`(?:do|did) i (?:still )?owe (?:(?:any(?:thing| money)?|money) )?(?:to )?(?:${COMPANY}|you|us)`),
  form(`${AT_MINE} ${COMPANY} (?:\\S+ ){0,3}${GETS}`),
  form(`${COMPANY} (?:ki |কি )?${AT_MINE} (?:\\S+ ){0,3}${GETS}`),
]
