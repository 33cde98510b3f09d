import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges } from '../../../model/projects/item'
import type { WorkItem } from '../../../model/projects/work'
import { errorOr } from '../../core/error-texts'
import { listeners } from '../../core/listeners'
import { rpc } from '../../core/rpc'
import { changeItems, mergeRows, replaceItem, takeBack, withItemFirst, withoutItem } from './item-list'
import { loadAllItems, loadChangedItems, projectsApi, saveItems } from './projects-api'

export interface ProjectsData {
  /** nothing until it was read for the first time */
  boot?: ProjectsBoot | undefined
  /** all that this person may see, open or finished within `doneDays` */
  issues?: WorkItem[] | undefined
  /** why not everything could be read */
  error: string
  doneDays: number
}

export type ProjectsStore = ReturnType<typeof projectsStore>

const REFRESH_AFTER = 350
const REFETCH_AFTER = 250
const REFETCH_AGAIN = 500
const REFETCH_TRIES = 4
/** For more than these it's quicker to ask what changed. */
const MOST_REFETCHED = 50

/**
 * One person's work as this device knows it. Changes show at once, and no answer writes over one that was made after
 * it was asked for, or that the service hasn't confirmed yet.
 */
export function projectsStore() {
  let data: ProjectsData = { error: '', doneDays: 60 }
  const changes = listeners()
  /** how far the list is known, in the service's own count of changes; empty when all of it must be read */
  let mark = ''
  let hasStarted = false
  const gone = new Set<string>()

  /** raised by every change made here */
  let generation = 0
  let newestLoad = 0
  let writesInFlight = 0
  let timer: ReturnType<typeof setTimeout> | undefined

  return {
    subscribe: changes.add,
    data: () => data,
    reload,
    refresh,
    patch,
    add: (item: WorkItem) => change(items => withItemFirst(items, item)),
    /** Without another item it only leaves the list. */
    replace: (id: string, item?: WorkItem) =>
      change(items => (item ? replaceItem(items, id, item) : withoutItem(items, id))),
    /** It stays out, also of what is read before the service hears that it's deleted. */
    remove(id: string) {
      gone.add(id)
      change(items => withoutItem(items, id))
    },
    bringBack(id: string) {
      gone.delete(id)
      void reload()
    },
    /** Loads items that were finished longer ago as well. */
    wantDone(days: number) {
      if (days <= data.doneDays) return
      mark = ''
      show({ doneDays: days })
      refresh()
    },
  }

  /** Brings everything up to date; resolves with the boot record, or with nothing when that failed. */
  async function reload(): Promise<ProjectsBoot | undefined> {
    try {
      // gives a company its first team
      if (!hasStarted)
        hasStarted = await rpc('projects.start').then(
          () => true,
          () => false,
        )
      const reading = rpc('projects.boot', data.boot?.peopleMark).then(({ people, ...rest }) => {
        const boot = { ...rest, people: people ?? data.boot?.people ?? [] }
        show({ boot })
        return boot
      })
      const [boot] = await Promise.all([reading, mark && data.issues ? readChanges() : readItems()])
      if (data.error) show({ error: '' })
      return boot
    } catch (error) {
      // what is known as a whole still serves, and is asked about again with the next change
      if (!mark) show({ error: errorOr(error, "Couldn't load Projects.") })
      return undefined
    }
  }

  /** The same in a moment, once for all who ask, and not while a change is on its way. */
  function refresh() {
    clearTimeout(timer)
    timer = setTimeout(() => (writesInFlight ? refresh() : void reload()), REFRESH_AFTER)
  }

  async function readItems(): Promise<void> {
    const load = beginLoad()
    const { rows, at } = await loadAllItems(data.doneDays, first => data.issues || show({ issues: first }))
    if (data.issues && !load.mayWrite()) return load.drop()
    mark = at
    show({ issues: rows })
  }

  async function readChanges(): Promise<void> {
    const load = beginLoad()
    const { rows, total, at } = await loadChangedItems(data.doneDays, mark)
    if (!data.issues || !load.mayWrite()) return load.drop()
    const { known, added } = mergeRows(data.issues, rows)
    // something was deleted, or is no longer theirs to see
    if (known.length + added.length !== total) return readItems()
    mark = at
    if (rows.length) show({ issues: [...added, ...known] })
  }

  function beginLoad() {
    const load = ++newestLoad
    const asked = generation
    return {
      mayWrite: () => load === newestLoad && asked === generation && !writesInFlight,
      /** What it brought is asked for again, unless a newer load brings it. */
      drop: () => void (load === newestLoad && refresh()),
    }
  }

  /**
   * Shows a change of some items at once, and takes it back when the service refuses. `run` is for those who save it
   * themselves. Resolves with the service's answer, or with false.
   */
  async function patch(
    ids: string[],
    changes: ItemChanges,
    run: () => Promise<unknown> = () => saveItems(ids, changes),
  ) {
    const shown = data.issues && changeItems(data.issues, ids, changes, data.boot?.teams)
    if (shown) change(() => shown.items)

    writesInFlight++
    try {
      const answer = ((await run()) ?? { ok: true }) as SaveAnswer
      writesInFlight--
      if (ids.length === 1) takeKey(ids[0], answer)
      return answer
    } catch (error) {
      writesInFlight--
      if (shown) change(items => takeBack(items, shown.overwrites))
      toast.error(errorOr(error, "That didn't save."))
      return false
    } finally {
      void refetch(ids)
    }
  }

  /** An item that moved to another team has a new number there. */
  function takeKey(id: string | undefined, { key }: SaveAnswer) {
    if (key && data.issues?.some(item => item.id === id && item.key !== key))
      change(items => items.map(item => (item.id === id ? { ...item, key } : item)))
  }

  /** What the service made of some items, and of those they are steps of. */
  async function refetch(changed: string[]) {
    const parents = data.issues?.filter(({ id, parentId }) => parentId && changed.includes(id)) ?? []
    const ids = new Set([...changed, ...parents.map(({ parentId }) => parentId)])
    if (ids.size > MOST_REFETCHED) return refresh()

    for (let tries = 0; tries < REFETCH_TRIES; tries++) {
      await new Promise(resolve => setTimeout(resolve, tries ? REFETCH_AGAIN : REFETCH_AFTER))
      const asked = generation
      const rows = await projectsApi.some([...ids]).catch(() => undefined)
      if (!rows || !data.issues) return
      if (asked !== generation || writesInFlight) continue
      const found = new Set(rows.map(({ id }) => id))
      const { known, added } = mergeRows(
        data.issues.filter(({ id }) => found.has(id) || !ids.has(id)),
        rows,
      )
      return show({ issues: [...known, ...added] })
    }
  }

  function change(next: (items: WorkItem[]) => WorkItem[]) {
    generation++
    if (data.issues) show({ issues: next(data.issues) })
  }

  function show(next: Partial<ProjectsData>) {
    data = { ...data, ...next }
    if (next.issues && gone.size) data.issues = next.issues.filter(({ id }) => !gone.has(id))
    changes.tell()
  }
}

interface SaveAnswer {
  ok?: true
  key?: string
}
