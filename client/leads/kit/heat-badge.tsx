import { Flame } from 'lucide-react'
import type { Heat } from '../../../model/leads/lead'

/** How warm a lead is; a flame where it's hot, which alone says it as well. */
export const HeatBadge = ({ heat, label = true }: { heat: Heat; label?: boolean }) => (
  <span className="inline-flex items-center gap-1 text-compact text-muted">
    {heat === 'Hot' && <Flame role="img" aria-label={label ? undefined : 'Hot'} className="size-3.5" />}
    {label && heat}
  </span>
)
