/*
 * Lists withdrawn documents as rows that open on click. The list binds each document's id into the
 * row's callback, so a row knows nothing of the others. Each row shows the title, where the
 * document came from, the reason, and a last line with the struck-out reference, date and person.
 */
import { shortDate } from '../../../model/dates'
import type { DocumentItem } from '../../../model/documents/hub'
import { Badge } from '../../ui/badge'
import { Card, MetaLine, Row } from '../../ui/layout'

interface WithdrawnListProps {
  documents: DocumentItem[]
  onOpen(id: string): void
}

export const WithdrawnList = ({ documents, onOpen }: WithdrawnListProps) => (
  <Card>
    {documents.map(document => (
      <WithdrawnRow key={document.id} document={document} onOpen={() => onOpen(document.id)} />
    ))}
  </Card>
)

function WithdrawnRow({ document, onOpen }: { document: DocumentItem; onOpen(): void }) {
  const { title, typeLabel, module, moduleLabel, personName } = document
  // Missing details become empty text, which drops the reference and the "by" part. With ref
  // "A-12", the title "Lease (A-12)" is shown as "Lease", since the reference has its own place
  // below.
  const { ref = '', why = '', at = '', by = '' } = document.withdrawn ?? {}
  return (
    <Row onClick={onOpen} className="block">
      <span className="flex items-center gap-2">
        <span className="truncate font-medium text-sm">{ref ? title.replace(` (${ref})`, '') : title}</span>
        <Badge>Withdrawn</Badge>
      </span>
      <MetaLine items={[typeLabel, module !== 'hub' && `from ${moduleLabel}`, personName]} />
      <span className="mt-1 line-clamp-2 text-sm">{why}</span>
      <span className="mt-1 block text-compact text-muted">
        {ref && (
          <>
            Ref <s>{ref}</s>{' '}
          </>
        )}
        Withdrawn {shortDate(at)}
        {by && ` by ${by}`}
      </span>
    </Row>
  )
}
