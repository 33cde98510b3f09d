/*
 * Renders the form where somebody types their address and asks for a code. `signIn` owns the
 * state: `email` drives the field, submitting calls `sendCode`, and `busy` makes the field
 * read-only and disables the button. A `welcome` changes title, hint and label, and hides the list
 * at the foot. Suggestion and error share the room under the field, which keeps a minimum height
 * so that the button doesn't jump.
 */
import { isConnecting } from '../../core/connect-handoff'
import { suggestEmail } from '../../core/sign-in-form'
import { Button } from '../../ui/button'
import { Input } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { ErrorLine, StepTitle, TermsLinks } from './step-parts'
import type { SignIn } from './use-sign-in'

export function EmailStep({ signIn, note }: { signIn: SignIn; note?: string }) {
  const { welcome, config, email, setEmail, address, busy, error, sendCode } = signIn
  // With a suggestion and no error, the suggestion takes `min-h-9` itself and `ErrorLine` isn't
  // rendered. With an error both may show, and `ErrorLine` holds the height; with neither, an
  // empty `ErrorLine` does.
  const meant = suggestEmail(email)
  // Needs all three at once: `signup` false, `paused` true and `mode` set to 'open', say, give
  // true, while 'closed' gives false and newcomers get no hint. As `signup` must be off, the two
  // "New to VexoKX?" hints can't both appear.
  const full = !config.signup && config.paused && config.mode !== 'closed'
  return (
    <form
      className="vkx-stagger"
      onSubmit={event => {
        // Otherwise the browser would submit the form itself and load the page anew, losing what
        // `signIn` holds.
        event.preventDefault()
        void sendCode()
      }}
    >
      {config.announcement && (
        <p className="mb-6 rounded-md bg-surface px-3 py-2.5 text-sm">{config.announcement}</p>
      )}
      <StepTitle title={welcome ? 'Sign in' : 'Welcome to VexoKX'}>
        {welcome
          ? `Use the email you applied with${welcome.hint ? `: ${welcome.hint}` : ''}.`
          : config.signup
            ? 'Sign in, or set up your company in a minute.'
            : 'Sign in with the email your company uses.'}
      </StepTitle>
      {isConnecting() && (
        <p className="mb-4 rounded-md bg-violet-soft px-3 py-2.5 text-sm text-violet-ink">
          Sign in to connect your AI app to VexoKX.
        </p>
      )}
      {note && <p className="mb-4 rounded-md bg-warn-soft px-3 py-2.5 text-sm text-warn">{note}</p>}
      <label htmlFor="email" className="mb-1.5 block font-medium text-sm">
        {welcome ? 'Email' : 'Work email'}
      </label>
      <Input
        id="email"
        data-tour="si-email"
        type="email"
        autoComplete="email"
        placeholder="you@company.com"
        className="pa-field h-11 text-base md:text-base"
        autoFocus
        // the code goes to what stands here now
        readOnly={busy}
        value={email}
        onChange={event => setEmail(event.target.value)}
      />
      {meant && (
        <p className={mergeClasses('mt-2 text-compact text-muted', !error && 'min-h-9')}>
          Did you mean{' '}
          <button
            type="button"
            className="font-medium text-violet-ink hover:underline"
            onClick={() => setEmail(meant)}
          >
            {meant}
          </button>
          ?
        </p>
      )}
      {(error || !meant) && <ErrorLine>{error}</ErrorLine>}
      <Button
        type="submit"
        data-tour="si-send"
        className="pa-cta mt-2 h-11 w-full text-reading"
        disabled={busy || !address}
      >
        {busy && <Spinner />}
        Continue with email
      </Button>
      <p className="mt-3 text-center text-faint text-xs">
        By continuing you agree to the <TermsLinks />.
      </p>
      {!welcome && (
        <dl data-tour="si-switch" className="mt-10 space-y-4 border-line border-t pt-6 text-compact">
          {full && (
            <Hint title="New to VexoKX?">We're full for new companies today. Please come back tomorrow.</Hint>
          )}
          {config.signup && (
            <Hint title="New to VexoKX?">Enter your work email above to set up your company.</Hint>
          )}
          <Hint title="Invited by your company?">
            Use the email your invite was sent to. Any email provider works.
          </Hint>
        </dl>
      )}
    </form>
  )
}

/**
 * Puts `dt` and `dd` in a `div`, which HTML allows directly inside a `dl`, so it has to stay in
 * one.
 */
function Hint({ title, children }: { title: string; children: string }) {
  return (
    <div>
      <dt className="font-medium">{title}</dt>
      <dd className="mt-0.5 text-muted">{children}</dd>
    </div>
  )
}
