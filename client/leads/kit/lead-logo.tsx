import type { Lead } from '../../../model/leads/lead'
import { initials } from '../../../model/names'
import { mergeClasses } from '../../ui/merge-classes'

interface LeadLogoProps {
  lead: Pick<Lead, 'name'>
  size?: number
  className?: string
}

/** Square, as colleagues are round. Drawn here: fetching an icon would tell somebody outside whom a company sells to. */
export function LeadLogo({ lead, size = 40, className }: LeadLogoProps) {
  return (
    <span
      aria-hidden="true"
      data-initials={initials(lead.name)}
      className={mergeClasses(
        'grid shrink-0 place-items-center rounded-md bg-surface font-semibold text-compact text-muted before:content-[attr(data-initials)]',
        size > 40 && 'text-reading',
        className,
      )}
      style={{ width: size, height: size }}
    />
  )
}
