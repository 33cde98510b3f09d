import { Eye } from 'lucide-react'
import { useEffect } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import type { Boot } from '../../../model/shell/boot'
import { leaveViewAs } from '../../core/view-as'
import { Button } from '../../ui/button'

const TWICE_WITHIN = 450

/** Stands above everything while an owner looks at the app as somebody else. */
export function ViewAsBanner({
  viewAs: { name, profile, role, by },
}: {
  viewAs: NonNullable<Boot['viewAs']>
}) {
  useEffect(() => {
    let last = 0
    const onKey = ({ key, timeStamp }: KeyboardEvent) => {
      if (key !== 'Escape') return
      if (timeStamp - last < TWICE_WITHIN) leaveViewAs()
      last = timeStamp
    }
    addEventListener('keydown', onKey)
    return () => removeEventListener('keydown', onKey)
  }, [])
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
        Back to {by.split(' ')[0] || 'you'}
      </Button>
    </div>
  )
}
