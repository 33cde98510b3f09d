/*
 * Calls the methods of all modules with made-up arguments and checks what has to hold across them:
 * nobody learns of what they may not see, companies and private links stay apart, and junk causes
 * no fault of ours. The tests share one office and sample company at a fixed time, and their calls
 * go through `receive`. Arguments are drawn from a method's own shapes by `madeUp` and `filled`.
 * Both the records and the random sequence carry over from test to test, so moving one changes
 * what later ones meet.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { z } from 'zod'
import type { RpcEnvelope } from '../model/rpc'
import { Channels } from './chat/conversations/channel-records'
import { Documents } from './documents/documents'
import type { Argument } from './kernel/arguments'
import type { Member } from './kernel/caller'
import type { Company } from './kernel/company'
import { followFileLink, linkTo } from './kernel/files/file-links'
import { Files, type StoredFile } from './kernel/files/stored-file'
import { companyToken, randomText } from './kernel/ids'
import { linkOf } from './kernel/method'
import type { Module } from './kernel/module'
import { closeOffice, type Office, openOffice } from './kernel/office'
import { OuterCall } from './kernel/outer-call'
import { makePrivateKey } from './kernel/private-keys'
import { receive } from './kernel/receive'
import { openSession } from './kernel/sessions'
import { readSettings } from './kernel/settings'
import { isSeenKind, type Rec } from './kernel/store/kind'
import { modules } from './modules'
import { addPerson, People } from './people'
import { Teams } from './projects/teams/teams'
import { openSampleCompany } from './sample-company'
import { foundCompany } from './shell'

/** What broken pages and attackers send. */
const JUNK = [
  ...[
    null,
    -1,
    0.5,
    1e308,
    true,
    [],
    [[]],
    {},
    { toString: 1 },
    JSON.parse('{"__proto__":{"role":"owner"}}'),
  ],
  ...['', ' ', '\0', '\ud800', '__proto__', 'NaN', '1e999', '../..', '2026-02-30', 'long '.repeat(900)],
]
/**
 * The ends of what a four-digit year can hold and a leap day, next to ordinary dates.
 */
const DAYS = ['2026-12-20', '2027-01-03', '2028-02-29', '0001-01-01', '0202-12-01', '9999-12-31']
const WORDS = ['Some words', '09:00', '18:30', '2026-12', '0000-01', '9999-12', '#7238da', 'a@b.test']

/**
 * It has 16 characters, and the tests use only real ids of that length. Two refusals can then
 * differ because a record exists, not because an id has another form.
 */
const NO_RECORD = 'nosuchrecord2345'

/**
 * Handed to requests, outer calls and links alike, so that nothing hangs on the day the tests run.
 */
const now = new Date('2026-12-23T04:00:00Z')
let office: Office
let company: Company

beforeAll(async () => {
  // The data goes into a fresh temporary folder, which `afterAll` removes once the office is
  // closed.
  office = openOffice(readSettings({ VKX_DATA: mkdtempSync(join(tmpdir(), 'vkx-')) }), modules)
  const { number = 0 } = (await openSampleCompany(office, now)) ?? {}
  company = office.companies.get(number) as Company
  const newcomer = { name: 'Rafi Islam', email: 'rafi@padma.example', role: 'member' } as const
  outside().enter(number, call => {
    addPerson(call, newcomer)
    // what everybody may open is no secret
    for (const { id } of call.records(Documents).find())
      call.records(Documents).change(id, { access: 'owners' })
    // Only the mode changes and the rest of `see` is kept. Closing teams and channels gives the
    // tests records that Rafi, who has just joined, shouldn't find.
    for (const { id, see } of call.records(Teams).find())
      call.records(Teams).change(id, { see: { ...see, mode: 'members' } })
    for (const { id } of call.records(Channels).find()) call.records(Channels).change(id, { private: true })
  })
})
afterAll(() => {
  closeOffice(office)
  rmSync(office.settings.data, { recursive: true })
})

test('a refusal never tells somebody that a record exists which they may not see', async () => {
  const member = signIn('rafi')
  const telling = new Set<string>()
  for (const module of modules)
    for (const [fn, { kind, takes }] of Object.entries(module.methods)) {
      // A first argument without a shape is a person or a sentence, not a record's id, so such
      // methods are passed over.
      if (kind === 'outer' || !takes[0]?.shape) continue
      for (let time = 0; time < 3; time++) {
        // Drawn once a round and used for both calls, so that the id is all that differs between
        // the two refusals.
        const rest = takes.slice(1).map((argument: Argument<unknown>) => madeUp(argument, WORDS))
        const ofNone = await refusal(member, fn, [NO_RECORD, ...rest])
        for (const id of idsOf(module).filter(({ length }) => length === NO_RECORD.length)) {
          const ofThis = await refusal(member, fn, [id, ...rest])
          // An answer that succeeds isn't counted, only a refusal worded otherwise than for an id
          // that doesn't exist.
          if (ofThis && ofThis !== ofNone) telling.add(`${fn}: ${ofThis}`)
        }
      }
    }
  expect([...telling]).toEqual([])
})

test('no filter shows anybody a record that they may not see', () => {
  const kinds = modules.flatMap(({ kinds = [] }) => kinds.filter(isSeenKind))
  const widened = new Set<string>()
  let hidden = 0
  outside().enter(company.number, call => {
    // Whoever can't sign in, or isn't answered as a member, drops out here through the empty list.
    const members = call
      .records(People)
      .find()
      .flatMap(({ id, signIn }) => (signIn && call.member(id)) || [])
    for (const kind of kinds) {
      const all = call.records(kind).find()
      // The values come from all records, hidden ones included, so these filters ask outright for
      // what the member may not see.
      const filters = ['id', ...(kind.columns ?? [])].map(field => ({
        [field]: { in: all.map(one => one[field]) },
      }))
      for (const member of members) {
        const theirs = call.inNameOf(member)
        // The rule is applied here record by record, and below by the store's own query; the two
        // have to agree. The names stand in the compared lists so that a failure says which kind
        // and whom it concerns.
        const seen = all.filter(theirs.sees(kind)).map(({ id }) => id)
        hidden += all.length - seen.length
        const records = theirs.seen(kind)
        expect([kind.name, member.name, records.count()]).toEqual([kind.name, member.name, seen.length])
        // `any` and `all` around an empty condition match everything, which would widen the result
        // if a filter could replace the rule of who sees what instead of narrowing it.
        for (const where of [{ any: [{}] }, { all: [{}] }, ...filters, { any: filters }])
          if (records.find(where).some(({ id }) => !seen.includes(id)))
            widened.add(`${kind.name} by ${Object.keys(where)}`)
      }
    }
  })
  expect([...widened]).toEqual([])
  // Were nearly everything visible to everybody, the check above would pass without proving much.
  expect(hidden).toBeGreaterThan(1000)
})

test("nothing of a company answers to another one's owner, whatever of it they name", async () => {
  const stranger = foundAnother()
  // SQLite counts the rows changed over this connection since it was opened, so an equal number
  // before and after means that the stranger's calls wrote nothing here.
  const written = () => company.db.get('SELECT total_changes() AS count')
  const before = written()
  const telling = new Set<string>()
  for (const module of modules)
    for (const [fn, { kind, takes }] of Object.entries(module.methods)) {
      if (kind === 'outer' || !takes.length) continue
      // each once: what a stranger saves under a name isn't theirs to save again
      const kinds = new Set([People, Files, ...(module.kinds ?? [])])
      // People and files are added for all modules, and the set drops them where a module lists
      // them itself.
      const theirs = [...kinds].flatMap(({ table }) => idsIn(table).slice(0, 1))
      for (const id of theirs.filter(({ length }) => length === NO_RECORD.length)) {
        // With the id as the only text, it lands wherever a shape takes a free string and wherever
        // a person or sentence is expected.
        const args = takes.map((argument: Argument<unknown>) => madeUp(argument, [id], [id]))
        const ofTheirs = await answerTo(stranger, fn, args)
        // `randomText()` runs once for the whole replacement, so an id that occurs twice is
        // replaced by the same text in both places and the arguments keep their form.
        const ofNone = await answerTo(
          stranger,
          fn,
          JSON.parse(JSON.stringify(args).replaceAll(id, randomText())),
        )
        // Two refusals that differ would tell that the id exists. The pattern after it also
        // catches answers that succeed but carry the company's name or mail domain.
        const isToldApart = !ofTheirs.ok && !ofNone.ok && ofTheirs.error !== ofNone.error
        if (isToldApart || /Padma Garments|padma\.example/.test(JSON.stringify(ofTheirs))) telling.add(fn)
      }
    }
  expect([...telling]).toEqual([])
  expect(written()).toEqual(before)
})

test("no token, file or person of one company opens through another's", async () => {
  const stranger = foundAnother()
  const {
    t: theirs,
    file,
    ayesha,
  } = outside().enter(company.number, call => ({
    t: signIn('ayesha'),
    file: call.records(Files).first({}) as Rec<StoredFile>,
    ayesha: call.modules.members.byEmail(call, 'ayesha@padma.example')?.id ?? '',
  }))
  // Swaps what stands before the first dot of a token for that of another: `a.xyz` made like
  // `b.uvw` becomes `b.xyz`, one company's number with the other's secret.
  const numbered = (token: string, like: string) => token.replace(/^\w+/, like.split('.')[0] ?? '')
  for (const t of [numbered(stranger, theirs), numbered(theirs, stranger)])
    expect(await answerTo(t, 'people.dir', [])).toMatchObject({ code: 'auth' })
  expect(await answerTo(stranger, 'people.dir', [], { as: ayesha })).toMatchObject({ code: 'viewas' })
  expect(await answerTo(stranger, 'auth.switch', [String(company.number)])).toMatchObject({
    code: 'forbidden',
  })

  // The stranger's company signs a link to a file that isn't its own.
  const signed = linkTo({ company: office.companies.ofToken(stranger) as Company, now }, file).url
  const open = (link: string) => followFileLink(office, { link, now: now.getTime() })
  // The proper link has to open first, or the two refusals below could come from a file that can't
  // be opened at all. The last one puts this company's number, in base 36, into the link that the
  // stranger's company signed.
  expect(open(linkTo({ company, now }, file).url)).toBeDefined()
  expect(open(signed)).toBeUndefined()
  expect(open(signed.replace(/\/f\/\w+/, `/f/${company.number.toString(36)}`))).toBeUndefined()
})

test('a private link opens only what it was made for, and no longer than it said', async () => {
  const linked = modules.flatMap(({ methods }) =>
    Object.entries(methods).flatMap(([fn, method]) =>
      method.kind !== 'outer' && linkOf(method)
        ? [{ fn, takes: method.takes, opens: linkOf(method) as string }]
        : [],
    ),
  )
  const byKey = [
    ...linked,
    { fn: 'auth.key', takes: [], opens: 'sign-in' },
    { fn: 'auth.welcome', takes: [], opens: 'welcome' },
  ]
  const purposes = [...new Set(byKey.map(({ opens }) => opens))]
  // With few purposes there would be hardly a wrong key to try.
  expect(purposes.length).toBeGreaterThan(4)
  const [person = ''] = idsIn(People.table)
  const keyFor = (purpose: string, hours: number) =>
    outside().enter(company.number, call => makePrivateKey(call, purpose, person, { data: 'x', hours }))
  const opened = new Set<string>()
  for (const { fn, takes, opens } of byKey) {
    const rest = takes.slice(1).map((argument: Argument<unknown>) => madeUp(argument, WORDS))
    // The answer to a guessed key is the measure: a key that has run out or was made for something
    // else must get exactly the same.
    const guessed = await answerTo('', fn, [companyToken(company.number), ...rest])
    for (const purpose of purposes) {
      // The key for the right purpose lasts 0 hours and so has run out already, while those for
      // other purposes still have an hour. Neither kind may open anything.
      const key = keyFor(purpose, purpose === opens ? 0 : 1)
      const answer = await answerTo('', fn, [key, ...rest])
      if (JSON.stringify(answer) !== JSON.stringify(guessed)) opened.add(`${fn} with ${purpose}`)
    }
  }
  expect([...opened]).toEqual([])
})

/** Fields of a profile that colleagues don't see. */
const PRIVATE =
  'presentAddress permanentAddress noticePeriod workingHours territory equipment accounts languages education lastEmployer legalName father mother spouse passport'

test('no read tells a colleague what only others may see of somebody', async () => {
  const secret = 'Known to few'
  const [sumi] = company.db.all<{ id: string }>(`SELECT id FROM ${People.table} WHERE name LIKE 'Sumi %'`)
  const changes = {
    ...Object.fromEntries(PRIVATE.split(' ').map(key => [key, secret])),
    emergencyContacts: [{ name: secret, relation: '', phone: '01712345678' }],
  }
  // If this were refused, the secret would be stored nowhere and the search for it would pass for
  // the wrong reason.
  expect(await refusal(signIn('ayesha'), 'people.update', [sumi?.id, changes])).toBeUndefined()

  const toldTo = async (who: string) => {
    const token = signIn(who)
    const telling = new Set<string>()
    const reads = modules
      .flatMap(({ methods }) => Object.entries(methods))
      .filter(([, { kind }]) => kind === 'read')
    for (const [fn, { takes }] of reads)
      for (let time = 0; time < 12; time++) {
        const args = takes.map((argument: Argument<unknown>) => madeUp(argument, WORDS))
        // Even rounds put Sumi's id first, so 6 of the 12 ask about her; the odd ones leave the
        // first argument to chance.
        const answer = await answerTo(token, fn, time % 2 ? args : [sumi?.id, ...args.slice(1)])
        if (JSON.stringify(answer).includes(secret)) telling.add(fn)
      }
    return [...telling]
  }
  expect(await toldTo('rafi')).toEqual([])
  // Farhana may see it, and finding it in her answers shows that the search would notice it in
  // Rafi's.
  expect(await toldTo('farhana')).toContain('people.get')
})

/** What people typed into a record. */
const SAID = /"(?:title|name|t|text|body|note|reason|details?|summary)":"[^"\\]{4,}/g

test('no read tells whoever has just begun of a record that they don’t see', async () => {
  const rafi = signIn('rafi')
  const hidden = outside().enter(company.number, call => {
    const theirs = call.inNameOf(call.modules.members.byEmail(call, 'rafi@padma.example') as Member)
    return (
      modules
        .flatMap(({ kinds = [] }) => kinds.filter(isSeenKind))
        // whom it is for reads it, and only those who post see all of them
        .filter(({ name }) => name !== 'notice')
        .flatMap(kind => {
          const isSeen = theirs.sees(kind)
          const others = call
            .records(kind)
            .find({})
            .filter(one => !isSeen(one))
          // The stored text is kept as it is, since the marks written below have to be taken out
          // again.
          return others.map(({ id }) => ({ id, kind, doc: docOf(kind.table, id) }))
        })
    )
  })
  // Writes straight to the tables, past the kinds and their checks, and in one transaction so that
  // the marks go in or out together.
  const write = (docNow: (one: (typeof hidden)[number]) => string) =>
    company.db.transaction(() => {
      for (const one of hidden)
        company.db.run(`UPDATE ${one.kind.table} SET doc = ? WHERE id = ?`, docNow(one), one.id)
    })
  // The mark goes inside the quotes and leaves valid JSON: `"title":"Rent"` in a kind called `x`
  // becomes `"title":"Rent⟦x⟧"`. Texts under four characters stay unmarked, as does one that has a
  // quote or backslash within its first four.
  write(({ doc, kind }) => doc.replaceAll(SAID, `$&⟦${kind.name}⟧`))
  const telling = new Set<string>()
  for (const module of modules)
    for (const [fn, { kind, takes }] of Object.entries(module.methods))
      for (let time = 0; kind === 'read' && time < 12; time++) {
        const texts = [...WORDS, ...idsOf(module)]
        const args = takes.map((argument: Argument<unknown>) => madeUp(argument, texts))
        const answer = JSON.stringify(await answerTo(rafi, fn, args))
        for (const [, told] of answer.matchAll(/⟦(\w+)⟧/g)) telling.add(`${fn} tells of a ${told}`)
      }
  // Put back before the checks, because a failed `expect` ends the test and would leave the marks
  // to the one after it.
  write(({ doc }) => doc)
  expect(hidden.length).toBeGreaterThan(500)
  expect([...telling]).toEqual([])
})

const docOf = (table: string, id: string) =>
  company.db.get<{ doc: string }>(`SELECT doc FROM ${table} WHERE id = ?`, id)?.doc ?? ''

test('no method fails on junk, nor on what earlier junk left behind', async () => {
  const owner = signIn('ayesha')
  const faults = []
  for (let time = 0; time < 12; time++)
    for (const module of modules) {
      // Read anew in each round, so that records saved by earlier junk can be named as well.
      const texts = [...WORDS, ...idsOf(module)]
      for (const [fn, { takes }] of Object.entries(module.methods)) {
        // One session serves all twelve rounds, so the call that would end it is left out.
        if (fn === 'auth.out') continue
        const args = takes.map((argument: Argument<unknown>) => madeUp(argument, texts))
        // Other refusals are proper answers to junk; only one that blames our side counts as a
        // fault.
        if ((await refusal(owner, fn, args))?.includes('on our side'))
          faults.push(`${fn} ${JSON.stringify(args).slice(0, 300)}`)
      }
    }
  expect(faults).toEqual([])
})

/**
 * Success gives undefined, so a caller can tell it from any refusal text.
 */
async function refusal(t: string, fn: string, args: unknown[]) {
  const answer = await answerTo(t, fn, args)
  return answer.ok ? undefined : answer.error
}

async function answerTo(t: string, fn: string, args: unknown[], more: Partial<RpcEnvelope> = {}) {
  // Through JSON and back, as arguments would arrive from a browser: undefined becomes null in a
  // list and disappears from an object.
  const envelope = { t, fn, args: JSON.parse(JSON.stringify(args)), ...more }
  const { answer } = await receive(office, { envelope, sender: { ip: '', device: '' }, now: now.getTime() })
  return answer
}

const outside = () => new OuterCall(office, now, { ip: '', device: '' }, '')

function signIn(name: string) {
  return outside().enter(company.number, call =>
    openSession(call, call.modules.members.byEmail(call, `${name}@padma.example`)?.id ?? '', 'test'),
  )
}

/** Answers the session of its owner. */
const foundAnother = () =>
  foundCompany(
    outside(),
    { company: { name: 'Nodi Foods' }, founder: { name: 'Kamal Hossain', email: 'kamal@nodi.example' } },
    (call, owner) => openSession(call, owner, 'test'),
  )

/**
 * Five at most per table keeps the rounds short, and the order by id gives the same ones while the
 * table is unchanged.
 */
const idsIn = (table: string) =>
  company.db.all<{ id: string }>(`SELECT id FROM ${table} ORDER BY id LIMIT 5`).map(({ id }) => id)
const idsOf = ({ kinds = [] }: Module) => kinds.flatMap(({ table }) => idsIn(table))

/**
 * `texts` fills the strings within a shape, while `bare` serves arguments without one. Its default
 * is worked out at each call, so it names people who are there by then.
 */
function madeUp(
  { shape }: Argument<unknown>,
  texts: string[],
  bare = [...idsIn(People.table), ...WORDS, ...JUNK],
) {
  // Without a shape it is a person, or a sentence.
  if (!shape) return pick(bare)
  // `input` describes what a caller sends, before any transforming. What JSON Schema can't express
  // becomes an empty shape instead of an error, and `filled` answers that with junk.
  return filled(z.toJSONSchema(shape, { unrepresentable: 'any', io: 'input' }), texts)
}

/** Mostly what the shape allows, as the rest gets no further than the door. */
function filled(shape: z.core.JSONSchema._JSONSchema, texts: string[]): unknown {
  // The chance of 3 in 100 applies at each level, so it adds up: an object with ten plain fields
  // holds junk somewhere in about 28 of 100 cases, as 0.97 to the 11th is 0.72.
  if (typeof shape === 'boolean' || random() < 0.03) return pick(JUNK)
  const { type, anyOf, items, properties = {}, minimum = 0, maximum = 1e9 } = shape
  // Constants and choices go before the types, since an enum of strings has the type `string` too
  // and would otherwise get some other text.
  if (shape.const !== undefined) return shape.const
  if (shape.enum) return pick(shape.enum)
  if (anyOf) return filled(pick(anyOf), texts)
  if (type === 'string') return pick(shape.format === 'date' ? DAYS : texts)
  // Both ends and one step above the lower, capped by the upper: without limits 0, 1e9 and 1, and
  // for 1 to 1 just 1.
  if (type === 'integer' || type === 'number') return pick([minimum, maximum, Math.min(maximum, minimum + 1)])
  if (type === 'boolean') return random() < 0.5
  // Cutting 0, 1 or 2 from a list of two leaves two, one or no items.
  if (type === 'array')
    return [items, items].slice(pick([0, 1, 2])).map(item => filled(item as typeof shape, texts))
  // Optional fields are filled as well, so leaving one out isn't tried here.
  if (type === 'object')
    return Object.fromEntries(Object.entries(properties).map(([name, inner]) => [name, filled(inner, texts)]))
  return pick(JUNK)
}

/**
 * The list has to hold something, or the answer is undefined despite its type.
 */
const pick = <T>(list: T[]) => list[Math.floor(random() * list.length)] as T

/** The same at every run. */
let seed = 1
/**
 * The seed stays between 1 and 2147483646, as the modulus is prime and a start of 1 never leads to
 * 0. The product stays far below 2^53 and so is exact, and the result lies strictly between 0 and
 * 1, which keeps `pick` within its list. The first draw is 16807 / 2147483647, about 0.000008.
 */
function random() {
  seed = (seed * 16_807) % 2_147_483_647
  return seed / 2_147_483_647
}
