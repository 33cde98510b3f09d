export { safeFileName } from '../../model/file-names'

/** "PDF", "DOCX": the name's extension, else what the media type says. */
export function fileKind({ name, mime = '' }: { name: string; mime?: string }) {
  const extension = name.match(/\.([a-z0-9]{1,5})$/i)?.[1]
  if (extension) return extension.toUpperCase()
  if (mime.includes('pdf')) return 'PDF'
  return mime.includes('image') ? 'IMG' : 'FILE'
}
