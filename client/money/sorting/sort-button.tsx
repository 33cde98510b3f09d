/*
 * A button whose props are the sort request itself; a click passes them to openMoneySort, which
 * raises the opening event.
 */
import { Sparkles } from 'lucide-react'
import type { SortRequest } from '../../../model/money/sorting'
import { Button } from '../../ui/button'
import { openMoneySort } from './open-money-sort'

export const SortButton = (request: SortRequest) => (
  <Button variant="outline" data-tour="money-sort" onClick={() => openMoneySort(request)}>
    <Sparkles />
    Sort with Vexo
  </Button>
)
