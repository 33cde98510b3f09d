/*
 * Lays out one row: a mark with the joining line beneath it, and a label that is a button only
 * where there are children to open into. What somebody chose by clicking wins over `opensItself`;
 * until the first click the row opens and closes as that prop changes. The choice lives in the row
 * itself and is gone once the row is unmounted.
 */
import { ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { mergeClasses } from '../../../ui/merge-classes'
import { Collapse } from '../../../ui/motion'

interface TrailRowProps {
  mark: ReactNode
  label: ReactNode
  /**
   * Ends the joining line at this mark and drops the space below the row.
   */
  isLast: boolean
  /** stands under an entry of the plan */
  isSmall?: boolean
  /** until somebody opens or closes it */
  opensItself?: boolean
  /** what it opens into */
  children?: ReactNode
}

/** One row of what the assistant did, joined to the next by a line. */
export function TrailRow({ mark, label, isLast, isSmall, opensItself = false, children }: TrailRowProps) {
  // Undefined means that nobody chose yet, which has to stay apart from false: with `opensItself`
  // true, a click stores false and `??` keeps the row closed, where `||` would open it again.
  const [chosen, setChosen] = useState<boolean>()
  const open = chosen ?? opensItself
  // Shared by the button and the plain label, so rows line up whether or not they open.
  const line = mergeClasses(
    'flex w-full min-w-0 items-baseline gap-2 text-left text-compact coarse:py-1.5',
    isSmall ? 'py-px' : 'py-[3px]',
  )
  return (
    <li className="flex gap-2.5">
      <span className={mergeClasses('flex shrink-0 flex-col items-center', isSmall ? 'w-4' : 'w-[18px]')}>
        <span className={mergeClasses('grid place-items-center coarse:h-8', isSmall ? 'h-5' : 'h-6')}>
          {mark}
        </span>
        {!isLast && <span className="w-px grow bg-line" />}
      </span>
      <div className={mergeClasses('min-w-0 grow', !isLast && 'pb-1.5')}>
        {children ? (
          <>
            <button
              type="button"
              aria-expanded={open}
              onClick={() => setChosen(!open)}
              className={`${line} group no-hit rounded-sm`}
            >
              {label}
              <ChevronRight
                aria-hidden="true"
                className="mt-0.5 size-3.5 shrink-0 self-start text-faint opacity-0 transition-[rotate,opacity] duration-200 group-hover:opacity-100 group-focus-visible:opacity-100 group-aria-expanded:rotate-90 group-aria-expanded:opacity-100"
              />
            </button>
            <Collapse open={open} className="-mx-1 px-1">
              <div className="py-1.5">{children}</div>
            </Collapse>
          </>
        ) : (
          <div className={line}>{label}</div>
        )}
      </div>
    </li>
  )
}
