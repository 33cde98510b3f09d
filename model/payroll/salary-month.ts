import type { PayProfile } from './pay-profile'
import type { PayrollRun } from './payroll-run'
import type { SalaryLine } from './salary-line'
import type { YearSoFar } from './suggest-month-tds'

/** People of a month's sheet. */
export interface SheetPart {
  lines: SheetLine[]
  /** of a month that isn't approved: who could be paid besides, with what it brought them */
  missing?: SheetLine[]
  /** by profile: the months of this income year that were saved before */
  hist: Record<string, YearSoFar>
  /** the first month of the income year that nobody saved, though these people worked: this one bears its tax */
  gap?: string
  /** where the other parts of a long sheet begin */
  rest?: string[]
  /** names what its reader knows by now: with it, the next answer tells only what changed */
  mark?: string
}

/** A month's sheet. */
export interface SalaryMonth extends SheetPart {
  /** holds no more than the lines that changed, and nothing of the months before */
  isPart?: true
  /** the July that begins its income year */
  fy: string
  emps: PayProfile[]
  /** its eTDS files among the documents */
  files: { id: string; at: string }[]
  saved: boolean
  /** filled in from the profiles, and saved by nobody yet */
  from?: true
  /** when that was: a raise recorded since isn't on the sheet */
  filledAt?: string
  /** up to which change of the company people's days are known on it */
  daysKnownIn?: number
  /** a reminder of one that only some people keep; nobody is named */
  festival?: string
  run?: PayrollRun
  /** the task to deposit its tax */
  task?: { id: string; t: string }
  depts: { id: string; name: string }[]
  /** after a save that made files */
  made?: { n: number; zero: number }
}

/** A line as the sheet shows it, with what the service knows beside it. */
export interface SheetLine extends SalaryLine {
  etds: boolean
  /** the company's own number for them, where they have one */
  staffId?: string
  /** is no colleague, and called as in their profile */
  isOutsider?: true
  attendance?: DaysOff
  /** owed since a change of grade that was dated back */
  arrears?: PayNote
  /** paid too much before lower pay was put down */
  recovery?: PayNote
  /** paid before their month was put right, and kept back with the loan repayment */
  overpaid?: PayNote | undefined
  /** more than they were lent was kept back before: paid as an advance */
  loanBack?: PayNote | undefined
  /** what they may still owe, though this month keeps none of it back: nobody said that it is to, or since they came back */
  loanBefore?: string
  /** of a month that nobody saved yet: what of all these was shown, which no page can open or change */
  sealed?: string
  /** commission that Incentives paid by itself: income of this month, and no part of what it pays */
  paidApart?: PayNote
  festival?: string
  /** joined or left within the month: "17 of 31 days" */
  part?: string
  /** paid for longer than they were here: their last day, and what they usually earn until then */
  left?: { day: string; pay: number }
  /** the same since their first day, which was believed to be earlier */
  began?: { day: string; pay: number }
  /** their last day is in the month, and this is due beside its pay: "3 days of unused leave" */
  leaver?: { day: string; dues: string[] }
  /** the day within the month from which they earned more, or less */
  raised?: string
  /** paid days of maternity leave in the month, and what the law gives for them beyond usual pay */
  maternity?: { days: number; more: number }
  /** how much of the commission Incentives pays with this month: the sheet doesn't change it */
  incentive?: number
  /** how much of the employer's contribution goes into the gratuity fund */
  fundSplit?: { gf: number }
  /** what they took home, once the month is approved */
  net?: number
  /** the departments it is costed to, as people read them */
  dept: string
  /** names the state that was on the screen; 0 for one that was never saved */
  rev: number
}

/** The days that attendance takes off, and what of basic they cost. */
export interface DaysOff {
  days: number
  cut: number
  absent: number
  unpaid: number
  half: number
  late: number
  /** that of all these days, where their officer left them some of it */
  cost?: number
  /** "2 of them in December 2026": that month’s sheet didn’t count them yet */
  earlier?: string
  /** given back, as days turned out to cost nothing after an earlier sheet took them off */
  back?: PayNote
  /** what the line settled of each day; lines of earlier versions don't tell */
  each?: Record<string, SettledDay>
  /** where that was more than there is to take: the last day that was settled */
  upTo?: string
}

/** In days' pay and taka; less than nothing where some was given back. */
export interface SettledDay {
  days: number
  cut: number
  /** what of the days costs nothing: their officer left it to them, or being late wasn't often enough yet */
  free?: number
}

export interface PayNote {
  amount: number
  text: string
  /** for which months that were paid before; older notes don't tell */
  months?: Record<string, number>
  /** as they began or left on another day than those months knew, or were let in later */
  byDates?: true
}

/** What of a sheet somebody changed; others may have changed other lines meanwhile. */
export interface SheetSave {
  /** the run that was on the screen, 0 before the first save */
  run: number
  /** all of them with a month's first save */
  lines: SheetLineDraft[]
  /** taken off the month */
  off: { id: string; rev: number }[]
  /** also makes the eTDS files */
  make: boolean
  /** with a month's first save */
  filledAt?: string | undefined
  daysKnownIn?: number | undefined
}

/** What its officer typed, beside what the service gave the page to keep. */
export type SheetLineDraft = Pick<SheetLine, keyof SalaryLine | 'rev' | 'fundSplit' | 'sealed'>
