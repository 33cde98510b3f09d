/*
 * Renders the choice that follows a proven code when the server answered with companies instead of
 * a token. Each entry gets its own yes button, which signs in through enterWhereWritten; founding
 * a company is offered only while config.signup is on. Errors and the busy state come from the
 * shared useSignIn result, so one running request disables the yes and founding buttons together.
 */
import { Button } from '../../ui/button'
import { ErrorLine, OtherEmail, StepTitle } from './step-parts'
import type { SignIn } from './use-sign-in'

/** A company wrote this address down, maybe wrongly: whoever has it says whether they are meant. */
export function WrittenStep({ signIn }: { signIn: SignIn }) {
  // enterWhereWritten takes the entry's id, not the company name shown beside it.
  const { written, address, config, busy, error, enterWhereWritten, setStep, backToEmail } = signIn
  return (
    <div className="vkx-stagger">
      <OtherEmail onClick={() => backToEmail()} />
      <StepTitle title="Is that you?">
        Say yes only if you work there. If you don't, nothing changes for you.
      </StepTitle>
      <ul className="grid grid-cols-1 gap-6">
        {written.map(({ id, company, writtenFor }) => (
          <li key={id} className="grid min-w-0 gap-3 wrap-anywhere">
            <p className="text-reading">
              <strong className="font-medium">{company}</strong> has written {address} down for{' '}
              <strong className="font-medium">{writtenFor}</strong>.
            </p>
            <Button
              variant={written.length > 1 ? 'outline' : undefined}
              className="h-11 w-full text-reading"
              disabled={busy}
              onClick={() => enterWhereWritten(id)}
            >
              Yes, that's me
            </Button>
          </li>
        ))}
      </ul>
      <ErrorLine>{error}</ErrorLine>
      {config.signup && (
        <Button
          variant="outline"
          className="h-11 w-full text-reading"
          disabled={busy}
          onClick={() => setStep('company')}
        >
          No, set up my own company
        </Button>
      )}
    </div>
  )
}
