/*
 * Checks which points end up sharing a pin, and which kind that pin gets.
 */
import { expect, test } from 'vitest'
import { groupPoints, type MapPoint, type PinKind } from './group-points'

/** so many metres north of the first */
const point = (metres: number, kind: PinKind = 'home') =>
  ({
    key: `${metres} ${kind}`,
    kind,
    w: { lat: 23.8 + (metres * 360) / (Math.PI * 12_742_000), lng: 90.4 },
  }) as MapPoint

// The point at 100 is only 30 metres from the one at 70, but the distance counts from the group's
// first point, so it starts a group of its own.
test.each([
  ['near the first point', [0, 70], [2]],
  ['near another point of the group only', [0, 70, 100], [2, 1]],
  ['just at the distance', [0, 80.001], [1, 1]],
])('points %s', (_where, metres, sizes) => {
  expect(groupPoints(metres.map(each => point(each))).map(({ points }) => points.length)).toEqual(sizes)
})

test('a group has the kind of most of its points, of equals the first', () => {
  const kinds = (...all: PinKind[]) => groupPoints(all.map(kind => point(0, kind)))[0]?.kind
  expect(kinds('office', 'home', 'home')).toBe('home')
  expect(kinds('office', 'home', 'home', 'office')).toBe('office')
})
