/*
 * Gives search two sources, one for work items and one for projects, exported together as
 * `search`. Each names the records to look among, leaving out archived ones, and turns a record
 * that was found into a title, a second line and the page to open. Items can also be found by
 * their key, and carry their priority and due day as fields.
 */
import type { CardField } from '../../model/chat/chat'
import { todayBd } from '../../model/dates'
import { dueDateText } from '../../model/due-date-text'
import { PROJECT_STATUS_LABELS } from '../../model/projects/project'
import { priorityName } from '../../model/projects/work'
import type { SearchSource } from '../kernel/module'
import { everyone } from '../people'
import { type Item, Items, OPEN } from './items/items'
import { itemRow } from './items/rows'
import { seenItemWithKey } from './items/seen-item'
import { type Project, Projects } from './portfolio/projects'
import { stateName } from './teams/teams'

/** Work items by their keys, their titles and how their descriptions begin. */
const items: SearchSource<Item> = {
  key: 'items',
  label: 'Items',
  listedBy: 'projects.issues',
  kind: Items,
  among: () => [{ where: { archived: false } }],
  withCode: seenItemWithKey,
  last: { cat: { in: ['done', 'canceled'] } },
  hit(call, item) {
    // The row's state id is laid over the item's own before it is named, so a hit and a row tell
    // the same state.
    const { id, key, title, stateId, assigneeName } = itemRow(call, item)
    return {
      id,
      key,
      title,
      sub: [stateName(call, { ...item, stateId }), assigneeName].filter(Boolean).join(' · '),
      page: 'projects.issue',
      params: { id },
    }
  },
  fields(call, { priority, due, closed }) {
    const today = todayBd(call.now)
    // Days compare as text: an open item due on 2026-12-25 isn't late on that day, only from the
    // 26th.
    const isLate = closed === OPEN && due < today
    const fields: CardField[] = []
    if (priority) fields.push({ k: 'Priority', v: priorityName(priority), tone: PRIORITY_TONES[priority] })
    if (due) fields.push({ k: 'Due', v: dueDateText(due, today), tone: isLate ? 'bad' : undefined })
    return fields
  },
}

/**
 * `fields` reads this only when it is called, so it may stand below the object that uses it.
 */
const PRIORITY_TONES = { 1: 'bad', 2: 'warn', 3: 'info', 4: 'neutral' } as const

const projects: SearchSource<Project> = {
  key: 'projects',
  label: 'Projects',
  listedBy: 'projects.project',
  kind: Projects,
  among: () => [{ where: { archived: false } }],
  hit: (call, { id, name, status, leadId }) => ({
    id,
    title: name,
    sub: [PROJECT_STATUS_LABELS[status], everyone(call).nameOf(leadId)].filter(Boolean).join(' · '),
    page: 'projects.project',
    params: { id },
  }),
}

export const search = [items, projects]
