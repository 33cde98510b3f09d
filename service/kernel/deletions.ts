import {
  appendFileSync,
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import type { ReadCall } from './call'
import type { Company } from './company'
import { DETAILS_ID, Details } from './company-details'
import { companyKey } from './company-key'
import { hashOf, randomText } from './ids'
import type { Office } from './office'
import { OuterCall } from './outer-call'
import { endAllSessions } from './sessions'

/** Lies beside the data and in no copy of it: a copy that is brought back mustn't bring back what was deleted since. */
const LIST = 'deleted.jsonl'
/** Put there with a copy that was brought back, until the list was gone through. */
const TO_REPEAT = '.repeat-deletions'
const GOING = '.deleted-'

interface Deletion {
  company: number
  /** a number can come again once the accounts were lost; a key never does */
  key: string
  at: string
  /** whose own details were erased, where not all of the company went */
  person?: string
}

/** Deletes a company with all that lies in it; its nightly copies run out. */
export async function deleteCompany(call: OuterCall, number: number) {
  const { office, now } = call
  const { settings, accounts, companies } = office
  const company = companies.need(number)
  // Other processes may have it open for another minute: there nobody gets in any more.
  call.enter(number, inside => {
    inside.records(Details).change(DETAILS_ID, { state: 'closed' })
    endAllSessions(inside)
  })
  noteDeletion(settings.data, { company: number, key: fingerprint(company.key), at: now.toISOString() })
  accounts.forgetCompany(number)
  await rm(setAside(settings.data, number), { recursive: true })
}

/** Does again, after a copy was brought back, what its time didn't know of; finishes what was stopped half-way. */
export function repeatDeletions(office: Office) {
  const { data, masterKey } = office.settings
  const root = join(data, 'companies')
  if (!existsSync(root)) return
  if (existsSync(join(data, TO_REPEAT)))
    for (const deletion of deletions(data)) {
      const { company, key } = deletion
      const folder = join(root, String(company))
      if (existsSync(join(folder, 'key')) && fingerprint(companyKey(folder, masterKey)) === key)
        repeat(office, deletion)
    }
  for (const name of readdirSync(root).filter(name => name.startsWith(GOING)))
    rmSync(join(root, name), { recursive: true })
  rmSync(join(data, TO_REPEAT), { force: true })
}

function repeat(office: Office, { company, person, at }: Deletion) {
  const { accounts, settings, modules } = office
  if (person) {
    const call = new OuterCall(office, new Date(at), { ip: '', device: '' }, '')
    call.enter(company, inside => modules.forgetPerson?.(inside, person))
    accounts.forgetPerson(company, person, { at })
  } else {
    accounts.forgetCompany(company)
    setAside(settings.data, company)
  }
}

/** Once it is saved that somebody's own details are erased: nothing outside the company tells of them any more. */
export function noteForgotten(
  { company, office: { settings, accounts } }: ReadCall,
  person: string,
  at: string,
) {
  noteDeletion(settings.data, { company: company.number, key: fingerprint(company.key), at, person })
  accounts.forgetPerson(company.number, person, { at })
}

export const repeatDeletionsLater = (data: string) => writeFileSync(join(data, TO_REPEAT), '')

const noteDeletion = (data: string, deletion: Deletion) =>
  appendFileSync(join(data, LIST), `${JSON.stringify(deletion)}\n`, { mode: 0o600, flush: true })

function deletions(data: string): Deletion[] {
  if (!existsSync(join(data, LIST))) return []
  return readFileSync(join(data, LIST), 'utf8')
    .split('\n')
    .filter(Boolean)
    .map(line => JSON.parse(line))
}

/** At once, where a large one takes a while to go. */
function setAside(data: string, number: number) {
  const aside = join(data, 'companies', `${GOING}${number}-${randomText(4)}`)
  renameSync(join(data, 'companies', String(number)), aside)
  return aside
}

const fingerprint = (key: Company['key']) => hashOf(key.toString('base64'))
