/*
 * Checks the navigation assembled from the real modules, so adding or moving a page can fail these
 * tests without any change here. They cover that pages can be found in the navigation, that rows
 * have their previews, how many items each role is told of, and that guests get nothing on Home.
 */
import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import type { AccessPerson } from '../model/people/access-page'
import type { Boot, BootUser } from '../model/shell/boot'
import { meets } from './core/needs'
import { modules } from './modules'
import { whatTheySee } from './people/access/roles'
import { assembleNavigation, isRegistered, navEntryOf, sameEntry } from './shell/navigation/navigation'
import { isPreviewId } from './ui/page-descriptions'

const navigation = assembleNavigation(modules)
/**
 * An entry with children is replaced by them, and one without stands for itself. Its page falls
 * back to an empty string, so that each row has text to compare.
 */
const rows = navigation.entries.flatMap(entry => entry.children ?? [{ ...entry, page: entry.page ?? '' }])

test('whoever is on a page sees in the navigation where they are', () => {
  const pages = [...navigation.pages.keys(), ...navigation.subpages.keys()]
  // A page counts as lost only when it belongs to an entry and yet no row matches it. Pages
  // without an entry are not reported.
  const lost = pages.filter(
    page => navEntryOf(navigation, page) && !rows.some(row => sameEntry(navigation, row.page, page)),
  )
  // records that lie over the page they were opened from, and one that fills the window
  expect(new Set(lost)).toEqual(new Set(['time.phone', 'time.deduction', 'time.review', 'leads.log']))
})

test('every row can tell in a line and a picture what its page is for', () => {
  const ids = navigation.entries.flatMap(entry => [entry, ...(entry.children ?? [])]).map(({ id }) => id)
  // The path is relative, so the tests must run from the folder that holds client. Both themes
  // need a file; one of the two is not enough.
  const isDrawn = (id: string) =>
    ['light', 'dark'].every(theme => existsSync(`client/public/previews/${id}-${theme}.svg`))
  expect(ids.filter(id => !isPreviewId(id) || !isDrawn(id))).toEqual([])
})

test.each([
  ['admin', 11],
  ['manager', 8],
  ['member', 3],
  ['guest', 2],
] as const)('of what a company with everything opens to a %s, owners are told all', (role, count) => {
  // Only these few fields are filled in, hence the cast through unknown. With the empty lists in
  // roles, the counts rest on the role alone.
  const person = { role, leads: 'Off', compliance: 'off', perms: [] } as unknown as AccessPerson
  const roles = { profiles: [], caps: [], builtins: [] }
  expect(whatTheySee(person, roles, page => isRegistered(navigation, page))).toHaveLength(count)
})

test('guests have nothing on Home, which leads them to their work in place of an empty page', () => {
  const guest = { role: 'guest', rules: { areas: {}, blocked: [] } } as unknown as BootUser
  const boot = { me: guest, company: { plan: { modules: [] } } } as unknown as Boot
  expect(modules.flatMap(({ home = [] }) => home).filter(({ need }) => meets(need, guest, boot))).toEqual([])
})
