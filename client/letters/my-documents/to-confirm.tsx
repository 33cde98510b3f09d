/** How many documents ask their reader to confirm them. */
export function ToConfirm({ count }: { count: number }) {
  if (!count) return null
  return (
    <p role="note" className="mb-4 rounded-md bg-warn-soft p-3 text-sm">
      <b className="num font-semibold">{count}</b> {count === 1 ? 'document asks' : 'documents ask'} you to
      confirm you've read {count === 1 ? 'it' : 'them'}.
    </p>
  )
}
