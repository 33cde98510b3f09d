import type { DocumentLink } from '../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'
import { MONEY_KINDS } from './document-kinds'
import { Documents } from './documents'
import { versionIds } from './newest-version'
import { Placements } from './sorting/placement-records'

/** Ties documents to records of other modules, which find them again by these. */
export const DocumentLinks = kind<{ document: string; to: string; label: string }>('document_link', {
  area: 'documents',
  history: true,
  personal: ['label'],
  columns: ['document', 'to'],
  indexes: [['document'], ['to']],
})

const linkText = ({ kind, ref }: Pick<DocumentLink, 'kind' | 'ref'>) => `${kind}:${ref}`

export function linkDocument(call: ChangeCall, document: string, { label, ...link }: DocumentLink) {
  const to = linkText(link)
  const links = call.records(DocumentLinks)
  const id = `${document}:${to}`
  links.put({ id, document, to, label })
  settlePlacements(call, document, id)
  if (isOfBooks(link)) takeForBooks(call, document)
}

/** Whoever links a document decides what waited: it belongs there, and not elsewhere. */
function settlePlacements(call: ChangeCall, document: string, chosen: string) {
  const [by, at] = [call.actor?.id ?? '', call.now.toISOString()]
  for (const { id } of call.records(Placements).find({ document, status: 'review' }))
    call.records(Placements).change(id, { status: id === chosen ? 'filed' : 'rejected', by, at })
}

export function unlinkDocument(
  call: ChangeCall,
  document: string,
  link: Pick<DocumentLink, 'kind' | 'ref'>,
  why?: string,
) {
  for (const version of versionIds(call, document)) {
    const id = `${version}:${linkText(link)}`
    if (call.records(DocumentLinks).get(id)) call.records(DocumentLinks).remove(id, why)
    if (call.records(Placements).get(id)?.status === 'filed')
      call.records(Placements).change(id, { status: 'undone' })
  }
  if (isOfBooks(link) && !isInBooks(call, document)) giveBack(call, document)
}

export const isOfBooks = ({ kind }: Pick<DocumentLink, 'kind'>) => kind.startsWith('acc_')

export const isInBooks = (call: ReadCall, document: string) => linksOf(call, document).some(isOfBooks)

/** A paper of the company that proves something in the books is Money's; what everybody reads stays where they find it. */
export function takeForBooks(call: ChangeCall, id: string) {
  const { module, access, status } = call.records(Documents).need(id)
  if (module !== 'hub' || access === 'everyone') return
  // one that waits in To sort has found its place
  const filed = status === 'review' ? { status: 'filed' as const } : {}
  call.records(Documents).change(id, { module: 'accounting', access: 'owners', neverFiled: false, ...filed })
}

/** Whoever read a paper before Money took it reads it again. */
function giveBack(call: ChangeCall, id: string) {
  const before = beforeBooks(call, id)
  if (before) call.records(Documents).change(id, before)
}

function beforeBooks(call: ReadCall, id: string) {
  const document = call.records(Documents).get(id)
  if (document?.module !== 'accounting') return undefined
  const { module, access, personId } =
    call
      .records(Documents)
      .past(id)
      .findLast(({ changes }) => changes.module)?.changes ?? {}
  // what somebody sent because Money asked for it was never on the company's shelves
  if (module?.[0] !== 'hub' || personId) return undefined
  const before = { module: module[0], access: access?.[0] ?? 'owners' }
  // a bill is Money's whether or not it proves something
  return MONEY_KINDS.includes(document.type) && before.access !== 'everyone' ? undefined : before
}

/** Papers that everybody read used to be taken as well, and were never given back. */
export function giveBackOpenPapers(call: ChangeCall) {
  for (const { id } of call.records(Documents).find({ module: 'accounting', personId: '' }))
    if (!isInBooks(call, id) || beforeBooks(call, id)?.access === 'everyone') giveBack(call, id)
}

export const linksOf = (call: ReadCall, document: string): DocumentLink[] =>
  call
    .records(DocumentLinks)
    .find({ document })
    .map(({ to, label }) => {
      const [kind = '', ...ref] = to.split(':')
      return { kind, ref: ref.join(':'), label }
    })

/** The last ones first; with a colon at its end a link stands for all that begin with it, such as the months of an account. */
export const linkedTo = (call: ReadCall, to: string, limit?: number) =>
  call
    .records(DocumentLinks)
    .find({ to: to.endsWith(':') ? { from: to, to: `${to}~` } : to }, { by: 'to', down: true, limit })
    .map(({ document }) => document)
