/*
 * Tries the incoming webhook from outside: requests go over HTTP to doors opened for a staffed
 * test company, while an owner's calls make keys and read back what came of them. Each test gets a
 * company and doors of its own, so keys, counts and leads don't carry over. Mails and leads come
 * from work that follows the request, which is why tests let time pass with company.pass before
 * they look for them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { saveCompanyPapers } from '../../kernel/company-details'
import { People } from '../../people'
import { openDoors, openStaffedCompany } from '../../testing'
import { followEarlierMaker } from './inbound-key'

let company: ReturnType<typeof openStaffedCompany>
let doors: Awaited<ReturnType<typeof openDoors>>

beforeEach(async () => {
  company = openStaffedCompany()
  doors = await openDoors(company)
})
// Closed in the reverse order of opening, as the doors were opened on the company.
afterEach(async () => {
  await doors.close()
  company.close()
})

const owner = () => company.as('ayesha')
/**
 * A boot answer without leads counts as an empty list.
 */
const leads = async () => {
  const boot = await owner().rpc('legacy:apiBoot', { lean: true })
  return 'leads' in boot ? boot.leads : []
}
const inbound = async () => (await owner().rpc('connectors.overview')).inbound

/**
 * Posts as a tool would. The defaults fit the people hook and the number of the test company, so a
 * test names just what it wants different.
 */
async function send(secret: string, fields: object, { hook = 'people-add', workspace = '1' } = {}) {
  const answer = await fetch(`${doors.origin}/in/hooks/${hook}`, {
    method: 'POST',
    headers: {
      'content-type': 'application/json',
      'x-vexokx-workspace': workspace,
      'x-vexokx-secret': secret,
    },
    body: JSON.stringify(fields),
  })
  // The HTTP status lies beside the fields of the body, so one toMatchObject can check both.
  return { status: answer.status, ...(await answer.json()) }
}
/**
 * The start date has the day first: 01/11/2026 is expected back as 2026-11-01.
 */
const RAHIMA = {
  ...{ name: 'Rahima Khatun', email: 'rahima@example.com', function: 'sales', job_title: 'Executive' },
  ...{ phone: '01711000000', start_date: '01/11/2026', reports_to: 'tanvir@meghna.test' },
}

test('a tool invites people as the form does, with the key of the moment alone', async () => {
  const { key } = await owner().rpc('connectors.inbound.rotate')
  expect(await send(key, RAHIMA)).toMatchObject({
    ...{ status: 200, ok: true },
    data: { made: { name: 'Rahima Khatun', status: 'invited' } },
  })
  await company.pass({ seconds: 1 })
  expect(company.lastMail('rahima@example.com')).toContain('Ayesha Rahman invites you to join')
  const [joiner] = await owner().rpc('people.joining')
  expect(joiner).toMatchObject({ name: 'Rahima Khatun' })
  const person = await owner().rpc('people.get', joiner?.id ?? '')
  expect(JSON.stringify(person)).toContain('2026-11-01')
  // The overview knows the key by its last four letters; the next line makes sure that the whole
  // key isn't in it.
  expect(await inbound()).toMatchObject({ uses: 1, lastHook: 'people-add', lastOk: true, end: key.slice(-4) })
  expect(JSON.stringify(await inbound())).not.toContain(key)

  // a wrong key can't raise the warning on the card
  expect(await send(`${key}x`, RAHIMA)).toMatchObject({ status: 401, ok: false })
  expect(await send('vkx_in_9.nobody', RAHIMA)).toMatchObject({ status: 401 })
  expect(await inbound()).toMatchObject({ uses: 1, lastOk: true })

  // The 400 shows that the newer key gets in: the same person was invited above, so the hook
  // refuses, where a key that doesn't count is answered with 401.
  const { key: newer } = await owner().rpc('connectors.inbound.rotate')
  expect(await send(key, RAHIMA)).toMatchObject({ status: 401 })
  expect(await send(newer, RAHIMA)).toMatchObject({ status: 400 })
  await owner().rpc('connectors.inbound.off')
  expect(await send(newer, RAHIMA)).toMatchObject({
    status: 401,
    error: expect.stringContaining('isn’t in use any more'),
  })
  // Without any headers the answer names the header in which the key belongs.
  const bare = await fetch(`${doors.origin}/in/hooks/people-add`, { method: 'POST', body: '{}' })
  expect([bare.status, await bare.json()]).toEqual([
    401,
    expect.objectContaining({ error: expect.stringContaining('Send it as X-VexoKX-Secret') }),
  ])
})

test('empty fields and numbers come as tools write them, and what is no text names nobody', async () => {
  const { key } = await owner().rpc('connectors.inbound.rotate')
  // As a number the phone has lost its leading zero, and it is expected back as 01711000000. The
  // empty reports_to falls to the owner in whose name the hook runs.
  const bare = { ...RAHIMA, phone: 1711000000, job_title: null, start_date: null, reports_to: null }
  expect(await send(key, bare)).toMatchObject({ status: 200 })
  const [joiner] = company.inside(call => call.records(People).find({ status: 'Invited' }))
  expect(joiner).toMatchObject({ phone: '01711000000', jobTitle: '', managerId: company.ids.ayesha })

  // An object, a list and a boolean are none of the text, number or null that sentText takes, and
  // the message names the field at fault.
  for (const name of [{ first: 'Rina', last: 'Das' }, ['Rina'], true])
    expect(await send(key, { ...RAHIMA, name, email: 'rina@example.com' })).toMatchObject({
      ...{ status: 400, error: 'Send “name” as one text, like "name": "…".' },
    })
  expect(await owner().rpc('people.joining')).toHaveLength(1)

  // The number 17 becomes the text id "17", the null texts become empty, and a null isOwn counts
  // as not given.
  const email = { id: 17, from: null, replyTo: 'rina@example.com', isOwn: null, subject: null }
  const emails = [{ ...email, text: 'Price?', at: '2026-11-20T10:00:00Z' }]
  await send(key, { emails }, { hook: 'lead-emails' })
  await company.pass({ seconds: 1 })
  expect(await leads()).toHaveLength(1)
})

test('what the form would refuse is refused, with why, and shows on the card', async () => {
  const { key } = await owner().rpc('connectors.inbound.rotate')
  // Sends the usual person with some fields replaced, and checks on the way that the card shows
  // the same reason as the answer.
  const whyNot = async (fields: object, more?: object) => {
    const { status, error } = await send(key, { ...RAHIMA, ...fields }, more)
    expect((await inbound()).lastError).toBe(error)
    return `${status} ${error}`
  }
  expect(await whyNot({ function: 'Juggling' })).toMatch(/^400 .*one of Sales, /)
  expect(await whyNot({ start_date: 'soon' })).toMatch(/^400 .*2026-11-01 or 01\/11\/2026/)
  expect(await whyNot({ email: 'rafi@meghna.test' })).toMatch(/^400 /)
  expect(await whyNot({ email: 'nobody' })).toMatch(/^400 /)
  expect(await whyNot({ reports_to: 'nobody@meghna.test' })).toMatch(/^400 .*nobody@meghna.test/)
  expect(await whyNot({}, { workspace: '2' })).toMatch(/^400 X-VexoKX-Workspace/)
  // Every plain object inherits something called constructor, so this fails unless hooks are
  // looked up among the table's own keys.
  expect(await whyNot({}, { hook: 'constructor' })).toMatch(/^400 There is nothing/)
  expect(await owner().rpc('people.joining')).toEqual([])

  // Thirty get through and the 31st has to wait. The refusals above don't count towards the
  // thirty, though the time is noted before the fields are checked: the attempt around the hook
  // takes that note back.
  const codes = []
  for (let count = 0; count < 31; count++) {
    const sent = await send(key, { ...RAHIMA, name: `Rahima ${count}`, email: `rahima${count}@example.com` })
    codes.push(sent.status)
  }
  expect(codes).toEqual([...Array(30).fill(200), 429])
  // Exactly an hour on, the earlier ones are out of the window, as it counts only what is less
  // than 3,600,000 ms old.
  company.clock.now = new Date(company.clock.now.getTime() + 3_600_000)
  expect(await send(key, RAHIMA)).toMatchObject({ status: 200 })
})

test('in a company that is paused, tools hear that they can come back', async () => {
  const { key } = await owner().rpc('connectors.inbound.rotate')
  company.become('suspended')
  expect(await send(key, RAHIMA)).toMatchObject({ status: 503, code: 'paused' })
  // The key is looked at before the pause is told: a wrong one gets 401 here too, not 503.
  expect(await send(`${key}x`, RAHIMA)).toMatchObject({ status: 401 })
  company.become('closed')
  // A closed company answers even the right key as if it were unknown, yet the key itself is kept
  // and works again below.
  expect(await send(key, RAHIMA)).toMatchObject({ status: 401 })
  company.become('active')
  expect(await send(key, RAHIMA)).toMatchObject({ status: 200 })
})

test('a key ends a week after its maker is no owner any more, and the other owners are told', async () => {
  const { tanvir } = company.ids
  // A change of role is what sets off followMaker here, as the end date after each one shows.
  const rank = (role: 'owner' | 'manager') => owner().rpc('people.setRole', tanvir, role)
  await rank('owner')
  const { key } = await company.as('tanvir').rpc('connectors.inbound.rotate')
  await rank('manager')
  expect((await inbound()).endsAt).not.toBe('')
  expect((await owner().rpc('notify.list')).items[0]?.text).toContain('as Tanvir Ahmed made it')
  // Being an owner again takes the end date away, and the next loss of the role starts a new week:
  // the key still works after six days and is refused after the seventh.
  await rank('owner')
  expect((await inbound()).endsAt).toBe('')
  await rank('manager')
  await company.pass({ days: 6 })
  expect(await send(key, RAHIMA)).toMatchObject({ status: 200 })
  await company.pass({ days: 1 })
  expect(await send(key, RAHIMA)).toMatchObject({ status: 401 })
  expect((await inbound()).set).toBe(false)
})

test('a key whose maker had gone before that was asked ends as well', async () => {
  await company.as('ayesha').rpc('people.setRole', company.ids.tanvir, 'owner')
  const { key } = await company.as('tanvir').rpc('connectors.inbound.rotate')
  // Written straight to the record, this goes past what would follow the maker, so the key has no
  // end date yet, as the next line confirms.
  company.inside(call => call.records(People).change(company.ids.tanvir, { status: 'Left', signIn: false }))
  expect((await inbound()).endsAt).toBe('')
  company.inside(followEarlierMaker)
  expect((await owner().rpc('notify.list')).items[0]?.text).toContain('as Tanvir Ahmed made it')
  await company.pass({ days: 7 })
  expect(await send(key, RAHIMA)).toMatchObject({ status: 401 })
})

test('a mailbox forwards its lead emails, each of which counts once', async () => {
  company.inside(call => saveCompanyPapers(call, { website: 'https://www.meghna.test/shop' }))
  const { key } = await owner().rpc('connectors.inbound.rotate')
  const forward = (emails: object[]) => send(key, { emails }, { hook: 'lead-emails' })
  const lastRun = async () => (await owner().rpc('leads.intake.status')).gmail.lastRun
  expect(await lastRun()).toBe('')
  // An empty batch is no error and still counts as a run, so the status can tell a quiet mailbox
  // from a script that has stopped.
  expect(await forward([])).toMatchObject({ status: 200, data: { made: { taken: 0 } } })
  expect(await lastRun()).toBe(company.clock.now.toISOString())

  const rina = {
    id: 'm1',
    replyTo: 'Rina <rina@example.com>',
    subject: 'Enquiry',
    at: '2026-11-20T10:00:00Z',
  }
  // With its offset this is 04:00 UTC on the 21st, 18 hours after the first email, though it
  // stands before it in the batch. The lead's notes are expected from the earlier email, so time
  // decides and not the place in the list.
  const again = { ...rina, id: 'm2', text: 'Any news?', at: '2026-11-21T10:00:00+06:00' }
  // Taken like the others, but an address at the company's own domain makes no lead.
  const colleague = { ...rina, id: 'm3', replyTo: 'rafi@meghna.test' }
  expect(await forward([again, rina, colleague])).toMatchObject({ data: { made: { taken: 3, skipped: 0 } } })
  await company.pass({ seconds: 1 })
  // Both ids were seen before, so they are skipped and the one lead stays as it was.
  expect(await forward([again, rina])).toMatchObject({ data: { made: { taken: 0, skipped: 2 } } })
  expect(await leads()).toMatchObject([{ name: 'Rina', notes: 'Enquiry' }])
  // A new id from a known sender is taken, but adds no second lead, even with a fuller name and a
  // phone number in the text.
  const signed = { ...rina, id: 'm4', text: 'Please send 20 more.\n\nName: Rina Das\nMobile: 01911000004' }
  expect(await forward([signed])).toMatchObject({ data: { made: { taken: 1 } } })
  await company.pass({ seconds: 1 })
  expect(await leads()).toHaveLength(1)
  const shirin = {
    ...rina,
    id: 'm5',
    replyTo: 'shirin@fabrics.test',
    text: 'Price?\n\nName: Shirin\nMobile: 01911000005',
  }
  // A second message from the same new sender joins the lead of the first, and an answer from the
  // company's own domain makes none, so four messages after the first batch add a single lead.
  const news = { ...shirin, id: 'm6', text: 'Any news?', at: '2026-11-22T10:00:00Z' }
  const answer = { ...news, id: 'm7', replyTo: 'Meghna Sales <sales@meghna.test>' }
  await forward([shirin, news, answer])
  await company.pass({ seconds: 1 })
  expect((await leads()).map(({ name }) => name).sort()).toEqual(['Rina', 'Shirin'])
  // The time has to be an ISO date and time, and one that isn't refuses the batch.
  expect(await forward([{ ...rina, at: 'yesterday' }])).toMatchObject({ status: 400 })
})

test('whoever has a mailbox where the company has its own is a lead, unless that is its website’s domain', async () => {
  // Mailbox and website both sit at domains that others share. The capital in the mailbox is on
  // purpose of a different case from the email sent below.
  const papers = { email: 'Shop@provider.test', website: 'https://facebook.com/meghna' }
  company.inside(call => saveCompanyPapers(call, papers))
  const { key } = await owner().rpc('connectors.inbound.rotate')
  // Five addresses, of which three become leads. Each serves as its own id, so none is skipped as
  // seen before.
  const emails = [
    'rina@provider.test',
    'rina@meghna.test',
    'rina@facebook.com',
    'shop@provider.test',
    'ayesha@meghna.test',
  ].map(replyTo => ({ id: replyTo, replyTo, subject: 'Enquiry', text: 'Price?', at: '2026-11-20T10:00:00Z' }))
  await send(key, { emails }, { hook: 'lead-emails' })
  await company.pass({ seconds: 1 })
  expect(await leads()).toHaveLength(3)
})

test('each enquiry that a website sends from one mailbox is a lead of its own, whosever the mailbox is', async () => {
  const { key } = await owner().rpc('connectors.inbound.rotate')
  // Place 1 gives the phone 01711000001, place 2 gives 01711000002: the sender may repeat, but the
  // customer in the text doesn't.
  const form = (place: number, replyTo: string) => ({
    ...{ id: `form ${place}`, replyTo, subject: 'New enquiry', at: '2026-11-20T10:00:00Z' },
    text: `Name: Customer ${place}\nPhone: 0171100000${place}\nMessage: Please call me`,
  })
  const info = 'Meghna <info@meghna.test>'
  // Two come from one mailbox and the third from another at the company's own domain. Ordinary
  // emails like that would make one lead or none; the customers named in the text make three.
  const emails = [form(1, info), form(2, info), form(3, 'ayesha@meghna.test')]
  await send(key, { emails }, { hook: 'lead-emails' })
  await company.pass({ seconds: 1 })
  expect(await leads()).toHaveLength(3)
})
