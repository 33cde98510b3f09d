import type { KeyboardCoordinateGetter } from '@dnd-kit/core'

/** px by which a column must lie aside to be another one */
const ASIDE = 20

/** The arrow keys carry a card to the head of the column beside it. */
export const toNextColumn: KeyboardCoordinateGetter = (event, { context }) => {
  const { collisionRect, droppableContainers, droppableRects } = context
  const goesRight = event.code === 'ArrowRight'
  if (!collisionRect || !(goesRight || event.code === 'ArrowLeft')) return undefined
  event.preventDefault()
  const aside = droppableContainers
    .getEnabled()
    .flatMap(({ id }) => droppableRects.get(id) ?? [])
    .filter(({ left }) => (goesRight ? left - collisionRect.left : collisionRect.left - left) > ASIDE)
    .sort((one, other) => (goesRight ? one.left - other.left : other.left - one.left))
  return aside[0] && { x: aside[0].left, y: aside[0].top }
}
