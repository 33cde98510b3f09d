import { once } from 'node:events'
import { cpSync, existsSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { CompanyState } from '../model/company/details'
import type { AnswerOf, ArgsOf, MethodName, RpcEnvelope } from '../model/rpc'
import { workOf } from './assistant'
import { dataOf, type Prepared } from './kernel/answer-in-parts'
import { backUp, restore } from './kernel/backup'
import type { Ask, ChangeCall } from './kernel/call'
import type { Member } from './kernel/caller'
import { changeCompanyState } from './kernel/change-company-state'
import type { Company } from './kernel/company'
import { writeCounts } from './kernel/counts'
import { type Crew, crewOfOne } from './kernel/crew'
import { runDueJobs } from './kernel/jobs'
import { jsonBytes } from './kernel/json-bytes'
import type { Module } from './kernel/module'
import { closeOffice, type Office, openOffice } from './kernel/office'
import { OuterCall } from './kernel/outer-call'
import { pack, unpack } from './kernel/packed'
import { rebuildAccounts } from './kernel/rebuild-accounts'
import { type Received, receive } from './kernel/receive'
import { mayCall } from './kernel/rights'
import { createService } from './kernel/server'
import { openSession } from './kernel/sessions'
import { readSettings, type Settings } from './kernel/settings'
import type { Found, Proposal } from './kernel/skill'
import type { Database } from './kernel/store/database'
import { modules } from './modules'
import { addPerson, People, whoMay } from './people'
import { foundCompany } from './shell'

export { answeredBy, runVexo } from './assistant/testing'
export { type WayIn, wayInto } from './shell/testing'

export type TestCompany = ReturnType<typeof openTestCompany>

/** A company of its own in a folder that goes with the test, with an owner, Ayesha, and a clock the test sets. */
export function openTestCompany({
  now = '2026-12-01T04:00:00Z',
  more = [] as Module[],
  settings = {} as Record<string, string>,
} = {}) {
  const data = mkdtempSync(join(tmpdir(), 'vkx-'))
  const isNew = more.length > 0 || Object.keys(settings).length > 0
  if (!isNew) cpSync(foundedOn(now), data, { recursive: true })
  const office = openOffice(readSettings({ ...settings, VKX_DATA: data }), [...modules, ...more])
  const clock = { now: new Date(now) }
  const number = isNew ? foundMeghna(office, clock.now) : 1

  const company = {
    number,
    office,
    clock,
    /** Does something inside the company that no method offers, as the clock. */
    inside: <T>(work: (call: ChangeCall) => T) =>
      new OuterCall(office, clock.now, SENDER, '').enter(number, work),
    /** As those who run VexoKX let it work or not. */
    become: (state: CompanyState) => company.inside(call => changeCompanyState(call, state)),
    add: (person: Omit<Parameters<typeof addPerson>[1], 'email'> & { email?: string }) =>
      company.inside(call =>
        addPerson(call, { email: `${person.name.split(' ')[0]?.toLowerCase()}@meghna.test`, ...person }),
      ),
    /** Signs somebody in, by e-mail or first name in lower case. */
    as(who: string, envelope: Partial<RpcEnvelope> = {}) {
      const email = who.includes('@') ? who : `${who}@meghna.test`
      const t = company.inside(call => {
        const person = call.records(People).first({ email })
        if (!person) throw new Error(`Nobody has the address ${email}`)
        return openSession(call, person.id, 'test')
      })
      return company.with({ t, ...envelope })
    },
    /** Calls as whoever holds the token; a refusal rejects with its code and sentence. */
    with: (envelope: Partial<RpcEnvelope>, ip = SENDER.ip) => ({
      t: envelope.t ?? '',
      async rpc<Name extends MethodName>(fn: Name, ...args: ArgsOf<Name>): Promise<AnswerOf<Name>> {
        const received: Received = {
          envelope: { t: '', fn, args: structuredClone(args), ...envelope },
          sender: { ...SENDER, ip },
          now: clock.now.getTime(),
        }
        const answerOf = async (more: Partial<Received>) => {
          const { answer, counted } = await receive(office, { ...received, ...more })
          if (counted)
            writeCounts(office, { company: number, counts: [{ ...counted, times: 1 }], now: received.now })
          return dataOf<never>(jsonBytes(answer))
        }
        // what a change prepares goes from process to process, as plain data
        const save = (sent: Prepared) => {
          const prepared = unpack<Prepared>(pack(sent))
          return answerOf({ envelope: prepared.rest, prepared })
        }
        const ask: Ask = (fn, ...args) => company.with({ ...envelope, idem: undefined }, ip).rpc(fn, ...args)
        return (await answerOf({ save, ask })) as AnswerOf<Name>
      },
    }),
    /** Moves the clock and does what became due. */
    async pass(time: { seconds?: number; minutes?: number; hours?: number; days?: number }) {
      const { seconds = 0, minutes = 0, hours = 0, days = 0 } = time
      clock.now = new Date(clock.now.getTime() + (((days * 24 + hours) * 60 + minutes) * 60 + seconds) * 1000)
      return runDueJobs(office, { company: number, now: clock.now.getTime() })
    },
    /** Makes a copy of all that is kept, and answers what brings it back. */
    async copy() {
      const copy = await backUp(office, join(data, 'copy'))
      return () => {
        closeOffice(office)
        restore(office.settings, copy, clock.now)
        Object.assign(office, openOffice(office.settings, office.modules.list))
        rebuildAccounts(office, clock.now)
      }
    },
    /** All mails to an address as their reader gets them, the newest last. */
    mailsTo(to: string) {
      const outbox = join(data, 'outbox')
      return (existsSync(outbox) ? readdirSync(outbox) : [])
        .sort()
        .map(file => readFileSync(join(outbox, file), 'latin1'))
        .filter(mail => mail.includes(`\nTo: ${to}`))
        .map(quotedText)
    },
    lastMail: (to: string) => company.mailsTo(to).at(-1) ?? '',
    close() {
      const slow = slowQueries(company.inside(call => call.company))
      closeOffice(office)
      rmSync(data, { recursive: true })
      if (slow.length)
        throw new Error(`Name an index for these in their kind's \`indexes\`:\n${slow.join('\n')}`)
    },
  }
  return company
}

const founded = new Map<string, string>()
process.on('exit', () => {
  for (const folder of founded.values()) rmSync(folder, { recursive: true, force: true })
})

/** A company's first second takes longer than most tests: those that begin on the same day begin with copies of one. */
function foundedOn(now: string) {
  const known = founded.get(now)
  if (known) return known
  const data = mkdtempSync(join(tmpdir(), 'vkx-founded-'))
  const office = openOffice(readSettings({ VKX_DATA: data }), modules)
  foundMeghna(office, new Date(now))
  closeOffice(office)
  founded.set(now, data)
  return data
}

const foundMeghna = (office: Office, now: Date) =>
  foundCompany(
    new OuterCall(office, now, SENDER, ''),
    {
      company: { name: 'Meghna Trading' },
      founder: { name: 'Ayesha Rahman', email: 'ayesha@meghna.test', jobTitle: 'Founder' },
    },
    call => call.company.number,
  )

/** A company with somebody in each role: Rafi reports to Tanvir, who reports to Nila. */
export function openStaffedCompany(more: Module[] = []) {
  const company = openTestCompany({ more })
  const owner = company.inside(call => call.modules.members.byEmail(call, 'ayesha@meghna.test')?.id ?? '')
  const farhana = company.add({ name: 'Farhana Akter', role: 'admin' }).id
  const nila = company.add({ name: 'Nila Das', role: 'manager' }).id
  const tanvir = company.add({ name: 'Tanvir Ahmed', role: 'manager', managerId: nila }).id
  const rafi = company.add({ name: 'Rafi Islam', role: 'member', managerId: tanvir }).id
  const lipi = company.add({ name: 'Lipi Akter', role: 'member' }).id
  company.add({ name: 'Adnan Siddiqui', role: 'guest' })
  return Object.assign(company, { ids: { ayesha: owner, farhana, nila, tanvir, rafi, lipi } })
}

/**
 * Opens a company's doors to all who come over HTTP, such as outside tools, AI apps and visitors of its pages. What is to be
 * done later waits for `pass`, as in every test.
 */
export async function openDoors({ office, clock }: TestCompany, more: Partial<Settings> = {}) {
  const port = await freePort()
  const origin = `http://localhost:${port}`
  Object.assign(office.settings, { origin, ...more })
  const { modules, settings } = office
  const crew = crewOfOne(office)
  const ask = (async (name, ...rest) =>
    name === 'runShortJobs' ? { news: [], long: [], next: null } : crew.ask(name, ...rest)) as Crew['ask']
  const now = () => clock.now.getTime()
  const service = createService({ crew: { ...crew, ask }, modules, client: '', settings, now })
  await once(service.server.listen(port), 'listening')
  return { origin, close: service.close }
}

async function freePort() {
  const probe = createServer().listen(0)
  await once(probe, 'listening')
  const { port } = probe.address() as AddressInfo
  probe.close()
  await once(probe, 'close')
  return port
}

/** What the assistant finds or proposes for somebody, and `yes` to do it; nothing where they may not have the skill. */
export async function trySkill(
  company: TestCompany,
  who: string,
  name: string,
  values: Record<string, unknown> = {},
) {
  const { rpc } = company.as(who)
  const [me, skill] = company.inside(call => {
    const me = call.modules.members.byEmail(call, `${who}@meghna.test`) as Member
    return [me, call.modules.skills.find(one => one.name === name && mayCall(call, me, one.by))]
  })
  if (!skill) return undefined
  const page = { page: 'home', label: 'Home', params: {} }
  const { work, links } = workOf({
    ask: rpc,
    me,
    now: company.clock.now,
    page,
    addressOf: link => `https://vexokx.test/?go=${link.replace('?', '&')}`,
    whoMay: (method, least) => company.inside(call => whoMay(call, method, least)),
  })
  const outcome: Partial<Found & Proposal> = await skill.run(work, values)
  return {
    ...outcome,
    links,
    async yes() {
      for (const { fn, args } of outcome.acts ?? []) await rpc(fn, ...(args as never))
    },
  }
}

export type StaffedCompany = ReturnType<typeof openStaffedCompany>

/** How a call ends: its answer, or the code of its refusal. */
export const outcome = <T>(call: Promise<T>) => call.catch(error => error.code as string)

/** SQLite plans alike for ten records and for a million, as it has no figures about them. */
const slowQueries = ({ db }: Company) =>
  db
    .plans()
    .filter(
      ({ sql, steps }) => sql.includes('WHERE') && (readsAll(sql, steps) || readsOneState(db, sql, steps)),
    )
    .map(({ sql, steps }) => `${sql}\n  ${steps.join('\n  ')}`)

/** A page may walk an index, as it stops when it is full. */
function readsAll(sql: string, steps: string[]) {
  const scan = isPage(sql) ? /^SCAN rec_\w+$/ : /^SCAN rec_/
  return steps.some(step => scan.test(step))
}

/**
 * Whether it reads all that are approved, say, where it was asked for those of one person. From some day on that's only
 * what is new.
 */
function readsOneState(db: Database, sql: string, steps: string[]) {
  const [, table = '', found = ''] =
    steps.map(step => /^SEARCH (rec_\w+) USING .*\((.+)\)$/.exec(step)).find(Boolean) ?? []
  if (!found || found.includes('>?') || isPage(sql) || sql.includes(' OR ')) return false
  const used = Array.from(found.matchAll(/(\S+)=\?/g), ([, column = '']) => column)
  const asked = Array.from(sql.matchAll(/ "(\S+)" (?:= \?|IN \()/g), ([, column = '']) => column)
  const isState = (column: string) => STATE.test(someValue(db, table, column))
  const tells = (column: string) => !used.includes(column) && someValue(db, table, column) && !isState(column)
  return used.length > 0 && used.every(isState) && asked.some(tells)
}

const isPage = (sql: string) => sql.includes(' AS place')

/** yes, no, or a word of ours: ids are longer, names and days look different */
const STATE = /^([01]|[a-z_]{2,14})$/

const someValue = (db: Database, table: string, column: string) =>
  String(db.get<{ value: unknown }>(`SELECT MAX("${column}") AS value FROM ${table}`)?.value ?? '')

/** Mails break long lines, and write letters beyond ASCII as numbers. */
function quotedText(mail: string) {
  const bytes = mail
    .replaceAll('=\r\n', '')
    .replaceAll(/=([0-9A-F]{2})/g, (_all, hex) => String.fromCharCode(Number.parseInt(hex, 16)))
  return Buffer.from(bytes, 'latin1').toString()
}

const SENDER = { ip: '127.0.0.1', device: 'test' }

/** The same ones each time, each below what is asked. */
export function randomNumbers(seed: number) {
  let last = seed
  return (below: number) => {
    last = (last * 48_271) % 2_147_483_647
    return last % below
  }
}
