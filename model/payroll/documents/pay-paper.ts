/*
 * Makes the pieces that pay documents are put together from: titles, lists of facts, tables of
 * amounts, the net figure and the page around them. A writer calls payPaper once for its input,
 * collects blocks from the helpers it returns and hands them to page last. The helpers share the
 * accent colour, the bold look made from it and the choice of dense or loose, so one paper keeps
 * one style. Nothing is drawn here: the result is data for the layout.
 */
import { printedName } from '../../letters/letter'
import { LETTER_LOOK } from '../../letters/letter-paper'
import { accentOf, letterheadDesignOf } from '../../letters/letterhead'
import { letterheadAreas, PAY_DOC_MARGINS } from '../../letters/letterhead-areas'
import { QUIET, SOFT } from '../../letters/signature-blocks'
import type { Look } from '../../papers/look'
import { A4, type Area, type Block, mm, type Paper, type Run, type TableCell } from '../../papers/paper'
import { payAmountWords } from '../../taka-words'
import type { PayDocInput } from './pay-doc-input'
import { paySignatures } from './pay-signatures'

/**
 * The text stays as typed, since isUpper works at layout. The spread is a share of the size: 0.14
 * of 6.2 puts about 0.87 between letters.
 */
const CAPITALS: Partial<Look> = { size: 6.2, weight: 600, spread: 0.14, isUpper: true, ink: QUIET }

export const formatWhole = (amount: number) => FIGURES.format(Math.round(amount))
/**
 * Indian grouping prints 160500 as 1,60,500. formatWhole stands above this but reads it only when
 * called, so no call may happen before this line has run.
 */
const FIGURES = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 })

/** The pieces that pay documents are made of: dense where there is much to tell, as each is one page. */
export function payPaper(input: PayDocInput, isDense = false) {
  const { company, letterhead } = input
  const accent = accentOf(letterheadDesignOf(letterhead, company))
  const strong: Partial<Look> = { weight: 700, ink: accent }

  // Even figures give all digits one width, so that right-aligned amounts stand under each other.
  // A watermark is one more area beside the letterhead's, apart from the blocks.
  const page = (title: string, blocks: Block[], watermark?: string): Paper => ({
    title,
    look: { ...LETTER_LOOK, size: 8.6, ink: SOFT, hasEvenFigures: true },
    margins: { left: mm(22), right: mm(22), top: mm(33), bottom: mm(21) },
    areas: [
      ...letterheadAreas(letterhead, company, PAY_DOC_MARGINS),
      ...(watermark ? [watermarkArea(watermark)] : []),
    ],
    pageNumber: { right: mm(22), bottom: mm(18), look: { size: 7, ink: QUIET } },
    blocks,
  })

  // The right side takes the width it needs, up to 70 mm, and both columns end level above the
  // rule. An empty sub adds no block, and a line break in the heading starts a new line.
  const titleBlock = (eyebrow: string, heading: string, sub: string, right: Block[]): Block[] => [
    {
      kind: 'columns',
      gap: mm(10),
      stands: 'bottom',
      columns: [
        {
          blocks: [
            { kind: 'text', runs: [{ text: eyebrow }], look: CAPITALS, below: mm(1) },
            {
              kind: 'text',
              runs: [{ text: heading }],
              look: { ...strong, size: isDense ? 14.5 : 18, lead: 1.15 },
              below: mm(1),
            },
            ...(sub ? [{ kind: 'text' as const, runs: [{ text: sub }], look: { size: 8, ink: QUIET } }] : []),
          ],
        },
        { width: 'fit', most: mm(70), blocks: right },
      ],
      below: mm(2.5),
    },
    { kind: 'rule', ink: accent, thickness: 1.1, below: mm(1) },
  ]

  const figure = (label: string, amount: number): Block[] => [
    { kind: 'text', runs: [{ text: label }], look: { ...CAPITALS, align: 'right' } },
    {
      kind: 'text',
      runs: [
        { text: formatWhole(amount), look: { ...strong, size: 24 } },
        { text: ' BDT', look: { ...strong, size: 10 } },
      ],
      look: { align: 'right', lead: 1.1 },
    },
  ]

  // keepsNext ties the heading to the block after it, so that it doesn't end a page alone.
  const section = (text: string): Block => ({
    kind: 'text',
    runs: [{ text }],
    look: CAPITALS,
    above: mm(isDense ? 2.6 : 3.6),
    below: mm(0.8),
    keepsNext: true,
  })

  /** Labels at the left, what they stand for at the right; what isn't known has no line. */
  const facts = (rows: [label: string, value: string | undefined, mono?: 'mono'][]): Block => ({
    kind: 'table',
    lines: 'rows',
    isTight: isDense,
    widths: [mm(30), undefined],
    rows: rows
      .filter(([, value]) => value)
      .map(([label, value = '', mono]) => ({
        cells: [
          cell(label, { ink: QUIET }),
          cell(value, { weight: 600, align: 'right', ...(mono && { family: 'mono', weight: 500, size: 8 }) }),
        ],
      })),
  })

  // Place 0 is falsy, so the label keeps to the left and the cells after it go right; amounts
  // aligns its heads and rows the same way.
  const total = (cells: string[]) => ({
    cells: cells.map((text, place) => cell(text, { ...strong, ...(place && { align: 'right' }) })),
  })

  /** Amounts under headings, with their sum. */
  const amounts = (
    heads: string[],
    rows: (string | TableCell)[][],
    sum: string[],
    widths?: (number | undefined)[],
  ): Block => ({
    kind: 'table',
    lines: 'rows',
    isTight: isDense,
    ...(isDense && { look: { size: 7.9 } }),
    ...(widths && { widths }),
    rows: [
      {
        isHead: true,
        cells: heads.map((text, place) => cell(text, { ...CAPITALS, ...(place && { align: 'right' }) })),
      },
      ...rows.map(cells => ({
        cells: cells.map((one, place) =>
          typeof one === 'string' ? cell(one, place ? { align: 'right' } : {}) : one,
        ),
      })),
      total(sum),
    ],
  })

  /** Many amounts beside each other, with their sum under them. */
  const amountColumns = (rows: [label: string, amount: number][], sum: [label: string, amount: number]) => {
    // Eight rows make two columns of four, nine make three of three, and ten go 4, 4 and 2.
    const count = rows.length > 8 ? 3 : 2
    const each = Math.ceil(rows.length / count)
    // Rows run down one column before the next begins. A single row leaves the second column
    // empty, and no rows leave both so; an empty column gets no table.
    const columns = Array.from({ length: count }, (_, place) => rows.slice(place * each, (place + 1) * each))
    const table = (lines: (typeof rows)[number][], look: Partial<Look> = {}): Block => ({
      kind: 'table',
      lines: 'rows',
      isTight: isDense,
      ...(isDense && { look: { size: 7.9 } }),
      rows: lines.map(([label, amount]) => ({
        cells: [cell(label, look), cell(formatWhole(amount), { ...look, align: 'right' })],
      })),
    })
    // The sum is the caller's and isn't worked out here, so it has to fit the rows given.
    const blocks: Block[] = [
      {
        kind: 'columns',
        gap: mm(8),
        columns: columns.map(lines => ({ blocks: lines.length ? [table(lines)] : [] })),
      },
      table([sum], strong),
    ]
    return blocks
  }

  /** The figure that counts, also in words. */
  const net = (label: string, amount: number): Block[] => [
    { kind: 'rule', ink: accent, thickness: 1.1, above: mm(3), below: mm(1.5) },
    {
      kind: 'columns',
      gap: mm(8),
      stands: 'middle',
      columns: [
        {
          blocks: [
            { kind: 'text', runs: [{ text: label }], look: strong },
            { kind: 'text', runs: [{ text: payAmountWords(amount) }], look: { size: 7.8, ink: QUIET } },
          ],
        },
        {
          width: 'fit',
          most: mm(70),
          blocks: [
            {
              kind: 'text',
              runs: [
                { text: formatWhole(amount), look: { ...strong, size: 15 } },
                { text: ' BDT', look: { ...strong, size: 8 } },
              ],
              look: { align: 'right' },
            },
          ],
        },
      ],
    },
  ]

  // What paySignatures returns is spread in after the other helpers, so a name used in both would
  // mean the one for signatures.
  return {
    ...{ accent, strong, page, titleBlock, figure, section, facts, amounts, amountColumns, net },
    ...{ twoColumns, note, paragraph },
    ...paySignatures(input, { strong, capitals: CAPITALS }, isDense),
    /** who the company is, in one line */
    companyLine: (withTin = false) =>
      [
        printedName(company),
        company.reg && `Reg. No. ${company.reg}`,
        withTin && company.tin && `e-TIN ${company.tin}`,
      ]
        .filter(Boolean)
        .join(' · '),
  }
}

const twoColumns = (left: Block[], right: Block[]): Block => ({
  kind: 'columns',
  gap: mm(12),
  columns: [{ blocks: left }, { blocks: right }],
})

const note = (runs: Run[]): Block => ({
  kind: 'text',
  runs,
  look: { size: 7.6, ink: QUIET },
  above: mm(2.6),
})

/**
 * A caller can spread the result and set its own distances, as the employment certificate does
 * with above for its closing paragraph.
 */
const paragraph = (runs: Run[]): Block => ({
  kind: 'text',
  runs,
  look: { size: 9, lead: 1.7 },
  below: mm(1),
})

export const cell = (text: string, look: Partial<Look> = {}): TableCell => ({
  blocks: [{ kind: 'text', runs: [{ text }], look }],
})

/**
 * Starts at the sheet's edge and spans the width of A4, so the words are centred on the paper and
 * not between the margins. From 120 to 180 mm down, its middle is at 150, close to half of the
 * sheet's 297.
 */
const watermarkArea = (text: string): Area => ({
  left: 0,
  top: mm(120),
  width: A4.width,
  height: mm(60),
  turned: -24,
  stands: 'middle',
  blocks: [
    {
      kind: 'text',
      runs: [{ text }],
      look: { size: 110, weight: 700, spread: 0.08, isUpper: true, align: 'center', ink: '#F0EDF7' },
    },
  ],
})
