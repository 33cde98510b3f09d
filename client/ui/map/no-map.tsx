/*
 * Stands in for a map where the browser can't draw one. The caller's classes are merged last, so
 * its size or padding wins over the ones set here, and the note fills the place meant for the map.
 */
import { MapPinOff } from 'lucide-react'
import { mergeClasses } from '../merge-classes'

export function NoMap({ className }: { className?: string | undefined }) {
  return (
    <div
      role="note"
      className={mergeClasses(
        'flex flex-col items-center justify-center gap-1 rounded-lg border border-line bg-surface p-6 text-center',
        className,
      )}
    >
      <MapPinOff className="mb-1 size-5 text-muted" aria-hidden="true" />
      <p className="font-medium text-sm">Map isn't available on this device</p>
      <p className="max-w-[44ch] text-compact text-muted">
        This browser can't draw maps here. Everything else on the page still works.
      </p>
    </div>
  )
}
