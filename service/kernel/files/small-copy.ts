import { existsSync } from 'node:fs'
import { rename, rm, writeFile } from 'node:fs/promises'
import sharp from 'sharp'
import { randomText } from '../ids'
import { readContent, sealContent } from './sealed-content'

const WIDTHS = ['480', '960']

/** A smaller copy of a picture, made when it is first asked for; none of a picture that can't be read here. */
export async function smallCopy(path: string, key: Uint8Array, width?: string) {
  if (!width || !WIDTHS.includes(width)) return undefined
  const copy = `${path}-${width}`
  if (existsSync(copy)) return copy
  const draft = `${copy}-${randomText(6)}`
  try {
    const content = await sharp(await readContent(path, key))
      .autoOrient()
      .resize({ width: Number(width), withoutEnlargement: true })
      .webp()
      .toBuffer()
    await writeFile(draft, sealContent(key, content))
    await rename(draft, copy)
    return copy
  } catch {
    await rm(draft, { force: true })
    return undefined
  }
}
