/*
 * Shows the people of one company in two lists: those with a registered device, along with each
 * device's state, and those without. The caller hands over the company as its list knew it, which
 * gives the heading something to show while the people are loaded. Going back is left to the
 * caller through onBack. Both lists draw a part through useGrowingList and put its end element
 * after the card.
 */
import { ArrowLeft } from 'lucide-react'
import type { PushCompany, PushCompanyReach, PushPerson } from '../../../model/operator/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { useGrowingList } from '../../ui/use-growing-list'
import { opsLastTime } from '../formats'

/** Whom messages reach in one company, person by person. */
export function PushCompanyDetail({ company, onBack }: { company: PushCompany; onBack(): void }) {
  // The id is among the dependencies, so another company loads its own people.
  const { data, error, reload } = useLoaded(
    () => rpc('ops.push', company.id) as Promise<PushCompanyReach>,
    [company.id],
    { live: false },
  )
  // Undefined until the data is there, which is how the code below tells "not loaded" from "nobody
  // reached". Together with the filter for NotReached it puts each person in exactly one list.
  const reached = data?.people.filter(({ devices }) => devices.length > 0)
  // The figures from the list stand in until the people are loaded, then they are counted. ??
  // keeps a counted 0: with 1 reached in the list and nobody in the data, it says 0.
  const count = `${reached?.length ?? company.reached} of ${data?.people.length ?? company.people} reached`
  return (
    <>
      <Button variant="ghost" className="mb-4" autoFocus onClick={onBack}>
        <ArrowLeft />
        All companies
      </Button>
      <Section title={company.name} aside={count}>
        {!reached && <NotLoaded error={error} retry={reload} />}
        {reached && reached.length > 0 && <Reached people={reached} />}
      </Section>
      {data && <NotReached people={data.people.filter(({ devices }) => devices.length === 0)} />}
    </>
  )
}

function Reached({ people }: { people: PushPerson[] }) {
  const { shown, end } = useGrowingList(people)
  return (
    <>
      <Card>
        {shown.map(person => (
          <div
            key={person.id}
            data-person={person.name}
            className="border-line border-t px-4 py-3 text-sm first:border-t-0"
          >
            <PersonName person={person} />
            {person.devices.map(device => (
              <DeviceLine key={device.id} device={device} />
            ))}
          </div>
        ))}
      </Card>
      {end}
    </>
  )
}

function NotReached({ people }: { people: PushPerson[] }) {
  // Called before the early return, because React needs the same hooks in the same order at every
  // draw.
  const { shown, end } = useGrowingList(people)
  if (!people.length) return null
  return (
    <Section
      title="No device registered"
      aside={String(people.length)}
      info="They get the bell and email, but nothing on a phone or browser: they haven't installed the app (or allowed notifications in it), or turned notifications on in a browser."
    >
      <Card className="grid gap-2 p-4 text-sm">
        {shown.map(person => (
          <PersonName key={person.id} person={person} />
        ))}
      </Card>
      {end}
    </Section>
  )
}

/**
 * An empty title falls back to the role.
 */
const PersonName = ({ person: { name, title, role } }: { person: PushPerson }) => (
  <p>
    {name} <span className="text-faint">{title || role}</span>
  </p>
)

function DeviceLine({ device }: { device: PushPerson['devices'][number] }) {
  // A past failure alone raises no warning: fails must be above 0 too. A device that never had a
  // delivery reads "delivered never" and stays faint, as the green depends on okAt.
  const { label, version, seen, okAt, fails, failAt, lastFail } = device
  return (
    <div className="mt-1 text-compact">
      <p className="flex flex-wrap gap-x-3">
        <span>
          {label}
          {version && ` · app ${version}`}
        </span>
        <span className="text-faint">opened {opsLastTime(seen)}</span>
        <span className={mergeClasses('text-faint', okAt && 'text-good')}>delivered {opsLastTime(okAt)}</span>
      </p>
      {lastFail && fails > 0 && (
        <p className="text-bad">
          Failing ({fails}×, last {opsLastTime(failAt)}): {lastFail.why}{' '}
          <span className="text-muted">{lastFail.fix}</span>
        </p>
      )}
    </div>
  )
}
