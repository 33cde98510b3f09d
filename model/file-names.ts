import { withoutUnseen } from './words'

const LONGEST = 120

/** A name that every system can save; a long one keeps its extension. */
export function safeFileName(name: string, gap = ' ') {
  const safe = withoutUnseen(name.replace(/[\\/:*?"<>|\r\n]+/g, gap)).trim()
  const extension = safe.length > LONGEST ? (safe.match(/\.[a-z0-9]{1,10}$/i)?.[0] ?? '') : ''
  // Once more, as the cut may leave half an emoji.
  return withoutUnseen(safe.slice(0, LONGEST - extension.length) + extension) || 'file'
}
