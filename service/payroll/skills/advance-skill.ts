import { formatTaka } from '../../../model/money-text'
import { skill, somebody, someNumber } from '../../kernel/skill'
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
    'অগ্রিম বেতন চাই',
    'অগ্রিম {amount} লাগবে',
    'কোম্পানি থেকে কি লোন পাওয়া যায়?',
    '{who} কে {amount} টাকা অগ্রিম দিতে হবে',
    '{who} এর বেতন থেকে অগ্রিম কাটতে হবে',
  ],
  takes: { amount: someNumber('how much'), who: somebody('who gets it, or pays it back; without it, they') },
  async run(work, { amount, who = work.me }) {
    const isOwn = who.id === work.me.id
    const office = await payOffice(work)
    if (!isOwn && (await doesSalaries(work)))
      return {
        text: `You enter ${amount ? formatTaka(amount) : 'an advance'} yourself, in the line of ${who.name} in ${work.link('Salary', 'compliance.salary', { view: 'month' })}: what is given as “Salary advance”, a part of the bonus, and what is kept back as “Loan repayment”.`,
      }
    if (!isOwn)
      return {
        text: `Tell ${office}: an advance for ${who.name} is entered, and kept back, with the salaries.`,
      }
    return {
      text: `No advance or loan can be asked for here. Speak with your manager, or with ${office}: it is kept back from your pay afterwards, and they tell you how much a month. What was kept back so far stands on your pay slips.`,
    }
  },
})
