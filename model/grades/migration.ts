/** How people would move from one framework onto another. */
export interface MigrationPlan {
  to: { id: string; name: string }
  levels: { track: string; levels: { code: string; title: string }[] }[]
  /** `to` is proposed; empty where nothing fits */
  rows: { code: string; title: string; people: number; jobs: number; to: string }[]
  people: number
  /** onto a newer version of the same legal preset */
  wageBoard: boolean
}

/** Bands for one track, the most junior level first. */
export interface RangeSuggestion {
  /** how many people's pay they were worked out from */
  basedOn: number
  suggestions: { code: string; min: number; mid: number; max: number; from: 'salaries' | 'spaced' }[]
  /** why there are none */
  empty: string
}
