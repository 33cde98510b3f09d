import type { VexoStep } from '../../../../model/assistant/conversation'
import { plural } from '../../../../model/words'

/** "2 actions"; nothing where there were none. Finding the way and opening a page are none. */
export function actionsText(steps: Pick<VexoStep, 'kind'>[]) {
  const count = steps.filter(({ kind }) => kind !== 'find' && kind !== 'open').length
  return count > 0 && plural(count, 'action')
}
