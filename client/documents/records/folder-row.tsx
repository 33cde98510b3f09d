/*
 * Makes a tappable row that opens its folder through the shared record state. The caller supplies
 * icon and label as children; the count, left blank at zero, and the arrow are added here.
 */
import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import type { RecordFolder } from '../../../model/documents/records'
import { Row } from '../../ui/layout'
import { useRecords } from './use-records'

/** The way into a folder, as phones list them. */
export function FolderRow({ folder, children }: { folder: RecordFolder; children: ReactNode }) {
  const { select } = useRecords()
  return (
    <Row onClick={() => select(folder.key)}>
      {children}
      <span className="num text-compact text-muted">{folder.count || ''}</span>
      <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
    </Row>
  )
}
