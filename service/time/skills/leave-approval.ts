import { addDays, daysBetween, rangeWithYear } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { LeaveRequest } from '../../../model/time/leave-request'
import { daysText } from '../../../model/words'
import { act, undoBy, type Work } from '../../kernel/skill'
import { leaveAsLeft } from './move-leave-skill'

/** Approves these, and can be undone, however somebody asked for that. */
export const approvalsOf = async (work: Work, requests: LeaveRequest[]) =>
  (await withTeammatesAway(work, requests, false)).map(one => approvalOf(work, one))

export function approvalOf(work: Work, { leave, away, notes }: Weighed) {
  const { id, rev, name, personId, wasApproved, taken, longInARow } = leave
  const isOwn = personId === work.me.id
  return act('time.leave.decide', [id, 'approve', '', { seen: rev, ...(taken && { taken: true }) }], {
    title: `Approve ${isOwn ? 'your own' : `${name}'s`} leave`,
    details: [
      ...detailsOf(work, leave),
      { k: 'Also away then', v: joinNames(away) || 'Nobody on their team' },
      ...[...new Set([taken, longInARow, ...notes])].flatMap(v => (v ? { k: 'Note', v } : [])),
    ],
    show: { page: 'time.leave', params: { id } },
    // they are told, and some of it is unpaid
    weight: 'danger',
    // days that were approved before would go with it
    ...(!wasApproved && {
      undo: {
        ...undoBy(
          'time.leave.cancel',
          [id, BY_MISTAKE],
          isOwn
            ? 'The leave is withdrawn, and you can ask for it again'
            : `The leave is withdrawn, and ${name} is told why: “${BY_MISTAKE}”. They can ask again`,
        ),
        asLeft: leaveAsLeft(id),
      },
    }),
  })
}

/** Whose leave is taken back reads this, which the card says. */
const BY_MISTAKE = 'Approved by mistake'

export const detailsOf = ({ today }: Work, { start, end, days, typeName, reason }: LeaveRequest) => [
  { k: 'Days', v: `${rangeWithYear(start, end, today)} (${daysText(days)})` },
  { k: 'Kind', v: typeName },
  { k: 'Reason', v: reason || 'None given' },
]

interface Weighed {
  leave: LeaveRequest
  /** names of those who report to the same person and would be away then, too */
  away: string[]
  /** what is to be known of days that are over, such as that they came to work */
  notes: string[]
}

/**
 * Two who ask for the same days clash as well: with `inTurn`, whoever stands first gets them. Else each may be approved, and counts
 * for the others as somebody who would be away then.
 */
export async function withTeammatesAway(
  work: Work,
  requests: LeaveRequest[],
  inTurn: boolean,
): Promise<Weighed[]> {
  const managerOf = new Map((await work.ask('people.dir')).map(({ id, reportsTo }) => [id, reportsTo]))
  const weighed: Weighed[] = []
  for (const leave of requests) {
    const manager = managerOf.get(leave.personId)
    const approved = await awayDuring(work, leave)
    const among = inTurn ? weighed.filter(({ away }) => !away.length).map(one => one.leave) : requests
    const asked = among.filter(({ start, end }) => start <= leave.end && leave.start <= end)
    const away = [...approved, ...asked].filter(
      ({ personId }) => manager && personId !== leave.personId && managerOf.get(personId) === manager,
    )
    const isOnlyAsked = (name: string) => !inTurn && approved.every(one => one.name !== name)
    const names = new Set(away.map(({ name }) => (isOnlyAsked(name) ? `${name} (asks for it too)` : name)))
    weighed.push({ leave, away: [...names], notes: await notesOn(work, leave) })
  }
  return weighed
}

async function notesOn(work: Work, { id, personId, typeId, start, end, half }: LeaveRequest) {
  if (start >= work.today) return []
  const wish = { typeId, start, end, half, instead: id, ...(personId !== work.me.id && { personId }) }
  const { ok, warnings } = await work.ask('time.leave.preview', wish)
  return ok ? warnings.filter(said => !ALSO_AWAY.test(said)) : []
}

const ALSO_AWAY = /^Also away then/

/** The calendar shows three months at a time. */
const SHOWN = 90

async function awayDuring(work: Work, { start, end }: Pick<LeaveRequest, 'start' | 'end'>) {
  const parts = Array.from({ length: Math.floor(daysBetween(start, end) / SHOWN) + 1 }, (_, part) => {
    const from = addDays(start, part * SHOWN)
    const last = addDays(from, SHOWN - 1)
    return work.ask('time.leave.calendar', from, last < end ? last : end)
  })
  return (await Promise.all(parts)).flat().flatMap(({ people }) => people)
}
