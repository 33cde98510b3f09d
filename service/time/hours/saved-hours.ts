import type { HoursFlag, HoursPerson } from '../../../model/time/hours'
import type { ReadCall } from '../../kernel/call'
import type { Earlier } from '../../kernel/kept-while'
import { kind } from '../../kernel/store/kind'
import { thisBuild } from '../../kernel/this-build'

/** What somebody's hours in a period come to. */
export interface OnesHours extends Pick<HoursPerson, 'totals' | 'cells'> {
  flags: HoursFlag[]
  overtime: number[]
  /** the moment from which they may be others, without anything being written; null for never */
  until: number | null
}

/** Those of some hundred people in the running month. */
interface SavedPart {
  build: string
  asked: string
  /** the change of the company up to which it is true */
  upTo: number
  people: [id: string, hours: OnesHours][]
}

export const SavedHours = kind<SavedPart>('time_month_hours', {
  area: null,
  download: false,
  columns: ['build', 'asked'],
  indexes: [['build', 'asked']],
})

/** As they were saved last, by this build. */
export function savedHours(call: ReadCall): Earlier<Map<string, Map<string, OnesHours>>> | undefined {
  const parts = call.records(SavedHours).find({ build: thisBuild() })
  const seq = Math.max(...parts.map(({ upTo }) => upTo))
  // where fewer people are there than before, or a restart came between, some are older
  const newest = parts.filter(({ upTo }) => upTo === seq)
  const [first] = newest
  return first && { found: new Map([[first.asked, new Map(newest.flatMap(({ people }) => people))]]), seq }
}
