import { type CollisionDetection, closestCorners, pointerWithin, type UniqueIdentifier } from '@dnd-kit/core'

const COLUMN = 's:'
/** Of a whole column that can be dragged; its cards go by ids of their own. */
export const columnId = (id: string) => COLUMN + id
export const columnIn = (id?: UniqueIdentifier) =>
  String(id).startsWith(COLUMN) ? String(id).slice(COLUMN.length) : undefined

/** Columns alone count for a column; else a card under the pointer goes before the column that holds it. */
export const boardCollision: CollisionDetection = args => {
  if (columnIn(args.active.id)) return nearestColumns(args)
  const under = pointerWithin(args)
  const cards = under.filter(({ id }) => !columnIn(id))
  if (cards.length) return cards
  return under.length ? under : closestCorners(args)
}

/** However high they are: a short one further away may be closer to the middle of what is dragged. */
const nearestColumns: CollisionDetection = ({ droppableContainers, droppableRects, collisionRect }) =>
  droppableContainers
    .flatMap(droppableContainer => {
      const { id } = droppableContainer
      const rect = columnIn(id) ? droppableRects.get(id) : undefined
      if (!rect) return []
      const value = Math.abs(middleOf(rect) - middleOf(collisionRect))
      return { id, data: { droppableContainer, value } }
    })
    .sort((one, other) => one.data.value - other.data.value)

const middleOf = ({ left, width }: { left: number; width: number }) => left + width / 2
