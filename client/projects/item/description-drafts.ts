import { flushSync } from 'react-dom'
import type { ItemDetail } from '../../../model/projects/item'
import { isSameText, mergeRichDocs } from '../../../model/rich/merge-rich-docs'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { textToRichDoc } from '../../../model/rich/rich-doc-text'
import { onIdentityChange } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { getNetState, onNetState } from '../../core/net-state'
import { clearReadCache } from '../../core/read-cache'
import { rpc } from '../../core/rpc'
import { pending } from '../../ui/pending-changes'
import { toastFailed } from '../../ui/toast-failed'

const SAVE_AFTER = 3000
/** In bytes. Of a page that closes, browsers send no more than 64 KB. */
const SENT_WHILE_CLOSING = 60_000

interface Draft {
  id: string
  doc: RichDoc
  /** the saved text that it was written from */
  was: RichDoc
  /** on their way since then; without an answer, they may have arrived */
  sent: RichDoc[]
  hasFailed: boolean
  saving?: Promise<boolean> | undefined
  timer?: ReturnType<typeof setTimeout>
  /** reads the page again that shows it */
  reload(): Promise<void>
  sendAtOnce(): Promise<unknown>
}

/** Descriptions that aren't saved yet, by item. They outlive the page they were written on. */
const drafts = new Map<string, Draft>()
const changes = listeners()

export const onDescriptionDrafts = changes.add
export const descriptionDraft = (id: string) => drafts.get(id)?.doc

export const descriptionOf = ({ doc, body }: Pick<ItemDetail, 'doc' | 'body'>): RichDoc =>
  doc ?? textToRichDoc(body ?? '')

/** Keeps what is written, and saves it a moment later. */
export function writeDescription(id: string, doc: RichDoc, was: RichDoc, reload: Draft['reload']) {
  const draft = drafts.get(id) ?? begin(id, doc, was)
  Object.assign(draft, { doc, reload })
  changes.tell()
  clearTimeout(draft.timer)
  draft.timer = setTimeout(saveInTurn, SAVE_AFTER, id)
}

/** Whoever goes on writing meanwhile has the next turn when they pause. */
async function saveInTurn(id: string) {
  await drafts.get(id)?.saving
  const draft = drafts.get(id)
  if (draft) draft.saving ??= save(draft)
}

/** Saves all that isn't saved yet; false when that failed. */
export async function saveDescription(id: string): Promise<boolean> {
  const draft = drafts.get(id)
  if (!draft) return true
  clearTimeout(draft.timer)
  draft.saving ??= save(draft)
  return (await draft.saving) && saveDescription(id)
}

export function dropDescription(id: string) {
  const draft = drafts.get(id)
  if (!draft) return
  clearTimeout(draft.timer)
  pending.delete(draft.sendAtOnce)
  drafts.delete(id)
  if (!drafts.size) removeEventListener('beforeunload', askBeforeClosing)
  changes.tell()
}

function begin(id: string, doc: RichDoc, was: RichDoc) {
  const draft: Draft = {
    id,
    doc,
    was,
    sent: [],
    hasFailed: false,
    reload: async () => {},
    sendAtOnce: () => send(draft).catch(() => {}),
  }
  if (!drafts.size) addEventListener('beforeunload', askBeforeClosing)
  drafts.set(id, draft)
  pending.add(draft.sendAtOnce)
  return draft
}

async function save(draft: Draft) {
  try {
    if (!isSameText(draft.doc, draft.was)) {
      await takeInOthers(draft)
      await send(draft)
      draft.hasFailed = false
      await draft.reload()
    }
    if (isSameText(draft.doc, draft.was)) dropDescription(draft.id)
    return true
  } catch (error) {
    // the next change, Done, or the line coming back tries again with all of it
    draft.hasFailed = true
    toastFailed("The description didn't save", error)
    return false
  } finally {
    draft.saving = undefined
  }
}

async function send(draft: Draft) {
  const { id, doc } = draft
  draft.sent.push(doc)
  await rpc('projects.issue.save', { id, doc })
  Object.assign(draft, { was: doc, sent: [] })
}

/** What somebody else saved meanwhile stays, and shows before the next key is typed. */
async function takeInOthers(draft: Draft) {
  clearReadCache()
  const theirs = descriptionOf(await rpc('projects.issue', draft.id))
  if ([draft.was, ...draft.sent].some(own => isSameText(own, theirs))) return
  draft.doc = mergeRichDocs(draft.was, draft.doc, theirs)
  draft.was = theirs
  flushSync(changes.tell)
}

function askBeforeClosing(event: BeforeUnloadEvent) {
  for (const { id, doc, hasFailed } of drafts.values()) {
    if (!hasFailed && new Blob([JSON.stringify(doc)]).size < SENT_WHILE_CLOSING) continue
    event.preventDefault()
    void saveDescription(id)
  }
}

onNetState(() => {
  const { offline, trouble } = getNetState()
  if (offline || trouble) return
  for (const { id, hasFailed } of drafts.values()) if (hasFailed) void saveDescription(id)
})

onIdentityChange(() => {
  for (const id of drafts.keys()) dropDescription(id)
})
