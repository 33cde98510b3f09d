/*
 * Pure functions that find, insert, remove, change and move blocks in a list of steps. They return
 * new arrays and leave their input alone, and a block id that isn't found gives the same list
 * back. Live calls are passed over throughout, so a block can't land in one.
 */
import { arrayMove } from '@dnd-kit/sortable'
import { isCallStep, type JobStep, type StepBlock, type TestStep } from '../../../../model/hiring/steps'

/** Where a block is among the steps. */
export function findBlock(steps: JobStep[], id: string) {
  for (const step of steps) {
    const at = step.blocks.findIndex(block => block.id === id)
    if (at >= 0 && !isCallStep(step)) return { step, at, block: step.blocks[at] as StepBlock }
  }
  return undefined
}

export const withStep = (steps: JobStep[], next: JobStep) =>
  steps.map(step => (step.id === next.id ? next : step))

/**
 * The step is matched by id, not by reference, so a step object from before an edit still points
 * to its current blocks.
 */
const withBlocks = (steps: JobStep[], { id }: JobStep, change: (blocks: StepBlock[]) => StepBlock[]) =>
  steps.map(step => (step.id === id && !isCallStep(step) ? { ...step, blocks: change(step.blocks) } : step))

/**
 * Without `before`, or when no block has that id, the block goes to the end.
 */
export function insertBlock(steps: JobStep[], step: JobStep, block: StepBlock, before?: string) {
  return withBlocks(steps, step, blocks => {
    const at = blocks.findIndex(({ id }) => id === before)
    return blocks.toSpliced(at < 0 ? blocks.length : at, 0, block)
  })
}

export const removeBlock = (steps: JobStep[], id: string) => {
  const found = findBlock(steps, id)
  return found ? withBlocks(steps, found.step, blocks => blocks.toSpliced(found.at, 1)) : steps
}

export const changeBlock = (steps: JobStep[], next: StepBlock) => {
  const found = findBlock(steps, next.id)
  return found ? withBlocks(steps, found.step, blocks => blocks.with(found.at, next)) : steps
}

/** Into another test step, before one of its blocks or at its end; within its own step to the place of the other. */
export function moveBlock(steps: JobStep[], id: string, to: TestStep, over?: string) {
  const found = findBlock(steps, id)
  if (!found) return steps
  // Removing comes first, so the block's id is never in two steps.
  if (found.step.id !== to.id) return insertBlock(removeBlock(steps, id), to, found.block, over)
  const at = to.blocks.findIndex(block => block.id === over)
  // Dropping on the step itself rather than on a block leaves the order alone. In [A, B, C],
  // moving A over C gives [B, C, A].
  return at < 0 ? steps : withBlocks(steps, to, blocks => arrayMove(blocks, found.at, at))
}
