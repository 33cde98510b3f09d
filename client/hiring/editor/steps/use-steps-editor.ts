/*
 * Holds what is selected, open or being set up among a job's steps, and offers the actions that
 * change them. The steps themselves stay in the job: actions build a new list and pass it to
 * `change`. Only ids are kept in state, and the objects are looked up on each render, so panels
 * show the current version and close when their block or step is gone.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  type BlockKind,
  isCallStep,
  type JobStep,
  type StepBlock,
  type TestStep,
} from '../../../../model/hiring/steps'
import { randomId } from '../../../../model/training/blocks'
import { plural } from '../../../../model/words'
import type { JobEditor } from '../use-job-editor'
import { changeBlock, findBlock, insertBlock, moveBlock, removeBlock, withStep } from './move-steps'
import { labelOf, newCallStep, newStepBlock, newTestStep } from './new-step'

/**
 * Messages and the disabled button spell this out as "Eight", so they have to change with it.
 */
export const MOST_STEPS = 8
const NO_BLOCKS = 'A live call has no blocks. Add them to a test step.'

export type StepsEditor = ReturnType<typeof useStepsEditor>

/** The steps that applicants go through, with what is open of them. */
export function useStepsEditor({ job, change, tick }: JobEditor) {
  const { steps, managerId, reviewers, roleId } = job
  const [targetId, setTarget] = useState(steps[0]?.id)
  // Holds the id of a block or of a live call, so opening one closes the other.
  const [openId, setOpen] = useState('')
  const [settingsId, setSettings] = useState('')
  const [isChoosingBlock, setChoosingBlock] = useState(false)
  // Falls back to the first step when the target was deleted, and is undefined when there are no
  // steps.
  const target = steps.find(({ id }) => id === targetId) ?? steps[0]
  const setSteps = (next: JobStep[]) => change({ steps: next })

  const addStep = (step: JobStep, after?: JobStep) => {
    if (steps.length >= MOST_STEPS)
      return toast.error(
        isCallStep(step)
          ? 'Eight steps is the most.'
          : 'Eight steps is the most. Long processes lose good applicants.',
      )
    // A new step goes right after the given one, or to the end without one.
    const at = after ? steps.indexOf(after) + 1 : steps.length
    setSteps(steps.toSpliced(at, 0, step))
    // A call opens in the side panel and leaves the target alone. A test step becomes the target
    // and opens its settings dialog.
    if (isCallStep(step)) return setOpen(step.id)
    setTarget(step.id)
    setSettings(step.id)
  }

  const addBlock = (kind: BlockKind, to = target, before?: string) => {
    if (!to) return toast.info('Add a step first.')
    if (isCallStep(to)) return toast.info(NO_BLOCKS)
    const block = newStepBlock(kind)
    // setSteps replaces the whole list with one built from this render, so two such calls in a row
    // would lose the first change.
    setSteps(insertBlock(steps, to, block, before))
    setTarget(to.id)
    setOpen(block.id)
    tick('block')
  }

  const moveTo = (block: StepBlock, to: JobStep) => {
    if (isCallStep(to)) return toast.info(NO_BLOCKS)
    setSteps(moveBlock(steps, block.id, to))
    tick('drag')
    toast.success(`Moved to ${to.t}`)
  }

  const copyBlock = (block: StepBlock) => {
    const found = findBlock(steps, block.id)
    if (!found) return
    // The clone keeps the options of the two blocks apart, and the new id is needed because blocks
    // are found by id.
    const copy = { ...structuredClone(block), id: randomId('b') }
    // Inserting before the next block puts the copy right behind its original; after the last
    // block there is no next id, so it goes to the end.
    setSteps(insertBlock(steps, found.step, copy, found.step.blocks[found.at + 1]?.id))
    setOpen(copy.id)
    toast.success('Block copied')
  }

  /** Undo puts back what was removed, and leaves what changed since. */
  const deleteBlock = (block: StepBlock) => {
    const found = findBlock(steps, block.id)
    if (!found) return
    const { step, at } = found
    setSteps(removeBlock(steps, block.id))
    setOpen('')
    toast(`Deleted "${labelOf(block)}"`, {
      action: {
        label: 'Undo',
        // Works on the steps as they are at the click. The block returns before its old neighbour,
        // or to the end if that has gone; if its step was deleted meanwhile, nothing comes back.
        onClick: () =>
          change(now => ({ steps: insertBlock(now.steps, step, block, step.blocks[at + 1]?.id) })),
      },
    })
  }

  const deleteStep = (step: JobStep) => {
    const at = steps.indexOf(step)
    const { length } = step.blocks
    setSteps(steps.toSpliced(at, 1))
    setOpen('')
    toast(`Deleted "${step.t}"${length ? ` and its ${plural(length, 'block')}` : ''}`, {
      action: { label: 'Undo', onClick: () => change(now => ({ steps: now.steps.toSpliced(at, 0, step) })) },
    })
  }

  const openStep = steps.find(({ id }) => id === openId)
  return {
    steps,
    roleId,
    setSteps,
    target,
    setTarget,
    isChoosingBlock,
    setChoosingBlock,
    openBlock: findBlock(steps, openId)?.block,
    openCall: openStep && isCallStep(openStep) ? openStep : undefined,
    open: (id: string, step?: JobStep) => {
      setOpen(id)
      if (step) setTarget(step.id)
    },
    close: () => setOpen(''),
    settingsOf: steps.find((step): step is TestStep => step.id === settingsId && !isCallStep(step)),
    setSettings,
    // The number counts the steps, not the place: with three steps the new one is "Step 4", even
    // when added after the first.
    addTest: (after?: JobStep) => addStep(newTestStep(steps.length + 1), after),
    // The manager and reviewers form the panel. The Set keeps a manager who also reviews from
    // appearing twice, and the filter drops empty ids.
    addCall: (after?: JobStep) =>
      addStep(newCallStep(roleId, [...new Set([managerId, ...reviewers])].filter(Boolean)), after),
    changeStep(step: JobStep) {
      setSteps(withStep(steps, step))
      if (!isCallStep(step) && step.passMark) tick('pass')
    },
    tick,
    deleteStep,
    addBlock,
    changeBlock: (block: StepBlock) => setSteps(changeBlock(steps, block)),
    copyBlock,
    deleteBlock,
    moveTo,
  }
}
