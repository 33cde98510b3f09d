/*
 * Shows a number of flags as a warning badge, and nothing at all for zero or a missing number.
 */
import { Flag } from 'lucide-react'
import { plural, pluralWord } from '../../../model/words'
import { Badge } from '../../ui/badge'

export function FlagCount({ n = 0 }: { n?: number }) {
  if (!n) return null
  return (
    <span title={plural(n, 'flag')}>
      <Badge tone="warn">
        <Flag aria-hidden="true" />
        {n}
        <span className="sr-only"> {pluralWord(n, 'flag')}</span>
      </Badge>
    </span>
  )
}
