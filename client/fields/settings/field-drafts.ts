import { BLANK_FIELD, type CustomFieldDef, hasChoices } from '../../../model/fields/custom-field'
import {
  inUse,
  LONGEST,
  MAX_ACTIVE_FIELDS,
  MAX_LISTED_FIELDS,
  MAX_OPTIONS,
} from '../../../model/fields/limits'
import { normText } from '../../../model/words'
import type { FieldExampleSet } from './example-sets'

export interface DraftField extends CustomFieldDef {
  /** was never saved */
  fresh?: boolean
}

/** The fields of one kind of record while somebody edits them; nobody else sees it before it is saved. */
export interface FieldDraftState {
  saved: CustomFieldDef[]
  savedSections: string[]
  fields: DraftField[]
  sections: string[]
}

const DEFAULT_FIELD_SECTIONS = ['About', 'Work']

export function draftOf(saved: CustomFieldDef[], sections = sectionsOf(saved)): FieldDraftState {
  return { saved, savedSections: sections, fields: saved, sections }
}

export const sectionsOf = (fields: CustomFieldDef[]) => [
  ...new Set([...inUse(fields).map(({ section }) => section), ...DEFAULT_FIELD_SECTIONS]),
]

/** As it is sent, shown and compared: section by section, then what is archived. */
export function orderedFields({ fields, sections }: Pick<FieldDraftState, 'fields' | 'sections'>) {
  const active = inUse(fields)
  return [
    ...sections.flatMap(section => active.filter(field => field.section === section)),
    ...fields.filter(({ archived }) => archived),
  ]
}

export function isChanged({ saved, savedSections, ...draft }: FieldDraftState) {
  const textOf = (fields: DraftField[]) => JSON.stringify(fields.map(unmarked))
  return textOf(orderedFields(draft)) !== textOf(orderedFields({ fields: saved, sections: savedSections }))
}

const unmarked = ({ fresh: _fresh, ...field }: DraftField): CustomFieldDef => field

export const asSent = (field: DraftField): CustomFieldDef => ({
  ...unmarked(field),
  id: field.fresh ? '' : field.id,
  label: field.label.trim(),
})

/** What was saved takes the draft's place; sections that nobody filled are dropped. */
export function draftAfterSave({ sections }: FieldDraftState, saved: CustomFieldDef[]) {
  const kept = sectionsOf(saved)
  return draftOf(saved, [...new Set([...sections.filter(section => kept.includes(section)), ...kept])])
}

export const newField = (given: Partial<CustomFieldDef>): DraftField => ({
  ...BLANK_FIELD,
  ...given,
  id: `new:${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`,
  fresh: true,
})

export const isFull = (fields: DraftField[]) => inUse(fields).length >= MAX_ACTIVE_FIELDS
const countListed = (fields: DraftField[]) => inUse(fields).filter(({ listed }) => listed).length
export const canList = (fields: DraftField[]) => countListed(fields) < MAX_LISTED_FIELDS

export function withSection(draft: FieldDraftState, section: string): FieldDraftState {
  return draft.sections.includes(section) ? draft : { ...draft, sections: [...draft.sections, section] }
}

export const withChange = (draft: FieldDraftState, id: string, change: Partial<DraftField>) => ({
  ...draft,
  fields: draft.fields.map(field => (field.id === id ? { ...field, ...change } : field)),
})

export const typeChange = ({ options }: DraftField, type: DraftField['type']) => ({
  type,
  options: hasChoices(type) ? options : [],
})

/** A field that was never saved goes; another is archived and keeps its values. */
export function withoutField(draft: FieldDraftState, { id, fresh }: DraftField): FieldDraftState {
  return fresh
    ? { ...draft, fields: draft.fields.filter(field => field.id !== id) }
    : withChange(draft, id, { archived: true, listed: false })
}

/** Takes back `withoutField` and nothing else that was done since. */
export function withFieldBack(draft: FieldDraftState, field: DraftField, place: number): FieldDraftState {
  const others = draft.fields.filter(({ id }) => id !== field.id)
  const back = { ...field, listed: field.listed && canList(others) }
  return withSection({ ...draft, fields: others.toSpliced(place, 0, back) }, field.section)
}

/** The fields of an example that aren't in use yet, ready to be added. */
export function fieldsFromExample({ fields: known }: FieldDraftState, { fields }: FieldExampleSet) {
  const taken = inUse(known).map(({ label }) => normText(label))
  const added: DraftField[] = []
  for (const field of fields)
    if (!taken.includes(normText(field.label)))
      added.push(newField({ ...field, listed: Boolean(field.listed) && canList([...known, ...added]) }))
  return added
}

export const withFields = (draft: FieldDraftState, added: DraftField[]) =>
  added.reduce((state, { section }) => withSection(state, section), {
    ...draft,
    fields: [...draft.fields, ...added],
  })

/** A dragged field enters another section, before the field it is over or else as the last there. */
export function movedToSection(fields: DraftField[], id: string, section: string, before?: string) {
  const moved = fields.find(field => field.id === id)
  if (!moved) return fields
  const others = fields.filter(field => field !== moved)
  const last = others.findLastIndex(field => !field.archived && field.section === section)
  const place = before ? others.findIndex(field => field.id === before) : last < 0 ? others.length : last + 1
  return others.toSpliced(place, 0, { ...moved, section })
}

/** Adds what was typed or pasted, with commas or line breaks between the choices. */
export function withChoices(options: string[], text: string): { options?: string[]; error: string } {
  const taken = new Set(options.map(normText))
  const added: string[] = []
  let error = ''
  for (const piece of text.split(/[,\n\r]/).map(part => part.trim().slice(0, LONGEST.option).trim())) {
    if (!piece) continue
    if (taken.has(normText(piece))) error = `"${piece}" is already a choice.`
    else added.push(piece)
    taken.add(normText(piece))
  }
  if (options.length + added.length > MAX_OPTIONS) return { error: `Up to ${MAX_OPTIONS} choices.` }
  return { options: [...options, ...added], error: added.length ? '' : error }
}
