/*
 * Shows a handful of choices as a listbox of buttons with a single tab stop, from which the arrow
 * keys move the focus. On mount the focus goes to the chosen option, and pressing a button hands
 * its id to `onChoose`. It keeps no state of its own: the parent passes the new `value` back and
 * decides when to close. The row style and the check mark are exported too, so a row outside the
 * list can look the same.
 */
import { Check } from 'lucide-react'
import { type KeyboardEvent, type ReactNode, useEffect, useRef } from 'react'
import { mergeClasses } from '../merge-classes'
import { placeAfter } from '../place-after'

interface Choice {
  id: string
  label: string
  /** stands in muted text at the end */
  note?: ReactNode
}

interface ChoiceListProps {
  label: string
  choices: Choice[]
  value: string
  onChoose(id: string): void
  className?: string
}

/** One of a few, in a popover; the arrow keys walk through them. */
export function ChoiceList({ label, choices, value, onChoose, className }: ChoiceListProps) {
  const list = useRef<HTMLDivElement>(null)
  // -1 when `value` is none of the choices: then no option is marked as selected, and `Math.max(0,
  // -1)` makes the first one the tab stop, so the list can still be entered.
  const chosen = choices.findIndex(({ id }) => id === value)
  const options = () => [...(list.current?.querySelectorAll<HTMLElement>('[role=option]') ?? [])]

  useEffect(() => {
    const option = list.current?.querySelector<HTMLElement>('[tabindex="0"]')
    if (!list.current || !option) return
    // scrolls this list only: the popover around it isn't in its place yet
    option.focus({ preventScroll: true })
    // `offsetTop` counts from the list because the list is `relative`. An option 400px down in a
    // list 320px high gives 240; a negative result is held at 0 by the browser.
    list.current.scrollTop = option.offsetTop - list.current.clientHeight / 2
  }, [])

  const move = (event: KeyboardEvent) => {
    const all = options()
    // A key that leads to no option leaves `target` undefined, and the event then goes on
    // untouched, so Enter and Tab keep their usual effect.
    const target = all[placeAfter(event.key, all.indexOf(event.target as HTMLElement), all.length)]
    if (!target) return
    event.preventDefault()
    target.focus()
  }

  return (
    <div
      ref={list}
      role="listbox"
      aria-label={label}
      onKeyDown={move}
      className={mergeClasses(
        'quiet-scroll relative max-h-80 w-60 overflow-y-auto overscroll-contain p-1',
        className,
      )}
    >
      {choices.map(({ id, label, note }, place) => (
        <button
          key={id}
          type="button"
          role="option"
          aria-selected={place === chosen}
          tabIndex={place === Math.max(0, chosen) ? 0 : -1}
          onClick={() => onChoose(id)}
          className={CHOICE}
        >
          <span className="grow truncate">{label}</span>
          {note != null && <span className="num shrink-0 text-compact text-muted">{note}</span>}
          <ChosenMark on={place === chosen} />
        </button>
      ))}
    </div>
  )
}

export const CHOICE =
  'no-hit flex min-h-9 w-full items-center gap-2 rounded-md px-2.5 text-left text-sm transition-colors ' +
  'hover:bg-hover focus-visible:-outline-offset-2 max-sm:min-h-11'

/**
 * Hidden with `invisible` and not left out, so every row keeps the same room for its label whether
 * chosen or not.
 */
export const ChosenMark = ({ on }: { on: boolean }) => (
  <Check className={mergeClasses('size-4 shrink-0 text-violet-ink', !on && 'invisible')} aria-hidden="true" />
)
