import { zipSync } from 'fflate'
import { todayBd } from '../../../model/dates'
import { LARGEST_PACK } from '../../../model/documents/hub'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { contentOf, MB } from '../../kernel/files/receive-file'
import { Files, type StoredFile } from '../../kernel/files/stored-file'
import { refuse } from '../../kernel/refusal'
import { seenAmong } from '../reach'

/** One ZIP of those that the caller may see and that have a file. */
export async function packDocuments(call: ReadCall, ids: string[]) {
  const files = seenAmong(call, ids)
    .map(({ file }) => call.records(Files).get(file))
    .filter(file => file !== undefined)
  if (!files.length) refuse('None of these has a file.')
  const size = sumOf(files, ({ size }) => size)
  if (size > LARGEST_PACK) refuse('These are over 200 MB together. Choose fewer at a time.')
  checkPace(call, size)

  const content: Record<string, Uint8Array> = {}
  for (const file of files) content[freeName(file, content)] = await contentOf(call.company, file)
  return {
    count: files.length,
    name: `Documents ${todayBd(call.now)}.zip`,
    mime: 'application/zip',
    // what is packed is mostly packed already
    b64: Buffer.from(zipSync(content, { level: 1 })).toString('base64'),
  }
}

const COUNTED = 10 * MB
const MOST_A_MINUTE = (2 * LARGEST_PACK) / COUNTED

/** Each takes several times its size of memory until it has left, and a few short calls at once would fill all there is. */
function checkPace({ office: { accounts }, company, now }: ReadCall, size: number) {
  for (let counted = 0; counted < size; counted += COUNTED)
    if (!accounts.allows(`packs ${company.number}`, MOST_A_MINUTE, { minutes: 1 }, now))
      refuse('Your company is downloading a lot at once. Try again in a minute.', 'wait')
}

/** "Scan.pdf", "Scan (2).pdf" */
function freeName({ name }: StoredFile, taken: object) {
  const [, stem = name, extension = ''] = /^(.+?)(\.\w+)?$/.exec(name) ?? []
  for (let count = 1; ; count++) {
    const free = count > 1 ? `${stem} (${count})${extension}` : name
    if (!(free in taken)) return free
  }
}
