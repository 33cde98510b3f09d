import { useState } from 'react'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'

const NONE = { channel: '', planId: '', result: '', state: '', typed: '' }

/** What both lists of the activity are narrowed down by; a link may begin with one result. */
export function useFilters(result = '') {
  const [range, setRange] = useState<DateRange>(() => rangeFromPreset('all'))
  const [chosen, setChosen] = useState({ ...NONE, result })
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
