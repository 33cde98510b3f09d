/*
 * Lays out one line of a settings card: an icon, words that take the free width, and controls at
 * the end. Parts that aren't given leave no empty element behind.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'

interface SettingRowProps {
  icon: LucideIcon
  /**
   * An empty text counts as none, so a caller may pass a title that is sometimes empty.
   */
  title?: ReactNode
  desc?: ReactNode
  /** the icon says that this is at work */
  tinted?: boolean
  /** what it is set with; wide ones move below the words on phones */
  children?: ReactNode
  /**
   * On small screens the controls take a line of their own. Their left padding of 7 units is the
   * icon's 4 plus the gap's 3, which lines them up with the words.
   */
  wide?: boolean
}

export function SettingRow({ icon: Icon, title, desc, tinted = false, children, wide }: SettingRowProps) {
  return (
    <div
      className={mergeClasses(
        'flex items-start gap-x-3 gap-y-3 border-line border-t px-4 py-3 first:border-t-0',
        wide && 'max-sm:flex-wrap',
      )}
    >
      <Icon
        className={mergeClasses('mt-0.5 size-4 shrink-0', tinted ? 'text-violet-ink' : 'text-faint')}
        aria-hidden="true"
      />
      <div className="min-w-0 flex-1 text-sm">
        {title && <p className="font-medium">{title}</p>}
        {desc && <p className="text-compact text-muted">{desc}</p>}
      </div>
      {children && (
        <div
          className={mergeClasses(
            'flex shrink-0 items-center gap-2 self-center',
            wide && 'max-sm:w-full max-sm:pl-7',
          )}
        >
          {children}
        </div>
      )}
    </div>
  )
}
