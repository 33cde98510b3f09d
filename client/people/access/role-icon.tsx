/*
 * Draws the square icon tile for a role, either a built-in one or one of the company's own. Both
 * are hidden from screen readers, so the role's name has to stand beside them as text.
 */
import { IdCard } from 'lucide-react'
import type { Role } from '../../../model/access'
import { colorDot } from '../../../model/label-colors'
import type { RoleProfile } from '../../../model/people/access-page'
import { mergeClasses } from '../../ui/merge-classes'
import { ROLE_ICONS } from './roles'

/**
 * Shared size and shape, so that both kinds line up in one list.
 */
const TILE = 'grid size-9 shrink-0 place-items-center rounded-md [&_svg]:size-[18px]'

export function RoleIcon({ role, chosen = false }: { role: Role; chosen?: boolean }) {
  const Icon = ROLE_ICONS[role]
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(TILE, chosen ? 'bg-violet text-on-violet' : 'bg-surface text-muted')}
    >
      <Icon />
    </span>
  )
}

/** The company's own roles stand out by their colour. */
export function ProfileIcon({ color, chosen = false }: { color: RoleProfile['color']; chosen?: boolean }) {
  // One colour does both looks: solid behind the icon when chosen, else the icon's own colour over
  // a 13% tint of it.
  const ink = colorDot(color)
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(TILE, chosen && 'text-on-violet')}
      style={
        chosen
          ? { background: ink }
          : { background: `color-mix(in srgb, ${ink} 13%, transparent)`, color: ink }
      }
    >
      <IdCard />
    </span>
  )
}
