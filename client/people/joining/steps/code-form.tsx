/*
 * Signs the joiner's papers with a 6-digit code. A full code goes to `join.sign` together with the
 * name, either at the sixth digit or by the button, and `onSent` is handed over as the follow-up.
 * Signing and asking for another code share one `useSaving`, so while either runs the box and the
 * resend link are both disabled.
 */
import { useEffect, useRef, useState } from 'react'
import { emailsLeave } from '../../../core/mail-state'
import { CodeBox } from '../../../ui/code-box'
import { LinkButton } from '../../../ui/form/link-button'
import { useSaving } from '../../../ui/form/use-saving'
import { NOT_EMAILED } from '../../../ui/toast-emailed'
import { useCountdown } from '../../../ui/use-countdown'
import { StepForm } from './step-form'
import type { JoinApi } from './use-join-api'

interface CodeFormProps {
  join: JoinApi
  /** as they sign */
  name: string
  sentTo: string
  onBack(): void
  onSent(): void
}

/**
 * In seconds. The count is set when the form appears and again after another code was asked for.
 */
const RESEND_AFTER = 30

/** Takes the mailed code, and with it the signature; the sixth digit sends it. */
export function CodeForm({ join, name, sentTo, onBack, onSent }: CodeFormProps) {
  const [code, setCode] = useState('')
  const resend = useCountdown(RESEND_AFTER)
  const box = useRef<HTMLInputElement>(null)
  const { busy, error, save } = useSaving()

  // at first, and after a code that was refused
  useEffect(() => {
    // The box is disabled while busy and a disabled input can't take focus, so this has to wait
    // until `busy` is false again.
    if (!busy) box.current?.focus()
  }, [busy])

  // Takes the code as an argument because `type` calls it right after `setCode`, when `code` in
  // this render still lacks the sixth digit.
  const sign = async (typed: string) => {
    await save(() => join.call('join.sign', name, typed, true), onSent)
    // Empties the box once the attempt is over, so after a refusal the next code starts from its
    // first digit.
    setCode('')
  }
  const type = (typed: string) => {
    setCode(typed)
    if (typed.length === 6) void sign(typed)
  }
  // The countdown restarts in the follow-up and not at the press, so it belongs to the request
  // having gone through.
  const sendAgain = () =>
    save(
      () => join.call('join.code'),
      () => resend.start(RESEND_AFTER),
    )

  return (
    <StepForm
      busy={busy}
      error={error}
      missing={code.length < 6 ? `Signing as ${name.trim()}` : undefined}
      label="Sign and send"
      onBack={onBack}
      onNext={() => sign(code)}
    >
      <p className="text-reading">
        {emailsLeave() ? 'We sent a 6-digit code to' : 'There is a 6-digit code for'}{' '}
        <strong className="font-medium">{sentTo}</strong>. Type it to sign.
        {!emailsLeave() && ` ${NOT_EMAILED}`}
      </p>
      <CodeBox ref={box} value={code} onChange={type} disabled={busy} invalid={Boolean(error)} />
      <p className="num text-sm">
        <LinkButton disabled={busy || resend.left > 0} onClick={sendAgain}>
          {resend.left > 0 ? `Send again in ${resend.left}s` : 'Send again'}
        </LinkButton>
      </p>
    </StepForm>
  )
}
