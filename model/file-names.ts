const LONGEST = 120

/** A name that every system can save; a long one keeps its extension. */
export function safeFileName(name: string, gap = ' ') {
  const safe = name.replace(/[\\/:*?"<>|\r\n]+/g, gap).trim() || 'file'
  if (safe.length <= LONGEST) return safe
  const extension = safe.match(/\.[a-z0-9]{1,10}$/i)?.[0] ?? ''
  return safe.slice(0, LONGEST - extension.length) + extension
}
