import { groupBy } from '../../../model/group-by'
import type { HoursPerson } from '../../../model/time/hours'
import type { ReadCall } from '../../kernel/call'
import type { Earlier } from '../../kernel/kept-while'
import { kind } from '../../kernel/store/kind'
import { thisBuild } from '../../kernel/this-build'
import type { KeptFlag } from './hours-flags'

/** What somebody's hours in a period come to. */
export interface OnesHours extends Pick<HoursPerson, 'totals' | 'cells'> {
  flags: KeptFlag[]
  overtime: number[]
  /** the moment from which they may be others, without anything being written; null for never */
  until: number | null
}

/** Those of a hundred people in the running month. */
interface SavedPart {
  build: string
  /** the day on which they were counted */
  on: string
  asked: string
  /** the change of the company up to which it is true */
  upTo: number
  people: [id: string, hours: OnesHours][]
}

export const SavedHours = kind<SavedPart>('time_month_hours', {
  area: null,
  download: false,
  columns: ['build', 'asked', 'on'],
  indexes: [['build', 'asked'], ['on']],
})

/** As they were saved last, by this build. */
export function savedHours(call: ReadCall): Earlier<Map<string, Map<string, OnesHours>>> | undefined {
  const parts = call.records(SavedHours).find({ build: thisBuild() })
  if (!parts.length) return undefined
  const seq = Math.max(...parts.map(({ upTo }) => upTo))
  // while they are written, and where fewer people are there than before, some are older or answer something else
  const newest = groupBy(
    parts.filter(({ upTo }) => upTo === seq),
    ({ asked }) => asked,
  )
  const found = new Map([...newest].map(([asked, own]) => [asked, new Map(own.flatMap(one => one.people))]))
  return { found, seq }
}
