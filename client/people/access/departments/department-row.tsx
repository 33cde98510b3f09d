/*
 * Draws one line of the department list: name, a summary of roles, a few faces, two access figures
 * and the buttons. Everything is worked out from the people passed in, with no state or calls of
 * its own, so the same row also serves for staff who have no department. Whether that list is
 * empty decides which buttons appear.
 */
import { Building2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { ROLE_LABELS } from '../../../../model/access'
import { leadsOf } from '../../../../model/people/access-levels'
import type { AccessPerson } from '../../../../model/people/access-page'
import { plural } from '../../../../model/words'
import { Avatar } from '../../../ui/avatar'
import { Button } from '../../../ui/button'
import { BUILTIN_ROLES } from '../roles'

/**
 * How many avatars are drawn before the rest become a "+n" count.
 */
const FACES = 5

interface DepartmentRowProps {
  name: string
  /**
   * The figures, faces and role counts all cover exactly this list, so the caller must leave out
   * whoever shouldn't be counted.
   */
  people: AccessPerson[]
  /** who heads it, and its work team */
  about?: string
  onSetAccess(): void
  onSeePeople(): void
  /**
   * Used just when people is empty. A row that is rendered only with people in it can leave this
   * out.
   */
  onAddPeople?(): void
  /**
   * Its slot keeps a fixed width even without a menu, so the buttons of all rows line up.
   */
  menu?: ReactNode
}

export function DepartmentRow({
  name,
  people,
  about,
  onSetAccess,
  onSeePeople,
  onAddPeople,
  menu,
}: DepartmentRowProps) {
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      <span
        aria-hidden="true"
        className="grid size-9 shrink-0 place-items-center rounded-md bg-surface text-muted"
      >
        <Building2 className="size-[18px]" />
      </span>
      <div className="min-w-0 grow basis-56">
        <h2 className="truncate font-medium text-sm">{name}</h2>
        <p className="num text-compact text-muted">
          {[rolesText(people), about].filter(Boolean).join(' · ')}
        </p>
      </div>
      <Faces people={people} />
      <dl className="num flex gap-4 text-compact max-sm:hidden">
        <Figure label="Leads on" among={people} holds={person => leadsOf(person) !== 'Off'} />
        <Figure label="Compliance on" among={people} holds={({ compliance }) => compliance !== 'off'} />
      </dl>
      <div className="flex items-center gap-1.5 max-sm:w-full">
        {people.length > 0 ? (
          <>
            <Button variant="outline" size="sm" onClick={onSetAccess}>
              Set access
            </Button>
            <Button variant="ghost" size="sm" onClick={onSeePeople}>
              See people
            </Button>
          </>
        ) : (
          <Button variant="outline" size="sm" onClick={onAddPeople}>
            Add people
          </Button>
        )}
        <span className="w-9 max-sm:ml-auto">{menu}</span>
      </div>
    </div>
  )
}

interface FigureProps {
  label: string
  among: AccessPerson[]
  holds(person: AccessPerson): boolean
}

/**
 * With 3 of 5 people passing the test it reads "3 of 5"; an empty list shows a dash instead of "0
 * of 0".
 */
const Figure = ({ label, among, holds }: FigureProps) => (
  <div>
    <dt className="text-faint text-xs">{label}</dt>
    <dd>{among.length ? `${among.filter(holds).length} of ${among.length}` : '–'}</dd>
  </div>
)

/** "1 owner · 4 members" */
function rolesText(people: AccessPerson[]) {
  // Going through the role list, not the people, keeps the roles in the same order on every row.
  // "as const" makes each entry a role and count pair, so the role can still index ROLE_LABELS.
  const counts = BUILTIN_ROLES.map(
    role => [role, people.filter(person => person.role === role).length] as const,
  )
  // Roles nobody holds are dropped. If none remain, the joined text is empty and "Nobody yet"
  // takes its place.
  const held = counts.filter(([, count]) => count > 0)
  return (
    held.map(([role, count]) => plural(count, ROLE_LABELS[role].toLowerCase())).join(' · ') || 'Nobody yet'
  )
}

/**
 * Shows the first people in the order given: 8 people make five avatars and "+3", while exactly
 * five make no counter.
 */
function Faces({ people }: { people: AccessPerson[] }) {
  return (
    <div className="flex items-center gap-1 max-lg:hidden">
      {people.slice(0, FACES).map(({ id, name, role }) => (
        <span key={id} title={`${name}, ${ROLE_LABELS[role]}`}>
          <Avatar id={id} name={name} size={24} />
        </span>
      ))}
      {people.length > FACES && <span className="num text-compact text-muted">+{people.length - FACES}</span>}
    </div>
  )
}
