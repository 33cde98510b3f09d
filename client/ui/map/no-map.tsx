import { MapPinOff } from 'lucide-react'
import { Component, type ReactNode } from 'react'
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

/** Shows something else once the map has failed. */
export class MapBoundary extends Component<
  { fallback: ReactNode; children: ReactNode },
  { failed: boolean }
> {
  override state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch(error: unknown) {
    // biome-ignore lint/suspicious/noConsole: says why somebody sees no map
    console.warn("[map] couldn't start", error)
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children
  }
}
