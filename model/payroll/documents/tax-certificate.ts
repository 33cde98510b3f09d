/*
 * Lays out the certificate of one person's salary and tax for an income year, from all the rows it
 * is given. The rows are summed once for the certifying sentence, the heads and the totals, and
 * are then listed month by month beside their challans. Unapproved pay or a missing deposit still
 * gives a paper, but as a draft: that one value changes the title line, the wording of the total,
 * the signature and the file name. Without rows, a problem text is returned instead.
 */
import { monthYear, periodText } from '../../dates'
import { printedName } from '../../letters/letter'
import { letterDate } from '../../letters/letter-texts'
import { type Block, mm } from '../../papers/paper'
import { plural } from '../../words'
import { incomeOf } from '../pay-year'
import { fyOfMonth } from '../tax-rules'
import { missingDeposits } from './challans'
import { CASH_HEADS, OTHER_HEADS, PRINTED_HEADS, summed } from './paid-heads'
import type { PayDocInput, PayDocPages } from './pay-doc-input'
import { cell, formatWhole, payPaper } from './pay-paper'

const NOT_VALID = {
  approval: 'Draft · not valid until its pay is approved',
  deposits: 'Draft · not valid until every deposit is recorded',
}

/** The salary and the tax of an income year, which an employee files with their return. */
export function taxCertificate(input: PayDocInput): PayDocPages | { problem: string } {
  const { order, profile, rows, challans, company, images, unapproved } = input
  const fy = fyOfMonth(order.per)
  // Relies on the rows being in order, oldest first: the period that is certified runs from the
  // first to the last.
  const [first, last] = [rows[0], rows.at(-1)]
  if (!first || !last)
    return {
      problem: `No salary is saved for ${profile.name} in income year ${fy}. Save those months first, or pick another year.`,
    }
  // The order names the July that begins the income year, so "2026-07" gives 2026 and the year
  // ends in June 2027.
  const year = Number(order.per.slice(0, 4))
  const sum = summed(rows)
  // The bonus is printed without advances and with what was paid apart: 50,000 with an advance of
  // 10,000 and 5,000 apart shows as 45,000. The total under the heads comes from incomeOf and
  // isn't added up from them, so a change here has to stay in step with it.
  const income = { ...sum.amounts, bonus: sum.amounts.bonus - sum.advance + sum.apart }
  const heads = [...CASH_HEADS, ...OTHER_HEADS].filter(head => income[head])
  const kit = payPaper(input, rows.length > 2 || heads.length > 4)
  const missing = missingDeposits(rows, challans)
  // Approval goes first: while pay can still change, that is the reason given, even if deposits
  // are missing too.
  const draft = (unapproved.length > 0 && 'approval') || (missing.length > 0 && 'deposits')
  const employer = printedName(company)
  const staffId = profile.staffId || profile.id
  // For 2026 and staff ID 17 this gives TC-202627-17.
  const reference = `TC-${year}${String(year + 1).slice(-2)}-${staffId}`
  // Only the last month decides. For the year from July 2026, a last row of "2027-06" certifies
  // the whole year, while "2027-03" names the months and adds "to date".
  const isWhole = last.m >= `${year + 1}-06`
  const period = isWhole
    ? `the income year ${fy}`
    : `${monthYear(first.m)} to ${monthYear(last.m)} (income year ${fy}, to date)`
  const bold = { weight: 700, ink: kit.accent } as const
  const blocks: Block[] = [
    ...kit.titleBlock(
      draft ? NOT_VALID[draft] : 'Salary certificate · for the return of income',
      'Certificate of salary and tax deducted at source',
      `Income year ${fy} (1 July ${year} to 30 June ${year + 1}) · Income Tax Act 2023, sections 86 and 145`,
      [
        {
          kind: 'text',
          runs: [{ text: `Ref ${reference}\n${letterDate(order.date)}` }],
          look: { size: 7.6, align: 'right' },
        },
      ],
    ),
    kit.paragraph([
      { text: `This is to certify that, for ${period}, ${employer} paid the salary set out below to ` },
      { text: profile.name, look: bold },
      { text: ' and deducted income tax at source of ' },
      { text: `BDT ${formatWhole(sum.tax)}`, look: bold },
      { text: ` under section 86 of the Income Tax Act 2023${deposited(sum.tax, missing.length)}` },
    ]),
    {
      ...kit.twoColumns(
        [
          kit.section('Employee (deductee)'),
          kit.facts([
            ['Name', profile.name],
            ['TIN', profile.tin || 'Not given', 'mono'],
            ['Employee ID', staffId, 'mono'],
            ['Designation', profile.designation],
          ]),
        ],
        [
          kit.section('Employer (deductor)'),
          kit.facts([
            ['Name', employer],
            ['e-TIN', company.tin, 'mono'],
            ['Registration no.', company.reg, 'mono'],
            ['Office', company.address.replace(/,? *Bangladesh\.?$/i, '').replaceAll(/\s*\n\s*/g, ', ')],
          ]),
        ],
      ),
      above: mm(4),
    },
    kit.section('Salary paid, by head'),
    ...kit.amountColumns(
      heads.map(head => [PRINTED_HEADS[head], income[head]]),
      ['Total income from salary', incomeOf(sum)],
    ),
    kit.section('Tax deducted and deposited, month by month'),
    kit.amounts(
      ['Month', 'Salary', 'Tax deducted', 'Challan no.', 'Challan date'],
      rows.map(row => {
        const { m, tax } = row
        // A month without a challan gets empty texts, which the cells below turn into "Not
        // recorded" if tax was deducted, and into a dash if none was.
        const { no = '', date = '' } = challans[m] ?? {}
        return [
          periodText(m),
          formatWhole(incomeOf(row)),
          tax ? formatWhole(tax) : NONE,
          tax ? (no ? cell(no, { family: 'mono', size: 7.4, align: 'right' }) : NOT_RECORDED) : NONE,
          tax ? (date ? letterDate(date) : NOT_RECORDED) : NONE,
        ]
      }),
      ['Total', formatWhole(incomeOf(sum)), formatWhole(sum.tax), '', ''],
    ),
    ...kit.net(draft ? 'Total tax deducted at source' : 'Total tax deducted and deposited', sum.tax),
    kit.note([
      {
        text: `Issued under section 145 of the Income Tax Act 2023, for the employee to claim credit for this tax in their return (section 150). Salary includes non-cash benefits and the employer's PF contribution, as in the Company's withholding tax returns.${paidAhead(sum.advance)}`,
      },
    ]),
    kit.signatures(...kit.signed('a', { seal: images.seal, draft })),
  ]
  const title = `Salary and tax certificate ${profile.name} FY ${fy}`
  return {
    paper: kit.page(draft ? `Draft ${title}` : title, blocks, draft ? 'Draft' : undefined),
    name: `${draft ? 'DRAFT ' : ''}Salary and tax certificate - ${profile.name} - FY ${fy}`,
    draft,
  }
}

const NONE = cell('–', { align: 'right', ink: '#B9B5C8' })
/**
 * Number and date are judged apart, so a challan with a number but no date shows this in the date
 * column alone.
 */
const NOT_RECORDED = cell('Not recorded', { align: 'right', isItalic: true, ink: '#B4232A' })

const paidAhead = (advance: number) =>
  advance
    ? ` A salary advance of BDT ${formatWhole(advance)} isn't listed by itself: it counts with the pay that it is kept back from.`
    : ''

/**
 * The text follows straight after "Act 2023", so each answer brings its own full stop or comma. A
 * year without tax is answered first, whatever is missing; only with no deposit missing does the
 * sentence say that the tax was deposited.
 */
function deposited(tax: number, missing: number) {
  if (!tax) return '. No tax was deducted, as the estimated income was within the tax-free limit.'
  return missing
    ? `. The deposit for ${plural(missing, 'month')} is not yet recorded.`
    : ', and deposited it to the Government treasury by the challans shown against each month.'
}
