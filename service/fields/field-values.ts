/*
 * Keeps the field values of each record in one stored entry and gives out those of fields that are
 * in use. Reading and changing a single record both pass through valuesOf, which checks the
 * caller's rights. The functions for lists and tables don't check single records: they rely on the
 * ids they are given, or on their caller, for what may be seen.
 */
import type {
  EntityFieldValues,
  FieldEntity,
  FieldValue,
  FieldValues,
  ListedFields,
} from '../../model/fields/custom-field'
import { isEmptyValue } from '../../model/fields/field-value'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { refuse, refuseUnseen } from '../kernel/refusal'
import { kind } from '../kernel/store/kind'
import { bearerOf, fieldRights } from './bearers'
import { fieldsInUse } from './field-lists'
import { readFieldValue } from './read-field-value'

interface KeptValues {
  entity: FieldEntity
  record: string
  /** of archived fields too */
  values: FieldValues
}

export const RecordFields = kind<KeptValues>('record_fields', {
  area: null,
  personal: ['values'],
  history: true,
  columns: ['entity'],
  indexes: [['entity']],
})

/**
 * The kind is part of the id, so a person and a lead with the same record id don't share an entry.
 */
const idOf = (entity: FieldEntity, record: string) => `${entity}:${record}`

/** The fields of one record, for those who may see them. */
export function valuesOf(call: ReadCall, entity: FieldEntity, record: string): EntityFieldValues {
  // No rights at all means that the record is unknown to the caller, which is answered differently
  // from “none”. With “see” the values are returned but can't be edited.
  const rights = fieldRights(call, entity)(record)
  if (!rights) refuseUnseen()
  if (rights === 'none') refuse("You don't have access to this. Ask an owner if you need it.", 'forbidden')
  const defs = fieldsInUse(call, entity)
  return { defs, values: only(defs, keptValues(call, entity, record)), canEdit: rights === 'change' }
}

/** Changes the given values of a record, all or none. */
export function setValues(
  call: ChangeCall,
  entity: FieldEntity,
  record: string,
  changes: Record<string, FieldValue | null>,
) {
  const { defs, canEdit } = valuesOf(call, entity, record)
  if (!canEdit) refuse("You can't change these details. Ask a People admin or an owner.", 'forbidden')
  // Copied from the stored values, not from those of valuesOf, which lack archived fields; saving
  // those would lose what the archived ones held.
  const values = { ...keptValues(call, entity, record) }
  // A refusal on any field ends the call before the put below, so the changes already made to the
  // copy are dropped.
  for (const [id, given] of Object.entries(changes)) {
    const field = defs.find(field => field.id === id)
    if (!field) return refuse('This field is no longer in use. Open the page again.', 'notfound')
    const value = readFieldValue(field, given, values[id])
    if (value === null) delete values[id]
    else values[id] = value
  }
  call.records(RecordFields).put({ id: idOf(entity, record), entity, record, values })
  call.touch(bearerOf(call, entity).area)
}

/** What lists show of the records that devices hold whole; those that come page by page bring theirs along. */
export function listedValues(call: ReadCall, entity: FieldEntity): ListedFields {
  const { listed = () => [] } = bearerOf(call, entity)
  const defs = listedFields(call, entity)
  return { defs, values: defs.length ? valuesOfThese(call, entity, defs, listed(call)) : {} }
}

/** A page of records that the caller sees, each with what lists show of it. */
export function withListedFields<Item extends { id: string }>(
  call: ReadCall,
  entity: FieldEntity,
  items: Item[],
): (Item & { fields?: FieldValues })[] {
  const defs = listedFields(call, entity)
  // Without listed fields the items go back as they came, with no fields key.
  if (!defs.length) return items
  const ids = items.map(({ id }) => id)
  const values = valuesOfThese(call, entity, defs, ids)
  return items.map(item => ({ ...item, fields: values[item.id] ?? {} }))
}

const listedFields = (call: ReadCall, entity: FieldEntity) =>
  fieldsInUse(call, entity).filter(({ listed }) => listed)

function valuesOfThese(call: ReadCall, entity: FieldEntity, defs: { id: string }[], ids: readonly string[]) {
  const where = { id: { in: ids.map(record => idOf(entity, record)) } }
  // Each row starts with the id, though only two columns are asked for. The result goes by the
  // plain record id.
  const kept = call.records(RecordFields).pick(where, ['record', 'values'])
  return Object.fromEntries(kept.map(([_id, record, values]) => [record, only(defs, values ?? {})]))
}

/** What the records of a kind have in a field, as it was given: for whole tables. */
export function fieldTexts(call: ReadCall, entity: FieldEntity) {
  // Read once for the whole kind, so that filling a table doesn't query for each cell.
  const kept = new Map(
    call
      .records(RecordFields)
      .find({ entity })
      .map(({ record, values }) => [record, values]),
  )
  return (record: string, field: string) => {
    const value = kept.get(record)?.[field] ?? ''
    // A list such as B and A becomes “B, A”, the number 0 stays “0” and a missing value is an
    // empty text.
    return typeof value === 'boolean' ? (value ? 'Yes' : 'No') : [value].flat().join(', ')
  }
}

/** For whoever erases a record for good. */
export function eraseFieldValues(call: ChangeCall, entity: FieldEntity, record: string) {
  const id = idOf(entity, record)
  if (call.records(RecordFields).get(id)) call.records(RecordFields).erase(id)
}

const keptValues = (call: ReadCall, entity: FieldEntity, record: string): FieldValues =>
  call.records(RecordFields).get(idOf(entity, record))?.values ?? {}

/**
 * Follows the given definitions, so values of other fields fall away here while they stay stored.
 */
const only = (defs: { id: string }[], values: FieldValues): FieldValues =>
  Object.fromEntries(
    defs.flatMap(({ id }) => {
      const value = values[id]
      return isEmptyValue(value) ? [] : [[id, value]]
    }),
  )
