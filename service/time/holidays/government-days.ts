/*
 * Works out a country's public holidays for a year from three sources: fixed dates, feasts found
 * through the Islamic calendar, and a table of other moon days. Nothing is stored here; the result
 * is plain data, sorted by day, in which the moon days are marked as estimates. The Islamic feasts
 * are found by converting each day of the year and looking up its month and day.
 */
import { addDays, daysOf, parseIsoDate, weekdayOf } from '../../../model/dates'
import type { CompanyHoliday } from '../../../model/time/holidays'

type GovernmentDay = Omit<CompanyHoliday, 'id'>

/**
 * A country listed here needs its own days in governmentDays as well, which returns an empty list
 * for any code but BD.
 */
export const COUNTRIES = [{ code: 'BD', name: 'Bangladesh' }]

/** The public holidays and government closures of a year; those that depend on the moon are expected, not sure. */
export function governmentDays(country: string, year: number): GovernmentDay[] {
  if (country !== 'BD') return []
  // An entry without a first year applies to every year, as it defaults to 0. The one for 11-07
  // has 2027, so it is left out for 2026 and included from 2027 on.
  const fixed = FIXED.filter(([, , , since = 0]) => since <= year).map(([date, name, kind]) => ({
    ...{ day: `${year}-${date}`, name, kind, estimate: false },
  }))
  const moon = [...islamicDays(year), ...otherMoonDays(year)].map(day => ({ ...day, estimate: true }))
  // ISO dates sort correctly as text. Two holidays on one day both stay in the list.
  return [...fixed, ...moon].sort((one, other) => one.day.localeCompare(other.day))
}

const FIXED: [date: string, name: string, kind: GovernmentDay['kind'], since?: number][] = [
  ['02-21', "Martyrs' Day and International Mother Language Day", 'general'],
  ['03-26', 'Independence Day', 'general'],
  ['04-14', 'Bengali New Year', 'executive'],
  ['05-01', 'May Day', 'general'],
  ['08-05', 'July Mass Uprising Day', 'general'],
  // a holiday in 2026 already: attendance of that year was judged without it
  ['11-07', 'National Revolution and Solidarity Day', 'general', 2027],
  ['12-16', 'Victory Day', 'general'],
  ['12-25', 'Christmas Day', 'general'],
]

/** By month and day of the Islamic year, with the days around that are closed as well. */
const ISLAMIC: Record<
  string,
  { name: string; kind: GovernmentDay['kind']; before?: number; after?: number }
> = {
  '1/10': { name: 'Ashura', kind: 'executive' },
  '3/12': { name: 'Eid-e-Miladunnabi', kind: 'general' },
  '8/15': { name: 'Shab-e-Barat', kind: 'executive' },
  '9/27': { name: 'Shab-e-Qadr', kind: 'executive' },
  '10/1': { name: 'Eid-ul-Fitr', kind: 'general', before: 2, after: 2 },
  '12/10': { name: 'Eid-ul-Azha', kind: 'general', before: 2, after: 3 },
}

/**
 * The Islamic year is some eleven days shorter than the calendar year, so a feast can come twice
 * within one; going through all days finds both.
 */
function islamicDays(year: number) {
  const all = daysOf(`${year}-01-01`, `${year}-12-31`).map(day => ({ day, islamic: islamicDate(day) }))
  const lastFridayOfRamadan = all.findLast(
    ({ day, islamic }) => islamic.startsWith('9/') && weekdayOf(day) === 5,
  )
  return [
    ...all.flatMap(({ day, islamic }) => {
      const feast = ISLAMIC[islamic]
      if (!feast) return []
      const { name, kind, before = 0, after = 0 } = feast
      return [
        { day, name, kind },
        ...closures(before, count => ({
          day: addDays(day, -count),
          name: `${name} (${daysAway(count)} before)`,
        })),
        ...closures(after, count => ({
          day: addDays(day, count),
          name: `${name} (${daysAway(count)} after)`,
        })),
      ]
    }),
    ...(lastFridayOfRamadan
      ? [{ day: lastFridayOfRamadan.day, name: 'Jumatul Bida', kind: 'general' as const }]
      : []),
  ]
}

/**
 * Counts from 1, so a feast on 21 March with two days before gives 20 and 19 March, and a count of
 * 0 gives none. The days around are executive even if the feast itself is general.
 */
const closures = (count: number, on: (count: number) => { day: string; name: string }) =>
  Array.from({ length: count }, (_, index) => ({ ...on(index + 1), kind: 'executive' as const }))

/**
 * The distance makes each closure's name different, which matters because addGovernmentDays tells
 * by name whether a holiday is there already.
 */
const daysAway = (count: number) => (count === 1 ? 'the day' : `${count} days`)

/**
 * Latin digits and plain numbers give parts that match the keys of ISLAMIC. The fixed time zone
 * keeps the server's own from shifting the day.
 */
const islamicCalendar = new Intl.DateTimeFormat('en-u-ca-islamic-umalqura-nu-latn', {
  month: 'numeric',
  day: 'numeric',
  timeZone: 'UTC',
})

/** "10/1"; the moon is seen a day later in Bangladesh than where the calendar is kept. */
function islamicDate(day: string) {
  // Looks up the day before: if the calendar has 10/1 on 20 March, then 21 March is the one that
  // comes out as 10/1.
  const parts = islamicCalendar.formatToParts(parseIsoDate(addDays(day, -1)))
  const part = (type: string) => parts.find(part => part.type === type)?.value
  return `${part('month')}/${part('day')}`
}

/** Month and day as the almanacs expect them: Buddha Purnima, Janmashtami, Bijaya Dashami. */
const OTHER_MOON_DAYS: Record<number, [string, string, string]> = {
  2025: ['05-11', '08-16', '10-02'],
  2026: ['05-01', '09-04', '10-21'],
  2027: ['05-20', '08-25', '10-10'],
  2028: ['05-08', '08-13', '09-28'],
  2029: ['05-27', '09-01', '10-17'],
  2030: ['05-17', '08-21', '10-06'],
}

/**
 * A year outside the table has none of these days, while its fixed and Islamic ones are still
 * found.
 */
function otherMoonDays(year: number) {
  const known = OTHER_MOON_DAYS[year]
  if (!known) return []
  // The table holds one date for Durga Puja, and the day before follows from it: 10-21 in 2026
  // puts Maha Navami on 10-20.
  const [buddha, janmashtami, dashami] = known.map(date => `${year}-${date}`) as [string, string, string]
  return [
    { day: buddha, name: 'Buddha Purnima', kind: 'general' as const },
    { day: janmashtami, name: 'Janmashtami', kind: 'general' as const },
    { day: addDays(dashami, -1), name: 'Durga Puja (Maha Navami)', kind: 'executive' as const },
    { day: dashami, name: 'Durga Puja (Bijaya Dashami)', kind: 'general' as const },
  ]
}
