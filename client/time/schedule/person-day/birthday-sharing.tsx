/*
 * Lets a person switch the sharing of their birthday on or off and pick its day and month, saving
 * at each change without a separate button. The start values come from the shared date, or else
 * from the one on file, both read as MM-DD. Each handler hands the full next choice to one save
 * function, because a state setter takes effect only at the next render. The switch moves, and the
 * parent is told, only after the save succeeds.
 */
import { useId, useState } from 'react'
import { MONTH_NAMES, monthEnd } from '../../../../model/dates'
import { rpc } from '../../../core/rpc'
import { FormSelect } from '../../../ui/form/form-entries'
import { useStep } from '../../../ui/form/use-saving'
import { Switch } from '../../../ui/switch'

/**
 * Any leap year would do: it lets February offer 29 days, and the year itself is not sent.
 */
const LEAP_YEAR = 2024
const twoDigits = (number: number) => String(number).padStart(2, '0')
const lastDayOf = (month: number) => Number(monthEnd(`${LEAP_YEAR}-${twoDigits(month)}-01`).slice(8))

interface BirthdaySharingProps {
  shared: string
  /** on file; sharing begins with it */
  born: string
  onChanged(): void
}

/** A person's own choice whether colleagues see their birthday. */
export function BirthdaySharing({ shared, born, onChanged }: BirthdaySharingProps) {
  const id = useId()
  const [on, setOn] = useState(Boolean(shared))
  const known = shared || born
  // With no date known, the cut text becomes 0 and falls back to 1, so the lists start at 1
  // January.
  const [month, setMonth] = useState(Number(known.slice(0, 2)) || 1)
  const [day, setDay] = useState(Number(known.slice(3)) || 1)
  const { busy, step } = useStep()

  // The day is capped at the month's length: with 31 chosen, a change to February sends 02-29.
  // Months and days are padded to two digits, which the slicing at the start relies on.
  const save = async (next: { on: boolean; month: number; day: number }) => {
    const saved = await step('save', () =>
      rpc(
        'time.birthday.share',
        next.on ? `${twoDigits(next.month)}-${twoDigits(Math.min(next.day, lastDayOf(next.month)))}` : '',
      ),
    )
    // After a failed save the switch keeps its former position and the parent is not told.
    if (!saved) return
    setOn(next.on)
    onChanged()
  }
  const days = Array.from({ length: lastDayOf(month) }, (_, index) => String(index + 1))
  return (
    <section>
      <h3 className="mb-1.5 font-medium text-compact text-muted">Your birthday</h3>
      <div className="flex items-start gap-3">
        <label htmlFor={id} className="grow text-sm">
          Show my birthday on the schedule
          <span className="block text-compact text-muted">
            Day and month only, never the year. Only you can change this.
          </span>
        </label>
        <Switch
          id={id}
          checked={on}
          disabled={Boolean(busy)}
          onCheckedChange={wanted => save({ on: wanted, month, day })}
        />
      </div>
      {on && (
        <div className="mt-3 grid grid-cols-2 gap-3">
          <FormSelect
            aria-label="Day"
            disabled={Boolean(busy)}
            value={String(day)}
            options={days}
            onChange={chosen => {
              setDay(Number(chosen) || 1)
              void save({ on, month, day: Number(chosen) || 1 })
            }}
          />
          <FormSelect
            aria-label="Month"
            disabled={Boolean(busy)}
            value={String(month)}
            options={MONTH_NAMES.map((name, index) => [String(index + 1), name] as const)}
            onChange={chosen => {
              setMonth(Number(chosen) || 1)
              void save({ on, month: Number(chosen) || 1, day })
            }}
          />
        </div>
      )}
    </section>
  )
}
