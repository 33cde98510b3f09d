import type { CompanyOutline } from '../../model/operator/company-outline'
import { ReadCall } from './call'
import { report } from './log'
import type { Office } from './office'
import { provedOperators } from './operators'

const EVERY = 60_000
/** Others want the process as well. */
const AT_ONCE = 50

/**
 * Keeps what lists of companies show in `accounts.db`, so that drawing one opens no company. It is noted once a minute
 * for all that changed: a write with each change would halve the speed of saving.
 */
export class Outlines {
  private readonly changed = new Set<number>()
  private readonly timer: NodeJS.Timeout

  constructor(private readonly ask: (companies: number[]) => Promise<unknown>) {
    this.timer = setInterval(() => {
      const changed = [...this.changed]
      this.changed.clear()
      void this.note(changed)
    }, EVERY).unref()
  }

  mark(company: number) {
    this.changed.add(company)
  }

  stop() {
    clearInterval(this.timer)
  }

  async note(companies: number[]) {
    for (let from = 0; from < companies.length; from += AT_ONCE) {
      const some = companies.slice(from, from + AT_ONCE)
      await this.ask(some).catch(error => {
        report('noting what companies look like', error)
        for (const company of some) this.changed.add(company)
      })
    }
  }
}

/** Looks at companies anew; one that is gone is forgotten. */
export function noteOutlines(office: Office, { companies, now }: { companies: number[]; now: number }) {
  const rows = companies.map(number => ({ number, outline: outlineOf(office, number, new Date(now)) }))
  office.accounts.noteOutlines(rows)
  for (const number of companies) {
    const company = office.companies.get(number)
    if (!company) continue
    const call = new ReadCall(company, office, new Date(now))
    for (const { outline } of office.modules.list) outline?.note?.(call)
  }
}

function outlineOf(office: Office, number: number, now: Date): CompanyOutline | undefined {
  // one that was deleted may still be open here
  const company = office.accounts.lists(number) && office.companies.get(number)
  // of one whose folder is missing, operators still see what was known
  if (!company) return office.accounts.lists(number) ? office.accounts.outline(number) : undefined
  const call = new ReadCall(company, office, now)
  const parts = office.modules.list.flatMap(module => module.outline?.read?.(call) ?? [])
  const before = office.accounts.outline(number)
  const whole = Object.assign({}, ...parts) as CompanyOutline
  // whoever proved an address in an earlier session has done so, as long as it is still an owner's
  const proved = new Set([...provedOperators(company), ...(before?.operators ?? [])])
  return {
    ...whole,
    operators: whole.owners.map(({ email }) => email).filter(email => proved.has(email)),
    lastSeen:
      company.db.get<{ at: string | null }>('SELECT MAX(seen) AS at FROM session')?.at ??
      before?.lastSeen ??
      '',
    // once done, it stays so: whoever removes the only lead has tried the app all the same
    verified: Boolean(before?.verified || whole.verified),
    activated: Boolean(before?.activated || parts.some(({ activated }) => activated)),
  }
}
