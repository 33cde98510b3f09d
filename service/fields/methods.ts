/*
 * Describes the calls that clients make on fields: who may call each, what it takes and which
 * function does the work. Defining fields is for admins. Filling in and reading are open from
 * guest upwards, because the rights to the record are checked further in, by valuesOf.
 */
import { z } from 'zod'
import { FIELD_ENTITIES } from '../../model/fields/custom-field'
import type { FieldsMethods } from '../../model/fields/methods'
import { as, id, listOf, text } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { bearerOf } from './bearers'
import { addOption, FIELD, fieldsOf, saveFields } from './field-lists'
import { listedValues, setValues, valuesOf } from './field-values'

const entity = as('kind of record', z.enum(FIELD_ENTITIES))
/**
 * Only a rough bound on shape and size; whether a value suits its field is decided when it is set.
 * Null clears a value.
 */
const CHANGES = z.record(
  z.string(),
  z.union([z.string().max(8000), z.number(), z.boolean(), z.array(z.string()).max(100), z.null()]),
)

export const methods: MethodsOf<FieldsMethods> = {
  'fields.defs': read({
    title: "Open the company's own fields",
    may: 'admin',
    takes: [entity],
    run(call, entity) {
      // Called for its refusal alone: without it, a kind that the company doesn't use would look
      // like an empty list.
      bearerOf(call, entity)
      return { defs: fieldsOf(call, entity) }
    },
  }),
  'fields.save': change({
    title: "Change the company's own fields",
    may: 'admin',
    takes: [entity, listOf(as('fields', FIELD), 500)],
    run: (call, entity, defs) => ({ defs: saveFields(call, entity, defs) }),
  }),
  'fields.get': read({
    title: "See a record's own fields",
    may: 'guest',
    takes: [entity, id('record')],
    run: valuesOf,
  }),
  'fields.set': change({
    title: "Fill in a record's own fields",
    may: 'guest',
    takes: [entity, id('record'), as('values', CHANGES)],
    run(call, entity, record, changes) {
      setValues(call, entity, record, changes)
      // Read again after saving, so the answer holds the values as they were stored, such as 1450
      // for “1,450”.
      return valuesOf(call, entity, record)
    },
  }),
  'fields.listed': read({
    title: 'See own fields in lists',
    may: 'guest',
    takes: [entity],
    run: listedValues,
  }),
  'fields.option.add': change({
    title: 'Add a choice to a field',
    may: 'admin',
    takes: [entity, id('field'), text('choice', 60)],
    run: (call, entity, field, text) => ({ option: addOption(call, entity, field, text) }),
  }),
}
