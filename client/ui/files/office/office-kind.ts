import { extensionOf } from '../../../core/file-names'

export type OfficeKind = 'docx' | 'sheet' | 'csv' | 'text'

const BY_EXTENSION: Record<string, OfficeKind> = {
  docx: 'docx',
  xlsx: 'sheet',
  csv: 'csv',
  txt: 'text',
  md: 'text',
  json: 'text',
  log: 'text',
}

const OPEN_XML = 'application/vnd.openxmlformats-officedocument'
const BY_TYPE: Record<string, OfficeKind> = {
  [`${OPEN_XML}.wordprocessingml.document`]: 'docx',
  [`${OPEN_XML}.spreadsheetml.sheet`]: 'sheet',
  'text/csv': 'csv',
  'text/plain': 'text',
  'text/markdown': 'text',
  'application/json': 'text',
}

/** How a document can be read here; its media type counts only when the name has no extension. */
export function officeKindOf(name: string, mime: string) {
  const extension = extensionOf(name)
  return extension ? BY_EXTENSION[extension] : BY_TYPE[mime]
}
