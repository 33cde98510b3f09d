/*
 * Draws the tinted icon of a notification, hidden from screen readers.
 */
import { mergeClasses } from '../ui/merge-classes'
import { TONES } from '../ui/tones'
import { notifyKindOf } from './notify-kinds'

interface NotifyKindIconProps {
  kind: string
  link?: string
  size?: 'md' | 'sm'
}

export function NotifyKindIcon({ kind, link, size = 'md' }: NotifyKindIconProps) {
  // The link counts as well as the kind: 'team' with a link to 'leads.lead' gets the trophy.
  const { icon: Icon, tone } = notifyKindOf(kind, link)
  const small = size === 'sm'
  return (
    <span
      aria-hidden="true"
      className={mergeClasses(
        'grid shrink-0 place-items-center rounded-md',
        small ? 'size-6' : 'size-8',
        TONES[tone],
      )}
    >
      <Icon size={small ? 14 : 16} />
    </span>
  )
}
