import type { ReadCall } from '../../kernel/call'
import type { Earlier } from '../../kernel/kept-while'
import { kind } from '../../kernel/store/kind'
import { thisBuild } from '../../kernel/this-build'

export interface SavedLeave {
  build: string
  /** the day on which it was counted */
  on: string
  /** the change of the company up to which it is true */
  upTo: number
  /** by the days on which it hangs */
  found: [asked: string, people: [id: string, days: number][]][]
}

/** Days of leave that everybody of a large company has left: to count them anew takes long after each restart. */
export const SavedOwed = kind<SavedLeave>('time_leave_owed', {
  area: null,
  download: false,
  columns: ['build', 'on'],
  indexes: [['build'], ['on']],
})

export function savedOwed(call: ReadCall): Earlier<Map<string, Map<string, number>>> | undefined {
  const saved = call.records(SavedOwed).first({ build: thisBuild() })
  return (
    saved && {
      found: new Map(saved.found.map(([asked, people]) => [asked, new Map(people)])),
      seq: saved.upTo,
    }
  )
}
