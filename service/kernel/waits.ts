import { sumOf } from '../../model/numbers'
import { PAGE_LENGTH, type Page, type PageAsked } from '../../model/page'
import type { MethodName } from '../../model/rpc'
import type { WaitingItem, WaitingSort } from '../../model/waiting'
import type { ReadCall } from './call'
import { mayCall } from './rights'
import { isSeenKind, type Kind, type Rec } from './store/kind'
import type { AlwaysSet } from './store/records'
import type { Where } from './store/where'

/** One sort of thing that waits for people's answers. */
export interface Waits<Sort extends WaitingSort = WaitingSort> {
  /** the page on whose badge it counts, if any */
  badge?: string
  /** the method that answers it: nothing waits for those who may not call that */
  answeredBy: MethodName
  count(call: ReadCall): number
  page(call: ReadCall, asked: PageAsked): Page<Omit<WaitingItem<Sort>, 'sort'>>
}

interface WaitsOptions<T, Sort extends WaitingSort> extends Pick<Waits, 'badge' | 'answeredBy'> {
  /** what waits for the caller */
  where(call: ReadCall): Where<T>
  /** a rule that no condition tells, such as who had a hand in it before: asked of each, so only for what waits in small numbers */
  mayAnswer?(call: ReadCall, record: Rec<T>): boolean
  by: AlwaysSet<T>
  down?: boolean
  item(call: ReadCall): (record: Rec<T>) => Omit<WaitingItem<Sort>, 'sort' | 'id'>
}

/** Records of one kind that wait. The same condition counts and lists them, so that a badge never promises what isn't there. */
export function waitsIn<T, Sort extends WaitingSort>(
  kind: Kind<T>,
  { where, mayAnswer, by, down, item, ...waits }: WaitsOptions<T, Sort>,
): Waits<Sort> {
  const recordsFor = (call: ReadCall) => (isSeenKind(kind) ? call.seen(kind) : call.records(kind))
  return {
    ...waits,
    count(call) {
      const records = recordsFor(call)
      return mayAnswer
        ? records.find(where(call)).filter(record => mayAnswer(call, record)).length
        : records.count(where(call))
    },
    page(call, asked) {
      const itemOf = item(call)
      const records = recordsFor(call)
      const { limit = PAGE_LENGTH } = asked
      const mine: Rec<T>[] = []
      let next = asked.after
      // a page is filled with what the caller may answer, also where others' lies before it
      do {
        const order = { where: where(call), by, down, limit: limit - mine.length, after: next }
        const page = records.page(order)
        mine.push(...page.items.filter(record => mayAnswer?.(call, record) ?? true))
        next = page.next
      } while (next && mine.length < limit)
      return { items: mine.map(record => ({ id: record.id, ...itemOf(record) })), next }
    },
  }
}

/** How many of one sort wait for the caller. */
export function countWaiting(call: ReadCall, sort: WaitingSort) {
  const waits = answerable(call, sort)
  return waits ? waits.count(call) : 0
}

/** What of one sort waits for the caller. */
export function listWaiting<Sort extends WaitingSort>(
  call: ReadCall,
  sort: Sort,
  asked: PageAsked = {},
): Page<WaitingItem<Sort>> {
  const waits = answerable(call, sort)
  if (!waits) return { items: [], total: 0 }
  const { items, next } = waits.page(call, asked)
  return { items: items.map(item => ({ ...item, sort })), next, total: waits.count(call) }
}

/** How many things wait for the caller or are theirs to do, by the page that lists them. */
export function waitingByPage(call: ReadCall) {
  const pages: Record<string, number> = {}
  const add = (page: string, count: number) => {
    pages[page] = (pages[page] ?? 0) + count
  }
  let waiting = 0
  for (const [sort, { badge }] of call.modules.waits) {
    const count = countWaiting(call, sort)
    waiting += count
    if (badge) add(badge, count)
  }
  for (const { badges } of call.modules.list)
    for (const [page, count] of Object.entries(badges?.(call, waiting) ?? {})) add(page, count)
  return pages
}

/** How many answers one page's badge counts. */
export const waitingOn = (call: ReadCall, page: string) =>
  sumOf([...call.modules.waits], ([sort, { badge }]) => (badge === page ? countWaiting(call, sort) : 0))

function answerable<Sort extends WaitingSort>(call: ReadCall, sort: Sort): Waits<Sort> | undefined {
  const waits = call.modules.waits.get(sort) as Waits<Sort> | undefined
  return waits && mayCall(call, call.me, waits.answeredBy) ? waits : undefined
}
