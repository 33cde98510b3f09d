/*
 * Asks the server for check-in figures over a period that ends today, for everyone or one person,
 * and lays them out as tiles, charts, a map, a log and a table. The period and the person make up
 * one key: a change of either starts a new load, and the body is drawn only from an answer that
 * carries the current key. The body then loads the single days itself, apart from the totals, and
 * remembers which pin, person and day are open. A change made in the day dialog loads both the
 * totals and the days again, so that they keep telling the same story.
 */
import { MapPin } from 'lucide-react'
import { useState } from 'react'
import { addDays, daysOf } from '../../../model/dates'
import type { LocationRow, LocationsAnswer } from '../../../model/time/locations'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EmptyState } from '../../ui/states'
import { DayDialog } from '../reviews/day-dialog'
import { useTime } from '../use-time-boot'
import { AccuracyCard } from './accuracy-card'
import { DayLog } from './day-log'
import { DaysOnMap } from './days-on-map'
import { LocationTiles } from './location-tiles'
import { PeopleTable } from './people-table'
import { PersonFilter } from './person-filter'
import { PersonHistory } from './person-history'
import { WhereWorked } from './where-worked'

/**
 * Each id is a number of days written as text. The page converts it with Number to find the first
 * day, so a new entry needs a numeric id. The label also appears in lower case inside sentences.
 */
const LOCATION_PERIODS = [
  { id: '1', label: 'Today' },
  { id: '7', label: 'Last 7 days' },
  { id: '30', label: 'Last 30 days' },
  { id: '90', label: 'Last 3 months' },
]

/** Where a manager's people worked from, over a period. */
export function LocationsPage() {
  const { today } = useTime().boot
  const [period, setPeriod] = useState('7')
  const [person, setPerson] = useState('')
  // Both ends count, hence the 1: '7' gives 1 - 7 = -6, which is today and the six days before it,
  // and '1' gives today alone.
  const from = addDays(today, 1 - Number(period))
  // One string out of everything the request depends on. It decides when to load again, marks the
  // answer, and is the React key of the body below.
  const asked = [from, today, person].join()
  const { data, error, reload } = useLoaded(
    async () => ({ asked, answer: await rpc('time.locations', from, today, person) }),
    [asked],
    // whom one can choose from stays
    { lasting: true },
  )
  // With `lasting`, `data` may still be the answer for an earlier choice. Comparing the keys keeps
  // old figures from appearing under a new period, while the header goes on reading `data`
  // directly so that the person filter doesn't vanish during a load.
  const answer = data?.asked === asked ? data.answer : undefined
  return (
    <Page width="dash">
      <PageHeader
        title="Check-in locations"
        desc="Where your people work from. Flagged check-ins wait for you in My work."
        actions={
          <>
            <span data-tour="loc-period">
              <FilterPicker label="Period" value={period} options={LOCATION_PERIODS} onChange={setPeriod} />
            </span>
            {data && data.answer.people.length > 1 && (
              <PersonFilter people={data.answer.people} value={person} onChange={setPerson} />
            )}
          </>
        }
      />
      {!answer && <NotLoaded title="Couldn't load the locations" rows={8} error={error} retry={reload} />}
      {answer && !answer.locationOn && !answer.total.days && <SwitchedOff />}
      {answer && (answer.locationOn || answer.total.days > 0) && (
        <Locations
          key={asked}
          answer={answer}
          from={from}
          to={today}
          when={LOCATION_PERIODS.find(({ id }) => id === period)?.label.toLowerCase() ?? ''}
          person={person}
          onChanged={() => void reload()}
        />
      )}
    </Page>
  )
}

/**
 * Shown only when locations are off and the period has no days either. Days that were recorded
 * before are still displayed after a switch-off.
 */
function SwitchedOff() {
  const { isAdmin } = useTime().boot
  const { go } = useApp()
  return (
    <EmptyState
      title="Attendance isn't on yet"
      body={
        isAdmin
          ? 'Switch on attendance in Time setup. From then, everyone checks in and out with their exact location.'
          : 'An owner or People admin can switch it on in Time setup.'
      }
      action={
        isAdmin && <Button onClick={() => go('time.setup', { s: 'attendance' })}>Open Time setup</Button>
      }
    />
  )
}

interface LocationsProps {
  answer: LocationsAnswer
  /**
   * First and last day of the period, both included.
   */
  from: string
  to: string
  /** what these days are called in a sentence */
  when: string
  /** only theirs; empty is everyone */
  person: string
  /**
   * Tells the page to load its totals again; the rows of the log are reloaded in here.
   */
  onChanged(): void
}

/** So many days come at once, and are all on the map. */
const MAPPED = 500

/**
 * Mounted under the key of the request, so another period or person starts with fresh state: no
 * picked pin, no open dialog and a log read from its beginning.
 */
function Locations({ answer, from, to, when, person, onChanged }: LocationsProps) {
  const { total, days, accuracy, people, offices, requirePlaces } = answer
  // What usePages passes in is spread last, so it is added to these fields and wins where names
  // coincide. The rest of its result goes on to DayLog as it is.
  const {
    items: rows,
    error,
    reload,
    ...rest
  } = usePages(asked => rpc('time.locations.log', { from, to, person, limit: MAPPED, ...asked }), '')
  const [picked, setPicked] = useState<string | null>(null)
  // Set from both the day log and the people table, so the two open the same dialog.
  const [history, setHistory] = useState<{ id: string; name: string }>()
  const [opened, setOpened] = useState<LocationRow>()
  // Counted only where home is a required place. With a person chosen, nobody else counts, so the
  // result is 0 or 1.
  const homeless = requirePlaces.includes('home')
    ? people.filter(({ personId, home }) => !home && (!person || personId === person)).length
    : 0
  return (
    <div className="grid grid-cols-[minmax(0,1fr)] gap-5">
      <LocationTiles total={total} when={when} />
      {homeless > 0 && (
        <p className="flex items-center gap-2 text-muted text-sm">
          <MapPin aria-hidden="true" className="size-4 shrink-0" />
          {plural(homeless, "person hasn't", "people haven't")} set their home yet. They're asked before their
          next check-in.
        </p>
      )}
      <div className="grid gap-5 lg:grid-cols-[minmax(0,2fr)_minmax(0,1fr)]">
        <WhereWorked counts={days} days={daysOf(from, to)} />
        <AccuracyCard accuracy={accuracy} />
      </div>
      {!rows && <NotLoaded title="Couldn't load the log" rows={8} error={error} retry={reload} />}
      {rows && (
        <>
          <section data-tour="loc-map">
            <DaysOnMap
              rows={rows}
              left={total.days - rows.length}
              offices={offices}
              picked={picked}
              onPick={setPicked}
            />
          </section>
          <DayLog rows={rows} counts={days} onPerson={setHistory} onOpen={setOpened} {...rest} />
        </>
      )}
      <PeopleTable people={people} onOpen={setHistory} />
      {history && <PersonHistory person={history} onClose={() => setHistory(undefined)} />}
      {opened && (
        <DayDialog
          row={opened}
          onClose={() => setOpened(undefined)}
          onChanged={() => {
            // The tiles and charts come from the page's request and the rows from this component's
            // own, so one reload without the other would leave them disagreeing.
            onChanged()
            void reload()
          }}
        />
      )}
    </div>
  )
}
