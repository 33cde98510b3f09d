import { errorOr } from './error-texts'
import { onIdentityChange } from './identity'
import { listeners } from './listeners'

export interface Copied {
  /** how far it is known, in the service's own words; empty while all of it must be read */
  mark: string
  /** why it couldn't be read */
  error: string
}

interface Source<Known> {
  /**
   * Asks for everything, or by the mark for what changed since, and answers what is known then, or nothing when that
   * is the same. `show` is for what can be seen before the rest has come.
   */
  read(known: Known, show: (part: Partial<Known>) => void): Promise<Partial<Known> | undefined>
  /** Leaves out these records, with whatever lies on them. */
  without(known: Known, ids: ReadonlySet<string>): Known
  /** for a failure that names no reason */
  failed: string
}

interface OwnChange<Known> {
  change(known: Known): Known
  isSaved?: true
}

const REFRESH_AFTER = 350

/**
 * What one person may see of something long, whole on their device: read once, then only what changed. Own changes show
 * at once, and no answer writes over one that was made after it was asked for, or that the service hasn't confirmed yet.
 */
export function deviceCopy<Known extends Copied>(first: Known, { read, without, failed }: Source<Known>) {
  let known = first
  /** on their way to the service, oldest first */
  let unsaved: OwnChange<Known>[] = []
  const hidden = new Set<string>()
  /** `known` with the changes that it doesn't hold yet */
  let shown = first
  const news = listeners()

  /** counts what happened to it: an answer that was asked for before is outdated */
  let changes = 0
  /** counts those who signed in: nothing that was begun for another concerns them */
  let person = 0
  let last = Promise.resolve(true)
  let next: Promise<boolean> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  onIdentityChange(() => {
    person++
    clearTimeout(timer)
    last = Promise.resolve(true)
    next = undefined
    unsaved = []
    hidden.clear()
    changes++
    show(first)
  })

  return {
    subscribe: news.add,
    data: () => shown,
    reload,
    refresh,
    change,
    save,
    take,
    /** It stays out, also of what is read before the service hears that it's deleted. */
    hide(id: string) {
      hidden.add(id)
      show(known)
    },
    bringBack(id: string) {
      hidden.delete(id)
      show(known)
      void reload()
    },
  }

  /** Brings it up to date, also with what was changed while another answer was on its way; false when that failed. */
  function reload(): Promise<boolean> {
    const whose = person
    next ??= last.then(() => {
      if (whose !== person) return false
      next = undefined
      last = load()
      return last
    })
    return next
  }

  /** The same in a moment, once for all who ask, and not while a change is on its way. */
  function refresh() {
    clearTimeout(timer)
    timer = setTimeout(() => (unsaved.length ? refresh() : void reload()), REFRESH_AFTER)
  }

  async function load(): Promise<boolean> {
    const whose = person
    try {
      const isTaken = await take(async () => {
        const answer = await read(known, part => whose === person && show({ ...known, ...part }))
        return now => (answer ? { ...now, ...answer, error: '' } : now)
      })
      if (!isTaken && whose === person) refresh()
      return true
    } catch (error) {
      // what is known as a whole still serves, and is asked about again with the next change
      if (whose === person && !known.mark) show({ ...known, error: errorOr(error, failed) })
      return false
    }
  }

  /** Takes in what the service answers; false when something changed here meanwhile, so that it has to be asked again. */
  async function take(ask: () => Promise<(known: Known) => Known>): Promise<boolean> {
    const asked = changes
    const lay = await ask()
    if (unsaved.length || asked !== changes) return false
    change(lay)
    return true
  }

  /** Changes what is known, for what the service has said already. */
  function change(next: (known: Known) => Known) {
    const now = next(known)
    if (now === known) return
    changes++
    show(now)
  }

  /** Shows a change while `run` saves it; when that is refused, it's taken back, and what was changed since stays. */
  async function save<Answer>(change: OwnChange<Known>['change'], run: () => Promise<Answer>) {
    // it's of something that was never read: nothing shows it, and every answer may come
    if (change(shown) === shown) return run()
    const own: OwnChange<Known> = { change }
    unsaved.push(own)
    show(known)
    try {
      const answer = await run()
      own.isSaved = true
      return answer
    } catch (error) {
      unsaved = unsaved.filter(other => other !== own)
      throw error
    } finally {
      changes++
      // one that was made later and saved earlier still lies on top
      for (; unsaved[0]?.isSaved; unsaved.shift()) known = unsaved[0].change(known)
      show(known)
    }
  }

  function show(now: Known) {
    known = now
    const visible = hidden.size ? without(known, hidden) : known
    shown = unsaved.reduce((shown, { change }) => change(shown), visible)
    news.tell()
  }
}
