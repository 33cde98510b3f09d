import { PROJECT_STATUS_LABELS } from '../../model/projects/project'
import type { SearchSource } from '../kernel/module'
import { everyone } from '../people'
import { type Item, Items } from './items/items'
import { itemRow } from './items/rows'
import { seenItemWithKey } from './items/seen-item'
import { type Project, Projects } from './portfolio/projects'
import { stateName } from './teams/teams'

/** Work items by their keys, their titles and how their descriptions begin. */
const items: SearchSource<Item> = {
  key: 'items',
  label: 'Items',
  listedBy: 'projects.issues',
  kind: Items,
  among: () => [{ where: { archived: false } }],
  withCode: seenItemWithKey,
  last: { cat: { in: ['done', 'canceled'] } },
  hit(call, item) {
    const { id, key, title, stateId, assigneeName } = itemRow(call, item)
    return {
      id,
      key,
      title,
      sub: [stateName(call, { ...item, stateId }), assigneeName].filter(Boolean).join(' · '),
      page: 'projects.issue',
      params: { id },
    }
  },
}

const projects: SearchSource<Project> = {
  key: 'projects',
  label: 'Projects',
  listedBy: 'projects.project',
  kind: Projects,
  among: () => [{ where: { archived: false } }],
  hit: (call, { id, name, status, leadId }) => ({
    id,
    title: name,
    sub: [PROJECT_STATUS_LABELS[status], everyone(call).nameOf(leadId)].filter(Boolean).join(' · '),
    page: 'projects.project',
    params: { id },
  }),
}

export const search = [items, projects]
