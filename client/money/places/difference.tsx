import type { ReactNode } from 'react'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'

/** A statement and the books can only say the same once its lines are sorted. */
export const Difference = ({ toSort, children }: { toSort: number; children: ReactNode }) =>
  toSort ? <Badge tone="warn">{plural(toSort, 'line')} to sort</Badge> : <Badge tone="bad">{children}</Badge>
