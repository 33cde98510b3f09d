import { getViewAs, onIdentityChange } from '../../core/identity'
import { personalTabStorage } from '../../core/personal-storage'

/** What stands in a composer and isn't sent. */
export interface Draft {
  text: string
  /** who was picked behind an @, by id, and the name that was written for them */
  mentions: Record<string, string>
  /** the assistant wrote it */
  vexo?: boolean
}

const PAUSE = 400
const EMPTY: Draft = { text: '', mentions: {} }

const drafts = new Map<string, Draft>()
const unstored = new Map<string, ReturnType<typeof setTimeout>>()

/** By the composer it stands in: `chat:` and a conversation, or `thread:` and the message that began it. */
export const readDraft = (target: string) =>
  drafts.get(target) ?? personalTabStorage.get<Draft>(keyOf(target)) ?? EMPTY

/** A burst of typing is stored once, unless it's `now`. */
export function writeDraft(target: string, draft: Draft = EMPTY, now = false) {
  drafts.set(target, draft)
  clearTimeout(unstored.get(target))
  if (now) store(target)
  else unstored.set(target, setTimeout(store, PAUSE, target))
}

function store(target: string) {
  clearTimeout(unstored.get(target))
  unstored.delete(target)
  const draft = drafts.get(target)
  personalTabStorage.set(keyOf(target), draft?.text ? draft : undefined)
}

const keyOf = (target: string) => `vkx-chat-draft:${target}`

const storeAll = () => {
  for (const target of [...unstored.keys()]) store(target)
}
addEventListener('pagehide', storeAll)
document.addEventListener('visibilitychange', () => document.hidden && storeAll())

onIdentityChange(signedOut => {
  // an owner's own drafts wait for them while they look at the app as somebody else
  if (!signedOut && !getViewAs()) storeAll()
  for (const timer of unstored.values()) clearTimeout(timer)
  unstored.clear()
  drafts.clear()
})
