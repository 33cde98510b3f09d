import { isUtf8 } from 'node:buffer'
import { fileTypeFromBuffer } from 'file-type'

/** Every picture, PDF, sound or video shows what it is by its first bytes. */
const MARKED = /^(image|audio|video)\/|^application\/pdf$/
/** What many kinds of file are packed in; only the sender knows which. */
const WRAPPERS = ['application/zip', 'application/x-cfb', 'application/xml']

/** The media type of some content: what the sender calls it holds only where the content doesn't tell. */
export async function realType(bytes: Buffer, claimed: string) {
  const said = /^[\w.+-]+\/[\w.+-]+/.exec(claimed.toLowerCase())?.[0] ?? 'application/octet-stream'
  const found = (await fileTypeFromBuffer(bytes))?.mime
  if (found && !WRAPPERS.includes(found)) return isVoiceNote(found, said) ? said : found
  if (MARKED.test(said)) return found ?? 'application/octet-stream'
  return said.startsWith('text/') && !isUtf8(bytes) ? 'application/octet-stream' : said
}

/** Recorders wrap a voice alone in the same container as a film. */
const isVoiceNote = (found: string, said: string) => found.startsWith('video/') && said.startsWith('audio/')
