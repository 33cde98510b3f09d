/*
 * Turns a status into the label and tone of its badge, for readers and senders alike.
 */
import type { Tone } from '../../ui/tones'

type Look = readonly [label: string, tone: Tone]

/** Where a notice stands for whoever reads it. */
const READER_STATUS: Record<string, Look> = {
  new: ['New', 'violet'],
  seen: ['Seen', 'neutral'],
  to_ack: ['To acknowledge', 'violet'],
  to_sign: ['To sign', 'violet'],
  due_soon: ['Due soon', 'warn'],
  overdue: ['Overdue', 'warn'],
  done: ['Done', 'good'],
  expired: ['Expired', 'neutral'],
}

/** And for whoever sent it. */
const SENDER_STATUS: Record<string, Look> = {
  draft: ['Draft', 'neutral'],
  pending: ['Waiting for approval', 'neutral'],
  declined: ['Not approved', 'warn'],
  scheduled: ['Scheduled', 'info'],
  live: ['Live', 'good'],
  ending: ['Ending soon', 'warn'],
  ended: ['Ended', 'neutral'],
  withdrawn: ['Withdrawn', 'neutral'],
}

/**
 * Reader statuses are looked up first, so a name added to both tables would get the reader's look.
 * "pending" is found in the second table; an unknown status shows its own name in a neutral tone.
 */
export const noticeStatusLook = (status: string): Look =>
  READER_STATUS[status] ?? SENDER_STATUS[status] ?? [status, 'neutral']
