/*
 * Finds typed details in a contract and proposes merge fields in their place. Candidates come from
 * two sources: the company's own values, and values that stand after a label in a line or in the
 * second cell of a table row. They are worked through from the longest text to the shortest, and
 * each goes to the plan with the places where it stands. Nothing in the document changes here; the
 * plan collects the proposals.
 */
import { CONTRACT_FIELD_LABELS } from '../../../../model/hiring/contract-fields'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import type { ContractValues } from '../fill'
import type { Plan } from './plan'
import { type Line, lineText } from './text-lines'

/** Finds details that are otherwise for the next person: after their label, and wherever the same words stand again. */
export function planFields(plan: Plan, doc: RichDoc, company: ContractValues) {
  const ofCompany = Object.entries(company).map(([key, text]) => ({ key, text, own: [] as Value[] }))
  const ofLabels = labelled(plan.lines, doc).flatMap(([label, value]) => {
    // The company's own text wins over the label: if the company's address stands after
    // "Address:", it gets the company's key and not candidate.presentAddress.
    const key =
      ofCompany.find(({ text }) => text === value.text)?.key ??
      FIELD_OF.find(([pattern]) => pattern.test(label.trim()))?.[1]
    return key && isValue(key, value.text) ? { key, text: value.text, own: [value] } : []
  })
  // Lines are compared by identity, so places from plan.find have to hold the same Line objects as
  // plan.lines. The end is exclusive: with a value from 6 to 17, a place at 12 belongs to the
  // label and one at 17 doesn't.
  const hasLabel = ({ line, from }: Omit<Value, 'text'>) =>
    ofLabels.some(({ own }) => own.some(one => one.line === line && one.from <= from && from < one.to))
  // A full address has to come before a shorter text that is part of it.
  const longestFirst = [...ofCompany, ...ofLabels].toSorted(
    (one, other) => other.text.length - one.text.length,
  )
  for (const { key, text, own } of longestFirst) {
    // Only distinct texts are looked for elsewhere: "Abdul Karim" is, by its length and its space,
    // but "Dhaka" is too short and "Manager" has nothing but letters.
    const others = isDistinct(text) ? plan.find(text).filter(place => !hasLabel(place)) : []
    if (WITH_FIGURES.test(key)) {
      propose(plan, key, own)
      // an amount or a day may be the same by chance
      propose(plan, key, others, {
        on: false,
        why: 'The same stands here: take it only if it means the same.',
      })
    } else propose(plan, key, [...own, ...others])
  }
}

interface Value {
  text: string
  line: Line
  from: number
  to: number
}

const SURE = { on: true, why: 'Fills in by itself, so that the next contract is never somebody else’s.' }

const propose = (plan: Plan, key: string, places: Omit<Value, 'text'>[], said = SURE) =>
  plan.replace(places, `{{${key}}}`, {
    ...{ action: 'fields', key, ...said },
    label: CONTRACT_FIELD_LABELS.get(key) ?? key,
  })

/** "Father's name: Abdul Karim" in a line, or side by side in a table. */
function labelled(lines: Line[], doc: RichDoc): [label: string, value: Value][] {
  const inLines = lines.flatMap((line): [string, Value][] => {
    // In "2. Father's name: Abdul Karim" the lead is the first 18 characters, number and colon
    // included, and the label is "Father's name". A label with nothing after its colon gives no
    // match.
    const [lead, label] = /^\s*(?:\d+[.)]\s*)?([^:\n]{2,40}?)\s*:\s*(?=\S)/.exec(line.text) ?? []
    return lead && label ? [[label, valueFrom(line, lead.length)]] : []
  })
  const inRows = lines.flatMap((line): [string, Value][] => {
    // A path ends in row, cell and block: for [4, 2, 1, 0] the row is [4, 2] and the label is
    // looked up at [4, 2, 0, 0].
    const [row, cell] = [line.path.slice(0, -2), line.path.at(-2)]
    const label = cell === 1 && nodeAt(doc, row)?.type === 'tableRow' && nodeAt(doc, [...row, 0, 0])
    return label && line.text ? [[lineText(label).replace(/\s*:?\s*$/, ''), valueFrom(line, 0)]] : []
  })
  return [...inLines, ...inRows]
}

function valueFrom(line: Line, start: number): Value {
  const text = line.text
    .slice(start)
    .trim()
    .replace(/[.,;]$/, '')
  // The search begins after the label, so that in "Position: Position" the second word is found,
  // at 10.
  const from = line.text.indexOf(text, start)
  return { text, line, from, to: from + text.length }
}

const nodeAt = (doc: RichNode, path: number[]) =>
  path.reduce<RichNode | undefined>((node, at) => node?.content?.[at], doc)

/**
 * These are beginnings of keys: job.basic covers job.basicSalary.
 */
const WITH_FIGURES =
  /^(job\.(basic|gross|house|medical|conveyance|other|start|end|probation|notice)|contract\.date)/
const BLANK = /^(?:[_.…]{3,}|\[[^\]]*\]|x{3,})$/i

/**
 * "Probation: as agreed" is refused for want of a digit, while a blank such as "____" passes.
 * Braces keep out text that already holds a field.
 */
const isValue = (key: string, value: string) =>
  value.length > 0 &&
  value.length <= 120 &&
  !/[{}\n]/.test(value) &&
  (BLANK.test(value) || !WITH_FIGURES.test(key) || /\p{Nd}/u.test(value))

/** Nobody means something else by it elsewhere in the text. */
const isDistinct = (value: string) => value.length >= 6 && /[^\p{L}]/u.test(value) && !BLANK.test(value)

/**
 * Patterns cover the whole label, and the first match counts. A new key for an amount or a day has
 * to fit WITH_FIGURES as well, or its value is replaced wherever it stands.
 */
const FIELD_OF: [label: RegExp, key: string][] = [
  [/^((full|legal|employee'?s?|candidate'?s?) )?name( of (the )?employee)?$/i, 'candidate.legalName'],
  [/^father['’]?s name$/i, 'candidate.fatherName'],
  [/^mother['’]?s name$/i, 'candidate.motherName'],
  [/^(spouse|husband|wife)['’]?s?( or wife['’]s)? name$/i, 'candidate.spouseName'],
  [/^date of birth$/i, 'candidate.dateOfBirth'],
  [/^(nid|national id)( card)?( no\.?| number)?$/i, 'candidate.nid'],
  [/^(present )?address$/i, 'candidate.presentAddress'],
  [/^permanent address$/i, 'candidate.permanentAddress'],
  [/^(mobile|phone|cell)( no\.?| number)?$/i, 'candidate.phone'],
  [/^e-?mail( address)?$/i, 'candidate.email'],
  [/^(designation|position|job title|post)$/i, 'job.title'],
  [/^department$/i, 'job.department'],
  [/^grade$/i, 'job.grade'],
  [/^(reports?|reporting) to$/i, 'job.reportsTo'],
  [/^((date of )?joining( date)?|start(ing)? date)$/i, 'job.startDate'],
  [/^(end date|last day)$/i, 'job.endDate'],
  [/^probation(ary)?( period)?$/i, 'job.probation'],
  [/^basic( salary| pay)?$/i, 'job.basicSalary'],
  [/^house rent( allowance)?$/i, 'job.houseRent'],
  [/^medical( allowance)?$/i, 'job.medical'],
  [/^(conveyance|transport)( allowance)?$/i, 'job.conveyance'],
  [/^other allowances?$/i, 'job.otherAllowance'],
  [/^(gross|total)( monthly)?( salary| pay)?$/i, 'job.grossSalary'],
  [/^(working|office) hours$/i, 'job.workingHours'],
  [/^(place of work|work(ing)? (place|location)|location)$/i, 'job.location'],
  [/^notice( period)?$/i, 'job.noticePeriod'],
  [/^date$/i, 'contract.date'],
]
