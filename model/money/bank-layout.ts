export const DATE_FORMATS = [
  ...(['DD/MM/YYYY', 'DD-MM-YYYY', 'DD.MM.YYYY', 'DD/MM/YY', 'DD-MMM-YYYY', 'DD MMM YYYY'] as const),
  ...(['DD-MMM-YY', 'YYYY-MM-DD', 'MM/DD/YYYY', 'excel'] as const),
] as const
export type DateFormat = (typeof DATE_FORMATS)[number]

export const AMOUNT_SIGNS = ['debit_credit', 'signed', 'drcr_column'] as const
export type AmountSign = (typeof AMOUNT_SIGNS)[number]

/** Which column holds what, each by its title. */
export interface StatementColumns {
  date?: string | undefined
  description?: string[] | undefined
  ref?: string | undefined
  /** the one amount column */
  signed?: string | undefined
  money_out?: string | undefined
  money_in?: string | undefined
  /** marks of Dr and Cr */
  drcr?: string | undefined
  running?: string | undefined
}

/** How a bank's export is read; kept under a name for the next file that has the same titles. */
export interface StatementLayout {
  name: string
  /** the row that holds the titles, from 1; 0 where none was found */
  headerRow: number
  columns: StatementColumns
  dateFormat: DateFormat
  sign: AmountSign
}

/** What is still missing before a file can be read; nothing when it can. */
export function layoutObstacle({ columns, sign }: StatementLayout) {
  if (!columns.date) return 'Say which column holds the date.'
  const isKnown = sign === 'debit_credit' ? columns.money_out || columns.money_in : columns.signed
  if (!isKnown) return 'Say which column holds the amounts.'
  if (sign === 'drcr_column' && !columns.drcr) return 'Say which column holds Dr and Cr.'
  return undefined
}
