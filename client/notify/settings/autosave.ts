import { pending } from '../../ui/pending-changes'

const GATHERING = 600

export type SaveStatus = 'saving' | 'saved' | 'failed'

/** Saves whole records as they change: what changes in a moment is one save, and the newest always wins. */
export function autosave<Value>(
  save: (value: Value) => Promise<void>,
  tell: (status: SaveStatus, error?: unknown) => void,
) {
  let unsaved: { value: Value } | undefined
  let running: Promise<void> | undefined
  let timer: ReturnType<typeof setTimeout>

  async function attempt(sent: { value: Value }) {
    tell('saving')
    try {
      await save(sent.value)
      tell(unsaved ? 'saving' : 'saved')
    } catch (error) {
      unsaved ??= sent
      pending.add(send)
      tell('failed', error)
    }
  }

  async function send() {
    clearTimeout(timer)
    pending.delete(send)
    const sent = unsaved
    if (!sent) return
    unsaved = undefined
    running = attempt(sent)
    await running
  }

  /** One after another, so that an older record never arrives last. */
  async function sendNext() {
    await running
    await send()
  }

  return {
    change(value: Value) {
      unsaved = { value }
      pending.add(send)
      clearTimeout(timer)
      timer = setTimeout(sendNext, GATHERING)
    },
    retry: sendNext,
    /** The last chance for what waits: later it would undo what somebody chose since. */
    async leave() {
      await sendNext()
      unsaved = undefined
      pending.delete(send)
    },
  }
}
