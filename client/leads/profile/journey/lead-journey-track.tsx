/*
 * Draws the phases of the journey as a row of circles joined by lines, showing how far the lead
 * has come. The phases come from the shared journey, the lead's own phase from phaseFor, and
 * comparing their numbers gives each circle its state. That state then sets the circle, the line
 * leading to it and the weight of its label.
 */
import { Check } from 'lucide-react'
import type { Lead } from '../../../../model/leads/lead'
import { mergeClasses } from '../../../ui/merge-classes'
import { useLeads } from '../../data/leads-data'
import { phaseColor } from '../../phases/phase-colors'
import { phaseFor } from '../../words/lead-journey'

type PhaseState = 'done' | 'now' | 'ahead'

export function LeadJourneyTrack({ lead }: { lead: Lead }) {
  const { journey } = useLeads()
  const { phases } = journey.shape
  // May be “closed”, which fills no circle and gets a label of its own for screen readers.
  const now = phaseFor(journey, lead)
  // In phase 3 of 5, phases 1 and 2 are done, 3 is now, and 4 and 5 are ahead. A closed lead has
  // them all ahead, whatever its number. For a customer the current phase counts as done too,
  // since nothing in it is left to do.
  const stateOf = (n: number): PhaseState => {
    if (now.id === 'closed' || n > now.n) return 'ahead'
    return n < now.n || now.id === 'customer' ? 'done' : 'now'
  }
  return (
    <ol
      aria-label={
        now.id === 'closed' ? 'Journey: closed' : `Journey: phase ${now.n} of ${phases.length}, ${now.t}`
      }
      className="mb-5 flex"
    >
      {phases.map(({ id, n, t }) => {
        const state = stateOf(n)
        const color = phaseColor(journey, id)
        // Each phase but the first draws the line to its left. The circles are 30px wide, so 19px
        // from a centre is the 15px radius and a 4px gap; -50% is the centre of the neighbour,
        // which holds only while all items are equally wide.
        return (
          <li key={id} className="relative flex min-w-0 flex-1 flex-col items-center gap-1.5">
            {n > 1 && (
              <span
                aria-hidden="true"
                className="absolute top-[14px] right-[calc(50%+19px)] left-[calc(-50%+19px)] h-0.5 rounded-full bg-line"
                style={state === 'ahead' ? undefined : { background: color }}
              />
            )}
            <Mark state={state} color={color} />
            <span
              className={mergeClasses(
                'max-w-full truncate px-1 text-xs',
                { done: 'font-medium', now: 'font-semibold', ahead: 'text-muted' }[state],
              )}
            >
              {t}
            </span>
          </li>
        )
      })}
    </ol>
  )
}

/**
 * Done is a filled circle with a tick, now a coloured ring with a coloured dot, ahead all grey.
 * The circle is decoration for screen readers, as the list's label tells the phase.
 */
const Mark = ({ state, color }: { state: PhaseState; color: string }) => (
  <span
    aria-hidden="true"
    className="grid size-[30px] place-items-center rounded-full border-2 border-line"
    style={{
      ...(state !== 'ahead' && { borderColor: color }),
      ...(state === 'done' && { background: color }),
    }}
  >
    {state === 'done' ? (
      <Check className="size-4 text-white" strokeWidth={3} />
    ) : (
      <span
        className="size-2.5 rounded-full bg-line-strong"
        style={state === 'now' ? { background: color } : undefined}
      />
    )}
  </span>
)
