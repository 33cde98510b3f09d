/*
 * Catches errors thrown while rendering and shows a crash card in place of what broke. React first
 * calls getDerivedStateFromError, which puts a new reference into the state, then
 * componentDidCatch, which logs and reports under that same reference. Both boundaries share this
 * and differ in their render: one covers a page and can recover in place, the other covers the app
 * and loads it again.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react'
import { getNetState } from '../../core/net-state'
import { reportClientError } from '../entry/client-errors'
import { reloadIntoNewBuild } from '../entry/reload-into-new-build'
import { CrashCard } from './crash-card'

/**
 * A non-empty code is the sign that something was caught. The error can't serve for that, as code
 * may throw undefined.
 */
interface Caught {
  error?: unknown
  code: string
  /** the service couldn't be reached at that moment */
  isAway?: boolean
}

const RELOADED = /dynamically imported module|Importing a module script failed|ChunkLoadError|Loading chunk/i

/** The page's code is gone, as a newer build took its place. */
export const isModuleLoadError = (error: unknown) =>
  RELOADED.test(error instanceof Error ? error.message : String(error))

abstract class Boundary<Props extends { children: ReactNode }> extends Component<Props, Caught> {
  override state: Caught = { code: '' }
  abstract where: 'screen' | 'app'

  /**
   * The state of the connection is read at the moment of the crash and kept, so the card's words
   * don't change when the connection comes back.
   */
  static getDerivedStateFromError(error: unknown): Caught {
    const { offline, trouble } = getNetState()
    return { error, code: newCrashRef(), isAway: offline || trouble }
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    // biome-ignore lint/suspicious/noConsole: whoever helps finds by the reference what broke
    console.error(`[VexoKX ${this.state.code}]`, error, componentStack)
    // A missing module is logged to the console but not reported.
    if (isModuleLoadError(error)) return
    // Anything can be thrown, a plain string too; such a value has no stack, and the component
    // stack then has to say where it happened.
    const own = error instanceof Error ? error.stack : ''
    const stack = `[${this.where} ${this.state.code}] ${own}\n--- components ---\n${componentStack}`
    reportClientError(error, 'boundary', { stack })
  }

  /**
   * Emptying the code makes render return the children again. If they still throw, they are caught
   * anew under another reference.
   */
  protected clear = () => this.setState({ error: undefined, code: '' })
}

/** Keeps the frame around the page working when the page breaks. */
export class PageBoundary extends Boundary<{ children: ReactNode; onHome?(): void }> {
  where = 'screen' as const

  override render() {
    const { error, code, isAway } = this.state
    const { children, onHome } = this.props
    if (!code) return children
    // The crash is cleared first, or the card would still stand where the home page should appear.
    // Without onHome this stays undefined and the card has no home button.
    const home =
      onHome &&
      (() => {
        this.clear()
        onHome()
      })
    return isModuleLoadError(error) ? (
      <CrashCard
        title={isAway ? "This page couldn't be loaded" : 'VexoKX was updated'}
        body={
          isAway
            ? 'It needs a connection to open for the first time. Try again once you have one.'
            : 'A newer version is ready. Try again to load it; nothing you saved is lost.'
        }
        code={code}
        error={error}
        onRetry={reloadIntoNewBuild}
        onHome={home}
      />
    ) : (
      <CrashCard
        title="This page hit a problem"
        body="The rest of VexoKX is fine. Try again, or go home and come back to it."
        code={code}
        error={error}
        onRetry={this.clear}
        onHome={home}
      />
    )
  }
}

/**
 * Nothing of the app is left to go back to here, so both buttons load the page: one at the same
 * address, the other at the path without its query.
 */
export class AppBoundary extends Boundary<{ children: ReactNode }> {
  where = 'app' as const

  override render() {
    const { error, code } = this.state
    if (!code) return this.props.children
    return (
      <CrashCard
        full
        title="VexoKX hit a problem"
        body="Nothing you saved is lost. Try again to reload the app."
        code={code}
        error={error}
        onRetry={() => location.reload()}
        onHome={() => location.assign(location.pathname)}
      />
    )
  }
}

/**
 * Five random base-36 digits in capitals: a random 0.5 gives floor(18) = 18, which is "i" and ends
 * up as "I". Nothing checks for repeats.
 */
const newCrashRef = () =>
  `E-${Array.from({ length: 5 }, () => Math.floor(Math.random() * 36).toString(36))
    .join('')
    .toUpperCase()}`
