/*
 * Draws an applicant's mark beside their name, with an optional second line. A hidden applicant
 * gets a dashed circle instead of an avatar, while the text is left to `shownName`, which is told
 * of the blindness too.
 */
import { EyeOff } from 'lucide-react'
import type { ReactNode } from 'react'
import { shownName } from '../../../model/hiring/application'
import { Avatar } from '../../ui/avatar'

interface CandidateAvatarProps {
  id: string
  name?: string
  /** nobody learns who it is before a decision */
  blind?: boolean
  /**
   * In pixels. The icon of a hidden applicant scales with it: 32 gives an icon of 13.44.
   */
  size?: number
  sub?: ReactNode
}

/** An applicant's mark and name. */
export function CandidateAvatar({ id, name = '', blind = false, size = 32, sub }: CandidateAvatarProps) {
  // A missing or empty name counts as hidden even when `blind` is false, as there is nothing to
  // make an avatar from.
  const isHidden = blind || !name
  return (
    <span className="flex min-w-0 items-center gap-3">
      {isHidden ? (
        <span
          aria-hidden="true"
          className="grid shrink-0 place-items-center rounded-full border border-line-strong border-dashed text-muted"
          style={{ width: size, height: size }}
        >
          <EyeOff size={size * 0.42} />
        </span>
      ) : (
        <Avatar name={name} size={size} />
      )}
      <span className="min-w-0">
        <span data-vexo-outside="" className="block truncate font-medium">
          {shownName({ id, name, blind })}
        </span>
        {sub && <span className="block truncate text-compact text-muted">{sub}</span>}
      </span>
    </span>
  )
}
