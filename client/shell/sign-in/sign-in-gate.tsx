/*
 * Chooses what stands on the page from the state that `useSession` reports: a splash, the sign-in
 * screen, a failure with a retry, or the content. `start` links them: the sign-in screen hands it
 * a new token, and the retry runs it without one. The content finds the boot data and the
 * session's actions in `AuthContext`, which exists in the ready state alone.
 */
import type { ReactNode } from 'react'
import { AuthContext } from '../../core/auth'
import { isFreshSignIn } from '../../core/sign-in-storage'
import { BrandLoader } from '../../ui/brand/brand-loader'
import { Button } from '../../ui/button'
import { OpeningCover } from './opening-cover'
import { SignInScreen } from './sign-in-screen'
import { useSession } from './use-session'

/** Shows its content to whoever is signed in, and the way in to everybody else. */
export function SignInGate({ children }: { children: ReactNode }) {
  const { session, start, signOut, reload, switchTo } = useSession()
  if (session.state === 'loading') return <GateSplash />
  if (session.state === 'signin') return <SignInScreen note={session.note} done={start} />
  if (session.state === 'error') return <LoadFailed {...session} retry={start} />
  return (
    <AuthContext value={{ boot: session.boot, params: session.params, signOut, reload, switchTo }}>
      {children}
    </AuthContext>
  )
}

export function GateSplash() {
  // `SignInScreen` sets this flag before it hands over the token, so its cover goes on here
  // instead of giving way to the loader.
  if (isFreshSignIn()) return <OpeningCover />
  return (
    <div className="grid h-full place-items-center">
      <BrandLoader label="Opening VexoKX" size={46} />
    </div>
  )
}

/**
 * The button wraps `retry` in a function because `start` takes an optional token, and would
 * otherwise get the click event as one.
 */
function LoadFailed({ message, isAway, retry }: { message: string; isAway: boolean; retry(): void }) {
  return (
    <div role="alert" className="grid h-full place-content-center gap-4 p-6 text-center">
      <h1 className="font-semibold text-xl">{isAway ? 'Just a moment' : "VexoKX didn't load"}</h1>
      <p className="max-w-md text-muted">{message}</p>
      <Button className="mx-auto" onClick={() => retry()}>
        Try again
      </Button>
    </div>
  )
}
