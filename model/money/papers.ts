/** A record of Money as documents name it: its kind, a colon, and its id. */
export type RecordLink = `${string}:${string}`

/** The papers of one record. */
export interface RecordPapers {
  /** newest first */
  items: { id: string; title: string; by: string }[]
  /** what it still lacks; empty when nothing */
  missing: string
  /** whether papers are added and taken off here */
  can_link: boolean
  /** what Documents finds all of them by */
  in_documents: string
}

const PAGES: Record<string, (id: string) => { page: string; params: Record<string, string> }> = {
  acc_month: id => ({ page: 'money.place', params: { id: id.split(':')[0] ?? '' } }),
  acc_journal: id => ({ page: 'money.entry', params: { id } }),
  acc_instrument: answer => ({ page: 'money.owed', params: { tab: 'dir', answer } }),
  acc_invoice: id => ({ page: 'money.invoices', params: { id } }),
  acc_import: id => ({ page: 'money.statement', params: { id } }),
}

/** Where a record shows that a document is linked to. */
export const recordPage = ({ kind, ref }: { kind: string; ref: string }) => PAGES[kind]?.(ref)
