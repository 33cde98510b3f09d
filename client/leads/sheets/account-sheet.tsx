/*
 * Asks for the day on which a lead's account was created, then closes and hands the change to the
 * shared lead actions, together with the server call and the words to show. The next steps can be
 * sent on WhatsApp from the same drawer before that.
 */
import { useState } from 'react'
import { isoDate } from '../../../model/dates'
import { stageLabel } from '../../../model/leads/journey'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadDrawer } from '../kit/lead-drawer'
import { leadKicker, stageWords } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'
import { WhatsAppStepButton } from './whatsapp-step-button'

/** Begins the trial of a lead. */
export function AccountSheet({ lead, open, onClose }: LeadSheetProps) {
  const { sales } = useLeads().journey
  const { change } = useLeadActions()
  const today = isoDate(nowBd())
  // Starts at today, which is also the latest day that can be picked.
  const [day, setDay] = useState(today)
  const fn = firstName(lead.name)

  // The drawer closes before the request is made, and the promise isn't awaited here; what follows
  // is up to change.
  const save = () => {
    onClose()
    // A cleared date falls back to today. The time is fixed at ten in the morning, so 2030-05-04
    // becomes 2030-05-04T10:00:00, and the same text goes into the lead and to the server.
    const at = `${day || today}T10:00:00`
    const done = `Account created. ${fn} is in Onboarding now.`
    void change(lead, { stage: stageLabel(sales, 6), account: at }, done, () =>
      rpc('legacy:apiFunnel', lead.id, 'account', { at }),
    )
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      guard={false}
      kicker={leadKicker(lead, stageWords(lead))}
      title={`Account created for ${fn}?`}
      desc={`This starts their ${sales.trialDays || 7}-day free trial and moves them to Onboarding.`}
      label="Account created"
      footer={<Button onClick={save}>Mark account created</Button>}
    >
      <WhatsAppStepButton lead={lead} purpose="after" label="Send the next steps on WhatsApp" />
      <Field label="Account created on">
        <DateInput value={day} max={today} onChange={setDay} />
      </Field>
    </LeadDrawer>
  )
}
