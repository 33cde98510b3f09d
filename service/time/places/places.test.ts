/*
 * Tries out homes and offices from the first setting to the answer of an approver, then how they
 * place a punch, how places are searched and how the location log and its figures agree. Each test
 * gets a fresh company with an owner, a manager and a member whom that manager leads. Steps mostly
 * go through `rpc` as one of them, so that rights and arguments are checked too, while
 * `company.inside` reaches functions and records directly.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { LocationFix } from '../../../model/time/where'
import { openTestCompany, type TestCompany } from '../../testing'
import { Attendances } from '../attendance/attendance-records'
import { judgePunchPlace } from './judge-punch-place'
import { missingPlaces } from './own-places'

let company: TestCompany
let rafiId: string
let nusratId: string

// The manager is added first because the member's record needs her id.
beforeEach(() => {
  company = openTestCompany()
  nusratId = company.add({ name: 'Nusrat Jahan', role: 'manager' }).id
  rafiId = company.add({ name: 'Rafi Ahmed', role: 'member', managerId: nusratId }).id
})
afterEach(() => company.close())

/**
 * The two spots lie 8552 metres apart, which the tests expect as `movedM` and `home_m`.
 */
const UTTARA = { lat: 23.87, lng: 90.396 }
const BANANI = { lat: 23.7937, lng: 90.4066 }
/**
 * A reading from a device, which carries an accuracy; a bare spot stands for a place picked on the
 * map.
 */
const standingAt = (spot: typeof UTTARA, acc = 20): LocationFix => ({ ...spot, acc, ts: 0, dev: 'phone' })
const bellOf = async (who: string) =>
  (await company.as(who).rpc('notify.list', 9)).items.map(({ text }) => text)
const homeOf = async (who: string) => (await company.as(who).rpc('time.home.get')).home

test('a first home counts at once; a later one when an owner has approved it', async () => {
  const rafi = company.as('rafi')
  // A new company wants a home from everybody without any setting being saved.
  expect(company.inside(call => missingPlaces(call, rafiId))).toEqual(['home'])
  expect(await rafi.rpc('time.home.set', standingAt(UTTARA), '', 'home', 'here')).toEqual({ set: true })
  expect(company.inside(call => missingPlaces(call, rafiId))).toEqual([])

  // The first home went through with an empty reason, but a change needs a real one, and "no" is
  // too short.
  await expect(rafi.rpc('time.home.set', BANANI, 'no', 'home', 'map')).rejects.toThrow('Say in a few words')
  const move = ['time.home.set', BANANI, 'Moved to Banani', 'home', 'map'] as const
  expect(await rafi.rpc(...move)).toEqual({ set: false })
  // Sending the same change again must not pile up: the lists and the pending count below still
  // show one.
  expect(await rafi.rpc(...move)).toEqual({ set: false })
  // While the change waits, the old home counts.
  expect(await homeOf('rafi')).toEqual({ ...UTTARA, place: 'Uttara' })

  // also who answers it with one press knows where to
  const waiting = await company.as('ayesha').rpc('waits.list', 'time.place', {})
  expect(waiting.items).toMatchObject([{ sub: 'Banani · Moved to Banani' }])
  const { homes } = await company.as('ayesha').rpc('time.approvals')
  expect(homes).toMatchObject([
    {
      name: 'Rafi Ahmed',
      kind: 'home',
      place: 'Banani',
      src: 'map',
      movedM: 8552,
      from: { place: 'Uttara' },
    },
  ])
  const id = homes[0]?.id ?? ''
  expect((await company.as('ayesha').rpc('time.boot')).pending).toBe(1)
  // Unless the company lets managers answer, the manager isn't shown the request, and neither she
  // nor the person asking can approve it.
  expect((await company.as('nusrat').rpc('time.approvals')).homes).toEqual([])
  for (const who of ['rafi', 'nusrat'])
    await expect(company.as(who).rpc('time.home.decide', id, 'approve', '')).rejects.toMatchObject({
      code: 'forbidden',
    })

  await company.as('ayesha').rpc('time.home.decide', id, 'approve', '')
  expect(await homeOf('rafi')).toEqual({ ...BANANI, place: 'Banani' })
  expect(await bellOf('rafi')).toEqual(['Your new home location is approved.'])
  // Once answered, a request can't be taken back.
  await expect(rafi.rpc('time.home.withdraw', id)).rejects.toThrow('answered or withdrawn already')
})

test('where the company lets managers answer, a decline says why', async () => {
  await company.as('ayesha').rpc('time.settings.save', { homeApprovers: 'managers' })
  const rafi = company.as('rafi')
  // The company has no offices of its own, so this first one counts at once and the next one
  // becomes the request.
  await rafi.rpc('time.home.set', BANANI, '', 'office', 'map')
  await rafi.rpc('time.home.set', UTTARA, 'New branch', 'office', 'map')
  expect(await bellOf('nusrat')).toEqual(['Rafi Ahmed asks to change their office location.'])
  const { id: karim } = company.add({ name: 'Karim Uddin', role: 'manager' })
  // The second manager takes the person on after the request went out and still has to hear of it;
  // the loop expects one notice each, the owner included.
  await company.as('ayesha').rpc('people.update', rafiId, { alsoReportsTo: karim })
  for (const who of ['karim', 'nusrat', 'ayesha'])
    expect([who, await bellOf(who)]).toMatchObject([who, [expect.stringContaining('office')]])
  const { officeRequest } = await rafi.rpc('time.home.get')
  const decline = (why: string) =>
    company.as('nusrat').rpc('time.home.decide', officeRequest?.id ?? '', 'decline', why)
  // The refused attempt leaves the request open, so the same call with a reason goes through.
  await expect(decline('')).rejects.toThrow('Say why')
  await decline('The branch opens in May')
  // After a decline the earlier office stays in place.
  expect(await rafi.rpc('time.home.get')).toMatchObject({
    office: BANANI,
    officeRequest: { status: 'declined' },
  })
  expect(await bellOf('rafi')).toEqual(['Your new office location is declined: The branch opens in May'])
})

test("owners' changes count at once; a fix that could be any building never does", async () => {
  const ayesha = company.as('ayesha')
  // The second round is a change of an existing home, which would wait for approval with anybody
  // but an owner.
  for (const spot of [UTTARA, BANANI])
    expect(await ayesha.rpc('time.home.set', spot, '', 'home', 'map')).toEqual({ set: true })
  // Being an owner doesn't help with a poor reading: 201 metres is refused.
  await expect(ayesha.rpc('time.home.set', standingAt(UTTARA, 201), '', 'home', 'here')).rejects.toThrow(
    'only accurate to 201 m',
  )
})

test('a punch is placed by the offices of the company and the places of the person', async () => {
  await company
    .as('ayesha')
    .rpc('time.settings.save', { offices: [{ ...BANANI, name: 'Head office', radius: 150 }] })
  await company.as('rafi').rpc('time.home.set', UTTARA, '', 'home', 'map')
  // The person stands at the head office, within its radius of 150 metres, so the punch belongs to
  // the office although their home is known too.
  const judged = company.inside(call => judgePunchPlace(call, rafiId, standingAt(BANANI)))
  expect(judged).toMatchObject({ at: 'office', office: 'Head office', place: 'Banani', home_m: 8552 })
})

test('nobody saves the gate of the factory as their home with one tap, though whoever lives there may', async () => {
  const offices = [{ ...BANANI, name: 'Head office', radius: 150 }]
  await company.as('ayesha').rpc('time.settings.save', { offices })
  const rafi = company.as('rafi')
  // The same spot is refused when taken from where the person stands and accepted when picked on
  // the map, as the last step shows.
  await expect(rafi.rpc('time.home.set', standingAt(BANANI), '', 'home', 'here')).rejects.toThrow(
    'You are at Head office now.',
  )
  expect(await homeOf('rafi')).toBeNull()
  expect(await rafi.rpc('time.home.set', BANANI, '', 'home', 'map')).toEqual({ set: true })
})

test("where the company has offices, somebody's own one counts once it is approved, and keeps nobody from checking in", async () => {
  const [rafi, ayesha] = [company.as('rafi'), company.as('ayesha')]
  // With a home already set, any other home needs approval, which is why `needApproval` lists both
  // kinds further down.
  await rafi.rpc('time.home.set', UTTARA, '', 'home', 'map')
  const offices = [{ ...BANANI, name: 'Head office', radius: 150 }]
  await ayesha.rpc('time.settings.save', { offices, requirePlaces: ['office'] })
  const kaliakair = { lat: 24.05, lng: 90.2 }
  const set = (why: string) => rafi.rpc('time.home.set', kaliakair, why, 'office', 'map')
  await expect(set('')).rejects.toThrow('Say in a few words why you work there')
  expect(await set('At the supplier until May')).toEqual({ set: false })
  expect(await bellOf('ayesha')).toEqual(['Rafi Ahmed asks to set their office location.'])

  // A function, so that the same punch can be judged before and after the approval.
  const at = () => company.inside(call => judgePunchPlace(call, rafiId, standingAt(kaliakair)).at)
  // An office that still waits doesn't place a punch.
  expect(at()).toBe('elsewhere')
  // `required` is empty although the office isn't approved: a waiting request is enough to let the
  // person check in.
  expect(await rafi.rpc('time.home.get')).toMatchObject({ required: [], needApproval: ['home', 'office'] })
  const { officeRequest } = await rafi.rpc('time.home.get')
  await ayesha.rpc('time.home.decide', officeRequest?.id ?? '', 'approve', '')
  expect(at()).toBe('office')
})

test('a search finds addresses through the geocoder, and areas without it', async () => {
  const search = (text: string) => company.as('rafi').rpc('time.place.search', text, UTTARA)
  expect((await search('Road 12, Banani')).results).toMatchObject([{ label: 'Banani', sub: 'Dhaka' }])
  // Two characters are below the shortest search.
  expect((await search('ba')).results).toEqual([])
  // Names typed in Bengali find areas, also when only begun. A search may give several results, so
  // the label only has to be among them.
  for (const [typed, label] of [
    ['টঙ্গী', 'Tongi'],
    ['গাজীপুর চৌরাস্তা', 'Gazipur Chowrasta'],
    ['গুলশান ২', 'Gulshan 2'],
    ['গাজী', 'Gazipur'],
  ] as const)
    expect((await search(typed)).results.map(place => place.label)).toContain(label)
  // Without a position to search near, areas are still found.
  expect((await company.as('rafi').rpc('time.place.search', 'Uttara', null)).results).toHaveLength(1)

  const asked: string[] = []
  // A small local server plays the geocoder and notes each address it is asked for.
  const geocoder = createServer((request, response) => {
    asked.push(request.url ?? '')
    const properties = { name: 'Rose Garden', street: 'Road 12', housenumber: '7', city: 'Dhaka' }
    // GeoJSON puts longitude first, so 90.4 has to come out as `lng` and 23.79 as `lat`.
    response.end(JSON.stringify({ features: [{ geometry: { coordinates: [90.4, 23.79] }, properties }] }))
  })
  // Port 0 lets the system pick a free one, which is read back for the setting.
  await new Promise<void>(ready => geocoder.listen(0, '127.0.0.1', ready))
  company.office.settings.geocoder = `http://127.0.0.1:${(geocoder.address() as AddressInfo).port}`
  expect((await search('Rose Garden')).results).toEqual([
    { label: 'Rose Garden', sub: '7 Road 12, Dhaka', lat: 23.79, lng: 90.4 },
  ])
  // One request in all, with the position of the caller passed on.
  expect(asked).toEqual(['/api?q=Rose+Garden&limit=8&lat=23.87&lon=90.396'])

  geocoder.close()
  // `close` only stops new connections; those kept alive have to be ended as well.
  geocoder.closeAllConnections()
  // With the geocoder gone, the search falls back to the areas instead of failing.
  expect((await search('Gulshan 2')).results[0]).toMatchObject({ label: 'Gulshan 2' })
})

test('the location log comes in pages by day and name, of those whom the caller answers for, and its figures agree', async () => {
  // Has no manager, so his days must stay out of what the manager sees.
  const { id: omar } = company.add({ name: 'Omar Faruk', role: 'member' })
  const { id: mita } = company.add({ name: 'Mita Das', role: 'member', managerId: nusratId })
  const where = { ...UTTARA, acc: 15, at: 'home', office: '', place: 'Uttara', dev: 'phone' } as const
  // Written straight into the records, as punching in through `rpc` couldn't fill two chosen days.
  company.inside(call => {
    for (const day of ['2026-11-29', '2026-11-30'])
      for (const personId of [rafiId, mita, omar])
        call
          .records(Attendances)
          .add({ personId, day, in: { at: 0, source: 'punch', where }, breaks: [] } as never)
  })
  const nusrat = company.as('nusrat')
  const days: string[] = []
  let after: string | undefined
  // Four rows at three to a page take two rounds; `next` is empty after the last page and ends the
  // loop.
  do {
    const query = { from: '2026-11-01', to: '2026-12-01', person: '', limit: 3, after }
    const { items, next } = await nusrat.rpc('time.locations.log', query)
    days.push(...items.map(({ name, day }) => `${day} ${name}`))
    after = next
  } while (after)
  // Newest day first, and by name within a day.
  expect(days).toEqual([
    '2026-11-30 Mita Das',
    '2026-11-30 Rafi Ahmed',
    '2026-11-29 Mita Das',
    '2026-11-29 Rafi Ahmed',
  ])
  const { total, people } = await nusrat.rpc('time.locations', '2026-11-01', '2026-12-01', '')
  // Two people on two days make four, the same rows as in the log.
  expect(total).toMatchObject({ days: 4, home: 4, approved: 4, measured: 4 })
  expect(people.flatMap(({ name, counts }) => (counts ? [name] : []))).toEqual(['Mita Das', 'Rafi Ahmed'])
  const onlyOmar = ['2026-11-01', '2026-12-01', omar] as const
  // Asking for somebody by id doesn't widen what the manager sees, while the owner gets both of
  // his days.
  expect((await nusrat.rpc('time.locations', ...onlyOmar)).total.days).toBe(0)
  expect((await company.as('ayesha').rpc('time.locations', ...onlyOmar)).total.days).toBe(2)
})
