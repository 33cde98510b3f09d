import { ArrowLeft } from 'lucide-react'
import type { PushCompanyReach, PushPerson } from '../../../model/operator/methods'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { opsLastTime } from '../formats'

export function PushCompanyDetail({ reach, onBack }: { reach: PushCompanyReach; onBack(): void }) {
  const { company, people } = reach
  const reached = people.filter(({ devices }) => devices.length > 0)
  const others = people.filter(({ devices }) => devices.length === 0)
  return (
    <>
      <Button variant="ghost" className="mb-4" onClick={onBack}>
        <ArrowLeft />
        All companies
      </Button>
      <Section title={company.name} aside={`${reached.length} of ${people.length} reached`}>
        {reached.length > 0 && (
          <Card>
            {reached.map(person => (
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
        )}
      </Section>
      {others.length > 0 && (
        <Section
          title="No device registered"
          aside={String(others.length)}
          info="They get the bell and email, but nothing on a phone or browser: they haven't installed the app (or allowed notifications in it), or turned notifications on in a browser."
        >
          <Card className="grid gap-2 p-4 text-sm">
            {others.map(person => (
              <PersonName key={person.id} person={person} />
            ))}
          </Card>
        </Section>
      )}
    </>
  )
}

const PersonName = ({ person: { name, title, role } }: { person: PushPerson }) => (
  <p>
    {name} <span className="text-faint">{title || role}</span>
  </p>
)

function DeviceLine({ device }: { device: PushPerson['devices'][number] }) {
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
