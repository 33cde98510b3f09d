/*
 * Frames one setting as a titled section: a row with the picture, title, text and action, and the
 * block's own content below it. The title is both the heading and the section's accessible name.
 */
import type { ReactNode } from 'react'

interface SettingsBlockProps {
  title: string
  /** before the title */
  picture?: ReactNode
  text?: ReactNode
  /**
   * May be false as well, as when a caller passes a condition; its wrapper is then left out.
   */
  action?: ReactNode
  /**
   * An empty list still counts as children, so the wrapper is drawn and hides itself when nothing
   * is in it.
   */
  children?: ReactNode
}

/** One thing that all letters share. */
export const SettingsBlock = ({ title, picture, text, action, children }: SettingsBlockProps) => (
  <section aria-label={title} className="rounded-md border border-line px-4 py-3">
    <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
      {picture}
      <div className="min-w-0 grow basis-44">
        <h3 className="font-medium text-sm">{title}</h3>
        {text && <p className="text-compact text-muted">{text}</p>}
      </div>
      {action && <div className="ml-auto flex shrink-0 items-center gap-1">{action}</div>}
    </div>
    {children && <div className="mt-3 grid gap-3 empty:hidden">{children}</div>}
  </section>
)
