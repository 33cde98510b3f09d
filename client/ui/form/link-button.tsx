import type { ComponentProps } from 'react'
import { mergeClasses } from '../merge-classes'

interface LinkButtonProps extends Omit<ComponentProps<'button'>, 'className' | 'type'> {
  /** there for whoever looks for it */
  quiet?: boolean
}

/** A step in the middle of a text. */
export const LinkButton = ({ quiet = false, ...rest }: LinkButtonProps) => (
  <button
    {...rest}
    type="button"
    className={mergeClasses(
      'no-hit relative font-medium [text-align:inherit] underline-offset-4 after:absolute after:-inset-x-2 after:-inset-y-3 hover:underline disabled:text-muted disabled:no-underline',
      quiet ? 'text-muted hover:text-foreground' : 'text-violet-ink',
    )}
  />
)
