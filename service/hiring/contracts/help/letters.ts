/*
 * Writes a company letter as a document with contract fields in it. A built-in letter has its
 * questions replaced by merge fields, usual answers or gaps in square brackets; the approval of
 * leave has its own text here. What the law asks for is worked in next, and the user's notes come
 * last. If there are notes and the model can be used, the letter is returned as running and
 * without a result; otherwise `withNotes` finishes it at once.
 */
import { GAP_PATTERN, type LetterChoice } from '../../../../model/hiring/contract-help'
import type { LetterAsk } from '../../../../model/letters/letter'
import { mergeFieldsIn } from '../../../../model/rich/merge-fields'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import { richDocToText, textToRichDoc } from '../../../../model/rich/rich-doc-text'
import { upperFirst } from '../../../../model/words'
import { modelObstacle } from '../../../assistant'
import type { ReadCall } from '../../../kernel/call'
import { refuse } from '../../../kernel/refusal'
import { builtInLetter, heading, wording } from '../../../letters'
import type { ContractHelp } from './contract-helps'
import { withChanges } from './edits'
import { amongTerms, planLaw } from './law'
import { Plan } from './plan'
import { joined } from './text-lines'

/** Those of the company's usual letters that contracts' fields can fill in, for the most part. */
const LETTERS = [
  ['appointment', 'Appointment'],
  ['offer', 'Job offer'],
  ['confirmation', 'Confirmation after probation'],
  ['promotion', 'Promotion'],
  ['increment', 'Salary increment'],
  ['transfer', 'Transfer'],
  ['experience', 'Experience certificate'],
  ['salary-cert', 'Salary certificate'],
  ['leave', 'Approved leave'],
] as const

/**
 * None of these ids may stand in LETTERS as well: `writeLetter` looks only there, and that is what
 * makes it refuse them.
 */
const REFUSED = [
  {
    id: 'termination',
    label: 'Termination or dismissal',
    why: 'Notice, dues and reasons have to fit the case, and a mistake is costly for both sides.',
  },
  {
    id: 'charge',
    label: 'Show-cause notice or charge',
    why: 'It has to stand in an inquiry, word for word.',
  },
  {
    id: 'settlement',
    label: 'Settlement after a dispute',
    why: 'What somebody may give up in it depends on their case.',
  },
]

export const letterChoice = (call: ReadCall): LetterChoice => ({
  letters: LETTERS.map(([id, label]) => ({ id, label })),
  refused: REFUSED,
  obstacle: modelObstacle(call),
})

export function writeLetter(
  call: ReadCall,
  { kind: id, notes }: { kind: string; notes: string },
): Omit<ContractHelp, 'by'> {
  const [, label] =
    LETTERS.find(([own]) => own === id) ?? refuse('Vexo doesn’t write this letter.', 'notfound')
  const kind = id === 'appointment' ? id : 'other'
  const { doc, added } = withLaw(id === 'leave' ? LEAVE : fromBuiltIn(id), kind)
  const obstacle = notes && modelObstacle(call)
  // Without notes there is nothing for the model to do, and with an obstacle it can't do it: both
  // count as done, 1 of 1. Notes without an obstacle give 0 of 1 and "running".
  const isWritten = !notes || Boolean(obstacle)
  const letter: Omit<ContractHelp, 'by'> = {
    ...{ doc, notes, actions: [], changes: [], law: [], error: '', total: 1, done: Number(isWritten) },
    status: isWritten ? 'done' : 'running',
    report: {
      ...{ label, kind, added },
      limits: obstacle && `Your notes stand in the letter as you typed them. ${obstacle}`,
    },
  }
  if (!isWritten) return letter
  // The notes go in as typed. Even without any, `withNotes` has to run, since it sets the result
  // and lists the fields and gaps.
  return { ...letter, ...withNotes(letter, notes ? (textToRichDoc(notes).content ?? []) : []) }
}

/** The letter with what it should say as well, and what is to know about it. */
export function withNotes(help: Pick<ContractHelp, 'doc' | 'report'>, paragraphs: RichNode[]) {
  // Notes become further points of the terms or stand above the closing, by the same rule as a
  // missing clause.
  const edits = paragraphs.length ? [amongTerms(help.doc, paragraphs)] : []
  const { doc: result } = withChanges(help.doc, [{ edits }])
  // Both lists are read from the finished letter, so a gap that came in with the notes counts too.
  // Each is named once.
  return {
    result,
    report: {
      ...help.report,
      fields: [...mergeFieldsIn(result)],
      placeholders: [...new Set([...richDocToText(result).matchAll(GAP_PATTERN)].map(([, gap = '']) => gap))],
    },
  }
}

function withLaw(doc: RichDoc, kind: string) {
  // The plan has to be made from the same `doc` that is changed below, since its edits hold
  // positions in it. `planLaw` leaves its changes switched off for somebody to choose; here they
  // are all handed on, without a look at `on`.
  const plan = new Plan(doc)
  const law = planLaw(plan, doc, kind)
  return { doc: withChanges(doc, plan.changes).doc, added: law.map(({ title }) => title) }
}

const DATE = 'Date: {{contract.date}}'

/**
 * Made once and used for every such letter, so it must not be changed in place.
 */
const LEAVE = wording(
  heading('Approval of your leave', 1),
  DATE,
  'Dear {{candidate.legalName}},',
  'Your leave from **[First day of leave]** to **[Last day of leave]** is approved. We expect you back at work on [Day of return].',
  'Please hand over what can’t wait to [Who stands in], and tell {{job.reportsTo}} if your plans change.',
  'Sincerely,',
)

function fromBuiltIn(key: string): RichDoc {
  const letter = builtInLetter(key) ?? refuse('There is no such letter.')
  const { subject, body, asks, opts } = letter
  // The later spread wins: in a promotion `effective` becomes {{change.effective}}, in other
  // letters it stays "[Day it begins]".
  const said = { asks, as: DECIDED_IN_GRADES.includes(key) ? { ...SAID_AS, ...SAID_OF_CHANGE } : SAID_AS }
  // The subject is plain text with names in single braces, so it can't go through `inContract`:
  // "{designation}" becomes "{{job.title}}" here.
  const title = subject.replaceAll(/\{(\w+)\}/g, (_field, name: string) => saidFor(name, said))
  return {
    type: 'doc',
    content: [
      ...(wording(heading(title, 1), DATE, ...(opts.heading ? [`**${opts.heading}**`] : [])).content ?? []),
      ...(body.content ?? []).flatMap(node => inContract(node, said)),
      ...(wording(opts.closing).content ?? []),
    ],
  }
}

interface Said {
  asks: LetterAsk[]
  as: Record<string, string>
}

/** What holds a detail that may be missing and that nothing fills in is left out, as in any letter. */
function inContract(node: RichNode, said: Said): RichNode[] {
  const { content = [] } = node
  const isOptional = ({ type, attrs }: RichNode) =>
    type === 'field' &&
    said.asks.some(({ key, optional }) => optional && key === attrs?.key && !(key in said.as))
  // One such field takes its whole paragraph along, so that no half sentence is left.
  if (content.some(isOptional)) return []
  const isLine = content.some(({ type }) => type === 'field' || type === 'text')
  if (!isLine) {
    const kept = content.flatMap(child => inContract(child, said))
    // A list whose points were all left out goes as well, but a node that was empty from the
    // start, such as a blank paragraph, stays.
    return kept.length || !content.length ? [{ ...node, content: kept }] : []
  }
  const filled = content.map((child, at): RichNode => {
    if (child.type !== 'field') return child
    const text = saidFor(String(child.attrs?.key), said)
    const { marks } = child
    // Looks at the letter's own text before the field: after "Thank you. " the field `his` gives
    // "Their", after "with " it gives "their".
    const begins = at === 0 || /[.!?] $/.test(content[at - 1]?.text ?? '')
    return { type: 'text', text: begins ? upperFirst(text) : text, ...(marks && { marks }) }
  })
  return [{ ...node, content: joined(filled) }]
}

/**
 * The contract's field comes first, then the usual answer, then a gap. A date's usual answer is
 * passed over, so a date labelled "Last day" comes out as "[Last day]". A key without a question
 * gives a gap with the key itself.
 */
function saidFor(key: string, { asks, as }: Said) {
  const ask = asks.find(one => one.key === key)
  const usual = ask?.type === 'date' ? '' : ask?.def
  return as[key] ?? (usual || `[${ask?.label ?? key}]`)
}

/** What letters call otherwise than contracts. */
const SAID_AS: Record<string, string> = {
  name: '{{candidate.legalName}}',
  nid: '{{candidate.nid}}',
  designation: '{{job.title}}',
  position: '{{job.title}}',
  department: '{{job.department}}',
  manager: '{{job.reportsTo}}',
  joinDate: '{{job.startDate}}',
  startDate: '{{job.startDate}}',
  workplace: '{{job.location}}',
  hours: '{{job.workingHours}}',
  jobClass: '{{job.employmentClass}}',
  probation: '{{job.probation}}',
  probationEnd: '{{job.probation}} after your first day',
  salaryOffered: '{{job.grossSalary}}',
  grossSalary: '{{job.grossSalary}}',
  grossSalaryWords: '{{job.grossSalaryWords}}',
  basicSalary: '{{job.basicSalary}}',
  houseRent: '{{job.houseRent}}',
  medicalAllowance: '{{job.medical}}',
  conveyance: '{{job.conveyance}}',
  otherAllowance: '{{job.otherAllowance}}',
  company: '{{company.legalName}}',
  legalName: '{{company.legalName}}',
  effective: '[Day it begins]',
  him: 'them',
  his: 'their',
}

/** These are sent by themselves, and told what was decided. */
const DECIDED_IN_GRADES = ['promotion', 'increment']
/**
 * These apply only to the letters in DECIDED_IN_GRADES. Elsewhere `newSalary` has no field and
 * falls back to its usual answer or a gap.
 */
const SAID_OF_CHANGE: Record<string, string> = {
  newPosition: '{{change.title}}',
  newSalary: '{{change.grossSalary}}',
  increase: '{{change.increase}}',
  effective: '{{change.effective}}',
}
