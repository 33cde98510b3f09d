/*
 * Sends enquiries over HTTP to a company's open doors, as a browser would, and then looks at the
 * leads that came of them. Each test gets a company and doors of its own, so counts of visits
 * start from nothing. The form starts switched off; switchOn turns it on and gives its address,
 * and visit asks for the page or sends fields to it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openDoors, openStaffedCompany, outcome } from '../../testing'
import { Leads } from '../leads'

let company: ReturnType<typeof openStaffedCompany>
let doors: Awaited<ReturnType<typeof openDoors>>

beforeEach(async () => {
  company = openStaffedCompany()
  // The requests come from this machine, which is named as a proxy, so the address in
  // x-forwarded-for counts as the visitor's. That lets one test play several senders.
  doors = await openDoors(company, { proxies: '127.0.0.1,::1' })
})
afterEach(async () => {
  await doors.close()
  company.close()
})

const owner = () => company.as('ayesha')
const leads = () => company.inside(call => call.records(Leads).find())
/**
 * Saves the form as it stands with only the given settings changed, and gives back what was saved,
 * with the url.
 */
const switchOn = async (more = {}) => {
  const form = await owner().rpc('leads.form.get')
  return owner().rpc('leads.form.save', { ...form, on: true, ...more })
}

/** As a browser without scripts asks for the form, or sends it. */
async function visit(url: string, fields?: Record<string, string>, ip = '203.0.113.1') {
  const answer = await fetch(url, {
    headers: { 'x-forwarded-for': ip },
    ...(fields && { method: 'POST', body: new URLSearchParams(fields) }),
  })
  return { status: answer.status, headers: answer.headers, html: await answer.text() }
}
/**
 * Empty for a page without a form, such as the one that says it is off.
 */
const markIn = (html: string) => /name="mark" value="(\w+)"/.exec(html)?.[1] ?? ''
/**
 * The name carries markup and the phone Bangla digits, to see that the one is escaped and the
 * other understood.
 */
const RINA = { name: 'রিনা <b>', phone: '০১৭১১-০০০০০১', email: '', message: 'Price of 20 chairs?' }

test('an enquiry becomes a lead, once for each customer, while the form is on', async () => {
  const { url } = await owner().rpc('leads.form.get')
  expect((await visit(url)).html).toContain('Not taking enquiries')
  // Sent while the form is off, so it must leave no lead.
  await visit(url, RINA)
  expect(leads()).toEqual([])

  await switchOn({ title: '"Hi" <i>', source: 'Our site', url: 'https://elsewhere.test/x' })
  const { html, headers } = await visit(url)
  expect(html).toContain('&quot;Hi&quot; &lt;i&gt;')
  expect(html).not.toMatch(/Meghna|Ayesha|<script/)
  // Neither this header nor the policy below may forbid frames, so that the form can stand inside
  // another website.
  expect(headers.get('x-frame-options')).toBeNull()
  expect(headers.get('content-security-policy')).not.toContain('frame-ancestors')

  const wrong = await visit(url, { ...RINA, phone: 'call me' })
  expect(wrong.html).toContain('value="রিনা &lt;b&gt;"')
  expect(wrong.html).toContain('Write a phone number')

  const sent = { ...RINA, mark: markIn(html) }
  expect((await visit(url, sent)).html).toContain('Thank you')
  // pressed twice on a slow line
  expect((await visit(url, sent)).html).toContain('Thank you')
  expect(leads()).toMatchObject([{ name: 'রিনা <b>', cameFrom: 'Our site', notes: 'Price of 20 chairs?' }])
  // The same number as before, now with the country code and Latin digits, so it is the same
  // customer: still one lead, with the new message in its history.
  await visit(url, { ...RINA, phone: '+8801711000001', message: 'And tables?' })
  const [lead] = leads()
  expect(leads()).toHaveLength(1)
  const history = await owner().rpc('legacy:apiHistory', lead?.id ?? '')
  expect(history.filter(({ what }) => what === 'Asked again')).toMatchObject([
    { detail: 'Our site · And tables?' },
  ])
})

test('a new address takes the place of the old one at once', async () => {
  const { url } = await switchOn()
  const { url: newer } = await owner().rpc('leads.form.reset')
  expect(await visit(url)).toMatchObject({ status: 404 })
  // Sending to the old address fails too, and not just opening it.
  expect(await visit(url, RINA)).toMatchObject({ status: 404 })
  expect(leads()).toEqual([])
  expect((await visit(newer, RINA)).status).toBe(200)
  expect(await outcome(company.as('farhana').rpc('leads.form.reset'))).toBe('forbidden')
})

test('in a flood, whoever answers a sum still gets through, and machines don’t', async () => {
  const { url } = await switchOn()
  // A different number for each place, 7 giving 01711000007, so that no two enquiries fall
  // together into one lead.
  const phone = (place: number) => ({ ...RINA, phone: `017110${String(place).padStart(5, '0')}` })
  // Ten sendings in ten minutes pass from one address. The last two of these twelve are asked a
  // sum and leave no lead.
  for (let place = 0; place < 12; place++) await visit(url, phone(place))
  expect(leads()).toHaveLength(10)
  // others aren't asked
  expect((await visit(url, phone(20), '198.51.100.7')).html).toContain('Thank you')

  const asked = await visit(url, phone(30))
  const [, one, other] = /How much is (\d) \+ (\d)\?/.exec(asked.html) ?? []
  const right = { mark: markIn(asked.html), answer: String(Number(one) + Number(other)) }
  // Both parts of a sum are at least 2, so 3 is wrong for every sum. A wrong answer doesn't use up
  // the mark, and the right one below still counts.
  expect((await visit(url, { ...phone(30), ...right, answer: '3' })).html).toContain('How much is')
  expect((await visit(url, { ...phone(30), ...right })).html).toContain('Thank you')
  // one answer lets in one enquiry
  expect((await visit(url, { ...phone(31), ...right })).html).toContain('How much is')
  // A new address would pass unasked; it is the filled trap that brings the sum.
  expect((await visit(url, { ...phone(40), leave_empty: 'x' }, '198.51.100.8')).html).toContain('How much is')
  // Ten before the flood, one from the other address and one by the right answer.
  expect(leads()).toHaveLength(12)

  // nobody's save waits for what isn't taken, and nothing of it is kept
  const written = () => company.inside(call => call.company.db.get('SELECT total_changes() AS count'))
  // Taken before ten sendings that answer their sums rightly but have no usable phone number.
  const before = written()
  const noted = () => company.office.accounts.db.all("SELECT key FROM tally WHERE key LIKE '%sum%'")
  const counted = noted()
  let { html } = asked
  for (let place = 50; place < 60; place++) {
    const [, one, other] = /How much is (\d) \+ (\d)\?/.exec(html) ?? []
    const sum = { mark: markIn(html), answer: String(Number(one) + Number(other)) }
    // Each page that comes back holds a new sum, which the next round answers.
    html = (await visit(url, { ...phone(place), ...sum, phone: 'call me' })).html
  }
  // No row was changed in the company's database, and no sum was noted as used.
  expect([written(), noted()]).toEqual([before, counted])
})
