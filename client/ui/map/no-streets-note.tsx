/** On the map itself, where its makers are named otherwise. */
export function NoStreetsNote() {
  return (
    <p className="pointer-events-none absolute right-3 bottom-2 z-10 rounded-sm bg-card px-1.5 py-0.5 text-2xs text-muted">
      Streets aren't available here.
    </p>
  )
}
