/*
 * Each file not yet sealed is written anew as a draft among the uploads, then renamed over the old
 * one, so readers find either whole version. The run is marked done only after the last file; one
 * that broke off starts over and skips what is sealed.
 */
import { existsSync } from 'node:fs'
import { open, readdir, readFile, rename, stat, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { randomText } from '../ids'
import type { Office } from '../office'
import { fileKeyOf, isSealed, MARK, sealContent } from './sealed-content'

const DONE = 'files:sealed'

/** Seals what an older build stored as it came, one file after the other, while people work. */
export async function sealOlderFiles(office: Office, { company: number }: { company: number }) {
  const company = office.companies.get(number)
  if (!company || company.db.get('SELECT 1 FROM counter WHERE name = ?', DONE)) return
  const key = fileKeyOf(company.key)
  for (const name of await readdir(company.files)) {
    const path = join(company.files, name)
    const wasSwept = !existsSync(path)
    if (wasSwept || isSealed(await beginningOf(path))) continue
    const { atime, mtime } = await stat(path)
    const draft = join(company.uploads, randomText())
    await writeFile(draft, sealContent(key, await readFile(path)), { flush: true })
    // The sweep judges by this time how long a file without a record has lain here.
    await utimes(draft, atime, mtime)
    await rename(draft, path)
  }
  company.count(DONE)
}

async function beginningOf(path: string) {
  const file = await open(path)
  // A file shorter than the mark leaves zeros at the end, and so counts as unsealed.
  const { buffer } = await file.read(Buffer.alloc(MARK.length), 0, MARK.length, 0)
  await file.close()
  return buffer
}
