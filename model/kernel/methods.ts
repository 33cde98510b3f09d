/*
 * Types what the kernel's calls take and answer, from data versions and presence to files sent in
 * parts and a report of tables that comes back as a PDF file.
 */
import type { Traits } from '../traits'
import type { FileData, FilePart } from './files'
import type { AreaVersions, PresencePerson } from './live'

export interface KernelMethods {
  versions(): AreaVersions
  'presence.get'(key: string, report?: { typing?: true; leave?: true }): { people: PresencePerson[] }
  /** One part of a larger file; once all are in, "part:<id>" stands wherever base64 may. */
  'files.part'(part: FilePart): { id: string }
  'export.pdf'(report: PdfReport): FileData
}

/**
 * `satisfies` checks the entries against the methods, while `as const` keeps each trait's literal
 * type.
 */
export const kernelTraits = {
  'export.pdf': 'read apart',
  'presence.get': 'read anew',
} as const satisfies Traits<KernelMethods>

export interface PdfReport {
  kind: string
  period?: string
  subtitle?: string
  tables: ExportTable[]
}

export interface ExportTable {
  key: string
  columns: string[]
  rows: (string | number | null)[][]
}
