import type { ComponentProps } from 'react'

/** A step in the middle of a text. */
export const LinkButton = (props: Omit<ComponentProps<'button'>, 'className' | 'type'>) => (
  <button
    {...props}
    type="button"
    className="no-hit relative font-medium text-violet-ink underline-offset-4 after:absolute after:-inset-x-2 after:-inset-y-3 hover:underline disabled:text-muted disabled:no-underline"
  />
)
