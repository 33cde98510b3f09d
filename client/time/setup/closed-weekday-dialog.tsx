/*
 * Finds the work patterns that still include a weekday the company has closed, and asks for which
 * of them that day should end. `whoStillWorksOn` comes first: it gives the dialog its data, or
 * undefined when there is nothing to ask. The form then sends the weekday, the chosen pattern ids
 * and a start day in one call, and closes after it succeeds.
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

/** The company closes on a weekday, and some still work on it. */
export interface StillWorking {
  /**
   * An index into `WEEKDAY_NAMES`, and counted the same way as the days of a pattern.
   */
  weekday: number
  board: PatternsBoard
  /**
   * Only those patterns of `board` that include the weekday, not all of them.
   */
  patterns: PatternsBoard['patterns']
}

/** The patterns whose people are expected on a weekday. */
export async function whoStillWorksOn(weekday: number): Promise<StillWorking | undefined> {
  const served = await rpc('time.patterns.list')
  // A pattern may run over several weeks, with its days in one list, so the place is taken modulo
  // 7: weekday 5 matches places 5, 12 and 19. One working day among them is enough. Patterns that
  // nobody has are left out, as there would be nobody to ask about.
  const ids = served.patterns
    .filter(
      ({ people, body }) => people > 0 && body.days.some((day, place) => day.on && place % 7 === weekday),
    )
    .map(({ id }) => id)
  const board = readBoard(served)
  // The filter ran on the served list, where the days are read from `body`; the ids carry its
  // result over to the patterns as the board holds them.
  const patterns = board.patterns.filter(({ id }) => ids.includes(id))
  // Undefined instead of an empty list, so a caller can tell from the result alone whether to open
  // the dialog.
  return patterns.length ? { weekday, board, patterns } : undefined
}

interface ClosedWeekdayDialogProps {
  open: boolean
  still: StillWorking
  onClose(): void
}

/** Asks which hours end on a weekday that was just closed: whoever keeps theirs is still expected to come. */
export function ClosedWeekdayDialog({ open, still, onClose }: ClosedWeekdayDialogProps) {
  const day = WEEKDAY_NAMES[still.weekday]
  return (
    <FormModal
      open={open}
      onClose={onClose}
      guard={false}
      title={`Who stops working on ${day}s?`}
      desc={`These people's hours include ${day}. Whoever keeps them is still expected to come.`}
    >
      <StopWorkingForm still={still} onClose={onClose} />
    </FormModal>
  )
}

function StopWorkingForm({
  still: { weekday, board, patterns },
  onClose,
}: Omit<ClosedWeekdayDialogProps, 'open'>) {
  // All patterns start out ticked, so saving without a change stops the weekday for each of them.
  // This is read at mount only; other `patterns` passed in later wouldn't alter the choice.
  const [chosen, setChosen] = useState(patterns.map(({ id }) => id))
  const [start, setStart] = useState<StartPick>({ mode: 'today', date: board.today })
  const saving = useSaving()
  const day = WEEKDAY_NAMES[weekday]
  // Worked out anew on each render from the picked mode and date. While it is empty the form can't
  // be saved, nor can it with no pattern ticked.
  const from = startDayOf(board, start)
  const stop = () =>
    saving.save(
      () => rpc('time.patterns.stop', weekday, chosen, from),
      () => {
        // ISO days compare as text. A start after today is named in the message; a start of today
        // or earlier reads "any more".
        const since = from > board.today ? ` from ${weekdayDate(from)}` : ' any more'
        toast.success(`Nobody on these hours works on ${day}s${since}. They are told.`)
        onClose()
      },
    )
  return (
    <DialogForm
      {...saving}
      disabled={!chosen.length || !from}
      label={`Stop on ${day}s`}
      cancel="Keep all hours"
      onSave={stop}
      onClose={onClose}
    >
      <ul className="grid gap-1">
        {patterns.map(({ id, name, people }) => (
          <li key={id}>
            <label htmlFor={`stop-${id}`} className="flex min-h-10 items-center gap-3 text-sm">
              <Checkbox
                id={`stop-${id}`}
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
