import { useEffect, useState } from 'react'
import { SORT_SCOPE_LABELS, type SortRequest, type SortScope } from '../../../model/money/sorting'
import { useApp } from '../../core/app-context'
import { useAppEvent } from '../../core/app-events'
import { DialogFor } from '../../ui/dialog-for'
import { openMoneySort } from './open-money-sort'
import { SortSheet } from './sort-sheet'

/** Opens what is proposed for the books: on somebody's word, or where the address of a page in Money asks for it. */
export function SortHost() {
  const [request, setRequest] = useState<SortRequest>()
  const {
    route: { page, params },
  } = useApp()
  const asked = page.startsWith('money') ? params.sort : undefined
  useAppEvent('vkx:money-sort', setRequest)
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever comes back to the page finds it open again
  useEffect(() => {
    if (asked) openMoneySort({ scope: asked in SORT_SCOPE_LABELS ? (asked as SortScope) : 'all' })
  }, [page, asked])
  return (
    <DialogFor value={request}>
      {(shown, open) => <SortSheet request={shown} open={open} onClose={() => setRequest(undefined)} />}
    </DialogFor>
  )
}
