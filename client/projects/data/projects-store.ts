import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemChanges } from '../../../model/projects/item'
import type { WorkItem } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { type Copied, deviceCopy } from '../../core/device-copy'
import { rpc } from '../../core/rpc'
import { toastFailed } from '../../ui/toast-failed'
import { isTemporary } from '../items/item-handlers'
import { changeItems, mergeItems, replaceItem, withItemFirst, withoutItems } from './item-list'
import { loadAllItems, loadChangedItems, projectsApi, saveItems } from './projects-api'

export interface ProjectsData extends Copied {
  /** nothing until it was read for the first time */
  boot?: ProjectsBoot
  /** all that this person may see, open or finished within `doneDays` */
  issues?: WorkItem[]
  doneDays: number
}

export type ProjectsStore = ReturnType<typeof projectsStore>

const REFETCH_AFTER = 250
const REFETCH_AGAIN = 500
const REFETCH_TRIES = 4
/** For more than these it's quicker to ask what changed. */
const MOST_REFETCHED = 50

/** One person's work, and what they change of it. */
export function projectsStore() {
  const { subscribe, data, reload, refresh, change, save, take, hide, bringBack } = deviceCopy<ProjectsData>(
    { mark: '', error: '', doneDays: 60 },
    {
      read: readProjects,
      without: (known, ids) => inList(items => withoutItems(items, ids))(known),
      failed: "Couldn't load Projects.",
    },
  )

  return {
    subscribe,
    data,
    /** Resolves with the boot record, or with nothing when that failed. */
    reload: async () => ((await reload()) ? data().boot : undefined),
    refresh,
    patch,
    add: (item: WorkItem) => change(inList(items => withItemFirst(items, item))),
    /** Without another item it only leaves the list. */
    replace: (id: string, item?: WorkItem) =>
      change(inList(items => (item ? replaceItem(items, id, item) : withoutItems(items, new Set([id]))))),
    remove: hide,
    bringBack,
    /** Loads items that were finished longer ago as well. */
    wantDone(days: number) {
      if (days <= data().doneDays) return
      change(known => ({ ...known, mark: '', doneDays: days }))
      refresh()
    },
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
    const teams = data().boot?.teams
    try {
      const answer = await save(
        inList(items => changeItems(items, ids, changes, teams)),
        run,
      )
      const saved = (answer ?? { ok: true }) as SaveAnswer
      if (ids.length === 1) takeKey(ids[0], saved)
      return saved
    } catch (error) {
      const [key] = data().issues?.flatMap(({ id, key }) => (ids.includes(id) ? key : [])) ?? []
      toastFailed(`Not changed: ${ids.length === 1 && key ? key : plural(ids.length, 'item')}`, error)
      return false
    } finally {
      void refetch(ids)
    }
  }

  /** An item that moved to another team has a new number there. */
  function takeKey(id: string | undefined, { key }: SaveAnswer) {
    if (key && data().issues?.some(item => item.id === id && item.key !== key))
      change(inList(items => items.map(item => (item.id === id ? { ...item, key } : item))))
  }

  /** What the service made of some items, and of those they are steps of. */
  async function refetch(changed: string[]) {
    const parents = data().issues?.filter(({ id, parentId }) => parentId && changed.includes(id)) ?? []
    const ids = new Set([...changed, ...parents.map(({ parentId }) => parentId)])
    if (ids.size > MOST_REFETCHED) return refresh()

    for (let tries = 0; tries < REFETCH_TRIES; tries++) {
      await new Promise(resolve => setTimeout(resolve, tries ? REFETCH_AGAIN : REFETCH_AFTER))
      const isOver = await take(async () => {
        const rows = await projectsApi.some([...ids])
        const gone = [...ids].filter(id => !rows.some(row => row.id === id))
        return inList(items => {
          const { known, added } = mergeItems(items, rows, gone)
          return [...known, ...added]
        })
      }).catch(() => true)
      if (isOver) return
    }
  }
}

async function readProjects(known: ProjectsData, show: (part: Partial<ProjectsData>) => void) {
  // gives a company its first team
  if (!known.boot) await rpc('projects.start').catch(() => {})
  const reading = rpc('projects.boot', known.boot?.peopleMark).then(({ people, ...rest }) =>
    show({ boot: { ...rest, people: people ?? known.boot?.people ?? [] } }),
  )
  const [items] = await Promise.all([readItems(known, show), reading])
  return items
}

async function readItems(
  { mark, issues, doneDays }: ProjectsData,
  show: (part: Partial<ProjectsData>) => void,
) {
  if (mark && issues) {
    const { rows, gone, total, at } = await loadChangedItems(doneDays, mark)
    const { known, added } = mergeItems(issues, rows, gone)
    const merged = [...added, ...known]
    // else their rights changed, or what was finished long ago left the list
    if (merged.filter(item => !isTemporary(item)).length === total) return { mark: at, issues: merged }
  }
  const { rows, at } = await loadAllItems(doneDays, first => issues || show({ issues: first }))
  return { mark: at, issues: rows }
}

/** For a list that may not be there yet. */
const inList = (change: (items: WorkItem[]) => WorkItem[]) => (known: ProjectsData) =>
  known.issues ? { ...known, issues: change(known.issues) } : known

interface SaveAnswer {
  ok?: true
  key?: string
}
