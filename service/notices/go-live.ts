import { dayBegins, shortDay, todayBd } from '../../model/dates'
import type { Events } from '../../model/events'
import { inShares } from '../../model/in-shares'
import { asksBack } from '../../model/notices/notice'
import type { Person } from '../../model/people/person'
import type { ChangeCall } from '../kernel/call'
import { type Job, job } from '../kernel/job'
import { mail } from '../kernel/mail'
import type { Rec } from '../kernel/store/kind'
import { notify, pageAddress } from '../notify'
import { departmentNames, everyone, teamOf, withRole } from '../people'
import { askToSign } from './ask-to-sign'
import { isAmong, reachedBy, writesToAll } from './audience'
import { settleDayOff } from './day-off'
import { Notices, Recipients, type StoredNotice } from './notice-records'
import { placeOf, UNREAD, unanswered } from './reading'

/** More than these get it in steps, so that whoever posts or reminds needn't wait for a thousand bells and mails. */
const AT_ONCE = 100
/** When people are reminded on the day by which a notice asks for an answer, as ms after midnight. */
const MORNING = 9 * 3_600_000

/** Sends it out, now or when it starts. */
export function post(call: ChangeCall, id: string) {
  const notice = call.records(Notices).change(id, { state: 'posted', waitsSince: '' })
  settleDayOff(call, id)
  return start(call, notice)
}

function start(call: ChangeCall, notice: Rec<StoredNotice>): 'scheduled' | 'live' {
  const startsAt = new Date(notice.startsAt)
  if (startsAt > call.now) {
    call.later(startLater, { notice: notice.id }, { at: startsAt, key: notice.id })
    return 'scheduled'
  }
  goLive(call, notice)
  return 'live'
}

export const startLater = job<{ notice: string }>('notices.start', {
  run(call, { notice: id }) {
    const notice = call.records(Notices).get(id)
    if (notice?.state !== 'posted' || notice.sentAt) return
    // the company was paused: nobody wants to hear now what was to be known until then
    if (notice.endsAt <= call.now.toISOString())
      tellNobodyGotIt(call, notice, 'VexoKX was paused until after its end')
    else goLive(call, notice)
  },
})

export const forgetStart = (call: ChangeCall, id: string) => call.forget(startLater, id)

/** It reaches whoever is in its audience by now. */
function goLive(call: ChangeCall, whole: Rec<StoredNotice>) {
  const { id, ackBy, ...notice } = whole
  const people = reachedNow(call, notice)
  call.records(Notices).change(id, { sentAt: call.now.toISOString(), total: people.length })
  if (!people.length) {
    const sender = everyone(call).nameOf(notice.by)
    return tellNobodyGotIt(call, whole, `${sender} no longer reaches anyone it was for`)
  }
  inTurn(call, deliverLater, deliver, { notice: id, people })
  if (notice.toTeam === false && notice.audience.everyone && !notice.audience.except?.length)
    call.tell('channels.told', { kind: 'general', text: `Notice: ${notice.title}`, link: linkOf(id) })
  if (!ackBy || !asksBack(notice)) return
  const at = new Date(Date.parse(dayBegins(ackBy)) + MORNING)
  if (at > call.now) call.later(remindOnDay, { notice: id }, { at, key: id })
}

/** Nobody once its sender has left, or may no longer write to the company. */
export function reachedNow(
  call: ChangeCall,
  { by, audience, toTeam }: Pick<StoredNotice, 'by' | 'audience' | 'toTeam'>,
) {
  const sender = call.member(by)
  if (!sender) return []
  const theirs = call.inNameOf(sender)
  // some of those whom an owner approved would be taken for all of them
  if (toTeam === false && !writesToAll(theirs)) return []
  const team = toTeam ? teamOf(call, by) : undefined
  return reachedBy(theirs, audience, team).map(({ id }) => id)
}

function tellNobodyGotIt(call: ChangeCall, { id, by, title }: Rec<StoredNotice>, why: string) {
  notify(call, {
    to: [...withRole(call, 'owner'), by],
    by: '',
    kind: 'review',
    event: 'notice.unsent',
    text: `Nobody got this notice, as ${why}: ${title}`,
    link: `notices?sent=${id}`,
  })
}

interface Delivery {
  notice: string
  people: string[]
}

/** Each step finds the notice as it is by then: what was withdrawn reaches nobody else. */
function inTurn(
  call: ChangeCall,
  later: Job<Delivery>,
  now: (call: ChangeCall, delivery: Delivery) => void,
  { notice, people }: Delivery,
) {
  const [first = [], ...others] = inShares(people, AT_ONCE)
  now(call, { notice, people: first })
  const steps = others.map(people => ({ notice, people }))
  call.inSteps(later, steps, { key: notice })
}

export const deliverLater = job<Delivery>('notices.deliver', { run: deliver })

/** Whoever joins later also gets what shows just now to those among whom they are. */
export const deliverToNewcomer = job<{ person: string; joinedAt: string }>('notices.newcomer', {
  run(call, { person, joinedAt }) {
    const live = call.records(Notices).find({ state: 'posted', endsAt: { from: call.now.toISOString() } })
    // what went out after they had joined counted them already
    for (const notice of live.filter(({ sentAt }) => sentAt && sentAt < joinedAt)) {
      const { id, total } = notice
      const hasIt = call.records(Recipients).first({ personId: person, notice: id })
      if (hasIt || notice.by === person || !isForNewcomer(call, notice, person)) continue
      call.records(Notices).change(id, { total: total + 1 })
      deliver(call, { notice: id, people: [person] })
    }
  },
})

/** What went to the company stays for everybody, also once its sender has left; older notices don't say that they did. */
const isForNewcomer = (call: ChangeCall, notice: StoredNotice, person: string) =>
  notice.toTeam === false ? isAmong(call, notice.audience, person) : reachedNow(call, notice).includes(person)

export const welcome = (call: ChangeCall, person: string) =>
  call.later(deliverToNewcomer, { person, joinedAt: call.now.toISOString() }, { key: person })

/** So does whoever comes into another department or team. */
export function welcomeMoved(call: ChangeCall, { before }: Events['people.placed']) {
  const { byId } = everyone(call)
  const groupsOf = ({ departmentIds, team }: Person) => [...departmentIds, team].join()
  for (const person of before) {
    const now = byId.get(person.id)
    if (now && groupsOf(now) !== groupsOf(person)) welcome(call, person.id)
  }
}

function deliver(call: ChangeCall, { notice: id, people }: Delivery) {
  const notice = call.records(Notices).need(id)
  if (notice.state !== 'posted') return
  const { by, title, level, kind, sendEmail } = notice
  const sentAt = call.now.toISOString()
  const { byId, nameOf } = everyone(call)
  const departments = departmentNames(call)
  const asked = new Set<string>()
  for (const personId of people) {
    const { team = '', departmentIds = [] } = byId.get(personId) ?? {}
    const name = nameOf(personId)
    const signId = askToSign(call, notice, personId)
    if (signId) asked.add(personId)
    call.records(Recipients).add({
      ...{ ...UNREAD, notice: id, personId, name, kind, sentAt, signId, place: placeOf('unopened', name) },
      team: team || departments.get(departmentIds[0] ?? '') || '',
    })
  }
  const isUrgent = level === 'urgent'
  notify(call, {
    // the request to sign has told the others
    to: people.filter(person => isUrgent || !asked.has(person)),
    by,
    kind: isUrgent ? 'security' : 'team',
    event: isUrgent ? 'notice.urgent' : 'notice.posted',
    text: `${isUrgent ? 'Urgent notice' : 'Notice'} from ${nameOf(by)}: ${title}`,
    link: linkOf(id),
    mailed: sendEmail,
  })
  if (sendEmail) for (const person of people) mailWhole(call, notice, person)
}

export const linkOf = (id: string) => `notices?id=${id}`

function mailWhole(call: ChangeCall, { id, title, body, by, file }: Rec<StoredNotice>, person: string) {
  const to = call.member(person)?.email
  if (!to) return
  mail(call, {
    to,
    subject: title,
    lines: body.split(/\n+/).filter(line => line.trim()),
    button: { label: 'Open the notice', url: pageAddress(call, linkOf(id)) },
    foot: `A notice from ${everyone(call).nameOf(by)}.`,
    ...(file && { file }),
  })
}

/** On the day by which it asks for an answer. */
export const remindOnDay = job<{ notice: string }>('notices.due', {
  run(call, { notice: id }) {
    const notice = call.records(Notices).get(id)
    if (notice?.state === 'posted' && notice.endsAt > call.now.toISOString()) remindRest(call, notice)
  },
})

/** Tells everybody who hasn't done what a notice asks. */
export function remindRest(call: ChangeCall, { id }: Rec<StoredNotice>) {
  const rest = call.records(Recipients).find({ notice: id, ...unanswered(call) })
  call.records(Notices).change(id, { remindedAt: call.now.toISOString() })
  inTurn(call, remindLater, remindEach, { notice: id, people: rest.map(({ personId }) => personId) })
}

export const remindLater = job<Delivery>('notices.remind', { run: remindEach })

function remindEach(call: ChangeCall, { notice: id, people }: Delivery) {
  const { state, by, title, ackBy, needsSign } = call.records(Notices).need(id)
  if (state !== 'posted') return
  const until = ackBy && (ackBy === todayBd(call.now) ? ' today' : ` by ${shortDay(ackBy, true)}`)
  notify(call, {
    to: people,
    by,
    kind: 'due',
    event: 'notice.due',
    text: `Please ${needsSign ? 'sign' : 'acknowledge'}${until}: ${title}`,
    link: linkOf(id),
  })
}
