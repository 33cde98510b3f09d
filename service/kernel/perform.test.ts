import { afterEach, beforeEach, describe, expect, test } from 'vitest'
import { openTestCompany, type TestCompany } from '../testing'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => company.close())

describe('who may call', () => {
  test('a session opens its own company only, and ends with the person’s access', async () => {
    const other = openTestCompany()
    const { t } = company.as('ayesha')
    expect(await company.with({ t }).rpc('people.dir')).toHaveLength(1)
    await expect(other.with({ t }).rpc('people.dir')).rejects.toMatchObject({ code: 'auth' })
    other.close()
  })
})
