import { monthEnd, monthYear, todayBd } from '../../../model/dates'
import { fromTaka } from '../../../model/poisha'
import { job } from '../../kernel/job'
import { approvedSalaries } from '../../payroll'
import { booksOf } from '../books'
import { Journals } from './ledger-records'
import { post, reverse } from './post'

/** Keeps the books in step with approved salaries: each approval is booked once, and undone with it. */
export const bookSalaries = job<{ month: string }>('money.salaries', {
  run(call, { month }) {
    const { state, books_from } = booksOf.get(call)
    const last = monthEnd(`${month}-01`)
    if (state === 'off' || last < books_from) return
    const source = `salary:${month}`
    const booked = call
      .records(Journals)
      .find({ source })
      .find(({ reversedBy, reverses }) => !reversedBy && !reverses)
    const salaries = approvedSalaries(call, month)
    if (booked && booked.ref === salaries?.version) return
    if (booked) reverse(call, booked, 'The month’s salaries changed')
    if (!salaries) return
    const { version, pay, tax, fund, companyFund, loans, net } = salaries
    const today = todayBd(call.now)
    post(
      call,
      {
        ...{ date: last < today ? last : today, shape: 'salary', dir: 'out', source, ref: version },
        ...{ what: `Salaries of ${monthYear(month)}`, amount: fromTaka(pay + companyFund) },
      },
      [
        { account: '6010', net: fromTaka(pay) },
        { account: '6015', net: fromTaka(companyFund) },
        { account: '2140', net: fromTaka(-tax) },
        { account: '2025', net: fromTaka(-fund - companyFund) },
        { account: '1230', net: fromTaka(-loans) },
        { account: '2020', net: fromTaka(-net) },
      ],
    )
  },
})
