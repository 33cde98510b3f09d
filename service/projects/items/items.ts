import type { RelationChoice } from '../../../model/projects/item'
import type { Priority, Repeat, StateCategory, WebLink } from '../../../model/projects/work'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { kind } from '../../kernel/store/kind'
import { seenItems } from '../sight'

/** A piece of work. What lists show of its steps, comments and links is counted on it, so that a list reads nothing else. */
export interface Item {
  teamId: string
  /** within its team; with the team's key it makes the item's key */
  no: number
  title: string
  /** how its description begins */
  preview: string
  stateId: string
  /** the status's, so that work of all teams is found and counted alike */
  cat: StateCategory
  priority: Priority
  assigneeId: string
  creatorId: string
  projectId: string
  milestoneId: string
  parentId: string
  labelIds: string[]
  due: string
  repeat: Repeat
  /** the day of the month on which it repeats, where that month is too short for it; else 0 */
  repeatDay: number
  links: WebLink[]
  /** ids of stored files */
  files: string[]
  watchers: string[]
  sort: number
  startedAt: string
  doneAt: string
  canceledAt: string
  /** the day on which it was finished, and an endless one while it is open */
  closed: string
  archived: boolean
  createdAt: string
  updatedAt: string
  subs: number
  subsDone: number
  comments: number
  blocked: number
  blocking: number
}

/** Sorts behind every day: of items that are open. */
export const OPEN = '9999-12-31'

/** Of an item on which nobody has worked or written yet. */
export const UNTOUCHED = {
  startedAt: '',
  doneAt: '',
  canceledAt: '',
  closed: OPEN,
  subs: 0,
  subsDone: 0,
  comments: 0,
  blocked: 0,
  blocking: 0,
}

export const Items = kind<Item>('work_item', {
  area: 'projects',
  history: true,
  columns: [
    'teamId',
    'no',
    'cat',
    'priority',
    'assigneeId',
    'creatorId',
    'projectId',
    'milestoneId',
    'parentId',
    'due',
    'closed',
    'archived',
    'createdAt',
    'updatedAt',
  ],
  indexes: [
    ['teamId', 'closed', 'archived'],
    ['teamId', 'no'],
    ['assigneeId', 'closed', 'archived'],
    ['creatorId', 'closed', 'archived'],
    ['projectId', 'archived', 'cat', 'milestoneId', 'assigneeId'],
    ['projectId', 'closed', 'archived', 'due'],
    ['milestoneId'],
    ['parentId'],
    ['closed', 'cat'],
    ['due', 'closed', 'archived'],
    // not the other way round: what isn't archived is nearly everything, and would be read for every list
    ['createdAt', 'archived'],
  ],
  lists: ['watchers'],
  seenBy: call => seenItems(call),
  foundBy: { texts: ['title', 'preview'], asHeard: true },
})

/** What an item or a project says, with its id: it may hold pictures, and neither lists nor histories hold it. */
export const Descriptions = kind<{ doc: RichDoc }>('work_description', { area: null })

/** One item `blocks` another, or is its `duplicate`, or both are just `related`. */
export const Relations = kind<{ from: string; to: string; kind: Exclude<RelationChoice, 'blocked'> }>(
  'work_relation',
  { area: 'projects', columns: ['from', 'to', 'kind'], indexes: [['from'], ['to']] },
)
