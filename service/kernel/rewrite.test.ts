import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { openTestCompany } from '../testing'
import type { Crew } from './crew'
import { rewriteCompanies } from './rewrite'
import { Rewriting } from './rewriting'

test('what an older build left in the free space of a file is gone, and all else is found as before', async () => {
  const company = openTestCompany()
  const { office, number } = company
  for (const name of ['Rafi Islam', 'Lipi Akter']) company.add({ name, role: 'member' })
  const { db, folder } = office.companies.need(number)
  // With this off, SQLite leaves the bytes of a deleted row in the file.
  db.script('PRAGMA secure_delete = OFF')
  db.run("INSERT INTO removed (kind, id, seq) VALUES ('person', 'Sumi Khatun', 1)")
  db.run("DELETE FROM removed WHERE id = 'Sumi Khatun'")
  // The checkpoint first moves what the write-ahead log holds into the file that is read here.
  const isKept = () => {
    db.script('PRAGMA wal_checkpoint(TRUNCATE)')
    return readFileSync(join(folder, 'company.db')).includes('Sumi Khatun')
  }
  expect(isKept()).toBe(true)

  const mayBegin = vi.fn(async () => true)
  await rewriteCompanies(office.settings.data, mayBegin)
  // The second run finds the mark of the first, so it doesn't ask `mayBegin` again.
  await rewriteCompanies(office.settings.data, mayBegin)
  expect(mayBegin.mock.calls).toEqual([[number]])
  expect(isKept()).toBe(false)
  // the word index names records by the number of their row
  const { groups } = await company.as('ayesha').rpc('search.all', 'Lipi')
  expect(JSON.stringify(groups)).toContain('Lipi Akter')
  company.close()
})

test('whoever wants something of a company goes before its file is rewritten', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'vkx-rewriting-'))
  const begun = join(folder, 'begun')
  const script = join(folder, 'rewriter.mjs')
  // Once allowed, it loops until it is killed; refused, it disconnects and exits.
  writeFileSync(
    script,
    `import { writeFileSync } from 'node:fs'
     process.on('message', mayBegin => {
       if (!mayBegin) return process.disconnect()
       writeFileSync(${JSON.stringify(begun)}, '')
       for (;;);
     })
     process.send(7)`,
  )
  const rewriting = new Rewriting(script, folder)
  const crew = rewriting.besides({ ask: async () => 'saved' } as unknown as Crew)
  const save = (company: number) => crew.ask('runShortJobs', {} as never, { changes: company })
  const night = rewriting.work()
  // Company 8 isn't being rewritten, so the worker lives on.
  await save(8)
  await vi.waitFor(() => expect(existsSync(begun)).toBe(true), { timeout: 60_000 })
  // This kills the worker; the next one is refused company 7 and exits without a signal, which
  // ends the night.
  expect(await save(7)).toBe('saved')
  await night
  rmSync(folder, { recursive: true })
})
