import { databaseOf } from './kernel/company-folder'
import { report } from './kernel/log'
import type { Office } from './kernel/office'
import { OuterCall } from './kernel/outer-call'
import { makeOutsideLink } from './kernel/private-keys'
import { growSample } from './kernel/sample'
import { Database } from './kernel/store/database'
import { foundCompany } from './shell'

const FOUNDER = {
  name: 'Ayesha Rahman',
  email: 'ayesha@padma.example',
  jobTitle: 'Managing director',
  gender: 'Female',
}
const FOUNDED = '2026-06-01T04:00:00Z'

/**
 * The company that a first start fills, so that there is something to see; an older one grows with the build. Once it was
 * deleted, there is none.
 */
export async function openSampleCompany(office: Office, now = new Date()) {
  const number = findSample(office) ?? (office.accounts.lastNumber() ? undefined : foundSample(office))
  if (!number) return undefined
  const company = office.companies.get(number)
  if (!company) throw new Error('The sample company is gone')
  await growSample(office, company, now).catch(error => report("the sample company's past", error))
  return { number, ownerLink: () => ownerLink(office, number, now) }
}

const findSample = ({ companies }: Office) =>
  companies.folders().find(({ folder }) => isSample(folder))?.number

/** Without bringing the company up to date: a start doesn't wait for that. */
function isSample(folder: string) {
  const db = new Database(databaseOf(folder))
  try {
    return Boolean(db.get("SELECT 1 FROM counter WHERE name = 'sample'"))
  } finally {
    db.close()
  }
}

function foundSample(office: Office) {
  const company = { name: 'Padma Garments', size: '11-50' }
  return foundCompany(outside(office, new Date(FOUNDED)), { company, founder: FOUNDER }, call => {
    call.company.count('sample')
    return call.company.number
  })
}

const ownerLink = (office: Office, number: number, now: Date) =>
  outside(office, now).enter(number, call => {
    const owner = call.modules.members.byEmail(call, FOUNDER.email)
    return makeOutsideLink(call, 'sign-in', owner?.id ?? '', { hours: 24 })
  })

const outside = (office: Office, now: Date) => new OuterCall(office, now, { ip: '', device: 'sample' }, '')
