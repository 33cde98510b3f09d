/*
 * Builds a card with a row for each person who has left but can still sign in, then one for each
 * open request for more access. Both lists are worked out from the board on each render, and
 * nothing is kept here. The buttons hand save the person, the words for when it is done and a
 * function that makes the server call. While busyPerson names someone, the buttons on that
 * person's rows are off.
 */
import type { ReactNode } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import { firstName } from '../../../model/names'
import { permissionLabel } from '../../../model/people/access-levels'
import type { AccessPerson } from '../../../model/people/access-page'
import { emailsLeave } from '../../core/mail-state'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { Card, Row, Section } from '../../ui/layout'
import { complianceWords } from './compliance-levels'
import { leadsWords } from './leads-levels'
import type { AccessBoard, SaveForPerson } from './use-access'

interface NeedsYouProps {
  board: AccessBoard
  busyPerson: string
  save: SaveForPerson
}

/** What an owner should see to: people who left and can still get in, and those who ask for more. */
export function NeedsYou({ board: { people, asked }, busyPerson, save }: NeedsYouProps) {
  // Either sign of leaving is enough, the HR status or isGone. Someone with hr 'Left' and signIn
  // true is listed, and drops out once signIn is false. The viewer is left out, so they aren't
  // offered a button that shuts off their own sign-in.
  const left = people.filter(({ hr, isGone, signIn, you }) => (hr === 'Left' || isGone) && signIn && !you)
  // Pairs each request with its asker by id. Returning an empty array drops a request whose asker
  // isn't on the board, so the rows below can rely on having a person.
  const asking = asked.flatMap(request => {
    const person = people.find(({ id }) => id === request.by)
    return person ? { request, person } : []
  })
  if (!left.length && !asking.length) return null
  // The count is of rows, not people: someone who left and also has two requests open adds three.
  return (
    <Section title="Needs you" aside={<span className="num">{left.length + asking.length}</span>}>
      <Card>
        {left.map(person => (
          <NeedsYouRow
            key={person.id}
            person={person}
            what={`${person.name} has left but can still sign in.`}
            detail={[ROLE_LABELS[person.role], leadsWords(person.leads), complianceWords(person.compliance)]
              .filter(Boolean)
              .join(' · ')}
          >
            <Button
              variant="outline"
              disabled={busyPerson === person.id}
              onClick={() =>
                save(person, `${firstName(person.name)} can no longer sign in.`, () =>
                  rpc('legacy:apiTeamOff', person.id),
                )
              }
            >
              Switch off sign-in
            </Button>
          </NeedsYouRow>
        ))}
        {asking.map(({ request: { id, perm, why }, person }) => {
          // Shared by both buttons, which differ in the answer and the words shown. The request's
          // id goes to the server, while the person goes to save.
          const decide = (yes: boolean, done: string) =>
            save(person, done, () => rpc('legacy:apiKxAccessDecide', id, yes))
          return (
            <NeedsYouRow
              key={id}
              person={person}
              what={`${person.name} asks for Compliance access: ${permissionLabel(perm)}`}
              detail={why && <i>“{why}”</i>}
            >
              <Button
                variant="outline"
                disabled={busyPerson === person.id}
                onClick={() => decide(false, 'Declined.')}
              >
                Decline
              </Button>
              <Button
                disabled={busyPerson === person.id}
                onClick={() =>
                  decide(
                    true,
                    emailsLeave() ? `Approved. ${firstName(person.name)} has been emailed.` : 'Approved.',
                  )
                }
              >
                Approve
              </Button>
            </NeedsYouRow>
          )
        })}
      </Card>
    </Section>
  )
}

interface NeedsYouRowProps {
  person: AccessPerson
  what: string
  /**
   * Sits under the main line: access levels for someone who left, the quoted reason for a request.
   */
  detail: ReactNode
  children: ReactNode
}

function NeedsYouRow({ person: { id, name }, what, detail, children }: NeedsYouRowProps) {
  return (
    <Row className="flex-wrap">
      <Avatar id={id} name={name} />
      <span className="min-w-0 grow basis-48">
        <span className="block font-medium text-sm">{what}</span>
        <span className="block text-compact text-muted">{detail}</span>
      </span>
      {children}
    </Row>
  )
}
