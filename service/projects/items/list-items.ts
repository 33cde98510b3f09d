import { createHash } from 'node:crypto'
import { addDays, todayBd } from '../../../model/dates'
import type { ItemsAsked, ItemsPage, ItemsSince } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import type { Where } from '../../kernel/store/where'
import { ownItems, type Sight, seenItems, seesItem, sightOf } from '../sight'
import { Teams, teams } from '../teams/teams'
import { type Item, Items } from './items'
import { itemRows } from './rows'

export function listItems(call: ReadCall, asked: ItemsAsked): ItemsPage | ItemsSince | WorkItem[] {
  if ('ids' in asked) return itemsById(call, asked.ids)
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

/** Open items first, then what was finished last. */
function pageOfItems(
  call: ReadCall,
  { doneDays, limit = 1000, cursor }: { doneDays: number; limit?: number; cursor?: string | null },
): ItemsPage {
  // what changes while somebody reads page after page is newer than the first of them
  const [, begun = markOf(call), after] = /^(\S+) (.+)$/.exec(cursor ?? '') ?? []
  if (cursor && !after) refuse('This list has changed. Open it again.')
  const where = listed(call, doneDays)
  const { items, next } = call.records(Items).page({ where, by: 'closed', down: true, limit, after })
  return { rows: itemRows(call, items), at: begun, ...(next && { next: `${begun} ${next}` }) }
}

function itemsSince(call: ReadCall, { doneDays, since }: { doneDays: number; since: string }): ItemsSince {
  const sight = sightOf(call)
  const [mark, openBefore] = [Number.parseInt(since, 10), since.split('.')[1]]
  const first = firstDay(call, doneDays)
  const changed = new Map<string, Rec<Item>>()
  for (const item of call.records(Items).since(mark).written) changed.set(item.id, item)
  for (const team of teams(call).values())
    if ((team.renewed ?? 0) > mark)
      for (const item of call.records(Items).find({ teamId: team.id, closed: { from: first } }))
        changed.set(item.id, item)
  const seen = [...changed.values()].filter(item => item.closed >= first && seesItem(call, item, sight))
  return {
    rows: itemRows(call, seen),
    // other teams may hold as many items as those before: no list has -1, so that all of it is read again
    total: openBefore === openMark(sight) ? countListed(call, doneDays, sight) : -1,
    at: markOf(call),
  }
}

/** Whole teams are counted in their index, without opening an item; only what lies outside them is read. */
function countListed(call: ReadCall, doneDays: number, { isStaff, open }: Sight) {
  const items = call.records(Items)
  const lately = { archived: false, closed: { from: firstDay(call, doneDays) } }
  const others = ownItems(call, isStaff)
    .flatMap(where => items.find({ ...where, ...lately }))
    .filter(({ teamId }) => !open.has(teamId))
  return items.count({ teamId: { in: [...open] }, ...lately }) + new Set(others.map(({ id }) => id)).size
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

const openMark = ({ open }: Sight) =>
  createHash('sha256')
    .update([...open].sort().join())
    .digest('hex')
    .slice(0, 12)
