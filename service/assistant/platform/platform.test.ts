/*
 * Runs the operators' settings and report through rpc, against a staffed company and a local HTTP
 * server that plays the AI provider. Before each test the server, the company and the operator's
 * session are made anew; `asked` and `answer` are shared with the server, so a test can swap the
 * reply midway and see which models were reached. Figures take three steps: `use` keeps one inside
 * the company, `look` gathers it for the office, and `report` reads it back. Settings go through
 * `save`, and their effect is checked by asking the assistant again.
 */
import { createServer, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { daysOf, todayBd } from '../../../model/dates'
import type { VexoPlatform } from '../../../model/operator/vexo'
import { Accounts } from '../../kernel/accounts'
import type { Member } from '../../kernel/caller'
import { erasePerson } from '../../kernel/erase-person'
import { job } from '../../kernel/job'
import { noteOutlines } from '../../kernel/outlines'
import { openStaffedCompany, runVexo, type StaffedCompany, type WayIn, wayInto } from '../../testing'
import { askModel } from '../ask-model'
import { keepUse } from '../settings/keep-use'

const OPERATOR = 'ayesha@meghna.test'
const DAYS = { from: '2026-12-01', to: '2026-12-31' }
const DECEMBER = { ...DAYS, company: '' }

let company: StaffedCompany
let operator: Awaited<ReturnType<WayIn['signIn']>>
let way: WayIn
let server: Server
/** the models that were asked, in their order */
let asked: string[]
/**
 * A test replaces this to let models fail or call tools. The server looks it up at each request,
 * so a swap holds from the next one.
 */
let answer: (model: string, response: ServerResponse) => void

beforeEach(async () => {
  asked = []
  answer = (model, response) => say(response, { content: `Said by ${model}` })
  // The body comes in parts and can be parsed only once all are there. The model is written down
  // before the answer, so one that fails counts as asked too.
  server = createServer(async (request, response) => {
    let body = ''
    for await (const part of request) body += part
    const { model } = JSON.parse(body)
    asked.push(model)
    answer(model, response)
  })
  // Port 0 lets the system pick a free one. It is known only once the server listens, and the
  // addresses of the models below are built from it.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve))
  company = openStaffedCompany()
  company.office.settings.operators = [OPERATOR]
  // The order matters: with nothing chosen, `vexoPlatform` takes the first as the main model and
  // the next as its fallback. So "large" answers, "spare" stands by, and "small" is used only
  // where a test picks it.
  company.office.settings.models = ['large', 'spare', 'small'].map(id => ({
    ...{ id, name: id, maker: '', about: '', key: 'sk-secret' },
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`,
    price: { input: 10, output: 20 },
    provider: { id: 'ai', name: 'AI', what: 'Chat' },
  }))
  way = wayInto(company)
  operator = await way.signIn(OPERATOR)
})
afterEach(() => {
  server.close()
  company.close()
})

/**
 * Replies as a stream of events: one with the delta, one with the tokens used and no choices, then
 * the end mark.
 */
function say(response: ServerResponse, delta: object) {
  const usage = { prompt_tokens: 1000, completion_tokens: 100 }
  response.end(
    `${[{ choices: [{ delta }] }, { choices: [], usage }]
      .map(one => `data: ${JSON.stringify(one)}\n\n`)
      .join('')}data: [DONE]\n\n`,
  )
}

const look = (...companies: number[]) =>
  noteOutlines(company.office, { companies, now: company.clock.now.getTime() })

const report = (question = {}) => operator.rpc('vexo.ops', { ...DECEMBER, ...question })

/**
 * Reads the settings first, so that their `rev` is the current one and the save isn't refused as
 * stale. Whatever isn't named in `changes` stays as earlier saves left it.
 */
async function save(changes: Partial<VexoPlatform>) {
  const { platform } = await report()
  return operator.rpc('vexo.ops.save', { ...platform, ...changes })
}

/**
 * Keeps one question with a single call. `more` changes that call alone, while `usd` stands both
 * on the call and on the whole.
 */
function use(name: keyof StaffedCompany['ids'], at: string, usd: number, more = {}) {
  const call = { model: 'large', usd, ms: 900, input: 900, output: 100, cached: 0, ...more }
  company.inside(inside =>
    keepUse(inside, {
      ...{ personId: company.ids[name], role: 'member', at, day: todayBd(new Date(at)), thread: 't' },
      ...{ use: 'chat', calls: [call], usd, ms: 900, failed: false },
    }),
  )
}

test('figures of all companies come from what was noted, each use once', async () => {
  const why = 'It answered with status 503'
  // Lies a day before December: left out of the month's 3 dollars, yet found as `prevUsd` and by
  // the earlier starts below.
  use('rafi', '2026-11-30T12:00:00Z', 4)
  use('rafi', '2026-12-01T02:00:00Z', 1)
  use('lipi', '2026-12-01T03:00:00Z', 2, { error: true, why })
  look(1)
  // A second round over the same uses must add nothing, else the 3 dollars would be 6.
  look(1)
  // 1 + 2 dollars and 2 × 900 tokens of input; Lipi's 1000 tokens are 900 in and 100 out. She
  // stands first among people for spending more, and first in `recent` for asking an hour later.
  expect(await report()).toMatchObject({
    month: { usd: 3, questions: 2, calls: 2, companies: 1, people: 2, input: 1800, errors: 1 },
    thisMonth: { usd: 3 },
    days: [{ day: '2026-12-01', usd: 3, calls: 2, errors: 1 }],
    companies: [{ id: '1', name: 'Meghna Trading', usd: 3, calls: 2, people: 2 }],
    people: [{ name: 'Lipi Akter', usd: 2, tokens: 1000 }, { name: 'Rafi Islam' }],
    recent: [{ name: 'Lipi Akter', company: 'Meghna Trading', kind: 'chat' }, { name: 'Rafi Islam' }],
    errors: [{ company: 'Meghna Trading', model: 'large', kind: 'chat', error: why }],
  })
  expect((await report()).byModel.models).toMatchObject([{ model: 'large', usd: 3, prevUsd: 4, inUse: true }])
  // The end stays 31 December. From 30 November the 4 dollars come in, 4 + 1 + 2 = 7; from 2
  // December nothing is left.
  for (const [from, usd] of [
    ['2026-11-30', 7],
    ['2020-01-01', 7],
    ['2026-12-02', 0],
  ] as const)
    expect([from, (await report({ from })).month.usd]).toEqual([from, usd])
  expect((await report({ company: '2' })).month.usd).toBe(0)
  // Days of one company are summed from `vexo_sum`, those of all from `vexo_total`, so both ways
  // need a check.
  expect((await report({ company: '1' })).days).toHaveLength(1)

  // whoever is erased leaves what they cost, and nothing counts again
  company.inside(call => erasePerson(call, company.ids.lipi))
  company.office.accounts.forgetUseOf(1, company.ids.lipi)
  const { month, people, recent } = await report()
  expect([month.usd, people[0]?.name, recent[0]?.name]).toEqual([3, 'Former colleague', 'Former colleague'])
  look(1)
  expect((await report()).month.usd).toBe(3)
})

test('any days are summed right, also those that an older version noted', async () => {
  // One question on each of 61 days, so the right count for a span is simply its number of days.
  for (const day of daysOf('2026-10-01', '2026-11-30')) use('rafi', `${day}T06:00:00Z`, 1)
  look(1)
  // Chosen around the borders of ten days. 8 to 30 October is two single days, two full tens and
  // the 30th alone: 2 + 10 + 10 + 1 = 23. 30 October to 9 November is two short but complete
  // groups: 2 + 9 = 11.
  const spans = [
    ...['2026-10-01', '2026-10-09', '2026-10-10', '2026-10-31'].map(from => [from, '2026-11-30']),
    ...[
      ['2026-10-10', '2026-10-19'],
      ['2026-10-08', '2026-10-30'],
      ['2026-10-30', '2026-11-09'],
    ],
  ] as [string, string][]
  const found = async () => {
    const reports = await Promise.all(spans.map(([from, to]) => report({ from, to })))
    return reports.map(({ month }) => [month.questions, month.people])
  }
  const right = spans.map(([from, to]) => [daysOf(from, to).length, 1])
  expect(await found()).toEqual(right)

  const { accounts, settings } = company.office
  // Only sums of ten days have periods of nine characters. Those after "2026-10-1" go, from
  // "2026-10-2" on, while days and months stay.
  for (const table of ['vexo_sum', 'vexo_total'])
    accounts.db.run(`DELETE FROM ${table} WHERE length(period) = 9 AND period > '2026-10-1'`)
  // Opening the accounts again on the same data has to bring the dropped sums back, as `found`
  // reads them next.
  new Accounts(settings.data).db.close()
  expect(await found()).toEqual(right)
})

test('what operators decide holds at once, in each company and however the assistant is asked', async () => {
  const { rpc } = company.as('rafi')
  await rpc('vexo.consent.allow', ['ai'], 'web')
  // A refusal may come as an error in the reply or be thrown; both end up as text here.
  const ask = () =>
    runVexo(company, 'rafi', 'Hello').then(
      ({ reply }) => reply.error ?? reply.text,
      error => error.message,
    )
  expect(await ask()).toBe('Said by large')

  // Kept with its old `rev`. The save below raises that by one, so sending this again is refused
  // as stale.
  const first = (await report()).platform
  await save({ on: false })
  expect(await ask()).toContain('switched off for everybody')
  expect((await rpc('vexo.boot')).ready).toBe(false)
  await expect(operator.rpc('vexo.ops.save', first)).rejects.toMatchObject({ code: 'stale' })

  await save({ on: true, openTo: 'allowed', allow: ['2'] })
  expect(await ask()).toContain('isn’t open to your company')
  // A ceiling of 0 means that nothing may be spent, not that there is no limit. The company is let
  // in by the same save, else it would be turned away before the money is looked at.
  await save({ allow: ['1'], monthCapUsd: 0 })
  expect(await ask()).toContain('used up what it may spend')
  await save({ monthCapUsd: 10 })
  expect(await ask()).toBe('Said by large')

  // what other companies spent counts towards the ceiling of all, not towards this one's own
  const { db } = company.office.accounts
  // Sets the total whether or not December has a row yet: the update covers one that exists, the
  // insert one that doesn't. Spending 10 of 10 already counts as used up.
  db.run("UPDATE vexo_total SET usd = 10 WHERE period = '2026-12'")
  db.run("INSERT OR IGNORE INTO vexo_total VALUES ('2026-12', 10, 0, 0)")
  expect(await ask()).toContain('used up what it may spend')
  await save({ monthCapUsd: 100, companyCapUsd: 2 })
  expect(await ask()).toBe('Said by large')
  // Reaches the company's own ceiling of 2, without a `look` in between.
  use('lipi', '2026-12-01T03:00:00Z', 2)
  expect(await ask()).toContain('used up what it may spend')
})

test('a company chooses among the models that operators offer', async () => {
  const owner = company.as('ayesha')
  const settings = () => owner.rpc('vexo.settings', { ...DAYS, role: '', person: '' })
  const choose = async (engine: string) =>
    owner.rpc('vexo.settings.save', { ...(await settings()).company, engine })
  await choose('small')
  expect((await settings()).inUse).toBe('small')

  // The company's choice is set aside, not deleted: "small" is back in use once models are offered
  // again.
  await save({ offers: false })
  const { inUse, engines } = await settings()
  expect([inUse, ...engines.map(({ available }) => available)]).toEqual(['large', true, false, false])
  await expect(choose('spare')).rejects.toThrow("isn't offered")
  await save({ offers: true })
  expect((await settings()).inUse).toBe('small')
})

test('questions go to the quick model, and what changes something to the main one', async () => {
  await company.as('rafi').rpc('vexo.consent.allow', ['ai'], 'web')
  await save({ quick: 'small' })
  const { reply, news } = await runVexo(company, 'rafi', 'Who is away?')
  expect(reply.text).toBe('Said by small')
  // so that its use is noted soon
  expect(news).toMatchObject([{ company: 1, isOutlined: true }])

  asked = []
  // Any model now wants to request leave. The quick one may not carry that through, so the same
  // question goes on to the main one.
  answer = (_model, response) =>
    say(response, { tool_calls: [{ id: 'a', function: { name: 'leave_request', arguments: '{}' } }] })
  await runVexo(company, 'rafi', 'I need tomorrow off')
  expect(asked).toEqual(['small', 'large'])
  // "small" is still set as the quick model, but is passed over while `smart` is off.
  await save({ smart: false })
  asked = []
  await runVexo(company, 'rafi', 'Who is away?')
  expect(asked[0]).toBe('large')
})

test('what a background job asks is noted as soon as what a person asks', async () => {
  const { office, ids } = company
  await company.as('rafi').rpc('vexo.consent.allow', ['ai'], 'web')
  const readPaper = job<null>('test.read', {
    prepare: call => askModel(call.inNameOf(call.member(ids.rafi) as Member), PAPER),
    run: () => {},
  })
  // The job is made up for this test, so it has to be registered before the pass that runs it.
  office.modules.jobs.set(readPaper.name, readPaper)
  company.inside(call => call.later(readPaper, null, { key: '' }))
  expect(await company.pass({ minutes: 1 })).toContainEqual(
    expect.objectContaining({ company: 1, isOutlined: true }),
  )
  look(1)
  expect((await report()).month.questions).toBe(1)
})
/**
 * May stand below the test that needs it, as tests run only after the whole module was evaluated.
 */
const PAPER = { use: 'read', task: 'Read this', given: 'Paid 500' } as const

test('a test asks both models, and says what is wrong', async () => {
  answer = (model, response) =>
    model === 'large' ? say(response, { content: 'Ready' }) : void response.writeHead(401).end()
  expect(await operator.rpc('vexo.ops.ping')).toEqual({
    main: { model: 'large', ok: true, note: '' },
    fallback: { model: 'spare', ok: false, note: 'It answered with status 401' },
  })
  company.office.settings.models = []
  expect(await operator.rpc('vexo.ops.ping')).toEqual({ note: expect.stringContaining('No AI model') })
  // Being signed in to the company isn't enough, even for ayesha: the operator's session came from
  // `way.signIn`.
  for (const fn of ['vexo.ops.ping', 'vexo.ops'] as const)
    await expect(company.as('ayesha').rpc(fn, DECEMBER as never)).rejects.toMatchObject({
      code: expect.stringMatching(/auth|forbidden/),
    })
})
