/*
 * Makes sense of a spreadsheet of people whose columns may have any names and any order.
 * findHeader picks the row that holds the column names, matchColumns maps each of our columns to a
 * place in it, and personRow uses that map to turn every later row into what the service takes.
 * One table of column names serves both the search for the header and the matching, so a word
 * added there affects both. Departments and employment types are translated on the way, and what
 * isn't recognised is passed on as written.
 */
import type { PersonColumn, PersonRow } from '../../../model/connectors/people-csv'
import { normalForm } from '../../../model/normal-form'
import { EMPLOYMENT_TYPES } from '../../../model/people/choices'
import { departmentKey, functionOfDepartment } from '../../../model/people/department-function'

interface ImportColumn {
  key: PersonColumn
  label: string
  required?: true
  /** what others write above it, the likeliest first */
  headers: string[]
}

/**
 * The order counts: when two columns could claim the same cell in the same pass, the one listed
 * first gets it.
 */
export const PEOPLE_CSV_COLUMNS: ImportColumn[] = [
  {
    key: 'name',
    label: 'Name',
    required: true,
    headers: ['name', 'full name', 'employee name', 'staff name', 'person', 'নাম'],
  },
  {
    key: 'email',
    label: 'Email',
    required: true,
    headers: ['email', 'e-mail', 'email address', 'mail', 'personal email', 'ইমেইল', 'ইমেল', 'ই-মেইল'],
  },
  {
    key: 'fn',
    label: "What they'll do",
    required: true,
    headers: ['function', 'department', 'dept', 'what they do', 'team function', 'area', 'বিভাগ'],
  },
  {
    key: 'title',
    label: 'Job title',
    headers: ['job title', 'title', 'designation', 'position', 'role', 'পদবি', 'পদবী', 'পদ'],
  },
  {
    key: 'phone',
    label: 'Phone',
    headers: [
      ...['phone', 'mobile', 'phone number', 'mobile number', 'contact', 'cell', 'whatsapp'],
      ...['মোবাইল', 'ফোন'],
    ],
  },
  {
    key: 'start',
    label: 'Start date',
    headers: [
      ...['start date', 'joining date', 'start', 'date of joining', 'doj', 'joined', 'joining'],
      ...['যোগদানের তারিখ', 'যোগদান'],
    ],
  },
  {
    key: 'reportsTo',
    label: 'Reports to',
    headers: [
      ...['reports to', 'manager', 'line manager', 'supervisor', 'boss', 'reporting to'],
      ...['ম্যানেজার', 'সুপারভাইজার'],
    ],
  },
  {
    key: 'type',
    label: 'Employment type',
    headers: ['employment type', 'type', 'contract type', 'employment', 'চাকরির ধরন'],
  },
  {
    key: 'basis',
    label: 'Pay basis',
    headers: ['pay basis', 'pay type', 'basis', 'salary type', 'বেতনের ধরন'],
  },
]

/** Which cell of the header stands above each column; -1 for none. */
export type ColumnMap = Record<PersonColumn, number>

/** Finds each column by its exact name first, then by a name that holds it. One cell serves one column. */
export function matchColumns(header: string[]): ColumnMap {
  // Cells and known words go through the same headerKey, so case and punctuation make no
  // difference.
  const cells = header.map(headerKey)
  const map = new Map<PersonColumn, number>()
  const fits = [
    (cell: string, word: string) => cell === word,
    (cell: string, word: string) => cell.includes(word),
  ]
  // The exact pass runs over all columns before the loose one starts. With "Manager Name" standing
  // before "Name", a single pass would give the manager's cell to the name.
  for (const isFit of fits)
    for (const { key, label, headers } of PEOPLE_CSV_COLUMNS) {
      if (map.has(key)) continue
      // Built anew for each column, because the one before may just have claimed a cell.
      const taken = new Set(map.values())
      // The order of the words decides, not that of the cells: with "Mobile" left of "Phone", the
      // label "Phone" is tried first and wins.
      const at = [label, ...headers]
        .map(word => cells.findIndex((cell, place) => !taken.has(place) && isFit(cell, headerKey(word))))
        .find(place => place >= 0)
      // Place 0 is a valid find, so this compares with undefined.
      if (at !== undefined) map.set(key, at)
    }
  return Object.fromEntries(PEOPLE_CSV_COLUMNS.map(({ key }) => [key, map.get(key) ?? -1])) as ColumnMap
}

/**
 * Turns each run of other characters into one space: "E-mail:" becomes "e mail". Marks (\p{M}) are
 * kept because Bangla vowel signs are among them, and without them words would fall apart.
 */
const headerKey = (cell: string) =>
  normalForm(cell)
    .toLowerCase()
    .replaceAll(/[^\p{L}\p{M}\d]+/gu, ' ')
    .trim()

const HEADER_WORDS = new Set(
  PEOPLE_CSV_COLUMNS.flatMap(({ label, headers }) => [label, ...headers].map(headerKey)),
)
/**
 * In rows, counted from the top; a header further down isn't found.
 */
const LOOKED_AT = 30

/** Where the names of the columns stand: the company, a title or a date may be above them. */
export function findHeader(rows: string[][]) {
  const first = rows.slice(0, LOOKED_AT)
  const known = first.map(row => row.filter(cell => HEADER_WORDS.has(headerKey(cell))).length)
  // The row with the most known words is the header, and the first of them on a tie.
  const most = Math.max(...known)
  // a single word may stand in anybody's row, such as their title
  if (most > 1) return known.indexOf(most)
  // With too few known words, the shape decides: the first row more than half as full as the
  // fullest. Rows with 1, 0, 3 and 3 filled cells give place 2, since 1 * 2 is not above 3. No
  // rows, or only empty ones, give -1.
  const filled = first.map(row => row.filter(Boolean).length)
  return filled.findIndex(cells => cells * 2 > Math.max(...filled))
}

/** What people do, by the department that the file names; where nobody chose, its name may tell. */
export type FunctionChoices = Record<string, string>

/**
 * A choice counts even if it is empty; the department's name is consulted only where none was
 * made. Object.hasOwn keeps a department called "constructor" from finding something that every
 * object inherits.
 */
export function functionIn(cell: string, chosen: FunctionChoices) {
  const key = departmentKey(cell)
  return (Object.hasOwn(chosen, key) ? chosen[key] : functionOfDepartment(cell)) ?? ''
}

/** A line of the file as the service takes it. */
export const personRow = (cells: string[], map: ColumnMap, functions: FunctionChoices): PersonRow =>
  Object.fromEntries(
    PEOPLE_CSV_COLUMNS.filter(({ key }) => map[key] >= 0).flatMap(({ key }) => {
      // A row may be shorter than the header; its absent cells count as empty.
      const cell = cells[map[key]] ?? ''
      // An unknown type goes on as typed instead of being dropped.
      if (key === 'type') return [[key, employmentTypeOf(cell) ?? cell]]
      // When the function differs from the cell, both are kept: "Stitching", chosen as Production,
      // gives fn "Production" and department "Stitching". "Sales" that stays "Sales" gives only
      // fn, and so does a department that nothing is known about, with its own name.
      const does = key === 'fn' && functionIn(cell, functions)
      return does && does !== cell
        ? [
            [key, does],
            ['department', cell],
          ]
        : [[key, cell]]
    }),
  )

/**
 * Tries the official names before the other ones, and answers undefined if neither fits.
 * "FULL_TIME" and "Full-time" both become "full time", so they match.
 */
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

/**
 * Words by the type they stand for. They have to be written as typeKey leaves a cell, in lower
 * case with single spaces and no hyphens or underscores, or they can never match.
 */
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
