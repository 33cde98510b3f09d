// A company as large as they get: 10,000 people with 75 days of attendance and 100,000 documents, 500,000 entries in its
// books, 100,000 messages in chat and 1,000,000 beside it.
import Sqlite from 'better-sqlite3'
import { openSample, openService } from '../sample-service.mjs'
import { buildService } from '../service-bundle.mjs'

const PEOPLE = 10_000
const DOCUMENTS = 100_000
const ENTRIES = 500_000
const MESSAGES = 1_000_000
/**
 * These go into the chat's general channel; the MESSAGES million go into the bench module's own
 * table and its made-up rooms.
 */
const CHATTED = 100_000
const UNREAD = 500
/** What the sample company said has lower numbers. */
const SAMPLE_CHAT = 1000
const ROOMS = 2_000
const ACCOUNTS = 200
/**
 * The span over which dayAt spreads records: 1,095 days counted from 1 January 2024, whatever
 * today is. Attendance, leave and the assistant's records count back from today instead.
 */
const DAYS = 3 * 365
/**
 * Calendar days, counted back from yesterday. Fridays are dropped afterwards, so 64 or 65 days
 * remain, about 650,000 records.
 */
const ATTENDED_DAYS = 75
/** Each leads as many of the others as there are to lead; the first twenty lead them. */
const MANAGERS = 500
const HEADS = 20
const BUILT = 'dist/bench-service'
const BATCH = 50_000

/** Starts the service, with a ledger and a chat of its own, on a company that is filled anew. */
export async function openLargeCompany(port, data) {
  // The bench module has to be in this build, for the fills below write to its two tables, which
  // the service must have made by the time the sample is closed.
  await buildService({ outdir: BUILT, modules: 'scripts/bench/large-modules.ts' })
  const sample = await openSample(port, data, BUILT)
  await sample.close()
  const db = new Sqlite(`${data}/companies/1/company.db`)
  // SQLite no longer waits for the disk on this connection. A power cut could spoil the file,
  // which costs little since it is filled anew each time.
  db.pragma('synchronous = OFF')
  // The fills share one series of random numbers, so another order, or one more draw in any of
  // them, changes what all later ones write.
  fillPeople(db)
  fillAttendance(db)
  fillLeave(db)
  fillDocuments(db)
  fillChat(db)
  fillAssistant(db)
  fill(db, 'rec_bench_entry', ENTRIES, entry)
  fill(db, 'rec_bench_message', MESSAGES, message)
  // as a company that a newer build opens: it makes the indexes
  db.pragma('user_version = 0')
  db.close()
  return openService(port, data, BUILT)
}

function fillPeople(db) {
  const { doc } = db.prepare("SELECT doc FROM rec_person WHERE email LIKE 'jahanara%'").get()
  const like = JSON.parse(doc)
  // Place 0 to 19 has no manager, 27 is a manager under bench7, and 507 is a member under bench7
  // as well. The ids follow from the place alone, so the other fills can name a person without
  // looking anybody up.
  fill(db, 'rec_person', PEOPLE, place => ({
    ...like,
    name: `${oneOf(NAMES)} ${oneOf(NAMES)} ${place}`,
    email: `person${place}@padma.example`,
    role: place < MANAGERS ? 'manager' : 'member',
    managerId: place < HEADS ? '' : `bench${place % (place < MANAGERS ? HEADS : MANAGERS)}`,
    team: `Line ${place % MANAGERS}`,
  }))
}

/** Everybody came on most working days, some of them late. */
export function fillAttendance(db) {
  // Moved ahead by Dhaka's six hours, so that the UTC getters and toISOString below give the
  // weekday and date of Dhaka.
  const today = Date.now() + DHAKA
  const days = Array.from({ length: ATTENDED_DAYS }, (_, back) => new Date(today - (back + 1) * DAY))
    .filter(day => day.getUTCDay() !== FRIDAY)
    .map(day => day.toISOString().slice(0, 10))
    .reverse()
  // Goes through all people for a day before the next day starts: place 10,003 is bench3 on the
  // second day. Seven in eight come within 15 minutes of 530, the rest within 60.
  fill(db, 'rec_attendance', days.length * PEOPLE, place => ({
    personId: `bench${place % PEOPLE}`,
    day: days[Math.floor(place / PEOPLE)],
    in: { at: 530 + random(random(8) ? 15 : 60), source: 'punch' },
    out: { at: 1080 + random(30), source: 'punch' },
    breaks: [],
  }))
  // The days were turned round to run from the oldest, so the first is the day from which there
  // are records.
  const [from] = days
  db.prepare(`UPDATE rec_time_settings SET doc = json_set(doc, '$.attendanceFrom', ?)`).run(from)
}

/** A day or two for each, now and then. */
export function fillLeave(db) {
  const { id } = db.prepare('SELECT id FROM rec_leave_type LIMIT 1').get()
  // Place 3 and place 10,003 are both bench3's, which gives everybody two. A leave starts today or
  // up to 149 days back, and ends on the same day or the next.
  fill(db, 'rec_leave', 2 * PEOPLE, place => {
    const start = Date.now() - random(2 * ATTENDED_DAYS) * DAY
    return {
      personId: `bench${place % PEOPLE}`,
      typeId: id,
      start: new Date(start).toISOString().slice(0, 10),
      end: new Date(start + random(2) * DAY).toISOString().slice(0, 10),
      half: 'none',
      paid: true,
      reason: '',
      file: '',
      status: 'approved',
      createdAt: new Date(start).toISOString(),
      decidedBy: '',
      note: '',
      cancelReason: '',
      quietUntil: '',
    }
  })
}

/**
 * These stand below the functions that use them, which works because the functions run only once
 * the whole module has been evaluated.
 */
const DAY = 86_400_000
const DHAKA = 6 * 3_600_000
const FRIDAY = 5

/** Most are about people; one in ten is the company's own. */
function fillDocuments(db) {
  fill(db, 'rec_document', DOCUMENTS, place => {
    // Documents grow newer with their place, at 10:00 in Dhaka.
    const at = `${dayAt(place / DOCUMENTS)}T04:00:00.000Z`
    const isOwn = place % 10 === 0
    // One in ten expires, on a day after the span of dayAt: from its last day, 31 December 2026,
    // until late in 2029. The others get an `until` that sorts behind every such day, so one
    // comparison serves both.
    const expires = random(10) ? '' : dayAt(1 + random(100) / 100)
    return {
      title: words(3),
      type: oneOf(isOwn ? OWN_PAPERS : PAPERS),
      personId: isOwn ? '' : `bench${random(PEOPLE)}`,
      access: oneOf(['everyone', 'managers', 'hr', 'owners']),
      issued: at.slice(0, 10),
      expires,
      until: expires || '9999-12-31',
      file: '',
      folder: '',
      module: isOwn ? 'hub' : oneOf(['hub', 'people', 'time', 'payroll']),
      status: random(50) ? 'filed' : oneOf(['archived', 'withdrawn', 'older', 'review']),
      at,
      changedAt: at,
      readAt: at,
      by: '',
      words: words(200),
    }
  })
}

const PAPERS = ['contract', 'payslip', 'certificate', 'warning', 'leave_paper']
const OWN_PAPERS = ['trade_licence', 'invoice', 'minutes', 'policy']

/**
 * Writes `count` records whose ids and contents follow from their place. The table's indexes are
 * dropped first, as keeping them up to date for each row would be slow, and they aren't put back
 * here: openLargeCompany sets user_version to 0 for that.
 */
function fill(db, table, count, recordAt, idAt = place => `bench${place}`) {
  // Indexes that SQLite made itself for a primary key or a unique column have no SQL text and
  // can't be dropped, so they are left out.
  const indexes = db
    .prepare("SELECT name FROM sqlite_master WHERE type = 'index' AND tbl_name = ? AND sql > ''")
    .all(table)
  for (const { name } of indexes) db.exec(`DROP INDEX "${name}"`)
  const add = db.prepare(`INSERT INTO ${table} (id, rev, seq, doc) VALUES (?, 1, 1, ?)`)
  // One transaction for each 50,000 rows: half a million entries take ten. If a row fails, its
  // batch is undone and the earlier ones stay.
  const addBatch = db.transaction(from => {
    // The last batch stops at `count`. The id is turned into text because idAt may give a number,
    // as it does for chat.
    for (let place = from; place < Math.min(from + BATCH, count); place++)
      add.run(`${idAt(place)}`, JSON.stringify(recordAt(place)))
  })
  for (let from = 0; from < count; from += BATCH) addBatch(from)
}

/**
 * Each of the 200 accounts gets 2,500 entries, spread over the whole span, since the day rises
 * with the place while the account goes round.
 */
const entry = place => ({
  account: `account${place % ACCOUNTS}`,
  day: dayAt(place / ENTRIES),
  poisha: random(10_000_000),
  note: words(5),
})

/** Half of what is said is said in a few large rooms. */
const message = place => ({
  room: `room${random(2) ? random(20) : random(ROOMS)}`,
  by: `bench${random(PEOPLE)}`,
  at: `${dayAt(place / MESSAGES)}T04:00:00.000Z`,
  text: words(4 + random(12)),
})

/** Years of talk that everybody is in; the owner hasn't read the last of it. */
function fillChat(db) {
  // A message's id and its number are the same. Both start at 1,000, above the numbers of the
  // sample's own messages.
  const numberAt = place => SAMPLE_CHAT + place
  fill(
    db,
    'rec_chat_message',
    CHATTED,
    place => {
      const no = numberAt(place)
      return {
        ...{
          no,
          place: no,
          channel: 'general',
          isMain: true,
          parent: 0,
          kind: 'text',
          sentAs: `bench:${no}`,
        },
        ...{ author: `bench${random(PEOPLE)}`, at: `${dayAt(place / CHATTED)}T04:00:00.000Z` },
        ...{ body: words(4 + random(12)), mentions: [], mentionAll: false, quote: 0, cards: [], files: [] },
        ...{ fileNames: [], reactions: {}, edited: false, deleted: false, pinnedAt: '' },
        ...{ replies: 0, lastReplyAt: '' },
      }
    },
    numberAt,
  )
  // 1,000 + 99,999 = 100,999. The channel, its members and the counter must all agree with this
  // number, as the messages were written past the service.
  const last = numberAt(CHATTED - 1)
  // json_patch replaces just the named fields of each document and keeps the rest. `where` becomes
  // part of the SQL as it stands.
  const set = (table, fields, where) =>
    db.prepare(`UPDATE ${table} SET doc = json_patch(doc, ?) WHERE ${where}`).run(JSON.stringify(fields))
  set('rec_chat_channel', { count: last, lastId: last }, "id = 'general'")
  // Everybody in the channel has read up to 100,499, which leaves the last 500 unread.
  set('rec_chat_member', { read: last - UNREAD, place: last - UNREAD, own: 0 }, "id LIKE 'general:%'")
  db.prepare("UPDATE counter SET value = ? WHERE name = 'series:chat'").run(last)
}

/** Ten years of questions: each month a quarter of the people ask something, on two days; the owner talks most of all. */
function fillAssistant(db) {
  const { id: personId } = db.prepare("SELECT id FROM rec_person WHERE email LIKE 'ayesha%'").get()
  const now = Date.now()
  // Takes hours, not days, and may take a part of one.
  const at = back => new Date(now - back * 3_600_000).toISOString()
  fill(db, 'rec_vexo_thread', CONVERSATIONS, place => ({ personId, title: words(6), at: at(place) }))
  fill(db, 'rec_vexo_message', 20 * (CONVERSATIONS - 1) + LONG_CONVERSATION, place => {
    // The first 500 messages belong to bench0, and each later thread has 20: places 500 to 519
    // give 1, place 520 gives 2, and the last, 60,479, gives 2,999.
    const of = Math.max(0, Math.ceil((place + 1 - LONG_CONVERSATION) / 20))
    // Thread n begins n + 1 hours ago and each message is a thousandth of an hour after the one
    // before. The remainder starts again only between threads, as 500 is a multiple of 20; keep it
    // so, or times would jump back within a thread.
    const said = { personId, thread: `bench${of}`, at: at(of + 1 - (place % LONG_CONVERSATION) / 1000) }
    // Even places ask and odd ones answer. As threads have an even length, each begins with a
    // question.
    if (place % 2 === 0) return { ...said, who: 'person', body: { text: words(8), page: { label: 'Home' } } }
    const body = { text: words(80), plan: [], steps: [], acts: [], confirms: [], links: {}, usd: 0 }
    return { ...said, who: 'vexo', body, said: [{ who: 'vexo', text: body.text }] }
  })
  const asking = PEOPLE / 4
  const figures = { usd: 0.01, questions: 3, threads: 1, errors: 0, fallbacks: 0, input: 900, output: 90 }
  const [year, month] = at(0).split('-').map(Number)
  // Date.UTC carries months below zero into earlier years: in March, 5 back is month -3, which is
  // October of the year before.
  const monthBack = back => new Date(Date.UTC(year, month - 1 - back, 1)).toISOString()
  // Three rows for each person and month: one for the month, two for days. With 2,500 people a
  // month, places 0 to 7,499 are this month and 7,500 starts the one before.
  fill(db, 'rec_vexo_use_sum', 3 * 120 * asking, place => {
    const month = monthBack(Math.floor(place / 3 / asking)).slice(0, 7)
    const isMonth = place % 3 === 0
    // Days 10 to 27 exist in every month and need no leading zero.
    const period = isMonth ? month : `${month}-${10 + random(18)}`
    // The next quarter of the people takes over with each month, so bench0 to bench2499 come back
    // every fourth.
    const who = { personId: `bench${Math.floor(place / 3) % PEOPLE}`, role: 'member' }
    return { span: isMonth ? 'month' : 'day', period, ...who, ...figures }
  })
  const ever = place => ({ span: 'ever', period: '', personId: `bench${place}`, role: 'member', ...figures })
  // These go into the same table as the sums above, where the bench ids are taken, hence ids of
  // their own.
  fill(db, 'rec_vexo_use_sum', PEOPLE, ever, place => `ever${place}`)
  fill(db, 'rec_vexo_use', 3 * 120 * asking, place => {
    const day = monthBack(Math.floor(place / 3 / asking)).slice(0, 10)
    return {
      ...{ personId: `bench${place % PEOPLE}`, role: 'member', at: `${day}T05:00:00.000Z`, day },
      ...{ thread: `old${place}`, use: 'chat', calls: [], usd: 0.01, ms: 300, failed: false },
    }
  })
}

const CONVERSATIONS = 3_000
const LONG_CONVERSATION = 500

/**
 * Turns a part of the span into a day: 0 is 2024-01-01 and 0.5 is day 547, 2025-07-01. Parts above
 * 1 run on past the span.
 */
const dayAt = part =>
  new Date(Date.UTC(2024, 0, 1) + Math.floor(part * DAYS) * 86_400_000).toISOString().slice(0, 10)

/**
 * A text keeps to one language, Bangla for one in three. One word in four has a number put behind
 * it, such as yarn512, so that there are far more different words than the lists hold.
 */
function words(count) {
  const vocabulary = random(3) ? ENGLISH : BANGLA
  return Array.from({ length: count }, () => `${oneOf(vocabulary)}${random(4) ? '' : random(1000)}`).join(' ')
}

const oneOf = list => list[random(list.length)]

/** The same company each time. */
let seed = 1
/**
 * Gives 0 to below - 1. The product stays under 2^53, so it is exact, and the seed can't become 0,
 * as the modulus is prime and it starts at 1.
 */
function random(below) {
  seed = (seed * 48_271) % 2_147_483_647
  return seed % below
}

const NAMES = 'Karim Rahim Abdul Nusrat Jahan Farhana Akter Rubel Mia Lipi Begum Hossain Islam Uddin'.split(
  ' ',
)
const ENGLISH =
  'the shipment of cotton yarn arrived at port today please check invoice number and confirm with accounts before friday meeting about production target sewing line four needs more operators thanks salary sheet ready for approval'.split(
    ' ',
  )
const BANGLA =
  'আজকে মিটিং সকাল দশটায় সবাই সময়মতো আসবেন বেতন শিট তৈরি হয়েছে অনুমোদন দিন কাপড় এসেছে গুদামে রাখা হয়েছে ধন্যবাদ ভাই'.split(
    ' ',
  )
