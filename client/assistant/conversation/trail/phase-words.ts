import type { VexoPhase } from '../../../../model/assistant/conversation'
import { type LabelledModule, MODULE_LABELS } from '../../../../model/assistant/module-labels'

/** What the assistant says of each phase, one after another; {s} is the part of the product it is busy with. */
const PHASE_WORDS: Record<VexoPhase, string[]> = {
  think: [
    'Thinking',
    'Working it out',
    'Lining things up',
    'Weighing it up',
    'Checking the details',
    'Putting it together',
  ],
  find: ['Finding the way in', 'Looking through VexoKX', 'Choosing the right action'],
  read: ['Reading {s}', 'Gathering the facts', 'Looking at {s}', 'Checking {s}'],
  change: ['Updating {s}', 'Making the change', 'Saving it in {s}', 'Writing it down'],
}

export function phaseWords(phase: string, module = '') {
  const words = PHASE_WORDS[phase as VexoPhase] ?? PHASE_WORDS.think
  return words.map(phrase => phrase.replace('{s}', MODULE_LABELS[module as LabelledModule] ?? 'VexoKX'))
}
