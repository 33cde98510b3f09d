/*
 * Compares an employment contract with the law and lists what to look at. Sentences are tested
 * against LAW_POINTS for flags, then come required details that are missing, then recommended
 * clauses. For a missing item with a wording, a change is added to the plan, switched off, and the
 * item refers to it. Two documents are in play: `stated` tells what the contract says, while
 * places for insertion are worked out in `doc`, to which the edits belong.
 */
import type { LawItem } from '../../../../model/hiring/contract-help'
import { EMPLOYMENT_KINDS } from '../../../../model/hiring/contract-kinds'
import { labourActGaps } from '../../../../model/hiring/labour-act-gaps'
import { mergeFieldsIn } from '../../../../model/rich/merge-fields'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import { richDocToText } from '../../../../model/rich/rich-doc-text'
import { wording } from '../../../letters'
import { SAID } from '../texts/parts'
import { type Edit, ROW } from './edits'
import { LAW_POINTS, type LawPoint } from './law-points'
import { inPlainWords } from './plain-words'
import type { Plan } from './plan'
import { isLine, lineText } from './text-lines'

/**
 * What the law asks of an employment contract and the text doesn't say, and figures in it that are below the law. `stated`
 * is the text with fields also for the details that somebody typed.
 */
export function planLaw(plan: Plan, doc: RichDoc, kind: string, stated = doc): LawItem[] {
  if (!EMPLOYMENT_KINDS.includes(kind)) return []
  // Both forms are kept, as the tests need the plain words and the flag quotes the original ones.
  const sentences = plan.lines
    .flatMap(({ text }) => sentencesOf(text))
    .map(words => ({ words, plain: inPlainWords(words) }))
  const flags = LAW_POINTS.flatMap(point => {
    // The first sentence that falls below is enough, so a point gives one flag at most.
    const found = sentences.find(({ plain }) => point.isBelow(plain))
    return found ? flagOf(point, found.words) : []
  })
  // A label without an entry in REQUIRED is still listed, but without a change to take.
  const required = labourActGaps(stated, kind).labour.map((label): LawItem => {
    const clause = REQUIRED[label]
    return {
      ...{ id: label, status: 'missing', type: 'required', title: label, confirm: false },
      explain: 'A letter of appointment states this.',
      cite: 'Labour Act 2006, s. 5; Labour Rules 2015, r. 19',
      ...(clause && planClause(plan, doc, label, clause)),
    }
  })
  const [text, used] = [richDocToText(stated), mergeFieldsIn(stated)]
  // Either sign is enough to drop a suggestion: a contract with {{job.noticePeriod}} in it gets
  // none for notice, even if the word itself is nowhere.
  const recommended = RECOMMENDED.filter(({ said, field }) => !said.test(text) && !used.has(field)).map(
    ({ title, explain, cite, clause }): LawItem => ({
      ...{ id: title, status: 'missing', type: 'recommended', title, explain, cite, confirm: false },
      ...planClause(plan, doc, title, { clause }),
    }),
  )
  return [...flags, ...required, ...recommended]
}

/**
 * With `isRead` the flag is always for review and asks to be confirmed, whatever the severity of
 * its point.
 */
export const flagOf = (
  { id, title, explain, cite, severity }: LawPoint,
  words: string,
  isRead = false,
): LawItem => ({
  ...{ id, status: 'flag', title, explain, cite, detail: `“${words.trim()}”` },
  severity: isRead ? 'review' : severity,
  confirm: isRead,
})

/**
 * A mark ends a sentence only if a space follows, so "8.30 pm" stays whole. The mark itself stays
 * with its sentence.
 */
const sentencesOf = (text: string) => text.split(/(?<=[.;।])\s+|\n/)

type Missing = { detail: string } | { clause: string }

/** By the labels of `labourActGaps`: a detail belongs to the top of a letter, a clause to its terms. */
const REQUIRED: Record<string, Missing> = {
  "The worker's name": { detail: 'Name: {{candidate.legalName}}' },
  "Father's name": { detail: "Father's name: {{candidate.fatherName}}" },
  "Mother's name": { detail: "Mother's name: {{candidate.motherName}}" },
  Address: { detail: 'Address: {{candidate.presentAddress}}' },
  Designation: { detail: 'Designation: {{job.title}}' },
  'Class of employment': { clause: '**Class of employment.** You are employed as {{job.employmentClass}}.' },
  'Date of joining': { detail: 'Date of joining: {{job.startDate}}' },
  'Wage or pay scale': { clause: SAID.pay },
  'That the service rules and the Labour Act apply': { clause: SAID.law },
}

const RECOMMENDED = [
  {
    ...{ title: 'Working hours', said: /hours/i, field: 'job.workingHours', clause: SAID.hours },
    explain: 'The Act limits the hours of a day and a week. Both sides should know theirs.',
    cite: 'Labour Act 2006, ss. 100 and 102',
  },
  {
    ...{ title: 'Leave and holidays', said: /leave|holiday/i, field: '', clause: SAID.leave },
    explain: 'The Act gives casual, sick, annual and festival leave, whether or not a contract names them.',
    cite: 'Labour Act 2006, ss. 115 to 118',
  },
  {
    ...{ title: 'Notice', said: /notice/i, field: 'job.noticePeriod', clause: SAID.notice },
    explain: 'The Act says how much notice each side gives at least.',
    cite: 'Labour Act 2006, ss. 26 and 27',
  },
]

/**
 * The place is worked out in the unchanged `doc` on each call, so several missing details can get
 * the same index. What is returned is spread over the item and replaces its `detail`.
 */
function planClause(plan: Plan, doc: RichDoc, title: string, missing: Missing) {
  const isDetail = 'detail' in missing
  const blocks = wording(isDetail ? missing.detail : missing.clause).content ?? []
  const after = blocks.map(lineText).join('\n')
  const change = plan.add({
    ...{ action: 'law', label: title, why: 'The law asks for it.', on: false, op: { t: 'insert' } },
    ...{ before: '', after },
    edits: [isDetail ? atTop(doc, blocks) : amongTerms(doc, blocks)],
  })
  return { change, detail: after }
}

/** Below the title, and the details that stand there already. */
function atTop({ content = [] }: RichDoc, blocks: RichNode[]): Edit {
  // Empty paragraphs at the top are passed over. In an empty document this is -1, there is no
  // title, and the insertion goes to index 0.
  const first = content.findIndex(node => lineText(node).trim() || node.type !== 'paragraph')
  const title = content[first]
  const isTitle = title && isLine(title) && lineText(title).length <= 80
  const from = isTitle ? first + 1 : 0
  // With a title at 0, rows at 1 and 2 and a paragraph at 3, the new detail goes in at 3.
  const end = content.findIndex((node, at) => at >= from && !(isLine(node) && ROW.test(lineText(node))))
  return { does: 'insert', at: end < 0 ? content.length : end, blocks }
}

/** As the last of the numbered terms, else above where the letter ends. */
export function amongTerms({ content = [] }: RichDoc, blocks: RichNode[]): Edit {
  // Lists of one or two points don't count as the terms. Of several longer ones, the last is
  // taken.
  const terms = content.findLastIndex(
    ({ type, content = [] }) => type === 'orderedList' && content.length > 2,
  )
  if (terms >= 0) return { does: 'points', at: terms, blocks }
  const end = content.findIndex(node => node.type === 'paragraph' && CLOSING.test(lineText(node)))
  return { does: 'insert', at: end < 0 ? content.length : end, blocks }
}

/**
 * Tested at the start of a paragraph only, so "Please give them my regards" doesn't count as the
 * end of the letter.
 */
const CLOSING =
  /^\s*(yours|sincerely|(best |kind )?regards|signature|signed by|for and on behalf|accepted by|i accept|witness|_{5})/i
