/*
 * Puts together what the caller is shown of the people in the company: the choices and rights a
 * screen starts with, a row for each person listed, and their faces. All three start from the
 * shared list of everyone and only read. What a row holds depends on the caller's scope for that
 * person, so two callers can get different rows for the same one.
 */
import { outranks } from '../../model/access'
import { todayBd } from '../../model/dates'
import { EMPLOYMENT_TYPES, FUNCTIONS, PAY_BASES } from '../../model/people/choices'
import type { FaceRecord, Gender } from '../../model/people/face'
import { addressOf, hasStarted, isOnStaff, isPastLastDay } from '../../model/people/person'
import type { DirectoryPerson, PeopleBoot } from '../../model/people/profile'
import { listedGrades } from '../grades'
import type { ReadCall } from '../kernel/call'
import { linkTo } from '../kernel/files/file-links'
import { Files } from '../kernel/files/stored-file'
import { roleIn } from '../kernel/rights'
import { withRole } from './access/with-role'
import { departmentNames } from './departments'
import { everyone } from './everyone'
import { isPeopleAdmin, scopes } from './scope'

export function peopleBoot(call: ReadCall): PeopleBoot {
  const { list, nameOf, reports } = everyone(call)
  // The caller's role for people, which can differ from the company-wide one that is sent as role;
  // the right to invite and isOwner go by this one.
  const role = roleIn(call.me, 'people')
  // who leads a team can answer what it asks for, unless they have had one since before
  const leaders = new Set([...withRole(call, 'manager', 'time'), ...reports.keys()])
  return {
    me: { id: call.me.id },
    role: call.me.role,
    canInvite: outranks(role, 'manager'),
    isAdmin: isPeopleAdmin(call),
    isOwner: role === 'owner',
    functions: FUNCTIONS,
    team: list
      .filter(person => isOnStaff(person) && hasStarted(person))
      .map(({ id }) => ({ id, name: nameOf(id), ...(leaders.has(id) && { leads: true }) })),
    depts: [...departmentNames(call).values()],
    types: EMPLOYMENT_TYPES,
    payBasis: PAY_BASES,
  }
}

/**
 * A field the caller may not see is left out altogether, not sent empty. The address needs more
 * than the directory scope, and the last day needs the full one. That somebody is past their last
 * day shows in every scope, but without the date.
 */
export function directory(call: ReadCall): DirectoryPerson[] {
  const { list, nameOf } = everyone(call)
  const departments = departmentNames(call)
  // Made once before the loop, so that each row only has to look up its own scope.
  const scopeOf = scopes(call)
  const gradeOf = listedGrades(call)
  const today = todayBd(call.now)
  return list.map(person => {
    const { id, name, preferredName, jobTitle, status, startDate, lastDay } = person
    const scope = scopeOf(id)
    return {
      id,
      name,
      preferredName,
      jobTitle,
      ...(scope !== 'directory' && { email: addressOf(person) }),
      department: person.departmentIds.map(id => departments.get(id)).join(', '),
      function: person.function,
      reportsTo: nameOf(person.managerId),
      status,
      startDate,
      ...(scope === 'all' && (status === 'Leaving' || status === 'Left') && lastDay && { lastDay }),
      ...(isPastLastDay(person, today) && { isGone: true as const }),
      grade: gradeOf(id),
      ...(person.role === 'guest' && { isGuest: true as const }),
      you: id === call.me.id,
    }
  })
}

/** Everybody's face: a photo where they show one, else what their figure is drawn from. */
export function faces(call: ReadCall): FaceRecord[] {
  const files = call.records(Files)
  return everyone(call).list.map(({ id, name, gender, photo, showsPhoto, figure }) => {
    // Whoever doesn't show their photo gets no link, though hasPhoto still tells that there is
    // one. A photo whose file isn't found gives no link either.
    const file = showsPhoto ? files.get(photo) : undefined
    return {
      id,
      name,
      g: GENDER_OF_FIGURE[gender] ?? '',
      hasPhoto: Boolean(photo),
      ...(file && { photo: linkTo(call, file).url }),
      ...(figure && { fig: figure }),
    }
  })
}

/**
 * Anything else that stands as gender comes out as an empty text.
 */
const GENDER_OF_FIGURE: Record<string, Gender> = { Female: 'f', Male: 'm' }
