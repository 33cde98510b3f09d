/*
 * Puts a company paper together as it's printed. `paperPage` stacks the blocks in reading order:
 * reference and date, addressee, subject, salutation, body, signatures, enclosures. It lays them
 * on the letterhead, then adds the box for initials and makes room for it in the bottom margin.
 * The small builders return no block where their part is empty, so a paper without an addressee or
 * enclosures leaves no gap.
 */
import { paperOnLetterhead } from '../letters/letter-paper'
import type { Letterhead } from '../letters/letterhead'
import { bold, QUIET, SOFT } from '../letters/signature-blocks'
import { signedInitials } from '../names'
import { A4, type Area, type Block, mm, type Paper } from '../papers/paper'
import { initialsPlace } from '../signing/signature-places'
import type { BookView } from './book-view'
import type { PaperLayout } from './event-paper'
import { unescapePaper } from './paper-doc'
import { paperDate } from './phrases'
import { signBlocks } from './sign-blocks'

export interface PageInput {
  /** the subject, unless given */
  title?: string | undefined
  view: BookView
  /** empty where there is none */
  ref: string
  date: string
  /** of `letterBody` */
  body: Block[]
  layout: PaperLayout
  /**
   * Asks for the company's seal; if the book holds none, the signature blocks get an empty string,
   * just as when this is false.
   */
  seal: boolean
  letterhead?: LetterheadChoice
}

/** False for plain pages; a design that wasn't saved stands in for the saved one. */
export type LetterheadChoice = boolean | Pick<Letterhead, 'use' | 'design'>

/** A paper of the company book as it's issued. */
export function paperPage({
  view,
  ref,
  date,
  body,
  layout,
  seal,
  letterhead = true,
  title,
}: PageInput): Paper {
  const { subject, salutation, to, enclosures } = layout
  // `letterheadFor` returns the saved letterhead even when the choice is `false`; plain pages come
  // about below, where the letterhead's areas are left off. A design passed as an object counts as
  // true and keeps them.
  const page = paperOnLetterhead(
    { company: { ...view.co, logo: view.co.logo ?? '' }, letterhead: letterheadFor(view, letterhead) },
    title || subject || 'Document',
    [
      reference(ref, `${layout.dateLabel ?? 'Date'}:`, date),
      ...addressee(to),
      ...(subject ? [line(`Subject: ${subject}`, mm(4), 600)] : []),
      ...(salutation ? [line(salutation, mm(3))] : []),
      ...body,
      ...signBlocks(layout, { company: view.legal, date, seal: (seal && view.b.seal) || '' }),
      ...enclosed(enclosures),
    ],
  )
  const initials = initialsBox(layout)
  return {
    ...page,
    // text ends above the box
    margins: { ...page.margins, ...(initials.length && { bottom: mm(39) }) },
    areas: [...((letterhead && page.areas) || []), ...initials],
  }
}

/** The letterhead that a choice stands for. */
export const letterheadFor = ({ b }: BookView, choice: LetterheadChoice): Letterhead | undefined =>
  typeof choice === 'object' ? { header: '', footer: '', ...b.letterhead, ...choice } : b.letterhead

/**
 * Without a reference, the "Ref:" line goes together with its line break and the date stands
 * alone.
 */
const reference = (ref: string, dateLabel: string, date: string): Block => ({
  kind: 'text',
  runs: [
    ...(ref ? [bold('Ref:'), { text: ` ${ref}\n` }] : []),
    bold(dateLabel),
    { text: ` ${paperDate(date)}` },
  ],
  look: { size: 8.6, ink: SOFT },
  below: mm(5),
})

/**
 * An entry may hold several lines, so entries are split and blank lines dropped before the first
 * one left is set in bold. Unescaping is needed because these runs are printed directly, not read
 * as paper text.
 */
function addressee(to: string[] = []): Block[] {
  const [first, ...more] = to
    .flatMap(entry => entry.split('\n'))
    .filter(line => line.trim())
    .map(unescapePaper)
  return first
    ? [{ kind: 'text', runs: [bold(first), ...more.map(text => ({ text: `\n${text}` }))], below: mm(5) }]
    : []
}

const line = (text: string, below: number, weight: 400 | 600 = 400): Block => ({
  kind: 'text',
  runs: [{ text }],
  look: { weight },
  below,
  keepsNext: true,
})

function enclosed(enclosures: string[] = []): Block[] {
  if (!enclosures.length) return []
  const items = enclosures.map((text, index) => ({
    marker: `${index + 1}.`,
    blocks: [{ kind: 'text' as const, runs: [{ text }] }],
  }))
  const blocks: Block[] = [
    { kind: 'text', runs: [bold('Enclosures')], below: mm(1) },
    { kind: 'list', items, indent: mm(6), gap: mm(0.6) },
  ]
  return [{ kind: 'group', isClosing: true, above: mm(6), look: { size: 9 }, blocks }]
}

/** At the foot of every page. */
function initialsBox({ initials, sign }: PaperLayout): Area[] {
  if (!initials) return []
  // `true` stands for the chair who signs the paper; if the signer isn't a chair, the box is still
  // drawn but stays empty.
  const signer = initials === true ? (sign.kind === 'chair' ? sign : undefined) : initials
  // The box is 7 mm high and ends 30 mm above the foot of the page, so its top is at 37 mm. The 39
  // mm margin in `paperPage` leaves 2 mm between text and box; change them together.
  const place = { top: A4.height - mm(30 + 7), height: mm(7), stands: 'middle' as const }
  const label = `${signer?.title === 'Chairman' ? "Chairman's" : "Chair's"} initials`
  const box = {
    ...place,
    left: mm(25.4),
    width: mm(22),
    line: { ink: '#C9CEDB', thickness: 0.6 },
    radius: mm(1),
  }
  return [
    {
      ...box,
      blocks: signer?.pid
        ? [
            {
              kind: 'text',
              runs: [initialsPlace(signer.pid, signedInitials(signer.name))],
              look: { family: 'serif', isItalic: true, size: 12, align: 'center' },
            },
          ]
        : [],
    },
    {
      ...place,
      left: box.left + box.width + mm(2),
      width: mm(40),
      blocks: [{ kind: 'text', runs: [{ text: label }], look: { size: 7, ink: QUIET } }],
    },
  ]
}
