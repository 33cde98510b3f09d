import type { JourneyRole, RoleTarget } from '../../../../model/journeys/journey'

const MOST_TITLES = 12

/** While they are typed, the last one may still be empty. */
export const readTitles = (typed: string) =>
  typed
    .split(',')
    .map(word => word.trimStart())
    .slice(0, MOST_TITLES)

export const tidyTitles = (titles: string[]) => titles.map(word => word.trim()).filter(Boolean)

/** What a role begins with whose target is switched on. */
export const FIRST_TARGET: RoleTarget = {
  ...{ name: 'Daily target', unit: 'a day', base: 10, source: '' },
  ramp: [
    { week: 0, pct: 0 },
    { week: 1, pct: 0.5 },
    { week: 2, pct: 0.75 },
    { week: 3, pct: 1 },
  ],
}

export const withMonths = (role: JourneyRole, months: 3 | 6): JourneyRole => ({
  ...role,
  probation: { months, note: role.probation?.note ?? '' },
})
