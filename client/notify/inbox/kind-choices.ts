/*
 * Picks the kind labels worth offering as choices, by how often they occur among the items.
 */
import type { NotifyItem } from '../../../model/notify/methods'
import { kindLabel } from '../notify-list'

const MOST = 6

/** The labels of the commonest kinds. */
export function kindChoices(items: NotifyItem[]) {
  const counts = new Map<string, number>()
  for (const label of items.map(kindLabel)) counts.set(label, (counts.get(label) ?? 0) + 1)
  // Equal counts keep the order in which the labels first came, as the sort is stable: Review,
  // Win, Win gives Win, Review.
  return [...counts]
    .sort(([, one], [, other]) => other - one)
    .slice(0, MOST)
    .map(([label]) => label)
}
