import type { ItemChanges } from '../../../model/projects/item'
import type { ItemsPage, ItemsSince } from '../../../model/projects/methods'
import type { WorkItem } from '../../../model/projects/work'
import { rpc } from '../../core/rpc'

const PAGE = 1000
const MOST = 100_000

/** The three questions that `projects.issues` takes, each with the answer it gets. */
export const projectsApi = {
  page: (doneDays: number, cursor: string | null) =>
    rpc('projects.issues', { doneDays, limit: PAGE, cursor }) as Promise<ItemsPage>,
  since: (doneDays: number, since: string, cursor: string | null) =>
    rpc('projects.issues', { doneDays, cursor, since }) as Promise<ItemsSince>,
  some: (ids: string[]) => rpc('projects.issues', { ids }) as Promise<WorkItem[]>,
}

/** The same changes for each of them. */
export const saveItems = (ids: string[], changes: ItemChanges): Promise<unknown> =>
  ids.length === 1
    ? rpc('projects.issue.save', { id: ids[0], ...changes })
    : rpc('projects.issue.bulk', ids, changes)

/** Changes an item as it stands on this screen: what others put into its lists meanwhile stays there. */
export const saveSeen = ({ id, labelIds, links }: SeenItem, changes: ItemChanges) =>
  rpc('projects.issue.save', { id, ...changes, seen: { labelIds, links } })

type SeenItem = Pick<WorkItem, 'id' | 'labelIds' | 'links'>

/** The whole list; where it has several pages, the first is shown meanwhile. */
export const loadAllItems = (doneDays: number, showFirst: (rows: WorkItem[]) => void) =>
  loadPages(cursor => projectsApi.page(doneDays, cursor), showFirst)

export const loadChangedItems = (doneDays: number, since: string) =>
  loadPages(cursor => projectsApi.since(doneDays, since, cursor))

async function loadPages<Answer extends ItemsPage & Partial<ItemsSince>>(
  ask: (cursor: string | null) => Promise<Answer>,
  showFirst?: (rows: WorkItem[]) => void,
) {
  const rows = new Map<string, WorkItem>()
  const gone = new Set<string>()
  // an item that changes meanwhile can be on two pages: the later one counts
  const take = (page: Answer) => {
    for (const row of page.rows) {
      rows.set(row.id, row)
      gone.delete(row.id)
    }
    for (const id of page.gone ?? []) {
      rows.delete(id)
      gone.add(id)
    }
  }
  let page = await ask(null)
  take(page)
  // the first mark is the safe one: what changes while the later pages are read is asked for again
  const { at } = page
  if (page.next) showFirst?.(page.rows)
  while (page.next && rows.size < MOST) {
    page = await ask(page.next)
    take(page)
  }
  return { ...page, at, rows: [...rows.values()], gone: [...gone] }
}
