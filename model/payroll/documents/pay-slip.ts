/*
 * Lays out one person's pay slip for one month and returns the paper, its file name and whether it
 * is a draft. Two cases end early with a problem text instead: no saved row for the month, or a
 * net pay below zero. The month's own row feeds the earnings, deductions and net pay, while the
 * rows up to it are summed for the year to date. A month that isn't approved still gets a slip,
 * with the draft value marking its title, file name and signatures.
 */
import { monthEnd, monthYear, periodText } from '../../dates'
import { letterDate } from '../../letters/letter-texts'
import { joinNames } from '../../names'
import { sumOf } from '../../numbers'
import type { Block, Run } from '../../papers/paper'
import { incomeOf } from '../pay-year'
import { cashPay, netPay } from '../salary-line'
import { taxableAfterExemption } from '../salary-tax'
import { fyOfMonth } from '../tax-rules'
import { NO_CHALLAN } from './challans'
import { CASH_HEADS, OTHER_HEADS, PRINTED_HEADS, summed } from './paid-heads'
import type { PayDocInput, PayDocPages } from './pay-doc-input'
import { cell, formatWhole, payPaper } from './pay-paper'

/** What somebody was paid for a month, and what was kept back. */
export function paySlip(input: PayDocInput): PayDocPages | { problem: string } {
  const { order, profile, rows, challans, images, unapproved } = input
  // Has to be a real month such as "2026-12" by now. An order may leave it empty to mean the last
  // saved month, but an empty one finds no row here.
  const month = order.per
  const row = rows.find(({ m }) => m === month)
  if (!row)
    return {
      problem: `No salary is saved for ${profile.name} in ${monthYear(month)}. Save that month first.`,
    }
  // such as a leaver's, whose whole repayment is taken off a few days' pay
  if (netPay(row) < 0)
    return {
      problem: `${profile.name}’s tax and deductions for ${monthYear(month)} are more than the cash pay. Correct that month first.`,
    }
  // Either false or 'approval', so one value serves as the condition and as the reason printed
  // where the signatures would be. Tax that isn't deposited yet doesn't make a slip a draft, as it
  // does a certificate.
  const draft = unapproved.includes(month) && 'approval'
  // what can still change is signed for by nobody
  const soFar = rows.filter(({ m }) => m === month || (m < month && !unapproved.includes(m)))
  // Months compare correctly as text because the year comes first and the month has two digits.
  // With August unapproved, a slip for September sums July and September, and a note says that
  // something is left out.
  const isShort = unapproved.some(m => m < month)
  // Its net pay gets backInYear added before it is printed. If August takes back 2,000 that July
  // had paid too much, and both are in soFar, 2,000 is added; if July isn't among them, nothing
  // is.
  const year = summed(soFar)
  const challan = challans[month] ?? NO_CHALLAN
  // The loan already holds what is given back for earlier months, so that isn't added again. With
  // tax 3,000, PF 1,000 and loan 5,000, of which 2,000 is given back, the total is 9,000; the rows
  // show 3,000 as loan repayment and 2,000 as paid too much.
  const deductions = row.tax + row.employeePf + row.loan
  const givenBack = Object.entries(row.overpaid ?? {})
  const ofEarlier = sumOf(givenBack, ([, amount]) => amount)
  // a month that was put right counts as it came to: what it had paid too much was no pay, so that to give it back takes none away
  const backInYear = sumOf(soFar, ({ overpaid = {} }) => sumOf(soFar, ({ m }) => overpaid[m] ?? 0))
  const extras = OTHER_HEADS.filter(head => row.amounts[head])
  const kit = payPaper(input, HEADS.filter(head => row.amounts[head]).length > 6)
  const [gross, net] = [cashPay(row), netPay(row)]
  const staffId = profile.staffId || profile.id
  // The last argument, 1, limits the exemption to one month's share; without it the whole yearly
  // limit counts. Say the limit is 480,000 and July pays 300,000: a third is 100,000, but the
  // month may exempt only 40,000 and has 260,000 taxable, while the year to date has 200,000. The
  // note on the exemption is printed for just that case.
  const [taxable, yearTaxable] = [
    taxableAfterExemption(incomeOf(row), input.rules, 1),
    taxableAfterExemption(incomeOf(year), input.rules),
  ]
  const blocks: Block[] = [
    ...kit.titleBlock(
      draft ? 'Draft pay slip' : 'Pay slip',
      monthYear(month),
      kit.companyLine(true),
      kit.figure('Net pay', net),
    ),
    kit.section('Employee and period'),
    kit.twoColumns(
      [
        kit.facts([
          ['Name', profile.name],
          ['Employee ID', staffId, 'mono'],
          ['Designation', profile.designation],
          ['TIN', profile.tin || 'Not given', 'mono'],
          ['Joined', profile.start && monthYear(profile.start)],
        ]),
      ],
      [
        kit.facts([
          ['Pay period', `1 to ${letterDate(monthEnd(`${month}-01`))}`],
          ['Payment date', order.paid && letterDate(order.paid)],
          ['Income year', `${fyOfMonth(month)} (July to June)`],
          ['Paid to', profile.bank],
          ['Account number', profile.account, 'mono'],
        ]),
      ],
    ),
    kit.section('Earnings and deductions'),
    kit.twoColumns(
      [
        kit.amounts(
          ['Earnings', 'BDT'],
          CASH_HEADS.filter(head => head === 'basic' || row.amounts[head]).map(head => [
            PRINTED_HEADS[head],
            formatWhole(row.amounts[head]),
          ]),
          ['Gross pay', formatWhole(gross)],
        ),
      ],
      [
        kit.amounts(
          ['Deductions', 'BDT'],
          [
            [taxCell(row.tax, challan), orDash(row.tax)],
            ['PF (employee)', orDash(row.employeePf)],
            ['Loan repayment', orDash(row.loan - ofEarlier)],
            ...(ofEarlier
              ? [
                  [
                    `Paid too much for ${joinNames(givenBack.map(([m]) => monthYear(m)))}`,
                    formatWhole(ofEarlier),
                  ],
                ]
              : []),
          ],
          ['Total deductions', formatWhole(deductions)],
        ),
      ],
    ),
    ...kit.net('Net pay', net),
    ...(extras.length
      ? [
          kit.section('Benefits not paid in cash'),
          kit.twoColumns(
            [kit.facts(extras.map(head => [PRINTED_HEADS[head], formatWhole(row.amounts[head])]))],
            [
              kit.note([
                {
                  text: 'These count as income for tax and appear in the eTDS return, but are not part of the net pay.',
                },
              ]),
            ],
          ),
        ]
      : []),
    kit.section(`Year to date · ${periodText(soFar[0]?.m ?? month)} to ${periodText(month)}`),
    kit.amounts(
      ['', 'This month', 'Year to date'],
      [
        ['Gross pay', formatWhole(gross), formatWhole(cashPay(year))],
        ['Taxable income (after the one-third exemption)', formatWhole(taxable), formatWhole(yearTaxable)],
        ['Income tax deducted (TDS)', formatWhole(row.tax), formatWhole(year.tax)],
      ],
      ['Net pay', formatWhole(net), formatWhole(netPay(year) + backInYear)],
    ),
    ...(row.apart ? [kit.note([{ text: paidApart(row.apart) }])] : []),
    ...(isShort ? [kit.note([{ text: 'Months whose pay isn’t approved yet are left out.' }])] : []),
    ...(taxable > yearTaxable ? [kit.note([{ text: EXEMPTION }])] : []),
    kit.note(taxNote(row.tax, year.tax, challan)),
    kit.signatures(
      ...kit.signed('a', { caption: 'Checked by', draft }),
      ...kit.signed('b', { caption: 'Authorised by', seal: images.seal, draft }),
    ),
    kit.note([
      { text: 'Ref ' },
      { text: `PS-${month.replace('-', '')}-${staffId}`, look: { family: 'mono' } },
      { text: ` · Issued ${letterDate(order.date)} · Confidential to the employee named above.` },
    ]),
  ]
  const title = `Pay slip ${profile.name} ${periodText(month)}`
  return {
    paper: kit.page(draft ? `Draft ${title}` : title, blocks, draft ? 'Draft' : undefined),
    name: `${draft ? 'DRAFT ' : ''}Pay slip - ${profile.name} - ${periodText(month)}`,
    draft,
  }
}

/** Early in the year, a high salary has less taxable income to date than in the month alone. */
const EXEMPTION =
  'The exemption has a yearly limit: the month counts a twelfth of it, the year to date all of it.'

const paidApart = (apart: number) =>
  `Commission of BDT ${formatWhole(apart)} was paid by itself: it counts as income of this month, and isn't part of the net pay.`

/**
 * Stands below paySlip but is read only when that is called, after the whole module has been
 * evaluated.
 */
const HEADS = [...CASH_HEADS, ...OTHER_HEADS]

/**
 * Zero becomes a grey dash, also for a loan line where all of the amount was given back for
 * earlier months.
 */
const orDash = (amount: number) =>
  amount ? formatWhole(amount) : cell('–', { align: 'right', ink: '#B9B5C8' })

function taxCell(tax: number, { no, date }: { no: string; date: string }) {
  const label: Run[] = [{ text: 'Income tax (TDS, s.86)' }]
  // Needs both: a month without tax names no challan even if one is recorded. Without a date, the
  // number stands alone.
  if (tax && no)
    label.push({
      text: `\nChallan no. ${no}${date ? `, ${letterDate(date)}` : ''}`,
      look: { size: 6.8, ink: '#8B91A6' },
    })
  // The const keeps the kind as the literal 'text'; as a plain string it wouldn't fit the type of
  // a block.
  return { blocks: [{ kind: 'text' as const, runs: label }] }
}

function taxNote(tax: number, soFar: number, { no, date }: { no: string; date: string }): Run[] {
  if (!tax) {
    // This month's tax is zero here, so whatever soFar holds was deducted in earlier months.
    const why = soFar
      ? 'what earlier months deducted covers the estimated tax for the year'
      : 'the estimated income for the year is within the tax-free limit'
    return [{ text: `No income tax was deducted this month: ${why}.` }]
  }
  const law =
    'Income tax is deducted at source under section 86 of the Income Tax Act 2023, at the average rate on the estimated income for the year'
  // Without a challan number the sentence ends before it speaks of a deposit, so the slip doesn't
  // claim one.
  if (!no) return [{ text: `${law}.` }]
  return [
    { text: `${law}, and deposited to the Government treasury by challan no. ` },
    { text: no, look: { family: 'mono', weight: 700 } },
    { text: date ? ` dated ${letterDate(date)}.` : '.' },
  ]
}
