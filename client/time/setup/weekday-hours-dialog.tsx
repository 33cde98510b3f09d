/*
 * Asks whose working hours should follow when the company closes or reopens a weekday.
 * whoseHoursFollow runs first: it reads the patterns, keeps those affected and gives undefined
 * when there are none, so there is nothing to ask. Its result is handed to the dialog, whose form
 * starts with every affected pattern ticked and sends the chosen ids with a start day. The
 * company's own week is not touched here, so leaving the dialog changes no one's hours and undoes
 * nothing.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { WEEKDAY_NAMES, weekdayDate } from '../../../model/dates'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { toggled } from '../../core/toggled'
import { Checkbox } from '../../ui/checkbox'
import { DialogForm } from '../../ui/form/dialog-form'
import { FormModal } from '../../ui/form/form-modal'
import { useSaving } from '../../ui/form/use-saving'
import { type PatternsBoard, readBoard } from '../patterns/board'
import { StartDatePicker, type StartPick, startDayOf } from '../patterns/start-date-picker'

/** The company closes on a weekday or opens again, and some people's hours don't follow that by themselves. */
export interface WeekdayHours {
  /**
   * Index into WEEKDAY_NAMES, and the same number that a place in a pattern's days gives modulo 7.
   */
  weekday: number
  /**
   * True when the day has just been closed, false when it is open again. It decides the filter,
   * the wording and which call is sent.
   */
  closes: boolean
  board: PatternsBoard
  /**
   * The affected part of board.patterns, with at least one entry when it comes from
   * whoseHoursFollow.
   */
  patterns: PatternsBoard['patterns']
}

/** The patterns whose people are expected on a weekday that closes, or were until it closed. */
export async function whoseHoursFollow(weekday: number, closes: boolean): Promise<WeekdayHours | undefined> {
  const served = await rpc('time.patterns.list')
  // Patterns nobody is on are skipped. For a closing day, a pattern counts if that weekday is
  // worked in at least one of its weeks: in a two-week pattern place 8 is weekday 1 of the second
  // week, as 8 % 7 is 1. For a reopening day, the pattern's own closed list has to contain the
  // weekday.
  const ids = served.patterns
    .filter(
      ({ people, body, closed }) =>
        people > 0 &&
        (closes ? body.days.some((day, place) => day.on && place % 7 === weekday) : closed.includes(weekday)),
    )
    .map(({ id }) => id)
  // The filter above needs the patterns as served, while the dialog works with the board that
  // readBoard returns. The ids connect the two.
  const board = readBoard(served)
  const patterns = board.patterns.filter(({ id }) => ids.includes(id))
  return patterns.length ? { weekday, closes, board, patterns } : undefined
}

interface WeekdayHoursDialogProps {
  open: boolean
  asked: WeekdayHours
  onClose(): void
}

/** Asks which hours follow the company's week: whoever keeps theirs is still expected to come, or still off. */
export function WeekdayHoursDialog({ open, asked, onClose }: WeekdayHoursDialogProps) {
  const day = WEEKDAY_NAMES[asked.weekday]
  return (
    <FormModal
      open={open}
      onClose={onClose}
      guard={false}
      title={asked.closes ? `Who stops working on ${day}s?` : `Who works on ${day}s again?`}
      desc={
        asked.closes
          ? `These people's hours include ${day}. Whoever keeps them is still expected to come.`
          : `These people worked on ${day}s until you closed. Whoever keeps their hours is still off.`
      }
    >
      <WeekdayForm asked={asked} onClose={onClose} />
    </FormModal>
  )
}

/**
 * Both state values take their start from the props once, on mount. A different question given to
 * a form that is already mounted would not reset the ticks or the date.
 */
function WeekdayForm({
  asked: { weekday, closes, board, patterns },
  onClose,
}: Omit<WeekdayHoursDialogProps, 'open'>) {
  const [chosen, setChosen] = useState(patterns.map(({ id }) => id))
  const [start, setStart] = useState<StartPick>({ mode: 'today', date: board.today })
  const saving = useSaving()
  const day = WEEKDAY_NAMES[weekday]
  // The picked start as a day. While it is empty, or no pattern is ticked, the save button stays
  // disabled.
  const from = startDayOf(board, start)
  // Closing and reopening send the same arguments and differ only in the call. Patterns left
  // unticked are not mentioned to the server at all.
  const save = () =>
    saving.save(
      () => rpc(closes ? 'time.patterns.stop' : 'time.patterns.resume', weekday, chosen, from),
      () => {
        // Becomes false when the change starts today, and otherwise text with its own leading
        // space. The fallbacks in the messages below keep the word "false" out of them: a stop
        // from today reads "any more", a later one names the day.
        const since = from > board.today && ` from ${weekdayDate(from)}`
        toast.success(
          closes
            ? `Nobody on these hours works on ${day}s${since || ' any more'}. They are told.`
            : `Whoever is on these hours works on ${day}s again${since || ''}. They are told.`,
        )
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      disabled={!chosen.length || !from}
      label={closes ? `Stop on ${day}s` : `Work on ${day}s`}
      cancel="Keep all hours"
      onSave={save}
      onClose={onClose}
    >
      <ul className="grid gap-1">
        {patterns.map(({ id, name, people }) => (
          <li key={id}>
            <label htmlFor={`hours-${id}`} className="flex min-h-10 items-center gap-3 text-sm">
              <Checkbox
                id={`hours-${id}`}
                checked={chosen.includes(id)}
                onCheckedChange={() => setChosen(toggled(chosen, id))}
              />
              <span className="min-w-0 grow truncate">{name}</span>
              <span className="text-muted">{plural(people, 'person', 'people')}</span>
            </label>
          </li>
        ))}
      </ul>
      <StartDatePicker board={board} start={start} onChange={setStart} />
    </DialogForm>
  )
}
