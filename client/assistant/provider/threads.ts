import type {
  StoredConfirm,
  StoredMessage,
  VexoConfirm,
  VexoMessage,
  VexoThread,
} from '../../../model/assistant/conversation'
import { rpc } from '../../core/rpc'
import type { BootKeeper } from './keep-boot'
import { NEW_CONVERSATION, type VexoStore } from './vexo-store'

/** The conversations that are kept, one of them open. None gives way to another while a run goes on in it. */
export function threads({ now, change }: VexoStore, { refreshBoot }: BootKeeper) {
  let latest = 0

  function newChat() {
    if (now().running) return
    latest++
    change(NEW_CONVERSATION)
  }

  async function loadThread(id: string) {
    const { running, msgs } = now()
    if (running) return
    const reading = ++latest
    const thread = await rpc('vexo.thread', id)
    // somebody may have turned to another meanwhile, or asked something in this one
    if (reading === latest && now().msgs === msgs) change(shownThread(thread))
  }

  async function removeThread(id: string) {
    await rpc('vexo.thread.delete', id)
    if (now().thread === id) newChat()
    void refreshBoot()
  }

  return { newChat, loadThread, removeThread }
}

/** Shows what came of a yes or no whose answer got lost, as soon as the line is back; whether they are all decided. */
export async function refreshCards({ now, change }: VexoStore, ids: string[]) {
  const { thread } = now()
  // a failure leaves them to be answered again, which does nothing twice
  const kept = await rpc('vexo.thread', thread).catch(() => undefined)
  if (!kept || now().thread !== thread || now().running) return false
  const confirms = { ...now().confirms, ...shownConfirms(kept) }
  change({ confirms })
  return ids.every(id => confirms[id]?.state !== 'waiting')
}

function shownThread(thread: VexoThread) {
  const { id, title, messages } = thread
  return { thread: id, title, confirms: shownConfirms(thread), msgs: messages.flatMap(shownMessage) }
}

const shownConfirms = ({ confirms }: VexoThread) =>
  Object.fromEntries(confirms.map(confirm => [confirm.id, shownConfirm(confirm)]))

function shownConfirm({ summary, view, result, ...confirm }: StoredConfirm): VexoConfirm {
  return {
    ...confirm,
    group: confirm.group ?? '',
    title: confirm.title || confirm.action,
    why: summary,
    kind: 'danger',
    args: view ?? [],
    // the run that did it is over, and nobody told how it ended
    state: confirm.state === 'running' ? 'failed' : confirm.state,
    error: result,
  }
}

function shownMessage({ id, ...message }: StoredMessage): VexoMessage[] {
  if (message.who === 'vexo')
    return [{ ...message.body, who: 'vexo', id: String(id), done: true, started: 0, phase: 'done' }]
  const { text, page, att } = message.body
  return text ? [{ who: 'person', id: String(id), text, page: page?.label ?? '', att }] : []
}
