import { AsyncLocalStorage } from 'node:async_hooks'

/** So many records stand in one answer of the assistant. */
export const MOST_POINTS = 20

/** Among more, nobody looks for those that fit what was asked. */
const MOST_READ = 1000
const reading = new AsyncLocalStorage<true>()

/** What this tells holds all records, for `shownOf` to take the first of them once it is known which are asked for. */
export const withAllPoints = <Told>(tell: () => Promise<Told>) => reading.run(true, tell)

/** Records as points of an answer. Those there is no room for are counted, and `where` says where they are. */
export function pointsOf<Item>(
  items: readonly Item[],
  lineOf: (item: Item) => string,
  where: string,
  total = items.length,
) {
  const shown = items.slice(0, reading.getStore() ? MOST_READ : MOST_POINTS).map(item => `- ${lineOf(item)}`)
  const more = total - Math.min(shown.length, MOST_POINTS)
  return more > 0 ? [...shown, `- and ${more} more in ${where}`] : shown
}

/** The list as it is told, and whether all of it is known */
export function readPoints(lines: string[]) {
  const [, more, where = ''] = MORE.exec(lines.at(-1) ?? '') ?? []
  const all = more === undefined ? lines : lines.slice(0, -1)
  const isWhole = more === undefined || all.length === MOST_POINTS + Number(more)
  return { all, isWhole, where }
}
const MORE = /^- and (\d+) more in (.+)$/
