/*
 * Plays a journey as a small animation in a dialog: one counter moves along the fixed list of
 * stops, and the track and the text below it are both drawn from that counter. People who prefer
 * reduced motion get the end state straight away.
 */
import { useReducedMotion } from 'motion/react'
import { useEffect, useState } from 'react'
import { FormModal } from '../../../ui/form/form-modal'
import { JourneyTrack } from '../../track/journey-track'
import { JOURNEY_RUN_STOPS, RUN_STAGES } from './run-stops'

const STEP_MS = 1100
/**
 * Index of the final stop: 6 for the seven stops, so the run takes six waits of 1100 ms, about 6.6
 * seconds.
 */
const LAST = JOURNEY_RUN_STOPS.length - 1

export const HowJourneyRunsDialog = ({ open, onClose }: { open: boolean; onClose(): void }) => (
  <FormModal
    open={open}
    onClose={onClose}
    size="xl"
    title="How a journey runs"
    desc="From the first email to the last step. Hover a stop for who acts."
  >
    <RunningJourney />
  </FormModal>
)

/** Somebody goes from stop to stop until they are through. */
function RunningJourney() {
  const still = useReducedMotion()
  const [reached, setReached] = useState(0)
  const at = still ? LAST : reached
  useEffect(() => {
    // Each step forward sets up the next timer through the dependency on reached. At the last stop
    // no timer is set, and the cleanup stops a pending one when the dialog's content goes away.
    if (still || reached === LAST) return
    const timer = setTimeout(() => setReached(reached + 1), STEP_MS)
    return () => clearTimeout(timer)
  }, [still, reached])
  const current = JOURNEY_RUN_STOPS[at]
  return (
    <>
      <JourneyTrack
        label="How a journey runs"
        stages={RUN_STAGES}
        nodes={JOURNEY_RUN_STOPS.map(({ text, ...stop }, place) => ({
          ...{ ...stop, due: text, tone: 'violet' },
          ...(stop.id === 'gate' ? { gate: true, gateLabel: 'VexoKX' } : { gate: false }),
          state: place < at ? 'done' : place === at ? 'current' : 'todo',
        }))}
      />
      {current && (
        <p className="min-h-11 rounded-md bg-surface p-3 text-sm">
          <strong className="font-semibold">{current.title}:</strong> {current.text}
        </p>
      )}
    </>
  )
}
