/*
 * Fills a sample company with three years of sales and measures how fast the service answers a
 * manager and a seller. openLargeSales builds the service, lets it make the sample, closes it and
 * writes leads, calls, history and sales straight into the database, then starts the service again
 * on what it wrote. The new records are copies of the sample's with other names, people and times.
 * measureLeads needs the service that this returns; it reads first, then saves, and at last asks
 * what the saves changed.
 */
import { BLANK_FIELD } from '../../model/fields/custom-field'
import { withColumns } from '../../service/leads/leads'
import { openSample, openService } from '../sample-service.mjs'
import { buildService } from '../service-bundle.mjs'
import { call, howLong, show, token } from './calls.mjs'
import { oneOf, openFiller, random, words } from './years/filler.mjs'

/**
 * With CALLS_EACH this makes the million calls, and as many lines of history.
 */
const LEADS = 100_000
const CALLS_EACH = 10
const SELLERS = 40
const DAY = 86_400_000
const YEARS = 3 * 365 * DAY
/** What came in longer ago than this is closed. */
const WORKED = 100 * DAY
const BUILT = 'dist/bench-leads-service'

/** Starts the service on a company whose sellers called a million times; one lead in ten buys. */
export async function openLargeSales(port, data) {
  await buildService({ outdir: BUILT })
  const sample = await openSample(port, data, BUILT)
  await sample.close()
  const filler = openFiller(data)
  // `transaction` returns a function, which is called at once. Everything goes in as one
  // transaction: that is much faster than a commit for each row, and an error leaves the sample as
  // it was.
  filler.db.transaction(() => fillSales(filler))()
  filler.close()
  return openService(port, data, BUILT)
}

function fillSales({ db, add, like }) {
  const [tasnim, id] = like('person', "email LIKE 'tasnim@%'")
  const sellers = Array.from({ length: SELLERS }, (_, place) => `bench${place}`)
  for (const [place, seller] of sellers.entries())
    add('person', seller, { ...tasnim, name: `Seller ${place}`, email: `seller${place}@padma.example` })
  // Tasnim joins the made-up sellers, since measureLeads signs in as her and she needs leads of
  // her own.
  sellers.push(id)
  const leads = db
    .prepare('SELECT doc FROM rec_lead')
    .all()
    .map(({ doc }) => JSON.parse(doc))
  // Patterns to copy, by how the lead ended: still open, paid, or closed without a payment. The
  // sample must have some of each, for oneOf has nothing to give from an empty list.
  const open = leads.filter(({ closed }) => !closed)
  const won = leads.filter(({ paidOn }) => paidOn)
  const lost = leads.filter(({ closed, paidOn }) => closed && !paidOn)
  const [sale] = like('sale')
  const [made] = like('lead_call')
  const [entry] = like('lead_history')
  // Calls counted by day and seller, under keys such as “2025-03-01 bench7”. The counts are
  // gathered while the calls are made and written after the loop.
  const days = new Map()
  const now = Date.now()
  add('field_list', 'lead', { defs: LISTED })
  for (let place = 0; place < LEADS; place++) {
    // Leads come in evenly, one about every 16 minutes, from three years ago until now. Those of
    // the last 100 days, some 9,100, stay open.
    const came = now - YEARS + (place / LEADS) * YEARS
    const isOpen = came > now - WORKED
    const one = isOpen ? oneOf(open) : oneOf(random(10) ? lost : won)
    // How far the copied lead moves in time. The sample's moments are Dhaka's clock without a
    // zone, so +06:00 is added before parsing. `later` moves the others by as much, which keeps
    // the gaps: paid four days after coming in stays four days. An empty moment stays empty.
    const shift = came - Date.parse(`${one.cameIn}+06:00`)
    const later = moment => moment && wallTime(Date.parse(`${moment}+06:00`) + shift)
    // One open lead in twenty belongs to nobody yet.
    const owner = isOpen && !random(20) ? '' : oneOf(sellers)
    const lead = `bench${place}`
    const calls = Array.from({ length: CALLS_EACH }, (_, nth) => {
      // A call a day, a few hours in. Calls of fresh leads that would lie ahead are pulled back to
      // now.
      const when = wallTime(Math.min(now, came + nth * DAY + random(8) * 3_600_000))
      const isReached = !random(3)
      return { ...made, k: nth + 1, when, note: random(5) ? '' : words(8), by: oneOf(sellers), isReached }
    })
    for (const one of calls) {
      const day = one.when.slice(0, 10)
      add('lead_call', `${lead}.${one.k}`, { ...one, lead, day, hour: Number(one.when.slice(11, 13)) })
      add('lead_history', `${lead}.${one.k}`, {
        ...{ ...entry, lead, at: one.when, by: one.by, what: `Call ${one.k} logged`, detail: one.note },
        isNote: false,
      })
      // The map holds the object itself, so the counts added below also reach the entries found
      // again.
      const count = days.get(`${day} ${one.by}`) ?? { day, by: one.by, calls: 0, reached: 0 }
      count.calls++
      count.reached += Number(one.isReached)
      days.set(`${day} ${one.by}`, count)
    }
    // Calls are in order of time, so the last is the latest. `noted` is the latest with a note and
    // is undefined when none of the ten has one.
    const { k, when, outcome, note } = calls.at(-1)
    const noted = calls.findLast(call => call.note)
    add(
      'lead',
      lead,
      withColumns({
        ...{ ...one, owner, name: `${words(1)} ${one.name}`, biz: words(2), email: '', sale: '' },
        phone: `017${String(place).padStart(8, '0')}`,
        ...{ cameIn: wallTime(came), doBy: isOpen ? wallTime(now + (random(10) - 2) * DAY) : '' },
        ...{ demoAt: later(one.demoAt), paidOn: later(one.paidOn), followUp: later(one.followUp) },
        ...{ callsMade: k, lastCall: { k, when, outcome, note }, lastTouch: when.slice(0, 10) },
        ...{ firstCall: random(2000), hasNotes: Boolean(noted), notedAt: noted?.when ?? '' },
        ...(one.paidOn && { sale: lead }),
      }),
    )
    const values = { budget: 1000 * random(1000), area: words(2) }
    add('record_fields', `lead:${lead}`, { entity: 'lead', record: lead, values })
    // A sale has the id of its lead, which the lead holds in `sale`.
    if (one.paidOn)
      add('sale', lead, { ...sale, lead, seller: owner, paidOn: later(one.paidOn).slice(0, 10) })
  }
  // The sample's counts go first; the new ones come from the calls made above.
  db.exec('DELETE FROM rec_lead_call_day')
  for (const [key, count] of days) add('lead_call_day', key, count)
}

/** The company's own fields, which lists show under each lead. */
const LISTED = [
  { ...BLANK_FIELD, id: 'budget', label: 'Budget', type: 'money', listed: true },
  { ...BLANK_FIELD, id: 'area', label: 'Preferred area', listed: true },
]

/** As the clocks show it in Dhaka. */
const wallTime = time => new Date(time + 6 * 3_600_000).toISOString().slice(0, 19)

export async function measureLeads(service) {
  const few = { times: 20 }
  const people = { 'a manager': 'mahmud', 'a seller': 'tasnim' }
  for (const [who, name] of Object.entries(people)) {
    const t = await token(service, `${name}@padma.example`)
    const ask = (fn, ...args) => call(t, fn, args)
    // A change carries a new id with each call; a read carries none.
    const change = (fn, ...args) => call(t, fn, args, crypto.randomUUID())
    // Does the work once unmeasured, so that the figures don't include a first run.
    const read = async (what, work) => {
      await work()
      show(`${what} for ${who}`, await howLong(100, work, few))
    }
    const boot = more => ask('legacy:apiBoot', { lean: true, ...more })
    const { ver, leads } = await boot()
    await read('Today: the first of the open leads', boot)
    const { items } = await ask('leads.closed.list', {})
    await read('own fields in lists', () => ask('fields.listed', 'lead'))
    await read('closed leads', () => ask('leads.closed.list', {}))
    await read('customers', () => ask('leads.customers.list', {}))
    await read('notes', () => ask('leads.notes.list', {}))
    await read('one lead', () => ask('leads.lead.get', items[0].id))
    for (const [period, back] of Object.entries({ 'a week': 7, 'a year': 365, 'all time': 9999 })) {
      const days = { from: dayBack(back), to: dayBack(0) }
      await read(`the funnel of ${period}`, () => ask('leads.figures.get', days))
    }
    await read('commission of a month', () => ask('leads.commission', { from: dayBack(30), to: dayBack(0) }))
    // 0170005 begins the phone numbers of leads 50,000 to 59,999, so the last search finds very
    // many.
    for (const typed of ['ka', 'karim', 'cotton yarn', '0170005'])
      await read(`a search for “${typed}”`, () => ask('leads.find.list', typed))

    const log = { reached: 'no', outcome: 'na', note: 'Rang twice', profile: {}, noSend: true }
    const startedAt = wallTime(Date.now())
    // Shared by both kinds of save, so each call or note goes to the next open lead. There must be
    // as many leads in the first answer as there are runs.
    let at = 0
    const save = () => change('legacy:apiLogCall', leads[at++].id, { ...log, startedAt })
    await save()
    show(`a call saved by ${who}`, await howLong(20, save))
    show(
      `a note by ${who}`,
      await howLong(20, () => change('legacy:apiAddNote', leads[at++].id, 'Likes blue')),
    )
    // `ver` is from before the saves, so the answer holds what they changed. This has to come
    // after them.
    await read('what changed since', () => boot({ since: ver }))
  }
}

const dayBack = days => wallTime(Date.now() - days * DAY).slice(0, 10)
