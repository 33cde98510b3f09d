import type { UndoPlan } from '../../model/undo/methods'
import { Effects } from '../ui/effects'

/** What undoing does, what stays, and what comes next. */
export function UndoEffects({ plan: { will, stays, then } }: { plan: UndoPlan }) {
  return (
    <div className="space-y-3 text-sm">
      <Effects title="This will" items={will} />
      <Effects title="Stays as it is" items={stays} />
      {then && <p className="text-muted">{then}</p>}
    </div>
  )
}
