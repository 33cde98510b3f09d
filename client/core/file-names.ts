/** "PDF", "DOCX": the name's extension, else what the media type says. */
export function fileKind({ name, mime = '' }: { name: string; mime?: string }) {
  const extension = extensionOf(name)
  if (extension) return extension.toUpperCase()
  if (mime.includes('pdf')) return 'PDF'
  return mime.includes('image') ? 'IMG' : 'FILE'
}

/** Empty for a name without one. */
export const extensionOf = (name: string) => name.match(/\.([a-z0-9]{1,5})$/i)?.[1]?.toLowerCase() ?? ''
