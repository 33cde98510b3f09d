/**
 * Fixed notice for a closed job, announced politely through `role="status"`.
 */
export const ClosedNote = () => (
  <p role="status" className="mt-6 rounded-lg bg-warn-soft px-4 py-3 text-base text-warn">
    This job isn't taking applications any more.
  </p>
)
