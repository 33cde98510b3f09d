/*
 * Gathers the text for each field of a letter and decides whether a wording shows pay or private
 * details. Values are laid over each other in a fixed order, from person and company through
 * private values to answers, so a later source replaces an earlier one with the same key. The
 * privacy checks walk the document for its field keys, keep those that the library groups as
 * private, and split them into pay and the rest. Pay is also looked for in money asks and in typed
 * words, which no private field would reveal.
 */
import type { RichNode } from '../rich/rich-doc'
import { richDocToText } from '../rich/rich-doc-text'
import { takaInWords } from '../taka-words'
import {
  type LetterAsk,
  type LetterAudience,
  type LetterField,
  type LetterLibrary,
  type LetterPerson,
  printedName,
} from './letter'
import type { LetterDoc } from './letter-doc'
import { firstRealName, letterDate, moneyText } from './letter-texts'
import { namesPay } from './names-pay'

/** What stands in a letter for each of its fields. */
export type FieldValues = Record<string, string>

interface FieldSources {
  person: LetterPerson
  audience: Pick<LetterAudience, 'company'>
  asks: LetterAsk[]
  answers: Record<string, string>
  /** what only some may put into a letter */
  privateValues?: Record<string, string>
  today: string
  ref: string
}

/**
 * An ask may reuse the key of a built-in or private field and then replaces it, even with an empty
 * answer: an unanswered ask for `department` hides the person's own.
 */
export function letterFieldValues(sources: FieldSources): FieldValues {
  const { person, audience, asks, answers, privateValues = {}, today, ref } = sources
  const { company } = audience
  const [he, him, his, himself] = pronounsOf(person.gender)
  const values: FieldValues = {
    name: person.name,
    firstName: firstRealName(person.name),
    pid: person.pid,
    designation: person.title,
    department: person.team || person.fn,
    joinDate: letterDate(person.start),
    probationEnd: letterDate(person.probationEnd),
    manager: person.manager ?? '',
    hours: person.hours ?? '',
    employmentType: employmentWords(person.type),
    he,
    him,
    his,
    himself,
    company: company.name,
    legalName: printedName(company),
    companyAddress: company.address,
    companyPhone: company.phone,
    companyEmail: company.email || company.website.replace(/^https?:\/\//i, ''),
    today: letterDate(today),
    ref,
  }
  // Amounts are formatted and the rest passes as it is: a `grossSalary` of '85000' becomes 'BDT
  // 85,000', a `spouseName` stays untouched.
  for (const [key, value] of Object.entries(privateValues))
    values[key] = MONEY_FIELDS.includes(key) ? moneyText(value) : value
  // The words are made from the raw amount, not from the formatted text in `values`. Without a
  // gross salary the key isn't set here.
  if (privateValues.grossSalary) values.grossSalaryWords = takaInWords(privateValues.grossSalary)
  // Trimming comes before formatting, so ' 2026-03-03 ' still reads as a date. A missing answer
  // becomes an empty string, which the letter treats as no value.
  for (const { key, type } of asks) values[key] = answerText(type, (answers[key] ?? '').trim())
  return values
}

function answerText(type: LetterAsk['type'], answer: string) {
  if (type === 'date') return letterDate(answer)
  return type === 'money' ? moneyText(answer) : answer
}

/**
 * The first letter decides, in either case. An empty or different value gives the plural forms.
 */
function pronounsOf(gender: string): [string, string, string, string] {
  if (/^f/i.test(gender)) return ['she', 'her', 'her', 'herself']
  if (/^m/i.test(gender)) return ['he', 'him', 'his', 'himself']
  return ['they', 'them', 'their', 'themselves']
}

const EMPLOYMENT_TYPE_WORDS = new Map([
  ['Permanent', 'permanent, full-time'],
  ['Probation', 'full-time (on probation)'],
  ['Contract', 'contractual'],
  ['Commission', 'commission-based'],
  ['Intern', 'temporary (internship)'],
])

/**
 * The map is matched by exact spelling. A type that it lacks is written in lower case, so
 * 'Seasonal' gives 'seasonal'.
 */
const employmentWords = (type: string) =>
  type ? (EMPLOYMENT_TYPE_WORDS.get(type) ?? type.toLowerCase()) : 'full-time'

/**
 * These keys are used three times: to format amounts, to leave out lines without a value, and to
 * recognise pay in `isSalary`. A key added here changes all three.
 */
const SALARY_PARTS = ['houseRent', 'medicalAllowance', 'conveyance', 'otherAllowance']
const MONEY_FIELDS = ['grossSalary', 'basicSalary', ...SALARY_PARTS]
/** Without a value, the line that holds one is left out. */
const SOFT_FIELDS = ['spouseName', ...SALARY_PARTS]

export const softFields = (asks: LetterAsk[]) =>
  new Set([...SOFT_FIELDS, ...asks.filter(ask => ask.optional).map(({ key }) => key)])

/**
 * Asks come after the fields, so an ask's label wins where both have the same key.
 */
export const fieldLabels = (fields: LetterField[], asks: LetterAsk[]) =>
  new Map([...fields, ...asks].map(({ key, label }) => [key, label]))

/** The fields of a wording, each once, in its order. */
export function fieldKeysOf(doc: LetterDoc) {
  // A set keeps the order in which keys are first added, and the walk below goes depth first, as
  // the text reads.
  const keys = new Set<string>()
  const visit = (node: RichNode) => {
    if (node.type === 'field' && node.attrs?.key) keys.add(String(node.attrs.key))
    node.content?.forEach(visit)
  }
  visit(doc)
  return [...keys]
}

/**
 * The private fields that a wording uses, and why whoever is signed in may not issue it. What they `typed` themselves counts
 * where somebody else stands for it.
 */
export function privateFieldCheck(
  doc: LetterDoc,
  library: Pick<LetterLibrary, 'fields' | 'canPrivate'>,
  asks: LetterAsk[],
  typed?: TypedWords,
) {
  // The keys are returned whether or not the wording is blocked, so a caller can also tell what an
  // allowed letter shows.
  const keys = privateKeysOf(doc, library.fields)
  const showsMore = keys.some(key => !isSalary(key))
  const { salary, passport } = library.canPrivate
  // Pay is tested before other private details, so whoever lacks both rights is told about payroll
  // access.
  if (!salary && tellsPay(doc, library.fields, asks, typed))
    return { keys, blocked: 'It shows salary, and only people with payroll access can issue it.' }
  if (showsMore && !passport)
    return { keys, blocked: 'It shows private details, and only owners and People admins can issue it.' }
  return { keys, blocked: '' }
}

/** Whether a letter tells what colleagues and managers don't see. */
export const isPrivateWording = (
  doc: LetterDoc,
  fields: LetterField[],
  asks: LetterAsk[],
  typed?: TypedWords,
) => privateKeysOf(doc, fields).length > 0 || tellsPay(doc, fields, asks, typed)

/** What is written by hand into one letter. */
interface TypedWords {
  subject: string
  answers: Record<string, string>
  fills: Record<string, string>
}

/** By a field, an amount that is asked for, or in somebody's own words. */
export const tellsPay = (doc: LetterDoc, fields: LetterField[], asks: LetterAsk[], typed?: TypedWords) =>
  privateKeysOf(doc, fields).some(isSalary) ||
  asks.some(({ type }) => type === 'money') ||
  Boolean(typed && ownWords(doc, asks, typed).some(namesPay))

/**
 * Each answer is read together with its label, because '5000' alone doesn't say what it is, while
 * 'Bonus: 5000' does. An ask without an answer still contributes its label.
 */
const ownWords = (doc: LetterDoc, asks: LetterAsk[], { subject, answers, fills }: TypedWords) => [
  richDocToText(doc),
  subject,
  ...asks.map(({ key, label }) => `${label}: ${answers[key] ?? ''}`),
  ...Object.values(fills),
]

/**
 * A key that the library doesn't list counts as not private, and so does one in a group other than
 * exactly 'Private'.
 */
function privateKeysOf(doc: LetterDoc, fields: LetterField[]) {
  const isPrivate = new Set(fields.filter(({ group }) => group === 'Private').map(({ key }) => key))
  return fieldKeysOf(doc).filter(key => isPrivate.has(key))
}

/**
 * Matching is by part and ignores case: `grossSalary` and `basicSalary` both contain 'salary',
 * while an allowance such as `houseRent` is found by its own name.
 */
const isSalary = (key: string) =>
  ['salary', ...SALARY_PARTS].some(part => key.toLowerCase().includes(part.toLowerCase()))
