/*
 * Tells how an advance or another deduction is dealt with, and enters none itself. run picks its
 * answer by three things: whether it is about somebody else, whether an advance or loan was named,
 * and whether the asker does the salaries. For somebody else's pay, those who do are told where to
 * enter it, and the others are sent to whom payOffice names.
 */
import { formatTaka } from '../../../model/money-text'
import { oneOf, skill, somebody, someNumber } from '../../kernel/skill'
import { doesSalaries } from '../../people'
import { payOffice } from './pay-office'

export const advance = skill({
  name: 'salary_advance',
  title: 'Say how an advance is given and kept back',
  module: 'payroll',
  by: 'records.boot',
  guides: true,
  asked: [
    'Can I get an advance on my salary?',
    'I need an advance',
    'I need an advance of {amount}',
    'Can the company lend me money?',
    'Give {who} an advance of {amount}',
    'Cut {amount} from the salary of {who} for an advance',
    "Deduct {amount} from {who}'s salary",
    'অগ্রিম বেতন চাই',
    'অগ্রিম {amount} লাগবে',
    'কোম্পানি থেকে কি লোন পাওয়া যায়?',
    '{who} কে {amount} টাকা অগ্রিম দিতে হবে',
    '{who} এর বেতন থেকে অগ্রিম কাটতে হবে',
    '{who} এর বেতন থেকে {amount} টাকা কেটে নাও',
  ],
  takes: {
    amount: someNumber('how much'),
    who: somebody('who gets it, or pays it back; without it, they'),
    what: oneOf('what it is for; without it, any deduction', {
      advance: ['advance', 'loan', 'agam', 'ogrim', 'dhar', 'অগ্রিম', 'আগাম', 'লোন', 'ঋণ', 'ধার'],
    }),
  },
  async run(work, { amount, who = work.me, what }) {
    const isOwn = who.id === work.me.id
    const office = await payOffice(work)
    const line = `the line of ${who.name} in ${work.link('Salary', 'compliance.salary', { view: 'month' })}`
    // No word for an advance or loan means any deduction, so this goes first; the next two
    // branches can then take it that an advance for somebody else is meant.
    if (!isOwn && !what)
      return {
        text: (await doesSalaries(work))
          ? `I changed nothing: you enter deductions yourself, in ${line}. It has fields for tax, a provident fund, and “Loan repayment”, which is also for an advance. There is none for anything else, such as a fine: that lowers the pay in the same line, and “Comments” can say why.`
          : `Tell ${office}: what is kept back from the pay of ${who.name} is entered with the salaries.`,
      }
    if (!isOwn && (await doesSalaries(work)))
      return {
        text: `You enter ${amount ? formatTaka(amount) : 'an advance'} yourself, in ${line}: what is given as “Salary advance”, a part of the bonus, and what is kept back as “Loan repayment”.`,
      }
    if (!isOwn)
      return {
        text: `Tell ${office}: an advance for ${who.name} is entered, and kept back, with the salaries.`,
      }
    // Reached for one's own advance whoever asks, also by those who do the salaries.
    return {
      text: `No advance or loan can be asked for here. Speak with your manager, or with ${office}: it is kept back from your pay afterwards, and they tell you how much a month. What was kept back so far stands on your pay slips.`,
    }
  },
})
