/*
 * Sums up a person's own time in a card for Home, outside the time pages, which is why it loads
 * the boot data itself instead of taking it from useTime. The balances give both the headline
 * total and a bar for each kind of leave. Below them come today's check-in, if attendance is on,
 * and the next holiday.
 */
import { weekdayDate } from '../../../model/dates'
import { sumOf, toTenth } from '../../../model/numbers'
import { isCounted } from '../../../model/time/leave'
import type { PunchState } from '../../../model/time/punch'
import { useApp } from '../../core/app-context'
import { onClock } from '../../core/own-clock'
import { colorVar } from '../../core/palette'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { MiniBar } from '../../ui/charts/mini-bar'
import { MetricCard } from '../../ui/metric-card'

/** On Home: the leave somebody has left, their day so far, and the next holiday. */
export function MyTimeCard() {
  const { go } = useApp()
  const { data: boot, error } = useLoaded(() => rpc('time.boot'), [], { seenAs: 'time.boot', persist: true })
  // A failed load hides the card only when there is no data to show; with data at hand, an error
  // leaves it in place.
  if ((!boot && error) || boot?.me.personId === '') return null
  // Kinds without a number left are dropped, so the headline adds up just the rows listed under
  // it: 7.5 and 3 give 10.5.
  const balances = boot?.me.balances.filter(({ left, rule }) => left !== null && isCounted({ rule })) ?? []
  // The first match wins, so this leans on the holidays being in date order. One that falls today
  // is still shown as next.
  const holiday = boot?.holidays.find(({ day }) => day >= boot.today)
  return (
    <MetricCard
      title="My time"
      link="Ask for time off"
      to={() => go('time.leave')}
      loading={!boot}
      headline={toTenth(sumOf(balances, ({ left }) => left ?? 0))}
      caption="days of leave left this year"
    >
      <ul className="grid gap-3">
        {balances.map(({ typeId, name, color, left, granted, carried, adjusted }) => {
          // Can come to 0 where nothing was granted. The bar then gets a maximum of 1, so it has a
          // scale to draw on, while the text keeps the real total.
          const total = granted + carried + adjusted
          return (
            <li key={typeId} className="text-sm">
              <span className="num mb-1.5 flex justify-between gap-3">
                {name}
                <span className="text-muted">
                  {toTenth(left ?? 0)} of {toTenth(total)}
                </span>
              </span>
              <MiniBar value={left ?? 0} max={Math.max(1, total)} color={colorVar(color)} />
            </li>
          )
        })}
      </ul>
      {boot?.settings.attendanceOn && boot.me.punch && <Today punch={boot.me.punch} />}
      {holiday && (
        <p className="mt-4 border-line border-t pt-3 text-muted text-sm">
          Next holiday: <strong className="font-medium text-foreground">{holiday.name}</strong>,{' '}
          {weekdayDate(holiday.day)}
        </p>
      )}
    </MetricCard>
  )
}

/**
 * The button doesn't check anybody in; it leads to the time page, where the check-in card is.
 */
function Today({ punch }: { punch: PunchState }) {
  const { go } = useApp()
  return (
    <div className="num mt-4 border-line border-t pt-3 text-muted text-sm">
      {punch.in ? (
        <p>
          Checked in at <strong className="font-medium text-foreground">{onClock(punch.in)}</strong>
          {punch.out && `, out at ${onClock(punch.out)}`}
        </p>
      ) : (
        <Button className="w-full" onClick={() => go('time.home')}>
          Check in for today
        </Button>
      )}
    </div>
  )
}
