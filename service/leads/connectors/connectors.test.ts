/*
 * Runs both Meta connectors against a local server that plays the ad platform, so that paging and
 * faults pass through the real client code. A test fills `answers`, saves a connector with the
 * token, then moves the clock or asks for a sync, and reads the outcome through the service's own
 * calls. Changing `answers` between two runs changes what the platform says next.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, outcome } from '../../testing'

let company: ReturnType<typeof openStaffedCompany>
let server: Server
/** what the ad platform answers, by path; a fault is named by its code */
let answers: Record<string, unknown>
let asked: URL[]

const TOKEN = 'a-system-user-token-that-is-long-enough-for-the-form'

beforeEach(async () => {
  asked = []
  answers = {}
  server = createServer((request, response) => {
    const url = new URL(request.url ?? '', 'http://platform')
    asked.push(url)
    const isKnown = request.headers.authorization === `Bearer ${TOKEN}`
    // The cursor is part of the key, so a second page sits under the path with `second` behind it.
    // A wrong token gives 190 whatever the path; a path without an answer gives 100, which `forms`
    // takes for a token that has no pages.
    const answer = isKnown ? (answers[url.pathname + (url.searchParams.get('after') ?? '')] ?? 100) : 190
    const fault = typeof answer === 'number'
    response.writeHead(fault ? 400 : 200, { 'content-type': 'application/json' })
    response.end(JSON.stringify(fault ? { error: { message: 'Refused', code: answer } } : answer))
  })
  // Port 0 lets the system choose a free one, which `address()` can tell only once the server
  // listens.
  await new Promise<void>(resolve => server.listen(0, resolve))
  // Tuesday 1 December 2026, ten in the morning
  company = openStaffedCompany()
  company.office.settings.adPlatform = `http://localhost:${(server.address() as AddressInfo).port}`
})
afterEach(() => {
  server.close()
  company.close()
})

const owner = () => company.as('ayesha')
const spent = (date_start: string, spend: string, publisher_platform = 'facebook') => ({
  ...{ date_start, spend, publisher_platform, campaign_name: 'Eid' },
})

test('ad spend comes in by week every morning, in place of what was known, and beside what people noted', async () => {
  answers['/act_12345'] = { name: 'Padma Ads', currency: 'BDT', account_status: 1 }
  // 100.40 and 50.30 fall in one week and are added before rounding: 150.70 gives 151, where
  // rounding each day would give 150. The 9.6 of 27 November belongs to the week before, and comes
  // only if the cursor is followed.
  answers['/act_12345/insights'] = {
    data: [spent('2026-11-28', '100.40'), spent('2026-11-29', '50.30')],
    paging: { next: 'there is more', cursors: { after: 'second' } },
  }
  answers['/act_12345/insightssecond'] = { data: [spent('2026-11-27', '9.6', 'instagram')] }
  await owner().rpc('leads.ads.save', [
    { week: '2026-11-28', source: 'Facebook ads', adform: 'Eid', spend: 70 },
  ])
  const told = await owner().rpc('connectors.meta.save', { account: '12345', token: TOKEN })
  expect(JSON.stringify(told)).not.toContain(TOKEN)
  expect(await owner().rpc('connectors.meta.test')).toEqual({
    ...{ name: 'Padma Ads', currency: 'BDT', status: 'active' },
  })
  const { status, message } = await owner().rpc('connectors.meta.sync')
  expect([status.lastError, message]).toEqual(['', 'Spend of 2 weeks is in.'])

  const spend = async () => {
    const { rows } = await owner().rpc('leads.ads.list', '', '')
    return rows.map(line => `${line.week} ${line.source} ${line.spend} ${line.from ?? line.by}`).sort()
  }
  expect(await spend()).toEqual([
    '2026-11-21 Instagram ads 10 Meta',
    '2026-11-28 Facebook ads 151 Meta',
    '2026-11-28 Facebook ads 70 Ayesha Rahman',
  ])
  // The Instagram line has to go too: new figures replace all that this account said of the weeks
  // asked for, also where the platform no longer names any.
  answers['/act_12345/insights'] = { data: [spent('2026-11-28', '120')] }
  await company.pass({ days: 1 })
  expect(await spend()).toEqual([
    '2026-11-28 Facebook ads 120 Meta',
    '2026-11-28 Facebook ads 70 Ayesha Rahman',
  ])

  // another agency's account adds its own
  answers['/act_99999'] = { name: 'New agency', currency: 'BDT', account_status: 1 }
  answers['/act_99999/insights'] = { data: [spent('2026-11-29', '30')] }
  // Going back and forth must neither lose nor double anything. Each account replaces its own
  // lines only, and the list adds them up: 120 + 30 = 150, even after the second turn of 99999.
  for (const account of ['99999', '12345', '99999']) {
    await owner().rpc('connectors.meta.save', { account, token: TOKEN })
    await owner().rpc('connectors.meta.sync')
  }
  expect((await spend())[0]).toBe('2026-11-28 Facebook ads 150 Meta')

  // a dead token leaves what is there, and says what to do
  await owner().rpc('connectors.meta.save', { account: '12345', token: 'x'.repeat(50) })
  expect(await owner().rpc('connectors.meta.sync')).toMatchObject({
    message: 'Meta no longer accepts this token. Paste a new one.',
  })
  expect(await spend()).toHaveLength(2)
  await owner().rpc('connectors.meta.save', { disconnect: true })
  expect(await owner().rpc('connectors.meta.get')).toMatchObject({ connected: false, tokenEnd: '' })
  expect(await outcome(company.as('farhana').rpc('connectors.meta.get'))).toBe('forbidden')
})

test('form leads come in on their own, once each, with their answers, whichever page has the form', async () => {
  const lead = (id: string, phone: string, created_time = '2026-12-01T03:50:00+0000') => ({
    ...{ id, created_time, platform: 'ig' },
    field_data: [
      { name: 'full_name', values: ['Rahima Khatun'] },
      { name: 'phone_number', values: [phone] },
      { name: 'how_many?', values: ['200', '400'] },
    ],
  })
  answers['/me/accounts'] = { data: ['1', '2'].map(id => ({ id, name: `Page ${id}`, access_token: TOKEN })) }
  // this one may not be read
  answers['/1/leadgen_forms'] = 200
  answers['/2/leadgen_forms'] = {
    data: [{ id: '77', name: 'Uniforms', questions: [{ key: 'how_many?', label: 'How many children?' }] }],
  }
  // Both phone numbers are the same once written alike, so the second lead merges into the first.
  answers['/77/leads'] = { data: [lead('501', '+8801711000001'), lead('502', '01711-000001')] }
  await owner().rpc('connectors.metaLeads.save', { formIds: '77', token: TOKEN })
  await company.pass({ seconds: 1 })
  expect(await owner().rpc('connectors.metaLeads.get')).toMatchObject({
    ...{ page: 'Page 2', renews: true, lastError: '' },
    runs: [{ ok: true, added: 1, merged: 1, late: 0, sweep: true }],
  })
  const [known] = await owner().rpc('leads.find.list', 'Rahima')
  // 03:50 UTC is 09:50 in Bangladesh, and several answers to one question are joined.
  expect(known).toMatchObject({
    ...{ cameIn: '2026-12-01T09:50:00', cameFrom: 'Instagram', adForm: 'Uniforms' },
    profile: { 'How many children?': '200, 400' },
  })

  // one that shows only now
  answers['/77/leads'] = { data: [lead('501', '1'), lead('503', '01711000003', '2026-12-01T02:00:00+0000')] }
  await company.pass({ minutes: 5 })
  const { runs } = await owner().rpc('connectors.metaLeads.get')
  // 501 is known by its id and skipped, though its phone number now differs. 503 is late because
  // it was created at 08:00 in Bangladesh, before the first check at ten.
  expect(runs[0]).toMatchObject({ added: 1, merged: 0, late: 1 })
  expect(runs[0]).not.toHaveProperty('sweep')

  answers['/me/accounts'] = 4
  await company.pass({ minutes: 5 })
  await company.pass({ minutes: 5 })
  const failing = await owner().rpc('connectors.metaLeads.get')
  expect(failing.lastError).toBe('Meta wants fewer questions for a while. The next try comes on its own.')
  // Two checks failed, yet the time stays that of the first, five minutes after the last good one.
  expect(Date.parse(failing.failingSince) - Date.parse(failing.lastOk)).toBe(5 * 60_000)

  // owners hear of it once it lasts, and what came meanwhile is asked for once it works again
  const told = async () => {
    const notices = await owner().rpc('notify.list')
    return JSON.stringify(notices).split('No leads come in from Facebook forms').length - 1
  }
  await company.pass({ minutes: 45 })
  expect(await told()).toBe(0)
  for (let day = 0; day < 20; day++) await company.pass({ days: 1 })
  expect(await told()).toBe(1)
  answers['/me/accounts'] = { data: [{ id: '2', name: 'Page 2', access_token: TOKEN }] }
  await owner().rpc('connectors.metaLeads.save', { formIds: '77', token: TOKEN })
  await company.pass({ minutes: 5 })
  expect((await owner().rpc('connectors.metaLeads.get')).lastError).toBe('')
  const filter = asked.findLast(({ pathname }) => pathname === '/77/leads')?.searchParams.get('filtering')
  const [{ value }] = JSON.parse(filter ?? '[]')
  // The filter counts in seconds, hence the 1000. It has to reach back before the last good check,
  // or leads from the weeks of failure would be lost.
  expect(value * 1000).toBeLessThan(Date.parse(failing.lastOk))
})

test('a token of one page opens its forms, and a form that is nowhere is named', async () => {
  // `/me/accounts` has no answer here, so it fails with 100 and `forms` asks `/me` for the one
  // page instead, then reads that page with the token itself.
  answers['/me'] = { id: '2', name: 'Page 2' }
  answers['/2/leadgen_forms'] = { data: [{ id: '77', name: 'Uniforms' }] }
  answers['/77/leads'] = { data: [] }
  await owner().rpc('connectors.metaLeads.save', { formIds: '77', token: TOKEN })
  expect(await owner().rpc('connectors.metaLeads.sync')).toMatchObject({
    ...{ message: 'Nothing new since the last check.', status: { renews: false, page: 'Page 2' } },
  })
  // Saved without a token, and the sync still gets as far as looking for the forms, so the earlier
  // token is kept.
  await owner().rpc('connectors.metaLeads.save', { formIds: '77, 78' })
  expect((await owner().rpc('connectors.metaLeads.sync')).message).toMatch('Form 78 is on no page')
})
