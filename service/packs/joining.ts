import { before, tradeSteps, week1 } from '../journeys'
import type { Pack } from './library/pack'

/** Papers and trainings are steps as well, each with its list. */
export function joiningSteps({ id, people: { documents, trainings, steps } }: Pack) {
  return tradeSteps([
    before(`${id}-papers`, 'J', 'document', 'Hand in your papers', { checklist: documents }),
    ...steps,
    week1(`${id}-trainings`, 'M', 'task', 'Give them the trainings that their work needs', {
      checklist: trainings,
    }),
  ])
}
