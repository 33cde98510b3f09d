/*
 * Offers documents to the search: `among` narrows them to those with status `filed`, so what waits
 * for review or is withdrawn stays out, and `hit` makes a linked row with kind and person beneath
 * the title.
 */
import type { SearchSource } from '../kernel/module'
import { everyone } from '../people'
import { documentKinds } from './document-kinds'
import { type Document, Documents } from './documents'

/** Documents by their titles, their words and whom they are about. */
export const search: SearchSource<Document> = {
  key: 'documents',
  label: 'Documents',
  listedBy: 'documents.list',
  kind: Documents,
  among: () => [{ where: { status: 'filed' } }],
  hit: (call, { id, title, type, personId }) => ({
    id,
    title,
    sub: [documentKinds(call).find(({ key }) => key === type)?.label, everyone(call).nameOf(personId)]
      .filter(Boolean)
      .join(' · '),
    page: 'documents.hub',
    params: { id },
  }),
}
