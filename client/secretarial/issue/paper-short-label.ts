/*
 * Shortens a paper's title for tabs and lists: a certificate's number comes first, then the fixed
 * label of its kind, then what the title itself offers.
 */
import type { PaperKind } from '../../../model/secretarial/book'
import type { PaperSpec } from '../../../model/secretarial/event-paper'

/** A paper in a word or two, where several stand in a row. */
export function paperShortLabel({ kind, title }: Pick<PaperSpec, 'kind' | 'title'>) {
  const [, certificate] = /^Share certificate no\. (\d+)/.exec(title) ?? []
  if (certificate) return `Certificate ${certificate}`
  const [begin] = /^(Form [IVXL]+\b|Managing Director's agreement)/.exec(title) ?? []
  // "Letter to Padma Bank: opening an account" gives the subject "Padma Bank" and so "Padma Bank
  // letter". "Letter of authority: …" has the word already, and a title without a colon stays
  // whole.
  const [subject = title, detail] = title.replace(/^Letter to /, '').split(':')
  const letter = detail && !/letter/i.test(subject) ? `${subject} letter` : subject
  return PAPER_SHORT_LABELS[kind] ?? begin ?? letter
}

const PAPER_SHORT_LABELS: Partial<Record<PaperKind, string>> = {
  notice: 'Notice',
  minutes: 'Minutes',
  circular: 'Resolution',
  consent: 'Consent',
  proxy: 'Proxy form',
  extract: 'Certified copy',
  allotment: 'Allotment letter',
}
