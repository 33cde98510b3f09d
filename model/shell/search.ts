/** The groups of the search over everything, in their order. */
export const SEARCH_KINDS = [
  'people',
  'leads',
  'items',
  'projects',
  'compliance',
  'candidates',
  'jobs',
  'courses',
  'documents',
  'contacts',
  'entries',
] as const
export type SearchKind = (typeof SEARCH_KINDS)[number]

export interface SearchGroup {
  key: SearchKind
  label: string
  /** how many match in all, or one more than `MOST_COUNTED` */
  total: number
  /** the best of them */
  items: SearchHit[]
}

/** Nobody reads on to there, and a common word stands in hundreds of thousands of records. */
export const MOST_COUNTED = 1000

export const totalText = (total: number) => (total > MOST_COUNTED ? `${MOST_COUNTED}+` : String(total))

export interface SearchHit {
  id: string
  /** the short code people call it by, such as "OPS-12" */
  key?: string
  title: string
  sub?: string
  /** colours `sub` */
  tone?: 'good' | 'warn' | 'bad' | 'info' | 'neutral'
  /** where it opens */
  page: string
  params: Record<string, string>
}
