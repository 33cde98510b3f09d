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
    /** as planned, without those on leave */
    workingToday: number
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
  /** within 30 days */
  coming: {
    probation: { personId: string; name: string; team: string; day: string }[]
    anniversaries: { personId: string; name: string; team: string; day: string; years: number }[]
  }
}

export interface Counted {
  label: string
  count: number
}
