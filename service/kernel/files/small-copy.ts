import { existsSync } from 'node:fs'
import { rename, rm, writeFile } from 'node:fs/promises'
import { randomText } from '../ids'
import { openPicture } from './open-picture'
import { readContent, sealContent } from './sealed-content'

const WIDTHS = ['480', '960']

const making = new Map<string, Promise<string | undefined>>()
let last: Promise<unknown> = Promise.resolve()

/**
 * A smaller copy of a picture, made when it is first asked for; none of a picture that can't be read here. They are made
 * one after the other: whatever else reads or writes a file would wait behind many.
 */
export async function smallCopy(path: string, key: Uint8Array, width?: string) {
  if (!width || !WIDTHS.includes(width)) return undefined
  const copy = `${path}-${width}`
  if (existsSync(copy)) return copy
  const known = making.get(copy)
  if (known) return known
  const made = last.then(() => makeCopy(path, copy, key, Number(width))).finally(() => making.delete(copy))
  making.set(copy, made)
  last = made
  return made
}

async function makeCopy(path: string, copy: string, key: Uint8Array, width: number) {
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
