import type { DocumentLink } from '../../../model/documents/hub'

/** Ties documents, signatures and tasks to what the company decided. */
export const eventLink = ({ id, title }: { id: string; title: string }): DocumentLink => ({
  kind: 'cosec_event',
  ref: id,
  label: title,
})
