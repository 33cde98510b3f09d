/*
 * Offers due dates in three ways: preset rows, rows found in typed words, and a date field at the
 * foot. While nothing is typed the presets show; after that, only the day read from the text does.
 * All of them report an ISO day such as 2027-02-12, and an empty string means no date. The date
 * field needs most care, because browsers also report days that nobody has finished choosing.
 */
import { Calendar } from 'lucide-react'
import { useState } from 'react'
import { addDays, isDay, monthEnd, weekdayOf } from '../../../model/dates'
import { isAppleMobile } from '../../core/device'
import { Button } from '../../ui/button'
import { Input } from '../../ui/input'
import { PickerPopover } from '../glyphs/picker-popover'
import { findDatePhrase } from '../lib/date-phrase'
import { dueLabel, formatDay } from '../lib/day-words'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

interface DueDateMenuProps extends MenuProps<string> {
  today: string
}

const FRIDAY = 5
const EARLIEST = '2000-01-01'
const LATEST = '2100-12-31'

/**
 * "This Friday" is never today. On Thursday 2027-02-04 it's (5 - 4 + 7) % 7 = 1 day ahead; on a
 * Friday the sum is 0, and `|| 7` moves it to the next one. It then falls on the same day as "In a
 * week", so rows are told apart by name and not by day.
 */
const duePresets = (today: string) => [
  { name: 'Today', day: today },
  { name: 'Tomorrow', day: addDays(today, 1) },
  { name: 'This Friday', day: addDays(today, (FRIDAY - weekdayOf(today) + 7) % 7 || 7) },
  { name: 'In a week', day: addDays(today, 7) },
  { name: 'In two weeks', day: addDays(today, 14) },
  { name: 'End of the month', day: monthEnd(today) },
]

export function DueDateMenu({ today, value = '', onPick }: DueDateMenuProps) {
  const [text, setText] = useState('')
  const typed = text.trim()
  // The spaces give a phrase at the very start or end of the text a blank on both sides, like one
  // in the middle of a sentence.
  const found = typed && findDatePhrase(` ${typed} `, today).date
  // Text without a date in it gives no rows, which brings up the menu's hint on what can be typed.
  const rows = typed ? (found ? [{ name: formatDay(found), day: found }] : []) : duePresets(today)
  return (
    <PickMenu
      placeholder="Type a date: kal, fri, 12 nov…"
      empty="Try “kal”, “friday”, “12 nov” or “in 3 days”."
      text={text}
      onText={setText}
      foot={<DayEntry {...{ today, value, onPick }} />}
    >
      {rows.map(({ name, day }) => (
        <PickRow
          key={name}
          id={name}
          icon={<Calendar />}
          isChosen={day === value}
          aside={dueLabel(day, today).text}
          onPick={() => onPick(day)}
        >
          {name}
        </PickRow>
      ))}
      {!typed && value && (
        <PickRow id="none" icon={<Calendar />} onPick={() => onPick('')}>
          No date
        </PickRow>
      )}
    </PickMenu>
  )
}

/**
 * Any other day: the browser's calendar gives a finished one, the keyboard one that is still being typed. So do iPhones,
 * which put today there as soon as their calendar opens: that day is only taken with "Set".
 */
function DayEntry({ today, value = '', onPick }: DueDateMenuProps) {
  // Holds what the field shows, finished or not; `value` only sets where it starts.
  const [day, setDay] = useState(value)
  const [isTyping, setTyping] = useState(false)
  const isIphone = isAppleMobile()
  // ISO days sort as text, so the limits can be compared directly. They also stop a year that is
  // still being typed: 0202-02-12 is a real day but lies before `EARLIEST`. The day already chosen
  // isn't reported again.
  const isNew = (day: string) => isDay(day) && day >= EARLIEST && day <= LATEST && day !== value
  const pick = (day: string) => isNew(day) && onPick(day)
  return (
    <div className="flex items-center gap-2 border-line border-t p-2">
      <Input
        type="date"
        aria-label="Pick a date"
        min={EARLIEST}
        max={LATEST}
        value={day}
        onPointerDown={() => setTyping(false)}
        onKeyDown={event => {
          // The field sits inside the command menu, which would otherwise take arrows and Enter
          // for its own rows.
          event.stopPropagation()
          // From here on changes may be half a date, so they wait for Enter, "Set" or leaving the
          // field. Pressing on the field with the pointer ends this, as the calendar gives whole
          // days.
          setTyping(true)
          if (event.key === 'Enter') pick(day)
        }}
        onChange={({ target }) => {
          setDay(target.value)
          // Uses the event's value because `day` is still the old one during this call. On iPhones
          // the day waits until the field is left, and if it's today, for "Set".
          if (!isTyping && !isIphone) pick(target.value)
        }}
        onBlur={() => (isTyping || (isIphone && day !== today)) && pick(day)}
        className="min-w-0 grow"
      />
      <Button size="sm" variant="outline" disabled={!isNew(day)} onClick={() => pick(day)}>
        Set
      </Button>
    </div>
  )
}

/**
 * A pick from a row and one from the date field both go through the wrapped `onPick`.
 */
export const DueDatePicker = ({ trigger, disabled, onPick, ...menu }: DueDateMenuProps & PickerProps) => (
  <PickerPopover label="Due date" width={270} trigger={trigger} disabled={disabled}>
    {close => <DueDateMenu {...menu} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
