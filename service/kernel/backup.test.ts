import { rmSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { openTestCompany } from '../testing'
import { backUp, restore } from './backup'
import { closeOffice, openOffice } from './office'
import { rebuildAccounts } from './rebuild-accounts'

test('a copy brings everything back, and the accounts can be made anew from the companies', async () => {
  const company = openTestCompany()
  const { office, clock } = company
  const { data } = office.settings
  const { t } = company.as('ayesha')
  const copy = await backUp(office, clock.now, join(data, 'copy'))
  company.add({ name: 'Rafi Islam', role: 'member' })
  closeOffice(office)

  restore(data, copy, clock.now)
  for (const end of ['', '-wal', '-shm']) rmSync(join(data, `accounts.db${end}`), { force: true })
  const reopened = openOffice(office.settings, office.modules.list)
  rebuildAccounts(reopened, clock.now)
  expect(reopened.accounts.companiesOf('ayesha@meghna.test')).toEqual([1])
  expect(reopened.accounts.addCompany()).toBe(2)
  Object.assign(office, reopened)
  expect((await company.with({ t }).rpc('people.dir')).map(person => person.name)).toEqual(['Ayesha Rahman'])
  company.close()
})
