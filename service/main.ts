import { fileURLToPath } from 'node:url'
import { unreadKinds } from './documents'
import { finishRestore } from './kernel/backup'
import { bringUpToDate } from './kernel/bring-up-to-date'
import { carryingOver } from './kernel/carry-over'
import { isLarge, sizeOf } from './kernel/company-folder'
import { crewOfProcesses } from './kernel/crew'
import { claimData } from './kernel/data-claim'
import { repeatDeletions } from './kernel/deletions'
import { isDiskFull } from './kernel/disk-full'
import { keepParts } from './kernel/former-parts'
import { report, say } from './kernel/log'
import { ModuleSet } from './kernel/module'
import { closeOffice, openOffice } from './kernel/office'
import { ownFolder } from './kernel/own-folder'
import { rebuildAccounts } from './kernel/rebuild-accounts'
import { Refusal } from './kernel/refusal'
import { Rewriting } from './kernel/rewriting'
import { createService } from './kernel/server'
import { readSettings } from './kernel/settings'
import { modules } from './modules'
import { openSampleCompany } from './sample-company'

const DAY = 86_400_000

const settings = readSettings()
ownFolder(settings.data)
if (!claimData(settings.data)) {
  say(
    'VexoKX is open on this data already. Stop it first, or choose another folder: VKX_DATA=other npm start',
  )
  process.exit(1)
}
if (finishRestore(settings.data)) say('The copy that was being restored is in its place now.')
const { due, smallestFirst, large, unseen, link } = await prepare().catch(error => {
  if (error instanceof Refusal) say(error.message)
  else if (isDiskFull(error))
    say("VexoKX couldn't open: the disk is full. Make some room, then start it again.")
  else throw error
  process.exit(1)
})

const scriptOf = (name: string) => fileURLToPath(new URL(`./${name}.js`, import.meta.url))
const rewriting = new Rewriting(scriptOf('rewriter'), settings.data)
const crew = rewriting.besides(carryingOver(crewOfProcesses(scriptOf('worker'))))
const client = new URL('../client', import.meta.url).pathname
const service = createService({
  crew,
  modules: new ModuleSet(modules),
  client,
  settings,
  now: Date.now,
})
for (const company of large) void service.alarm.holdFor(company, readPeople(company))
for (const company of due) service.alarm.set(company.number, company.due)
void service.announce()
void bringUpToDate(crew, smallestFirst, async company => {
  if (large.includes(company)) await readPeople(company)
  // also with what this version begins there
  service.alarm.wakeBy(company, Date.now())
}).then(() => {
  void service.outlines.note(unseen)
  void sealOlderFiles()
  // whoever had a page open comes back within seconds, and comes first
  setTimeout(() => void readAhead(), 15_000).unref()
})

copyEachNight()
keepParts(client, settings.data).catch(error => report('Keeping parts of the client', error))

service.server.on('error', (error: NodeJS.ErrnoException) => {
  say(
    error.code === 'EADDRINUSE'
      ? `Port ${settings.port} is taken. Stop what runs there, or choose another: PORT=8081 npm start`
      : `VexoKX couldn't open: ${error.message}`,
  )
  process.exit(1)
})
service.server.listen(settings.port, settings.host, () => {
  say(`\nVexoKX is open at ${settings.origin}`)
  if (unreadKinds) say(unreadKinds)
  if (link) say(`Sign in as the owner of the sample company, once, within a day:\n${link}\n`)
})

/** Ctrl+C reaches this process twice: from the terminal, and from `npm start`. */
let closing: Promise<void> | undefined
for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.on(signal, async () => {
    closing ??= service.close()
    await closing
    process.exit()
  })

/** Of a large company, where it saves: else everybody there would wait while the first job or change does it. */
function readPeople(company: number) {
  return crew
    .ask('readPeople', { company, now: Date.now() }, { changes: company, atHome: true, behind: true })
    .catch(error => report(`reading the people of company ${company}`, error))
}

/** Of nine with 10,000 people, a process keeps 1.6 GB: with more it would be full before anybody came. */
const MOST_AHEAD = 8

/**
 * One after the other, and only in the process that will answer it, which for streams is one for long work: the others are
 * free for whoever comes meanwhile.
 */
async function readAhead() {
  for (const company of large.slice(0, MOST_AHEAD))
    for (const { name: module, readAhead, streams } of modules)
      if (readAhead)
        await crew
          .ask(
            'readAhead',
            { company, module, now: Date.now() },
            { reads: company, atHome: true, behind: true, long: streams !== undefined },
          )
          .catch(error => report(`reading ahead in company ${company}`, error))
}

async function sealOlderFiles() {
  for (const { number } of due)
    await crew
      .ask('sealOlderFiles', { company: number }, { reads: number, aside: true, longest: DAY })
      .catch(error => report(`sealing the files of company ${number}`, error))
}

/** At two in the morning in Dhaka. */
function copyEachNight() {
  const next = new Date()
  next.setUTCHours(20, 0, 0, 0)
  if (next.getTime() <= Date.now()) next.setUTCDate(next.getUTCDate() + 1)
  setTimeout(async () => {
    await copyNow()
    copyEachNight()
    await rewriting.work()
  }, next.getTime() - Date.now()).unref()
}

/** What keeps it from being made may be over in a while. */
async function copyNow(tries = 5) {
  try {
    await crew.ask('backUpNightly', { now: Date.now() }, { aside: true, longest: DAY })
  } catch (error) {
    report('nightly copy', error)
    if (tries > 1) setTimeout(() => copyNow(tries - 1), DAY / 24).unref()
  }
}

/** What must be done before the crew begins. */
async function prepare() {
  const office = openOffice(settings, modules)
  office.companies.sealKeys()
  await repeatDeletions(office)
  office.accounts.rewrite()
  rebuildAccounts(office, new Date())
  const sample = settings.sample ? await openSampleCompany(office) : undefined
  const link = sample?.ownerLink()
  const due = office.accounts.companies()
  const folders = office.companies.folders()
  const large = folders.flatMap(({ number, folder }) => (isLarge(folder) ? number : []))
  const sizes = folders.map(({ number, folder }) => ({ number, size: sizeOf(folder) }))
  const smallestFirst = sizes.sort((one, other) => one.size - other.size).map(({ number }) => number)
  // the sample has grown since it was noted
  const unseen = [...office.accounts.companiesWithoutOutline(), ...(sample ? [sample.number] : [])]
  closeOffice(office)
  return { due, smallestFirst, large, unseen, link }
}
