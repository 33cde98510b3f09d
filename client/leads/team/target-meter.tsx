import type { OwnDay } from '../../../model/leads/figures'
import { Meter } from '../../ui/charts/meter'

/** The calls of today against as many as they should be. */
export const TargetMeter = ({ day: { target, doneToday } }: { day: OwnDay }) => (
  <Meter
    label="Calls today"
    value={doneToday}
    max={Math.max(target, doneToday, 1)}
    target={target}
    valueText={`${doneToday} of ${target}`}
    tone={doneToday >= target ? 'good' : 'accent'}
  />
)
