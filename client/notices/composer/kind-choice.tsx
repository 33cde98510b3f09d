/*
 * Draws the kinds of notice as cards to pick one from. Under each card lies a real radio button,
 * hidden from sight only, so the browser does the arrow keys, the focus and the single choice. The
 * parent holds the chosen kind.
 */
import { useId } from 'react'
import { NOTICE_KINDS, type NoticeKind } from '../../../model/notices/notice'
import { NoticeKindIcon } from '../kit/notice-kind-icon'
import { KIND_LOOKS } from '../kit/notice-kinds'

interface KindChoiceProps {
  value: NoticeKind
  onChange(kind: NoticeKind): void
}

/**
 * The input sits inside its label, so a click anywhere on the card picks it, and hint and label
 * together make up its accessible name. The card shows the input's state through `has-checked` and
 * `has-focus-visible`; hiding the input with `display: none` would take away focus and keys.
 */
export function KindChoice({ value, onChange }: KindChoiceProps) {
  // Radios with the same `name` form one group. An id made for each instance keeps two of these on
  // one page from unchecking each other.
  const name = useId()
  return (
    <div role="radiogroup" aria-label="Kind" className="grid grid-cols-2 gap-2 sm:grid-cols-3">
      {NOTICE_KINDS.map(kind => (
        <label
          key={kind}
          className="relative flex cursor-pointer items-center gap-2.5 rounded-lg border border-line-strong bg-card p-2.5 transition-colors hover:bg-hover has-checked:border-violet has-checked:bg-violet-soft has-focus-visible:outline-2 has-focus-visible:outline-violet has-focus-visible:outline-offset-2"
        >
          <input
            type="radio"
            name={name}
            checked={kind === value}
            onChange={() => onChange(kind)}
            className="sr-only"
          />
          <NoticeKindIcon kind={kind} size={32} />
          <span className="min-w-0">
            <span className="block font-medium text-sm">{KIND_LOOKS[kind].label}</span>
            <span className="block text-muted text-xs">{KIND_LOOKS[kind].hint}</span>
          </span>
        </label>
      ))}
    </div>
  )
}
