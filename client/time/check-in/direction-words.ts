import type { PunchDirection } from '../../../model/time/punch'

/** What a punch is called before, after and on the phone's button. */
export const DIRECTION_WORDS: Record<PunchDirection, { verb: string; done: string; here: string }> = {
  in: { verb: 'check in', done: 'Checked in', here: 'Check in here' },
  out: { verb: 'check out', done: 'Checked out', here: 'Check out here' },
  break: { verb: 'start your break', done: 'Break started', here: 'Start my break' },
  back: { verb: 'end your break', done: 'Back from your break', here: 'End my break' },
}
