/*
 * Draws one notification as a button: the icon of its kind, its text, a small line of details and
 * a dot while it is unread. It keeps no state, so a row looks read only once its item says so, and
 * a click hands the whole item to onOpen.
 */
import type { NotifyItem } from '../../model/notify/methods'
import { agoShort } from '../core/device-dates'
import { onClock } from '../core/own-clock'
import { mergeClasses } from '../ui/merge-classes'
import { OutsideText } from '../ui/outside-text'
import { NotifyKindIcon } from './notify-kind-icon'
import { kindLabel } from './notify-list'

interface NotificationRowProps {
  item: NotifyItem
  onOpen(item: NotifyItem): void
  className?: string
  textClassName?: string
}

/**
 * The rest holds extra attributes, such as those for the quick look. They are spread first, so the
 * type, click handler and classes set here win.
 */
export function NotificationRow({ item, onOpen, className, textClassName, ...rest }: NotificationRowProps) {
  const { kind, link, text, by, at, read } = item
  // The dot stays in place when read and is only scaled to nothing, so that it can shrink
  // smoothly.
  return (
    <button
      {...rest}
      type="button"
      onClick={() => onOpen(item)}
      className={mergeClasses(
        'no-hit -outline-offset-2 flex w-full items-start gap-3 px-4 py-3 text-left transition-colors hover:bg-hover active:bg-hover',
        className,
      )}
    >
      <NotifyKindIcon kind={kind} link={link} />
      <span className="min-w-0 grow">
        <span
          className={mergeClasses(
            'text-sm [overflow-wrap:anywhere]',
            read ? 'text-muted' : 'font-medium',
            textClassName,
          )}
        >
          <OutsideText>{onClock(text)}</OutsideText>
        </span>
        <span className="num mt-0.5 block truncate text-faint text-xs">
          {[kindLabel(item), by, agoShort(at)].filter(Boolean).join(' · ')}
        </span>
      </span>
      <span
        className={mergeClasses(
          'mt-1.5 size-2 shrink-0 rounded-full bg-violet transition-[scale] starting:scale-0',
          read && 'scale-0',
        )}
      >
        {!read && <span className="sr-only">Unread</span>}
      </span>
    </button>
  )
}
