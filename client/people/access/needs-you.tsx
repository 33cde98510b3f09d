import { ROLE_LABELS } from '../../../model/access'
import { firstName } from '../../../model/names'
import type { AccessPerson } from '../../../model/people/access-page'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import type { SaveForPerson } from './use-access'

interface NeedsYouProps {
  people: AccessPerson[]
  busyPerson: string
  save: SaveForPerson
}

/** What an owner should see to: people who left and can still get in. */
export function NeedsYou({ people, busyPerson, save }: NeedsYouProps) {
  const left = people.filter(({ hr, signIn, you }) => hr === 'Left' && signIn && !you)
  if (!left.length) return null
  return (
    <Section title="Needs you" aside={<span className="num">{left.length}</span>}>
      <Card>
        {left.map(person => {
          const { id, name, role } = person
          return (
            <Row key={id} className="flex-wrap">
              <Avatar id={id} name={name} />
              <span className="min-w-0 grow basis-48">
                <span className="block font-medium text-sm">{name} has left but can still sign in.</span>
                <span className="block text-compact text-muted">{ROLE_LABELS[role]}</span>
              </span>
              <Button
                variant="outline"
                disabled={busyPerson === id}
                onClick={() =>
                  save(person, `${firstName(name)} can no longer sign in.`, () =>
                    rpc('legacy:apiTeamOff', id),
                  )
                }
              >
                Switch off sign-in
              </Button>
            </Row>
          )
        })}
      </Card>
    </Section>
  )
}
