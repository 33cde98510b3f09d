/*
 * Draws a short piece of text in a bordered chip. The optional icon is hidden from screen readers,
 * so the children must carry the meaning.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

export const InfoChip = ({ icon: Icon, children }: { icon?: LucideIcon; children: ReactNode }) => (
  <span className="inline-flex min-h-8 items-center gap-1.5 rounded-md border border-line bg-card px-3 py-1 text-sm [&_svg]:size-4 [&_svg]:shrink-0 [&_svg]:text-muted">
    {Icon && <Icon aria-hidden="true" />}
    {children}
  </span>
)
