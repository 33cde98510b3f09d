/*
 * Names the person being viewed and gives two ways out, a button and a double Escape, both ending
 * in `leaveViewAs`.
 */
import { Eye } from 'lucide-react'
import { useRef } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import { firstName } from '../../../model/names'
import type { Boot } from '../../../model/shell/boot'
import { leaveViewAs } from '../../core/view-as'
import { Button } from '../../ui/button'
import { useWindowKeys } from '../../ui/use-window-keys'

const TWICE_WITHIN = 450

/** Stands above everything while an owner looks at the app as somebody else. */
export function ViewAsBanner({
  viewAs: { name, profile, role, by },
}: {
  viewAs: NonNullable<Boot['viewAs']>
}) {
  // A ref, since the time of the last Escape must outlast renders but needn't cause one.
  const lastEscape = useRef(0)
  useWindowKeys(({ key, timeStamp }) => {
    if (key !== 'Escape') return
    // Time stamps are in milliseconds: Escapes at 1000 and 1300 are 300 apart and leave, at 1000
    // and 1500 they don't. The later one is kept, so a third at 1800 would leave.
    if (timeStamp - lastEscape.current < TWICE_WITHIN) leaveViewAs()
    lastEscape.current = timeStamp
  })
  return (
    <div role="status" className="flex items-center gap-2 bg-warn-soft px-3 py-1.5 text-compact text-warn">
      <Eye className="size-4 shrink-0" aria-hidden="true" />
      <p className="min-w-0 grow truncate">
        <strong className="font-semibold">Viewing as {name}</strong> · {profile || ROLE_LABELS[role]}
        <span className="max-md:hidden">
          {' '}
          · Read-only: you see what they see. Nothing you click changes anything or sends anything.
        </span>
      </p>
      <Button size="sm" variant="outline" onClick={leaveViewAs}>
        Back to {by ? firstName(by) : 'you'}
      </Button>
    </div>
  )
}
