import { createHash } from 'node:crypto'
import { addDays, todayBd } from '../../../model/dates'
import type { ItemsAsked, ItemsPage, ItemsSince } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Records } from '../../kernel/store/records'
import type { Where } from '../../kernel/store/where'
import { ownItems, type Sight, seenItems, seesItem, sightOf } from '../sight'
import { Teams, teams } from '../teams/teams'
import { type Item, Items, OPEN } from './items'
import { itemRows } from './rows'

export function listItems(call: ReadCall, asked: ItemsAsked): ItemsPage | ItemsSince | WorkItem[] {
  if ('ids' in asked) return itemsById(call, asked.ids)
  if ('of' in asked) return openItemsOf(call, asked.of)
  if ('since' in asked) return itemsSince(call, asked)
  return pageOfItems(call, asked)
}

function itemsById(call: ReadCall, ids: string[]) {
  const sight = sightOf(call)
  const found = [...new Set(ids)].flatMap(id => call.records(Items).get(id) ?? [])
  return itemRows(
    call,
    found.filter(item => seesItem(call, item, sight)),
  )
}

function openItemsOf(call: ReadCall, person: string) {
  const sight = sightOf(call)
  const theirs = call.records(Items).find({ assigneeId: person, closed: OPEN, archived: false })
  return itemRows(
    call,
    theirs.filter(item => seesItem(call, item, sight)),
  )
}

const PAGE = 1000

/** Open items first, then what was finished last. */
function pageOfItems(
  call: ReadCall,
  { doneDays, limit = PAGE, cursor }: { doneDays: number; limit?: number; cursor?: Cursor },
): ItemsPage {
  const order = { where: listed(call, doneDays), by: 'closed', down: true, limit } as const
  const { items, ...page } = pageAt(call, cursor, order)
  return { rows: itemRows(call, items), ...page }
}

/** What changed, oldest change first; that of a team's key or statuses shows on all of its items. */
function itemsSince(
  call: ReadCall,
  { doneDays, since, cursor }: { doneDays: number; since: string; cursor?: Cursor },
): ItemsSince {
  const sight = sightOf(call)
  const mark = Number.parseInt(since, 10)
  const first = firstDay(call, doneDays)
  const renewed = [...teams(call).values()].filter(({ renewed = 0 }) => renewed > mark)
  const any = [
    { seq: { from: mark + 1 } },
    ...renewed.map(({ id }) => ({ teamId: id, closed: { from: first } })),
  ]
  const { items, ...page } = pageAt(call, cursor, { where: { any }, by: 'seq', limit: PAGE })
  const seen = items.filter(item => item.closed >= first && seesItem(call, item, sight))
  // other teams may hold as many items as those before: no list has -1, so that all of it is read again
  const total = isOtherSight(since, sight) ? -1 : countListed(call, doneDays, sight)
  return { rows: itemRows(call, seen), total, ...page }
}

type Cursor = string | null | undefined
type ItemOrder = Omit<Parameters<Records<Item>['page']>[0], 'after'>

/** All pages bear the mark of the first: what changes while somebody reads them is newer. */
function pageAt(call: ReadCall, cursor: Cursor, order: ItemOrder) {
  const [, at = markOf(call), after] = /^(\S+) (.+)$/.exec(cursor ?? '') ?? []
  if (cursor && !after) refuse('This list has changed. Open it again.')
  const { items, next } = call.records(Items).page({ ...order, after })
  return { items, at, ...(next && { next: `${at} ${next}` }) }
}

/** Whole teams are counted in their index, without opening an item. */
function countListed(call: ReadCall, doneDays: number, { isStaff, open }: Sight) {
  const items = call.records(Items)
  const lately = { archived: false, closed: { from: firstDay(call, doneDays) } }
  const elsewhere = { any: ownItems(call, isStaff), teamId: { not: [...open] } }
  return items.count({ teamId: { in: [...open] }, ...lately }) + items.count({ ...elsewhere, ...lately })
}

/** What the lists hold: all that is open to the caller and not put away, with what was finished lately. */
const listed = (call: ReadCall, doneDays: number): Where<Item> => ({
  ...seenItems(call),
  archived: false,
  closed: { from: firstDay(call, doneDays) },
})

const firstDay = ({ now }: ReadCall, doneDays: number) => addDays(todayBd(now), -doneDays)

/** The company's last change that a list of items may show, and which teams are open to its reader. */
const markOf = (call: ReadCall) =>
  `${Math.max(call.company.lastWrite(Items), call.company.lastWrite(Teams))}.${openMark(sightOf(call))}`

const isOtherSight = (since: string, sight: Sight) =>
  since.includes('.') && !since.endsWith(`.${openMark(sight)}`)

const openMark = ({ open }: Sight) =>
  createHash('sha256')
    .update([...open].sort().join())
    .digest('hex')
    .slice(0, 12)
