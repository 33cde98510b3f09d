import type { DocumentLink } from '../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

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
  links.put({ id: `${document}:${to}`, document, to, label })
}

export function unlinkDocument(
  call: ChangeCall,
  document: string,
  link: Pick<DocumentLink, 'kind' | 'ref'>,
  why?: string,
) {
  const id = `${document}:${linkText(link)}`
  if (call.records(DocumentLinks).get(id)) call.records(DocumentLinks).remove(id, why)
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
