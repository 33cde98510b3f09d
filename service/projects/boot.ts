/*
 * Gathers in one answer what the Projects pages start with: the caller's rights, teams, labels,
 * projects, milestones, goals, views and the people they may know. The caller's sight decides
 * which teams are open, limited or left out, and labels follow from the teams shown. Staff share
 * one list of colleagues, kept by day, while guests get a short list of their own. A mark of that
 * shared list lets a caller who has it already go without it.
 */
import { todayBd } from '../../model/dates'
import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ProjectsBootAnswer } from '../../model/projects/boot'
import type { WorkPerson, WorkTeam } from '../../model/projects/work'
import type { ReadCall } from '../kernel/call'
import { keptWhile } from '../kernel/kept-while'
import { Departments, departmentNames, everyone, People } from '../people'
import { companyCalendar, Leaves } from '../time'
import { awaySoon } from './away'
import { Items } from './items/items'
import { goalRows, managesGoals } from './portfolio/goals'
import { milestoneRows, projectRows } from './portfolio/project-rows'
import { homeTeam, ownItems, type Sight, sightOf } from './sight'
import { ITS_MEMBERS, shownAudience } from './teams/audience'
import { labels, statesOf, type TeamWithPeople, teams } from './teams/teams'
import { viewRows } from './views'

/** Asked for again whenever anything changes in Projects: what is alike for all is kept. */
export function projectsBoot(call: ReadCall, knownPeople?: string): ProjectsBootAnswer {
  const { id, role } = call.me
  const sight = sightOf(call)
  const { isOwner, isAdmin, isStaff } = sight
  const shownTeams = teamRows(call, sight)
  // The empty id stands for labels that belong to no team, which go to everybody.
  const teamIds = new Set(['', ...shownTeams.map(({ id }) => id)])
  const projects = projectRows(call)
  // The list of people is left out only when the caller sends this same mark. Guests have an empty
  // mark, so they get their list each time.
  const peopleMark = isStaff ? markOfColleagues(call) : ''
  return {
    me: {
      id,
      name: everyone(call).nameOf(id),
      role,
      admin: isAdmin,
      owner: isOwner,
      staff: isStaff,
      homeTeam: isStaff ? homeTeam(call, sight) : '',
      canCreateTeam: isAdmin,
      canManageGoals: managesGoals(call),
      insights: isAdmin,
    },
    today: todayBd(call.now),
    weekend: companyCalendar(call).weeklyOff,
    teams: shownTeams,
    archivedTeams: [...teams(call).values()]
      .filter(({ id, archived }) => archived && sight.managed.has(id))
      .map(({ id, name, key, color }) => ({ id, name, key, color })),
    peopleMark,
    ...((!peopleMark || peopleMark !== knownPeople) && {
      people: isStaff ? colleagues(call) : colleaguesOfGuest(call),
    }),
    depts: isStaff ? [...departmentNames(call).values()] : [],
    labels: [...labels(call).values()]
      .filter(({ teamId }) => teamIds.has(teamId))
      .map(({ rev: _rev, seq: _seq, ...label }) => label),
    projects,
    milestones: milestoneRows(
      call,
      projects.map(({ id }) => id),
    ),
    goals: isStaff ? goalRows(call) : [],
    views: viewRows(call),
  }
}

/** Teams that are open to the caller, and those of which they see single items: these are limited. */
function teamRows(call: ReadCall, sight: Sight): WorkTeam[] {
  const names = departmentNames(call)
  const all = [...teams(call).values()]
  // Single items are looked up only if some team isn't open to the caller; for others that work is
  // spared.
  const others = all.some(({ id }) => !sight.open.has(id)) ? teamsOfSingleItems(call, sight) : new Set()
  return all
    .filter(({ id }) => sight.open.has(id) || others.has(id))
    .map(team => {
      // Starts from the blank row. A team that isn't open goes out like that, without its
      // description, members or lead; an open one gets them below, and counts as limited only when
      // it is archived.
      const row = { ...teamRow(team), canManage: sight.managed.has(team.id) }
      if (!sight.open.has(team.id)) return { ...row, limited: true }
      const { about, extra, leadId, members } = team
      const dept = names.get(team.departmentId) ?? ''
      const people = {
        about,
        extra,
        leadId,
        members: [...members],
        dept,
        see: shownAudience(team.see, names),
      }
      return { ...row, ...people, limited: team.archived }
    })
}

/** What whoever reads a single item may know of its team. */
const teamRow = (team: TeamWithPeople) => ({
  id: team.id,
  name: team.name,
  key: team.key,
  color: team.color,
  states: statesOf(team),
  about: '',
  dept: '',
  extra: [],
  leadId: '',
  members: [],
  see: ITS_MEMBERS,
})

/**
 * More than one of these filters may find the same team, and the Set keeps it once.
 */
const teamsOfSingleItems = (call: ReadCall, { isStaff }: Sight) =>
  new Set(
    ownItems(call, isStaff).flatMap(where =>
      call
        .records(Items)
        .totals(['teamId'], { where })
        .map(({ teamId }) => teamId),
    ),
  )

const LEAVE_AHEAD = 180

/**
 * What readColleagues draws on. Both the kept list and its mark rest on these kinds: if the list
 * came to read another one, it would have to stand here as well, or callers would keep an old
 * list.
 */
const OF_COLLEAGUES = [People, Departments, Leaves]

/**
 * The day is part of it because leave is counted from today: the mark changes overnight even if
 * nothing was written.
 */
const markOfColleagues = ({ company, now }: ReadCall) =>
  [todayBd(now), ...OF_COLLEAGUES.map(kind => company.lastWrite(kind))].join('.')

/**
 * The kept list goes to whichever member of staff asks, so nothing in it may depend on the caller.
 */
const colleagues = (call: ReadCall) => {
  const today = todayBd(call.now)
  const known = colleaguesByDay(call)
  const people = known.get(today) ?? readColleagues(call)
  known.set(today, people)
  return people
}

/** Who is away soon depends on the day as well. */
const colleaguesByDay = keptWhile(OF_COLLEAGUES, () => new Map<string, WorkPerson[]>())

function readColleagues(call: ReadCall): WorkPerson[] {
  const { list, nameOf } = everyone(call)
  const names = departmentNames(call)
  const leaveOf = awaySoon(call, LEAVE_AHEAD)
  return list
    .filter(person => isOnStaff(person) && hasStarted(person))
    .map(({ id, departmentIds, managerId }) => {
      // Departments without a name here fall out. With Sales and Support, dept is Sales and depts
      // holds both; with Sales alone, depts is left out.
      const depts = departmentIds.flatMap(department => names.get(department) ?? [])
      return {
        id,
        name: nameOf(id),
        dept: depts[0] ?? '',
        ...(depts.length > 1 && { depts }),
        reportsTo: managerId,
        leave: leaveOf(id),
      }
    })
}

/** Guests know themselves, and those with whom they share work. */
function colleaguesOfGuest(call: ReadCall): WorkPerson[] {
  // Shared work means items given to the guest that aren't archived: whoever made or follows one
  // is known to them.
  const items = call.records(Items).find({ assigneeId: call.me.id, archived: false })
  // Their own id comes first, so a guest without any items still finds themselves. The Set keeps
  // people who turn up in several items from being listed twice.
  const known = new Set([call.me.id, ...items.flatMap(({ creatorId, watchers }) => [creatorId, ...watchers])])
  const { byId, nameOf } = everyone(call)
  return [...known]
    .filter(id => byId.has(id))
    .map(id => ({ id, name: nameOf(id), dept: '', reportsTo: '', leave: [] }))
}
