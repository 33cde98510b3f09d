/*
 * Keeps one list of field definitions for each kind of record and guards every change to it. Whole
 * lists come in through saveFields and single choices through addOption; both end in keepFields,
 * which stores the list and touches the area of its bearer. A kind without a saved list reads as
 * an empty one.
 */
import { z } from 'zod'
import {
  type CustomFieldDef,
  FIELD_TYPE_KEYS,
  type FieldEntity,
  hasChoices,
} from '../../model/fields/custom-field'
import {
  fieldMistakes,
  inUse,
  LONGEST,
  MAX_ACTIVE_FIELDS,
  MAX_LISTED_FIELDS,
  MAX_OPTIONS,
} from '../../model/fields/limits'
import { normText } from '../../model/words'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { randomText } from '../kernel/ids'
import { refuse } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'
import { bearerOf } from './bearers'

/** The fields of one kind of record, in their order; it has the name of the kind as its id. */
export const FieldLists = kind<{ defs: CustomFieldDef[] }>('field_list', { area: null, history: true })

/**
 * Trimmed before it is measured, so blanks around the text don't count towards the limit.
 */
const line = (longest: number) => z.string().trim().max(longest)

/**
 * Lets an empty label through, which checkLimits refuses in words, and an empty id, which
 * saveFields takes for a new field.
 */
export const FIELD = z.object({
  id: z.string().max(80),
  label: line(LONGEST.label),
  type: z.enum(FIELD_TYPE_KEYS),
  options: z.array(line(LONGEST.option).min(1)).max(MAX_OPTIONS),
  required: z.boolean(),
  help: line(LONGEST.help),
  section: line(LONGEST.section).min(1),
  listed: z.boolean(),
  archived: z.boolean(),
}) satisfies z.ZodType<CustomFieldDef>

export const fieldsOf = (call: ReadCall, entity: FieldEntity) =>
  call.records(FieldLists).get(entity)?.defs ?? []

export const fieldsInUse = (call: ReadCall, entity: FieldEntity) => inUse(fieldsOf(call, entity))

/** Saves a whole list; fields that it doesn't know of, as somebody else added them meanwhile, stay at its end. */
export function saveFields(call: ChangeCall, entity: FieldEntity, sent: CustomFieldDef[]) {
  const known = new Map(fieldsOf(call, entity).map(field => [field.id, field]))
  const saved = sent.map(field => {
    const before = known.get(field.id)
    if (field.id && !before) refuse('One of these fields is no longer here. Open the page again.', 'notfound')
    if (before && before.type !== field.type)
      refuse("A field's type can't change once saved. Archive it and add a new one.")
    // What is left in the map afterwards is what the sender didn't know of. An id sent twice isn't
    // found the second time and is refused.
    known.delete(field.id)
    return {
      ...field,
      id: field.id || randomText(),
      options: hasChoices(field.type) ? field.options : [],
      listed: entity === 'lead' && field.listed && !field.archived,
    }
  })
  // With A and B stored, sending a new C and A gives C, A, B. Leaving a field out therefore
  // doesn't remove it; archiving takes it out of use.
  const defs = [...saved, ...known.values()]
  // Counts the merged list, so fields left out by the sender use up the limits too.
  checkLimits(defs)
  return keepFields(call, entity, defs)
}

function checkLimits(defs: CustomFieldDef[]) {
  const active = inUse(defs)
  if (active.length > MAX_ACTIVE_FIELDS)
    refuse(`You can have up to ${MAX_ACTIVE_FIELDS} fields in use. Archive one first.`)
  if (active.filter(({ listed }) => listed).length > MAX_LISTED_FIELDS)
    refuse(`Up to ${MAX_LISTED_FIELDS} fields can show on the list. Switch one off first.`)
  const [mistake] = fieldMistakes(defs)
  if (mistake) refuse(mistake[1])
  // Goes through archived fields as well. “M” and “m” are the same choice.
  for (const { label, options } of defs)
    if (new Set(options.map(normText)).size < options.length)
      refuse(`“${label}” has the same choice twice. Remove one.`)
}

/** Adds a choice for everyone; one that is there already is answered as it is written. */
export function addOption(call: ChangeCall, entity: FieldEntity, id: string, text: string) {
  const defs = fieldsOf(call, entity)
  const field = inUse(defs).find(field => field.id === id && hasChoices(field.type))
  if (!field) return refuse('This field is no longer in use.', 'notfound')
  const option = text.replaceAll(/\s+/g, ' ').trim()
  // Looked up before the limit is checked, so a choice that exists is answered even when the list
  // is full.
  const same = field.options.find(own => normText(own) === normText(option))
  if (same) return same
  if (!option) refuse('Write the new choice.')
  if (field.options.length >= MAX_OPTIONS) refuse(`Up to ${MAX_OPTIONS} choices.`)
  const extended = { ...field, options: [...field.options, option] }
  keepFields(
    call,
    entity,
    defs.map(own => (own === field ? extended : own)),
  )
  return option
}

function keepFields(call: ChangeCall, entity: FieldEntity, defs: CustomFieldDef[]) {
  call.records(FieldLists).put({ id: entity, defs })
  call.touch(bearerOf(call, entity).area)
  return defs
}
