import { crewOfThreads } from './kernel/crew'
import { say } from './kernel/log'
import { ModuleSet } from './kernel/module'
import { closeOffice, openOffice } from './kernel/office'
import { createService } from './kernel/server'
import { readSettings } from './kernel/settings'
import { modules } from './modules'
import { openSampleCompany } from './sample-company'

const settings = readSettings()
const { due, link } = await prepare()

const service = createService({
  crew: crewOfThreads(new URL('./worker.js', import.meta.url)),
  modules: new ModuleSet(modules),
  client: new URL('../client', import.meta.url).pathname,
  data: settings.data,
  now: Date.now,
})
for (const company of due) service.alarm.set(company.number, company.due)

service.server.on('error', (error: NodeJS.ErrnoException) => {
  say(
    error.code === 'EADDRINUSE'
      ? `Port ${settings.port} is taken. Stop what runs there, or choose another: PORT=8081 npm start`
      : `VexoKX couldn't open: ${error.message}`,
  )
  process.exit(1)
})
service.server.listen(settings.port, () => {
  say(`\nVexoKX is open at ${settings.origin}`)
  if (link) say(`Sign in as the owner of the sample company, once, within a day:\n${link}\n`)
})

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.on(signal, async () => {
    await service.close()
    process.exit()
  })

/** What must be done before the threads begin. */
async function prepare() {
  const office = openOffice(settings, modules)
  const sample = settings.sample ? await openSampleCompany(office) : undefined
  const link = sample?.ownerLink()
  const due = office.accounts.companies()
  closeOffice(office)
  return { due, link }
}
