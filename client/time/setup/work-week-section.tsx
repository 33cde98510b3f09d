/*
 * Lets the company pick its closed weekdays and the country whose rules it follows. Both are read
 * from the shared boot record and saved through the settings hook, so a tapped day changes before
 * the server has answered. Once setup is confirmed, a saved change of day is followed by a check
 * for patterns that the change affects, and a dialog opens if there are some. The local state
 * holds nothing but that pending question.
 */
import { Check } from 'lucide-react'
import { useId, useState } from 'react'
import { WEEKDAY_ABBR, WEEKDAY_NAMES } from '../../../model/dates'
import { WEEKDAYS, weekOrder, weekStartOf } from '../../../model/time/pattern-arithmetic'
import { weekdaysText } from '../../../model/time/pattern-words'
import { plural } from '../../../model/words'
import { toggled } from '../../core/toggled'
import { DialogFor } from '../../ui/dialog-for'
import { FormSelect } from '../../ui/form/form-entries'
import { SettingRow } from '../../ui/form/setting-row'
import { mergeClasses } from '../../ui/merge-classes'
import { ReadAs } from '../../ui/read-as'
import { useTime } from '../use-time-boot'
import { SetupCard, SetupSectionHeader } from './pieces'
import { useSaveTimeSettings } from './use-save-time-settings'
import { type WeekdayHours, WeekdayHoursDialog, whoseHoursFollow } from './weekday-hours-dialog'

/** The days the company is closed, and whose rules it follows. */
export function WorkWeekSection() {
  const { settings, countries } = useTime().boot
  const { weeklyOff, country } = settings
  const save = useSaveTimeSettings()
  const countryId = useId()
  const start = weekStartOf(weeklyOff)
  // The complement of the closed days, used for the sentence under the buttons. Closing all seven
  // is not prevented here and leaves this empty.
  const open = WEEKDAYS.filter(day => !weeklyOff.includes(day))
  // Undefined means there is nothing to ask. Closing the dialog sets it back to that.
  const [asked, setAsked] = useState<WeekdayHours>()
  // The order matters: the week is saved first, and only a successful save leads to the question
  // about people's hours. If the patterns can't be read afterwards, the failure is swallowed and
  // no dialog appears, but the new week stays saved.
  const toggle = async (day: number) => {
    // Taken from the list as it was before the tap. With 5 and 6 closed, tapping 0 gives true, as
    // the day is about to close, and tapping 6 gives false.
    const closes = !weeklyOff.includes(day)
    // Sends the whole new list of closed days, not just the tapped one. The hook answers false
    // instead of throwing when the save is refused, and has put the old list back by then.
    const saved = await save({ weeklyOff: toggled(weeklyOff, day) })
    // while the company sets up, its first hours follow its week by themselves
    if (saved && settings.setupDone) setAsked(await whoseHoursFollow(day, closes).catch(() => undefined))
  }
  // The country card is left out when there are no countries to choose from, and an empty choice
  // in its select is ignored, so a country can be changed here but not cleared.
  return (
    <>
      <SetupSectionHeader
        title="Work week"
        desc="The days your company is closed every week. Leave never counts them, and new work patterns start from the open days."
      />
      <SetupCard title="Days you're closed" desc="Tap a day to close or open it." tour="setup-week">
        <div className="px-5 pt-3 pb-5">
          <div className="grid grid-cols-7 gap-1.5 sm:gap-2">
            {weekOrder(start).map(day => {
              // Read from the boot record on each render, so a refused save turns the button back
              // without any code here.
              const isClosed = weeklyOff.includes(day)
              return (
                <button
                  key={day}
                  type="button"
                  aria-pressed={isClosed}
                  onClick={() => toggle(day)}
                  className={mergeClasses(
                    'no-hit flex h-16 flex-col items-center justify-center gap-0.5 rounded-md border border-line-strong font-medium text-sm transition-colors hover:border-violet',
                    isClosed && 'vkx-holiday border-dashed text-muted',
                  )}
                >
                  <ReadAs text={`${WEEKDAY_NAMES[day]}: ${isClosed ? 'closed' : 'open'}`}>
                    {WEEKDAY_ABBR[day]}
                    <span className="font-normal text-muted text-xs max-sm:hidden">
                      {isClosed ? 'Closed' : 'Open'}
                    </span>
                    {!isClosed && <Check className="size-3.5 text-violet-ink sm:hidden" aria-hidden="true" />}
                  </ReadAs>
                </button>
              )
            })}
          </div>
          <p className="mt-4 text-compact text-muted">
            Open {plural(open.length, 'day')}: {weekdaysText(open, start)}. The week starts on{' '}
            {WEEKDAY_NAMES[start]}.
          </p>
        </div>
      </SetupCard>
      {countries.length > 0 && (
        <SetupCard>
          <SettingRow
            label="Country rules"
            desc="Sets the government holiday list and the Labour Act checks. Kinds of leave stay yours to change."
            htmlFor={countryId}
          >
            <FormSelect
              id={countryId}
              className="w-56"
              value={country}
              placeholder="Choose a country"
              onChange={code => code && save({ country: code })}
              options={countries.map(({ code, name }) => [code, name] as const)}
            />
          </SettingRow>
        </SetupCard>
      )}
      <DialogFor value={asked}>
        {(asked, open) => (
          <WeekdayHoursDialog open={open} asked={asked} onClose={() => setAsked(undefined)} />
        )}
      </DialogFor>
    </>
  )
}
