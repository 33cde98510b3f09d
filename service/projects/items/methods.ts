/*
 * Declares, for each method on work items, who may call it, which arguments it takes and which
 * function does the work. The schemas above the table bound what reaches those functions, which
 * get the arguments by position: the order in `takes` must match their parameters. Where an entry
 * has a `prepare` step, it works on the same arguments before `run`; the upload's `run` reads only
 * its result, from `call.prepared`.
 */
import { z } from 'zod'
import { RELATION_CHOICES } from '../../../model/projects/item'
import type { ProjectMethods } from '../../../model/projects/methods'
import { PRIORITIES, REPEATS, STATE_CATEGORIES } from '../../../model/projects/work'
import { as, DAY, flag, id, listOf, optional, RICH_DOC, text } from '../../kernel/arguments'
import { checkPictures } from '../../kernel/files/check-pictures'
import { type ReceivedFile, receiveFile } from '../../kernel/files/receive-file'
import { keepUpload } from '../../kernel/files/sent-files'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { changeItems, saveItem } from './change-items'
import { deleteItem } from './delete-item'
import { followItem } from './follow'
import { itemDetail } from './item-detail'
import { listItems } from './list-items'
import { relateItems } from './relate'
import { commentOn, deleteComment, editComment, react } from './talk'

type ItemMethods = Pick<
  ProjectMethods,
  | 'projects.issues'
  | 'projects.issue'
  | `projects.issue.${'save' | 'bulk' | 'delete' | 'watch' | 'relate'}`
  | 'projects.upload'
  | 'projects.comment'
  | `projects.comment.${'edit' | 'delete' | 'react'}`
>

/**
 * The empty string passes too: in `assigneeId` it means nobody.
 */
const ID = z.string().max(80)
/**
 * Counted back from today: 0 still lists what was finished today, 7 also the seven days before.
 */
const DAYS = z.number().int().min(0).max(3650)
const CURSOR = z.string().max(200).nullish()
/**
 * The order matters: a union takes the first shape that fits, and an object drops keys it doesn't
 * name. Were the last shape tried first, { doneDays: 7, since: '12' } would lose its `since`, and
 * listItems, which chooses by the keys present, would answer with a page instead of the changes.
 */
const ASKED = z.union([
  z.object({ ids: z.array(ID).max(50) }),
  z.object({ of: ID }),
  z.object({ dueBefore: DAY }),
  z.object({ project: ID, isDone: z.literal(true).optional() }),
  z.object({
    doneDays: DAYS,
    saying: z
      .array(z.array(z.string().min(1).max(100)).min(1).max(30))
      .min(1)
      .max(8),
  }),
  z.object({ doneDays: DAYS, since: z.string().regex(/^\d{1,15}(\.[\da-f]{12})?$/), cursor: CURSOR }),
  z.object({
    doneDays: DAYS,
    limit: z.number().int().min(1).max(1000).optional(),
    cursor: CURSOR,
  }),
])
/**
 * Trimming comes before the other checks, so a pasted address with spaces around it passes.
 * Schemes other than http and https are refused.
 */
const WEB_LINK = z.object({
  url: z
    .string()
    .trim()
    .max(2000)
    .regex(/^https?:\/\//i, 'Write a web address that begins with https://.'),
  title: z.string().trim().max(200),
})
/**
 * Every field may be left out, so one change can carry a single field. A title that is sent must
 * hold more than spaces, and '' as `due` stands for no date.
 */
const CHANGES = {
  title: z.string().trim().min(1, 'Write what is to be done.').max(300).optional(),
  teamId: ID.optional(),
  stateId: ID.optional(),
  cat: z.enum(STATE_CATEGORIES).optional(),
  priority: z.literal(PRIORITIES.map(({ value }) => value)).optional(),
  assigneeId: ID.optional(),
  labelIds: z.array(ID).max(50).optional(),
  due: DAY.or(z.literal('')).optional(),
  projectId: ID.optional(),
  milestoneId: ID.optional(),
  parentId: ID.optional(),
  repeat: z.enum(REPEATS).optional(),
  links: z.array(WEB_LINK).max(50).optional(),
  files: z.array(ID).max(100).optional(),
  doc: RICH_DOC.optional(),
  archived: z.boolean().optional(),
  sort: z.number().min(-1e12).max(1e12).optional(),
}
/**
 * The lists as the caller saw them before changing them, which joinLists compares with the wanted
 * ones. With a, b seen, a, d wanted and a, b, c stored by now, it gives a, c, d. The schemas are
 * those of CHANGES, so that links are trimmed alike and still compare as equal.
 */
const SEEN = z.object({ labelIds: CHANGES.labelIds, links: CHANGES.links, files: CHANGES.files })
const MESSAGE = z.int().positive().optional()
const COMMENT = 10_000
/**
 * Digits, # and * count as \p{Emoji} too, so the lookahead asks for a real pictograph or flag
 * letter: "7" alone is refused. The limit counts code points, as one emoji may be joined from
 * several; a family of four takes seven.
 */
const ONE_EMOJI =
  /^(?=.*[\p{Extended_Pictographic}\p{Regional_Indicator}])[\p{Emoji}\p{Emoji_Component}]{1,12}$/u

/** Guests too: each function lets them do what their own items allow. */
const everybody = { area: 'projects', role: 'guest' } as const
/**
 * relateItems checks for staff once more itself.
 */
const staff = { area: 'projects', role: 'member' } as const

export const itemMethods: MethodsOf<ItemMethods> = {
  'projects.issues': read({
    may: everybody,
    title: 'See work items',
    takes: [as('question', ASKED)],
    run: listItems,
  }),
  'projects.issue': read({
    may: everybody,
    title: 'Open a work item',
    takes: [id('item')],
    run: itemDetail,
  }),
  'projects.issue.save': change({
    may: everybody,
    title: 'Add or change a work item',
    takes: [as('item', z.object({ id: ID.optional(), message: MESSAGE, seen: SEEN.optional(), ...CHANGES }))],
    // `doc` is undefined where a save leaves the description out.
    prepare: (_, [{ doc }]) => checkPictures(doc),
    run: saveItem,
  }),
  'projects.issue.bulk': change({
    may: everybody,
    title: 'Change several work items',
    // a description with its pictures would be written as often as there are items
    takes: [
      listOf(id('items'), 2000),
      as('changes', z.object({ ...CHANGES, doc: z.undefined().optional() })),
    ],
    run: changeItems,
  }),
  'projects.issue.delete': danger({
    may: staff,
    title: 'Delete a work item',
    takes: [id('item')],
    run: deleteItem,
  }),
  'projects.issue.watch': change({
    may: everybody,
    title: 'Follow a work item',
    takes: [id('item'), flag('follow')],
    run: followItem,
  }),
  'projects.issue.relate': change({
    may: staff,
    title: 'Link two work items',
    takes: [id('item'), id('other item'), as('kind', z.enum(RELATION_CHOICES)), optional(flag('link'))],
    // Without the last argument the two are linked; false takes the link away.
    run: (call, item, other, kind, yes = true) => relateItems(call, item, other, kind, yes),
  }),
  'projects.upload': change({
    may: everybody,
    title: 'Send a file for work',
    takes: [as('content', z.string()), text('name', 300), text('type', 200)],
    // The content arrives as base64 text; what is made of it here is what `run` hands to
    // keepUpload.
    prepare: (call, [b64, name, mime]): Promise<ReceivedFile> => receiveFile(call, { b64, name, mime }),
    run: call => keepUpload(call, call.prepared),
  }),
  'projects.comment': change({
    may: everybody,
    title: 'Comment on a work item',
    takes: [id('item'), text('text', COMMENT), optional(listOf(id('files'), 20))],
    // A comment sent without files gets an empty list.
    run: (call, item, body, files = []) => commentOn(call, item, body, files),
  }),
  'projects.comment.edit': change({
    may: everybody,
    title: 'Change a comment',
    takes: [id('comment'), text('text', COMMENT)],
    run: editComment,
  }),
  'projects.comment.delete': change({
    may: everybody,
    title: 'Delete a comment',
    takes: [id('comment')],
    run: deleteComment,
  }),
  'projects.comment.react': change({
    may: everybody,
    title: 'React to a comment',
    takes: [id('comment'), as('emoji', z.string().regex(ONE_EMOJI, 'Choose an emoji.'))],
    run: react,
  }),
}
