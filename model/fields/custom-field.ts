/** The kinds of record to which a company adds fields of its own. */
export const FIELD_ENTITIES = ['person', 'lead'] as const
export type FieldEntity = (typeof FIELD_ENTITIES)[number]

export const FIELD_TYPE_KEYS = [
  'text',
  'select',
  'multi',
  'number',
  'money',
  'date',
  'bool',
  'phone',
  'email',
  'link',
  'longtext',
] as const
export type FieldTypeKey = (typeof FIELD_TYPE_KEYS)[number]

export interface CustomFieldDef {
  /** empty until it is saved for the first time */
  id: string
  label: string
  type: FieldTypeKey
  /** of a `select` or `multi`, in their order */
  options: string[]
  /** once given, its value can be changed but not cleared */
  required: boolean
  help: string
  /** the group under which it shows */
  section: string
  /** shows under each lead in lists */
  listed: boolean
  /** out of use; its values stay */
  archived: boolean
}

/** What a new field begins as. */
export const BLANK_FIELD: CustomFieldDef = {
  id: '',
  label: '',
  type: 'text',
  options: [],
  required: false,
  help: '',
  section: 'About',
  listed: false,
  archived: false,
}

export type FieldValue = string | number | boolean | string[]
/** A record's values by the ids of their fields. */
export type FieldValues = Record<string, FieldValue>

/** The fields in use for a kind of record, and what one record has in them. */
export interface EntityFieldValues {
  defs: CustomFieldDef[]
  values: FieldValues
  canEdit: boolean
}

/** What lists show of the records that devices hold whole, by their ids. */
export interface ListedFields {
  defs: CustomFieldDef[]
  values: Record<string, FieldValues>
}

export const hasChoices = (type: FieldTypeKey) => type === 'select' || type === 'multi'
