import { createContext, use } from 'react'
import { type DateRange, rangeFromPreset } from './date-ranges'

interface HomePeriod {
  range: DateRange
  setRange(range: DateRange): void
  /** what the company wanted to sort out first, empty if it didn't say so; none until that is known */
  focus?: string | undefined
}

/** The days that the figures on Home are about, for those of its parts that go by them. */
export const HomePeriodContext = createContext<HomePeriod>({ range: rangeFromPreset('7d'), setRange() {} })

export const useHomePeriod = () => use(HomePeriodContext)
