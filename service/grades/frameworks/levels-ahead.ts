import type { ReadCall } from '../../kernel/call'
import { GradeChanges } from '../changes/grade-changes'
import { entriesToCome } from '../history/entries'

/** Ids of the levels to which somebody is about to come, decided or only proposed. */
export const levelsAhead = (call: ReadCall) =>
  new Set([
    ...entriesToCome(call).map(({ level }) => level),
    ...call
      .records(GradeChanges)
      .find({ status: 'pending' })
      .map(({ to }) => to),
  ])
