import { addDays, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { withdrawDecidedLetter } from '../../letters'
import { GradeEntries, type GradeEntry } from './entries'

/** Raises that were decided for a later day, and that pay set by hand took the place of, promise what never comes. */
export function withdrawRaisesToCome(call: ChangeCall, personId: string) {
  const later = { from: addDays(todayBd(call.now), 1) }
  for (const entry of raisesOn(call, personId, later)) withdrawLetterOf(call, entry, OTHER_PAY)
}

/** The same where another sum is put down from a raise's own day. */
export function withdrawRaisesFrom(call: ChangeCall, personId: string, day: string, gross: number) {
  const replaced = raisesOn(call, personId, day).filter(entry => entry.gross !== gross)
  for (const entry of replaced) withdrawLetterOf(call, entry, OTHER_PAY)
  return replaced.length > 0
}

/** Whoever has it reads why. */
export function withdrawLetterOf(call: ChangeCall, { id, letter }: Rec<GradeEntry>, why: string) {
  if (!letter) return
  withdrawDecidedLetter(call, letter, why)
  call.records(GradeEntries).change(id, { letter: '' })
}

const OTHER_PAY = 'Other pay was decided since'

/** An increment brings nothing but its pay; a promotion stands, whatever is paid. */
const raisesOn = (call: ChangeCall, personId: string, effective: string | { from: string }) =>
  call
    .records(GradeEntries)
    .find({ personId, effective })
    .filter(({ reason, letter, removed }) => reason === 'increment' && letter && !removed)
