import { shortDay } from '../../../model/dates'
import { STATE_LABELS } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { forgetToldTo, type Notice, notify, notifyAfter, takeBackNotice } from '../../notify'
import { everyone } from '../../people'
import { stateName } from '../teams/teams'
import type { Item } from './items'
import { keyOf } from './rows'

/** One message a person, however many items they were given at once; none to whoever had a new item by mistake. */
export function tellAssigned(call: ChangeCall, before: Rec<Item>[], after: Rec<Item>[]) {
  const given = after.filter(({ assigneeId }, place) => assigneeId !== before[place]?.assigneeId)
  const taken = given.flatMap(item => {
    const isNews = takeBackNotice(call, item.id)
    const was = before.find(({ id }) => id === item.id)
    if (!was?.assigneeId) return []
    // whoever still read that it is theirs would do it as well
    forgetToldTo(call, { person: was.assigneeId, kind: 'assigned', link: linkTo([item]) })
    return isNews ? [] : [was]
  })
  for (const [person, items] of byPerson(given, ({ assigneeId }) => [assigneeId].filter(Boolean)))
    notify(call, assignedNotice(call, person, items))
  tellTaken(call, taken)
}

/** Whoever counted on doing it would miss it only once it is late; guests see it no more. */
function tellTaken(call: ChangeCall, taken: Rec<Item>[]) {
  const { byId } = everyone(call)
  const losers = ({ assigneeId }: Item) =>
    [assigneeId].filter(id => id && id !== call.me.id && byId.get(id)?.role !== 'guest')
  for (const [person, items] of byPerson(taken, losers))
    notify(call, {
      ...{ to: person, kind: 'projects', event: 'work.moved', link: linkTo(items) },
      text: `${call.me.name} took ${namesOf(call, items)} off your list`,
    })
}

/** Reminders go by the day: whoever does the work would miss what a colleague moved. A day that moves on rings once. */
export function tellNewDay(call: ChangeCall, before: Rec<Item>[], after: Rec<Item>[]) {
  const moved = after.filter(
    ({ assigneeId, due, doneAt, archived }, place) =>
      assigneeId &&
      assigneeId === before[place]?.assigneeId &&
      due !== before[place]?.due &&
      !(doneAt || archived),
  )
  const known = moved.filter(item => {
    const isNews = takeBackNotice(call, item.id)
    if (isNews) tellOfNew(call, item)
    return !isNews
  })
  for (const [person, items] of byPerson(known, ({ assigneeId }) => [assigneeId])) {
    const { due } = items[0] ?? { due: '' }
    const key = `day:${items.map(({ id }) => id).join()}`
    notifyAfter(
      call,
      { seconds: SETTLED_SECONDS, key },
      {
        ...{ to: person, kind: 'projects', event: 'work.moved', link: linkTo(items) },
        text: due
          ? `${call.me.name} made ${withNews(call, items, `due ${shortDay(due)}`)}`
          : `${call.me.name} left ${withNews(call, items, 'without a due day')}`,
      },
    )
  }
}

/** Seconds after which a day is where whoever moved it wants it. */
const SETTLED_SECONDS = 60

/** Seconds in which somebody can undo what they just added, before anybody hears of it. */
const UNDO_SECONDS = 10

export const tellOfNew = (call: ChangeCall, item: Rec<Item>) =>
  notifyAfter(call, { seconds: UNDO_SECONDS, key: item.id }, assignedNotice(call, item.assigneeId, [item]))

const assignedNotice = (call: ChangeCall, to: string, given: Rec<Item>[]): Notice => ({
  to,
  kind: 'assigned',
  event: 'work.assigned',
  text: `${call.me.name} gave you ${namesOf(call, given)}${dueOf(given)}`,
  link: linkTo(given),
})

/** Those who follow an item hear how it goes; whoever was just given it knows. */
export function tellFollowers(call: ChangeCall, before: Rec<Item>[], after: Rec<Item>[]) {
  const old = new Map(before.map(item => [item.id, item]))
  const moved = after.filter(({ id, teamId, cat, stateId }) => {
    const was = old.get(id)
    return cat !== was?.cat || (teamId === was.teamId && stateId !== was.stateId)
  })
  const hearers = (item: Rec<Item>) =>
    hearersOf(call, item).filter(id => id !== item.assigneeId || id === old.get(item.id)?.assigneeId)
  for (const [person, items] of byPerson(moved, hearers))
    notify(call, {
      to: person,
      kind: 'projects',
      event: 'work.moved',
      text: `${call.me.name} moved ${withNews(call, items, `to ${statusOf(call, items)}`)}`,
      link: linkTo(items),
    })
}

/** Guests hear of what is theirs, as they see nothing else. */
export function hearersOf(call: ReadCall, { watchers, assigneeId }: Item) {
  const { byId } = everyone(call)
  return watchers.filter(id => id === assigneeId || byId.get(id)?.role !== 'guest')
}

export function byPerson(items: Rec<Item>[], peopleOf: (item: Rec<Item>) => string[]) {
  const all = new Map<string, Rec<Item>[]>()
  for (const item of items)
    for (const person of peopleOf(item)) all.set(person, [...(all.get(person) ?? []), item])
  return all
}

export const namesOf = (call: ReadCall, [first, ...more]: Rec<Item>[]) =>
  first && !more.length ? nameOf(call, first) : plural(more.length + 1, 'item')

/** What became of items, ahead of a title: lists cut long texts at their end. */
const withNews = (call: ReadCall, items: Rec<Item>[], news: string) => {
  const [first, ...more] = items
  return first && !more.length
    ? `${keyOf(call, first)} ${news}: “${first.title}”`
    : `${namesOf(call, items)} ${news}`
}

export const nameOf = (call: ReadCall, item: Rec<Item>) => `${keyOf(call, item)} “${item.title}”`

const dueOf = ([first, ...more]: Rec<Item>[]) =>
  first?.due && !more.length ? `, due ${shortDay(first.due)}` : ''

export const linkTo = ([first, ...more]: Rec<Item>[]) =>
  more.length ? 'projects.mywork' : `projects.issue?id=${first?.id}`

const statusOf = (call: ReadCall, [first, ...more]: Rec<Item>[]) =>
  first && (more.length ? STATE_LABELS[first.cat] : stateName(call, first))
