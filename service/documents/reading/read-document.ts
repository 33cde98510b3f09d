import { todayBd } from '../../../model/dates'
import type { DocumentSuggestion } from '../../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { contentOf } from '../../kernel/files/receive-file'
import { Files } from '../../kernel/files/stored-file'
import { job } from '../../kernel/job'
import { report } from '../../kernel/log'
import { everyone } from '../../people'
import { accessOf, MONEY_KINDS } from '../document-kinds'
import { type Document, Documents } from '../documents'
import { placeDocument } from '../sorting/placements'
import { type KnownPerson, readFacts } from './read-facts'
import { readsScans, readText } from './read-text'
import { isIdentity } from './without-sealed'

/** From so sure on, the kind of an upload says who may see it. */
const SURE = 0.7
/** What somebody said themselves. */
export const CERTAIN = 0.9

/** Reads a file once it is in: its words are found by the search, and what it is helps whoever sorts it. */
export const readLater = (call: ChangeCall, id: string) => call.later(reading, { id }, { key: id })

export const reading = job('documents.read', {
  prepare: (call: ReadCall, { id }: { id: string }) => contentsOf(call, id),
  run: (call, { id }) => noteRead(call, id, call.prepared),
})

export const isReading = (call: ReadCall) => call.awaits(reading)

export function noteRead(call: ChangeCall, id: string, contents: Awaited<ReturnType<typeof contentsOf>>) {
  const document = call.records(Documents).get(id)
  if (!document) return
  const read = {
    ...document,
    ...(contents && whatItSays(document, contents)),
    ...(contents?.isRead !== false && { readAt: call.now.toISOString() }),
  }
  const known = call.records(Documents).change(id, read)
  if (contents) placeDocument(call, known)
  // a renewed licence proves that it was renewed
  if (known.expires !== document.expires) call.tell('document.filed', { document: id })
}

/** Nothing tells when many are read, as each may take a minute; what comes in meanwhile doesn't wait behind them. */
export const readInTurn = (call: ChangeCall, ids: string[], key: string) =>
  call.inSteps(
    reading,
    ids.map(id => ({ id })),
    { key },
  )

/** The newest ones first, as these are looked for. */
export const unreadDocuments = (call: ReadCall) =>
  call
    .records(Documents)
    .find({ readAt: null, file: { not: '' } }, { by: 'at', down: true })
    .map(({ id }) => id)

const whatItSays = (document: Document, { facts, words }: { facts: DocumentSuggestion; words: string }) => ({
  words,
  ...(document.status === 'review' && sortedBy(document, facts)),
  // of what Money filed itself, nobody has read the amount before
  ...(document.status === 'filed' &&
    MONEY_KINDS.includes(document.type) &&
    !document.fields && { fields: facts.fields ?? {} }),
  ...(isRenewal(document, facts) && {
    issued: facts.issued ?? document.issued,
    expires: facts.expires,
    fields: facts.fields,
  }),
})

/** A newer version begins with the last day of the one before, which is over once a licence is renewed. */
const isRenewal = ({ first, readAt, status, expires }: Document, facts: DocumentSuggestion) =>
  first && !readAt && status === 'filed' && expires && (facts.expires ?? '') > expires

export async function contentsOf(call: ReadCall, id: string) {
  const document = call.records(Documents).get(id)
  const stored = call.records(Files).get(document?.file ?? '')
  if (!document || !stored || isIdentity(document)) return undefined
  const { name, papers } = companyDetails(call)
  const context = {
    ...{ today: todayBd(call.now), people: everyone(call).list },
    company: [name, papers?.legalName ?? name],
  }
  const read = await readDocument({ ...stored, content: await contentOf(call.company, stored) }, context)
  // a scan is read once this machine can
  return { ...read, isRead: !read.scanned || readsScans }
}

interface FileToRead {
  name: string
  mime: string
  content: Buffer
}

/** What a file says and what it is: the one place that reads papers, whatever does the reading. */
export async function readDocument(
  { name, mime, content }: FileToRead,
  context: { today: string; people: readonly KnownPerson[]; company: string[] },
): Promise<{ facts: DocumentSuggestion; text: string; words: string; scanned: boolean }> {
  const { text, scanned } = await readText(content, { name, mime }).catch(error => {
    // a broken file stays unread however often it is tried
    report('reading a document', error)
    return { text: '', scanned: false }
  })
  const facts = readFacts({ text, scanned, fileName: name, ...context })
  return { facts, text, scanned, words: eachWordOnce(text) }
}

function sortedBy({ suggest = {}, type, personId }: Document, facts: DocumentSuggestion): Partial<Document> {
  const isChosen = (suggest.confidence ?? 0) >= CERTAIN
  const known = isChosen
    ? {
        ...facts,
        title: suggest.title,
        type,
        confidence: suggest.confidence,
        personId: personId || facts.personId,
      }
    : { ...facts, personId: suggest.personId ?? facts.personId }
  const { type: read = 'other', confidence = 0 } = known
  return { suggest: known, access: confidence >= SURE ? accessOf(read) : 'hr' }
}

const MOST_WORDS = 4000

const eachWordOnce = (text: string) =>
  [...new Set(text.toLowerCase().match(/[\p{L}\p{M}\p{N}]{2,40}/gu))].slice(0, MOST_WORDS).join(' ')
