const LONGEST = 120
/** What doesn't show, and signs that turn the text around them, so that a program looks like a picture. */
const UNSEEN = /[\p{Cc}\u202a-\u202e\u2066-\u2069]+/gu

/** A name that every system can save; a long one keeps its extension. */
export function safeFileName(name: string, gap = ' ') {
  const safe = name
    .replace(/[\\/:*?"<>|\r\n]+/g, gap)
    .replace(UNSEEN, '')
    .trim()
  const extension = safe.length > LONGEST ? (safe.match(/\.[a-z0-9]{1,10}$/i)?.[0] ?? '') : ''
  const short = safe.slice(0, LONGEST - extension.length) + extension
  // Half an emoji, as a cut leaves it, can't stand in an address.
  return short.replace(/\p{Cs}/gu, '') || 'file'
}
