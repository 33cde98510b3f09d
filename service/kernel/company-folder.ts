import { accessSync, constants, copyFileSync, existsSync, renameSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

/** Where a company lies in the data, and in each copy of it. */
export const companyFolder = (data: string, company: number) => join(data, 'companies', String(company))

export const databaseOf = (folder: string) => join(folder, 'company.db')

const LARGE = 100 * 1024 * 1024
/** What takes a moment in any other company takes long there. */
export const isLarge = (folder: string) => sizeOf(folder) > LARGE
export const sizeOf = (folder: string) => statSync(databaseOf(folder)).size

/** Whether all that it takes is there, and may be written: what root copied belongs to root. */
export const canBeOpened = (folder: string) => mayUse(folder, join(folder, 'key'), databaseOf(folder))

/** Whether all of these are there, and may be read and written. */
export const mayUse = (...paths: string[]) => paths.every(path => may(constants.R_OK | constants.W_OK, path))
export const mayRead = (path: string) => may(constants.R_OK, path)

function may(what: number, path: string) {
  try {
    accessSync(path, what)
    return true
  } catch {
    return false
  }
}

/** Whether something of it is there, though it can't be opened. */
export const isClosed = (folder: string) =>
  existsSync(folder) && !canBeOpened(folder) && (!mayUse(folder) || existsSync(databaseOf(folder)))

/** Lies beside the data and in no copy of it: a copy that is brought back mustn't bring back what works elsewhere now. */
export const movedFrom = (data: string) => join(data, 'moved')
export const moveNoteOf = (data: string, company: number) => join(movedFrom(data), `${company}.key`)
export const hasMoved = (data: string, company: number) => existsSync(moveNoteOf(data, company))

/** Lies in each company's folder and in no copy of it: a folder that was fetched from one is known by that. */
const AT_HOME = 'at-home'

export const isFetched = (folder: string) => !existsSync(join(folder, AT_HOME))
export const noteAtHome = (folder: string) => writeFileSync(join(folder, AT_HOME), '')

/** Copies of several nights share what didn't change: a folder that was moved out of one mustn't be written to in all of them. */
export function unshareDatabase(folder: string) {
  const file = databaseOf(folder)
  if (statSync(file).nlink === 1) return
  copyFileSync(file, `${file}-own`)
  renameSync(`${file}-own`, file)
}
