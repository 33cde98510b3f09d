/*
 * Draws the screen on which a signed-in person lets an outside app in or turns it away. The query
 * goes to useConsent, which returns the request, an error, the state of the connection and the
 * function that answers. From these the screen shows one of four things: an error, a wait, the
 * success or the question. Leaving from the error also drops the request that was kept.
 */
import { CircleCheck, TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { clearConnectHandoff } from '../../core/connect-handoff'
import { ArtPanel } from '../../ui/art-panel'
import { BrandLockup } from '../../ui/brand/brand-lockup'
import { Button } from '../../ui/button'
import { Spinner } from '../../ui/spinner'
import { ConsentRequest } from './consent-request'
import { shownName } from './shown-name'
import { useConsent } from './use-consent'

/** An outside AI app wants to act for whoever is signed in: who asks, for what, and the yes or no. */
export function ConnectScreen({ query }: { query: string }) {
  // The order of the checks below matters. An error comes first, as there may be no request to
  // show then, and asked must be there before the last two branches, which read the app's name
  // from it.
  const { asked, error, isConnected, busy, answer } = useConsent(query)
  return (
    <div className="grid h-full grid-cols-1 overflow-y-auto lg:grid-cols-[minmax(0,1.05fr)_minmax(0,1fr)]">
      <ArtPanel title="Your VexoKX," accent="in plain words.">
        Ask Claude, ChatGPT or your other AI app who is due a review, log a call, draft a job post or check
        what's overdue. It works with your access, and you can end it any time.
      </ArtPanel>
      <main className="flex min-h-full flex-col px-5 pb-8 sm:px-10">
        <div className="flex h-16 shrink-0 items-center lg:hidden">
          <BrandLockup />
        </div>
        <div className="mx-auto flex w-full max-w-[460px] grow flex-col justify-center py-6">
          {error ? (
            <Told icon={<TriangleAlert className="text-warn" />} title="This link can't be used" text={error}>
              <Button variant="outline" className="mt-6" onClick={openApp}>
                Open VexoKX
              </Button>
            </Told>
          ) : !asked ? (
            <p role="status" className="flex items-center justify-center gap-2.5 text-muted">
              <Spinner />
              Checking the request…
            </p>
          ) : isConnected ? (
            <Told
              icon={<CircleCheck className="text-good" />}
              title={`${shownName(asked)} is connected`}
              text={`Taking you back to ${shownName(asked)}…`}
            />
          ) : (
            <ConsentRequest asked={asked} busy={busy} onAnswer={answer} />
          )}
        </div>
      </main>
    </div>
  )
}

function openApp() {
  // Cleared before the page is left, so that the unusable request isn't taken up again when the
  // app starts.
  clearConnectHandoff()
  // Loads the app from its root and replaces the history entry, so the browser's Back doesn't
  // return to this link.
  location.replace('/')
}

interface ToldProps {
  icon: ReactNode
  title: string
  text: string
  /**
   * Room for a button under the text. The error uses it; the success has none, since the way back
   * is taken without a click.
   */
  children?: ReactNode
}

/**
 * Shared by the error and the success. The status role has screen readers announce the text when
 * it takes the place of the question or the wait.
 */
const Told = ({ icon, title, text, children }: ToldProps) => (
  <div role="status" className="text-center [&_svg]:mx-auto [&_svg]:size-10">
    {icon}
    <h1 className="mt-4 font-semibold text-2xl tracking-[-0.02em]">{title}</h1>
    <p className="mt-2 text-muted text-reading">{text}</p>
    {children}
  </div>
)
