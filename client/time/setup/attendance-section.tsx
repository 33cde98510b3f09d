/*
 * Renders the setup section for attendance: recording and its pay rules, check-in reviews, and
 * what colleagues see. The cards read their values from the time settings loaded at boot and keep
 * no copies of them. Each control saves its own setting as soon as it changes, so there is no form
 * to submit. The `attendanceOn` setting decides how much of the section is there.
 */
import { useId } from 'react'
import { dayText, parseIsoDate } from '../../../model/dates'
import { useApp } from '../../core/app-context'
import { isOverPlainHttp } from '../../core/location-fix'
import { FormSelect } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { SettingRow, SettingSwitchRow } from '../../ui/form/setting-row'
import { DateInput } from '../../ui/inputs/date-input'
import { useTime } from '../use-time-boot'
import { SeeItInLink, SetupCard, SetupSectionHeader } from './pieces'
import { SharingCard } from './sharing-card'
import { useSaveTimeSettings } from './use-save-time-settings'

/** Whether people check in, how their days count, and what colleagues see. */
export function AttendanceSection() {
  // With attendance off, the reviews card and the link to the attendance page are left out; the
  // sharing card and the schedule link stay either way.
  const { attendanceOn } = useTime().boot.settings
  return (
    <>
      <SetupSectionHeader
        title="Attendance & reviews"
        desc="Whether people check in, how days count for pay, how unusual days are followed up, and what colleagues see of each other."
      />
      <AttendanceCard />
      {attendanceOn && <ReviewsCard />}
      <SharingCard />
      <div className="flex flex-wrap gap-x-6 gap-y-2">
        {attendanceOn && <SeeItInLink label="Time › Attendance" page="time.attendance" />}
        <SeeItInLink label="Time › Schedule" page="time.calendar" />
      </div>
    </>
  )
}

/**
 * While attendance is off, the card shows just its main switch and, over plain HTTP, the warning
 * about location. The start date, overtime and the cost of lates appear once it is on. Turning it
 * off sends `attendanceOn` alone, so nothing here resets the other values.
 */
function AttendanceCard() {
  // `latesPerDay` is 0 for never, otherwise the number of lates that cost a day's pay. The select
  // works with text, so 3 is shown as '3' and turned back into a number on saving. An empty choice
  // is ignored, but 'Never' does get saved, because the text '0' is truthy where the number 0
  // wouldn't be.
  const { attendanceOn, overtimeOn, latesPerDay } = useTime().boot.settings
  const save = useSaveTimeSettings()
  // Ties the row's label to the select, which needs an id that is unique on the page.
  const latesId = useId()
  return (
    <SetupCard title="Attendance" tour="setup-att">
      <SettingSwitchRow
        label="Record attendance"
        desc={
          attendanceOn
            ? 'Everyone checks in and out from the app. New salary sheets take absences off basic pay; you can still change any amount.'
            : 'Off: nobody is ever marked absent. Switch it on and, from today, everyone checks in and out from the app and new salary sheets take absences off basic pay.'
        }
        on={attendanceOn}
        onChange={on => save({ attendanceOn: on })}
      />
      {isOverPlainHttp() && (
        <p className="px-5 py-3.5 text-compact text-warn">
          Nobody can check in at this address: browsers share a location only where VexoKX opens over HTTPS.
        </p>
      )}
      {attendanceOn && (
        <>
          <AttendanceFromRow />
          <SettingSwitchRow
            label="Count overtime"
            desc="Time past each person's pattern, and work on days off, is added up each month."
            on={overtimeOn}
            onChange={on => save({ overtimeOn: on })}
          />
          <SettingRow
            label="Lates that cost a day's pay"
            desc="Pick Never to show lates without cutting pay. Flexible patterns are never late."
            htmlFor={latesId}
          >
            <FormSelect
              id={latesId}
              className="w-40"
              value={String(latesPerDay)}
              onChange={lates => lates && save({ latesPerDay: Number(lates) })}
              options={[
                ['0', 'Never'],
                ...[2, 3, 4, 5].map(lates => [String(lates), `Every ${lates} lates`] as const),
              ]}
            />
          </SettingRow>
        </>
      )}
    </SetupCard>
  )
}

/**
 * Shown only while attendance is recorded, as the section decides.
 */
function ReviewsCard() {
  // `autoAskLocation` depends on `autoAsk`: its switch is disabled while the other is off.
  // Switching `autoAsk` off sends that one field, so the location choice isn't cleared from here
  // and the disabled switch goes on showing it.
  const { autoAsk, autoAskLocation, settlingIn } = useTime().boot.settings
  const save = useSaveTimeSettings()
  return (
    <SetupCard
      title="Check-in reviews"
      desc="When a day, week or month breaks a rule, a review opens for the person's reviewer."
    >
      <SettingSwitchRow
        label="Ask people to explain automatically"
        desc="VexoKX asks the person in working hours, once a day at most: a notification and a row in their My work. Never by email."
        on={autoAsk}
        onChange={on => save({ autoAsk: on })}
      />
      <SettingSwitchRow
        label="Include location flags"
        desc="Off: location flags (a far-away or simulated location) stay with the reviewer first."
        disabled={!autoAsk}
        on={autoAskLocation}
        onChange={on => save({ autoAskLocation: on })}
      />
      <SettingSwitchRow
        label="Settling-in week"
        desc="Someone's first 7 days, or a pattern's first 7 days, are noted quietly instead of opening reviews."
        on={settlingIn}
        onChange={on => save({ settlingIn: on })}
      />
    </SetupCard>
  )
}

/**
 * Sets the day from which attendance counts. Two ways lead to the same save: the date input, and a
 * button that takes over the first check-in. The button appears only for an owner, and only when
 * there is a first check-in that differs from the current start.
 */
function AttendanceFromRow() {
  // `firstCheckIn` can be empty, in which case the text says that nobody has checked in. `today`
  // is the latest day accepted: `max` tells the input so, and `onChange` checks again before
  // saving. ISO days compare as text, so with today at 2026-12-08 the 9th is dropped, as is a
  // cleared input.
  const { settings, firstCheckIn, today } = useTime().boot
  const { attendanceFrom } = settings
  // Decides three things below: whether the button can appear, whether the input is enabled, and
  // whether the text adds that only an owner can change the date.
  const isOwner = useApp().role === 'owner'
  const save = useSaveTimeSettings()
  const id = useId()
  // The weekday is part of it in both uses; the description also gives the year, while the button
  // leaves it out.
  const dated = (day: string, year = true) => dayText(parseIsoDate(day), { weekday: true, year })
  return (
    <SettingRow
      label="Count attendance from"
      desc={
        <>
          Days before this don't count: never absent or late, in the month sheet, salary or insights. Days
          from it are judged on the work pattern in force then.{' '}
          {firstCheckIn ? `First check-in: ${dated(firstCheckIn)}.` : 'Nobody has checked in yet.'}
          {!isOwner && ' Only an owner can change this.'}
        </>
      }
      htmlFor={id}
    >
      {isOwner && firstCheckIn && firstCheckIn !== attendanceFrom && (
        <LinkButton onClick={() => save({ attendanceFrom: firstCheckIn })}>
          Use {dated(firstCheckIn, false)}
        </LinkButton>
      )}
      <DateInput
        settled
        id={id}
        className="w-44"
        value={attendanceFrom}
        max={today}
        disabled={!isOwner}
        onChange={day => day && day <= today && save({ attendanceFrom: day })}
      />
    </SettingRow>
  )
}
