/*
 * A full-width button with a title and an optional line of explanation, for answers that take
 * effect on one press.
 */
import type { ComponentProps, ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * The native `title` is plain text for a tooltip, so it is left out to let `title` be any node
 * here.
 */
type BigChoiceProps = Omit<ComponentProps<'button'>, 'title'> & { title: ReactNode; desc?: ReactNode }

/** An answer that counts as soon as it's pressed. */
export const BigChoice = ({ title, desc, className, ...rest }: BigChoiceProps) => (
  <button
    type="button"
    {...rest}
    className={mergeClasses(
      'no-hit min-h-14 w-full rounded-lg border border-line-strong bg-card px-4 py-2.5 text-left transition-colors hover:bg-hover active:bg-hover',
      className,
    )}
  >
    <span className="block font-medium text-sm">{title}</span>
    {desc && <span className="block text-compact text-muted">{desc}</span>}
  </button>
)
