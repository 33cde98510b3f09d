import { Building2, Phone, Video } from 'lucide-react'
import { inviteInBrief, inviteTextOf, withCallDefaults } from '../../../../model/hiring/invite'
import { CALL_MODES, type CallStep } from '../../../../model/hiring/steps'
import { mergeClasses } from '../../../ui/merge-classes'
import { PanelAvatars } from '../../calls/panel-avatars'
import { useTeam } from '../../kit/use-team'

const ICONS = { video: Video, phone: Phone, 'in-person': Building2 }

interface CallStepCardProps {
  step: CallStep
  /** of the job */
  roleId: string
  isOpen: boolean
  onOpen(): void
}

/** A live call as it stands among the steps. */
export function CallStepCard({ step, roleId, isOpen, onOpen }: CallStepCardProps) {
  const { t, mode, minutes, panel, group } = withCallDefaults(step)
  const Icon = ICONS[mode]
  // whoever left since isn't there
  const present = useTeam().filter(({ id }) => panel.includes(id))
  return (
    <button
      type="button"
      aria-current={isOpen || undefined}
      aria-label={`Live call settings: ${t}`}
      onClick={onOpen}
      className={mergeClasses(
        'grid w-full gap-1 rounded-md border border-line bg-card p-3 text-left text-sm transition-colors hover:border-line-strong',
        isOpen && 'border-violet ring-3 ring-violet/20',
      )}
    >
      <span className="flex items-center gap-2 font-medium">
        <Icon aria-hidden="true" className="size-4 text-muted" />
        Live call, {CALL_MODES[mode].toLowerCase()}
      </span>
      <span className="text-compact text-muted">
        {minutes} min, {group ? `up to ${group.max} together` : 'one at a time'}
      </span>
      <span className="flex items-center gap-2 text-compact text-muted">
        {present.length > 0 && <PanelAvatars panel={present} size={20} />}
        {present.length ? `${present.length} on the panel` : 'No panel yet'}
      </span>
      <span className="mt-1 line-clamp-2 text-compact text-faint">
        {inviteInBrief(inviteTextOf(step, roleId))}
      </span>
    </button>
  )
}
