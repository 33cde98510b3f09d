/*
 * Draws the frame around an editor: a header with icon, title and hint, then the caller's fields,
 * then a row of buttons. It keeps no state; its buttons only call what the caller hands in.
 */
import { Trash2, X } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from './button'
import { ICON_BUTTON } from './toolbar'

interface PanelFrameProps {
  icon: ReactNode
  title: string
  hint: string
  closeLabel: string
  /**
   * `run` is called straight from the click, without a question in between, so a caller that wants
   * one asks it there.
   */
  remove: { label: string; run(): void }
  /**
   * The cross and Done both call this, so it can't tell them apart.
   */
  onClose(): void
  /** beside Delete and Done */
  more?: ReactNode
  children: ReactNode
}

/** What every part of what is built is edited in: its name above, Delete and Done below. */
export const PanelFrame = ({
  icon,
  title,
  hint,
  closeLabel,
  remove,
  onClose,
  more,
  children,
}: PanelFrameProps) => (
  <div className="grid gap-5">
    <header className="flex items-start gap-3">
      {icon}
      <div className="min-w-0 grow">
        <h2 className="font-semibold text-base">{title}</h2>
        <p className="text-compact text-muted">{hint}</p>
      </div>
      <button type="button" aria-label={closeLabel} className={ICON_BUTTON} onClick={onClose}>
        <X />
      </button>
    </header>
    {children}
    <footer className="flex items-center gap-2">
      <Button variant="ghost" className="text-bad" onClick={remove.run}>
        <Trash2 />
        {remove.label}
      </Button>
      {more}
      <Button className="ml-auto" onClick={onClose}>
        Done
      </Button>
    </footer>
  </div>
)
