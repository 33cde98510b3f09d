/*
 * Checks how `distanceMetres` measures and how `judgeWhere` places a reading at home, at an office
 * or elsewhere, and when it says that somebody moved. Readings lie on one line north of `HOME`, so
 * distances between them are plain differences of the metres given to `north`.
 */
import { expect, test } from 'vitest'
import { distanceMetres, judgeWhere } from './judge-where'
import type { LocationFix } from './where'

const HOME = { lat: 23.8, lng: 90.4 }
/** so many metres north of home */
const north = (metres: number, acc = 10): LocationFix => ({
  lat: HOME.lat + metres / 111_194.93,
  lng: HOME.lng,
  acc,
  ts: 0,
  dev: 'phone',
})
/**
 * Its area reaches from 250 to 550 metres north of home.
 */
const hq = { ...north(400), name: 'Head office', radius: 150 }

test('metres are counted along the earth', () => {
  // Precision 0 allows half a metre of difference; -3 below allows 500 metres.
  expect(distanceMetres(HOME, north(1000))).toBeCloseTo(1000, 0)
  // Dhaka to Chattogram
  expect(distanceMetres({ lat: 23.81, lng: 90.41 }, { lat: 22.36, lng: 91.78 })).toBeCloseTo(213_600, -3)
})

test.each([
  ['just inside', north(260, 40), { at: 'home', home_m: 260, office: 'Head office', office_m: 140 }, []],
  ['the nearer of two', north(260, 40), { at: 'office', office: 'Head office' }, [hq]],
  ['out of every area', north(800), { at: 'elsewhere', office: 'Head office', office_m: 400 }, [hq]],
] as const)('%s', (what, fix, expected, offices) => {
  // A radius of 50 leaves the reading, 140 metres from the office, outside it, so home is the
  // answer.
  const far = [{ ...hq, radius: 50 }]
  const places = { home: HOME, offices: what === 'just inside' ? far : [...offices] }
  expect(judgeWhere(fix, places)).toMatchObject(expected)
})

test('who has no home yet is nowhere known, unless at an office', () => {
  expect(judgeWhere(north(0), { offices: [] })).toMatchObject({ at: 'unset', home_m: null, office_m: null })
  expect(judgeWhere(north(200), { office: HOME, offices: [] })).toMatchObject({ at: 'office', office: '' })
})

test('a home that was saved at the office makes nobody work from home there', () => {
  const places = { home: north(380), offices: [hq] }
  // Home is nearer, at 10 metres against 30, yet the office wins.
  expect(judgeWhere(north(370), places)).toMatchObject({ at: 'office', home_m: 10 })
})

test('moved is another place, or further than both readings may be off', () => {
  const places = { home: HOME, offices: [hq] }
  const cameIn = judgeWhere(north(0), places)
  expect(judgeWhere(north(400), places, cameIn)).toMatchObject({ moved: true, moved_m: 400 })
  expect(judgeWhere(north(240), { home: HOME, offices: [] }, cameIn).moved).toBe(true)
  // Only `acc` differs from the line before: the same 240 metres no longer count as a move when
  // the reading is less exact.
  expect(judgeWhere(north(240, 40), { home: HOME, offices: [] }, cameIn).moved).toBe(false)
})
