import type { DayStatus } from './judged-day'
import type { LocationFix } from './where'

/** `in` is also coming back to work after a check-out. */
export type PunchDirection = 'in' | 'out' | 'break' | 'back'

/** Somebody's working day as it stands. Times of day are "09:00" in Dhaka, empty when there is none. */
export interface PunchState {
  /** what today's hours are called */
  shift: string
  start: string
  end: string
  in: string
  out: string
  onBreak: boolean
  breakStartAt?: string | undefined
  breakSince?: string | undefined
  /** without the break that still runs */
  breakMin: number
  breakAllow?: number | undefined
  workedMin: number
  lateMin: number
  status: DayStatus
  /** it is yesterday's, but today may begin: whoever forgot to check out checks in once more */
  mayBeginNext?: boolean
  stale?: OpenDay | undefined
}

const AWAY: DayStatus[] = ['leave', 'holiday', 'off']

/** They work today, and haven't checked in yet. */
export const isToCheckIn = (day: PunchState) => !day.in && !AWAY.includes(day.status)

/** An earlier day without a check-out. */
export interface OpenDay {
  day: string
  in: string
  /** how many others are open as well */
  more: number
  /** a fix for it already waits for an answer */
  pending: boolean
}

export interface PunchMethods {
  'time.punch'(direction: PunchDirection, fix: LocationFix | null): PunchState
  /** begins a punch that the phone finishes; its page is behind the address */
  'time.punch.handoff'(direction: PunchDirection): { token: string; url: string }
  'time.punch.handoff.status'(token: string): { done: boolean; expired: boolean }
  'time.punch.handoff.get'(token: string): { dir: PunchDirection; done: boolean; expired: boolean }
  'time.punch.handoff.finish'(token: string, fix: LocationFix): PunchState
}
