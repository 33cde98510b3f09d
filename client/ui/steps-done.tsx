import { percentOf } from '../../model/numbers'
import { ProgressBar } from './progress'

interface StepsDoneProps {
  done: number
  total: number
  /** what is counted, such as "days" */
  unit: string
}

/** How far a long job is that doesn't need its screen. */
export const StepsDone = ({ done, total, unit }: StepsDoneProps) => (
  <div className="grid gap-2">
    <ProgressBar value={percentOf(done, total)} />
    <p className="num text-muted text-sm">
      {done} of {total} {unit}. You can close this: it goes on.
    </p>
  </div>
)
