import { addDays, todayBd } from '../../../model/dates'
import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { withdrawDecidedLetter } from '../../letters'
import { GradeEntries, type GradeEntry } from './entries'

/** Raises that were decided for a later day, and that pay set by hand took the place of, promise what never comes. */
export const withdrawRaisesToCome = (call: ChangeCall, personId: string, gross: number) =>
  withdrawRaisesFrom(call, personId, { from: addDays(todayBd(call.now), 1) }, gross)

/** The same where another sum is put down from a raise's own day. Answers whether there was a letter about one. */
export function withdrawRaisesFrom(
  call: ChangeCall,
  personId: string,
  effective: string | { from: string },
  gross: number,
) {
  const replaced = call
    .records(GradeEntries)
    .find({ personId, effective })
    // an increment brings nothing but its pay; a promotion stands, whatever is paid
    .filter(entry => entry.reason === 'increment' && !entry.removed && entry.gross !== gross)
  for (const entry of replaced) {
    call.records(GradeEntries).change(entry.id, { isReplaced: true })
    withdrawLetterOf(call, entry, 'Other pay was decided since')
  }
  return replaced.some(({ letter }) => letter)
}

/** Whoever has it reads why. */
export function withdrawLetterOf(call: ChangeCall, { id, letter }: Rec<GradeEntry>, why: string) {
  if (!letter) return
  withdrawDecidedLetter(call, letter, why)
  call.records(GradeEntries).change(id, { letter: '' })
}
