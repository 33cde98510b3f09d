import { existsSync } from 'node:fs'
import { rename, rm, writeFile } from 'node:fs/promises'
import type { Crew } from '../crew'
import { randomText } from '../ids'
import type { Office } from '../office'
import { oneByOne } from '../one-by-one'
import { openPicture } from './open-picture'
import { readContent, sealContent } from './sealed-content'

const WIDTHS = ['480', '960']

const making = new Map<string, Promise<string | undefined>>()

interface StoredPicture {
  path: string
  key: Uint8Array
  company: number | undefined
}

/** A smaller copy of a picture, made when it is first asked for; none of a picture that can't be read here. */
export async function smallCopy(crew: Crew, { path, key, company }: StoredPicture, width?: string) {
  if (!width || !WIDTHS.includes(width)) return undefined
  const copy = `${path}-${width}`
  if (existsSync(copy)) return copy
  const known = making.get(copy)
  if (known) return known
  const made = crew
    .ask('makeSmallCopy', { path, copy, key, width: Number(width) }, { reads: company, long: true })
    .catch(() => undefined)
    .finally(() => making.delete(copy))
  making.set(copy, made)
  return made
}

interface Copying {
  path: string
  copy: string
  key: Uint8Array
  width: number
}

/** Whatever else reads or writes a file in this process would wait behind many. */
const inTurn = oneByOne()

export const makeSmallCopy = (_office: Office, copying: Copying) => inTurn(() => makeCopy(copying))

async function makeCopy({ path, copy, key, width }: Copying) {
  const draft = `${copy}-${randomText(6)}`
  try {
    const content = await openPicture(await readContent(path, key))
      .autoOrient()
      .resize({ width, withoutEnlargement: true })
      .webp()
      .toBuffer()
    await writeFile(draft, sealContent(key, content))
    await rename(draft, copy)
    return copy
  } catch {
    await rm(draft, { force: true }).catch(() => {})
    return undefined
  }
}
