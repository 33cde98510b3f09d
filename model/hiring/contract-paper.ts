import { bdMoment } from '../dates'
import type { LetterCompany, Signer } from '../letters/letter'
import { letterBody } from '../letters/letter-body'
import { LETTER_LOOK } from '../letters/letter-paper'
import { letterDate } from '../letters/letter-texts'
import type { Letterhead } from '../letters/letterhead'
import { LETTER_MARGINS, letterheadAreas } from '../letters/letterhead-areas'
import { bold, INK, QUIET, SOFT, withSeal } from '../letters/signature-blocks'
import type { Look } from '../papers/look'
import { A4, type Block, type Column, mm, type Paper } from '../papers/paper'
import { mergeFieldsIn, withFieldNodes } from '../rich/merge-fields'
import type { RichDoc } from '../rich/rich-doc'
import { CONTRACT_FIELD_LABELS, OPTIONAL_FIELDS, sortMissing } from './contract-fields'
import { GAP_PATTERN } from './contract-help'
import type { ContractLayout } from './contracts'

const TO_COME: Partial<Look> = { ink: '#5B3FC4', fill: '#F0ECFC', weight: 600 }
const GAP: Partial<Look> = { ink: '#8A4B00', fill: '#FDF0D5', weight: 600 }

/**
 * A contract's text with its fields filled in, and the labels of those that nothing is known for yet. For a job, its kind
 * tells which of them are gaps; without one, only the company's own details are.
 */
export const contractBody = (doc: RichDoc, values: Record<string, string>, kind?: string) =>
  letterBody(withFieldNodes(doc), {
    values,
    soft: OPTIONAL_FIELDS,
    labels: CONTRACT_FIELD_LABELS,
    missingLook: key => (isGap(key, kind) ? GAP : TO_COME),
  })

/** A text that is still being put together: all of it, with the names of what will be filled in, or has to be by hand. */
export const draftBody = (doc: RichDoc) =>
  letterBody(withFieldNodes(withFieldNodes(doc), GAP_PATTERN), {
    labels: CONTRACT_FIELD_LABELS,
    missingLook: key => (CONTRACT_FIELD_LABELS.has(key) ? TO_COME : GAP),
  }).blocks

const isGap = (key: string, kind?: string) =>
  kind === undefined
    ? key.startsWith('company.')
    : sortMissing([CONTRACT_FIELD_LABELS.get(key) ?? key], kind).gaps.length > 0

interface ContractBrand {
  company: LetterCompany
  letterhead: Letterhead
  /** a data URL, or empty */
  seal: string
}

interface ContractPage extends ContractBrand {
  name: string
  /** of `contractBody` */
  body: Block[]
  layout: ContractLayout
  signers: Signer[]
}

/** A contract on the company's letterhead, signed for the company: the same on screens and in its PDF. */
export function contractPaper({ name, body, layout, signers, ...brand }: ContractPage): Paper {
  const { header, footer, pages, margin, seal } = layout
  const side = mm(margin)
  return {
    title: name || 'Contract',
    look: LETTER_LOOK,
    margins: { left: side, right: side, top: mm(header ? 43 : margin), bottom: mm(footer ? 34 : margin) },
    areas: areasFor(layout, brand),
    ...(pages === 'first' && { areasOnce: true }),
    pageNumber: { right: side, bottom: mm(footer ? 31 : 10), look: { size: 7, ink: QUIET, spread: 0.04 } },
    blocks: [
      ...body,
      {
        ...{ kind: 'group', isClosing: true, above: mm(4) },
        blocks: [withSeal([signatures(signers)], seal ? brand.seal : '')],
      },
    ],
  }
}

const areasFor = ({ header, footer, margin }: ContractLayout, { letterhead, company }: ContractBrand) =>
  letterheadAreas(letterhead, company, { ...LETTER_MARGINS, side: margin }).filter(({ top }) =>
    top < A4.height / 2 ? header : footer,
  )

const ROOM_TO_SIGN = mm(14)

/** Side by side, in the order in which they were chosen. */
function signatures(signers: Signer[]): Block {
  const shown = signers.length ? signers : [{ name: 'Authorised signatory' }]
  return {
    ...{ kind: 'columns', gap: mm(10), stands: 'bottom' },
    above: shown.some(({ image }) => image) ? mm(2) : ROOM_TO_SIGN,
    columns: shown.map(signatureOf),
  }
}

const signatureOf = ({ name, title, image }: Signer): Column => ({
  blocks: [
    ...(image
      ? [{ kind: 'picture' as const, source: image, width: mm(50), height: ROOM_TO_SIGN, below: mm(1) }]
      : []),
    { kind: 'rule', ink: INK, thickness: 0.6, below: mm(1.4) },
    { kind: 'text', runs: [bold(name), { text: `\n${title || 'For the company'}` }], look: { ink: SOFT } },
  ],
})

interface PaperAcceptance {
  name: string
  at: string
  /** the network address it came from, where that is known */
  ip: string
  /** of the paper without this */
  hash: string
}

/** The same paper with what the person it is for did: nothing above that changes by it. */
export function withAcceptance(paper: Paper, person: string, accepted?: PaperAcceptance): Paper {
  const sentence = accepted
    ? `Read and accepted by ${accepted.name} on ${momentText(accepted.at)}${accepted.ip && `, from ${accepted.ip}`}.`
    : `${person || 'The person joining'} reads and accepts this in their joining portal.`
  return {
    ...paper,
    blocks: [
      ...paper.blocks,
      {
        ...{ kind: 'group', isClosing: true, above: mm(8) },
        blocks: [
          { kind: 'rule', ink: '#D6DCE5', thickness: 0.6, below: mm(3) },
          { kind: 'text', runs: [bold('Acceptance'), { text: `\n${sentence}` }], look: { ink: SOFT } },
          ...(accepted
            ? [
                {
                  kind: 'text' as const,
                  runs: [{ text: `Fingerprint of the text above (SHA-256): ${accepted.hash}` }],
                  look: { size: 6.6, ink: QUIET },
                  above: mm(1.5),
                },
              ]
            : []),
        ],
      },
    ],
  }
}

/** As it will be read: what goes out with a raise is accepted by nobody. */
export const previewPaper = (page: ContractPage & { doc: RichDoc }): Paper => {
  const paper = contractPaper(page)
  const isAboutRaise = [...mergeFieldsIn(page.doc)].some(key => key.startsWith('change.'))
  return isAboutRaise ? paper : withAcceptance(paper, '')
}

/** "3 March 2026, 14:05" in Dhaka */
function momentText(at: string) {
  const moment = bdMoment(new Date(at))
  return `${letterDate(moment)}, ${moment.slice(11, 16)} (Dhaka)`
}
