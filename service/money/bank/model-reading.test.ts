/*
 * Runs the bank methods against a local HTTP server that answers as a chat model would, to prove
 * what a model gets to see and what becomes of its answer. A test puts the reply in `answer`,
 * makes calls as the owner, and looks in `heard` for the text that was sent out. Server, company
 * and bank account are new for each test. The last test needs none of them and checks the masking
 * of numbers directly.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { withoutNumbers } from '../../assistant'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { addPlace, openBooks } from '../testing'
import { pdfFile, sent } from './statement-files'

let company: StaffedCompany
let server: Server
let bank: string
/** all that left the company */
let heard: string
/**
 * Read at the moment a request comes in, so set it before the call that asks. `beforeEach` empties
 * `heard` but leaves this as it was.
 */
let answer: string

beforeEach(async () => {
  heard = ''
  server = createServer(async (request, response) => {
    // Bodies are appended, so a check that something was not sent covers all requests since
    // `heard` was last emptied.
    heard += (await request.toArray()).join('')
    // The whole answer goes out as one event of a stream, followed by the `[DONE]` mark that ends
    // it.
    const said = JSON.stringify({ choices: [{ delta: { content: answer }, finish_reason: 'stop' }] })
    response.end(`data: ${said}\n\ndata: [DONE]\n\n`)
  })
  // Port 0 lets the system pick a free one. Waiting matters because `server.address()` has no port
  // to give connectModel until the server listens.
  await new Promise<void>(resolve => server.listen(0, resolve))
  company = openStaffedCompany()
  await openBooks(company)
  bank = await addPlace(company)
})
afterEach(() => {
  server.close()
  company.close()
})

const owner = () => company.as('ayesha')

/**
 * Two things are needed before a model is used: it has to be in the settings of the office, and
 * the owner has to allow its provider by the same id, 'main-ai'.
 */
async function connectModel() {
  const provider = { id: 'main-ai', name: 'Main', what: 'Chat' }
  company.office.settings.models = [
    {
      ...{
        id: 'main',
        name: 'Main',
        maker: '',
        about: '',
        key: '',
        provider,
        price: { input: 1, output: 1 },
      },
      url: `http://localhost:${(server.address() as AddressInfo).port}`,
    },
  ]
  await owner().rpc('vexo.consent.allow', ['main-ai'], 'web')
}

/**
 * Brings in a small statement, with the day taken from the position of a line, which suits up to
 * nine lines.
 */
async function arrive(place_id: string, lines: [text: string, amount: number][]) {
  const rows = lines.map(([text, amount], at) => `0${at + 1}/11/2026,${text},${amount}`)
  const file = sent('a.csv', ['Date,Details,Amount', ...rows].join('\n'))
  const preview = await owner().rpc('acc.import.preview', file)
  const spec = preview.kind === 'table' ? preview.guess : undefined
  const { import_id, status } = await owner().rpc('acc.import.upload', { place_id, profile: { spec } }, file)
  // The file has no balances, so it may be kept aside until they are typed. Opening at 0 and
  // closing at the sum always adds up: −900 and 500 give a `closing_p` of −40000.
  if (status !== 'imported') {
    const closing_p = lines.reduce((sum, [, amount]) => sum + amount * 100, 0)
    await owner().rpc('acc.import.typed', import_id, { opening_p: 0, closing_p })
  }
}

const suggested = async () =>
  (await owner().rpc('acc.review.inbox', 'all')).lines.map(({ description, suggestion }) => [
    description,
    suggestion?.proposal.label,
  ])

test('a model reads descriptions once an owner lets it, and only suggests', async () => {
  const own = await addPlace(company, {
    kind: 'personal',
    name: 'Card',
    holder_person_id: company.ids.ayesha,
  })
  await arrive(bank, [
    ['DESCO 01711234567', -900],
    ['XYZ', 500],
  ])
  await arrive(own, [['SECRET SHOP', -10]])
  const why = async () => (await owner().rpc('acc.review.inbox', 'all')).vexo.why
  expect(await why()).toMatch(/until an owner switches it on/)
  expect(await outcome(company.as('farhana').rpc('acc.ai.set', true))).toBe('forbidden')
  // Pages can't be switched on while descriptions are still off; letReadPages refuses that.
  expect(await outcome(owner().rpc('acc.ai.pages', true))).toBe('error')
  await owner().rpc('acc.ai.set', true)
  expect(await why()).toMatch(/No AI model is connected/)
  await connectModel()
  expect(await why()).toBe('')

  // money that came in can't go to what nobody may pick
  answer = 'Here: [{"line": 1, "account": "6030"}, {"line": 2, "account": "2010"}]'
  // Two lines were answered, but the one for the money that came in is dropped, so 1 is counted.
  expect(await owner().rpc('acc.sort.run', { scope: 'all' })).toEqual({ suggested: 1 })
  expect(await suggested()).toEqual([
    ['DESCO 01711234567', 'Electricity, gas and water'],
    ['SECRET SHOP', undefined],
    ['XYZ', undefined],
  ])
  expect(heard).toMatch(/DESCO \[number\]/)
  // Besides the number in the description, the amount of 900 and the line of the personal card
  // must stay inside.
  expect(heard).not.toMatch(/SECRET|01711|900/)
  // until its holder lets it
  await owner().rpc('acc.place.consent', own, { statements: false, descriptions: true })
  // An empty list is a proper answer that tells nothing, so the lines count as asked and the next
  // run sends nothing.
  answer = '[]'
  await owner().rpc('acc.sort.run', { scope: 'all' })
  expect(heard).toMatch(/SECRET SHOP/)
  // what it couldn't tell isn't asked again unless somebody wants it
  heard = ''
  expect(await owner().rpc('acc.sort.run', { scope: 'all' })).toEqual({ suggested: 0 })
  expect(heard).toBe('')
  const ids = (await owner().rpc('acc.review.inbox', 'unsorted')).lines.map(({ id }) => id)
  // Unlike `[]`, this holds no list at all, so the call fails. Asking by id does reach the model
  // again for lines it couldn't tell before.
  answer = 'I don’t know'
  expect(await outcome(owner().rpc('acc.suggest.categorise', ids))).toBe('error')
  const dates = { from: '2026-12-01', to: '2026-12-31', role: '', person: '' } as const
  // Three questions: two runs that sent something and the call by ids. The run with nothing left
  // to ask isn't counted, and neither is the unreadable answer as an error.
  expect((await owner().rpc('vexo.settings', dates)).usage.month).toMatchObject({ questions: 3, errors: 0 })
})

test('rows that a model copies from an unknown PDF count only when they add up', async () => {
  const file = sent(
    'a.pdf',
    await pdfFile(
      [
        ['Konto', 'Wert'],
        ['1 Nov rent', '500 500'],
      ],
      [{ at: 40 }, { at: 300 }],
    ),
  )
  const preview = async () => owner().rpc('acc.import.preview', file)
  expect(await preview()).toMatchObject({ pdf: { read: false, model: { scan: false, ok: false } } })
  const upload = (more: object, place_id = bank) =>
    owner().rpc('acc.import.upload', { place_id, profile: {}, ...more }, file)
  expect(await outcome(upload({ ai: true }))).toBe('forbidden')
  await connectModel()
  await owner().rpc('acc.ai.set', true)
  expect(await preview()).toMatchObject({ pdf: { read: false, model: { scan: false, ok: true } } })
  expect(await outcome(upload({}))).toBe('error')
  const own = await addPlace(company, {
    kind: 'personal',
    name: 'Card',
    holder_person_id: company.ids.ayesha,
  })
  expect(await outcome(upload({ ai: true }, own))).toBe('forbidden')
  // Neither the previews nor the refused uploads may have sent anything out.
  expect(heard).toBe('')

  // 1,000 less 500 leaves 500, not 400, so the statement is kept aside. With 400.00 replaced by
  // 500.00 below, the same rows add up and are imported.
  answer = '\tOpening balance\t\t\t1,000.00\n2026-11-01\tRent\t500.00\t\t400.00'
  const { import_id, status } = await upload({ ai: true })
  expect(status).toBe('quarantined')
  await owner().rpc('acc.import.discard', import_id)
  answer = answer.replace('400.00', '500.00')
  expect(await upload({ ai: true })).toMatchObject({ status: 'imported', new_lines: 1 })
  expect(await suggested()).toEqual([['Rent', undefined]])
})

// `null` means the text has to come through unchanged: dates, amounts and invoice numbers are
// still needed to tell what a line is.
test.each([
  ['bKash 01711-234567 to 1234 5678 9012 3456', 'bKash [number] to [number]'],
  ['০১৭১১২৩৪৫৬৭ থেকে', '[number] থেকে'],
  ['03-11-2026 | 2026-11-03 | 12,50,000.00 | 123456789.50', null],
  ['Invoice PG-2611-1 of 3 Nov 2026', null],
])('no model sees a phone or account number: %s', (text, expected) => {
  expect(withoutNumbers(text)).toBe(expected ?? text)
})
