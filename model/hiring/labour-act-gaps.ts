/*
 * Finds what a letter of appointment leaves unsaid. The document is reduced to its merge fields
 * and its lower-case text, and each item of a fixed list tests these two; the labels of those that
 * fail are returned. An item may accept either of two fields, or words in place of a field.
 */
import { mergeFieldsIn } from '../rich/merge-fields'
import type { RichDoc } from '../rich/rich-doc'
import { richDocToText } from '../rich/rich-doc-text'
import { EMPLOYMENT_KINDS } from './contract-kinds'

interface Stated {
  fields: Set<string>
  /** in lower case */
  text: string
}

/**
 * Looked for as parts of the lower-cased text, so a new entry has to be in lower case to match.
 */
const CLASSES = ['probation', 'permanent', 'temporary', 'casual', 'seasonal', 'apprentice', 'substitute']

/** What a letter of appointment states by section 5 of the Labour Act and rule 19 of its rules. */
const ITEMS: [label: string, isStated: (stated: Stated) => boolean][] = [
  ["The worker's name", ({ fields }) => fields.has('candidate.legalName')],
  ["Father's name", ({ fields }) => fields.has('candidate.fatherName')],
  ["Mother's name", ({ fields }) => fields.has('candidate.motherName')],
  [
    'Address',
    ({ fields }) => fields.has('candidate.presentAddress') || fields.has('candidate.permanentAddress'),
  ],
  ['Designation', ({ fields }) => fields.has('job.title')],
  [
    'Class of employment',
    ({ fields, text }) => fields.has('job.employmentClass') || CLASSES.some(word => text.includes(word)),
  ],
  ['Date of joining', ({ fields }) => fields.has('job.startDate')],
  ['Wage or pay scale', ({ fields }) => fields.has('job.basicSalary') || fields.has('job.grossSalary')],
  [
    'That the service rules and the Labour Act apply',
    ({ text }) => text.includes('service rules') || text.includes('labour act'),
  ],
]

/** What such a letter still lacks, and the fields that the text uses. */
export function labourActGaps(doc: RichDoc, kind: string) {
  const used = mergeFieldsIn(doc)
  const stated = { fields: used, text: richDocToText(doc).toLowerCase() }
  // Kinds outside employment get an empty list, but their used fields are still returned.
  const labour = EMPLOYMENT_KINDS.includes(kind) ? ITEMS.filter(([, isStated]) => !isStated(stated)) : []
  return { labour: labour.map(([label]) => label), used }
}
