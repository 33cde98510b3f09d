/** A detail that is filled in for each person; it stands in the text as `{{job.grade}}`. */
export interface TemplateField {
  /** a group word, a dot and a name: letters, then letters and digits */
  key: string
  label: string
  group: string
}

export const FIELD_GROUPS = {
  candidate: 'The person',
  job: 'The job',
  company: 'The company',
  contract: 'This contract',
}
