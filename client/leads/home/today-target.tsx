/*
 * Shows a seller's calls against today's target, with a button to the call list.
 */
import type { OwnDay } from '../../../model/leads/figures'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { ChartCard } from '../../ui/charts/chart-card'
import { TargetMeter } from '../team/target-meter'

/** How many calls are left today. */
export function TodayTarget({ day }: { day: OwnDay }) {
  const { go } = useApp()
  // A ramp at week 2, target 20 and base 40 reads "Week 2 of your ramp: target 20 (full 40)";
  // without one a general line stands there.
  const { ramp, target } = day
  return (
    <ChartCard
      tour="dash-today"
      title="Today"
      desc={
        ramp
          ? `Week ${ramp.liveWeek} of your ramp: target ${target} (full ${ramp.base})`
          : 'Calls against your daily target'
      }
    >
      <TargetMeter day={day} />
      <Button variant="outline" className="mt-4 w-full" onClick={() => go('leads.today')}>
        Open my calls
      </Button>
    </ChartCard>
  )
}
