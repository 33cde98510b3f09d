/*
 * Pins down how slots are marked taken or too soon, whose earlier calls are pointed out, and which
 * colour a new group gets. Days are fixed and the clock is passed in, so the results don't depend
 * on when or where the tests run.
 */
import { expect, test } from 'vitest'
import { freeGroup } from '../group-colours'
import { callsBefore, slotsOf } from './slots'

const DAY = '2026-12-03'
/**
 * The explicit +06:00 gives the instant of a Dhaka time in any zone.
 */
const at = (time: string) => Date.parse(`${DAY}T${time}:00+06:00`)
const booked = {
  id: 'c1',
  startsAt: `${DAY}T10:00`,
  minutes: 60,
  status: 'scheduled',
} as const

/**
 * Lists only the taken times. A clock of 0 keeps the soonest rule out of it.
 */
const taken = (
  minutes: number,
  calls = [booked] as Parameters<typeof slotsOf>[0]['calls'],
  moving?: string,
) => slotsOf({ day: DAY, minutes, calls, moving }, 0).flatMap(({ time, isTaken }) => (isTaken ? time : []))

test('a time is taken where the call would meet another one that stands', () => {
  expect(taken(30)).toEqual(['10:00', '10:30'])
  // At 09:30, 45 minutes end at 10:15 and run into the 10:00 call; 11:00 is free as that call just
  // ended.
  expect(taken(45)).toEqual(['09:30', '10:00', '10:30'])
  expect(taken(30, [{ ...booked, status: 'cancelled' }])).toEqual([])
  expect(taken(30, [booked], 'c1')).toEqual([])
  expect(taken(30, [{ ...booked, startsAt: '2026-12-04T10:00' }])).toEqual([])
})

test('whoever has a call before them is pointed out, but for the one that is moved', () => {
  const call = { ...booked, people: [{ applicationId: 'a1', name: 'Rina', rsvp: 'yes' as const }] }
  const of = (id: string, more: object = {}, now = at('09:00')) =>
    callsBefore({ calls: [{ ...call, ...more }] }, { id }, now).length
  // The last case is over: 60 minutes from 10:00 end before 11:01.
  expect([of('a1'), of('a2'), of('a1', { status: 'cancelled' }), of('a1', {}, at('11:01'))]).toEqual([
    ...[1, 0, 0, 0],
  ])
  expect(callsBefore({ calls: [call], moving: 'c1' }, { id: 'a1' }, at('09:00'))).toEqual([])
})

test('times within half an hour are too soon, whatever the device’s zone is', () => {
  // From 10:01 the limit is 10:31, so 10:30 is too soon and 11:00 isn't.
  const soon = slotsOf({ day: DAY, minutes: 30, calls: [] }, at('10:01')).filter(({ isTooSoon }) => isTooSoon)
  expect(soon.map(({ time }) => time)).toEqual(['09:00', '09:30', '10:00', '10:30'])
})

test('a group goes by the first colour that is free on its day', () => {
  // `blue two` uses up Blue, and Green is taken, so Orange is next.
  expect(freeGroup([{ groupName: 'blue two' }, { groupName: 'Green' }])).toBe('Orange')
  const all = ['Blue', 'Green', 'Orange', 'Purple', 'Red', 'Teal', 'Gold', 'Pink']
  // With all eight taken it starts again at the first.
  expect(freeGroup(all.map(groupName => ({ groupName })))).toBe('Blue')
})
