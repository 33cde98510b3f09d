/*
 * Gathers one item with its description, files, steps, parent, links, comments and activity into a
 * single answer. needItem comes first and settles whether the caller may open the item at all.
 * Other items that hang on it are read through call.seen, so each of them is held to the caller's
 * own sight.
 */
import type { CommentReactions, ItemDetail, ItemRelation, WorkComment } from '../../../model/projects/item'
import type { ReadCall } from '../../kernel/call'
import { storedFiles } from '../../kernel/files/sent-files'
import { everyone } from '../../people'
import { sightOf } from '../sight'
import { activityOf } from './activity'
import { Comments } from './comments'
import { mayDelete } from './delete-item'
import { Descriptions, Items, Relations } from './items'
import { itemRow, itemRows, keyOf } from './rows'
import { needItem } from './seen-item'

export function itemDetail(call: ReadCall, idOrKey: string): ItemDetail {
  const item = needItem(call, idOrKey)
  const sight = sightOf(call)
  const seen = call.seen(Items)
  const steps = seen.find({ parentId: item.id, archived: false })
  // A parent that the caller can't see comes out as undefined, just like no parent.
  const parent = item.parentId ? seen.get(item.parentId) : undefined
  return {
    ...itemRow(call, item),
    doc: call.records(Descriptions).get(item.id)?.doc,
    body: '',
    files: storedFiles(call, item.files),
    subIssues: itemRows(call, steps),
    parent: parent && { id: parent.id, key: keyOf(call, parent), title: parent.title },
    relations: relationsOf(call, item.id),
    comments: commentsOn(call, item.id),
    activity: activityOf(call, item),
    canDelete: mayDelete(call, item, sight),
  }
}

/** Each link as this item has it; those to items that the caller can't open stay out. */
function relationsOf(call: ReadCall, id: string): ItemRelation[] {
  const seen = call.seen(Items)
  const relations = call.records(Relations)
  // A link is stored once, so both of its ends are searched. If A blocks B, A's detail says
  // "blocks" with B, and B's says "blocked" with A.
  const ends = [
    ...relations.find({ from: id }).map(({ to, kind }) => ({ other: to, kind: AS_FIRST[kind] })),
    ...relations.find({ to: id }).map(({ from, kind }) => ({ other: from, kind: AS_SECOND[kind] })),
  ]
  return ends.flatMap(({ other, kind }) => {
    const item = seen.get(other)
    return item ? { kind, issue: itemRow(call, item) } : []
  })
}

const AS_FIRST = { blocks: 'blocks', related: 'related', duplicate: 'duplicates' } as const
const AS_SECOND = { blocks: 'blocked', related: 'related', duplicate: 'duplicated' } as const

function commentsOn(call: ReadCall, item: string): WorkComment[] {
  // An author without a name here still gets a label, so the comment stays in the list.
  const { nameOf } = everyone(call)
  return call
    .records(Comments)
    .find({ item }, { by: 'at' })
    .map(({ id, author, body, at, edited, files, reactions }) => ({
      id,
      authorId: author,
      authorName: nameOf(author) || 'Somebody who left',
      body,
      at,
      edited,
      mine: author === call.me.id,
      files: storedFiles(call, files),
      reactions: reactions as CommentReactions,
    }))
}
