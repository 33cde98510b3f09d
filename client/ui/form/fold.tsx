import { type ReactNode, useState } from 'react'
import { mergeClasses } from '../merge-classes'
import { Collapse } from '../motion'

interface FoldProps {
  /** what its button shows; parts of it can follow `group-aria-expanded:` */
  head: ReactNode | ((isOpen: boolean) => ReactNode)
  defaultOpen?: boolean
  className?: string
  buttonClassName: string
  contentClassName?: string
  children: ReactNode
}

/** A button that folds content open below it. */
export function Fold({
  head,
  defaultOpen = false,
  className,
  buttonClassName,
  contentClassName,
  children,
}: FoldProps) {
  const [open, setOpen] = useState(defaultOpen)
  return (
    <div className={className}>
      <button
        type="button"
        aria-expanded={open}
        onClick={() => setOpen(!open)}
        className={`group flex items-center text-left ${buttonClassName}`}
      >
        {typeof head === 'function' ? head(open) : head}
      </button>
      {/* wider than what it holds, so that focus rings aren't cut off */}
      <Collapse open={open} className="-mx-1">
        <div className={mergeClasses('px-1', contentClassName)}>{children}</div>
      </Collapse>
    </div>
  )
}
