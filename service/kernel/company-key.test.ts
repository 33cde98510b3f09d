import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { companyKey, makeCompanyKey } from './company-key'

test('with a master key, the folder alone opens nothing any more', () => {
  const folder = mkdtempSync(join(tmpdir(), 'vkx-'))
  makeCompanyKey(folder)
  const key = companyKey(folder)
  expect(companyKey(folder, 'the master key')).toEqual(key)
  expect(readFileSync(join(folder, 'key')).includes(key)).toBe(false)
  expect(companyKey(folder, 'the master key')).toEqual(key)
  expect(() => companyKey(folder)).toThrow('Set VKX_MASTER_KEY')
  expect(() => companyKey(folder, 'another one')).toThrow('another master key')
  rmSync(folder, { recursive: true })
})
