/*
 * Sends what a person asks, answers or decides as one streamed run, and folds the events that come
 * back into the last message of the store. All three ways in end in `run`, which checks consent,
 * adds the messages, reads the stream and then settles what is left. The abort controller it holds
 * until the stream ends is what keeps a second run out. Where a run brought nothing, the text or
 * the questions are put back.
 */
import type { PersonMessage, VexoReply, VexoTask } from '../../../model/assistant/conversation'
import { foldConfirms, foldEvent, newReply } from '../../../model/assistant/fold-event'
import type { VexoPage } from '../../../model/assistant/page'
import type { VexoRunEvent, VexoRunRequest } from '../../../model/assistant/streams'
import { raise } from '../../core/app-events'
import { getToken } from '../../core/identity'
import { listeners } from '../../core/listeners'
import { streamPost } from '../../core/stream-post'
import type { AskOptions, VexoLiveEvent } from '../../core/vexo'
import { captureScreen } from './capture-screen'
import { type ConsentGate, isConsentGiven } from './consent-gate'
import type { BootKeeper } from './keep-boot'
import type { Panel } from './panel'
import { refreshCards } from './threads'
import { NEW_CONVERSATION, type VexoStore } from './vexo-store'

/** What sets the assistant to work. */
interface Start {
  body: Pick<VexoRunRequest, 'text' | 'task' | 'confirm' | 'answer'>
  /** what the person said, as the conversation shows it */
  said?: string
  /** shows what they decided at once, or as undecided again where nobody heard it */
  markDecided?(isDecided: boolean): void
}

const RECOMMENDED = 'Your recommendation'
const UNTIL_PANEL = 60

/** Everything that sets the assistant to work. One run goes on at a time; what comes meanwhile is left out. */
export function runs(
  store: VexoStore,
  panel: Panel,
  gate: ConsentGate,
  { refreshBoot }: BootKeeper,
  pageNow: () => VexoPage,
) {
  const { now, change } = store
  const live = listeners<[VexoLiveEvent]>()
  let current: AbortController | undefined

  async function run(start: Start) {
    if (current) return
    const again = () => void run(start)
    const askFirst = () => gate.askConsent({ whenGiven: again, question: start.said, task: start.body.task })
    // Nothing is marked or shown yet, so the same start can run whole once consent is given.
    if (!isConsentGiven(now().boot)) return askFirst()

    const abort = new AbortController()
    // Set with no await before it, so a second press finds this run and is left out.
    current = abort
    start.markDecided?.(true)
    // Its length is where this run's own messages begin: after 4 messages the question is at index
    // 4 and the reply at 5, and cutting back to 4 removes both.
    const before = now().msgs
    const began = Date.now()
    change({ running: true, msgs: [...before, ...questionOf(start, pageNow()), startReply(began)] })

    let isHeard = false
    let isRefused = false
    await streamPost(
      '/vexo/run',
      requestOf(start, now().thread, pageNow()),
      event => {
        // A stream of nothing but errors counts as unheard, and the decision is then shown as open
        // again.
        isHeard ||= event.t !== 'error'
        isRefused ||= event.t === 'error' && event.code === 'consent'
        hear(event)
      },
      abort.signal,
    )

    // Let go before the rest, since `run` turns away whatever starts while this is set.
    current = undefined
    if (!isHeard) start.markDecided?.(false)
    // A duration the events brought is kept; otherwise it is measured here.
    const reply = changeReply(reply => ({ ...reply, done: true, ms: reply.ms ?? Date.now() - began }))
    // Counted only while the panel is closed: two waiting cards and a question make 3.
    change({ running: false, ...(!now().open && { unseen: waitingIn(reply) }) })
    if (!isHeard && !isRefused && start.body.answer) askAgain(before.length, reply.error)
    else if (!isRefused && isEmpty(reply)) giveBack(start.body)
    if (reply.error && start.body.confirm) void showDecided(reply, start.body.confirm.ids)
    live.tell({ t: 'end' })
    // Both messages go, as the repeated start adds them anew and they would stand there twice.
    if (isRefused && isEmpty(reply)) {
      change({ msgs: now().msgs.slice(0, before.length) })
      askFirst()
    }
    // whoever signed out meanwhile has none
    if (getToken()) void refreshBoot()
  }

  /** Nobody should have to type again what the line has lost, or what they stopped to put differently. */
  function giveBack({ text = '', task }: Start['body']) {
    // A draft typed meanwhile wins over the old text, and so does a task attached meanwhile. An
    // answer or a decision has no text, so nothing comes back for it here.
    const { draft, attached } = now()
    if (text && !draft) change({ draft: text, attached: attached ?? task })
  }

  /** Questions whose answers got lost stand there again, with what they were lost to. */
  function askAgain(count: number, error?: string) {
    // Drops the answer and its reply, and moves the error onto the message that asked, which must
    // be the last one before them.
    const msgs = now().msgs.slice(0, count)
    change({ msgs: msgs.with(-1, { ...(msgs.at(-1) as VexoReply), error }) })
  }

  /** Once the cards tell what came of it, a lost line that said nothing else is no news. */
  async function showDecided(lost: VexoReply, ids: string[]) {
    // Taken out by id, as other messages may have followed during the wait.
    if ((await refreshCards(store, ids)) && isEmpty(lost))
      change({ msgs: now().msgs.filter(({ id }) => id !== lost.id) })
  }

  /** What it would like to hear from them. */
  const waitingIn = ({ confirms, ask }: VexoReply) =>
    confirms.filter(id => now().confirms[id]?.state === 'waiting').length + (ask ? 1 : 0)

  function hear(event: VexoRunEvent) {
    if (event.t === 'thread') return change({ thread: event.id, title: event.title })
    changeReply(reply => foldEvent(reply, event))
    if (event.t === 'confirm' || event.t === 'confirmed')
      change({ confirms: foldConfirms(now().confirms, event) })
    // The gate learns the new state while the stream is read, before `run` asks for consent at its
    // end.
    if (event.t === 'error' && event.consent) gate.takeConsent(event.consent)
    if (event.t === 'act' || event.t === 'acted' || event.t === 'refresh') live.tell(event)
  }

  /** While a run goes on, its reply is the last message. */
  function changeReply(next: (reply: VexoReply) => VexoReply) {
    // Holds because conversations are not switched while `running` is set, and no other run can
    // add messages.
    const { msgs } = now()
    const reply = next(msgs.at(-1) as VexoReply)
    change({ msgs: msgs.with(-1, reply) })
    return reply
  }

  function ask(question: string, { open = true, fresh = false, task }: AskOptions = {}) {
    const text = question.trim()
    // Leaves before the draft is cleared, so a question sent during a run is not lost from the
    // box.
    if (!text || current) return
    if (open) {
      panel.setOpen(true)
      panel.toMessageBox()
    }
    // Must come before `run`, which reads the messages and the thread from the store.
    change({ draft: '', ...(fresh && NEW_CONVERSATION) })
    void run({ body: { text, ...(task && { task }) }, said: text })
  }

  const handover = (task: VexoTask) => ask(`Help me get this done: ${task.title}`, { fresh: true, task })

  function attach(task: VexoTask) {
    change({ attached: { ...task, about: true } })
    panel.setOpen(true)
    // The panel was opened just now, so the focus waits 60 ms for it. Unlike `toMessageBox`, this
    // brings up the keyboard on a phone too.
    setTimeout(() => raise('vkx:vexo-focus'), UNTIL_PANEL)
  }

  function answer(ids: string[], yes: boolean) {
    if (!ids.length || current) return
    panel.toMessageBox()
    const markDecided = (isDecided: boolean) => {
      // Ids without a card in the store are passed over.
      const marked = ids.flatMap(id => now().confirms[id] ?? [])
      const state = isDecided ? 'declined' : 'waiting'
      change({
        confirms: { ...now().confirms, ...Object.fromEntries(marked.map(it => [it.id, { ...it, state }])) },
      })
    }
    // Only a no is marked ahead; what becomes of a yes is left to the events.
    void run({ body: { confirm: { ids, yes } }, ...(!yes && { markDecided }) })
  }

  function reply(id: string, answers: string[]) {
    if (current) return
    panel.toMessageBox()
    const markDecided = (isDecided: boolean) =>
      change({
        msgs: now().msgs.map(message =>
          message.who === 'vexo' && message.ask?.id === id
            ? {
                ...message,
                error: undefined,
                ask: { ...message.ask, answered: isDecided ? answered(message.ask) : undefined },
              }
            : message,
        ),
      })
    // Blank answers are shown as the recommendation but sent blank: 'Tea' and '' read 'Tea · Your
    // recommendation', while the request carries the empty text.
    const answered = ({ questions }: NonNullable<VexoReply['ask']>) =>
      questions.map(({ question }, index) => ({ question, answer: answers[index] || RECOMMENDED }))

    void run({
      body: { answer: { id, answers: answers.map(answer => ({ answer })) } },
      said: answers.map(answer => answer || RECOMMENDED).join(' · '),
      markDecided,
    })
  }

  return { ask, handover, attach, answer, reply, stop: () => current?.abort(), onLive: live.add }
}

function requestOf({ body }: Start, thread: string, page: VexoPage): VexoRunRequest {
  // A conversation without an id goes without the field. A decision on a card is sent without a
  // picture of the screen.
  return {
    ...body,
    ...(thread && { thread }),
    page: body.confirm ? page : { ...page, screen: captureScreen() },
  }
}

/** A yes or no on a card says enough by itself. */
function questionOf({ said, body }: Start, { label }: VexoPage): PersonMessage[] {
  if (said === undefined) return []
  return [{ who: 'person', id: newId(), text: said, page: label, ...(body.task && { att: body.task.title }) }]
}

const startReply = (started: number) => newReply(newId(), started)

/**
 * An error does not count as content, so a reply that only failed is empty and its question is
 * given back.
 */
const isEmpty = ({ text, steps, acts, confirms, ask }: VexoReply) =>
  !text && !steps.length && !acts.length && !confirms.length && !ask

/**
 * Up to 8 characters from 0-9 and a-z, as the first two, '0.', are cut off: 0.5 is '0.i' and gives
 * 'i'.
 */
const newId = () => Math.random().toString(36).slice(2, 10)
