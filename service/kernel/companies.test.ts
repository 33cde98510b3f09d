/*
 * Visits a hundred companies while an earlier visit holds on to the first, and counts the distinct
 * database files open through Linux's `/proc/self/fd`.
 */
import { existsSync, mkdtempSync, readdirSync, readlinkSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { Companies } from './companies'

test.skipIf(!existsSync('/proc/self/fd'))(
  'of many companies visited in turn few stay open, and each as long as somebody is at it',
  () => {
    const data = mkdtempSync(join(tmpdir(), 'vkx-'))
    const companies = new Companies({ data, masterKey: undefined }, [])
    const openFiles = () =>
      new Set(
        readdirSync('/proc/self/fd').flatMap(file => {
          try {
            const path = readlinkSync(`/proc/self/fd/${file}`)
            return path.startsWith(data) && path.endsWith('company.db') ? path : []
          } catch {
            // A descriptor can be gone before its link is read, such as the one that listed the
            // folder.
            return []
          }
        }),
      ).size
    const waiting = companies.visit()
    const first = waiting.get(1) ?? waiting.create(1)
    for (let number = 2; number <= 100; number++) {
      const visit = companies.visit()
      visit.create(number)
      expect(visit.get(number)).toBe(visit.get(number))
      visit.leave()
    }
    // Company 1, which `waiting` still holds, and the 30 unused ones that `leave` keeps: 71 to
    // 100, the latest used.
    expect(openFiles()).toBe(31)
    expect(first.areaVersions()).toEqual({})
    expect(companies.visit().get(1)).toBe(first)

    companies.closeAll()
    expect(openFiles()).toBe(0)
    rmSync(data, { recursive: true })
  },
)
