import { readdirSync, readFileSync } from 'node:fs'
import { setTimeout as pause } from 'node:timers/promises'
import Sqlite from 'better-sqlite3'
import { openSample, openService } from '../sample-service.mjs'
import { buildService } from '../service-bundle.mjs'
import { call, howLong, OWNER, show, times } from './calls.mjs'
import { oneOf, random } from './years/filler.mjs'

const COMPANIES = 10_000
/** Of each company, who asks the assistant, on each day of the last months. */
const ASKERS = 3
const DAYS_ASKED = 100
/** In the last month, in each company. */
const FAULTS = 15
const DAY = 86_400_000
const BUILT = 'dist/bench-operator-service'

/**
 * Starts the service with ten thousand companies more, of which nothing is there but what `accounts.db` knows: a list that
 * opened one would not find it.
 */
export async function openManyCompanies(port, data) {
  process.env.OPERATOR_EMAILS = OWNER
  await buildService({ outdir: BUILT })
  const sample = await openSample(port, data, BUILT)
  // what is known of the sample company, from which the others are made, is noted after a minute
  while (!knownOf(data)) await pause(1000)
  await sample.close()
  const db = new Sqlite(`${data}/accounts.db`)
  db.pragma('synchronous = OFF')
  db.transaction(() => fillAccounts(db, knownOf(data)))()
  db.close()
  return { ...(await openService(port, data, BUILT)), data }
}

function knownOf(data) {
  const db = new Sqlite(`${data}/accounts.db`)
  const found = db.prepare('SELECT row FROM outline').get()
  db.close()
  return found && JSON.parse(found.row)
}

function fillAccounts(db, known) {
  const into = (table, columns) =>
    db.prepare(`INSERT INTO ${table} VALUES (${Array.from({ length: columns }, () => '?')})`)
  const company = db.prepare('INSERT INTO company (number) VALUES (?)')
  const [outline, person, used] = [into('outline', 2), into('vexo_person', 4), into('vexo_sum', 10)]
  const [question, fault] = [into('vexo_question', 8), into('client_error', 14)]
  const asked = db.prepare(
    `INSERT INTO deletion_request (id, company, person, name, email, role, reason, requested_at, due)
     VALUES (?, ?, '', 'Karim Uddin', 'karim@bench.example', 'member', '', ?, ?)`,
  )
  const now = Date.now()
  const momentAt = days => new Date(now - days * DAY).toISOString()
  const days = Array.from({ length: DAYS_ASKED }, (_, ago) => momentAt(ago).slice(0, 10))
  for (let number = 2; number <= COMPANIES; number++) {
    company.run(number)
    const created = momentAt(((COMPANIES - number) / COMPANIES) * 1000)
    const [one, two] = [`Company ${number}`, `owner${number}@bench.example`]
    const owners = [{ name: `Owner ${number}`, email: two }]
    const more = { state: random(50) ? 'active' : oneOf(['pending', 'suspended', 'closed']), operators: [] }
    const people = 1 + random(60)
    const devices = { ...known.devices, reached: random(people), android: random(people) }
    const size = oneOf(['', '1-10', '11-50', '51-200', '200+'])
    const seen = { lastSeen: momentAt(random(60)), activated: random(3) > 0, verified: true }
    outline.run(
      number,
      JSON.stringify({ ...known, ...more, ...seen, name: one, owners, people, devices, size, created }),
    )
    if (!random(5)) asked.run(`bench${number}`, number, momentAt(random(30)), days[0])
    for (let place = 0; place < FAULTS; place++)
      fault.run(...faultOf(number, momentAt(random(30)), `p${place}`))
    for (let place = 0; place < ASKERS; place++) {
      person.run(number, `p${place}`, `Person ${place}`, 'member')
      const months = new Map()
      for (const day of days) {
        const usd = random(100) / 1000
        months.set(day.slice(0, 7), (months.get(day.slice(0, 7)) ?? 0) + usd)
        used.run(day, number, `p${place}`, usd, 3, 5, 9000, 900, 0, 0)
      }
      for (const [month, usd] of months)
        used.run(month, number, `p${place}`, usd, 90, 150, 270_000, 27_000, 0, 0)
      for (let ago = 0; ago < 14; ago++)
        question.run(`${number}.${place}.${ago}`, number, `p${place}`, momentAt(ago), 'chat', 0.01, 2, 900)
    }
  }
  db.exec(`INSERT OR REPLACE INTO vexo_total
    SELECT period, SUM(usd), SUM(questions), SUM(errors) FROM vexo_sum GROUP BY period`)
}

const faultOf = (company, at, person) => [
  // most companies have met the same ones
  ...[random(10) ? `fault${random(300)}` : `fault of ${company}`, at.slice(0, 10), company, person],
  ...[
    'crash',
    'TypeError: no such thing',
    'at somewhere.js:1:1\n'.repeat(80),
    'home',
    'b1',
    'web',
    'Browser',
    at,
    at,
    1,
  ],
]

/** Each tab as it loads. */
export async function measureOperator(service) {
  const t = await signInWithCode(service)
  const ask = (fn, ...args) => call(t, fn, args)
  const day = ago => new Date(Date.now() + 6 * 3_600_000 - ago * DAY).toISOString().slice(0, 10)
  const span = ago => ({ from: day(ago), to: day(0) })
  const month = { from: `${day(0).slice(0, 8)}01`, to: day(0) }
  const tabs = {
    'the overview and Companies': () => ask('ops.overview'),
    'Sign-ups, of a week': () => ask('ops.signups', span(6)),
    'Sign-ups, of a year': () => ask('ops.signups', span(364)),
    Deletions: () => ask('ops.deletions'),
    'Vexo, this month': () => ask('vexo.ops', { ...month, company: '' }),
    'Vexo, the last 30 days': () => ask('vexo.ops', { ...span(29), company: '' }),
    'Vexo, all time': () => ask('vexo.ops', { from: '2020-01-01', to: day(0), company: '' }),
    'Vexo, of one company': () => ask('vexo.ops', { ...span(29), company: '77' }),
    'App errors': () => ask('ops.clientErrors'),
    Push: () => ask('ops.push'),
    'App versions': () => ask('ops.appgate.get'),
  }
  for (const [tab, load] of Object.entries(tabs)) {
    // each process of the crew takes longer for its first
    await times(load, 20)
    show(`${tab} with ${COMPANIES} companies`, await howLong(200, load, { times: 40 }))
  }
  show('memory of the main process and the largest of its crew', memoryOf(service.pid))
}

/** A link opens no console: operators prove their address with the code that was mailed to it. */
async function signInWithCode({ data }) {
  const { asked } = await call('', 'auth.continue', [OWNER])
  const outbox = `${data}/outbox`
  const codes = () =>
    readdirSync(outbox)
      .sort()
      .flatMap(name => /Subject: (\d{6})/.exec(readFileSync(`${outbox}/${name}`, 'latin1'))?.[1] ?? [])
  return (await call('', 'auth.verify', [OWNER, codes().at(-1), '', asked])).token
}

function memoryOf(main) {
  const crew = readFileSync(`/proc/${main}/task/${main}/children`, 'utf8').split(' ').filter(Boolean)
  const megabytes = [main, ...crew].map(pid =>
    Math.round(Number(/VmRSS:\s+(\d+)/.exec(readFileSync(`/proc/${pid}/status`, 'utf8'))?.[1]) / 1024),
  )
  return `${megabytes[0]} MB, ${Math.max(...megabytes.slice(1))} MB`
}
