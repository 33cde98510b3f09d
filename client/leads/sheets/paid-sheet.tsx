/*
 * Records a lead's first payment and marks the lead as won. The chosen plan and day are kept in
 * state, and the footer button is enabled once a plan is chosen, or at once where there are no
 * plans. Saving closes the drawer, waits for `change`, and celebrates only when that reports
 * success.
 */
import { useState } from 'react'
import { isoDate } from '../../../model/dates'
import { stageLabel } from '../../../model/leads/journey'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import { celebrate } from '../../core/celebrate'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { DateInput } from '../../ui/inputs/date-input'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadChoiceChip } from '../kit/lead-choice-chip'
import { LeadDrawer } from '../kit/lead-drawer'
import { leadKicker, stageWords } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'

/** A lead becomes a customer. */
export function PaidSheet({ lead, open, onClose }: LeadSheetProps) {
  const { boot, journey } = useLeads()
  const { change } = useLeadActions()
  const { plans } = boot.lists
  // Used three times: as the day first shown, as the latest day the input is given, and as the
  // fallback when the day is emptied.
  const today = isoDate(nowBd())
  const [plan, setPlan] = useState('')
  const [day, setDay] = useState(today)
  const fn = firstName(lead.name)
  // With an empty product list there is nothing to pick, so waiting for a plan would keep the
  // button disabled for good. The sale is then saved with an empty plan.
  const isReady = plan !== '' || !plans.length

  const save = async () => {
    onClose()
    // The hour is fixed and doesn't tell when the button was pressed: the day 2026-03-05 gives
    // '2026-03-05T10:00:00'. The same text goes into `paidOn` and to the server.
    const at = `${day || today}T10:00:00`
    const fields = { stage: stageLabel(journey.sales, 7), closed: true, plan, paidOn: at }
    const isSaved = await change(lead, fields, '', () =>
      rpc('legacy:apiFunnel', lead.id, 'paid', { plan, at }),
    )
    // The drawer is closed by now, but the cheering has to wait for the result, or a failed save
    // would be announced as a win.
    if (isSaved)
      celebrate({
        title: `${fn} is a customer`,
        sub: plan ? `Won: ${fn} on ${plan}.` : `Won: ${fn}.`,
        page: 'leads.journey',
      })
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      guard={false}
      kicker={leadKicker(lead, stageWords(lead))}
      title="First payment received?"
      desc={`${plans.length ? 'Pick what they bought. ' : ''}This marks ${fn} as won.`}
      label="Mark as paid"
      footer={
        <Button disabled={!isReady} onClick={() => void save()}>
          {isReady ? 'Mark as won' : 'Pick what they bought above'}
        </Button>
      }
    >
      {plans.length ? (
        <div className="flex flex-wrap gap-2">
          {plans.map(name => (
            <LeadChoiceChip key={name} on={name === plan} onClick={() => setPlan(name)}>
              {name}
            </LeadChoiceChip>
          ))}
        </div>
      ) : (
        <p className="text-muted text-sm">
          Nothing is on your product list yet, so the sale is saved without a product or price. An owner adds
          what you sell in Settings › Products and prices.
        </p>
      )}
      <Field label="Paid on">
        <DateInput value={day} max={today} onChange={setDay} />
      </Field>
    </LeadDrawer>
  )
}
