import { readdirSync, statfsSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { canBeOpened, companyFolder, databaseOf, isFetched } from './company-folder'
import { Database } from './store/database'

const DONE = 'rewritten'

/**
 * Writes the files of older companies anew, each once: what was erased before `secure_delete` still lies in their free
 * space. Nobody can save in one meanwhile, so `mayBegin` is asked whether nobody is there, and this process is ended as
 * soon as somebody comes; SQLite then goes on with the file as it was.
 */
export async function rewriteCompanies(data: string, mayBegin: (company: number) => Promise<boolean>) {
  // the next copy of the night takes in anew what changed here
  let room = freeBytes(data) / 2
  for (const number of readdirSync(join(data, 'companies')).map(Number).filter(Boolean)) {
    const folder = companyFolder(data, number)
    const file = databaseOf(folder)
    // one that was brought back may still be copied
    if (!canBeOpened(folder) || isFetched(folder)) continue
    const { size } = statSync(file)
    const db = new Database(file)
    const isDone = db.get('SELECT 1 FROM counter WHERE name = ?', DONE)
    // it is written twice, beside the old one and into it
    if (!isDone && 2 * size < room && (await mayBegin(number))) {
      for (const { name } of db.all<{ name: string }>(WORD_INDEXES))
        db.run(`INSERT INTO ${name} (${name}) VALUES ('optimize')`)
      db.script('VACUUM')
      db.run('INSERT INTO counter (name, value) VALUES (?, 1)', DONE)
      db.script('PRAGMA wal_checkpoint(TRUNCATE)')
      room -= size
    }
    db.close()
  }
}

/** They keep the words of what was deleted as well. */
const WORD_INDEXES = "SELECT name FROM sqlite_master WHERE name LIKE 'words_%' AND sql LIKE 'CREATE VIRTUAL%'"

function freeBytes(folder: string) {
  const { bavail, bsize } = statfsSync(folder)
  return bavail * bsize
}
