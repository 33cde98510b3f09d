/** So many records stand in one answer of the assistant. */
export const MOST_POINTS = 20

/** Records as points of an answer. Those there is no room for are counted, and `where` says where they are. */
export function pointsOf<Item>(
  items: readonly Item[],
  lineOf: (item: Item) => string,
  where: string,
  total = items.length,
) {
  const shown = items.slice(0, MOST_POINTS).map(item => `- ${lineOf(item)}`)
  const more = total - shown.length
  return more > 0 ? [...shown, `- and ${more} more in ${where}`] : shown
}
