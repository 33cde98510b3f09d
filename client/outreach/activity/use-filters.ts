import { useState } from 'react'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'

const NONE = { channel: '', planId: '', result: '', state: '', typed: '' }

/** What both lists of the activity are narrowed down by. */
export function useFilters() {
  const [range, setRange] = useState<DateRange>(() => rangeFromPreset('all'))
  const [chosen, setChosen] = useState(NONE)
  return {
    ...{ range, setRange, chosen },
    choose: (part: Partial<typeof NONE>) => setChosen(now => ({ ...now, ...part })),
    isSet: range.preset !== 'all' || Object.values(chosen).some(Boolean),
    clear() {
      setRange(rangeFromPreset('all'))
      setChosen(NONE)
    },
  }
}

export type Filters = ReturnType<typeof useFilters>
