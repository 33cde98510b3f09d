import { addDays, todayBd } from '../../../model/dates'
import type { ItemsAsked, ItemsPage, ItemsSince } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import { changesSince, knownUpTo, listMark } from '../../kernel/known-list'
import { refuse } from '../../kernel/refusal'
import type { Where } from '../../kernel/store/where'
import { ownItems, type Sight, seenItems, seesItem, sightOf } from '../sight'
import { Teams, teams } from '../teams/teams'
import { type Item, Items, OPEN } from './items'
import { itemRows } from './rows'

export function listItems(call: ReadCall, asked: ItemsAsked): ItemsPage | ItemsSince | WorkItem[] {
  if ('ids' in asked) return itemsById(call, asked.ids)
  if ('of' in asked) return openItems(call, { assigneeId: asked.of })
  if ('dueBefore' in asked) return openItems(call, { due: { from: '!', to: addDays(asked.dueBefore, -1) } })
  if ('project' in asked && asked.isDone) return doneItems(call, asked.project)
  if ('project' in asked) return openItems(call, { projectId: asked.project })
  if ('saying' in asked) return itemsSaying(call, asked)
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

function openItems(call: ReadCall, whose: Pick<Where<Item>, 'assigneeId' | 'projectId' | 'due'>) {
  const sight = sightOf(call)
  const open = call.records(Items).find({ ...whose, closed: OPEN, archived: false })
  return itemRows(
    call,
    open.filter(item => seesItem(call, item, sight)),
  )
}

function doneItems(call: ReadCall, projectId: string) {
  const sight = sightOf(call)
  const items = call.records(Items).find({ projectId })
  return itemRows(
    call,
    items.filter(item => item.doneAt && seesItem(call, item, sight)),
  )
}

/** Those that hold most of the words first: only they are read, however many hold one. */
function itemsSaying(call: ReadCall, { saying, doneDays }: { saying: string[][]; doneDays: number }) {
  const items = call.records(Items)
  const held = new Map<string, number>()
  for (const spellings of saying) {
    const where = { all: [listed(call, doneDays), { any: spellings.map(typed => ({ typed })) }] }
    for (const id of items.ids(where)) held.set(id, (held.get(id) ?? 0) + 1)
  }
  const found = [...held]
    .filter(([, count]) => 2 * count > saying.length)
    .sort(([, one], [, other]) => other - one)
    .slice(0, MOST_SAYING)
  return itemRows(
    call,
    found.flatMap(([id]) => items.get(id) ?? []),
  )
}

const MOST_SAYING = 200
const PAGE = 1000

/** Open items first, then what was finished last. */
function pageOfItems(
  call: ReadCall,
  { doneDays, limit = PAGE, cursor }: { doneDays: number; limit?: number; cursor?: Cursor },
): ItemsPage {
  const { at, after } = placeIn(cursor, () => markOf(call, sightOf(call)))
  const where = listed(call, doneDays)
  const { items, next } = call.records(Items).page({ where, by: 'closed', down: true, limit, after })
  return { rows: itemRows(call, items), at, ...(next && { next: `${at} ${next}` }) }
}

/** What changed, oldest change first; that of a team's key or statuses shows on all of its items. */
function itemsSince(
  call: ReadCall,
  { doneDays, since, cursor }: { doneDays: number; since: string; cursor?: Cursor },
): ItemsSince {
  const sight = sightOf(call)
  const seq = knownUpTo(call, since, openTeams(sight))
  if (seq === undefined) return READ_ANEW
  const first = firstDay(call, doneDays)
  const renewed = [...teams(call).values()].filter(({ renewed = 0 }) => renewed > seq)
  const { at, after } = placeIn(cursor, () => markOf(call, sight))
  const { items, gone, next } = changesSince(call, Items, {
    seq,
    belongs: item => item.closed >= first && seesItem(call, item, sight),
    also: renewed.map(({ id }) => ({ teamId: id, closed: { from: first } })),
    limit: PAGE,
    after,
  })
  const total = countListed(call, doneDays, sight)
  // to who sees little of what changed since, the whole list is shorter
  if (!cursor && next && total < PAGE) return READ_ANEW
  return { rows: itemRows(call, items), gone, total, at, ...(next && { next: `${at} ${next}` }) }
}

/** No list holds -1, so that all of it is asked for again. */
const READ_ANEW: ItemsSince = { rows: [], gone: [], total: -1, at: '' }

type Cursor = string | null | undefined

/** All pages bear the mark of the first: what changes while somebody reads them is newer. */
function placeIn(cursor: Cursor, newMark: () => string) {
  const [, at = newMark(), after] = /^(\S+) (.+)$/.exec(cursor ?? '') ?? []
  if (cursor && !after) refuse('This list has changed. Open it again.')
  return { at, after }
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

const markOf = (call: ReadCall, sight: Sight) => listMark(call, [Items, Teams], openTeams(sight))

const openTeams = ({ open }: Sight) => [...open].sort()
