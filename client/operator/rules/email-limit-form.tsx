/*
 * Edits the daily email limit and the pause point below a meter of today's use. Both numbers stay
 * digit strings while they are typed and turn into numbers only when they are sent. A save runs
 * inside one step, which holds the button until the call, the toast and the parent's reload are
 * done.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { MailMeter } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { useStep } from '../../ui/form/use-saving'
import { Input } from '../../ui/input'
import { Card, Section } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { EmailMeter } from '../sign-ups/email-meter'

export function EmailLimitForm({ mail, reload }: { mail: MailMeter; reload(): Promise<unknown> }) {
  // Both fields take their start from mail on the first render only. A later reload moves the
  // meter, while the fields keep what was typed.
  const [limit, setLimit] = useState(String(mail.limit))
  const [pauseAt, setPauseAt] = useState(String(mail.pauseAt))
  const { busy, step } = useStep()
  const save = () =>
    step('save', async () => {
      // Number('') is 0, so an emptied pause field is sent as 0, the value the info text calls
      // never pause.
      await rpc('ops.mail.save', { limit: Number(limit), pauseAt: Number(pauseAt) })
      toast.success('Email limits saved.')
      await reload()
    })
  return (
    <Section
      title="Email limit"
      info="Mailgun's free plan sends 100 emails a day. If you upgrade the mail plan, raise the daily limit here. New sign-ups pause for the rest of the day at the pause point; 0 means never pause."
    >
      <EmailMeter mail={mail} />
      <Card className="mt-3 flex flex-wrap items-end gap-4 p-4">
        <Field label="Daily limit of the mail plan">
          <Input inputMode="numeric" value={limit} onChange={event => setLimit(digits(event.target.value))} />
        </Field>
        <Field label="Pause new sign-ups at">
          <Input
            inputMode="numeric"
            value={pauseAt}
            onChange={event => setPauseAt(digits(event.target.value))}
          />
        </Field>
        {/* an emptied limit is no limit of nothing */}
        <Button disabled={Boolean(busy) || !Number(limit)} onClick={save}>
          {busy && <Spinner />}
          Save
        </Button>
      </Card>
    </Section>
  )
}

/**
 * Keeps digits only and at most eight of them: '1,500' becomes '1500', and the highest value that
 * can be typed is 99999999.
 */
const digits = (typed: string) => typed.replaceAll(/\D/g, '').slice(0, 8)
