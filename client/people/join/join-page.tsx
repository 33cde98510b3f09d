/*
 * Opens the joining form behind a personal link, and shows in its place a spinner, an error or the
 * message that the details are waiting for approval. The token loads the joiner and is then handed
 * to the steps, which save with it. Sending the last step switches to the waiting message without
 * loading anything again.
 */
import { useState } from 'react'
import type { Joiner } from '../../../model/people/joining'
import { errorString } from '../../core/error-texts'
import { RpcError, rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Loading } from '../../ui/loading'
import { MessagePage } from '../../ui/message-page'
import { JoiningSteps } from './joining-steps'

/** Where an invited person gives their details and signs, before they can sign in. */
export function JoinPage({ token }: { token: string }) {
  const { data: joiner, error } = useLoaded(() => rpc('join.load', token))
  // Kept apart from the loaded joiner, whose company and email the waiting message still needs.
  const [sent, setSent] = useState(false)
  // Replacing the entry changes the address without loading a page, so the message stays up, and
  // the back button doesn't find the used link.
  const showSent = () => {
    setSent(true)
    // the link is used up: reading the page again leads to the way in
    history.replaceState(null, '', '/')
  }
  return (
    <main className="quiet-scroll h-full overflow-y-auto">
      <div className="mx-auto max-w-[600px] px-5 pt-8">
        {!joiner && !error && <Loading label="Opening joining" />}
        {Boolean(error) && (
          <MessagePage
            title={isExpired(error) ? "This link doesn't work" : "Joining isn't open"}
            body={errorString(error)}
          />
        )}
        {joiner && !sent && <JoiningSteps token={token} loaded={joiner} onSent={showSent} />}
        {joiner && sent && <Sent joiner={joiner} />}
      </div>
    </main>
  )
}

/**
 * Anything can be thrown, so the class is checked before the code is read. Every other failure
 * gets the title that joining isn't open.
 */
const isExpired = (error: unknown) => error instanceof RpcError && error.code === 'expired'

/**
 * The email is the one that came with the link's data when the page opened.
 */
function Sent({ joiner: { company, email } }: { joiner: Joiner }) {
  return (
    <MessagePage
      title="Waiting for approval"
      body={
        <>
          {company.name}'s owner or People admin checks your details, usually within a day. There's nothing
          for you to do. You get one email at <strong className="font-medium text-foreground">{email}</strong>{' '}
          with your first steps. Then sign in with that same email: we send a code, no password.
        </>
      }
      action={
        <Button asChild>
          <a href="/">Done</a>
        </Button>
      }
    />
  )
}
