/*
 * Works out one state for each entry of the plan from the steps that name it, after `shownSteps`
 * has matched those steps with their cards.
 */
import type { VexoConfirm, VexoReply } from '../../../../model/assistant/conversation'
import { type ShownStep, shownSteps } from './shown-steps'

export type PlanState = 'run' | 'wait' | 'fail' | 'done' | 'todo'

/** How far each entry of a reply's plan is. */
export function planStates(reply: VexoReply, confirms: Record<string, VexoConfirm>): PlanState[] {
  const all = shownSteps(reply, confirms)
  const isAllDone =
    reply.done && !reply.error && !reply.confirms.some(id => confirms[id]?.state === 'waiting')
  return reply.plan.map((_, place) => {
    // Steps count the entries from 1, places from 0.
    const steps = all.filter(({ step }) => step === place + 1)
    const has = (...states: ShownStep['state'][]) => steps.some(({ state }) => states.includes(state))
    // The order of these checks is a ranking: running beats waiting, and a failure or a no counts
    // only if no other step of the entry is done.
    if (has('run')) return 'run'
    if (has('wait')) return 'wait'
    if (has('fail', 'stop') && !has('done')) return 'fail'
    if (has('declined') && !has('done')) return 'todo'
    // An entry without steps is done once a step names a later one: a step with number 2 passes
    // the entry at place 0.
    const isPassed = all.some(({ step = 0 }) => step > place + 1)
    return steps.length || isAllDone || isPassed ? 'done' : 'todo'
  })
}
