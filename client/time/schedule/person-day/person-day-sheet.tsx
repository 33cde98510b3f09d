/*
 * Opens a sheet for one person on one date, loads that day and hands it to the panel, showing
 * placeholders or an error in the meantime. The sheet rises from the bottom on a phone and comes
 * from the right elsewhere. Actions that lead away close it first, whereas a change keeps it open
 * and refreshes it.
 */
import type { Go } from '../../../core/app-context'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { DialogFor } from '../../../ui/dialog-for'
import { Sheet, SheetContent, SheetTitle } from '../../../ui/sheet'
import { Skeleton } from '../../../ui/skeletons'
import { useIsPhone } from '../../../ui/use-media'
import { longDay } from '../long-day'
import { PersonDayPanel } from './person-day-panel'

/**
 * Both fields are spread as props into the inner sheet, so their names must match what it takes.
 */
export interface PersonOnDay {
  person: string
  date: string
}

interface PersonDaySheetProps {
  /** none keeps it closed */
  shown?: PersonOnDay
  onClose(): void
  onChanged(): void
  onOpenPerson(person: string): void
  onAsk(date: string): void
  go: Go
}

/** One person's one day, loaded anew each time. */
export const PersonDaySheet = ({ shown, ...rest }: PersonDaySheetProps) => (
  <DialogFor value={shown}>{(which, open) => <DaySheet {...rest} {...which} open={open} />}</DialogFor>
)

type DaySheetProps = Omit<PersonDaySheetProps, 'shown'> & PersonOnDay & { open: boolean }

function DaySheet({ person, date, open, onClose, onChanged, onOpenPerson, onAsk, go }: DaySheetProps) {
  const isPhone = useIsPhone()
  // Person and date are the load's dependencies as well as its arguments, so the two lists must
  // stay in step.
  const {
    data: day,
    error,
    reload,
  } = useLoaded(() => rpc('time.schedule.cell', person, date), [person, date])
  // Wraps a callback so that the sheet closes before it runs. The generic argument list keeps each
  // callback's own parameters, which lets one wrapper serve all three.
  const closing =
    <Args extends unknown[]>(then: (...args: Args) => void) =>
    (...args: Args) => {
      onClose()
      then(...args)
    }
  // An error takes the panel's place even if a day is still held from before.
  return (
    <Sheet open={open} onOpenChange={stays => !stays && onClose()}>
      <SheetContent
        side={isPhone ? 'bottom' : 'right'}
        aria-describedby={undefined}
        className={isPhone ? 'max-h-[88dvh]' : 'sm:max-w-[420px]'}
      >
        <SheetTitle className="sr-only">
          {day ? `${day.person.name}, ${longDay(day.day)}` : 'Day details'}
        </SheetTitle>
        {error && (
          <p className="text-muted text-sm">
            {/forbidden|can't see/i.test(error) ? "You can't see this person any more." : error}
          </p>
        )}
        {!day && !error && (
          <div className="grid gap-3 pt-2">
            {['w-7/10', 'w-2/5', 'w-9/10', 'w-3/5'].map(width => (
              <Skeleton key={width} className={`h-5 ${width}`} />
            ))}
          </div>
        )}
        {day && !error && (
          <PersonDayPanel
            day={day}
            onChanged={() => {
              // Two refreshes are needed: this one for the day in the sheet, the next for whatever
              // the parent shows.
              void reload()
              onChanged()
            }}
            onOpenPerson={closing(onOpenPerson)}
            onAsk={closing(onAsk)}
            go={closing(go)}
          />
        )}
      </SheetContent>
    </Sheet>
  )
}
