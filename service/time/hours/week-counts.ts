import { inShares } from '../../../model/in-shares'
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

/** That of some hundred people. */
interface SavedWeek {
  /** the day on which it begins */
  start: string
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

/** Weeks of a large company: to count them anew takes seconds after each restart. */
export const SavedWeeks = kind<SavedWeek>('time_week_counts', {
  area: null,
  download: false,
  columns: ['start', 'build', 'on'],
  indexes: [['build'], ['on']],
})

/** Others wait while one is written. */
const PART = 500

export function packWeek(
  week: Map<string, WeekCount>,
  counted: Pick<SavedWeek, 'start' | 'on' | 'upTo'>,
): (SavedWeek & { id: string })[] {
  return inShares([...week], PART).map((share, part) => {
    const places = new Map<DayCount, number>()
    const placeOf = (day: DayCount) => {
      const place = places.get(day) ?? places.size
      places.set(day, place)
      return place
    }
    const people = share.map(([id, { end, short, days }]): SavedWeek['people'][number] => [
      ...([id, end, short] as const),
      days.map(placeOf),
    ])
    return {
      id: `${counted.start} ${part}`,
      ...counted,
      build: thisBuild(),
      days: [...places.keys()],
      people,
    }
  })
}

/** All that was saved by this build, as it was when the oldest of it was counted. */
export function savedWeeks(call: ReadCall): Earlier<Map<string, Map<string, WeekCount>>> | undefined {
  const parts = call.records(SavedWeeks).find({ build: thisBuild() })
  if (!parts.length) return undefined
  const found = new Map<string, Map<string, WeekCount>>()
  for (const { start, days, people } of parts) {
    const week = found.get(start) ?? new Map<string, WeekCount>()
    found.set(start, week)
    for (const [id, end, short, places] of people)
      week.set(id, { end, short, days: places.map(place => days[place] as DayCount) })
  }
  return { found, seq: Math.min(...parts.map(({ upTo }) => upTo)) }
}
