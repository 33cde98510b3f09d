/*
 * Draws the people it is given as a list with a tick box and a button that opens each one. It
 * holds no state: picks come in as a set, and each tick sends a whole new set up through onPick.
 * The heading's box and the rows' boxes go through the same pick function, so both treat people
 * who aren't shown alike. The heading and the rows share one grid, which keeps their columns in
 * line.
 */
import { ChevronRight } from 'lucide-react'
import { leadsOf } from '../../../model/people/access-levels'
import type { AccessPerson, RoleProfile } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Checkbox } from '../../ui/checkbox'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { VirtualList } from '../../ui/virtual-list'
import { COMPLIANCE_LABELS } from './compliance-levels'
import { FounderBadge } from './founder-badge'
import { LEADS_LABELS } from './leads-levels'
import { isRaised, roleNameOf } from './roles'

interface PeopleListProps {
  people: AccessPerson[]
  profiles: RoleProfile[]
  /**
   * May hold ids that aren't in people, since the list can be narrowed while picks stay.
   */
  picks: ReadonlySet<string>
  onPick(picks: ReadonlySet<string>): void
  busyPerson: string
  onOpen(person: string): void
}

/** A person, then what is set for them, a column each. */
const COLUMNS =
  'grid min-w-0 grow items-center gap-x-4 grid-cols-[minmax(0,1fr)_16px] md:grid-cols-[minmax(0,5fr)_minmax(0,3fr)_minmax(0,3fr)_minmax(0,2fr)_16px]'
/**
 * Goes on the heading and on a row's three middle cells. With those cells hidden, the name and the
 * arrow are left, which is what the narrow grid's two columns have room for. A cell added to the
 * row needs a place in both grid templates or this class.
 */
const WHEN_WIDE = 'max-md:hidden'

export function PeopleList({ people, profiles, picks, onPick, busyPerson, onOpen }: PeopleListProps) {
  // The length check matters because every is true for an empty list, which would tick the
  // heading's box with no one shown.
  const isAllPicked = people.length > 0 && people.every(({ id }) => picks.has(id))
  // Adds or removes the given ids and leaves the other picks alone. With a and b picked,
  // pick(['b', 'c'], true) gives a, b and c, and pick(['b', 'c'], false) gives a.
  const pick = (ids: string[], on: boolean) => {
    const given = new Set(ids)
    const others = [...picks].filter(id => !given.has(id))
    // A new Set each time, as the one passed in is read-only and React sees a change by identity.
    onPick(new Set(on ? [...others, ...ids] : others))
  }
  return (
    <Card className="mt-4">
      <div
        data-tour="access-cols"
        className={mergeClasses(
          'flex items-center gap-3 border-line border-b px-4 py-2 text-faint text-xs',
          WHEN_WIDE,
        )}
      >
        <Checkbox
          aria-label="Pick everyone shown"
          checked={isAllPicked}
          onCheckedChange={on =>
            pick(
              people.map(({ id }) => id),
              on === true,
            )
          }
        />
        <div className={COLUMNS}>
          <span>Person</span>
          <span>Role</span>
          <span>Leads</span>
          <span>Compliance</span>
        </div>
      </div>
      {people.length === 0 && <p className="px-4 py-8 text-center text-muted text-sm">No one matches.</p>}
      <VirtualList
        items={people}
        keyOf={({ id }) => id}
        estimate={57}
        divided
        render={(person, index) => (
          <PersonRow
            person={person}
            role={roleNameOf(person, profiles)}
            tour={index === 0 ? 'access-row' : undefined}
            busy={busyPerson === person.id}
            picked={picks.has(person.id)}
            onPick={on => pick([person.id], on)}
            onOpen={() => onOpen(person.id)}
          />
        )}
      />
    </Card>
  )
}

interface PersonRowProps {
  person: AccessPerson
  role: string
  /**
   * Set on the first row alone, so the tour's marker is found once however long the list is.
   */
  tour?: string
  busy: boolean
  picked: boolean
  /**
   * Gets a plain boolean: the row passes true on an exact true from the tick box and false for
   * anything else.
   */
  onPick(on: boolean): void
  onOpen(): void
}

/**
 * The tick box sits beside the button, not in it, because one control may not hold another in
 * HTML, and ticking must not open the person. On narrow screens the role moves into the line under
 * the name, since its own column is hidden there.
 */
function PersonRow({ person, role, tour, busy, picked, onPick, onOpen }: PersonRowProps) {
  const { id, name, email, title, dept, signIn, you, founder, reports, compliance, perms } = person
  // Worked out from the whole person by leadsOf, unlike compliance, which is read straight off the
  // record.
  const leads = leadsOf(person)
  // Title and department when there are any, else the email, else a plain note. A title of
  // 'Engineer' with no department gives 'Engineer', with no dot left hanging.
  const place = [title, dept].filter(Boolean).join(' · ') || email || 'No email yet'
  return (
    <div
      data-tour={tour}
      className={mergeClasses(
        'flex items-center gap-3 pl-4 transition-colors hover:bg-hover',
        picked && 'bg-violet-soft hover:bg-violet-soft',
      )}
    >
      <Checkbox aria-label={`Pick ${name}`} checked={picked} onCheckedChange={on => onPick(on === true)} />
      <button
        type="button"
        onClick={onOpen}
        className={mergeClasses(
          COLUMNS,
          'no-hit min-h-14 py-2 pr-4 text-left text-sm focus-visible:-outline-offset-2',
        )}
      >
        <span className="flex min-w-0 items-center gap-3">
          <Avatar id={id} name={name} />
          <span className="min-w-0">
            <span className="flex items-center gap-1.5">
              <span className="truncate font-medium">{name}</span>
              {you && <span className="text-muted">(you)</span>}
              {founder && <FounderBadge />}
              {busy && <Spinner className="text-muted" />}
            </span>
            <span className="block truncate text-compact text-muted">
              <span className="md:hidden">{role} · </span>
              {!signIn && !you && "Can't sign in · "}
              {isRaised(person) && 'Can do more than their role · '}
              {place}
            </span>
          </span>
        </span>
        <span className={mergeClasses('flex items-center gap-2', WHEN_WIDE)}>
          <Badge tone={person.role === 'owner' ? 'violet' : 'neutral'}>{role}</Badge>
          {person.role === 'manager' && reports > 0 && (
            <span className="num truncate text-compact text-muted">{plural(reports, 'report')}</span>
          )}
        </span>
        <span className={mergeClasses('truncate', leads === 'Off' && 'text-faint', WHEN_WIDE)}>
          <span className="sr-only">Leads: </span>
          {LEADS_LABELS[leads]}
        </span>
        <span className={mergeClasses('truncate', compliance === 'off' && 'text-faint', WHEN_WIDE)}>
          <span className="sr-only">Compliance: </span>
          {COMPLIANCE_LABELS[compliance]}
          {compliance === 'custom' && ` (${perms.length})`}
        </span>
        <ChevronRight className="size-4 text-faint" aria-hidden="true" />
      </button>
    </div>
  )
}
