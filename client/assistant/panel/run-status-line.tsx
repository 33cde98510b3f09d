import type { VexoMessage, VexoStep } from '../../../model/assistant/conversation'
import { useVexo } from '../../core/vexo'

/** What a screen reader hears of the answer: its text would be read out over and over as it grows. */
export const RunStatusLine = () => (
  <p role="status" className="sr-only">
    {statusOf(useVexo()?.msgs.at(-1))}
  </p>
)

function statusOf(last?: VexoMessage) {
  if (last?.who !== 'vexo') return ''
  if (last.done) return last.error ? `Vexo stopped: ${last.error}` : 'Vexo has finished.'
  const step = last.steps.at(-1)
  return step ? `${step.label}: ${STATES[step.state]}` : 'Vexo is working.'
}

const STATES: Record<VexoStep['state'], string> = {
  run: 'working',
  done: 'done',
  wait: 'waiting for your yes',
  fail: 'failed',
}
