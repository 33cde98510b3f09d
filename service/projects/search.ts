import type { SearchSource } from '../kernel/module'
import { everyone } from '../people'
import { type Item, Items } from './items/items'
import { keyOf } from './items/rows'
import { seenItems } from './sight'
import { stateName } from './teams/teams'

/** Work items by their titles and how their descriptions begin. */
export const search: SearchSource<Item> = {
  key: 'items',
  label: 'Items',
  listedBy: 'projects.issues',
  kind: Items,
  among: call => [{ where: { ...seenItems(call), archived: false } }],
  last: { cat: { in: ['done', 'canceled'] } },
  hit: (call, item) => ({
    id: item.id,
    key: keyOf(call, item),
    title: item.title,
    sub: [stateName(call, item), everyone(call).nameOf(item.assigneeId)].filter(Boolean).join(' · '),
    page: 'projects.issue',
    params: { id: item.id },
  }),
}
