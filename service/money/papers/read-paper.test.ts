/*
 * Runs the reading of papers against a small local HTTP server that plays the model: it gathers
 * each request body in heard and replies with whatever answer holds at that moment. The tests set
 * answer, ask for a draft and compare it with what the paper says, while heard shows what was sent
 * out. The server has to listen before connectModel can take its port, and connectModel has to put
 * the model in the settings and give consent before a reading can succeed.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { poisha } from '../../../model/poisha'
import { saveCompanyPapers } from '../../kernel/company-details'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { openBooks } from '../testing'

let company: StaffedCompany
let server: Server
/** all that left the company */
let heard: string
let answer: object

beforeEach(async () => {
  heard = ''
  server = createServer(async (request, response) => {
    heard += (await request.toArray()).join('')
    // The words before the JSON make the reader find the object inside a sentence.
    const delta = { content: `Here it is: ${JSON.stringify(answer)}` }
    response.end(
      `data: ${JSON.stringify({ choices: [{ delta, finish_reason: 'stop' }] })}\n\ndata: [DONE]\n\n`,
    )
  })
  // Port 0 lets the system pick a free one; connectModel asks the server which it was.
  await new Promise<void>(resolve => server.listen(0, resolve))
  company = openStaffedCompany()
  await openBooks(company)
})
afterEach(() => {
  server.close()
  company.close()
})

const owner = () => company.as('ayesha')
const taka = (amount: number) => poisha(amount * 100)

async function connectModel() {
  const provider = { id: 'main-ai', name: 'Main', what: 'Chat' }
  const about = { id: 'main', name: 'Main', maker: '', about: '', key: '', provider }
  const url = `http://localhost:${(server.address() as AddressInfo).port}`
  company.office.settings.models = [{ ...about, price: { input: 1, output: 1 }, url }]
  await owner().rpc('vexo.consent.allow', ['main-ai'], 'web')
}

async function upload(content: Buffer, name: string, mime: string) {
  const added = await owner().rpc('documents.upload', { name, mime, b64: content.toString('base64') })
  await company.pass({ minutes: 1 })
  return 'id' in added ? added.id : ''
}

const BILL =
  'Green House\nBill to Padma\nMobile 01711234567\n8 November 2026\nPaper 10,000.00\nIn all 11,500.00'

test('a model reads a bill for its draft where somebody lets it, and only figures printed on it count', async () => {
  const { id: party_id } = await owner().rpc('acc.party.add', { name: 'Green House Ltd.', role: 'supplier' })
  const bill = await upload(Buffer.from(BILL), 'a.txt', 'text/plain')
  // A function, so that each call reads afresh with the answer set just before it.
  const use = (read: boolean) => owner().rpc('acc.docs.use', bill, { as: 'receipt', read })
  expect((await owner().rpc('acc.docs.route.get', bill)).ai).toMatchObject({ can: false, why: /model/ })
  expect(await outcome(use(true))).toBe('forbidden')
  await connectModel()
  expect((await owner().rpc('acc.docs.route.get', bill)).ai).toEqual({ can: true, why: '' })
  // The total stands in BILL as 11,500.00 and counts. The VAT of 1500 matches no printed figure,
  // so it is dropped, although 10,000 and 1,500 would add up to that total.
  answer = { vendor: 'Green House', date: '2026-11-08', total: '11,500.00', vat: 1500 }
  const { draft, read } = await use(true)
  expect(draft).toMatchObject({ dir: 'out', party_id, amount_p: taka(11_500), date: '2026-11-08' })
  // nobody printed the VAT
  expect(draft).not.toHaveProperty('vat_p')
  expect(read).toEqual({ note: '' })
  expect(heard).toContain('Mobile [number]')

  // Neither 99.00 nor a day 31 stands in BILL, so total and date are both dropped. The vendor
  // isn't compared with the text and reaches the note.
  answer = { vendor: 'Blue House', date: '2026-10-31', total: '99.00' }
  expect((await use(true)).read?.note).toBe(
    'Vexo couldn’t tell its total: type what is missing. It is from Blue House, who is no contact yet.',
  )
  // Emptied so that the check below sees this one call alone.
  heard = ''
  await use(false)
  expect(heard).toBe('')
})

test('of a photo a model sees the picture', async () => {
  await connectModel()
  const picture = sharp({ create: { width: 60, height: 40, channels: 3, background: 'white' } })
  const photo = await upload(await picture.png().toBuffer(), 'a.png', 'image/png')
  answer = { vendor: 'Green House', date: '2026-11-08', total: '11,500.00', vat: '1,500.00' }
  const use = () => owner().rpc('acc.docs.use', photo, { as: 'receipt', read: true })
  expect((await use()).draft).toMatchObject({
    ...{ amount_p: taka(11_500), vat_p: taka(1500), date: '2026-11-08' },
  })
  // The PNG went out as a JPEG. Its VAT was kept because a picture has no text to compare it with.
  expect(heard).toContain('data:image/jpeg')
  // on the day of the bill nobody could claim it yet
  company.inside(call => saveCompanyPapers(call, { vatFrom: '2026-11-09' }))
  expect((await use()).draft).not.toHaveProperty('vat_p')
})
