/*
 * Draws one pressable person row: avatar, name above a second line, a task or note at the right,
 * and a chevron. Props not picked out by name, `onClick` among them, are spread onto `Row`, so
 * callers can add the props of `peekLink` without this component knowing them.
 */
import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { Avatar } from '../../ui/avatar'
import { Row } from '../../ui/layout'
import { passFocusOn } from '../../ui/pass-focus-on'

interface JoiningListRowProps {
  id: string
  name: string
  sub: string
  /** what somebody has to do */
  todo?: string
  note?: ReactNode
  onClick(): void
}

/** Somebody in the lists of the Joining page. */
export function JoiningListRow({ id, name, sub, todo, note, ...row }: JoiningListRowProps) {
  return (
    <Row ref={passFocusOn} {...row}>
      <Avatar id={id} name={name} />
      <span className="flex min-w-0 grow items-center gap-x-6 gap-y-1 max-sm:flex-wrap">
        <span className="min-w-0 grow max-sm:basis-full">
          <span className="block truncate font-medium text-sm">{name}</span>
          <span className="block text-compact text-muted sm:truncate">{sub}</span>
        </span>
        {(todo || note) && (
          <span className="shrink-0 text-compact text-muted">
            {todo ? <span className="font-medium text-warn">{todo}</span> : note}
          </span>
        )}
      </span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </Row>
  )
}
