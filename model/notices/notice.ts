import { addDays, dayOfMoment, todayBd } from '../dates'
import type { NoticeAudience } from './audience'

export const NOTICE_KINDS = ['general', 'policy', 'event', 'holiday', 'reminder', 'safety'] as const
export type NoticeKind = (typeof NOTICE_KINDS)[number]

export const NOTICE_LEVELS = ['info', 'important', 'urgent'] as const
export type NoticeLevel = (typeof NOTICE_LEVELS)[number]

/** What somebody wrote for others; days, moments and texts are empty where there are none. */
export interface NoticeText {
  title: string
  /** plain text with line breaks */
  body: string
  kind: NoticeKind
  level: NoticeLevel
  startsAt: string
  endsAt: string
  /** the day by which everybody is to acknowledge or sign it */
  ackBy: string
  needsSign: boolean
  /** everybody also gets all of it by mail */
  sendEmail: boolean
  /** stays first in everybody's list while it is live */
  pinned: boolean
  eventAt: string
  eventPlace: string
  holidayDay: string
}

/** A notice as everybody who may open it sees it. */
export interface Notice extends NoticeText {
  id: string
  audienceText: string
  needsAck: boolean
  /** the name of its file, if it has one */
  file: string
  by: string
  byId: string
  createdAt: string
}

type ReaderStatus = 'new' | 'seen' | 'to_ack' | 'to_sign' | 'due_soon' | 'overdue' | 'done' | 'expired'

export type SenderStatus =
  'draft' | 'pending' | 'declined' | 'scheduled' | 'live' | 'ending' | 'ended' | 'withdrawn'

/** How far somebody is with a notice they were sent. */
export interface MyNoticeState {
  status: ReaderStatus
  /** it still waits for them */
  open: boolean
  opened: boolean
  acked: boolean
  signed: boolean
  /** their request to sign, while there is one */
  signId: string
}

export type ReadNotice = Notice & MyNoticeState

/** A notice as those see it who sent it or answer for it. */
export interface SentNotice extends Notice {
  /** the version that a decision on it names */
  rev: number
  status: SenderStatus
  mine: boolean
  audience: NoticeAudience
  /** how many people it reaches, and how many of them have gone how far */
  total: number
  opened: number
  acked: number
  signed: number
  answeredBy: string
  answeredAt: string
  declineReason: string
  /** a later end that waits for an owner */
  pendingEnd: string
  /** the company's day off that goes when the notice does, or empty */
  dayOff: string
}

export const firstLine = (body: string) => body.split('\n').find(line => line.trim()) ?? ''

/** Everybody is to acknowledge what matters, and signing acknowledges as well. */
export const asksBack = ({ level, needsSign }: Pick<NoticeText, 'level' | 'needsSign'>) =>
  level !== 'info' || needsSign

/** Why a notice can't ask for an answer by the day it names: people must have it by then, and still then. */
export function answerDayProblem(
  { ackBy, startsAt, endsAt }: Pick<NoticeText, 'ackBy' | 'startsAt' | 'endsAt'>,
  now: Date,
) {
  if (!ackBy) return ''
  if (ackBy < todayBd(now)) return 'The day to acknowledge it by has passed. Pick a later one.'
  if (ackBy < dayOfMoment(startsAt)) return 'It starts after the day to acknowledge it by. Pick a later one.'
  if (ackBy > dayOfMoment(endsAt)) return 'It ends before the day to acknowledge it by. Show it until then.'
  return ''
}

/** How many have done what a notice asks of them. */
export const doneCount = ({
  needsSign,
  needsAck,
  signed,
  acked,
  opened,
}: Pick<SentNotice, 'needsSign' | 'needsAck' | 'signed' | 'acked' | 'opened'>) =>
  needsSign ? signed : needsAck ? acked : opened

const DAY = 86_400_000

interface Sent {
  state: 'draft' | 'pending' | 'declined' | 'posted' | 'withdrawn'
  /** when it went out, if it has */
  sentAt: string
  endsAt: string
}

export function senderStatus({ state, sentAt, endsAt }: Sent, now: Date): SenderStatus {
  if (state !== 'posted') return state
  const left = Date.parse(endsAt) - now.getTime()
  if (left <= 0) return 'ended'
  if (!sentAt) return 'scheduled'
  return left < DAY ? 'ending' : 'live'
}

/** How many days ahead a notice is due soon. */
const SOON = 2

export interface ReadingMarks {
  openedAt: string
  ackedAt: string
  signedAt: string
  declinedAt: string
  signId: string
}

export function readingOf(
  { ackBy, endsAt, ...asks }: Pick<NoticeText, 'level' | 'needsSign' | 'ackBy' | 'endsAt'>,
  { openedAt, ackedAt, signedAt, declinedAt, signId }: ReadingMarks,
  { now, today }: { now: string; today: string },
): MyNoticeState {
  const status = ((): ReaderStatus => {
    if (isDone({ ackedAt, signedAt, signId })) return 'done'
    if (endsAt <= now) return 'expired'
    // whoever declined to sign has answered
    if (!asksBack(asks) || declinedAt) return openedAt ? 'seen' : 'new'
    // signing acknowledges as well: nobody needs to do both
    if (signId) return 'to_sign'
    if (!ackBy || ackBy > addDays(today, SOON)) return 'to_ack'
    return ackBy < today ? 'overdue' : 'due_soon'
  })()
  return {
    status,
    open: WAITING.includes(status),
    opened: Boolean(openedAt),
    acked: Boolean(ackedAt),
    signed: Boolean(signedAt),
    signId: signedAt || declinedAt ? '' : signId,
  }
}

const WAITING: ReaderStatus[] = ['to_ack', 'to_sign', 'due_soon', 'overdue']

/** Those who can't sign here only acknowledge it. */
export const isDone = ({
  ackedAt,
  signedAt,
  signId,
}: Pick<ReadingMarks, 'ackedAt' | 'signedAt' | 'signId'>) => Boolean(signedAt || (ackedAt && !signId))
