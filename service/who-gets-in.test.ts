/*
 * Calls the office's methods as callers of different standing, with arguments that fit nothing,
 * and writes down who gets past the refusal at the door. Outer methods and streams are left out.
 * `letsIn` turns one call into yes or no, `insiders` asks it for the five roles first and then for
 * the members who have something more or less, and the sorted answers are held against a snapshot,
 * so a changed right shows up as a changed line.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { AccessRules } from '../model/access'
import type { CompliancePermission } from '../model/people/access-levels'
import type { MethodName } from '../model/rpc'
import { linkOf, type Method, siteCallerOf } from './kernel/method'
import { Refusal } from './kernel/refusal'
import { People } from './people'
import { openStaffedCompany, type StaffedCompany } from './testing'

/** Members who may do one thing more, or less, than Rafi. */
const MORE: Record<string, { permissions?: CompliancePermission[]; areas?: AccessRules['areas'] }> = {
  compliance: { permissions: ['upload'] },
  filings: { permissions: ['see_all', 'add', 'assign', 'dates', 'edit_any', 'upload', 'notify', 'ask'] },
  salary: { permissions: ['payroll'] },
  'salary-view': { permissions: ['payroll'], areas: { payroll: 'view' } },
  book: { permissions: ['secretarial'] },
  'money-view': { areas: { accounting: 'view' } },
  'money-records': { areas: { accounting: 'lead' } },
  finance: { areas: { accounting: 'admin' } },
  'social-view': { areas: { social: 'view' } },
}

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  for (const [name, { permissions = [], areas = {} }] of Object.entries(MORE)) {
    const { id } = company.add({ name, role: 'member', access: { areas, deny: [] } })
    company.inside(call => call.records(People).change(id, { compliance: permissions }))
  }
})
afterAll(() => company.close())

const ROLES = { guest: 'adnan', member: 'rafi', manager: 'tanvir', admin: 'farhana', owner: 'ayesha' }

test('every method lets in whom the table says', async () => {
  const { modules } = company.office
  const rows = []
  for (const [fn, method] of modules.methods) {
    if (method.kind === 'outer' || modules.streams.has(fn)) continue
    const link = linkOf(method)
    const site = siteCallerOf(method)
    // Without a site, a caller who brings nothing has to be refused, even where a link would open
    // the method. `fn` stands in the pair so that a failure names it.
    if (!site) expect([fn, await letsIn(company.with({}), fn, method)]).toEqual([fn, false])
    const outsiders =
      (link && `whoever has the link “${link}”`) || (site && `each ${site} of the careers site`)
    rows.push(`${fn}: ${outsiders || (await insiders(fn, method))}`)
  }
  await expect(`${rows.sort().join('\n')}\n`).toMatchFileSnapshot('who-gets-in.txt')
})

/** The least role that gets in, then who does beside it, or doesn't. */
async function insiders(fn: string, method: Method) {
  const getsIn = async (who: string, as?: string) => letsIn(signedIn(who, as), fn, method)
  const roles = []
  for (const [role, who] of Object.entries(ROLES)) if (await getsIn(who)) roles.push(role)
  const isOpen = roles.includes('member')
  const others = []
  for (const who of Object.keys(MORE)) if ((await getsIn(who)) !== isOpen) others.push(who)
  const hidden = isOpen && method.kind === 'read' && !(await getsIn('ayesha', company.ids.rafi))
  // `ROLES` runs from least to most, and whoever gets in must be its tail: three roles have to be
  // manager, admin and owner. With none, `slice(-0)` gives all five, so a method that lets no role
  // in fails too.
  expect([fn, roles]).toEqual([fn, Object.keys(ROLES).slice(-roles.length)])
  return [
    `from ${roles[0]}`,
    others.length && `${isOpen ? 'not' : 'and'} ${others.join(', ')}`,
    hidden && 'nobody in their place',
  ]
    .filter(Boolean)
    .join('; ')
}

const sessions = new Map<string, ReturnType<StaffedCompany['as']>>()
function signedIn(who: string, as?: string) {
  const key = `${who} ${as}`
  const session = sessions.get(key) ?? company.as(who, as ? { as } : {})
  sessions.set(key, session)
  return session
}

/** What no argument takes: whoever may call is told so, nobody else is asked what they send. */
const UNFIT = { nothing: ['takes', 'this'] }

async function letsIn({ rpc }: Pick<ReturnType<StaffedCompany['as']>, 'rpc'>, fn: string, { takes }: Method) {
  try {
    await rpc(fn as MethodName, ...(takes.map(() => UNFIT) as never))
    // Signing out ends the cached session that called, so the next method must sign in anew.
    if (fn === 'auth.out') sessions.clear()
    return true
  } catch (error) {
    // Any other refusal comes from behind the door: the caller was let in and the argument was
    // turned down.
    if (error instanceof Refusal) return !['forbidden', 'auth', 'expired'].includes(error.code)
    throw error
  }
}
