// Measures what people feel: calls a second, a change reaching 500 open clients, a large directory, the first page, what
// the worst of one company and of several does to others (only that: `npm run bench worst`); a company as large as they get
// (`npm run bench large`); ten years of one (`npm run bench years`, or one of its parts: books, papers or salaries); 50,000
// applications (`npm run bench hiring`); 100,000 leads with a million calls (`npm run bench leads`); ten years of
// courses, joiners and commission (`npm run bench learning`); and the operator's console with 10,000 companies
// (`npm run bench operator`).
import { spawn } from 'node:child_process'
import { createHash } from 'node:crypto'
import { chromium } from '@playwright/test'
import Sqlite from 'better-sqlite3'
import { todayBd } from '../model/dates'
import { call, howLong, OWNER, port, post, show, times, token, within } from './bench/calls.mjs'
import { measureHiring, openLargeHiring } from './bench/hiring.mjs'
import { openLargeCompany } from './bench/large-company.mjs'
import { measureLeads, openLargeSales } from './bench/leads.mjs'
import { measureLearning, openLargeLearning } from './bench/learning.mjs'
import { measureTenYears } from './bench/measure-years.mjs'
import { measureOperator, openManyCompanies } from './bench/operator.mjs'
import { openTenYears } from './bench/years/open.mjs'
import { findChromium } from './find-chromium.mjs'
import { openSample } from './sample-service.mjs'

const data = 'dist/bench'
/** Nobody has more than twenty streams open. */
const READERS =
  'ayesha kamal farhana shafiqul tahmina tanvir nusrat rubel shirin jahanara moriom sumi hasina rokeya babul shahin delwar mizanur sabina arif lipi monir imran nadia rakib'.split(
    ' ',
  )

/**
 * Without a name every measurement runs, one after the other, as they share a port and would slow
 * each other down. `part` matters only to the ten years.
 */
const [, , only, part] = process.argv
if (!only || only === 'worst') await measureSample()
if (!only || only === 'large') await measureLargeCompany()
if (!only || only === 'hiring') await measureOn(openLargeHiring, 'dist/bench-hiring', measureHiring)
if (!only || only === 'leads') await measureOn(openLargeSales, 'dist/bench-leads', measureLeads)
if (!only || only === 'learning') await measureOn(openLargeLearning, 'dist/bench-learning', measureLearning)
if (!only || only === 'operator') await measureOn(openManyCompanies, 'dist/bench-operator', measureOperator)
if (!only || only === 'years')
  await measureOn(openTenYears, 'dist/bench-years', service => measureTenYears(service, part))

/**
 * Closes the service even when a measurement throws, since the next one opens its own on the same
 * port.
 */
async function measureOn(open, data, measure) {
  const service = await open(port, data)
  try {
    await measure(service)
  } finally {
    await service.close()
  }
}

async function measureSample() {
  const sample = await openSample(port, data)
  try {
    // The `await` matters: a bare return of the promise would run `finally` and close the service
    // while the measuring still goes on.
    if (only === 'worst') return await measureOthers(sample)
    const t = await token(sample)
    show('the same SQLite work without a service', await bareRate())
    show('small reads through /api', `${await rate(() => call(t, 'versions'))} a second`)
    show(
      'small changes through /api',
      `${await rate(() => call(t, 'start.save', [{ cmdk: true }], crypto.randomUUID()))} a second`,
    )
    show('a message reaches 500 open clients', await spreadTime(sample, t))
    // Has to come before the directory is timed and before `browse`, whose search looks for one of
    // the people added here.
    await fillDirectory()
    show('a directory of 2,000 people', `${await time(() => call(t, 'people.dir'))} ms`)
    await browse(sample)
    await measureOthers(sample)
  } finally {
    await sample.close()
  }
}

/**
 * What another company feels while four people of one send the worst there is, then two of each of four new ones, which flood
 * their chats as well.
 */
async function measureOthers(service) {
  const t = await foundCompany('Other')
  const people = []
  for (const name of READERS.slice(0, 4)) people.push(await token(service, `${name}@padma.example`))
  await measureBeside(t, 'another company sends its worst', 'large', people)
  const owners = []
  for (const name of ['One', 'Two', 'Three', 'Four']) owners.push(await foundCompany(name))
  // Each owner is listed twice, which makes eight senders, two for each of the four companies.
  await measureBeside(t, 'four new companies send theirs', 'large', [...owners, ...owners])
  await measureBeside(t, 'the four flood their chats', 'small', [...owners, ...owners])
}

async function measureBeside(t, what, size, senders) {
  // The senders run in a process of their own, so that their work doesn't hold up the event loop
  // that takes the times here.
  const worst = spawn('node', ['scripts/bench/worst.mjs', port, size, ...senders], { stdio: 'inherit' })
  try {
    // Gives the senders five seconds to get going; calls timed sooner would partly run beside
    // nothing.
    await new Promise(resolve => setTimeout(resolve, 5000))
    const saves = await times(() => call(t, 'start.save', [{ cmdk: true }], crypto.randomUUID()), 300)
    const reads = await times(() => call(t, 'versions'), 300)
    // Of 300 sorted times, 99 of 100 is the 297th, so the three slowest are left out.
    for (const [kind, took] of Object.entries({ 'a save': saves, 'a small read': reads }))
      show(`${kind} while ${what}`, `99 of 100 within ${within(took, 0.99)} ms (aim: 50)`)
  } finally {
    // Also after an error, or the flood would go on into whatever is measured next.
    worst.kill()
  }
}

async function foundCompany(company) {
  // The table gets only the hash, while signing up sends the ticket itself. "One" becomes "One"
  // and 27 dots, so companies need different names to get different tickets.
  const ticket = company.padEnd(30, '.')
  const accounts = new Sqlite(`${data}/accounts.db`)
  const hash = createHash('sha256').update(ticket).digest('base64url')
  accounts
    .prepare("INSERT INTO ticket VALUES (?, ?, '9999', NULL)")
    .run(hash, `mim@${company.toLowerCase()}.example`)
  accounts.close()
  const about = { name: 'Mim Akter', title: 'Owner', company, size: '', heard: '', agreed: true }
  return (await call('', 'auth.signup.finish', [ticket, about])).token
}

/** How often something can be done in a second, by 32 callers at once. */
async function rate(work, seconds = 3) {
  // Callers look at the clock only between two calls, so one begun just before the end is still
  // finished and counted. 9,000 calls in 3 seconds give 3,000.
  const end = Date.now() + seconds * 1000
  let done = 0
  await Promise.all(
    Array.from({ length: 32 }, async () => {
      for (; Date.now() < end; done++) await work()
    }),
  )
  return Math.round(done / seconds)
}

async function time(work, times = 20) {
  // Runs once untimed, so what only the first call costs stays out of the average.
  await work()
  const began = performance.now()
  for (let count = 0; count < times; count++) await work()
  return ((performance.now() - began) / times).toFixed(1)
}

/** What the disk and SQLite alone would allow: a session looked up, a row read or written. */
function bareRate() {
  const db = new Sqlite(`${data}/bare.db`)
  db.exec(
    'PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; CREATE TABLE row (id TEXT PRIMARY KEY, doc TEXT)',
  )
  const write = db.prepare('INSERT OR REPLACE INTO row VALUES (?, ?)')
  const read = db.prepare('SELECT doc FROM row WHERE id = ?')
  // Works for one second without a pause, on the ids "0" to "99" over and over. It can be a plain
  // loop because better-sqlite3 answers synchronously.
  const count = work => {
    const end = Date.now() + 1000
    let done = 0
    for (; Date.now() < end; done++) work(String(done % 100))
    return done
  }
  // Writes go first, since the reads need the hundred rows to be there: the second `get` runs only
  // if the first found something. Each read counted is therefore two lookups.
  const writes = count(id => write.run(id, '{"some":"text"}'))
  const reads = count(id => read.get(id) && read.get(id))
  db.close()
  return `${reads} reads, ${writes} writes a second`
}

/**
 * Opens 500 streams, sends one message and tells when the last stream heard it. The people in
 * `READERS` must exist in the company measured, as each of them signs in here.
 */
async function spreadTime(service, t) {
  const readers = []
  for (const name of READERS) readers.push(await token(service, `${name}@padma.example`))
  const heard = []
  const streams = new Set()
  let ready = 0
  // The 25 readers take turns, which gives each of them 20 streams. Passing a callback makes
  // `post` leave its shared agent, so these lasting connections don't use up the sockets that the
  // calls need.
  for (let count = 0; count < 500; count++)
    post('/live/stream', { t: readers[count % readers.length] }, (text, stream) => {
      // The callback runs for every piece of a stream, and the set keeps each stream once.
      streams.add(stream)
      if (text.includes('"hello"')) ready++
      if (text.includes('"chat.message"')) heard.push(performance.now())
    }).catch(() => {})
  // The message may only go out when all 500 have had their hello, or a stream that opens late
  // would miss it.
  while (ready < 500) await new Promise(resolve => setTimeout(resolve, 20))
  const began = performance.now()
  await say(t, 'Lunch is ready')
  // Stops waiting after five seconds. The figure begins with how many heard it, so any that are
  // missing show.
  while (heard.length < 500 && performance.now() - began < 5000)
    await new Promise(resolve => setTimeout(resolve, 20))
  for (const stream of streams) stream.destroy()
  return `${heard.length} heard within ${Math.round(Math.max(...heard) - began)} ms`
}

function say(t, body) {
  // One id serves as the message's own and as the call's `idem`, and a new one is made for every
  // message.
  const clientId = crypto.randomUUID()
  const nothing = { files: [], secs: {}, dims: {}, cards: [], mentions: [], quoteId: null, parentId: null }
  const message = { channelId: 'general', body, clientId, alsoChannel: false, ...nothing }
  return call(t, 'chat.send', [message], clientId)
}

async function fillDirectory() {
  const db = new Sqlite(`${data}/companies/1/company.db`)
  const { doc } = db.prepare("SELECT doc FROM rec_person WHERE email LIKE 'jahanara%'").get()
  const add = db.prepare('INSERT INTO rec_person (id, rev, seq, doc) VALUES (?, 1, 1, ?)')
  // In one transaction the 2,000 rows are committed once; alone, each would be a commit of its
  // own.
  db.transaction(() => {
    for (let place = 0; place < 2000; place++)
      add.run(
        `bench${place}`,
        JSON.stringify({
          ...JSON.parse(doc),
          name: `Person ${place}`,
          email: `person${place}@padma.example`,
        }),
      )
  })()
  db.close()
}

/** What the store must hold out: each figure with what it's meant to be. */
async function measureLargeCompany() {
  // Started before the company is opened, so the first figure holds both making it and starting
  // the service.
  const began = Date.now()
  const large = await openLargeCompany(port, 'dist/bench-large')
  try {
    show(
      'a company of 10,000 with a million messages',
      `${Math.round((Date.now() - began) / 1000)} s to make`,
    )
    const t = await token(large)
    const ask = (fn, ...args) => call(t, fn, args)
    const year = { from: '2025-01-01', to: '2025-12-31' }
    const rooms = ['room3', 'room7', 'room700', 'room1400']
    // The first two are measured by themselves further down, and all three run as the load beside
    // the saves.
    const reads = [
      () => ask('bench.entries', 'account7'),
      () => ask('bench.totals', year),
      () => ask('bench.search', 'invoice', rooms),
    ]
    // Each read runs once before the clock starts, so the figures don't include what only a first
    // run costs.
    await Promise.all(reads.map(read => read()))
    // Eight others go through the three reads in turn, each beginning at a different one, until a
    // hundred saves are timed.
    show('a save while others read', await howLong(20, () => save(t), { meanwhile: reads }))
    await measureLongWork(t)
    show('a page of 500,000 entries', await howLong(20, reads[0]))
    show('the totals of a year in each of 200 accounts', await howLong(50, reads[1]))
    for (const typed of ['in', 'inv', 'invoice', 'invoice12 meeting23', 'সময়'])
      show(
        `a million messages searched for “${typed}”`,
        await howLong(50, () => ask('bench.search', typed, rooms)),
      )
    for (const typed of ['ka', 'kar', 'karim begum', 'person'])
      show(`10,000 people searched for “${typed}”`, await howLong(50, () => ask('search.all', typed)))
    for (const typed of ['in', 'invoice', 'সময়মতো'])
      show(`chat searched for “${typed}”`, await howLong(50, () => ask('chat.search', typed, {})))
    // The place where the owner stopped reading serves as the middle of one page and the end of
    // another; the empty `where` asks for neither. Its key, if it has one, ends up in the printed
    // name.
    const { lastRead } = (await ask('chat.boot')).channels.find(({ id }) => id === 'general')
    for (const where of [{}, { around: lastRead }, { before: lastRead }])
      show(
        `a page of 100,000 messages ${Object.keys(where)}`,
        await howLong(50, () => ask('chat.messages', 'general', where)),
      )
    show('a message reaches 500 of 10,000 people', await spreadTime(large, t))
    const today = new Date().toISOString().slice(0, 10)
    const shown = { from: today, to: today, show: 'all', group: 'team' }
    show(
      'People insights of everybody',
      await howLong(500, () => ask('insights.people', { months: 12 }), { times: 10 }),
    )
    show(
      'a day of everybody on the schedule',
      await howLong(500, () => ask('time.schedule', shown), { times: 10 }),
    )
    // Six days back and today itself make seven days: from the 4th to the 10th, say.
    const week = { ...shown, from: new Date(Date.now() - 6 * 86_400_000).toISOString().slice(0, 10) }
    show(
      'a part of a week of everybody on the schedule',
      await howLong(100, () => ask('time.schedule', { ...week, lines: { from: 5000, count: 100 } }), {
        times: 10,
      }),
    )
    show(
      'how many of everybody work in a week',
      await howLong(500, () => ask('time.schedule.coverage', week), { times: 10 }),
    )
    const everybody = { dept: '', team: '', personId: '' }
    const month = { period: 'month', at: today, from: '', to: '', ...everybody }
    show('the hours of everybody', await howLong(500, () => ask('time.hours', month), { times: 10 }))
    const byFlags = { by: 'flags', down: true }
    show(
      'a page of them',
      await howLong(200, () => ask('time.hours.people', month, byFlags, { after: '5000' }), { times: 10 }),
    )
    const part = { ...everybody, after: '5000' }
    show(
      'a page of the month sheet',
      await howLong(100, () => ask('time.attendance.month', today.slice(0, 7), part), { times: 10 }),
    )
    const pages = ['documents.boot', 'boot', 'people.dir', 'people.access', 'time.patterns.list']
    for (const page of [...pages, 'chat.boot', 'chat.people'])
      show(`${page} with 10,000 people`, await howLong(100, () => ask(page), { times: 20 }))
    await measureAssistant(t)
  } finally {
    await large.close()
  }
}

/** Answers by the built-in rules; the owner has 3,000 conversations, one of them with 500 messages. */
async function measureAssistant(t) {
  const ask = (fn, ...args) => call(t, fn, args)
  // Goes around `call` because this path isn't `/api`. The promise resolves when the response has
  // ended, so the time covers the whole answer and not just its first words.
  const talk = text => post('/vexo/run', { t, text, page: { page: 'home', label: 'Home', params: {} } })
  show('the assistant with 3,000 conversations', await howLong(20, () => ask('vexo.boot')))
  show('a conversation of 500 messages', await howLong(50, () => ask('vexo.thread', 'bench0')))
  const to = todayBd(new Date())
  // Nine years back from 1 January, plus the current year: with a `to` in 2025 it begins on
  // 2016-01-01 and touches ten calendar years.
  const years = { from: `${Number(to.slice(0, 4)) - 9}-01-01`, to, role: '', person: '' }
  show('what it cost in ten years', await howLong(500, () => ask('vexo.settings', years), { times: 10 }))
  // Four names 750 times over: 3,000 words in 18,750 characters.
  const everybody = 'Karim Rahim Nusrat Jahan '.repeat(750)
  show('a question that names everybody', await howLong(200, () => talk(everybody), { times: 10 }))

  const questions = (await ask('bench.questions')).map(({ text }) => text)
  // The counter is shared by everyone who calls `next`, so callers side by side get different
  // questions. It is declared below, which works because nothing calls `next` before then.
  const next = () => talk(questions[asked++ % questions.length])
  let asked = 0
  const once = { times: questions.length }
  // The first pass over all questions is not shown. As `times` equals their number, the second
  // pass again asks each of them exactly once.
  await howLong(0, next, once)
  show(`each of ${questions.length} questions`, await howLong(200, next, once))
  const pages = { meanwhile: [next], others: 50 }
  show('a page while fifty people ask', await howLong(100, () => ask('boot'), pages))
  show('a save while fifty people ask', await howLong(50, () => save(t), pages))
}

/** What nobody else may feel. */
async function measureLongWork(t) {
  const began = Date.now()
  // Comes back with a batch while days may still be outstanding, so the saves that follow are
  // timed beside the import.
  const { batch } = await call(t, 'time.attendance.import', [yesterdays(20_000)], crypto.randomUUID())
  const saves = await howLong(20, () => save(t))
  const state = () => call(t, 'time.attendance.import.get', [batch])
  // Asks every 200 ms until nothing is coming any more; only then is `saved` the final number and
  // the time that of the whole import.
  while ((await state()).coming) await new Promise(resolve => setTimeout(resolve, 200))
  const { saved } = await state()
  show(`${saved} days of attendance imported`, `${Math.round((Date.now() - began) / 1000)} s`)
  show('a save meanwhile', saves)

  // Both start together, and 500 saves instead of the usual hundred keep the timing going longer
  // beside the download.
  const [download, others] = await Promise.all([downloadAll(t), howLong(20, () => save(t), { times: 500 })])
  show('everything downloaded by an owner', download)
  show('a save meanwhile', others)
}

/** Two days of each of the 10,000. */
function yesterdays(count) {
  // Neighbours share a person: places 4 and 5 are both person2, 4 for yesterday and 5 for the day
  // before. So 20,000 lines cover person0 to person9999.
  return Array.from({ length: count }, (_, place) => ({
    who: `person${place >> 1}@padma.example`,
    day: new Date(Date.now() - (1 + (place % 2)) * 86_400_000).toISOString().slice(0, 10),
    ...{ in: '09:00', out: '18:00' },
  }))
}

async function downloadAll(t) {
  const began = Date.now()
  let size = 0
  // Having a callback, `post` keeps no text, so the download is only counted and never held in
  // memory as a whole.
  const count = piece => {
    size += piece.length
  }
  await post('/api', { t, fn: 'export.all', args: [], idem: crypto.randomUUID() }, count)
  return `${Math.round(size / 1e6)} MB in ${Math.round((Date.now() - began) / 1000)} s`
}

/**
 * Writes to the same account that the `bench.entries` read goes through, so saves and reads meet
 * on the same data.
 */
function save(t) {
  return call(t, 'bench.save', ['account7', 'Paid for cotton yarn'], crypto.randomUUID())
}

/** What browsing feels like: the first pages, going on to others, and the search. */
async function browse({ origin, link }) {
  const browser = await chromium.launch({ executablePath: findChromium() })
  // In Playwright each `browser.newPage` has a context of its own, so the app's first page finds
  // nothing cached from the sign-in page. The later steps share one page, because they need its
  // session.
  await showSignIn(await browser.newPage(), origin)
  const page = await browser.newPage()
  await showFirstPage(page, link(OWNER))
  await showNextPage(page)
  await showSearch(page, origin)
  await browser.close()
}

async function showSignIn(page, origin) {
  // Has to listen before `goto`, or the first responses would go uncounted.
  const loaded = countLoaded(page)
  await page.goto(origin)
  await page.waitForSelector('input[type=email]')
  // Sizes are added after their responses have come in, so half a second is left for the last of
  // them before the totals are read.
  await page.waitForTimeout(500)
  show('the sign-in page', `${kb(loaded.script)} of script, ${kb(loaded.all)} in all`)
}

async function showFirstPage(page, address) {
  const loaded = countLoaded(page)
  const began = performance.now()
  await page.goto(address)
  // asked at every frame: waiting for a selector looks only twice a second
  await page.waitForFunction(() => document.querySelector('main h1'))
  const took = Math.round(performance.now() - began)
  show('the first page of the app', `${took} ms, ${kb(loaded.script)} of script by then`)
}

/** The bytes that a page loads, as they come. */
function countLoaded(page) {
  // Handed back while still empty and added to as responses finish; callers read it at the moment
  // their figure is due.
  const loaded = { script: 0, all: 0 }
  page.on('response', async response => {
    const { responseBodySize: size } = await response
      .request()
      .sizes()
      .catch(() => ({ responseBodySize: 0 }))
    loaded.all += size
    if (response.url().endsWith('.js')) loaded.script += size
  })
  return loaded
}

function kb(size) {
  return `${Math.round(size / 1024)} KB`
}

async function showNextPage(page) {
  await page.waitForTimeout(4000)
  // These two visits aren't timed for the figure; they make sure that Approvals was open before
  // and that another page is showing when it's opened again.
  await openByMenu(page, 'Approvals', 'time.approvals')
  await openByMenu(page, 'Home', 'home')
  show('going to a page that was open before', `${await openByMenu(page, 'Approvals', 'time.approvals')} ms`)
}

function openByMenu(page, label, key) {
  // Everything runs inside the page, so the time holds none of the messages between Playwright and
  // the browser.
  return page.evaluate(
    async ([label, key]) => {
      const row = [...document.querySelectorAll('aside button')].find(({ textContent }) =>
        textContent.startsWith(label),
      )
      // The pointer rests on the row for 200 ms before the click, as a person's would, and the
      // clock starts after that: what the app does on hover isn't part of the figure.
      row.dispatchEvent(new PointerEvent('pointerover', { bubbles: true }))
      await new Promise(resolve => setTimeout(resolve, 200))
      const began = performance.now()
      row.click()
      while (!document.querySelector(`main[data-page="${key}"] h1`)) {
        if (performance.now() - began > 5000) throw new Error(`${key} doesn't open`)
        // Looks again at each frame, so the result is at most about a frame too long. After five
        // seconds it throws instead of waiting forever.
        await new Promise(requestAnimationFrame)
      }
      return Math.round(performance.now() - began)
    },
    [label, key],
  )
}

async function showSearch(page, origin) {
  await page.goto(`${origin}/?go=people.directory`)
  const search = page.locator('main input[type=search]')
  await search.waitFor()
  const typed = 'person 1234'
  const began = performance.now()
  await search.pressSequentially(typed)
  // Only one of the names "Person 0" to "Person 1999" contains "person 1234", so a single button
  // means that the list has caught up with the last letter.
  await page.waitForFunction(() => document.querySelectorAll('[data-tour=people-list] button').length === 1)
  // Spread over the 11 characters typed, the space included: 330 ms in all would be 30 ms each.
  const each = Math.round((performance.now() - began) / typed.length)
  show('finding one of 2,000 people', `${each} ms for each letter typed`)
}
