/*
 * Keeps the comments on work items: writing, changing, deleting and reacting. Each way in first
 * checks that the caller can see the item, and changing or deleting also that they wrote the
 * comment. A new or changed text then goes through one shared step, which brings named colleagues
 * in as followers and tells people. The item carries a count of its comments, which is renewed
 * after one is added or removed.
 */
import type { CommentReactions } from '../../../model/projects/item'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { dropFile } from '../../kernel/files/keep-file'
import { attachFiles } from '../../kernel/files/sent-files'
import { refuse, refuseUnseen } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { everyone } from '../../people'
import { isColleague } from '../colleague'
import { sightOf } from '../sight'
import { type Comment, Comments } from './comments'
import { setFollowers, withFollower } from './follow'
import { type Item, Items } from './items'
import { mentionedIn } from './mentions'
import { needItem } from './seen-item'
import { hearersOf, nameOf } from './tell'

export function commentOn(call: ChangeCall, idOrKey: string, body: string, files: string[]) {
  const item = needItem(call, idOrKey)
  if (!body && !files.length) refuse('Write something, or attach a file.')
  const comments = call.records(Comments)
  const at = call.now.toISOString()
  // Added without files first, as the files are attached under the id that the comment gets here.
  const comment = comments.add({
    item: item.id,
    author: call.me.id,
    body,
    files: [],
    at,
    edited: false,
    reactions: {},
  })
  if (files.length)
    comments.change(comment.id, { files: attachFiles(call, files, `${Comments.name}:${comment.id}`) })
  countComments(call, item.id)
  tellOfComment(call, item, body)
  return { id: comment.id }
}

/**
 * Who is named in it comes in: from then on they follow the item, and so can open it. Of a comment that was changed, only
 * those hear who weren't named `before`.
 */
function tellOfComment(call: ChangeCall, item: Rec<Item>, body: string, before?: string) {
  // An empty text before is still a change: only a missing `before` means a new comment.
  const isNew = before === undefined
  const known = isNew ? [] : othersNamedIn(call, before)
  // If the old text named Rafi and the new one names Rafi and Lipi, only Lipi is left here.
  const named = othersNamedIn(call, body).filter(id => !known.includes(id))
  const { byId } = everyone(call)
  // Guests are never brought in by being named, and a guest who writes brings in nobody.
  const comingIn = sightOf(call).isStaff ? named.filter(id => byId.get(id)?.role !== 'guest') : []
  // Whoever writes a new comment follows the item too; an edit adds only those newly named.
  setFollowers(
    call,
    item.id,
    [...(isNew ? [call.me.id] : []), ...comingIn].reduce(withFollower, item.watchers),
  )
  // Read again after the followers were set: `item` still holds the old watchers, and those just
  // named would be missed.
  const now = call.records(Items).need(item.id)
  const hearers = new Set([...hearersOf(call, now), item.assigneeId].filter(Boolean))
  const text = body.length > 200 ? `${body.slice(0, 200)}…` : body
  const link = `projects.issue?id=${item.id}`
  // Being named isn't enough to hear of it: a guest who is named hears only if the item is theirs.
  const called = named.filter(id => hearers.has(id))
  notify(call, {
    to: called,
    kind: 'mention',
    event: 'work.mentioned',
    text: `${call.me.name} mentioned you on ${nameOf(call, item)}: ${text}`,
    link,
  })
  if (!isNew) return
  // Whoever got the mention doesn't get a second notice for the same comment.
  notify(call, {
    to: [...hearers].filter(id => !called.includes(id)),
    kind: 'projects',
    event: 'work.commented',
    text: `${call.me.name} commented on ${nameOf(call, item)}${text && `: ${text}`}`,
    link,
  })
}

function othersNamedIn(call: ReadCall, body: string) {
  const { list, nameOf } = everyone(call)
  // also those who left: somebody whose name begins theirs isn't meant
  const named = mentionedIn(
    body,
    list.map(({ id }) => ({ id, name: nameOf(id) })),
  )
  return named.filter(id => id !== call.me.id && isColleague(call, id))
}

export function editComment(call: ChangeCall, id: string, body: string) {
  const { item, body: before, files } = ownComment(call, id)
  if (!body && !files.length) refuse('Write something, or delete the comment.')
  // An unchanged text neither gets marked as edited nor tells anybody.
  if (body === before) return
  call.records(Comments).change(id, { body, edited: true })
  tellOfComment(call, call.records(Items).need(item), body, before)
}

export function deleteComment(call: ChangeCall, id: string) {
  const { item, files } = ownComment(call, id)
  for (const file of files) dropFile(call, file)
  // Removed before the count, or the item would still count it.
  call.records(Comments).remove(id)
  countComments(call, item)
}

/**
 * The same call sets and takes back a reaction. With 👍 from Rafi alone, Rafi's second call leaves
 * no people, so the emoji itself goes.
 */
export function react(call: ChangeCall, id: string, emoji: string): { reactions: CommentReactions } {
  const { reactions } = seenComment(call, id)
  const { id: me } = call.me
  const before = reactions[emoji] ?? []
  const people = before.includes(me) ? before.filter(id => id !== me) : [...before, me]
  const { [emoji]: _changed, ...others } = reactions
  const after = people.length ? { ...reactions, [emoji]: people } : others
  // Only different emojis count: at thirty, a thirty-first is refused, but people can still join
  // one that is there.
  if (Object.keys(after).length > MOST_EMOJIS) refuse('This comment has enough different reactions.')
  call.records(Comments).change(id, { reactions: after })
  return { reactions: after }
}

const MOST_EMOJIS = 30

/**
 * A comment that doesn't exist and one on an item the caller can't see get the same refusal.
 */
function seenComment(call: ReadCall, id: string): Rec<Comment> {
  const comment = call.records(Comments).get(id)
  return comment && call.seen(Items).get(comment.item) ? comment : refuseUnseen()
}

function ownComment(call: ReadCall, id: string) {
  const comment = seenComment(call, id)
  return comment.author === call.me.id
    ? comment
    : refuse('Only who wrote a comment can change it.', 'forbidden')
}

/**
 * Counted afresh from the records instead of adding or subtracting one, so the number can't drift.
 */
function countComments(call: ChangeCall, item: string) {
  call.records(Items).change(item, { comments: call.records(Comments).count({ item }) })
}
