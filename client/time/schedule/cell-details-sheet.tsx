/*
 * Loads one person's day when `open` is set and shows a skeleton, then the day's panel or an
 * error. An answer is kept only if it belongs to the cell open when it arrives, so a slow one
 * can't overwrite a newer choice.
 */
import { useEffect, useEffectEvent, useState } from 'react'
import type { PersonDay } from '../../../model/time/schedule'
import { errorString } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import type { Go } from '../../shell'
import { Sheet, SheetContent, SheetTitle } from '../../ui/sheet'
import { Skeleton } from '../../ui/skeletons'
import { useIsPhone } from '../../ui/use-media'
import { longDay } from './long-day'
import { PersonDayPanel } from './person-day-panel'

export interface PersonOnDay {
  person: string
  date: string
}

interface CellDetailsSheetProps {
  open?: PersonOnDay
  onClose(): void
  onChanged(): void
  onOpenPerson(person: string): void
  onAsk(date: string): void
  go: Go
}

/** One person's one day, loaded anew each time. */
export function CellDetailsSheet({
  open,
  onClose,
  onChanged,
  onOpenPerson,
  onAsk,
  go,
}: CellDetailsSheetProps) {
  const isPhone = useIsPhone()
  const [loaded, setLoaded] = useState<{ day?: PersonDay; error?: string }>({})
  // An effect event, so that it reads the latest `open` even when called from a load begun in an
  // earlier render.
  const wanted = useEffectEvent(() => open && `${open.person} ${open.date}`)
  const load = async ({ person, date }: PersonOnDay) => {
    // If A's day is opened and then B's, A's late answer no longer matches and is dropped. After
    // closing, `wanted` gives undefined, so nothing matches.
    const isWanted = () => wanted() === `${person} ${date}`
    try {
      const day = await rpc('time.schedule.cell', person, date)
      if (isWanted()) setLoaded({ day })
    } catch (error) {
      if (isWanted()) setLoaded({ error: errorString(error) })
    }
  }
  // Clearing first keeps the previous person's day from showing under the new choice. On closing
  // it returns early and leaves the loaded day in place.
  const begin = useEffectEvent(() => {
    if (!open) return
    setLoaded({})
    void load(open)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: another person or day is loaded afresh
  useEffect(() => begin(), [open?.person, open?.date])

  const { day, error } = loaded
  // Wraps a callback so that the sheet closes before it runs, with its arguments passed on:
  // closing(onAsk)(date) calls onClose() and then onAsk(date).
  const closing =
    <Args extends unknown[]>(then: (...args: Args) => void) =>
    (...args: Args) => {
      onClose()
      then(...args)
    }
  return (
    <Sheet open={Boolean(open)} onOpenChange={shown => !shown && onClose()}>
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
        {day && (
          <PersonDayPanel
            day={day}
            onChanged={() => {
              // Calls `load` directly, not `begin`, so the panel stays visible while it refreshes.
              // The id and date must equal those in `open` for the answer to be kept.
              void load({ person: day.person.id, date: day.day })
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
