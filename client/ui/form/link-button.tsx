import type { ReactNode } from 'react'

interface LinkButtonProps {
  onClick(): void
  disabled?: boolean
  children: ReactNode
}

/** A step in the middle of a text. */
export function LinkButton({ onClick, disabled, children }: LinkButtonProps) {
  return (
    <button
      type="button"
      onClick={onClick}
      disabled={disabled}
      className="no-hit relative font-medium text-violet-ink underline-offset-4 after:absolute after:-inset-x-2 after:-inset-y-3 hover:underline disabled:text-muted disabled:no-underline"
    >
      {children}
    </button>
  )
}
