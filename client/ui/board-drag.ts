import {
  type CollisionDetection,
  closestCenter,
  closestCorners,
  pointerWithin,
  type UniqueIdentifier,
} from '@dnd-kit/core'

const COLUMN = 's:'
/** Of a whole column that can be dragged; its cards go by ids of their own. */
export const columnId = (id: string) => COLUMN + id
export const columnIn = (id?: UniqueIdentifier) =>
  String(id).startsWith(COLUMN) ? String(id).slice(COLUMN.length) : undefined

/** Columns alone count for a column; else a card under the pointer goes before the column that holds it. */
export const boardCollision: CollisionDetection = args => {
  if (columnIn(args.active.id))
    return closestCenter({
      ...args,
      droppableContainers: args.droppableContainers.filter(({ id }) => columnIn(id)),
    })
  const under = pointerWithin(args)
  const cards = under.filter(({ id }) => !columnIn(id))
  if (cards.length) return cards
  return under.length ? under : closestCorners(args)
}
