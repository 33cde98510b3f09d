/*
 * Puts an icon, a title and an optional description at the top of a dialog. `tone` sets the
 * colours and the usual icon; `icon` replaces the icon alone.
 */
import { CircleHelp, Trash2, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { DialogDescription, DialogHeader, DialogTitle } from './dialog'
import { mergeClasses } from './merge-classes'

const CHIPS = {
  danger: { icon: Trash2, look: 'bg-bad-soft text-bad' },
  warn: { icon: TriangleAlert, look: 'bg-warn-soft text-warn' },
  neutral: { icon: CircleHelp, look: 'bg-violet-soft text-violet-ink' },
}

/** The head of every dialog that asks before a step. */
export function QuestionHeader({
  tone,
  icon,
  title,
  children,
}: {
  tone: keyof typeof CHIPS
  icon?: typeof Trash2
  title: string
  children?: ReactNode
}) {
  const Icon = icon ?? CHIPS[tone].icon
  // Text goes straight into the description. Other content gets a `div` that stands in for the
  // description's element through `asChild`, since Radix renders a paragraph there and a paragraph
  // can't hold blocks.
  return (
    <DialogHeader className="gap-3">
      <span className={mergeClasses('grid size-11 place-items-center rounded-lg', CHIPS[tone].look)}>
        <Icon className="size-5" aria-hidden="true" />
      </span>
      <DialogTitle>{title}</DialogTitle>
      {children && (
        <DialogDescription asChild={typeof children !== 'string'}>
          {typeof children === 'string' ? children : <div>{children}</div>}
        </DialogDescription>
      )}
    </DialogHeader>
  )
}
