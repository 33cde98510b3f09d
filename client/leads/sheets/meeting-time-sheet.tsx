/*
 * Lets somebody pick a time for a lead's meeting and saves it as booked, rebooked or moved. The
 * picker's text lives in `value`; each render parses it, and the resulting `when` both words the
 * footer button and enables it. Saving closes the drawer first, then hands the new fields, a
 * confirmation text and the server call to `change`. A missed meeting also gets a message button,
 * whose purpose comes from the lead's demoStatus.
 */
import { ExternalLink } from 'lucide-react'
import { useState } from 'react'
import { parseBdDateTime } from '../../../model/dates'
import { stageLabel } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import { firstName } from '../../../model/names'
import { whenText } from '../../core/bd-clock'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadDrawer } from '../kit/lead-drawer'
import { LeadPickLabel } from '../kit/lead-pick-label'
import { stepFor } from '../words/lead-journey'
import { whenToRemind } from '../words/when-to-remind'
import { leadKicker, stageWords } from './lead-kicker'
import { LeadTimePicker } from './lead-time-picker'
import type { LeadSheetProps } from './sheet-props'
import { WhatsAppStepButton } from './whatsapp-step-button'

/** Books a meeting, or moves it. */
export function MeetingTimeSheet({ lead, open, onClose }: LeadSheetProps) {
  const { journey } = useLeads()
  const { change } = useLeadActions()
  const [value, setValue] = useState('')
  const { W, w, sales } = journey
  const { bookingLink } = sales.company
  const fn = firstName(lead.name)
  // Tested before `demoAt` in the title, so a missed meeting asks for a new time even though the
  // lead may still hold the old one.
  const isMissed = stepFor(journey, lead).id === 'rebook'
  const time = parseBdDateTime(value)
  // Falsy until the text parses to a time. That keeps the footer button disabled, so `save` can
  // count on `when` being there.
  const when = time && whenText(time)

  const save = () => {
    onClose()
    // Only 'No-show' turns into 'Rebooked after no-show'; any other status, 'Cancelled' included,
    // becomes 'Scheduled'.
    const fields: Partial<Lead> = {
      demoAt: value,
      demoStatus: lead.demoStatus === 'No-show' ? 'Rebooked after no-show' : 'Scheduled',
      stage: stageLabel(sales, 4),
    }
    // The picker's text goes unchanged to both the lead's fields and the server, so the two get
    // the same time.
    void change(lead, fields, `${W} set for ${when}. ${whenToRemind(value)}`, () =>
      rpc('legacy:apiFunnel', lead.id, 'demo', { at: value }),
    )
  }

  return (
    <LeadDrawer
      wide
      open={open}
      onClose={onClose}
      guard={false}
      kicker={leadKicker(lead, stageWords(lead))}
      title={
        isMissed ? `Set the new ${w} time` : lead.demoAt ? `Change the ${w} time` : `When is ${fn}’s ${w}?`
      }
      label={`${W} time`}
      footer={
        <Button disabled={!when} onClick={save}>
          {when ? `Save ${w} · ${when}` : 'Pick a time above'}
        </Button>
      }
    >
      {isMissed && (
        <WhatsAppStepButton lead={lead} purpose={rebookPurpose(lead)} label="Send the rebook message" />
      )}
      {bookingLink && (
        <div className="grid justify-items-start gap-2 text-sm">
          <p>You can book it on your booking page with them, so they get the invite.</p>
          <Button asChild variant="outline">
            <a href={bookingLink} target="_blank" rel="noreferrer">
              <ExternalLink aria-hidden="true" />
              Open your booking page
            </a>
          </Button>
        </div>
      )}
      <div>
        <LeadPickLabel>
          {bookingLink ? 'Or save the time you agreed. No invite is sent.' : 'Save the time you agreed.'}
        </LeadPickLabel>
        <LeadTimePicker kind="demo" self={lead.id} value={value} onChange={setValue} />
      </div>
    </LeadDrawer>
  )
}

/**
 * 'Cancelled' has to match exactly, while 'Rescheduled' may stand anywhere in the status. Whatever
 * is left counts as 'noshow', so that is also the answer for a status this function doesn't know.
 */
function rebookPurpose({ demoStatus }: Lead) {
  if (demoStatus === 'Cancelled') return 'cancelled'
  return demoStatus.includes('Rescheduled') ? 'moved' : 'noshow'
}
