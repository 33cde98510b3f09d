/*
 * Draws the account card where a person compares clocks and chooses a time zone and a 12- or
 * 24-hour reading. One useOwnTimes call at the top supplies the saved values and both save
 * functions, which are handed down, so the clocks and the two choices show the same state. The
 * settings aren't held here; the one state of the card's own is the current time, which a timer
 * renews.
 */
import { Clock, Globe } from 'lucide-react'
import { type ReactNode, useEffect, useState } from 'react'
import { useAuth } from '../../core/auth'
import { deviceZone, zoneName, zoneOffsetLabel } from '../../core/time-zones'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { useOwnTimes } from './use-own-times'
import { ZonePicker } from './zone-picker'

/** The person's time beside the company's, and how they want to read both. */
export function TimeZoneCard() {
  const { zone, companyZone, clock, fixed, saveZone, saveClock } = useOwnTimes()
  const company = useAuth()?.boot.company.name
  return (
    <Card tour="acct-tz">
      <Clocks {...{ zone, companyZone, company }} />
      <Choice
        icon={<Globe />}
        title="Time zone"
        line={`Times you see and type in VexoKX. Attendance, leave and due dates stay on ${zoneName(companyZone)} time.`}
      >
        <ZonePicker {...{ zone, companyZone, company }} disabled={fixed} onPick={saveZone} />
      </Choice>
      <Choice icon={<Clock />} title="Clock" line="How times read everywhere in VexoKX, on all your devices.">
        <ChoicePills
          label="Clock"
          disabled={fixed}
          value={clock}
          onChange={saveClock}
          items={[
            ['12', <ClockChoice key="12" name="12-hour" sample="2:30 pm" />],
            ['24', <ClockChoice key="24" name="24-hour" sample="14:30" />],
          ]}
        />
      </Choice>
    </Card>
  )
}

/**
 * Shows one to three clocks and leaves out repeats. With the person and the company both on
 * Asia/Dhaka and the device on Europe/London, the company's clock is dropped and two remain: "Your
 * time" and "This device".
 */
function Clocks({ zone, companyZone, company }: { zone: string; companyZone: string; company?: string }) {
  // One Date goes to all the clocks, so they can't show different minutes beside each other.
  const now = useNow()
  const device = deviceZone()
  return (
    <div className="flex flex-wrap gap-x-10 gap-y-4 p-4">
      <ZoneClock label="Your time" large {...{ zone, now }} />
      {companyZone !== zone && (
        <ZoneClock label={`${company || 'Company'} time`} zone={companyZone} now={now} />
      )}
      {device && device !== zone && device !== companyZone && (
        <ZoneClock label="This device" zone={device} now={now} />
      )}
    </div>
  )
}

interface ZoneClockProps {
  label: string
  zone: string
  now: Date
  large?: boolean
}

function ZoneClock({ label, zone, now, large = false }: ZoneClockProps) {
  // The en-GB locale writes 14:30 whichever clock the person has chosen. The zone has to be a name
  // the browser knows, as this call throws a RangeError for others.
  const time = now.toLocaleTimeString('en-GB', { hour: '2-digit', minute: '2-digit', timeZone: zone })
  // The day is worked out in the same zone as the time, since it can differ between clocks: Monday
  // 20:00 in UTC is already Tuesday 02:00 at UTC+6.
  const day = now.toLocaleDateString('en-GB', {
    weekday: 'short',
    day: 'numeric',
    month: 'short',
    timeZone: zone,
  })
  return (
    <div className="flex flex-col justify-end">
      <p className="text-compact text-muted">{label}</p>
      <p className={mergeClasses('num font-semibold tracking-[-0.02em]', large ? 'text-4xl' : 'text-2xl')}>
        {time}
      </p>
      <p className="mt-1 text-compact text-muted">
        {[zoneName(zone), zoneOffsetLabel(zone, now), day].join(' · ')}
      </p>
    </div>
  )
}

/**
 * A tick every 15 seconds keeps the shown minute at most about that far behind while the timer
 * runs on time.
 */
function useNow() {
  const [now, setNow] = useState(() => new Date())
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), 15_000)
    // Without this the timer would go on after the card is gone.
    return () => clearInterval(timer)
  }, [])
  return now
}

interface ChoiceProps {
  icon: ReactNode
  title: string
  line: string
  children: ReactNode
}

function Choice({ icon, title, line, children }: ChoiceProps) {
  return (
    <div className="flex items-center gap-3 border-line border-t px-4 py-3 max-sm:flex-wrap">
      <span className="self-start text-muted [&>svg]:size-5" aria-hidden="true">
        {icon}
      </span>
      <div className="min-w-0 flex-1 basis-60">
        <p className="font-medium">{title}</p>
        <p className="text-compact text-muted">{line}</p>
      </div>
      <div className="min-w-0 max-sm:ml-8 sm:shrink-0">{children}</div>
    </div>
  )
}

const ClockChoice = ({ name, sample }: { name: string; sample: string }) => (
  <>
    {name} <span className="num font-normal text-muted">{sample}</span>
  </>
)
