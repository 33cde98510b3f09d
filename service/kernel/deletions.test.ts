/*
 * Checks that erased people stay erased, both when an older copy is put back and in the raw bytes
 * of the company's database. One test erases four people after a backup, brings that copy back in
 * two ways and runs `repeatDeletions`, which works from the list beside the data. The other
 * follows a rare letter through the word index until a merge drops it. Both move the company's
 * clock forward with `pass`, since the noting and merging are jobs put off with `later`.
 */
import { cpSync, readFileSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import type { JobStep } from '../../model/hiring/steps'
import { openStaffedCompany } from '../testing'
import { applied, openJob, someApplication } from '../testing-hiring'
import { backUp, restore } from './backup'
import { companyFolder } from './company-folder'
import { listErased, repeatDeletions } from './deletions'
import { nextMorning } from './next-morning'
import { closeOffice, openOffice } from './office'

/** Whoever applies has nothing to answer. */
const CALL = { id: 's1', t: 'Video call', kind: 'call', blocks: [] } satisfies JobStep

test('an older copy brings back nobody whose details were erased, whatever they were here', async () => {
  const company = openStaffedCompany()
  const { office, clock, ids } = company
  const { settings, modules } = office
  const owner = company.as('ayesha')
  const kamal = { name: 'Kamal Uddin', phone: '01711000001', channel: 'Referral' }
  const { id: lead = '' } = (await owner.rpc('leads.add', kamal)) as { id?: string }
  const joiner = company.add({ name: 'Sumi Khatun', status: 'Invited', role: 'member' }).id
  const { id: job = '' } = await openJob(company, ids.nila)
  const rina = await someApplication(company, job, { email: 'rina@mail.test', name: 'Rina Begum' })
  const other = await openJob(company, ids.nila, { form: [], steps: [CALL] })
  await applied(company, other.slug, { email: 'jamil@mail.test', name: 'Jamil Hossain' })
  // Searches the stored text itself, history included, so a name left in any field of these tables
  // counts. A name found in two tables comes twice, hence the sets below.
  const told = () =>
    ['person', 'lead', 'application', 'answer_sheet', 'notification', 'history'].flatMap(name =>
      company.inside(({ company: { db } }) => {
        const table = name === 'history' ? name : `rec_${name}`
        const column = name === 'history' ? 'change' : 'doc'
        const rows = db.all<{ text: string }>(`SELECT ${column} AS text FROM ${table}`)
        return [...new Set(rows.flatMap(({ text }) => text.match(/Kamal|Sumi|Rina|Jamil/g) ?? []))]
      }),
    )
  expect(new Set(told())).toEqual(new Set(['Kamal', 'Sumi', 'Rina', 'Jamil']))

  const copy = await backUp(office, join(settings.data, 'copy'))
  // Four ways to go: an erased lead, a removed person, an erased application, and an applicant who
  // goes with the job.
  await owner.rpc('leads.erase', lead, 'Kamal asked for it')
  await owner.rpc('people.remove', joiner)
  await company.as('nila').rpc('hiring.decide', rina, 'reject', { silent: true })
  await owner.rpc('hiring.app.erase', rina, 'Rina asked for it')
  await owner.rpc('hiring.job.close', other.id)
  await owner.rpc('hiring.job.remove', other.id, { withApplicants: true })
  await company.pass({ minutes: 1 })
  expect(told()).toEqual([])
  // The list outlives the erasure, so it may hold ids but no names or mail addresses.
  expect(readFileSync(join(settings.data, 'deleted.jsonl'), 'utf8')).not.toMatch(/Kamal|Sumi|Rina|Jamil|@/)

  const folder = companyFolder(settings.data, company.number)
  const fetchFolder = () => {
    rmSync(folder, { recursive: true })
    cpSync(companyFolder(copy, company.number), folder, { recursive: true })
  }
  for (const bringBack of [fetchFolder, () => restore(settings, copy, clock.now)]) {
    closeOffice(office)
    bringBack()
    // Assigned into the same object, so that whatever already holds `office` works with the
    // reopened one.
    Object.assign(office, openOffice(settings, modules.list))
    // Without this, the last check would also pass if the copy had brought back nobody.
    expect(told()).not.toEqual([])
    // as the start before noted
    office.accounts.noteMissing([])
    await repeatDeletions(office)
    await company.pass({ seconds: 1 })
    expect(told()).toEqual([])
  }
  company.close()
})

test('what an index still has of somebody who was erased leaves the file by the next morning', async () => {
  const company = openStaffedCompany()
  const owner = company.as('ayesha')
  // `place` needs two digits: 10 to 50 give distinct numbers of eleven digits.
  const add = async (name: string, place: number) => {
    const lead = { name, phone: `017110000${place}`, channel: 'Referral' }
    return ((await owner.rpc('leads.add', lead)) as { id?: string }).id ?? ''
  }
  // a letter that nobody else has in their name, as the index holds no whole words
  const sumi = await add('Sumi ৠৠ', 10)
  // with few in it, so large a part goes with one that it is merged at once
  for (let place = 11; place < 51; place++) await add(`Prospect${place} Das`, place)
  const isKept = () => {
    const { db, folder } = company.office.companies.need(company.number)
    // Recent changes may still lie in the write-ahead log; this moves them into the file that is
    // read next.
    db.script('PRAGMA wal_checkpoint(TRUNCATE)')
    return readFileSync(join(folder, 'company.db')).includes('ৠ')
  }
  await owner.rpc('leads.erase', sumi, 'They asked for it')
  await company.pass({ minutes: 1 })
  expect(isKept()).toBe(true)
  // as what was kept long enough goes each morning, somebody is erased while the indexes are merged
  company.inside(call => {
    // A millisecond after the merge is due. Even with no ids, `listErased` asks for another merge
    // a morning later, which mustn't put off what is left of this one.
    const at = new Date(nextMorning(call.now).getTime() + 1)
    call.later(listErased, { who: 'applicant', ids: [], at: at.toISOString() }, { at, key: 'next' })
  })
  await company.pass({ days: 1 })
  expect(isKept()).toBe(false)
  company.close()
})
