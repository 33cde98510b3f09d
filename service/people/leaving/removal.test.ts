/*
 * Checks what removing a person leaves behind, with a new test company opened before each test and
 * closed after it. The first test plants a marker text in records about a joiner, removes the
 * joiner through `people.remove` and then searches the database's tables, once for the marker and
 * once for the person's id. The second builds a small chain of managers, removes the one in the
 * middle and reads whom the others report to afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { keepFile } from '../../kernel/files/keep-file'
import { openTestCompany, type TestCompany } from '../../testing'
import { addPerson } from '../add-person'
import { People } from '../people'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => company.close())

const SECRET = 'told in confidence'
const FILE = { name: SECRET, mime: 'text/plain', size: 1, sha256: 'ab' }

test('what any kind keeps about somebody goes with them, with its files and its history, unless it outlives them', async () => {
  const id = company.inside(call => {
    const joiner = {
      name: 'Sadia Afrin',
      email: 'sadia@meghna.test',
      role: 'member',
      status: 'Invited',
    } as const
    const { id } = addPerson(call, joiner)
    // A kind that outlives the person gets the marker only in fields it names as personal; other
    // kinds fall back to `note`. People is skipped, as addPerson has made that record already.
    for (const { about, outlives, personal = outlives ? [] : ['note'], ...kind } of call.modules.kinds) {
      if (!about || kind.name === People.name) continue
      const records = call.records({ ...kind, about, personal })
      const told = Object.fromEntries(personal.map(field => [field, SECRET]))
      const record = records.add({ ...told, [about]: id })
      records.change(record.id, { changed: true })
      if (!outlives) keepFile(call, FILE, { owner: `${kind.name}:${record.id}` })
    }
    return id
  })
  await company.as('ayesha').rpc('people.remove', id)
  // eraseJoiner puts off part of its work with `call.later`, so time moves on before the tables
  // are read.
  await company.pass({ seconds: 1 })

  // Turning a whole row into JSON means the search needn't know the columns, and also finds an id
  // inside a longer text, such as a file owner written as `kind:id`.
  const tablesWith = (text: string) =>
    company.inside(({ company: { db } }) =>
      db
        .all<{ name: string }>("SELECT name FROM sqlite_master WHERE type = 'table'")
        .map(({ name }) => name)
        .filter(name => db.all(`SELECT * FROM ${name}`).some(row => JSON.stringify(row).includes(text))),
    )
  expect(tablesWith(SECRET)).toEqual([])
  // the log of who opened their identity number, papers that they signed, the places of what they said to
  // others, the incentives they earned, what the assistant cost and changed for them, and that something was
  // removed
  expect(tablesWith(id)).toEqual([
    'removed',
    'rec_disclosure',
    'rec_sign_signer',
    'rec_work_comment',
    'rec_work_update',
    'rec_chat_message',
    'rec_incentive_switch',
    'rec_incentive_entry',
    'rec_incentive_statement',
    'rec_vexo_use',
    'rec_vexo_use_sum',
    'rec_vexo_deed',
  ])
})

test('people who were to report to a joiner that never came report to the next above', async () => {
  const { id: above } = company.add({ name: 'Nila Das', role: 'manager' })
  const { id: joiner } = company.add({
    name: 'Sadia Afrin',
    role: 'member',
    status: 'Invited',
    signIn: false,
    managerId: above,
  })
  const { id: rafi } = company.add({ name: 'Rafi Islam', role: 'member', managerId: joiner })
  const { id: mita } = company.add({
    name: 'Mita Das',
    role: 'member',
    managerId: rafi,
    otherManagerIds: [joiner, above],
  })
  await company.as('ayesha').rpc('people.remove', joiner)
  const managersOf = (id: string) =>
    company.inside(call => {
      const { managerId, otherManagerIds } = call.records(People).need(id)
      return [managerId, ...otherManagerIds]
    })
  // Rafi moves up from the joiner to `above`. Mita keeps Rafi, and her others, [joiner, above],
  // shrink to [above] without naming `above` twice.
  expect([managersOf(rafi), managersOf(mita)]).toEqual([[above], [rafi, above]])
})
