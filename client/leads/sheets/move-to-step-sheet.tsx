/*
 * Lists the custom steps of the journey and moves the lead to the one that is tapped. The lead's
 * current step, found by stepFor, marks a choice as the present one and decides whether the way
 * back to the automatic journey is offered. Both kinds of choice go through `move`, which closes
 * the drawer before moveStep is called.
 */
import { autoStepOf, phaseIn, stepIn } from '../../../model/leads/journey'
import { firstName } from '../../../model/names'
import { nowBd } from '../../core/bd-clock'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { BigChoice } from '../kit/big-choice'
import { LeadDrawer } from '../kit/lead-drawer'
import { stepFor } from '../words/lead-journey'
import { leadKicker } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'

/** Puts a lead on one of the company's own steps, or back on the automatic ones. */
export function MoveToStepSheet({ lead, open, onClose }: LeadSheetProps) {
  const { journey } = useLeads()
  const { moveStep } = useLeadActions()
  const { shape, sales } = journey
  const current = stepFor(journey, lead)
  // Takes the id of a custom step, or an empty text to leave the custom steps, as the last choice
  // in the drawer does.
  const move = (step: string) => {
    onClose()
    void moveStep(lead, step)
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      kicker={leadKicker(lead, lead.biz)}
      title={`Move ${firstName(lead.name)} to a step`}
      desc="Your team’s own steps. The lead stays there until someone taps its Done button."
      label="Move to a step"
    >
      <div className="grid gap-2">
        {shape.steps
          .filter(({ custom }) => custom)
          .map(({ id, t, ph, hint }) => {
            // The current step is marked twice, in the title for the eye and by aria-current for
            // screen readers. A step without a hint shows its phase alone, because the filter
            // drops the empty part together with its dot.
            const isHere = id === current.id
            return (
              <BigChoice
                key={id}
                aria-current={isHere ? 'step' : undefined}
                title={`${t}${isHere ? ' · here now' : ''}`}
                desc={[phaseIn(shape, ph).t, hint].filter(Boolean).join(' · ')}
                onClick={() => move(id)}
              />
            )
          })}
        {current.custom && (
          <BigChoice
            title="Back to the automatic journey"
            desc={stepIn(shape, autoStepOf(sales, lead, nowBd())).t}
            onClick={() => move('')}
          />
        )}
      </div>
    </LeadDrawer>
  )
}
