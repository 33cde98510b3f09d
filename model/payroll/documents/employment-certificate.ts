/*
 * Writes the certificate that states a person's job and usual monthly pay, or gives back a
 * sentence on why there can be none. Whoever has left, and whoever has no monthly pay, is turned
 * away before anything is laid out. The amounts come from the profile, or else from the latest
 * approved month, and one sum of them feeds the sentence, its words and the table. The pieces and
 * the page around them come from payPaper.
 */
import { monthYear } from '../../dates'
import { printedName } from '../../letters/letter'
import { letterDate } from '../../letters/letter-texts'
import { sumOf } from '../../numbers'
import type { Block } from '../../papers/paper'
import { payAmountWords } from '../../taka-words'
import { netPay, typedTaka } from '../salary-line'
import { MONTHLY_HEADS, PRINTED_HEADS } from './paid-heads'
import type { PayDocInput, PayDocPages } from './pay-doc-input'
import { formatWhole, payPaper } from './pay-paper'

/** Says that somebody works here, and what for: for a bank, an embassy or a landlord. */
export function employmentCertificate(input: PayDocInput): PayDocPages | { problem: string } {
  const { order, profile, rows, company, images, unapproved } = input
  const { name, designation, start, bank, account } = profile
  if (profile.status === 'Left')
    return {
      problem: `${name} is marked as left, so an employment certificate would not be true. If they are back, mark them active in their profile.`,
    }
  // Months like 2026-09 sort as text and rows begin with the first month, so the last one left is
  // the newest that is approved and not after order.per. With September unapproved it is August;
  // with none left, the take-home lines fall away.
  const last = rows.filter(({ m }) => m <= order.per && !unapproved.includes(m)).at(-1)
  const usual = MONTHLY_HEADS.filter(head => typedTaka(profile.amounts[head]))
  // A profile without usual amounts borrows those of that month, so the heads have to be worked
  // out anew from whichever was chosen.
  const amounts = usual.length ? profile.amounts : last?.amounts
  // Only the five monthly heads can enter: basic 40,000 and rent 15,000 make 55,000, while a bonus
  // or the employer's 5,000 for PF stays out.
  const heads = MONTHLY_HEADS.filter(head => amounts && typedTaka(amounts[head]))
  if (!amounts || !heads.length) return { problem: `Add ${name}'s usual monthly pay in their profile first.` }
  const gross = sumOf(heads, head => typedTaka(amounts[head]))
  const kit = payPaper(input)
  const employer = printedName(company)
  const staffId = profile.staffId || profile.id
  // For EMP-0007 on 2026-10-02 it reads EC-20261002-EMP-0007. The closing paragraph prints it with
  // U+2011 hyphens, at which no line may break.
  const reference = `EC-${order.date.replaceAll('-', '')}-${staffId}`
  const bold = { weight: 700, ink: kit.accent } as const
  // Without email and phone this is empty, and the reader is sent to the employer by name.
  const contacts = [company.email, company.phone].filter(Boolean).join(' or ')
  const blocks: Block[] = [
    ...kit.titleBlock('Certificate', 'Employment and\nsalary certificate', kit.companyLine(), [
      {
        kind: 'text',
        runs: [{ text: `Ref ${reference}\n${letterDate(order.date)}` }],
        look: { size: 7.6, align: 'right' },
      },
    ]),
    { kind: 'text', runs: [{ text: order.to || 'To whom it may concern', look: bold }], below: 10 },
    kit.paragraph([
      { text: 'This is to certify that ' },
      { text: name, look: bold },
      { text: ` (Employee ID ${staffId}) is employed by ${employer}` },
      ...(designation ? [{ text: ' as ' }, { text: designation, look: bold }] : []),
      ...(start
        ? [{ text: ', and has been with the Company since ' }, { text: monthYear(start), look: bold }]
        : []),
      { text: '. The current monthly salary is ' },
      { text: `BDT ${formatWhole(gross)}`, look: bold },
      { text: ` (${payAmountWords(gross)}), made up as follows.` },
    ]),
    kit.section('Salary and employment'),
    kit.twoColumns(
      [
        kit.amounts(
          ['Monthly salary', 'BDT'],
          heads.map(head => [PRINTED_HEADS[head], formatWhole(typedTaka(amounts[head]))]),
          ['Gross monthly salary', formatWhole(gross)],
        ),
      ],
      [
        kit.facts([
          ['Employment status', 'In service'],
          ['With the Company since', start && monthYear(start)],
          ['Salary paid into', bank],
          ['Account number', bank && account, 'mono'],
          [last ? `Take-home pay, ${monthYear(last.m)}` : '', last && `BDT ${formatWhole(netPay(last))}`],
        ]),
      ],
    ),
    kit.note([
      {
        text: `Festival bonuses and other occasional payments are not part of the monthly salary.${last ? ' Take-home pay is after income tax deducted at source and any other deductions for that month.' : ''}`,
      },
    ]),
    {
      ...kit.paragraph([
        {
          text: `This certificate is issued at the request of ${name}${order.pur ? ` for ${order.pur}` : ''}, and states the facts on the date of issue. To verify it, contact ${contacts ? `us at ${contacts}` : employer}, quoting ref `,
        },
        { text: reference.replaceAll('-', '\u2011'), look: { family: 'mono', size: 8 } },
        { text: '.' },
      ]),
      above: 12,
    },
    kit.signatures(...kit.signed('a', { seal: images.seal })),
  ]
  return {
    paper: kit.page(`Employment and salary certificate ${name}`, blocks),
    name: `Employment and salary certificate - ${name} - ${letterDate(order.date)}`,
    draft: false,
  }
}
