import type { FixStatus } from '../../../model/time/attendance'
import type { Stay } from '../../../model/time/judged-day'
import { timeOfMinutes } from '../../../model/time/pattern-arithmetic'
import type { PunchDirection } from '../../../model/time/punch'
import type { CheckInWhere } from '../../../model/time/where'
import type { ReadCall } from '../../kernel/call'
import { kind } from '../../kernel/store/kind'
import { seenTime } from '../rights'

/** A moment somebody came, went, or paused. */
export interface Mark {
  /** minutes since the working day's midnight */
  at: number
  source: 'punch' | 'manual' | 'fix' | 'import'
  where?: CheckInWhere | undefined
}

/** When somebody was at work on one working day. */
export interface Attendance {
  personId: string
  day: string
  in: Mark
  out?: Mark | undefined
  breaks: { from: Mark; to?: Mark | undefined }[]
}

const PLACED = ['in.where.at', 'out.where.at', 'in.where.acc', 'out.where.acc'] as const

export const Attendances = kind<Attendance>('attendance', {
  area: 'time',
  seenBy: seenTime,
  columns: ['personId', 'day', ...PLACED],
  indexes: [
    // with the places, which are counted for thousands of people without reading their days
    ['personId', 'day', ...PLACED],
    ['day', 'personId'],
  ],
  about: 'personId',
  scoped: true,
})

/** Whether it is known of somebody when they came on any of these days. */
export const hasTimes = (call: ReadCall, personId: string, days: string[]) =>
  days.length > 0 && Boolean(call.records(Attendances).first({ personId, day: { in: days } }))

/** What was changed by hand on a day, in words for whoever asks later. */
export const AttendanceChanges = kind<{
  personId: string
  day: string
  at: string
  by: string
  text: string
}>('attendance_change', {
  area: null,
  columns: ['personId', 'day', 'at'],
  indexes: [
    ['personId', 'day'],
    ['day', 'at'],
  ],
  about: 'personId',
})

/** Somebody's wish to set a day's times. */
export interface Fix {
  personId: string
  day: string
  in: string
  out: string
  reason: string
  status: FixStatus
  note: string
  askedAt: string
  decidedBy: string
  /** until then an approval can be undone: the day is as it was, and whoever asked still sees a waiting request */
  quietUntil?: string
  /** ids of those that waited for the same time until this one was asked for */
  replaces?: string[]
}

export const Fixes = kind<Fix>('attendance_fix', {
  area: 'time',
  seenBy: seenTime,
  personal: ['reason', 'note'],
  history: true,
  columns: ['personId', 'day', 'status'],
  indexes: [
    ['personId', 'day'],
    ['status', 'personId'],
  ],
  about: 'personId',
  scoped: true,
})

/** The moments of a day, each with an id by which reviews point to it. */
export const marksOf = ({ in: came, out, breaks }: Attendance): DayMark[] => [
  { id: 'in', kind: 'in', mark: came },
  ...breaks.flatMap(({ from, to }, index): DayMark[] => [
    { id: index ? `break${index}` : 'break', kind: 'break', mark: from },
    ...(to ? [{ id: `back${index}`, kind: 'back' as const, mark: to }] : []),
  ]),
  ...(out ? [{ id: 'out', kind: 'out' as const, mark: out }] : []),
]

interface DayMark {
  id: string
  kind: PunchDirection
  mark: Mark
}

export const stayOf = (attendance: Attendance): Stay => ({
  in: attendance.in.at,
  out: attendance.out?.at,
  breaks: attendance.breaks.map(({ from, to }) => ({ from: from.at, to: to?.at })),
})

/** "09:05", or empty */
export const timeOf = (mark: Mark | undefined) => (mark ? timeOfMinutes(mark.at) : '')
