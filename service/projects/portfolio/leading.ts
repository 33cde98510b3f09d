/*
 * Finds what a person leads, counts it, and hands it to somebody else. Counting and handing over
 * share one selection, so the count falls to zero for whoever passed everything on to another
 * person. Archived projects and teams, finished or cancelled projects, and goals that aren't
 * active stay with their old leader.
 */
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { Teams } from '../teams/teams'
import { Goals, Projects } from './projects'

/** The projects, goals and teams that somebody answers for and that still go on. */
function ledBy(call: ReadCall, person: string) {
  return {
    projects: call
      .records(Projects)
      .find({ leadId: person })
      .filter(({ archived, status }) => !archived && status !== 'done' && status !== 'canceled'),
    goals: call
      .records(Goals)
      .find()
      .filter(({ ownerId, status }) => ownerId === person && status === 'active'),
    teams: call
      .records(Teams)
      .find()
      .filter(({ archived, leadId }) => !archived && leadId === person),
  }
}

export function countLed(call: ReadCall, person: string) {
  const { projects, goals, teams } = ledBy(call, person)
  return projects.length + goals.length + teams.length
}

export function passOnLed(call: ChangeCall, from: string, to: string) {
  // The lists are complete before the first change, so changing the leader doesn't disturb the
  // loops.
  const { projects, goals, teams } = ledBy(call, from)
  for (const { id } of projects) call.records(Projects).change(id, { leadId: to })
  for (const { id } of goals) call.records(Goals).change(id, { ownerId: to })
  for (const { id } of teams) call.records(Teams).change(id, { leadId: to })
}
