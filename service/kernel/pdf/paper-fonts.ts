import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { create, type Font } from 'fontkit'
import { type Face, faceFile } from '../../../model/papers/look'

const { resolve } = createRequire(import.meta.url)
const opened = new Map<Face, Font>()

/** Opened once for all papers. */
export function paperFont(face: Face) {
  const font = opened.get(face) ?? (create(readFileSync(resolve(faceFile(face)))) as Font)
  opened.set(face, font)
  return font
}
