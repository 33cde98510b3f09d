/*
 * Takes one folder from a plain key to a sealed one and checks which master keys open it at each
 * stage.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { companyKey, makeCompanyKey, sealCompanyKey } from './company-key'

test('with a master key, the folder alone opens nothing any more', () => {
  const folder = mkdtempSync(join(tmpdir(), 'vkx-'))
  makeCompanyKey(folder)
  // A stored key of 32 bytes is returned whatever master key is given.
  const key = companyKey(folder, 'a master key that nothing is sealed with yet')
  expect(companyKey(folder)).toEqual(key)
  // The second round finds no plain key and must not seal the sealed one again.
  for (let start = 0; start < 2; start++) sealCompanyKey(folder, 'the master key')
  expect(readFileSync(join(folder, 'key')).includes(key)).toBe(false)
  expect(companyKey(folder, 'the master key')).toEqual(key)
  expect(() => companyKey(folder)).toThrow('Set VKX_MASTER_KEY')
  expect(() => companyKey(folder, 'another one')).toThrow('another master key')
  expect(() => makeCompanyKey(folder)).toThrow('has a key already')
  rmSync(folder, { recursive: true })
})
