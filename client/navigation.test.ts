import { expect, test } from 'vitest'
import { modules } from './modules'
import { assembleNavigation, navEntryOf, sameEntry } from './shell/navigation/navigation'

const navigation = assembleNavigation(modules)
const rows = navigation.entries.flatMap(entry => entry.children ?? [{ ...entry, page: entry.page ?? '' }])

test('whoever is on a page sees in the navigation where they are', () => {
  const pages = [...navigation.pages.keys(), ...navigation.subpages.keys()]
  const lost = pages.filter(
    page => navEntryOf(navigation, page) && !rows.some(row => sameEntry(navigation, row.page, page)),
  )
  // records that lie over the page they were opened from, and one that fills the window
  expect(new Set(lost)).toEqual(new Set(['time.phone', 'time.deduction', 'time.review', 'leads.log']))
})
