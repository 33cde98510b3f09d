import { percentOf } from '../../model/numbers'
import { ProgressBar } from './progress'

interface StepsDoneProps {
  done: number
  total: number
  /** what is counted, such as "days" */
  unit: string
  /** why it can't be followed any more */
  refusal: string
}

/** How far a long job is that doesn't need its screen. */
export const StepsDone = ({ done, total, unit, refusal }: StepsDoneProps) => (
  <div className="grid gap-2">
    <ProgressBar value={percentOf(done, total)} />
    <p className="num text-muted text-sm">
      {done} of {total} {unit}. {refusal || 'You can leave meanwhile.'}
    </p>
  </div>
)
