import { InboxLink, OtherEmail, StepTitle } from './step-parts'
import type { SignIn } from './use-sign-in'

/** For those whose access waits, or who still have to accept an invitation. */
export function JoinerStep({ signIn: { answer, address, backToEmail } }: { signIn: SignIn }) {
  return (
    <div className="vkx-stagger">
      <OtherEmail onClick={() => backToEmail()} />
      <StepTitle title={answer.mode === 'waiting' ? 'Waiting for approval' : 'Finish joining'} />
      <p role="status" className="mb-4 text-muted text-reading">
        {answer.line}
      </p>
      {answer.mode === 'invite' && <InboxLink email={address} />}
    </div>
  )
}
