import { Clock } from 'lucide-react'
import { todayBd } from '../../../model/dates'
import { isToCheckIn } from '../../../model/time/punch'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { onClock } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { TopStrip } from '../../ui/top-strip'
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
    <TopStrip
      label="Check-in"
      icon={Clock}
      title="Not checked in yet"
      about={day.start && <span className="num">{onClock(`${day.start}–${day.end}`)}</span>}
    >
      <Button variant="outline" onClick={() => go('time.home')}>
        Check in
      </Button>
    </TopStrip>
  )
}
