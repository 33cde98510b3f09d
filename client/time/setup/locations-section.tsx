/*
 * Sets which places check-ins are compared with, who approves a change of them and how long the
 * location log is kept. While attendance is off it shows just a button that leads to that setting.
 * Otherwise each control saves its own field as soon as it is changed, with no draft or save
 * button, and the values shown are read from the time boot. Some controls are disabled for anyone
 * but an owner, and their texts then say so.
 */
import { useId } from 'react'
import type { TimeSettings } from '../../../model/time/settings'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { FormSelect } from '../../ui/form/form-entries'
import { SettingRow, SettingSwitchRow } from '../../ui/form/setting-row'
import { EmptyState } from '../../ui/states'
import { useTime } from '../use-time-boot'
import { OfficesEditor } from './offices-editor'
import { SeeItInLink, SetupCard, SetupSectionHeader } from './pieces'
import { useSaveTimeSettings } from './use-save-time-settings'

/** The places that check-ins are compared with. */
export function LocationsSection() {
  const { attendanceOn } = useTime().boot.settings
  const { go } = useApp()
  return (
    <>
      <SetupSectionHeader
        title="Locations"
        desc="The exact location saved with every check-in and check-out, and the places it's compared with."
      />
      {attendanceOn ? (
        <>
          <LocationsCard />
          <SeeItInLink label="Time › Locations" page="time.locations" />
        </>
      ) : (
        <EmptyState
          compact
          title="Locations come with attendance"
          body="Switch on attendance first; then choose which places everyone sets and who approves a change."
          action={
            <Button variant="outline" onClick={() => go('time.setup', { s: 'attendance' })}>
              Open Attendance & reviews
            </Button>
          }
        />
      )}
    </>
  )
}

/**
 * The first of each pair is the select's value: the required places joined by a plus sign, or
 * "none" for an empty list. The order counts, as the third option matches a list with home before
 * office and not the other way round.
 */
const REQUIRED: [string, string][] = [
  ['home', 'Their home location'],
  ['office', 'Their office location'],
  ['home+office', 'Home and office'],
  ['none', 'Nothing (optional)'],
]
/**
 * Typed by the setting itself, so a value that the model doesn't know won't compile here.
 */
const APPROVERS: [TimeSettings['homeApprovers'], string][] = [
  ['owners', 'Owners'],
  ['managers', "Owners, or the person's manager"],
]
/**
 * In months, the unit of locationLogMonths. A stored number that isn't in this list would have no
 * option to match.
 */
const LOG_MONTHS = [3, 6, 12, 18, 24, 36, 60]

function LocationsCard() {
  const { requirePlaces, homeApprovers, approxOk, locationLogMonths } = useTime().boot.settings
  const isOwner = useApp().role === 'owner'
  const save = useSaveTimeSettings()
  // Begins with a space because it is put straight after the full stop of a description.
  const ownersOnly = isOwner ? '' : ' Only an owner can change this.'
  // An empty requirePlaces joins to an empty string, which the fallback turns into "none". On the
  // way back "home+office" splits into home and office, while "none" needs a branch of its own,
  // since splitting it would store a place called none. The months go through the select as text
  // and are made a number again before they are saved.
  return (
    <SetupCard tour="setup-locations">
      <SelectRow
        label="Everyone must set"
        desc={`Asked once, before their first check-in. Check-ins are then compared with it.${ownersOnly}`}
        disabled={!isOwner}
        value={requirePlaces.join('+') || 'none'}
        options={REQUIRED}
        onChange={chosen =>
          save({
            requirePlaces: chosen === 'none' ? [] : (chosen.split('+') as TimeSettings['requirePlaces']),
          })
        }
      />
      <SelectRow
        label="Who approves a change"
        desc={`Changing a home or office after the first time waits for this approval. Where the company has offices, an office of one's own always does.${ownersOnly}`}
        disabled={!isOwner}
        value={homeApprovers}
        options={APPROVERS}
        onChange={chosen => save({ homeApprovers: chosen as TimeSettings['homeApprovers'] })}
      />
      <SettingSwitchRow
        label="Approximate location for check-out and breaks"
        desc={`When a device can't find an exact location (a laptop, or a phone with precise location off), people can still check out or take a break. Each one is flagged for review. Checking in always needs an exact location.${ownersOnly}`}
        disabled={!isOwner}
        on={approxOk}
        onChange={on => save({ approxOk: on })}
      />
      <OfficesEditor />
      <SelectRow
        label="Keep the location log for"
        desc="Every check-in, check-out and break with its pin. Older entries are removed each night; attendance for pay stays."
        value={String(locationLogMonths)}
        options={LOG_MONTHS.map(months => [String(months), monthsText(months)])}
        onChange={chosen => save({ locationLogMonths: Number(chosen) })}
      />
    </SetupCard>
  )
}

/**
 * Full years are told in years: 36 leaves no rest and goes out as 3 years, while 18 leaves 6 and
 * stays 18 months.
 */
const monthsText = (months: number) => (months % 12 ? plural(months, 'month') : plural(months / 12, 'year'))

interface SelectRowProps {
  label: string
  desc: string
  disabled?: boolean
  value: string
  options: [string, string][]
  onChange(value: string): void
}

/**
 * onChange is taken out of the props so that the spread at the end can't put it back over the
 * guarded one. The guard drops an empty value, which callers would otherwise cast to a setting or
 * turn into 0 months.
 */
function SelectRow({ label, desc, onChange, ...select }: SelectRowProps) {
  // Joins the row's label to its select. The row is used several times on the page, so a fixed id
  // would clash.
  const id = useId()
  return (
    <SettingRow label={label} desc={desc} htmlFor={id}>
      <FormSelect id={id} className="w-64" onChange={value => value && onChange(value)} {...select} />
    </SettingRow>
  )
}
