/*
 * Shows the form for the emailed code. The state and the requests belong to signIn, and this step
 * only connects them: typing goes to typeCode, submitting to checkCode and the link below to
 * sendCode. While a request is busy the box and both buttons are disabled, and the link also stays
 * disabled until resendIn has counted down to 0.
 */
import { useEffect } from 'react'
import { Button } from '../../ui/button'
import { CodeBox } from '../../ui/code-box'
import { Spinner } from '../../ui/spinner'
import { NOT_EMAILED } from '../../ui/toast-emailed'
import { ErrorLine, InboxLink, OtherEmail, StepTitle } from './step-parts'
import type { SignIn } from './use-sign-in'

/**
 * The mode only changes words here: signup mentions the company, signin names the button, and
 * others get the neutral text. Without config.mails the text no longer says a code was sent and
 * adds NOT_EMAILED.
 */
export function CodeStep({ signIn }: { signIn: SignIn }) {
  const {
    config,
    answer,
    address,
    code,
    typeCode,
    codeBox,
    busy,
    error,
    resendIn,
    sendCode,
    checkCode,
    backToEmail,
  } = signIn
  // Focuses the box on arrival and not on later renders, as long as signIn keeps the same ref
  // object.
  useEffect(() => codeBox.current?.focus(), [codeBox])
  const begin = answer.mode === 'signup' ? 'To set up your company, enter' : 'Enter'
  return (
    <form
      className="vkx-stagger"
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load the page anew.
        event.preventDefault()
        void checkCode()
      }}
    >
      <OtherEmail onClick={() => backToEmail()} />
      <StepTitle title="Check your email">
        {begin} the 6-digit code {config.mails ? 'we sent to' : 'for'}{' '}
        <strong className="font-medium text-foreground">{address}</strong>. It works for 10 minutes.
        {!config.mails && ` ${NOT_EMAILED}`}
      </StepTitle>
      <div className="pa-field">
        <CodeBox ref={codeBox} value={code} onChange={typeCode} disabled={busy} invalid={Boolean(error)} />
      </div>
      <ErrorLine>{error}</ErrorLine>
      <Button
        type="submit"
        className="pa-cta mt-2 h-11 w-full text-reading"
        disabled={busy || code.length < 6}
      >
        {busy && <Spinner />}
        {answer.mode === 'signin' ? 'Sign in' : 'Continue'}
      </Button>
      <div className="mt-6 flex flex-col items-center gap-3 text-compact text-muted">
        <InboxLink email={address} />
        <p>
          No email? Check spam, or{' '}
          <button
            type="button"
            className="num font-medium text-foreground underline underline-offset-2 disabled:text-muted disabled:no-underline"
            disabled={busy || resendIn > 0}
            onClick={() => sendCode()}
          >
            {resendIn > 0 ? `send another in ${resendIn}s` : 'send another code'}
          </button>
        </p>
      </div>
    </form>
  )
}
