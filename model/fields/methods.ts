import type { Traits } from '../traits'
import type { CustomFieldDef, EntityFieldValues, FieldEntity, FieldValue, ListedFields } from './custom-field'

export interface FieldsMethods {
  /** archived ones too */
  'fields.defs'(entity: FieldEntity): { defs: CustomFieldDef[] }
  /** the whole list in its order; saved fields that are missing in it stay, at its end */
  'fields.save'(entity: FieldEntity, defs: CustomFieldDef[]): { defs: CustomFieldDef[] }
  'fields.get'(entity: FieldEntity, record: string): EntityFieldValues
  'fields.set'(
    entity: FieldEntity,
    record: string,
    changes: Record<string, FieldValue | null>,
  ): EntityFieldValues
  'fields.listed'(entity: FieldEntity): ListedFields
  /** answers the choice as it is kept */
  'fields.option.add'(entity: FieldEntity, field: string, text: string): { option: string }
}

export const fieldTraits = {
  'fields.defs': 'read',
  'fields.listed': 'read',
} as const satisfies Traits<FieldsMethods>
