/*
 * Asks why a lead is being closed and saves the answer. The reasons come from the boot lists and
 * are split by their prefix into two groups of chips, which share one picked text as their state.
 * The footer button stays disabled until something is picked. Saving runs the same prefix test
 * again to choose the stage, then hands the new fields, the toast text and the server call to
 * change.
 */
import { useState } from 'react'
import { UNQUALIFIED } from '../../../model/leads/call-log'
import { STAGES } from '../../../model/leads/journey'
import { firstName } from '../../../model/names'
import { upperFirst } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { LeadDrawer } from '../kit/lead-drawer'
import { LeadPickLabel } from '../kit/lead-pick-label'
import { phaseFor } from '../words/lead-journey'
import { leadKicker } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'

/**
 * Grouping and saving both rest on this prefix: a reason that doesn't start with it is shown under
 * "Not a sale" and saved with the lost stage.
 */
const isUnqualified = (reason: string) => reason.startsWith('Unqualified')

/** Why there is nothing more to do with a lead. */
export function CloseLeadSheet({ lead, open, onClose }: LeadSheetProps) {
  const { boot, journey } = useLeads()
  const { change } = useLeadActions()
  const [reason, setReason] = useState('')
  const fn = firstName(lead.name)
  // whoever is asked again later isn't closed
  const reasons = boot.lists.lost.filter(text => !text.startsWith('Bad timing'))

  const save = () => {
    // Closing first loses nothing, as the reason and the lead are held by this closure.
    onClose()
    const isNoFit = isUnqualified(reason)
    // The server is sent only the reason, so the stage and the emptied doBy are worked out here
    // for change.
    const fields = { closed: true, lost: reason, doBy: '', stage: isNoFit ? STAGES.unqualified : STAGES.lost }
    void change(lead, fields, `Closed${isNoFit ? ' as unqualified' : ''}: ${fn}.`, () =>
      rpc('legacy:apiFunnel', lead.id, 'close', { reason }),
    )
  }

  // Only the label drops the UNQUALIFIED part. The key, the comparison and the saved reason keep
  // the full text, which isUnqualified needs in save.
  const chips = (group: string[]) => (
    <div className="flex flex-wrap gap-2">
      {group.map(text => (
        <LeadChoiceChip key={text} on={text === reason} onClick={() => setReason(text)}>
          {upperFirst(text.replace(UNQUALIFIED, ''))}
        </LeadChoiceChip>
      ))}
    </div>
  )
  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      guard={false}
      kicker={leadKicker(lead, phaseFor(journey, lead).t)}
      title={`Why close ${fn}?`}
      label={`Close ${lead.name}`}
      footer={
        <Button disabled={!reason} onClick={save}>
          {reason ? 'Close the lead' : 'Pick a reason above'}
        </Button>
      }
    >
      <div>
        <LeadPickLabel>Not a sale</LeadPickLabel>
        {chips(reasons.filter(text => !isUnqualified(text)))}
      </div>
      <div>
        <LeadPickLabel>Unqualified: not a fit for us</LeadPickLabel>
        {chips(reasons.filter(isUnqualified))}
      </div>
      <p className="text-compact text-muted">
        Said “not now”? Don’t close. Log a call and pick “Bad timing” so they come back.
      </p>
    </LeadDrawer>
  )
}
