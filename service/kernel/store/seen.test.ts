/*
 * Checks that a read in somebody's name is confined to what the kind's seenBy allows, and that
 * records are found by the members of a list field. Each test starts with three claims: one of
 * rafi's, one of lipi's that rafi and tanvir follow, and one of lipi's that nobody follows. Reads
 * through call.seen are narrowed to the member, while call.records reaches everything, which is
 * how the tests learn of the hidden claim and change the data.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import type { ReadCall } from '../call'
import type { Member } from '../caller'
import { Companies } from '../companies'
import { kind } from './kind'

interface Claim {
  title: string
  personId: string
  state: string
  followers: string[]
}

const Claims = kind<Claim>('claim', {
  area: 'claims',
  columns: ['personId', 'state'],
  indexes: [['personId']],
  about: 'personId',
  lists: ['followers'],
  foundBy: { texts: ['title'], within: ['personId'] },
  // A claim is seen by the person it is about and by those in its followers. Here that gives rafi
  // two claims and tanvir one.
  seenBy: ({ me }) => ({ any: [{ personId: me.id }, { followers: { has: me.id } }] }),
})

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany([{ name: 'claims', methods: {}, kinds: [Claims] }])
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => {
    for (const [title, personId, followers] of [
      ['Taxi home', rafi, []],
      ['Taxi to Savar', lipi, [rafi, tanvir]],
      ['Taxi and lunch', lipi, []],
    ] as const)
      call.records(Claims).add({ title, personId, state: 'paid', followers: [...followers] })
  })
})
afterEach(() => company.close())

const Notes = kind<{ text: string }>('note', { area: null })

const as = <T>(who: string, read: (call: ReadCall) => T) =>
  company.inside(call => read(call.inNameOf(call.member(who) as Member)))
const titles = (claims: Pick<Claim, 'title'>[]) => claims.map(({ title }) => title)

test('whatever somebody asks by, they get nothing else than what they see', () => {
  const { rafi, lipi, tanvir } = company.ids
  // Read backwards, the first claim is 'Taxi and lunch', which rafi neither owns nor follows. The
  // default with an empty id just satisfies the type.
  const [hidden = { id: '' }] = company.inside(call => call.records(Claims).find({}, { down: true }))
  as(rafi, call => {
    const claims = call.seen(Claims)
    const hers = { personId: lipi }
    expect(titles(claims.find())).toEqual(['Taxi home', 'Taxi to Savar'])
    // Each shape asks for lipi's claims, of which rafi may see one. The empty condition in any
    // matches everything, yet must not widen the result.
    for (const where of [hers, { any: [hers] }, { any: [{}], ...hers }, { all: [hers] }])
      expect(titles(claims.find(where))).toEqual(['Taxi to Savar'])
    expect(titles(claims.findMany(hers))).toEqual(['Taxi to Savar'])
    expect(titles(claims.page({ where: hers, by: 'seq' }).items)).toEqual(['Taxi to Savar'])
    expect(titles(claims.search('taxi', { where: hers }).items)).toEqual(['Taxi to Savar'])
    expect(titles(claims.search('taxi').items)).toEqual(['Taxi to Savar', 'Taxi home'])
    // The first way finds both visible claims and the second finds one of them again, so the total
    // stays 2.
    expect(claims.best('taxi', { among: [{}, { where: hers }], limit: 5 }).total).toBe(2)
    expect([claims.count(hers), claims.totals(['personId'], { where: hers })]).toMatchObject([
      1,
      [{ count: 1 }],
    ])
    expect(titles([...claims.each()])).toHaveLength(2)
    expect(claims.get(hidden.id)).toBeUndefined()
    expect(() => claims.need(hidden.id)).toThrow()
    // @ts-expect-error nobody said who sees these
    expect(() => call.seen(Notes)).toThrow()
    // a device that holds it from before forgets it
    expect(claims.since(0)).toMatchObject({ written: [{}, {}], removed: [hidden.id] })
  })
  expect(as(tanvir, call => titles(call.seen(Claims).find()))).toEqual(['Taxi to Savar'])
})

test('what is about one person is looked up by them, however many others somebody sees', () => {
  const { rafi, lipi, tanvir } = company.ids
  company.inside(call => {
    // This condition matches all three claims by itself; together with lipi's id two remain.
    const seen = { any: [{ personId: { in: [rafi, lipi] } }, { personId: tanvir }] }
    expect(call.records(Claims).count({ all: [seen, { personId: lipi }] })).toBe(2)
    // Picks the latest statement holding the OR. Its first step has to look up personId by
    // equality in an index, rather than walk through everybody the OR lets in.
    const plan = call.company.db.plans().findLast(({ sql }) => sql.includes(' OR '))
    expect(plan?.steps[0]).toMatch(/^SEARCH .*\(personId=\?\)$/)
  })
})

test('who follows a record finds it, however their names got into its list', () => {
  const { rafi, tanvir } = company.ids
  const followed = () =>
    company.inside(call => titles(call.records(Claims).find({ followers: { has: tanvir }, state: 'paid' })))
  company.inside(call => {
    const [home, savar] = call.records(Claims).find()
    // Tanvir is listed twice here but the claim must come back once. The next change takes him off
    // the other claim, so that one must no longer be found.
    call.records(Claims).change(home?.id ?? '', { followers: [rafi, tanvir, tanvir] })
    call.records(Claims).change(savar?.id ?? '', { followers: [rafi] })
  })
  expect(followed()).toEqual(['Taxi home'])
  company.inside(call =>
    call.records(Claims).remove(call.records(Claims).first({ personId: rafi })?.id ?? ''),
  )
  expect(followed()).toEqual([])
})

test('records that an older build wrote are found by their lists as well', () => {
  const { office, number, ids } = company
  // The same kind under the same name, but without its lists, stands for the older build.
  const { lists: _lists, ...older } = Claims
  const openWith = (claims: typeof older) => {
    const companies = new Companies(office.settings, [
      ...office.modules.kinds.filter(({ name }) => name !== claims.name),
      claims,
    ])
    // Counts the rows of the list table itself. The setup already wrote rafi's row, so 0 shows
    // that opening without lists leaves none behind, and 1 that opening with them fills it in
    // again from the stored claim.
    const count = () => companies.get(number)?.db.all('SELECT * FROM listed WHERE value = ?', ids.rafi).length
    const counted = count()
    companies.closeAll()
    return counted
  }
  office.companies.closeAll()
  expect([openWith(older), openWith(Claims)]).toEqual([0, 1])
})
