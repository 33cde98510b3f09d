/*
 * Tells somebody with an address but no open workspace what they wait for, in the words of
 * `answer.line`. Mode `waiting` gets just that line, while `invite` adds a link to their inbox
 * and, where `config.signup` allows it, a way to set up a company instead.
 */
import { ErrorLine, InboxLink, OtherEmail, StepTitle } from './step-parts'
import type { SignIn } from './use-sign-in'

/** For those whose access waits, or who still have to accept an invitation. */
export function JoinerStep({ signIn }: { signIn: SignIn }) {
  // The same `sendCode` serves the email form without an argument; here it's called with `true`,
  // for a company of their own.
  const { answer, address, config, busy, error, sendCode, backToEmail } = signIn
  return (
    <div className="vkx-stagger">
      <OtherEmail onClick={() => backToEmail()} />
      <StepTitle title={answer.mode === 'waiting' ? 'Waiting for approval' : 'Finish joining'} />
      <p role="status" className="mb-4 text-muted text-reading">
        {answer.line}
      </p>
      {answer.mode === 'invite' && <InboxLink email={address} />}
      {answer.mode === 'invite' && config.signup && (
        <p className="mt-8 border-line border-t pt-5 text-compact text-muted">
          Not joining anybody?{' '}
          <button
            type="button"
            className="text-foreground underline underline-offset-2"
            disabled={busy}
            onClick={() => sendCode(true)}
          >
            Set up a company of your own
          </button>
          .
        </p>
      )}
      <ErrorLine>{error}</ErrorLine>
    </div>
  )
}
