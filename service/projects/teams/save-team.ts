/*
 * Makes, changes and archives teams. `saveTeam` and `archiveTeam` check the caller's rights and
 * then write; every new team, also those made for a whole company or its departments, goes through
 * `addTeam`, which fills in defaults, a code and the first statuses. `addTeam` checks no rights,
 * so its callers have to settle them first.
 */
import type { TeamSave } from '../../../model/projects/methods'
import { freeTeamCode } from '../../../model/projects/team-code'
import { STATE_CATEGORIES, STATE_LABELS } from '../../../model/projects/work'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { departments } from '../../people'
import { checkIsColleague } from '../colleague'
import { Items, OPEN } from '../items/items'
import { sightOf } from '../sight'
import { departmentId, ITS_MEMBERS, storedAudience } from './audience'
import { type Team, Teams } from './teams'

export function saveTeam(call: ChangeCall, { id, dept, see, ...fields }: TeamSave): string {
  const { isOwner, isAdmin } = sightOf(call)
  const before = id ? needManagedTeam(call, id) : undefined
  if (!before && !isAdmin) refuse('Owners and admins make teams. Ask one of them.', 'forbidden')
  // Compared with undefined because an empty `dept` or `leadId` is a decision too: it takes the
  // department or lead away. Admins may set these on a new team, but `see` is for owners alone.
  const decidesPeople = [dept, fields.extra, fields.leadId].some(value => value !== undefined)
  if (!isOwner && (see || (before && decidesPeople)))
    refuse('An owner decides who is in a team and who sees its work. Ask one of them.', 'forbidden')

  // Only newcomers are checked: with A and B stored and A and C sent, just C is.
  for (const person of [...(fields.extra ?? []), fields.leadId ?? ''])
    if (person && person !== before?.leadId && !before?.extra.includes(person)) checkIsColleague(call, person)
  const wanted = {
    ...fields,
    ...(dept !== undefined && { departmentId: departmentId(call, dept) }),
    ...(see && { see: storedAudience(call, see) }),
  }
  // Whoever makes the team leads it, unless a `leadId` was sent, which overrides this.
  if (!before) return addTeam(call, { leadId: call.me.id, ...wanted }).id
  // A code sent back unchanged skips the check, which would find this very team and refuse it.
  const isRenumbered = fields.key && fields.key !== before.key
  if (isRenumbered) checkKeyIsFree(call, fields.key as string)
  call.records(Teams).change(before.id, { ...wanted, ...(isRenumbered && { renewed: call.seq() }) })
  return before.id
}

function addTeam(call: ChangeCall, { name = '', key, ...fields }: Partial<Team>) {
  if (!name) refuse('Give the team a name.')
  if (key) checkKeyIsFree(call, key)
  return call.records(Teams).add({
    color: 'blue',
    about: '',
    departmentId: '',
    extra: [],
    leadId: '',
    see: ITS_MEMBERS,
    archived: false,
    ...fields,
    name,
    key: key || freeTeamCode(name, code => isTaken(call, code), 'TEAM'),
    states: STATE_CATEGORIES.map((cat, position) => ({
      id: randomText(),
      name: STATE_LABELS[cat],
      cat,
      position,
    })),
  })
}

function checkKeyIsFree(call: ReadCall, key: string) {
  if (isTaken(call, key)) refuse(`Another team has the code ${key}. Choose another one.`)
}

/**
 * Archived teams count too, so their codes stay taken.
 */
const isTaken = (call: ReadCall, key: string) => Boolean(call.records(Teams).first({ key }))

export function archiveTeam(call: ChangeCall, id: string, yes: boolean) {
  const team = needManagedTeam(call, id)
  // Counted for both directions, but open items stop only the archiving; bringing a team back goes
  // through regardless.
  const open = call.records(Items).count({ teamId: id, closed: OPEN, archived: false })
  if (yes && open)
    refuse(
      `${team.name} still has ${open === 1 ? 'an open item' : `${open} open items`}. Finish or move them first.`,
    )
  call.records(Teams).change(id, { archived: yes })
}

/** A team that the caller may change: its lead's, and every one for owners. */
export function needManagedTeam(call: ReadCall, id: string) {
  const team = call.records(Teams).get(id)
  return team && sightOf(call).managed.has(id)
    ? team
    : refuse('Only the team lead or an owner changes this team.', 'forbidden')
}

/** The first team of a company that has none: open to everybody on staff, to begin with. */
export function startWork(call: ChangeCall) {
  // Any team at all, even an archived one, means that work has started, so calling this again adds
  // nothing.
  if (!sightOf(call).isStaff || call.records(Teams).count()) return
  addTeam(call, { name: 'Everyone', key: 'ALL', see: { ...ITS_MEMBERS, mode: 'everyone' } })
}

/** Answers the names of the new teams. */
export function giveDepartmentsTeams(call: ChangeCall): { made: string[] } {
  // `every` is true of an empty list, so this takes departments that never had a team as well as
  // those whose teams are all archived. Running it twice makes no second set.
  const without = departments(call).filter(({ id }) =>
    call
      .records(Teams)
      .find({ departmentId: id })
      .every(({ archived }) => archived),
  )
  // Colors go round: with eight of them, the ninth team has place 8, and 8 % 8 = 0 gives blue
  // again.
  for (const [place, { id, name, headId }] of without.entries())
    addTeam(call, { name, departmentId: id, leadId: headId, color: COLORS[place % COLORS.length] as string })
  return { made: without.map(({ name }) => name) }
}

const COLORS = ['blue', 'green', 'violet', 'amber', 'teal', 'rose', 'indigo', 'orange']
