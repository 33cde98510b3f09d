/** A key to press. */
export function Kbd({ children }: { children: string }) {
  // The minimum width equals the height, so one letter stays square and longer names widen it.
  return (
    <kbd className="grid h-6 min-w-6 place-items-center rounded-sm border border-line-strong bg-surface px-1.5 font-medium font-sans text-muted text-xs">
      {children}
    </kbd>
  )
}
