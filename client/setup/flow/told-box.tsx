import { Info, type LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

/** What a question tells rather than asks, or what follows from its answers. */
export const ToldBox = ({ icon: Icon = Info, children }: { icon?: LucideIcon; children: ReactNode }) => (
  <div className="flex items-start gap-3 rounded-lg bg-surface px-4 py-3 text-sm">
    <Icon className="mt-0.5 size-4 shrink-0 text-muted" aria-hidden="true" />
    <p className="min-w-0">{children}</p>
  </div>
)
