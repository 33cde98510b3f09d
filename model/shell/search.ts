/** The groups of the search over everything, in their order. */
export const SEARCH_KINDS = [
  'people',
  'leads',
  'items',
  'projects',
  'compliance',
  'candidates',
  'documents',
  'contacts',
  'entries',
] as const
export type SearchKind = (typeof SEARCH_KINDS)[number]

export interface SearchGroup {
  key: SearchKind
  label: string
  /** how many match in all */
  total: number
  /** the best of them */
  items: SearchHit[]
}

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
