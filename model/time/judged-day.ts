export type DayStatus =
  | 'present'
  | 'late'
  | 'half'
  | 'absent'
  | 'leave'
  | 'half_leave'
  | 'holiday'
  | 'off'
  | 'upcoming'
  | 'none'
  | 'flex'

/** Against what a day is judged: a set start, set hours at any time, or only the week's hours. */
export type DayBasis = 'clock' | 'day' | 'week'
