import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

/** How many documents ask their reader to confirm them. */
export function ToConfirm() {
  const { data } = useLoaded(() => rpc('waits.list', 'docs.confirm', { limit: 1 }))
  const count = data?.total ?? 0
  if (!count) return null
  return (
    <p role="note" className="mb-4 rounded-md bg-warn-soft p-3 text-sm">
      <b className="num font-semibold">{count}</b> {count === 1 ? 'document asks' : 'documents ask'} you to
      confirm you've read {count === 1 ? 'it' : 'them'}.
    </p>
  )
}
