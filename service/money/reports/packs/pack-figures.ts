/*
 * Works out the headline figures of a pack from sums over the ledger. A call to packFigures sums
 * revenue, cash and loans at once, because several figures share them; the rest is summed when a
 * figure's own function is called, so a pack pays for no more than it shows. Flows such as revenue
 * run over the whole span, balances such as debts run up to its last day. A figure carries either
 * an amount or a ready-made text.
 */
import { monthEnd, monthStart } from '../../../../model/dates'
import { codesLike } from '../../../../model/money/chart'
import type { PackFigure } from '../../../../model/money/packs'
import { OVERDRAWABLE } from '../../../../model/money/place'
import { type Poisha, poisha } from '../../../../model/poisha'
import { CASH_ACCOUNTS } from '../../ledger/ledger-records'
import { TO_US, WE_OWE } from '../../owners/owed-to'
import type { BookSums } from '../book-sums'
import { PROFIT_ACCOUNTS } from '../profit-and-loss'

const REVENUE = codesLike(/^40[123]/)
const SALES_COSTS = codesLike(/^5/)
/** Things that wear take no cash with them. */
const PAID_COSTS = codesLike(/^[57]|^6(?!160)/)
const LENT = ['2030', '2035', '2036', '2040']
const MONTHS_COUNTED = 3

/**
 * Without a positive whole there is no share to speak of, so the text is "Not yet". 250 of 1000
 * gives "25.0%", and -250 of 1000 gives "−25.0%" with a real minus sign instead of a hyphen.
 */
const percent = (part: number, whole: number) =>
  whole > 0 ? `${((100 * part) / whole).toFixed(1).replace('-', '−')}%` : 'Not yet'

/** The headline figures of packs, each with what it says and how it comes about. */
export function packFigures({ sum }: BookSums, { from, to }: { from: string; to: string }) {
  const span = { from, to }
  const revenue = sum({ accounts: REVENUE, sign: -1, ...span })
  // Counts accounts that stand in plus on the last day. Overdrawn ones do not lower this figure:
  // they come in as debts through owed below.
  const cash = sum({ accounts: CASH_ACCOUNTS, held: { sign: 1, on: to }, to })
  // Adds accounts that may be overdrawn to any list of debts, counting balances on the owing side
  // on the last day, and turns the sign so that a debt reads as a positive amount.
  const owed = (accounts: string[]) =>
    sum({ accounts: [...accounts, ...OVERDRAWABLE], held: { sign: -1, on: to }, sign: -1, to })
  const lent = owed(LENT)
  const amount = (label: string, value_p: Poisha, explain: string, formula?: string): PackFigure => ({
    ...{ label, value_p, explain, ...(formula && { formula }) },
  })
  return {
    revenue: () => amount('Revenue', revenue, 'Sold in the period, before VAT, paid or not.'),
    profit: () =>
      amount(
        'Profit',
        sum({ accounts: PROFIT_ACCOUNTS, sign: -1, ...span }),
        'What is left of all income after all costs.',
        'All income of the period, less all its costs and the income tax recorded in it',
      ),
    margin: (): PackFigure => ({
      label: 'Gross margin',
      text: percent(revenue - sum({ accounts: SALES_COSTS, ...span }), revenue),
      explain: 'What is left of each taka sold after what was sold is paid for.',
      formula: 'Revenue less cost of sales, as a share of revenue',
    }),
    growth: (): PackFigure => {
      // The whole calendar month before the one that holds the first day: from 2027-02-01 it is 1
      // to 31 January. Revenue of 1200 after 1000 then gives "20.0%", and a month before without
      // revenue gives "Not yet".
      const before = sum({
        ...{ accounts: REVENUE, sign: -1 },
        ...{ from: monthStart(from, -1), to: monthEnd(from, -1) },
      })
      return {
        label: 'Growth',
        text: percent(revenue - before, before),
        explain: 'Revenue against the month before.',
        formula: 'Revenue less that of the month before, as a share of the latter',
      }
    },
    cash: () => amount('Cash', cash, 'In every bank account, wallet and cash box at the end.'),
    lasts: (): PackFigure => {
      // Unlike the cash figure, this sum lets overdrawn accounts count against the others. It
      // stops at zero, so that the text never tells of negative months.
      const own = Math.max(0, sum({ accounts: CASH_ACCOUNTS, to }))
      // The month of the last day is left out, as it may not be over: for 2027-04-30 this covers 1
      // January to 31 March.
      const costs = sum({
        accounts: PAID_COSTS,
        ...{ from: monthStart(to, -MONTHS_COUNTED), to: monthEnd(to, -1) },
      })
      // Multiplying by the months before dividing by their total costs equals dividing by the
      // monthly average: 1000 in hand and costs of 600 over three months give "5.0 months".
      return {
        label: 'Cash would last',
        text: costs > 0 ? `${((own * MONTHS_COUNTED) / costs).toFixed(1)} months` : 'Not yet',
        explain: 'If nothing came in, and costs went on as they were.',
        formula: `Cash at the end less what is overdrawn, divided by the average monthly costs of the ${MONTHS_COUNTED} whole months before`,
      }
    },
    owedToUs: () => amount('Owed to us', sum({ accounts: TO_US, to }), 'By customers, suppliers and staff.'),
    weOwe: () =>
      amount('We owe', owed(WE_OWE), 'To suppliers, staff, banks and other lenders; not to directors.'),
    lent: () =>
      amount(
        'Loans',
        lent,
        'Lent by directors, investors, banks and others, not paid back yet, with what is overdrawn.',
      ),
    gearing: (): PackFigure => ({
      label: 'Loans covered by cash',
      text: percent(cash, lent),
      explain: 'How much of all loans the cash could pay back today.',
      formula: 'Cash at the end, as a share of loans',
    }),
    interest: () =>
      amount('Interest', sum({ accounts: ['7020'], ...span }), 'Paid or owed on loans in the period.'),
    taxKept: () =>
      amount(
        'Tax kept by customers',
        poisha(sum({ accounts: ['1330'], to })),
        'Still counts towards the company’s income tax; what is final is in its costs.',
      ),
    taxToPay: () =>
      amount(
        'Withheld, still to pay on',
        sum({ accounts: ['2120', '2130', '2140'], sign: -1, to }),
        'Tax and VAT kept from suppliers and staff for the government.',
      ),
  }
}
