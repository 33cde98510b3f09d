import { Clock } from 'lucide-react'
import { todayBd } from '../../../model/dates'
import { isToCheckIn } from '../../../model/time/punch'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { onClock } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { TimeBootProvider } from '../time-boot-provider'
import { useTimeBoot } from '../use-time-boot'

/** On top of Home until they have checked in: what they came for, and what their pay goes by. */
export const ToCheckIn = () => (
  // reads again on a phone that lay open over night
  <TimeBootProvider>
    <StillToCheckIn />
  </TimeBootProvider>
)

function StillToCheckIn() {
  const { go, allows } = useApp()
  const first = useAuth()?.boot.time?.punch
  const { boot } = useTimeBoot()
  // what was kept of another day would push the page down once today's comes
  const day = boot?.today === todayBd() ? boot.me.punch : first
  if (!day || !isToCheckIn(day) || !allows('time.home')) return null
  return (
    <section
      aria-label="Check-in"
      className="mb-5 flex items-center gap-3 rounded-lg border border-line bg-card py-2.5 pr-2.5 pl-4"
    >
      <Clock className="size-5 shrink-0 text-muted" />
      <p className="min-w-0 grow text-sm">
        <span className="font-medium">Not checked in yet</span>
        {day.start && (
          <span className="num block text-compact text-muted">{onClock(`${day.start}–${day.end}`)}</span>
        )}
      </p>
      <Button variant="outline" onClick={() => go('time.home')}>
        Check in
      </Button>
    </section>
  )
}
