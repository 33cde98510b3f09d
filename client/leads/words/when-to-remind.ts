import { isoDate } from '../../../model/dates'
import { nowBd } from '../../core/bd-clock'

/** For a meeting that was just agreed: one of today has no day before it. */
export const whenToRemind = (meetingAt: string) =>
  meetingAt.startsWith(isoDate(nowBd()))
    ? 'Send a reminder before it begins.'
    : 'Send a reminder the day before.'
