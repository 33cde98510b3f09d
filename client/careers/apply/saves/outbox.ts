import { readB64 } from '../../../core/files'
import { listeners } from '../../../core/listeners'
import { isUnanswered, RpcError, withIdem } from '../../../core/rpc'
import { uuid } from '../../../core/uuid'
import { candApi, siteErrorText } from '../../cand-api'
import { candToken } from '../../cand-token'
import { forgetFile, keepFile, keepSlice, keptFiles } from './kept-files'
import { forgetTyped, keepTyped, keptTyped } from './kept-typed'
import { type FileSave, isOnItsWay, type Save, type Saves, sizeOf, type TypedSave } from './save'

const opened = new Map<string, Outbox>()

/** The one way by which answers leave for an application, also while another page of the site is open. */
export function outboxOf(application: string) {
  const outbox = opened.get(application) ?? openOutbox(application)
  opened.set(application, outbox)
  return outbox
}

export type Outbox = ReturnType<typeof openOutbox>

/** Files go in parts of so many bytes: what is typed meanwhile goes before the next one. */
const PART = 98_304
const FIRST_TRY_AGAIN = 1500
const LONGEST_WAIT = 15_000
const MOST_TRIES = 3
/** Refused for good: to send it again can't help. */
const FINAL = ['time', 'left', 'tries', 'finished', 'sent', 'closed', 'notfound']
/** The service will take it later. */
const PASSING = ['wait', 'rate', 'stale']

export function openOutbox(application: string) {
  let state = {
    saves: Object.fromEntries(keptTyped(application).map(save => [save.question, asNew(save)])) as Saves,
    /** the service no longer knows them: everything stays here until they have signed in */
    isSignedOut: false,
  }
  /** still being typed */
  const held = new Set<string>()
  let pause: ReturnType<typeof setTimeout> | undefined
  let isSending = false
  let wake = () => {}
  /** between the service's clock and the device's */
  let offset = 0
  const changes = listeners()

  const change = (next: Partial<typeof state>) => {
    state = { ...state, ...next }
    changes.tell()
  }
  const put = (save: Save) => {
    const before = state.saves[save.question]
    if (before?.kind === 'file' && !(save.kind === 'file' && save.id === before.id)) forgetFile(before.id)
    change({ saves: { ...state.saves, [save.question]: save } })
  }
  const madeNow = () => ({ state: 'waiting', error: '', fails: 0, at: Date.now() + offset }) as const

  /** Sends what waits, one call after another; newer answers take the place of older ones that haven't left. */
  async function send() {
    if (isSending) return
    isSending = true
    for (let call = nextCall(); call && !state.isSignedOut; call = nextCall()) {
      const wait = await call()
      if (wait) await rest(wait)
    }
    isSending = false
  }

  const rest = (ms: number) =>
    new Promise<void>(resolve => {
      const timer = setTimeout(resolve, ms)
      wake = () => {
        clearTimeout(timer)
        resolve()
      }
    })

  function nextCall() {
    const waiting = Object.values(state.saves).filter(save => isOnItsWay(save) && !held.has(save.question))
    const typed = waiting.filter(save => save.kind !== 'file')
    const values = typed.filter(({ kind }) => kind === 'value')
    if (values.length) return () => attempt(values, () => sendValues(values))
    const [answer] = typed
    if (answer) return () => attempt([answer], () => sendAnswer(answer))
    const file = waiting.filter(save => save.kind === 'file').find(hasNextPart)
    return file && (() => attempt([file], () => sendNextOf(file)))
  }

  async function sendValues(values: TypedSave[]) {
    const all = Object.fromEntries(values.map(({ question, value }) => [question, value]))
    await candApi.saveForm(application, all as Record<string, string | string[]>)
    return SAVED
  }

  async function sendAnswer({ question, value, seconds, at }: TypedSave) {
    await candApi.answer(application, question, value as never, seconds, at)
    return SAVED
  }

  async function sendNextOf(file: FileSave) {
    const { question, upload, type, name, seconds, at, id } = file
    const content = new Blob(file.slices)
    if (upload.sent < content.size) {
      const sent = Math.min(upload.sent + PART, content.size)
      const b64 = await readB64(content.slice(upload.sent, sent))
      const part = await candApi.part(application, question, { id: upload.id, b64, at })
      return { upload: { id: part.id, sent }, error: '', fails: 0 }
    }
    // sent again after its answer got lost, it is the same recording, and costs no try
    const { answers, files } = await withIdem(id, () =>
      candApi.upload(application, question, `part:${upload.id}`, type, name, { seconds }),
    )
    return { ...SAVED, stored: { file: files[question], answer: answers[question] } }
  }

  /** Answers how long to wait before the next call. */
  async function attempt(sent: Save[], call: () => Promise<Partial<FileSave>>) {
    try {
      const done = await call()
      for (const save of sent) update(save, done)
      return 0
    } catch (error) {
      const code = error instanceof RpcError ? error.code : ''
      if (code === 'auth') {
        candToken.set('')
        change({ isSignedOut: true })
        return 0
      }
      const fails = Math.max(...sent.map(save => save.fails)) + 1
      const isPassing = isUnanswered(error) || PASSING.includes(code)
      const isRefused = FINAL.includes(code) || (!isPassing && fails >= MOST_TRIES)
      for (const save of sent)
        update(save, {
          ...{ state: isRefused ? 'refused' : 'waiting', error: siteErrorText(error), fails },
          // what the service had of it is gone there
          ...(code === 'upload' && { upload: { id: '', sent: 0 } }),
        })
      if (FINAL.includes(code)) sent.forEach(forget)
      return isRefused ? 0 : Math.min(fails * FIRST_TRY_AGAIN, LONGEST_WAIT)
    }
  }

  /** What was typed or recorded since then stands, and goes next. */
  function update(sent: Save, done: Partial<FileSave>) {
    const save = state.saves[sent.question]
    const isSame = save === sent || (save?.kind === 'file' && sent.kind === 'file' && save.id === sent.id)
    if (!save || !isSame) return
    const next = { ...save, ...done } as Save
    put(next)
    if (next.state === 'saved') forget(next)
    else if (next.kind === 'file') keepFile(application, next)
  }

  const forget = (save: Save) =>
    save.kind === 'file' ? forgetFile(save.id) : forgetTyped(application, save.question)

  function flush() {
    clearTimeout(pause)
    held.clear()
    wake()
    send()
  }

  /** Goes on at once, also after what was refused or waits for its next try. */
  function retry() {
    const again = Object.entries(state.saves).map(([question, save]) => [
      question,
      save.error ? asNew(save) : save,
    ])
    change({ isSignedOut: false, saves: Object.fromEntries(again) })
    flush()
  }

  /** Files that an earlier visit left here, once no other tab is at work on them. */
  async function takeUpFiles() {
    for (const file of await keptFiles(application)) {
      // whoever closed the page while they recorded has a slice for each second
      const seconds = file.isWhole ? file.seconds : file.slices.length
      if (sizeOf(file) && !state.saves[file.question]) put({ ...asNew(file), isWhole: true, seconds })
      else forgetFile(file.id)
    }
    send()
  }

  addEventListener('online', flush)
  document.addEventListener('visibilitychange', () => document.hidden && flush())
  whenAlone(`vkx-apply-${application}`, takeUpFiles)
  send()

  return {
    get: () => state,
    onChange: changes.add,
    retry,
    flush,
    /** Sends these at once; false when something is in the way of one. */
    arrived(questions: string[]) {
      retry()
      return new Promise<boolean>(resolve => {
        const check = () => {
          const theirs = questions.flatMap(question => state.saves[question] ?? [])
          const isStuck = state.isSignedOut || theirs.some(({ error }) => error)
          if (!isStuck && theirs.some(isOnItsWay)) return
          stop()
          resolve(!isStuck)
        }
        const stop = changes.add(check)
        check()
      })
    },
    /** Read anew from the service, an application holds what has arrived. */
    loaded(now: number) {
      offset = now - Date.now()
      const left = Object.values(state.saves).filter(({ state }) => state !== 'saved')
      change({
        isSignedOut: false,
        saves: Object.fromEntries(
          left.map(save => [save.question, save.kind === 'file' ? { ...save, stored: undefined } : save]),
        ),
      })
      flush()
    },

    /** Leaves once its writer pauses for so many ms. */
    write(typed: Pick<TypedSave, 'kind' | 'question' | 'value'> & { seconds?: number }, pauseMs = 0) {
      const save = { seconds: 0, ...typed, ...madeNow() }
      keepTyped(application, save)
      put(save)
      if (!pauseMs) return flush()
      held.add(save.question)
      clearTimeout(pause)
      pause = setTimeout(flush, pauseMs)
    },

    /** A recording leaves while it is made: with `add`, until `end` says how long it is. */
    begin(file: Pick<FileSave, 'question' | 'name' | 'type'>) {
      const before = state.saves[file.question]
      const begun: FileSave = {
        ...{ ...file, ...madeNow(), kind: 'file', id: uuid(), seconds: 0 },
        ...{ slices: [], isWhole: false, upload: { id: '', sent: 0 } },
        stored: before?.kind === 'file' ? before.stored : undefined,
      }
      put(begun)
      keepFile(application, begun)
      const change = (change: (file: FileSave) => Partial<FileSave>) => {
        const file = state.saves[begun.question]
        if (file?.kind === 'file' && file.id === begun.id) put({ ...file, ...change(file) })
        send()
        return file
      }
      return {
        add(slice: Blob) {
          change(({ slices }) => {
            keepSlice(begun.id, slices.length, slice)
            return { slices: [...slices, slice] }
          })
        },
        end(seconds: number) {
          change(file => {
            keepFile(application, { ...file, isWhole: true, seconds })
            return { isWhole: true, seconds }
          })
        },
      }
    },
    /** Takes back a recording that isn't to be sent after all; the one before it stands. */
    drop(question: string) {
      const dropped = state.saves[question]
      if (dropped?.kind !== 'file') return
      forgetFile(dropped.id)
      put({ ...dropped, ...SAVED, slices: [] })
    },
  }
}

const SAVED = { state: 'saved', error: '', fails: 0 } as const

const asNew = <Kept extends Save>(save: Kept): Kept => ({ ...save, state: 'waiting', error: '', fails: 0 })

/** Its first part goes at once, as it proves when a recording was begun; the others when they are worth a call. */
function hasNextPart(file: FileSave) {
  const left = sizeOf(file) - file.upload.sent
  return file.isWhole || left >= PART || (left > 0 && !file.upload.id)
}

function whenAlone(name: string, work: () => Promise<void>) {
  if (!navigator.locks) return void work()
  // held for as long as this page is open
  navigator.locks.request(name, async () => {
    await work()
    await new Promise(() => {})
  })
}
