/*
 * Words the team's pending leave requests that pass the caller's filter, each with its days and
 * whom the person reports to. Requests and the directory are fetched side by side, and the manager
 * is looked up by personId. Without a match the result is an empty list, so no heading stands
 * alone.
 */
import { rangeWithYear } from '../../../model/dates'
import { LONGEST_PAGE } from '../../../model/page'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { lowerFirst, plural } from '../../../model/words'
import { pointsOf } from '../../kernel/points'
import type { Work } from '../../kernel/skill'

/** "Who asked for leave?", "approve all leave": those as well who wait for somebody else, as far as `isMeant`. */
export async function leaveOthersAnswer(work: Work, isMeant: (leave: LeaveRequest) => boolean) {
  const query = { scope: 'team', status: 'pending', typeId: '', limit: LONGEST_PAGE } as const
  const [{ items }, people] = await Promise.all([work.ask('time.leave.list', query), work.ask('people.dir')])
  // The filter runs on the one page that was fetched, so the count in the heading is of matches
  // within LONGEST_PAGE requests.
  const asked = items.filter(isMeant)
  if (!asked.length) return []
  const lineOf = ({ id, personId, name, typeName, start, end }: LeaveRequest) => {
    const manager = people.find(person => person.id === personId)?.reportsTo
    return `${work.link(name, 'time.leave', { id })}: ${lowerFirst(typeName)}, ${rangeWithYear(start, end, work.today)}${manager && `, reports to ${manager}`}`
  }
  return [
    `${plural(asked.length, 'leave request')} ${asked.length === 1 ? 'waits' : 'wait'} for somebody else’s answer:`,
    ...pointsOf(asked, lineOf, work.link('Leave', 'time.leave')),
    ...(asked.some(({ canDecide }) => canDecide) ? ['You may answer them as well.'] : []),
  ]
}
