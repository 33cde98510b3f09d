import type { DocumentLink } from '../../model/documents/hub'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { kind } from '../kernel/store/kind'

/** Ties documents to records of other modules, which find them again by these. */
export const DocumentLinks = kind<{ document: string; to: string; label: string }>('document_link', {
  area: 'documents',
  personal: ['label'],
  columns: ['document', 'to'],
  indexes: [['document'], ['to']],
})

export const linkText = ({ kind, ref }: Pick<DocumentLink, 'kind' | 'ref'>) => `${kind}:${ref}`

export function linkDocument(call: ChangeCall, document: string, { label, ...link }: DocumentLink) {
  const to = linkText(link)
  const links = call.records(DocumentLinks)
  links.put({ id: `${document}:${to}`, document, to, label })
}

export const linksOf = (call: ReadCall, document: string): DocumentLink[] =>
  call
    .records(DocumentLinks)
    .find({ document })
    .map(({ to, label }) => {
      const [kind = '', ...ref] = to.split(':')
      return { kind, ref: ref.join(':'), label }
    })

export const linkedTo = (call: ReadCall, to: string) =>
  call
    .records(DocumentLinks)
    .find({ to })
    .map(({ document }) => document)
