import { crewOfThreads } from './kernel/crew'
import { say } from './kernel/log'
import { ModuleSet } from './kernel/module'
import { closeOffice, openOffice } from './kernel/office'
import { createService } from './kernel/server'
import { readSettings } from './kernel/settings'
import { modules } from './modules'

const settings = readSettings()
const office = openOffice(settings, modules)
const due = office.accounts.companies()
closeOffice(office)

const service = createService({
  crew: crewOfThreads(new URL('./worker.js', import.meta.url)),
  modules: new ModuleSet(modules),
  client: new URL('../client', import.meta.url).pathname,
  data: settings.data,
  now: Date.now,
})
for (const company of due) service.alarm.set(company.number, company.due)

service.server.listen(settings.port, () => say(`VexoKX is open at ${settings.origin}`))

for (const signal of ['SIGINT', 'SIGTERM'] as const)
  process.on(signal, async () => {
    await service.close()
    process.exit()
  })
