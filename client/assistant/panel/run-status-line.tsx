import type { VexoReply, VexoStep } from '../../../model/assistant/conversation'
import { useVexo, type Vexo } from '../../core/vexo'

/** What a screen reader hears of the answer: its text would be read out over and over as it grows. */
export function RunStatusLine() {
  const vexo = useVexo()
  return (
    <p role="status" className="sr-only">
      {vexo && statusOf(vexo)}
    </p>
  )
}

function statusOf({ msgs, confirms }: Vexo) {
  const last = msgs.at(-1)
  if (last?.who !== 'vexo') return ''
  if (last.done && last.error) return `Vexo stopped: ${last.error}`
  if (last.done) return `Vexo has finished.${whatWaits(last, confirms)}`
  const step = last.steps.at(-1)
  return step ? `${step.label}: ${STATES[step.state]}` : 'Vexo is working.'
}

/** Whoever hears only that it has finished takes for done what waits for them. */
function whatWaits({ ask, confirms: ids }: VexoReply, confirms: Vexo['confirms']) {
  if (ids.some(id => confirms[id]?.state === 'waiting')) return ' Vexo needs your yes.'
  if (!ask || ask.answered) return ''
  return ` Vexo asked: ${ask.questions.map(({ question }) => question).join(' ')}`
}

const STATES: Record<VexoStep['state'], string> = {
  run: 'working',
  done: 'done',
  wait: 'waiting for your yes',
  fail: 'failed',
}
