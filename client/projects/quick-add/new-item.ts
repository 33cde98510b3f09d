/*
 * Shapes items on their way between the quick-add line, the service and the lists. What was typed
 * and the defaults of the place merge into one save; a save can be dressed up as a full list row
 * to show meanwhile; and the detail of an item can be cut down to that same row shape. Nothing is
 * sent from here, and the one thing kept between calls is a counter for temporary ids.
 */
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDetail, ItemSave } from '../../../model/projects/item'
import type { WorkItem, WorkTeam } from '../../../model/projects/work'
import type { QuickAddResult } from '../lib/quick-add'
import type { ItemDefaults } from './item-defaults'

/** What is asked for: what was typed goes before where it was typed. */
export function newItem(typed: QuickAddResult, defaults: ItemDefaults, teamId: string | undefined): ItemSave {
  const { title, labelIds, assigneeId, priority, due, projectId } = typed
  // Labels add up instead of replacing each other: defaults ['a'] and typed ['a', 'b'] give ['a',
  // 'b'].
  const labels = [...new Set([...(defaults.labelIds ?? []), ...labelIds])]
  // The order matters: teamId comes after the spread, so the team passed in replaces the default
  // one even when it is undefined. The ?? lets a typed 0 or '' win; only null and undefined fall
  // back.
  const wanted = {
    ...defaults,
    teamId,
    title,
    assigneeId: assigneeId ?? defaults.assigneeId,
    labelIds: labels.length ? labels : undefined,
    priority: priority ?? defaults.priority,
    due: due ?? defaults.due,
    projectId: projectId ?? defaults.projectId,
    // a milestone is one of the project that the item was typed in
    ...(projectId && projectId !== defaults.projectId && { milestoneId: undefined }),
  }
  // Drops keys that are undefined, including a milestone cleared above, while 0, '' and false go
  // through.
  return Object.fromEntries(Object.entries(wanted).filter(([, value]) => value !== undefined))
}

/**
 * Counts on for as long as the module lives, so no two temporary rows share an id: tmp-1, tmp-2
 * and so on.
 */
let temporary = 0

/** How it shows until the service has it. */
export function temporaryItem(
  { me }: ProjectsBoot,
  team: WorkTeam | undefined,
  { stateId, cat = 'todo', ...fields }: ItemSave,
): WorkItem {
  const now = new Date()
  const states = team?.states ?? []
  const state = states.find(({ id }) => id === stateId) ?? states.find(one => one.cat === cat) ?? states[0]
  return {
    id: `tmp-${++temporary}`,
    key: '…',
    no: 0,
    teamId: team?.id ?? '',
    title: fields.title ?? '',
    preview: '',
    stateId: state?.id ?? '',
    priority: fields.priority ?? 3,
    assigneeId: fields.assigneeId ?? '',
    assigneeName: '',
    creatorId: me.id,
    creatorName: me.name,
    projectId: fields.projectId ?? '',
    milestoneId: fields.milestoneId ?? '',
    parentId: fields.parentId ?? '',
    labelIds: fields.labelIds ?? [],
    due: fields.due ?? '',
    repeat: '',
    links: [],
    watchers: [me.id],
    sort: now.getTime() / 1000,
    startedAt: '',
    doneAt: '',
    canceledAt: '',
    archived: false,
    createdAt: now.toISOString(),
    updatedAt: now.toISOString(),
    subs: 0,
    subsDone: 0,
    comments: 0,
  }
}

/** An item's own page knows more than a list shows of it. */
export function itemRowOf(detail: ItemDetail): WorkItem {
  // Whatever is named here is kept out of the row; a new field that only the detail has must be
  // added, or it slips into the lists.
  const { doc, body, files, subIssues, parent, relations, comments, activity, canDelete, ...item } = detail
  // Finished items on the other end no longer count: two 'blocked' relations, one of them done,
  // give 1.
  const openOnes = (kind: string) =>
    relations.filter(relation => relation.kind === kind && !isFinished(relation.issue)).length
  return {
    ...item,
    subs: subIssues.length,
    subsDone: subIssues.filter(isFinished).length,
    comments: comments.length,
    blocked: openOnes('blocked'),
    blocking: openOnes('blocks'),
  }
}

/**
 * Cancelled counts as finished too, so a cancelled step adds to subsDone.
 */
export const isFinished = ({ doneAt, canceledAt }: Pick<WorkItem, 'doneAt' | 'canceledAt'>) =>
  !!(doneAt || canceledAt)
