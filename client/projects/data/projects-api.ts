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
  since: (doneDays: number, since: string) =>
    rpc('projects.issues', { doneDays, since }) as Promise<ItemsSince>,
  some: (ids: string[]) => rpc('projects.issues', { ids }) as Promise<WorkItem[]>,
}

/** Changes an item as it stands on this screen: what others put into its lists meanwhile stays there. */
export const saveSeen = ({ id, labelIds, links }: SeenItem, changes: ItemChanges) =>
  rpc('projects.issue.save', { id, ...changes, seen: { labelIds, links } })

type SeenItem = Pick<WorkItem, 'id' | 'labelIds' | 'links'>

/** Reads page after page; where there are several, the first is shown meanwhile. */
export async function loadAllItems(doneDays: number, showFirst: (rows: WorkItem[]) => void) {
  const rows: WorkItem[] = []
  let at = ''
  let cursor: string | null = null
  do {
    const page: ItemsPage = await projectsApi.page(doneDays, cursor)
    // the first mark is the safe one: what changes while the later pages are read is asked for again
    at ||= page.at
    const isFirst = !rows.length
    rows.push(...page.rows)
    cursor = page.next ?? null
    if (isFirst && cursor) showFirst([...rows])
  } while (cursor && rows.length < MOST)
  return { rows, at }
}
