/*
 * Shows somebody's avatar in one of three ways: a known person as usual, one known by name alone
 * with a dashed edge, and nobody as a dashed circle with an icon.
 */
import { UserRound } from 'lucide-react'
import { Avatar } from '../../ui/avatar'

interface PersonAvatarProps {
  person?: { id: string; name: string } | undefined
  /** of somebody who isn't among the company's people any more */
  name?: string | undefined
  size?: number
}

export function PersonAvatar({ person, name = '', size = 22 }: PersonAvatarProps) {
  // An empty name on the record also gives way to the separate one.
  const shown = person?.name || name
  // Only when both are missing is it "No one"; a person whose name is empty goes on below and
  // shows as "?".
  if (!person && !name)
    return (
      <span
        role="img"
        aria-label="No one"
        title="No one"
        className="grid shrink-0 place-items-center rounded-full border border-line-strong border-dashed text-faint"
        style={{ width: size, height: size }}
      >
        <UserRound aria-hidden="true" style={{ width: size * 0.55, height: size * 0.55 }} />
      </span>
    )
  return (
    <span role="img" aria-label={shown || 'Somebody'} title={shown} className="shrink-0">
      <Avatar id={person?.id} name={shown || '?'} size={size} dashed={!person} />
    </span>
  )
}
