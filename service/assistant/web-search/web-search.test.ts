/*
 * Runs the whole way of a web search against one local HTTP server that plays both the search
 * service and the AI model. A question goes to the fake model, which asks for the `search_web`
 * tool; the search lands on the same server, and its result comes back to the model as a tool
 * message. The tests then compare what was searched, what the model was told and what the
 * operator's report counts. The shared variables are set up anew before each test, apart from
 * `told`.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany, wayInto } from '../../testing'

const OPERATOR = 'ayesha@meghna.test'

let company: StaffedCompany
let server: Server
/** what was searched for, and what the model was told last */
let searched: (string | null)[]
let told: string
let isAway: boolean

beforeEach(async () => {
  searched = []
  isAway = false
  server = createServer(async (request, response) => {
    // The path tells the two roles apart: `/search` is the search service, and whatever else
    // arrives is taken for a chat request to the model.
    const { pathname, searchParams } = new URL(request.url ?? '', 'http://localhost')
    if (pathname === '/search' && isAway) return response.writeHead(503).end()
    if (pathname === '/search') {
      searched.push(searchParams.get('q'))
      const pages = [
        { url: 'https://nbr.example/vat', title: 'VAT **rules**', content: 'Exports are zero-rated.' },
        { url: 'javascript:alert(1)', title: 'Bad', content: '' },
      ]
      return response.end(JSON.stringify({ results: pages }))
    }
    const { messages } = JSON.parse((await request.toArray()).join(''))
    const { role, content } = messages.at(-1)
    if (role === 'tool') told = content
    const use = {
      index: 0,
      id: 'c',
      function: { name: 'search_web', arguments: '{"words":"VAT on exports"}' },
    }
    // The last message decides the turn: after a tool result the model gives its final answer,
    // before that it asks for the tool. Without this switch it would ask for searches without end.
    const delta = role === 'tool' ? { content: 'They are zero-rated.' } : { tool_calls: [use] }
    response.end(`data: ${JSON.stringify({ choices: [{ delta }] })}\n\ndata: [DONE]\n\n`)
  })
  // Port 0 lets the system pick a free one, so the address can only be put together once the
  // server listens.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  company = openStaffedCompany()
  const address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
  Object.assign(company.office.settings, { operators: [OPERATOR], webSearch: address })
  company.office.settings.models = [
    {
      ...{ id: 'm', name: 'M', maker: '', about: '', key: '', url: address, price: { input: 1, output: 1 } },
      provider: { id: 'ai', name: 'AI', what: 'Chat' },
    },
  ]
  await company.as('rafi').rpc('vexo.consent.allow', ['ai'], 'web')
})
afterEach(() => {
  server.close()
  company.close()
})

test('a model searches the web as often as operators allow, and its answer names the pages', async () => {
  const operator = await wayInto(company).signIn(OPERATOR)
  const report = () => operator.rpc('vexo.ops', { from: '2026-12-01', to: '2026-12-31', company: '' })
  // Saving starts from the platform as it stands now, so only the limits on searches change.
  const allow = async (research: { monthly: number; perPersonDay: number }) =>
    operator.rpc('vexo.ops.save', { ...(await report()).platform, research })
  const ask = async () => (await runVexo(company, 'rafi', 'Is there VAT on exports?')).reply

  await allow({ monthly: 2, perPersonDay: 1 })
  expect(await ask()).toMatchObject({
    text: 'They are zero-rated.',
    sources: [{ url: 'https://nbr.example/vat', title: 'VAT rules' }],
  })
  expect(searched).toEqual(['VAT on exports'])
  expect(told).toContain('VAT rules (https://nbr.example/vat): Exports are zero-rated.')

  // The one search of the day is spent, so the tool refuses; the model still answers, but with no
  // pages to name.
  expect((await ask()).sources).toBeUndefined()
  expect(told).toContain('used up your web searches for today')
  // Now the person has room, 1 of 9, while the month is full at 1 of 1, so the other refusal has
  // to show.
  await allow({ monthly: 1, perPersonDay: 9 })
  await ask()
  expect(told).toContain('of this month are used up')
  expect(searched).toHaveLength(1)
  expect(await report()).toMatchObject({ month: { searches: 1 }, thisMonth: { searches: 1 } })
})

test('a search service that is away is told as such, not as a fault of ours, and costs nobody a search', async () => {
  isAway = true
  const search = () => company.as('rafi').rpc('vexo.search', 'VAT')
  await expect(search()).rejects.toThrow('The web search doesn’t answer')
  const operator = await wayInto(company).signIn(OPERATOR)
  // The search was counted before it left, so a zero here shows that the count was taken back.
  expect(await operator.rpc('vexo.ops', { from: '2026-12-01', to: '2026-12-31', company: '' })).toMatchObject(
    {
      thisMonth: { searches: 0 },
    },
  )
})

test('nobody searches past the assistant', async () => {
  await expect(company.as('lipi').rpc('vexo.search', 'VAT')).rejects.toMatchObject({ code: 'forbidden' })
  expect(searched).toEqual([])
})
