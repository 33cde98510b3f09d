import type { ListedGrade } from '../grades/person-grade'

/** The company's people in numbers, or those of the viewer's team. */
export interface PeopleInsights {
  scope: 'company' | 'team'
  today: string
  months: number
  /** to choose from */
  teams: string[]
  kpis: {
    headcount: number
    /** a month ago */
    headcountPrev: number
    joinedThisMonth: number
    leftThisMonth: number
    /** per cent of the average headcount who left within a year */
    attrition: number
    /** years */
    avgTenure: number
    /** gross pay of last month and the month before, in taka; null where no sheet is saved, or for whoever sees no pay */
    payLatest: number | null
    payPrev: number | null
    /** requests that wait for the viewer, as on Approvals */
    pendingLeave: number
    onLeaveToday: number
    /** days of leave that carry over and are still to take */
    liability: number | null
  }
  /** the oldest month first */
  headcount: { month: string; headcount: number; joined: number; left: number }[]
  byTeam: Counted[]
  tenure: Counted[]
  byType: Counted[]
  byGender: Counted[]
  leave: {
    types: { id: string; name: string; color: string }[]
    /** days by kind, in the order of `types` */
    byMonth: { month: string; byType: number[] }[]
    /** over the last 12 months, the team with most days first */
    byTeam: { team: string; byType: number[] }[]
  }
  /** absent while the company has no grades */
  grades?: GradeInsights | undefined
  /** absent while the company records none */
  attendance?: AttendanceInsights | undefined
  /** absent for whoever sees no pay */
  pay?: PayInsights | undefined
  /** of the jobs that the viewer manages or reviews, whatever their team; absent for whoever has none */
  hiring?: HiringInsights | undefined
  /** given to those in view; absent while nobody has any */
  training?: CourseInsights | undefined
  /** within 30 days */
  coming: {
    probation: { personId: string; name: string; team: string; day: string }[]
    anniversaries: { personId: string; name: string; team: string; day: string; years: number }[]
  }
}

export interface AttendanceInsights {
  /** for the days asked for, in place of the last 30 and, where people are counted, of this month */
  chosen: boolean
  /** in per cent; null where nobody was to come */
  rates: { attendance: number | null; onTime: number | null }
  /** people by how their day went */
  daily: { day: string; present: number; late: number; half: number; absent: number; leave: number }[]
  /** late arrivals by weekday and week, and their share of all arrivals */
  lateHeat: { rows: string[]; cols: string[]; values: number[][]; rates: (number | null)[][] }
  /** whoever was absent or late, most absences first, with the days' pay it costs them */
  people: { personId: string; name: string; team: string; absent: number; late: number; deduct: number }[]
  overtimeByTeam: { team: string; hours: number }[]
}

/** Gross pay in taka, by the salary sheets that are saved. */
export interface PayInsights {
  months: { month: string; total: number; people: number }[]
  /** the newest month with a sheet, or empty */
  latest: string
  /** in that month, the team with most first */
  byTeam: { team: string; total: number }[]
}

export interface HiringInsights {
  /** jobs that take applications */
  open: number
  /** who began to apply within 30 days, and how far they got */
  applied30: number
  funnel: { key: string; label: string; value: number }[]
}

/** Courses that people were given: finished, and still to do with those past their day. */
export interface CourseInsights {
  done: number
  open: number
  overdue: number
}

export interface GradeInsights {
  /** the current one's name */
  framework: string
  graded: number
  ungraded: number
  /** pay in per cent of the bands' midpoints: absent for whoever sees no pay, null where none is known */
  compa?: number | null
  /** those with people on them, track by track from the top */
  levels: (ListedGrade & { people: number; compa?: number | null })[]
}

export interface Counted {
  label: string
  count: number
}
