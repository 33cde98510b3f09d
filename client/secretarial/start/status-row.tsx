/*
 * Lays out one waiting item as a toned icon, two lines of text and an action, which wrap where
 * space is short. The action may be any node, so callers can pass false from a condition and no
 * button appears.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { Row } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { TONES, type Tone } from '../../ui/tones'

interface StatusRowProps {
  icon: LucideIcon
  tone: Tone
  title: string
  text: string
  action: ReactNode
}

/** Something that waits, and the way on. */
export const StatusRow = ({ icon: Icon, tone, title, text, action }: StatusRowProps) => (
  <Row className="flex-wrap">
    <span className={mergeClasses('grid size-9 shrink-0 place-items-center rounded-md', TONES[tone])}>
      <Icon aria-hidden="true" className="size-4.5" />
    </span>
    <span className="min-w-0 grow basis-56">
      <span className="block font-medium text-sm">{title}</span>
      <span className="block text-compact text-muted">{text}</span>
    </span>
    <span className="max-sm:ml-12">{action}</span>
  </Row>
)
