import type { FileRef } from '../kernel/files'
import type { RichDoc } from '../rich/rich-doc'
import type { Priority, Repeat, StateCategory, WebLink, WorkItem } from './work'

/** All there is to one item, as its own page shows it. */
export interface ItemDetail
  extends Omit<WorkItem, 'comments' | 'subs' | 'subsDone' | 'blocked' | 'blocking'> {
  /** the description; older items have its plain text in `body` instead */
  doc?: RichDoc | undefined
  body: string
  files: StoredFile[]
  subIssues: WorkItem[]
  parent?: { id: string; key: string; title: string } | undefined
  relations: ItemRelation[]
  comments: WorkComment[]
  activity: WorkActivity[]
  canDelete: boolean
}

export type StoredFile = FileRef & { id: string }

/** How the item stands to another one, seen from itself. */
export interface ItemRelation {
  kind: 'blocks' | 'blocked' | 'related' | 'duplicates' | 'duplicated'
  issue: WorkItem
}

/** What people choose when they link two items; `duplicate` also unlinks one, whichever of them came first. */
export const RELATION_CHOICES = ['related', 'blocks', 'blocked', 'duplicate'] as const
export type RelationChoice = (typeof RELATION_CHOICES)[number]

export interface WorkComment {
  id: string
  authorId: string
  /** to show when the author is no longer among the company's people */
  authorName: string
  /** plain text; line breaks are kept */
  body: string
  at: string
  edited: boolean
  mine: boolean
  files: StoredFile[]
  reactions: CommentReactions
}

/** Who reacted, by emoji. */
export type CommentReactions = Record<string, string[]>

/** One line of history. */
export interface WorkActivity {
  at: string
  who: string
  what: string
}

/** What a change of one or more items sets; whatever it doesn't name stays. */
export interface ItemChanges {
  title?: string | undefined
  teamId?: string | undefined
  stateId?: string | undefined
  /** in place of a status: the first one of this category in each item's team */
  cat?: StateCategory | undefined
  priority?: Priority | undefined
  assigneeId?: string | undefined
  labelIds?: string[] | undefined
  due?: string | undefined
  projectId?: string | undefined
  milestoneId?: string | undefined
  parentId?: string | undefined
  repeat?: Repeat | undefined
  links?: WebLink[] | undefined
  /** ids of stored files */
  files?: string[] | undefined
  doc?: RichDoc | undefined
  archived?: boolean | undefined
  sort?: number | undefined
}

/** Without an id it makes a new item. */
export interface ItemSave extends ItemChanges {
  id?: string | undefined
  /** the chat message that a new one comes of: its files come along */
  message?: number | undefined
  /** lists as they were on the sender's screen: what others put in or took out since then stays so */
  seen?: Pick<ItemChanges, 'labelIds' | 'links' | 'files'> | undefined
}
