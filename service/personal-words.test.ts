/*
 * Guards private words in two places: what an owner reads while looking at the app as somebody
 * else, and the data an owner takes along. Each test first puts telling words into a fresh
 * company, then looks for them in the answers or the written data. Most checks for absence stand
 * beside one that finds something, so an empty answer can't pass for a discreet one.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ChatSendPayload } from '../model/chat/chat'
import type { MethodName } from '../model/rpc'
import { writeRecords } from './shell/company-data'
import { openStaffedCompany, type StaffedCompany } from './testing'
import { openJob, someApplication } from './testing-hiring'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * It stands in both the message and the file's name, so a leak of either is found. Letters and
 * hyphens come through JSON.stringify unchanged, which lets a plain search of the text find it.
 */
const SECRET = 'resigning-in-March'

/** Lipi writes to Rafi alone, with a file, and he is told of it. */
async function writeInPrivate() {
  const lipi = company.as('lipi')
  const { id: file } = await lipi.rpc('chat.upload', btoa('Dear all'), `${SECRET}.txt`, 'text/plain')
  const sent: ChatSendPayload = {
    ...{ channelId: '', to: company.ids.rafi, body: `I am ${SECRET}`, clientId: 'client-1', files: [file] },
    ...{ secs: {}, dims: {}, cards: [], mentions: [], quoteId: null, parentId: null, alsoChannel: false },
  }
  const { id } = await lipi.rpc('chat.send', sent)
  await company.as('rafi').rpc('chat.save', id, true)
  // Time has to pass here, as the first test expects notify.list to tell Rafi of the message.
  await company.pass({ seconds: 10 })
}

test('an owner who looks at the app as somebody finds nowhere what was written to them', async () => {
  await writeInPrivate()
  // Rafi himself must find it in these reads; otherwise the empty list below would prove nothing.
  expect(await tellingOf(company.as('rafi'))).toEqual(
    expect.arrayContaining(['chat.boot', 'chat.saved', 'chat.activity', 'notify.list']),
  )
  const looking = company.as('ayesha', { as: company.ids.rafi })
  expect(await tellingOf(looking)).toEqual([])
  expect(await looking.rpc('notify.list')).toMatchObject({ items: [], unread: 0 })
})

/** What tells of it, of all that is read without naming a record. */
async function tellingOf({ rpc }: ReturnType<StaffedCompany['as']>) {
  const ARGUMENTS: Partial<Record<MethodName, unknown[]>> = {
    'chat.activity': [{ view: 'all' }],
    'search.all': [SECRET],
    'chat.search': [SECRET, {}],
  }
  const telling = []
  // Goes through the registered methods rather than a fixed list, so a read that is added later is
  // tried too. Those without an entry in ARGUMENTS are called with none.
  for (const [fn, { kind }] of company.office.modules.methods) {
    if (kind !== 'read') continue
    const args = ARGUMENTS[fn as MethodName] ?? []
    // A read that refuses or fails tells nothing, so it counts as an empty answer instead of
    // ending the test.
    const answer = await rpc(fn as MethodName, ...(args as never)).catch(() => undefined)
    if (JSON.stringify(answer ?? '').includes(SECRET)) telling.push(fn)
  }
  return telling
}

test('the data that an owner takes along holds no messages, nor names of files sent with them', async () => {
  await writeInPrivate()
  const data = company.inside(call =>
    [...writeRecords(call, { company: '', leftOut: [], records: {} })].join(''),
  )
  // Shows that the data was really written, before the next line looks for what must be absent.
  expect(data).toContain('"Rafi Islam"')
  expect(data).not.toContain(SECRET)
})

test('nor does it say who blind candidates are, what was told for figures alone, or others’ scores', async () => {
  const { nila, rafi } = company.ids
  // The school is a blind answer and the other one isn't, so the same application shows both what
  // is held back and what stays.
  const job = await openJob(company, nila, {
    form: [
      { id: 'school', kind: 'text', label: 'School', required: false, blind: true },
      { id: 'why', kind: 'long', label: 'Why us?', required: false },
    ],
    reviewers: [rafi],
    review: {
      criteria: [{ id: 'c1', t: 'Clear', anchors: ['', '', ''] }],
      ...{ blind: true, minReviewers: 1, passScore: 70 },
    },
  })
  const owner = company.as('ayesha')
  await owner.rpc('outreach.settings.save', { on: true })
  await owner.rpc('outreach.plan.save', {
    ...{ name: 'Thanks', audience: 'candidates', active: true, auto: { on: true, jobs: [], sources: [] } },
    steps: [
      {
        ...{ id: 's1', channel: 'email', waitMin: 0, onlyIf: 'always', purpose: '', params: [] },
        ...{ subject: 'Thank you', body: 'We read what you sent.' },
      },
    ],
  })
  const values = { school: 'Zinnia School', why: 'I like people', gender: 'Third gender' }
  const zara = await someApplication(company, job.id, { name: 'Zara Khan', email: 'z@mail.test', values })
  await company.as('rafi').rpc('hiring.review.save', zara, { c1: 4 }, 'yes', 'Speaks well', '')
  await company.pass({ minutes: 1 })
  // Makes sure that a mail to the candidate exists, as its address and subject matter could give
  // her away in the data too.
  expect(company.mailsTo('z@mail.test')).toHaveLength(1)
  // A function, so that the data is written anew before and after the decision.
  const data = () =>
    company.inside(call => [...writeRecords(call, { company: '', leftOut: [], records: {} })].join(''))
  // The score is looked for with a digit after it: the field itself may be there, as long as it
  // holds no number.
  const hidden = /zara|z@mail|Zinnia|01712-345678|Third gender|Speaks well|"reviewScore": \d/i
  expect(data()).toContain('I like people')
  expect(data()).not.toMatch(hidden)

  // Once the candidate is decided on, her name, address, school and review may be read. What she
  // said of her gender stays out even then.
  await company.as('nila').rpc('hiring.decide', zara, 'reject', { silent: true })
  for (const told of ['Zara Khan', '"to": "z@mail.test"', 'Zinnia School', 'Speaks well'])
    expect(data()).toContain(told)
  expect(data()).not.toContain('Third gender')
})
