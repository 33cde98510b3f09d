import { Component, type ReactNode } from 'react'

/** Shows something else once a part of the page has failed, or couldn't be fetched. */
export class FallbackBoundary extends Component<
  { fallback: ReactNode; children: ReactNode },
  { failed: boolean }
> {
  override state = { failed: false }

  static getDerivedStateFromError() {
    return { failed: true }
  }

  override componentDidCatch(error: unknown) {
    // biome-ignore lint/suspicious/noConsole: says why somebody sees less
    console.warn("[VexoKX] couldn't draw this part", error)
  }

  override render() {
    return this.state.failed ? this.props.fallback : this.props.children
  }
}
