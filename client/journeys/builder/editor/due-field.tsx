/*
 * Edits a step's due day as a signed number of days and the moment it's counted from. The buttons
 * change only the number; another moment goes through withAnchor, which may replace the number as
 * well. The sentence at the bottom is worked out from the step, so it follows both.
 */
import { Minus, Plus } from 'lucide-react'
import type { DueAnchor } from '../../../../model/journeys/journey'
import { stepDueText } from '../../../../model/journeys/step-words'
import { Button } from '../../../ui/button'
import { TipField } from '../../../ui/form/tip-field'
import { withAnchor } from './change-step'
import { OfferedSelect } from './offered-select'
import type { StepFieldsProps } from './step-fields-props'

/**
 * Has words for moments that aren't offered below, such as the offer or no moment at all, since a
 * step may already hold one. The Record type demands an entry for each anchor.
 */
const DUE_ANCHORS: Record<DueAnchor | '', string> = {
  start: 'counted from their first day',
  approved: 'counted from joining approved',
  gate_L: 'counted from going live on leads',
  probation_end: 'counted from the end of probation',
  offer: 'counted from the offer',
  gate_H: 'counted from hot leads',
  '': 'at any time',
}

export function DueField({ step, builder, set }: StepFieldsProps) {
  const { anchor, due } = step
  const { canDesign, hasLeads } = builder
  const offered: DueAnchor[] = [
    'start',
    'approved',
    ...(hasLeads ? (['gate_L'] as const) : []),
    'probation_end',
  ]
  // The number is shown without its sign, and the sentence below tells the direction. At -10 it
  // reads 10, and "Later" makes it -9, so the number shown goes down to 9; at 0, "Earlier" gives
  // -1 and shows 1.
  return (
    <div data-tour="jb-step-when">
      <TipField
        label="When it's due"
        tip="Due dates are counted from the moment you pick, in working days (Friday and holidays skipped) unless you switch to calendar days below."
      >
        <div role="group" aria-label="When it's due" className="flex flex-wrap items-center gap-2">
          <Button
            variant="outline"
            size="icon"
            aria-label="Earlier"
            disabled={!canDesign}
            onClick={() => set({ due: due - 1 })}
          >
            <Minus />
          </Button>
          <span className="num min-w-6 text-center">{Math.abs(due)}</span>
          <Button
            variant="outline"
            size="icon"
            aria-label="Later"
            disabled={!canDesign}
            onClick={() => set({ due: due + 1 })}
          >
            <Plus />
          </Button>
          <div className="min-w-0 grow basis-58">
            <OfferedSelect
              aria-label="Counted from"
              words={DUE_ANCHORS}
              offered={offered}
              disabled={!canDesign}
              value={anchor}
              onChange={next => set(withAnchor(step, next))}
            />
          </div>
        </div>
      </TipField>
      <p aria-live="polite" className="mt-1.5 text-compact text-muted">
        Due: {stepDueText(step)}
      </p>
    </div>
  )
}
