import type { PersonColumn, PersonRow } from '../../../model/connectors/people-csv'
import { EMPLOYMENT_TYPES } from '../../../model/people/choices'

interface ImportColumn {
  key: PersonColumn
  label: string
  required?: true
  /** what others write above it, the likeliest first */
  headers: string[]
}

export const PEOPLE_CSV_COLUMNS: ImportColumn[] = [
  {
    key: 'name',
    label: 'Name',
    required: true,
    headers: ['name', 'full name', 'employee name', 'staff name', 'person'],
  },
  {
    key: 'email',
    label: 'Email',
    required: true,
    headers: ['email', 'e-mail', 'email address', 'mail', 'personal email'],
  },
  {
    key: 'fn',
    label: "What they'll do",
    required: true,
    headers: ['function', 'department', 'dept', 'what they do', 'team function', 'area'],
  },
  {
    key: 'title',
    label: 'Job title',
    headers: ['job title', 'title', 'designation', 'position', 'role'],
  },
  {
    key: 'phone',
    label: 'Phone',
    headers: ['phone', 'mobile', 'phone number', 'mobile number', 'contact', 'cell', 'whatsapp'],
  },
  {
    key: 'start',
    label: 'Start date',
    headers: ['start date', 'joining date', 'start', 'date of joining', 'doj', 'joined', 'joining'],
  },
  {
    key: 'reportsTo',
    label: 'Reports to',
    headers: ['reports to', 'manager', 'line manager', 'supervisor', 'boss', 'reporting to'],
  },
  {
    key: 'type',
    label: 'Employment type',
    headers: ['employment type', 'type', 'contract type', 'employment'],
  },
  { key: 'basis', label: 'Pay basis', headers: ['pay basis', 'pay type', 'basis', 'salary type'] },
]

/** Which cell of the header stands above each column; -1 for none. */
export type ColumnMap = Record<PersonColumn, number>

/** Finds each column by its exact name first, then by a name that holds it. One cell serves one column. */
export function matchColumns(header: string[]): ColumnMap {
  const cells = header.map(headerKey)
  const map = new Map<PersonColumn, number>()
  const fits = [
    (cell: string, word: string) => cell === word,
    (cell: string, word: string) => cell.includes(word),
  ]
  for (const isFit of fits)
    for (const { key, label, headers } of PEOPLE_CSV_COLUMNS) {
      if (map.has(key)) continue
      const taken = new Set(map.values())
      const at = [label, ...headers]
        .map(word => cells.findIndex((cell, place) => !taken.has(place) && isFit(cell, headerKey(word))))
        .find(place => place >= 0)
      if (at !== undefined) map.set(key, at)
    }
  return Object.fromEntries(PEOPLE_CSV_COLUMNS.map(({ key }) => [key, map.get(key) ?? -1])) as ColumnMap
}

const headerKey = (cell: string) =>
  cell
    .toLowerCase()
    .replaceAll(/[^a-z0-9]+/g, ' ')
    .trim()

/** A line of the file as the service takes it. */
export const personRow = (cells: string[], map: ColumnMap): PersonRow =>
  Object.fromEntries(
    PEOPLE_CSV_COLUMNS.filter(({ key }) => map[key] >= 0).map(({ key }) => {
      const cell = cells[map[key]] ?? ''
      return [key, key === 'type' ? (employmentTypeOf(cell) ?? cell) : cell]
    }),
  )

export function employmentTypeOf(cell: string) {
  const typed = typeKey(cell)
  return (
    EMPLOYMENT_TYPES.find(type => typeKey(type) === typed) ??
    Object.entries(ALSO_CALLED).find(([, words]) => words.includes(typed))?.[0]
  )
}

const typeKey = (cell: string) =>
  cell
    .trim()
    .toLowerCase()
    .replaceAll(/[\s_-]+/g, ' ')

const ALSO_CALLED: Record<string, string[]> = {
  'Full-time': ['permanent', 'probation', 'probationer', 'full time', 'fulltime', 'regular'],
  'Part-time': ['part time', 'parttime'],
  'Hourly / casual': ['hourly', 'casual', 'daily', 'daily wage'],
  'Shift worker': ['shift', 'shift worker'],
  'Fixed-term contract': ['contract', 'contractual', 'fixed term', 'temporary', 'temp'],
  'Commission-based': ['commission', 'commission based', 'sales commission'],
  'Contractor / consultant': ['contractor', 'consultant', 'freelance', 'freelancer'],
  'Intern / apprentice': ['intern', 'internship', 'apprentice', 'trainee'],
  Seasonal: ['seasonal'],
  'Substitute (badli)': ['substitute', 'badli'],
}
