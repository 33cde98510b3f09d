/*
 * Opens the joining steps for whoever holds an invite token, without a sign-in. The token gives
 * the API that loads the joiner, and the same API goes on to the steps for their later calls. Once
 * those report that everything is sent, the waiting page takes their place. A failed load is
 * turned into a message that fits its code.
 */
import { useState } from 'react'
import type { Joiner } from '../../../../model/people/joining'
import { errorString } from '../../../core/error-texts'
import { RpcError } from '../../../core/rpc'
import { SERVICE_ORIGIN } from '../../../core/service-origin'
import { useLoaded } from '../../../core/use-loaded'
import { Button } from '../../../ui/button'
import { focusPage } from '../../../ui/focus-restore'
import { Loading } from '../../../ui/loading'
import { MessagePage } from '../../../ui/message-page'
import { ErrorState } from '../../../ui/states'
import { JoinWaitingPage } from './join-waiting-page'
import { JoiningSteps } from './joining-steps'
import { useJoinApi } from './use-join-api'

/** Where an invited person gives their details and signs, before they can sign in. */
export function JoinInvite({ token }: { token: string }) {
  const join = useJoinApi(token, token)
  const { data: joiner, failure, reload } = useLoaded(() => join.call('join.load'))
  const [sent, setSent] = useState(false)
  // Nothing is fetched again here: the waiting page uses the joiner loaded at the start.
  const showSent = () => {
    setSent(true)
    focusPage()
    // the link is used up: reading the page again leads to the way in
    history.replaceState(null, '', '/')
  }
  // One branch shows at a time, and a loaded joiner wins over a failure, so a later failed load
  // doesn't throw anybody out of their form. `main` scrolls here, not the window, which is why
  // `useReading` listens for scrolling in the capture phase: an element's scroll event doesn't
  // bubble.
  return (
    <main tabIndex={-1} className="quiet-scroll relative h-full scroll-pb-32 overflow-y-auto outline-none">
      <div className="mx-auto max-w-[1080px] px-5 pt-8">
        {!joiner && !failure && <Loading label="Opening joining" />}
        {!joiner && Boolean(failure) && <NotOpen error={failure} retry={reload} />}
        {joiner && !sent && (
          <>
            <Logo {...joiner.company} />
            <JoiningSteps join={join} loaded={joiner} onSent={showSent} />
          </>
        )}
        {joiner && sent && <JoinWaitingPage joiner={joiner} />}
      </div>
    </main>
  )
}

/**
 * `logo` is a path put straight after the service's origin. Without one nothing is rendered, not
 * even the margin.
 */
const Logo = ({ name, logo }: Joiner['company']) =>
  logo && (
    // above the left edge of the steps
    <div className="mx-auto mb-6 max-w-[600px] lg:max-w-[940px]">
      <img src={SERVICE_ORIGIN + logo} alt={name} className="h-10 max-w-50 object-contain object-left" />
    </div>
  )

function NotOpen({ error, retry }: { error: unknown; retry(): void }) {
  // An error that isn't an `RpcError`, such as a lost connection, has no code here and so ends at
  // the page with a retry.
  const code = error instanceof RpcError ? error.code : ''
  // Having sent everything already is no error to the joiner, so this offers no retry.
  if (code === 'sent') return <MessagePage title="Waiting for approval" body={errorString(error)} />
  // Trying again can't help an expired link, so only that code goes on to the way in by email.
  if (code !== 'expired') return <ErrorState error={errorString(error)} retry={retry} />
  return (
    <MessagePage
      title="This link doesn't work"
      body="It has run out, or you have joined already. Go on with the email it came to: you can sign in there, or get a new link."
      action={
        <Button asChild>
          <a href="/">Continue with email</a>
        </Button>
      }
    />
  )
}
