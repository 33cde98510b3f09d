import {
  appendFileSync,
  createReadStream,
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { createInterface } from 'node:readline'
import type { ChangeCall } from './call'
import { DETAILS_ID, Details } from './company-details'
import { companyFolder, isFetched, mayUse } from './company-folder'
import { keyMark, markOf } from './company-key'
import { dropErasedWords } from './erased-words'
import { randomText } from './ids'
import { job } from './job'
import { report, say } from './log'
import type { Office } from './office'
import { OuterCall } from './outer-call'
import { endAllSessions } from './sessions'

/** Lies beside the data and in no copy of it: a copy that is brought back mustn't bring back what was deleted since. */
const LIST = 'deleted.jsonl'
const WHOLE = { mode: 0o600, flush: true }
/** Put there with a copy or a company that was brought back, until the list was gone through. */
const TO_REPEAT = '.repeat-deletions'
const GOING = '.deleted-'
/** Lies in the folder of a company that came from another cell: what it erased there, until that is listed here. */
export const ERASED_ELSEWHERE = 'erased-elsewhere.jsonl'

interface Deletion {
  company: number
  /** a number can come again once the accounts were lost; a key never does */
  key: string
  at: string
  /** whose details were erased, where not all of the company went */
  erased?: Erased
  /** how older builds noted somebody who deleted their account */
  person?: string
}

/** People as one module knows them, by ids that tell nothing of them and are never given to anybody else. */
interface Erased {
  /** as that module's `erases` names them */
  who: string
  ids: string[]
}

/** Deletes a company with all that lies in it; its nightly copies run out. What it has elsewhere, `instead` takes back. */
export async function deleteCompany(call: OuterCall, number: number, instead: number) {
  const { office, now } = call
  const { settings, accounts, companies, modules } = office
  const company = companies.need(number)
  // Other processes may have it open for another minute: there nobody gets in any more.
  const leaving = call.enter(number, inside => {
    inside.records(Details).change(DETAILS_ID, { state: 'closed' })
    endAllSessions(inside)
    return modules.list.flatMap(module => module.leaves?.(inside) ?? [])
  })
  noteDeletion(settings.data, { company: number, key: markOf(company.key), at: now.toISOString() })
  accounts.forgetCompany(number)
  call.enter(instead, inside => {
    for (const leave of leaving) leave(inside)
  })
  await rm(setAside(settings.data, number), { recursive: true })
}

/** One whose folder is lost for good; by its `keys`, copies that still hold it are known. */
export function deleteLost({ office, now }: OuterCall, company: number, keys: string[]) {
  for (const key of keys) noteDeletion(office.settings.data, { company, key, at: now.toISOString() })
  office.accounts.forgetCompany(company)
}

/**
 * Does again, after a copy or a company was brought back, what its time didn't know of; finishes what was stopped
 * half-way.
 */
export async function repeatDeletions(office: Office) {
  const { data } = office.settings
  const root = join(data, 'companies')
  if (!existsSync(root)) return
  listErasedElsewhere(data)
  const missing = office.accounts.missing()
  // one that was deleted while its disk was missing may be here again
  const isBack = ({ number, folder }: { number: number; folder: string }) =>
    !office.accounts.lists(number) || Boolean(missing && (missing.includes(number) || isFetched(folder)))
  if (office.companies.takingIn().folders().some(isBack)) repeatDeletionsLater(data)
  if (existsSync(join(data, TO_REPEAT)) && (await repeatAll(office))) rmSync(join(data, TO_REPEAT))
  for (const name of readdirSync(root).filter(name => name.startsWith(GOING)))
    rmSync(join(root, name), { recursive: true })
}

/** Whether all went well; else the next start tries again. */
async function repeatAll(office: Office) {
  let isDone = true
  for (const [company, deletions] of await deletionsByCompany(office.settings)) {
    if (deletions.some(({ erased }) => !erased)) {
      say(`Company ${company} was deleted: its folder, which came back, is removed.`)
      office.accounts.forgetCompany(company)
      setAside(office.settings.data, company)
      continue
    }
    const companies = office.companies.takingIn().visit()
    for (const deletion of deletions)
      try {
        eraseAgain({ ...office, companies }, deletion)
      } catch (error) {
        report(`erasing again what a copy brought back to company ${company}`, error)
        isDone = false
      }
    companies.leave()
  }
  return isDone
}

function eraseAgain(office: Office, { company, at, erased: { who, ids } = { who: '', ids: [] } }: Deletion) {
  const call = new OuterCall(office, new Date(at), { ip: '', device: '' }, '')
  call.enter(company, inside => {
    for (const id of ids) office.modules.erases.get(who)?.(inside, id)
    dropErasedWords(inside)
  })
}

/** Has people's details erased again whenever an older copy brings them back. */
export function keepErased(call: ChangeCall, who: string, ids: string[]) {
  if (ids.length)
    call.later(listErased, { who, ids, at: call.now.toISOString() }, { key: `${who} ${ids[0]}` })
}

/** Once it is saved: what is undone with its transaction was never erased. */
export const listErased = job<Erased & { at: string }>('erased', {
  always: true,
  run: (call, { at, ...erased }) => noteErased(call, erased, at),
})

export function noteErased(call: ChangeCall, erased: Erased, at: string) {
  const { company, office } = call
  const { number, key } = company
  noteDeletion(office.settings.data, { company: number, key: markOf(key), at, erased })
  dropErasedWords(call)
}

/** Sends along with a company's folder what older copies in the next cell mustn't bring back either. */
export async function packErased(settings: Office['settings'], company: number) {
  const { data } = settings
  listErasedElsewhere(data)
  const deletions = (await deletionsByCompany(settings)).get(company) ?? []
  const lines = deletions.filter(({ erased }) => erased).map(deletion => JSON.stringify(deletion))
  writeFileSync(join(companyFolder(data, company), ERASED_ELSEWHERE), lines.join('\n'), WHOLE)
}

/** The file stays, emptied: it tells that the company came from another cell. */
export function listErasedElsewhere(data: string) {
  const root = join(data, 'companies')
  if (!existsSync(root)) return
  for (const file of readdirSync(root).map(name => join(root, name, ERASED_ELSEWHERE))) {
    const lines = mayUse(file) && readFileSync(file, 'utf8')
    if (!lines) continue
    appendFileSync(join(data, LIST), `\n${lines}\n`, WHOLE)
    writeFileSync(file, '', WHOLE)
  }
}

export const repeatDeletionsLater = (data: string) => writeFileSync(join(data, TO_REPEAT), '')

/** On a line of its own, also after one that a full disk cut off. */
const noteDeletion = (data: string, deletion: Deletion) =>
  appendFileSync(join(data, LIST), `\n${JSON.stringify(deletion)}\n`, WHOLE)

/** Lets a company come back that was deleted by mistake; who was erased in it stays erased. Answers whether it was deleted. */
export async function takeBackDeletion(data: string, company: number) {
  const list = join(data, LIST)
  const draft = `${list}-new`
  writeFileSync(draft, '', WHOLE)
  let isFound = false
  if (existsSync(list))
    for await (const line of createInterface({ input: createReadStream(list) })) {
      if (!line.endsWith('}')) continue
      const deletion: Deletion = JSON.parse(line)
      const isIt = deletion.company === company && !deletion.erased && !deletion.person
      if (isIt) isFound = true
      else appendFileSync(draft, `${line}\n`)
    }
  // on the disk before it counts
  appendFileSync(draft, '', WHOLE)
  if (isFound) renameSync(draft, list)
  else rmSync(draft)
  return isFound
}

/** Of the companies that are here. */
async function deletionsByCompany({ data, masterKey }: Office['settings']) {
  const found = new Map<number, Deletion[]>()
  if (!existsSync(join(data, LIST))) return found
  const keys = new Map<number, string>()
  const keyOf = (company: number) => {
    const key = keyMark(companyFolder(data, company), masterKey)
    keys.set(company, key)
    return key
  }
  // after some years, it is longer than a text can be
  for await (const line of createInterface({ input: createReadStream(join(data, LIST)) })) {
    // what a full disk cut off was refused, and not done
    if (!line.endsWith('}')) continue
    const { person, ...deletion }: Deletion = JSON.parse(line)
    const { company, key } = deletion
    if ((keys.get(company) ?? keyOf(company)) !== key) continue
    if (person) deletion.erased = { who: 'person', ids: [person] }
    const others = found.get(company) ?? []
    found.set(company, others)
    others.push(deletion)
  }
  return found
}

/** At once, where a large one takes a while to go. */
function setAside(data: string, number: number) {
  const aside = join(data, 'companies', `${GOING}${number}-${randomText(4)}`)
  renameSync(companyFolder(data, number), aside)
  return aside
}
