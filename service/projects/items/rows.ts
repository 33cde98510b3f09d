/*
 * Turns stored items into the rows that lists show, with names and labels looked up and store-only
 * fields left out.
 */
import type { WorkItem } from '../../../model/projects/work'
import type { ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { labels, stateNow, teams } from '../teams/teams'
import type { Item } from './items'

export const itemRow = (call: ReadCall, item: Rec<Item>) => itemRows(call, [item])[0] as WorkItem

/** Items as lists show them. */
export function itemRows(call: ReadCall, items: Rec<Item>[]): WorkItem[] {
  // Looked up once for the whole list, not once an item.
  const { nameOf } = everyone(call)
  const allTeams = teams(call)
  const allLabels = labels(call)
  // What is taken out by name here never reaches a screen; a new field of an item does, unless it
  // is added.
  return items.map(({ rev: _rev, seq: _seq, cat: _cat, closed: _closed, files: _files, ...item }) => {
    const team = allTeams.get(item.teamId)
    return {
      ...item,
      key: `${team?.key}-${item.no}`,
      stateId: team ? stateNow(team, item.stateId) : item.stateId,
      labelIds: item.labelIds.filter(id => allLabels.has(id)),
      assigneeName: nameOf(item.assigneeId),
      creatorName: nameOf(item.creatorId),
    }
  })
}

/**
 * The key is put together from the team's present key, so it isn't stored with the item.
 */
export const keyOf = (call: ReadCall, { teamId, no }: Pick<Item, 'teamId' | 'no'>) =>
  `${teams(call).get(teamId)?.key}-${no}`
