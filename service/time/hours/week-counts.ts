import type { DayStatus } from '../../../model/time/judged-day'
import type { DayAttendance } from '../../../model/time/schedule'
import type { ReadCall } from '../../kernel/call'
import type { Earlier } from '../../kernel/kept-while'
import { kind } from '../../kernel/store/kind'
import { thisBuild } from '../../kernel/this-build'

/** What one of somebody's days adds to the figures of many people. */
export interface DayCount {
  day: string
  counts: boolean
  status: DayStatus
  /** as the schedule shows it */
  att?: DayAttendance | undefined
  attended: number
  absent: number
  unpaidLeave: number
  /** came for a set start, and after it */
  came: boolean
  cameLate: boolean
  /** for pay: a late, and the days' pay that it cost by itself */
  late: boolean
  cost: number
  overtimeMin: number
}

/** What a week that is over came to for somebody. */
export interface WeekCount {
  days: DayCount[]
  /** its last day for them, and what they were short of in it */
  end: string
  short: number
}

interface SavedWeek {
  build: string
  /** the day on which it was counted */
  on: string
  /** the change of the company up to which it is true */
  upTo: number
  /** days that thousands of people share */
  days: DayCount[]
  /** each with the places of their days */
  people: [id: string, end: string, short: number, days: number[]][]
}

/** Weeks of a large company, by the day on which they begin: to count them anew takes seconds after each restart. */
export const SavedWeeks = kind<SavedWeek>('time_week_counts', {
  area: null,
  download: false,
  columns: ['build', 'on'],
  indexes: [['build'], ['on']],
})

export function packWeek(week: Map<string, WeekCount>, counted: Pick<SavedWeek, 'on' | 'upTo'>): SavedWeek {
  const places = new Map<DayCount, number>()
  const placeOf = (day: DayCount) => {
    const place = places.get(day) ?? places.size
    places.set(day, place)
    return place
  }
  const people = [...week].map(([id, { end, short, days }]): SavedWeek['people'][number] => [
    ...([id, end, short] as const),
    days.map(placeOf),
  ])
  return { ...counted, build: thisBuild(), days: [...places.keys()], people }
}

/** All that was saved by this build, as it was when the oldest of it was counted. */
export function savedWeeks(call: ReadCall): Earlier<Map<string, Map<string, WeekCount>>> | undefined {
  const weeks = call.records(SavedWeeks).find({ build: thisBuild() })
  if (!weeks.length) return undefined
  const found = new Map(
    weeks.map(({ id: start, days, people }) => [
      start,
      new Map(
        people.map(([id, end, short, places]) => [
          id,
          { end, short, days: places.map(place => days[place] as DayCount) },
        ]),
      ),
    ]),
  )
  return { found, seq: Math.min(...weeks.map(({ upTo }) => upTo)) }
}
