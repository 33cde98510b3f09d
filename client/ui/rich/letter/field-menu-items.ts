/*
 * Turns a letter's details into one flat list for the brace menu, asked-for items first, and
 * narrows it to what is typed.
 */
import type { LetterDetails } from './field-infos'

export interface FieldMenuItem {
  key: string
  label: string
  group: string
  hint: string
}

const MOST = 40

export const fieldMenuItems = ({ asks, fields }: LetterDetails): FieldMenuItem[] => [
  ...asks.map(({ key, label }) => ({ key, label, group: 'Asked for this letter', hint: '' })),
  ...fields.map(({ key, label, group, sample }) => ({
    key,
    label,
    group: group === 'Private' ? 'Private (logged when used)' : group,
    hint: sample,
  })),
]

/**
 * Ignores case and keeps the order; an empty query matches every item, so the first forty come
 * back.
 */
export function matching(items: FieldMenuItem[], typed: string) {
  const query = typed.toLowerCase()
  return items
    .filter(({ label, key }) => label.toLowerCase().includes(query) || key.toLowerCase().includes(query))
    .slice(0, MOST)
}
