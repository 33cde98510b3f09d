/*
 * Renders a one-line notice with a single action button and, if a close handler is given, an icon
 * button to close it. It keeps no state, so the caller has to stop rendering it once it is closed.
 */
import { X } from 'lucide-react'
import { Button } from '../../ui/button'

interface NewsStripProps {
  title: string
  text: string
  action: string
  onAction(): void
  /** what closing it is called */
  close?: string
  /**
   * Without it there is no close button, and `close` has no effect.
   */
  onClose?(): void
}

/** One line of news, with what to do about it. */
export const NewsStrip = ({ title, text, action, onAction, close = 'Dismiss', onClose }: NewsStripProps) => (
  <div
    role="status"
    className="vkx-fade-in mb-4 flex items-center gap-2 rounded-lg bg-violet-soft py-2 pr-2 pl-4 text-sm"
  >
    <p className="min-w-0 grow">
      <b className="font-semibold">{title}</b> {text}
    </p>
    <Button variant="outline" size="sm" className="bg-card" onClick={onAction}>
      {action}
    </Button>
    {onClose && (
      <Button variant="ghost" size="icon" aria-label={close} onClick={onClose}>
        <X />
      </Button>
    )}
  </div>
)
