import { durationText } from '../../../model/durations'

/** Beside hours worked: what was taken off them, and why. */
export function Deducted({ min, why }: { min: number | undefined; why?: string | undefined }) {
  if (!min) return null
  return (
    <span className="num text-compact text-warn" title={why && `Taken off: ${why}`}>
      ({durationText(min)} deducted
      {why && <span className="sr-only">: {why}</span>})
    </span>
  )
}
