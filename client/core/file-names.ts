/** "PDF", "DOCX": the name's extension, else what the media type says. */
export function fileKind({ name, mime = '' }: { name: string; mime?: string }) {
  const extension = name.match(/\.([a-z0-9]{1,5})$/i)?.[1]
  if (extension) return extension.toUpperCase()
  if (mime.includes('pdf')) return 'PDF'
  return mime.includes('image') ? 'IMG' : 'FILE'
}

const LONGEST = 120

/** A name that every system can save; a long one keeps its extension. */
export function safeFileName(name: string) {
  const safe = name.replace(/[\\/:*?"<>|\r\n]+/g, ' ').trim() || 'file'
  if (safe.length <= LONGEST) return safe
  const extension = safe.match(/\.[a-z0-9]{1,10}$/i)?.[0] ?? ''
  return safe.slice(0, LONGEST - extension.length) + extension
}
