import { listeners } from '../../../core/listeners'
import { uuid } from '../../../core/uuid'
import { candToken } from '../../cand-token'
import { failureOf } from './failure'
import { forgetFile, keepFile, keepSlice, keptFiles } from './kept-files'
import { forgetTyped, keepTyped, keptTyped } from './kept-typed'
import { type Delivery, nextDelivery } from './next-delivery'
import { type FileSave, isOnItsWay, SAVED, type Save, type Saves, sizeOf, type TypedSave } from './save'

const opened = new Map<string, Outbox>()

/** The one way by which answers leave for an application, also while another page of the site is open. */
export function outboxOf(application: string) {
  const outbox = opened.get(application) ?? openOutbox(application)
  opened.set(application, outbox)
  return outbox
}

export type Outbox = ReturnType<typeof openOutbox>

export function openOutbox(application: string) {
  let state = {
    saves: Object.fromEntries(keptTyped(application).map(save => [save.question, asNew(save)])) as Saves,
    /** the service no longer knows them: everything stays here until they have signed in */
    isSignedOut: false,
    /** files of earlier visits that aren't taken up yet; unknown until the device was asked */
    left: undefined as number | undefined,
    /** until then it looks as if what an earlier visit recorded was never answered */
    hasTakenUp: false,
  }
  const changes = listeners()
  /** between the service's clock and the device's; unknown until whoever is here may open the application */
  let offset: number | undefined
  /** still being typed */
  const held = new Set<string>()
  let pause: ReturnType<typeof setTimeout> | undefined
  let isSending = false
  let wake = () => {}

  /** Sends what waits, one call after another; newer answers take the place of older ones that haven't left. */
  async function send() {
    if (isSending || offset === undefined) return
    isSending = true
    for (let next = nextOne(); next; next = nextOne()) await deliver(next)
    isSending = false
  }

  function nextOne() {
    const waiting = Object.values(state.saves).filter(save => isOnItsWay(save) && !held.has(save.question))
    return state.isSignedOut ? undefined : nextDelivery(application, waiting)
  }

  async function deliver({ saves, send }: Delivery) {
    try {
      const done = await send()
      for (const save of saves) update(save, done)
    } catch (error) {
      await rest(fail(saves, error))
    }
  }

  /** What was typed or recorded since then stands, and goes next. */
  function update(sent: Save, done: Partial<FileSave>) {
    const save = state.saves[sent.question]
    if (!save || !isSame(save, sent)) return
    const next = { ...save, ...done } as Save
    put(next)
    if (next.state === 'saved') forget(next)
    else if (next.kind === 'file') keepFile(application, next)
  }

  /** Answers how long to wait before anything is sent again. */
  function fail(saves: Save[], error: unknown) {
    const { isFinal, isSignedOut, wait, change } = failureOf(
      error,
      Math.max(...saves.map(it => it.fails)) + 1,
    )
    if (isSignedOut) {
      candToken.set('')
      tell({ isSignedOut })
      return 0
    }
    for (const save of saves) {
      update(save, change)
      if (isFinal) forget(save)
    }
    return wait
  }

  const rest = (ms: number) =>
    new Promise<void>(resolve => {
      const timer = setTimeout(resolve, ms)
      wake = () => {
        clearTimeout(timer)
        resolve()
      }
    })

  function tell(next: Partial<typeof state>) {
    state = { ...state, ...next }
    changes.tell()
  }

  function put(save: Save) {
    const before = state.saves[save.question]
    if (before?.kind === 'file' && !isSame(before, save)) forgetFile(before.id)
    tell({ saves: { ...state.saves, [save.question]: save } })
  }

  const forget = (save: Save) =>
    save.kind === 'file' ? forgetFile(save.id) : forgetTyped(application, save.question)

  const madeNow = () => ({ state: 'waiting', error: '', fails: 0, at: Date.now() + (offset ?? 0) }) as const

  function flush() {
    clearTimeout(pause)
    held.clear()
    wake()
    send()
  }

  /** Goes on at once, also after what was refused or waits for its next try. */
  function retry() {
    const again = Object.values(state.saves).map(save => (save.error ? asNew(save) : save))
    tell({ isSignedOut: false, saves: byQuestion(again) })
    flush()
  }

  /** What an earlier visit recorded and couldn't send goes on here, unless another tab is still at work on it. */
  async function takeUpFiles() {
    const left = await keptFiles(application)
    tell({ left: left.length })
    const takenUp = left.map(({ id }) =>
      whenFree(id, async () => {
        const file = (await keptFiles(application)).find(file => file.id === id)
        if (file) takeUp(file)
        tell({ left: (state.left ?? 1) - 1 })
        send()
      }),
    )
    await Promise.all(takenUp)
  }

  function takeUp(file: FileSave) {
    // whoever closed the page while they recorded has a slice for each second
    const seconds = file.isWhole ? file.seconds : file.slices.length
    if (sizeOf(file) && !state.saves[file.question]) put({ ...asNew(file), isWhole: true, seconds })
    else forgetFile(file.id)
  }

  addEventListener('online', flush)
  document.addEventListener('visibilitychange', () => document.hidden && flush())
  const tellTakenUp = () => tell({ hasTakenUp: true })
  takeUpFiles().then(tellTakenUp)
  setTimeout(tellTakenUp, LONGEST_TAKING_UP)

  return {
    get: () => state,
    onChange: changes.add,
    flush,
    retry,

    /** The application was read anew, and holds what has arrived; `now` is the service's clock. */
    loaded(now: number) {
      offset = now - Date.now()
      const left = Object.values(state.saves).filter(({ state }) => state !== 'saved')
      const anew = left.map(save => (save.kind === 'file' ? { ...save, stored: undefined } : save))
      tell({ isSignedOut: false, saves: byQuestion(anew) })
      flush()
    },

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

    /** A file leaves while it is made: `add` takes its slices, until `end` says how many seconds it is long. */
    begin(made: Pick<FileSave, 'question' | 'name' | 'type'>) {
      const before = state.saves[made.question]
      const begun: FileSave = {
        ...{ ...made, ...madeNow(), kind: 'file', id: uuid(), seconds: 0 },
        ...{ slices: [], isWhole: false, upload: { id: '', sent: 0 } },
        stored: before?.kind === 'file' ? before.stored : undefined,
      }
      whenFree(begun.id)
      put(begun)
      keepFile(application, begun)
      const current = () => {
        const save = state.saves[made.question]
        return save?.kind === 'file' && save.id === begun.id ? save : undefined
      }
      return {
        add(slice: Blob) {
          const file = current()
          if (!file) return
          keepSlice(file.id, file.slices.length, slice)
          put({ ...file, slices: [...file.slices, slice] })
          send()
        },
        end(seconds: number) {
          const file = current()
          if (!file) return
          update(file, { isWhole: true, seconds })
          send()
        },
        /** It isn't to be sent after all: the one before it stands. */
        drop() {
          const file = current()
          if (file) update(file, { ...SAVED, slices: [] })
        },
      }
    },
  }
}

/** In ms: another tab may be at work on a file for long. */
const LONGEST_TAKING_UP = 3000

const isSame = (save: Save, other: Save) =>
  save === other || (save.kind === 'file' && other.kind === 'file' && save.id === other.id)

const asNew = <Kept extends Save>(save: Kept): Kept => ({ ...save, state: 'waiting', error: '', fails: 0 })

const byQuestion = (saves: Save[]): Saves => Object.fromEntries(saves.map(save => [save.question, save]))

/** Once no other tab is at work on a file, this one is, for as long as its page is open. Answers when its work is done. */
const whenFree = (file: string, work = async () => {}) =>
  new Promise<void>(resolve => {
    if (!navigator.locks) return resolve(work())
    navigator.locks.request(`vkx-file-${file}`, () => {
      resolve(work())
      return new Promise(() => {})
    })
  })
