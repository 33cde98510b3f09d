/*
 * Measures a service that holds ten years of a large company, in its books, its papers and its
 * salaries. Each part signs in as those concerned, times reads and saves one after another and
 * prints the figures. Small saves are timed alone; heavy work is timed while somebody else keeps
 * saving, to see how long it holds them up. The salary pages are also opened in a browser. The
 * saves do change the data, so the order within a part matters: months are saved, voided, approved
 * and opened again in turn.
 */
import { chromium } from '@playwright/test'
import { findChromium } from '../find-chromium.mjs'
import { call, howLong, OWNER, ready, show, times, token, within } from './calls.mjs'
import { dayAt, LAST_MONTH, MONTHS } from './years/filler.mjs'
import { PEOPLE } from './years/people.mjs'

/**
 * The months stand at different stages: the newest hasn't been saved, LAST_MONTH is a draft and
 * the one before that is approved.
 */
const [THIS_MONTH, APPROVED] = [MONTHS.at(-1), MONTHS.at(-3)]
const TODAY = dayAt(1)

/** Salaries, books, papers and work of ten years of 10,000 people: reads within 100 ms, saves within 20. */
export async function measureTenYears(service, only) {
  const t = await token(service)
  // With `only`, one part runs; without it, all do, in this order and with the same token.
  for (const [part, measure] of Object.entries({ books, papers, salaries }))
    if (!only || only === part) await measure(t, service)
}

/**
 * Gives a function to run as often as needed, whereas `change` below sends its save at once and
 * has to be wrapped to be repeated.
 */
const read =
  (t, fn, ...args) =>
  () =>
    call(t, fn, args)
const change = (t, fn, ...args) => call(t, fn, args, crypto.randomUUID())
const FEW = { times: 11 }

async function showReads(reads) {
  for (const [what, work] of reads) {
    // The first run is shown by itself, as it may find nothing ready in memory; the figures before
    // it come from the runs that follow.
    const [first] = await times(work, 1)
    show(what, `${await howLong(100, work, FEW)}, at first ${Math.round(first)} ms`)
  }
}

async function books(t) {
  const { places } = await call(t, 'acc.places.summary')
  const bank = places.find(({ kind }) => kind === 'bank').id
  // Goes up with each entry, so no two posts are alike: 100 poisha, then 200, then 300.
  let taka = 0
  const post = () => {
    const card = { place_id: bank, amount_p: 100 * ++taka, account_id: '6030' }
    return change(t, 'acc.quick.post', 'cost', card, TODAY, { ref: '' })
  }
  const inbox = read(t, 'acc.review.inbox', 'all')
  const { lines } = await inbox()
  const sort = () => {
    // Takes a line off the list, so none is sorted twice. The list must hold more lines than there
    // are runs, or there would be nothing to take apart.
    const { id, amount_p } = lines.pop()
    const account_id = amount_p < 0 ? '6030' : '7010'
    return change(t, 'acc.bank.decide', id, { kind: 'category', account_id }, {})
  }
  // One post beforehand, so that the first isn't among the measured.
  await post()
  show('post an entry', await howLong(20, post, FEW))
  show('sort a bank line', await howLong(20, sort, FEW))
  const year = { from: `${TODAY.slice(0, 4)}-01-01`, to: TODAY }
  const account = { accounts: ['5010'], from: `${MONTHS[0]}-01`, to: TODAY, hwm: 1e9, sign: 1, label: '' }
  await showReads([
    ['bank lines to sort', inbox],
    ['Money’s home', read(t, 'acc.overview.get')],
    ['Money’s card on Home', read(t, 'acc.homecard.get')],
    ['financial statements', read(t, 'acc.report.get', 'fs', {})],
    ['a trial balance', read(t, 'acc.report.get', 'tb', { to: TODAY })],
    ['who owes the company', read(t, 'acc.report.get', 'owed_us', { to: TODAY })],
    ['the tax of a year', read(t, 'acc.tax.summary', year.from, year.to)],
    ['ten years of an account’s lines', read(t, 'acc.drill.page', account, null)],
    ['a month’s end', read(t, 'acc.close.get', LAST_MONTH)],
    ['all months', read(t, 'acc.close.list')],
  ])
  await showWith(t, 'the books checked', read(t, 'acc.monitors.run'))
  // Comes last in this part, after the reads of the month that it closes.
  await showWith(t, 'a month closed', () => change(t, 'acc.close.run', LAST_MONTH, 'full'))
}

async function papers(t, service) {
  const as = email => token(service, email)
  const [manager, worker] = [await as('person7@padma.example'), await as('person707@padma.example')]
  await showReads([
    ['documents for a manager', read(manager, 'documents.list', {})],
    ['documents for a worker', read(worker, 'documents.list', {})],
    ['Documents opened', read(t, 'documents.boot')],
  ])
  const { items } = await call(t, 'documents.list', [{}])
  // those of other modules are changed there
  const { id } = items.find(({ canEdit }) => canEdit)
  // Turned over with each run, so that every call really changes the document and the same one
  // serves for all runs.
  let isArchived = false
  const archive = () => {
    isArchived = !isArchived
    // Both are timed together: the change and the first opening of Documents after it.
    return change(t, 'documents.archive', id, isArchived).then(read(t, 'documents.boot'))
  }
  show('Documents opened after a change', await howLong(100, archive, FEW))
  await showReads([
    ['a search for a very common word', read(t, 'search.all', 'cotton')],
    ['the letter register’s counts', read(t, 'docs.register.counts')],
  ])
}

async function salaries(t, service) {
  const approver = await token(service, 'kamal@padma.example')
  // The numbers at the end are where a later part of a list begins. slice(-5, -2) is three months,
  // of which the last is the approved one.
  await showReads([
    ['pay profiles, a part of them', read(t, 'payroll.profiles', '', '3000')],
    ['an approved salary month', read(t, 'legacy:apiPayLoad', APPROVED, '', true)],
    ['a draft of one', read(t, 'legacy:apiPayLoad', LAST_MONTH, '', true)],
    ['one that nobody saved', read(t, 'legacy:apiPayLoad', THIS_MONTH, '', true)],
    ['a later part of it', read(t, 'payroll.lines.page', THIS_MONTH, '4000')],
    ['what all usually earn', read(t, 'payroll.profiles.summary')],
    ['a year behind a compliance task', read(t, 'payroll.paid.summary', MONTHS.slice(-12))],
    ['whom three months of it paid', read(t, 'payroll.paid.list', MONTHS.slice(-5, -2), '3000')],
  ])
  await showSalaryPages(service)
  // `mark` is taken before any line is saved; with it the service is asked below for what changed
  // since.
  const { lines: drafts, mark } = await call(t, 'legacy:apiPayLoad', [LAST_MONTH, ''])
  const { emps } = await call(t, 'payroll.profiles', [''])
  const sheet = { run: 1, off: [], make: false }
  // Counts on through both kinds of save, so each run takes a row that hasn't been used.
  let at = 0
  await showWith(t, 'a salary line saved', () => {
    const line = drafts[at++]
    return change(t, 'legacy:apiPaySave', LAST_MONTH, { ...sheet, lines: [{ ...line, loan: 100 }] }, true)
  })
  await showReads([['what changed of the month since', read(t, 'legacy:apiPayLoad', LAST_MONTH, mark)]])
  await showWith(t, 'a pay profile saved', () =>
    change(t, 'legacy:apiPayEmpSave', [{ ...emps[at++], loan: 100 }], true),
  )
  const unsaved = await call(t, 'legacy:apiPayLoad', [THIS_MONTH, ''])
  const { lines, filledAt } = unsaved
  const once = { times: 1 }
  const first = { ...sheet, run: 0, lines, filledAt }
  // The month is loaded and the save is prepared before the clock starts. It runs once, since a
  // first save can't be repeated; the void after it needs a month that is saved.
  const save = ready(t, 'legacy:apiPaySave', [THIS_MONTH, first, true], crypto.randomUUID())
  await showWith(t, 'the first save of a month', save, once)
  const voided = () => change(t, 'payroll.void', THIS_MONTH, 'It was only tried')
  await showWith(t, 'a month voided', voided, once)
  // Loaded again, because the lines saved above came after the first load and the approval names
  // the run's `seq`.
  const { run } = await call(t, 'legacy:apiPayLoad', [LAST_MONTH, ''])
  // whoever prepared it doesn't approve it
  const approve = () => change(approver, 'payroll.approve', LAST_MONTH, run.seq)
  await showWith(t, 'a month approved', approve, once)
  await showWith(t, 'a salary sheet as PDF', read(t, 'payroll.sheet.pdf', APPROVED), once)
  await showWith(t, 'a bank file', read(t, 'payroll.bank.file', APPROVED), once)
  // Has to follow the PDF and the bank file, which are asked of the month while it is approved.
  const reopen = () => change(t, 'undo.now', 'payroll.approval', APPROVED, 'A loan was forgotten')
  await showWith(t, 'an approved month opened again', reopen, once)
  const asked = { effective: `${THIS_MONTH}-01`, pct: null }
  const plan = await call(t, 'grades.increments.plan', [asked])
  // Leaves out those whom the plan skips, and hands back `seen` as the plan gave it.
  const rows = plan.rows.filter(({ skip }) => !skip).map(({ id, seen }) => ({ personId: id, seen }))
  const raise = ready(t, 'grades.increments.submit', [{ ...asked, rows }], crypto.randomUUID())
  await showWith(t, `${rows.length} of ${PEOPLE} increments`, raise, once)
}

/** Until the first rows stand in the browser, and what all of them come to. */
async function showSalaryPages({ origin, link }) {
  const browser = await chromium.launch({ executablePath: findChromium() })
  try {
    const page = await browser.newPage()
    // Signs the owner in through a link, and waits for a heading so that the pages below open as
    // her.
    await page.goto(link(OWNER))
    await page.waitForFunction(() => document.querySelector('main h1'))
    // For each page: what is added to the address, the element that shows that the rows are there,
    // and a text that comes only with the figures.
    const pages = {
      Salary: ['', '[data-tour=sal-month]', / on the sheet/],
      'an approved month': [`&view=month&m=${APPROVED}`, '[data-tour=sal-rows] button', / · TDS /],
      'a draft': [`&view=month&m=${LAST_MONTH}`, '[data-tour=sal-rows] button', / · TDS /],
      'an unsaved month': [`&view=month&m=${THIS_MONTH}`, '[data-tour=sal-rows] button', / · TDS /],
      'Salary › People': ['&view=people', '[data-tour=ppl-list] button', / a month/],
    }
    for (const [what, [query, row, figures]] of Object.entries(pages)) {
      const open = async () => {
        const began = performance.now()
        await page.goto(`${origin}/?go=compliance.salary${query}`)
        // The function runs in the browser and can't see variables from here, so the selector is
        // handed over. Looking at every frame keeps the wait itself from adding much to the time.
        await page.waitForFunction(row => document.querySelector(row), row, { polling: 'raf' })
        const rows = performance.now() - began
        // biome-ignore lint/performance/useDomNodeTextContent: what is held unseen isn't there yet
        const isThere = text => new RegExp(text).test(document.querySelector('main').innerText)
        // Hands over the pattern's source alone, from which the page builds it again, so flags on
        // these patterns would be lost.
        await page.waitForFunction(isThere, figures.source, { polling: 'raf' })
        return [rows, performance.now() - began]
      }
      // The first opening isn't counted; the five after it are.
      await open()
      const took = []
      while (took.length < 5) took.push(await open())
      // The middle one of five, for the rows and for the figures separately, so the two may come
      // from different openings. Sorting needs the comparison, or numbers would be ordered as
      // text.
      const [rows, all] = [0, 1].map(at =>
        within(
          took.map(times => times[at]).sort((a, b) => a - b),
          0.5,
        ),
      )
      show(`${what} in the browser`, `${rows} ms, with its figures ${all} ms (aim: 1000)`)
    }
  } finally {
    await browser.close()
  }
}

/** What takes long, and how long somebody else’s save waits for it. */
async function showWith(t, what, work, { times } = FEW) {
  const save = () => change(t, 'start.save', { cmdk: true })
  const took = []
  let goesOn = true
  // Starts at once and saves one after another until `goesOn` is false. The first save is sent
  // before the work begins, so `took` has at least one time, however short the work is.
  const others = (async () => {
    while (goesOn) {
      const began = performance.now()
      await save()
      took.push(performance.now() - began)
    }
  })()
  try {
    show(what, await howLong(100, work, { times }))
  } finally {
    // else what went wrong would be hidden by a save that no service answers any more
    goesOn = false
    // Waits for the save under way, so that its time counts too and nothing runs on into the next
    // measurement.
    await others
  }
  show('others’ saves meanwhile', `the longest ${Math.max(...took).toFixed(1)} ms (aim: 20)`)
}
