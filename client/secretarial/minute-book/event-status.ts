/*
 * Turns an event's status into the label and tone of its badge.
 */
import type { CosecEvent, EventStatus } from '../../../model/secretarial/book'
import type { Tone } from '../../ui/tones'

/**
 * Typed as a full record, so a new status doesn't compile until it has an entry.
 */
const EVENT_STATUS: Record<EventStatus, { label: string; tone: Tone }> = {
  called: { label: 'Called', tone: 'violet' },
  held: { label: 'To sign', tone: 'warn' },
  signed: { label: 'Signed', tone: 'good' },
  issued: { label: 'Issued', tone: 'neutral' },
  void: { label: 'Cancelled', tone: 'neutral' },
  undone: { label: 'Undone', tone: 'bad' },
}

/**
 * The spread makes a copy, which leaves the shared entry for cancelled meetings as it is.
 */
export const statusOf = ({ kind, status }: CosecEvent) =>
  kind === 'letter' && status === 'void' ? { ...EVENT_STATUS.void, label: 'Withdrawn' } : EVENT_STATUS[status]
