/*
 * Registers the methods and stored kinds of fields, and tells clients at boot which records can
 * have them.
 */
import type { Module } from '../kernel/module'
import { offeredEntities } from './bearers'
import { FieldLists } from './field-lists'
import { RecordFields } from './field-values'
import { methods } from './methods'
import { sample } from './sample'

export const fields: Module = {
  name: 'fields',
  methods,
  kinds: [FieldLists, RecordFields],
  boot: call => ({ fields: offeredEntities(call) }),
  sample,
}
