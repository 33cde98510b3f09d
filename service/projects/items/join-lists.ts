import { isDeepStrictEqual } from 'node:util'
import type { ItemChanges, ItemSave } from '../../../model/projects/item'
import type { Item } from './items'

/** What somebody put into the lists of an item and took out of them, done to these lists as they are by now. */
export function joinLists(item: Item, { seen = {}, ...changes }: ItemSave): ItemChanges {
  const join = (name: keyof typeof seen) => {
    const [before, wanted] = [seen[name], changes[name]]
    return before && wanted && { [name]: joined<unknown>(item[name], { before, wanted }) }
  }
  return { ...changes, ...join('labelIds'), ...join('links'), ...join('files') }
}

function joined<Entry>(now: Entry[], { before, wanted }: { before: Entry[]; wanted: Entry[] }) {
  return [
    ...now.filter(entry => has(wanted, entry) || !has(before, entry)),
    ...wanted.filter(entry => !has(before, entry) && !has(now, entry)),
  ]
}

const has = (list: unknown[], entry: unknown) => list.some(other => isDeepStrictEqual(other, entry))
