/*
 * Spots a title, headings, rows of pay and numbered clauses among plain paragraphs, and plans a
 * change of look or grouping for each. It goes down the document's top level once, taking a run of
 * lines as one change and moving on behind it. Edits name a node by its place there, so they fit
 * only the document that was walked. Apart from that, the title is read for the kind of contract,
 * which decides whether employment law applies.
 */
import { type ContractKindId, kindLabel } from '../../../../model/hiring/contract-kinds'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import { NUMBER, ROW } from './edits'
import type { Plan } from './plan'
import { lineText } from './text-lines'

/** Gives a pasted text the shape of a contract, without touching its words. */
export function planStructure(plan: Plan, { content = [] }: RichDoc) {
  const title = untitled(content)
  if (title >= 0) planTitle(plan, lineText(content[title] as RichNode), title)
  // A title planned above is skipped, or it could be planned as a heading too. With none, -1 + 1
  // starts at the first node.
  let next = title + 1
  while (next < content.length) {
    const rows = runOf(content, next, isPayRow)
    const steps = runOf(content, next, isStep)
    if (rows > 1) planTable(plan, content.slice(next, next + rows), next)
    else if (steps > 1) planSteps(plan, content.slice(next, next + steps), next)
    else if (isHeadline(content[next])) planHeading(plan, lineText(content[next] as RichNode), next)
    // Moves behind a whole run: three rows of pay at place 5 go on at 8. The 1 keeps the loop
    // moving where nothing fits, and a lone row or step is passed like any other line.
    next += Math.max(1, rows, steps)
  }
}

/** Where a title stands that doesn't look like one yet. */
function untitled(content: RichNode[]) {
  // One heading of level 1 anywhere is taken as the title, and no other is looked for.
  if (content.some(({ type, attrs }) => type === 'heading' && attrs?.level === 1)) return -1
  const first = content.findIndex(node => lineText(node).trim())
  // Only the first line with words can be a title, and only if it is short and has no digits or
  // punctuation of a sentence. In a document without words the place is -1, which gives an empty
  // text that doesn't fit.
  return /^[^:.,;?!\d\n]{5,80}$/.test(paragraphText(content[first])) ? first : -1
}

/**
 * Anything but a paragraph counts as empty, so headings, lists and tables that are there already
 * fit no test and end a run.
 */
const paragraphText = (node?: RichNode) => (node?.type === 'paragraph' ? lineText(node).trim() : '')

function runOf(content: RichNode[], from: number, fits: (text: string, place: number) => boolean) {
  // Tests get the place within the run, not in the document, which lets steps count from 1
  // wherever they begin. Lines numbered 1, 2 and 4 make a run of two. Where no line breaks the
  // run, it lasts to the end of the content.
  const end = content.findIndex((node, at) => at >= from && !fits(paragraphText(node), at - from))
  return (end < 0 ? content.length : end) - from
}

const PAY = /^(basic|house rent|medical|conveyance|transport|other allowance|gross|total)\b/i
const isPayRow = (text: string) => PAY.test(text) && ROW.test(text)

/** They count up by one: 4.1, or dates, would get another number. */
const isStep = (text: string, place: number) => Number(NUMBER.exec(text)?.[1]) === place + 1

/** A short line that is bold or in capitals as a whole. */
function isHeadline(node?: RichNode) {
  // Scripts without capitals equal their own upper case, so three Latin capitals in a row are
  // asked for before a text counts as written in them. Mixed case needs every piece of the line to
  // be bold.
  const text = paragraphText(node)
  return (
    /^\P{Nd}{3,60}$/u.test(text) &&
    !/[.:;,?!{}]/.test(text) &&
    (text === text.toUpperCase() ? /[A-Z]{3}/.test(text) : Boolean(node?.content?.every(isBold)))
  )
}

const isBold = ({ marks = [] }: RichNode) => marks.some(({ type }) => type === 'bold')

const STRUCTURE = { action: 'structure', on: true } as const

function planTitle(plan: Plan, text: string, at: number) {
  const said = { ...STRUCTURE, before: text, after: text }
  plan.add({
    ...{ ...said, label: 'Title', why: 'The first line says what this is.', op: { t: 'heading', level: 1 } },
    edits: [{ does: 'look', at, look: { level: 1 } }],
  })
  // A change of its own, and off at first, so that the title can be taken without centring it.
  plan.add({
    ...{ ...said, on: false, label: 'Centred title', why: 'As many letters have it.', op: { t: 'center' } },
    edits: [{ does: 'look', at, look: { textAlign: 'center' } }],
  })
}

const planHeading = (plan: Plan, text: string, at: number) =>
  plan.add({
    ...{ ...STRUCTURE, before: text, after: text, op: { t: 'heading', level: 2 } },
    ...{ label: 'Heading', why: 'It stands alone above what it names.' },
    edits: [{ does: 'look', at, look: { level: 2 } }],
  })

const textsOf = (lines: RichNode[]) => lines.map(line => lineText(line).trim()).join('\n')

const planTable = (plan: Plan, rows: RichNode[], at: number) =>
  plan.add({
    ...{ ...STRUCTURE, before: textsOf(rows), after: `a table of ${rows.length} rows`, op: { t: 'table' } },
    ...{ label: 'Table for pay', why: 'Amounts are easier to read below each other.' },
    edits: [{ does: 'group', at, count: rows.length, as: 'table' }],
  })

const planSteps = (plan: Plan, steps: RichNode[], at: number) =>
  plan.add({
    ...{ ...STRUCTURE, before: textsOf(steps), after: textsOf(steps), op: { t: 'list' } },
    ...{ label: 'Clause numbers', why: 'They count by themselves, also when a clause is added.' },
    edits: [{ does: 'group', at, count: steps.length, as: 'orderedList' }],
  })

/** What the title tells, the more telling words first. */
const READS_AS: [title: RegExp, kind: ContractKindId][] = [
  [/confidential|non-?disclosure/i, 'nda'],
  [/non-?solicit/i, 'non-solicit'],
  [/rights in work|intellectual property|invention/i, 'ip'],
  [/\bintern(ship)?\b/i, 'internship'],
  [/\bconsult(ancy|ant|ing)\b/i, 'consultancy'],
  [/part[- ]time/i, 'part-time'],
  [/fixed[- ]term/i, 'fixed-term'],
  [/probation/i, 'probation'],
  [/appointment/i, 'appointment'],
  [/permanent|employment (agreement|contract)/i, 'permanent'],
]

/** The kind of contract that a text reads as, if its title tells. */
export function readsAs({ lines }: Plan) {
  // Only the start of the first line with words is read, so a long opening paragraph can't bring
  // in a kind from further on. The first pattern that fits wins: "Internship Appointment Letter"
  // reads as an internship, since that stands above appointment. Without a match the result is
  // undefined, and `lookThrough` keeps to the kind it was given.
  const title = lines.find(({ text }) => text.trim())?.text.slice(0, 120) ?? ''
  return READS_AS.find(([words]) => words.test(title))?.[1]
}

/**
 * The labels are for the reader, while the edit carries the id. The caller makes sure that the two
 * kinds differ.
 */
export const planKind = (plan: Plan, kind: string, read: ContractKindId) =>
  plan.add({
    ...{ ...STRUCTURE, before: kindLabel(kind), after: kindLabel(read), op: { t: 'kind' } },
    ...{ label: 'Kind of contract', why: 'It tells what the law asks of the text.' },
    edits: [{ does: 'kind', kind: read }],
  })
