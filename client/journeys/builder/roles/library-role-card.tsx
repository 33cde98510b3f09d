/*
 * Draws one library role as a single large button with its icon, name, blurb and a few badges. It
 * holds no state: the list decides whether the role is already in the journey and what a click
 * does.
 */
import { Check } from 'lucide-react'
import type { LibraryRole, RoleLibrary } from '../../../../model/journeys/role-library'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { KindIcon } from '../../../ui/workplace/palette'
import { roleIcon } from '../../role-icons'
import { familyName } from './families'

interface LibraryRoleCardProps {
  role: LibraryRole
  library: RoleLibrary
  /** the journey has it already */
  isHere: boolean
  onOpen(): void
}

/**
 * Everything inside is a span because a button may not contain block elements such as div or p.
 * The check mark gets an img role and a label since it is the only sign that the role was added,
 * and a screen reader would otherwise miss it.
 */
export const LibraryRoleCard = ({ role, library, isHere, onOpen }: LibraryRoleCardProps) => (
  <button
    type="button"
    onClick={onOpen}
    className="flex w-full items-start gap-3 rounded-lg border border-line p-3 text-left transition-colors hover:bg-hover"
  >
    <KindIcon icon={roleIcon(role.icon)} tone="violet" />
    <span className="min-w-0 grow">
      <span className="flex items-center gap-1.5 font-medium text-sm">
        {role.t}
        {isHere && <Check role="img" aria-label="Already in this journey" className="size-4 text-good" />}
      </span>
      <span className="line-clamp-2 text-compact text-muted">{role.blurb}</span>
      <span className="mt-2 flex flex-wrap gap-1">
        <Badge>{plural(role.steps.length, 'step')}</Badge>
        <Badge>{familyName(library, role.family)}</Badge>
        {role.metric && <Badge>{role.metric.name}</Badge>}
      </span>
    </span>
  </button>
)
