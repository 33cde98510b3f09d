/*
 * Lays out an issued letter as a paper on the company's letterhead. `letterPaper` stacks the
 * reference and date, the optional addressee, heading and subject, the finished body, the closing
 * with its signatures, and the note on checking the letter. `paperOnLetterhead` then adds what is
 * common to such papers: look, margins, letterhead areas and page number. The closing depends on
 * the options and on whether the person signs in the app or in ink. For a paper laid out
 * elsewhere, `withNumber` adds just the reference and the checking note around its blocks.
 */
import type { Look } from '../papers/look'
import { type Block, type Column, mm, type Paper, type Run } from '../papers/paper'
import { signaturePlace, signingDayPlace } from '../signing/signature-places'
import {
  type LetterAudience,
  type LetterOptions,
  type LetterPerson,
  printedName,
  type Signer,
} from './letter'
import { letterDate } from './letter-texts'
import type { Letterhead, LetterheadCompany } from './letterhead'
import { LETTER_MARGINS, letterheadAreas } from './letterhead-areas'
import { bold, INK, lineToSign, QUIET, SOFT, signature, withSeal } from './signature-blocks'

interface LetterPageInput {
  audience: Pick<LetterAudience, 'company' | 'letterhead' | 'signer'>
  person: Pick<LetterPerson, 'name' | 'title' | 'team'>
  opts: Pick<LetterOptions, 'addressed' | 'heading' | 'closing' | 'sign' | 'seal'>
  /** whoever is signed in, unless given */
  by?: Signer
  /**
   * When empty, the subject line is left out and the paper is titled 'Letter'.
   */
  subject: string
  /** of `letterBody` */
  body: Block[]
  ref: string
  today: string
  /** a data URL, or empty */
  seal: string
  /** the address of the page that tells whether the letter is genuine, or empty */
  checkLink: string
  /** id of the person where they sign it in the app; they sign in ink otherwise */
  signer?: string | undefined
}

const LINE = '#D6DCE5'

/** How all that companies write on their letterhead looks. */
export const LETTER_LOOK: Look = { family: 'sans', size: 10, weight: 400, ink: INK, lead: 1.5 }

/** A paper on the company's letterhead. */
export const paperOnLetterhead = (
  { company, letterhead }: { company: LetterheadCompany; letterhead: Letterhead | undefined },
  title: string,
  blocks: Block[],
): Paper => ({
  title,
  look: LETTER_LOOK,
  margins: { left: mm(25.4), right: mm(25.4), top: mm(43), bottom: mm(34) },
  areas: letterheadAreas(letterhead, company, LETTER_MARGINS),
  pageNumber: { right: mm(25.4), bottom: mm(31), look: { size: 7, ink: QUIET, spread: 0.04 } },
  blocks,
})

/** One letter as it's issued: what its preview shows and its PDF holds. */
export function letterPaper(input: LetterPageInput): Paper {
  const { audience, opts, subject, body, ref, today, checkLink } = input
  // The order here is the order of reading. Optional parts are spread from an empty array when
  // they're off, so they leave neither a blank block nor its spacing.
  const blocks: Block[] = [
    {
      kind: 'text',
      runs: [bold('Ref:'), { text: ` ${ref}\n` }, bold('Date:'), { text: ` ${letterDate(today)}` }],
      look: { size: 8.6, ink: SOFT, lead: 1.7 },
      below: mm(6),
    },
    ...(opts.addressed ? [addressee(input)] : []),
    ...(opts.heading ? [heading(opts.heading)] : []),
    ...(subject ? [subjectLine(subject)] : []),
    ...body,
    { kind: 'group', isClosing: true, above: mm(3), blocks: closing(input) },
    ...(checkLink ? [checkNote(checkLink)] : []),
  ]
  return paperOnLetterhead(audience, subject || 'Letter', blocks)
}

function addressee({ person: { name, title, team }, audience }: LetterPageInput): Block {
  // The team is shown just behind a title: 'Officer' and 'Sales' give 'Officer, Sales', while a
  // person without a title gets the company line alone, even if a team is known.
  const lines = [title && [title, team].filter(Boolean).join(', '), printedName(audience.company)]
  // All lines share one text block, so each begins with a line break, and empty ones are filtered
  // out first so that no gap appears.
  const runs = [bold(name), ...lines.filter(Boolean).map(line => ({ text: `\n${line}` }))]
  return { kind: 'text', runs, look: { lead: 1.45, ink: SOFT }, below: mm(5) }
}

/**
 * `keepsNext` ties the heading to the block that follows it.
 */
const heading = (text: string): Block => ({
  kind: 'text',
  runs: [{ text }],
  look: { size: 12, weight: 700, align: 'center', spread: 0.01 },
  above: mm(1),
  below: mm(6),
  keepsNext: true,
})

const subjectLine = (subject: string): Block => ({
  kind: 'text',
  runs: [{ text: `Subject: ${subject}` }],
  look: { weight: 600 },
  below: mm(4.5),
  keepsNext: true,
})

/**
 * `by` falls back to the company's signer when it isn't given. The name, title and picture then
 * all come from that one signer, so they can't be mixed from two people.
 */
function closing({ audience, by = audience.signer, opts, person, seal, signer }: LetterPageInput): Block[] {
  const signed = signature({
    closing: opts.closing,
    picture: by.image && { kind: 'picture', source: by.image, width: mm(58), height: mm(17) },
    name: by.name,
    lines: [by.title, printedName(audience.company)],
  })
  return [
    withSeal(signed, opts.seal ? seal : ''),
    ...(opts.sign ? acknowledgement(opts.sign, person.name, signer) : []),
  ]
}

/**
 * The keys are the values that `opts.sign` may have, and `acknowledgement` looks its texts up by
 * them. An empty `note` leaves out the small print under the signature lines.
 */
const ACKNOWLEDGEMENTS = {
  accept: {
    label: 'Acceptance',
    sentence: (name: string) => `I, ${name}, accept this appointment on the terms set out above.`,
    note: '',
  },
  receipt: {
    label: 'Acknowledgement of receipt',
    sentence: (name: string) => `I, ${name}, have received this letter and understood its contents.`,
    note: 'Refusing to sign does not stop this letter taking effect.',
  },
}

/** A signature made in the app takes up the room that one in ink has. */
const ROOM_TO_SIGN = mm(12)

/**
 * Builds the part that the person signs: a rule, a label, a sentence with their name, and two
 * columns for signature and date. With a `signer` id, the columns hold places for the app to fill
 * and there's no space above them. Without one, 12 mm are left free above the lines for a pen. The
 * signature place is also 12 mm high, so the lines stand equally far below the sentence in both
 * cases.
 */
function acknowledgement(
  sign: keyof typeof ACKNOWLEDGEMENTS,
  name: string,
  signer: string | undefined,
): Block[] {
  const { label, sentence, note } = ACKNOWLEDGEMENTS[sign]
  return [
    { kind: 'rule', ink: LINE, thickness: 0.6, above: mm(9), below: mm(4) },
    {
      kind: 'text',
      runs: [{ text: label }],
      look: { size: 6.6, weight: 600, spread: 0.2, isUpper: true, ink: '#5D6481' },
      below: mm(2),
    },
    { kind: 'text', runs: [{ text: sentence(name) }], look: { size: 9 } },
    {
      kind: 'columns',
      gap: mm(10),
      stands: 'bottom',
      above: signer ? 0 : ROOM_TO_SIGN,
      columns: [
        {
          blocks: [
            ...(signer ? [signaturePlace(signer, { width: mm(52), height: ROOM_TO_SIGN })] : []),
            ...lineToSign('Signature'),
          ],
        },
        {
          blocks: [
            ...(signer ? [{ kind: 'text' as const, runs: [signingDayPlace(signer, '')] }] : []),
            ...lineToSign('Date'),
          ],
        },
      ],
    },
    ...(note
      ? [{ kind: 'text' as const, runs: [{ text: note }], look: { size: 7.4, ink: QUIET }, above: mm(3) }]
      : []),
  ]
}

/** What every letter carries, on one that the company laid out itself. */
export const withNumber = (paper: Paper, ref: string, checkLink: string): Paper => ({
  ...paper,
  blocks: [
    { kind: 'text', runs: [bold('Ref:'), { text: ` ${ref}` }], look: { size: 8.6, ink: SOFT }, below: mm(4) },
    ...paper.blocks,
    ...(checkLink ? [checkNote(checkLink)] : []),
  ],
})

function checkNote(link: string): Block {
  const runs: Run[] = [
    { text: 'To check this letter is genuine, scan the code or visit ' },
    { text: link.replace(/^https?:\/\//, ''), look: { weight: 600, ink: '#5D6481' } },
  ]
  // The column is exactly as wide as the code, 13 mm, so just the gap of the columns separates it
  // from the note.
  const code: Column = { width: mm(13), blocks: [{ kind: 'code', text: link, size: mm(13) }] }
  const note: Column = { blocks: [{ kind: 'text', runs, look: { size: 7, lead: 1.45, ink: QUIET } }] }
  const columns: Block = { kind: 'columns', gap: mm(3), stands: 'middle', columns: [code, note] }
  return { kind: 'group', isClosing: true, above: mm(7), blocks: [columns] }
}
