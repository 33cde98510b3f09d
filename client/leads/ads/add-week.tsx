/*
 * Collects what was spent in one week, as one or more lines, and saves them all in a single call.
 * The arrows move the picked day, from which the week is worked out on each render; the lines are
 * kept apart from it, so changing the week keeps what was typed. Saving needs an amount in every
 * line. The answer goes to onSaved as the new list, and then the form goes back to one blank line.
 */
import { ChevronLeft, ChevronRight, Plus, X } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, dayMonthShort, todayBd, weekStart } from '../../../model/dates'
import { AD_SOURCES, type AdSpendList } from '../../../model/leads/ad-spend'
import type { WorkWeek } from '../../../model/leads/work-week'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { FormInput } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { useStep } from '../../ui/form/use-saving'
import { FORM_ENTRY } from '../../ui/input'
import { Section } from '../../ui/layout'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { weekSpan } from './spend-figures'

interface TypedLine {
  source: string
  adform: string
  /**
   * Null means that nothing is typed yet, which is not the same as a typed 0.
   */
  spend: number | null
}

/**
 * Serves as the starting line, as the line left after a save, and as the pattern for further ones.
 * Changes build new line objects, so this shared one must never be altered in place.
 */
const FIRST: TypedLine = { source: 'Facebook ads', adform: '', spend: null }

interface AddWeekProps {
  workWeek: WorkWeek
  onSaved(list: AdSpendList): void
}

/** What was spent in one week, a line for each place. */
export function AddWeek({ workWeek, onSaved }: AddWeekProps) {
  const today = todayBd()
  const [picked, setPicked] = useState(today)
  // Any day becomes the first day of its week: where weeks start on a Saturday, 2026-12-23 gives
  // 2026-12-19. The arrows then step seven days from that first day, and the one for the next week
  // is disabled when that week would start after today.
  const week = weekStart(picked, workWeek.start)
  const [lines, setLines] = useState([FIRST])
  const { busy, step } = useStep()
  // One empty amount holds back the whole week, while a typed 0 passes. There is always a line to
  // check, as the last one cannot be removed.
  const canSave = lines.every(({ spend }) => spend !== null)
  // Works from the lines React holds at that moment rather than those of this render, so two
  // changes in quick succession both count. Lines are told apart by their place, as they have no
  // id.
  const set = (place: number, fields: Partial<TypedLine>) =>
    setLines(now => now.map((line, at) => (at === place ? { ...line, ...fields } : line)))

  const save = () =>
    step('save', async () => {
      // The week is added to each line only here. Names of ads are trimmed, so " Reel " and "Reel"
      // are sent as the same one. The fallback to 0 satisfies the type: canSave has already ruled
      // out null.
      const spent = lines.map(({ source, adform, spend }) => ({
        ...{ week, source, adform: adform.trim(), spend: spend ?? 0 },
      }))
      // The lines are cleared only after the server has answered, so a failed save leaves
      // everything typed in place for another try. The picked week stays as it is.
      onSaved(await rpc('leads.ads.save', spent))
      setLines([FIRST])
      toast.success(`Week of ${dayMonthShort(week)} saved.`)
    })
  const another = () => {
    // Proposes the first source that has no line yet. When each of them has one, further lines
    // start as "Other", and the source can still be changed in the line.
    const unused = AD_SOURCES.find(source => !lines.some(line => line.source === source))
    setLines([...lines, { ...FIRST, source: unused ?? 'Other' }])
  }
  return (
    <Section
      title="Add a week"
      info={`Weeks run ${workWeek.label}, from your days off in Prices. Saving the same source and ad again for a week replaces it.`}
    >
      <form
        noValidate
        onSubmit={event => {
          // Without this the browser would submit the form itself and reload the page. The check
          // after it follows the same rule as the disabled state of the save button.
          event.preventDefault()
          if (canSave && !busy) void save()
        }}
        className="grid grid-cols-1 gap-4 rounded-lg border border-line bg-card p-4"
      >
        <div data-tour="ads-week" className="flex flex-wrap items-center gap-x-3 text-sm">
          Week of
          <span className="flex items-center">
            <button
              type="button"
              aria-label="Previous week"
              className={ICON_BUTTON}
              onClick={() => setPicked(addDays(week, -7))}
            >
              <ChevronLeft aria-hidden="true" />
            </button>
            <span aria-live="polite" className="num min-w-32 text-center font-medium">
              {weekSpan(week, workWeek)}
            </span>
            <button
              type="button"
              aria-label="Next week"
              className={ICON_BUTTON}
              disabled={addDays(week, 7) > today}
              onClick={() => setPicked(addDays(week, 7))}
            >
              <ChevronRight aria-hidden="true" />
            </button>
          </span>
        </div>
        <div data-tour="ads-rows" className="grid grid-cols-1 gap-3 sm:gap-2">
          {lines.map((line, place) => (
            <div
              key={place}
              className="grid grid-cols-[minmax(0,1fr)_36px] items-center gap-2 sm:grid-cols-[180px_minmax(0,1fr)_150px_36px]"
            >
              <NativeSelect
                aria-label="Source"
                className={FORM_ENTRY}
                value={line.source}
                onChange={source => set(place, { source })}
              >
                {AD_SOURCES.map(source => (
                  <option key={source}>{source}</option>
                ))}
              </NativeSelect>
              <FormInput
                aria-label="Ad or campaign"
                className="max-sm:col-start-1"
                maxLength={200}
                placeholder="Campaign"
                value={line.adform}
                onChange={adform => set(place, { adform })}
              />
              <NumberInput
                label="Spend in taka"
                className="max-sm:col-start-1"
                grouped
                step={1}
                prefix="৳"
                placeholder="0"
                value={line.spend}
                onChange={spend => set(place, { spend: spend ?? null })}
              />
              <button
                type="button"
                aria-label={`Remove the ${line.source} line`}
                disabled={lines.length === 1}
                onClick={() => setLines(lines.toSpliced(place, 1))}
                className={`${ICON_BUTTON} max-sm:col-start-2 max-sm:row-start-1`}
              >
                <X aria-hidden="true" />
              </button>
            </div>
          ))}
        </div>
        <div className="flex flex-wrap items-center gap-3">
          <Button variant="outline" data-tour="ads-another" onClick={another}>
            <Plus /> Another source
          </Button>
          <Button type="submit" data-tour="ads-save" disabled={!canSave || Boolean(busy)}>
            {busy && <Spinner />}
            Save week
          </Button>
          {!canSave && !busy && <span className="text-compact text-muted">Type an amount to save.</span>}
        </div>
      </form>
    </Section>
  )
}
