/** What everybody earned in a month, as far as the reader may see it; all amounts in whole taka before tax. */
export interface IncentiveMonth {
  month: string
  total: number
  /** the month is over: it may be approved */
  ended: boolean
  /** approved: its statements no longer change */
  locked: boolean
  /** the reader approves, reopens, marks paid, takes that back and chooses pay with salary */
  canApprove: boolean
  approvedBy: string
  approvedAt: string
  /** every owner earned something in it, so that one of those approved it */
  approvedAlone: boolean
  payWithSalary: boolean
  /** the month's salaries are approved: whether they carry its incentives is settled */
  salariesApproved: boolean
  people: MonthOfPerson[]
  schemes: SchemeNames
}

/** Others only could: nothing of theirs is approved or paid. */
export const hasEarned = ({ byScheme }: Pick<MonthOfPerson, 'byScheme'>) => Object.keys(byScheme).length > 0

export interface MonthOfPerson {
  id: string
  name: string
  byScheme: BySchemeId
  total: number
  status: StatementStatus
  /** of the transfer */
  paidRef: string
  openQuestions: number
}

/** By the scheme's id; empty for what no scheme paid, such as a correction. */
export type BySchemeId = Record<string, number>

/** What those ids are called; "Other" for the empty one. */
export type SchemeNames = Record<string, string>

export type StatementStatus = 'Open' | 'Approved' | 'Paid'

export interface IncentiveStatement {
  /** the person */
  id: string
  name: string
  month: string
  status: StatementStatus
  total: number
  locked: boolean
  /** switched on to earn in that month */
  eligible: boolean
  payoutTo: string
  /** the salary of that month pays it */
  payWithSalary: boolean
  paidAt: string
  paidRef: string
  lines: IncentiveLine[]
  inputs: IncentiveInput[]
  entries: IncentiveEntry[]
  questions: IncentiveQuestion[]
  canAsk: boolean
  canResolve: boolean
  canEnter: boolean
}

/** One amount, and why. */
export interface IncentiveLine {
  /** empty for what no scheme paid */
  schemeName: string
  partLabel: string
  /** of the sale, where there is one */
  customer: string
  biz: string
  text: string
  /** the day of the first payment, and of leaving */
  paidOn: string
  cancelledOn: string
  amount: number
  type: LineType
}

/** `clawback` was taken back, `carried` comes from a month that ended below zero. */
export type LineType = 'earned' | 'clawback' | 'adjustment' | 'carried'

/** A rule that takes a score, or a count of events, this month. */
export interface IncentiveInput {
  scheme: string
  part: string
  name: string
  schemeName: string
  kind: 'event' | 'score'
  target?: number | undefined
}

export interface IncentiveEntry {
  id: string
  kind: IncentiveInput['kind'] | 'adjustment'
  scheme: string
  part: string
  value: number
  note: string
  /** name of whoever recorded it */
  by: string
  at: string
  canRemove: boolean
}

export interface IncentiveQuestion {
  id: string
  /** whose statement it is about */
  person: string
  name: string
  month: string
  raisedAt: string
  status: 'Open' | 'Answered'
  /** open for more than seven days */
  late: boolean
  /** as the asker's screen wrote it; empty for the whole statement */
  line: string
  question: string
  resolvedBy: string
  answer: string
  /** the correction that came with the answer, and the month that it went to */
  adjustment: number | null
  adjustMonth: string
}
