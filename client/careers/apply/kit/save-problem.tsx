/*
 * Shows the error of a save, and says the answer is kept only while that save is still waiting.
 */
import type { Save } from '../saves/save'

/** Why an answer isn't in yet. */
export function SaveProblem({ save }: { save: Save | undefined }) {
  if (!save?.error) return null
  return (
    <p role="alert" className="text-bad text-sm">
      {save.error}
      {save.state === 'waiting' && ' Your answer is kept on this device until then.'}
    </p>
  )
}
