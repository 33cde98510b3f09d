/*
 * Shows the documents to sort as a list in a side sheet and approves the selected ones together.
 * The sorting hook supplies rows, selection and actions; this component adds the texts, the footer
 * button and the rule for closing. The parent learns on closing whether anything changed.
 */
import type { DocumentsBoot } from '../../../../model/documents/hub'
import { Button } from '../../../ui/button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { PreviewStatus } from '../../../ui/states'
import { SortRow } from './sort-row'
import { useSorting } from './use-sorting'

interface SortSheetProps {
  /**
   * When undefined, it goes to the hook as it is and the texts use the plural.
   */
  ids: string[] | undefined
  boot: DocumentsBoot
  open: boolean
  onClose(hasChanged: boolean): void
}

export function SortSheet({ open, ...rest }: SortSheetProps) {
  // Mounted only while open, so each opening starts with new sorting state.
  return open && <OpenSortSheet {...rest} />
}

function OpenSortSheet({ ids, boot, onClose }: Omit<SortSheetProps, 'open'>) {
  const sorting = useSorting(ids)
  const { rows, all, error, chosen, busy, apply, changed } = sorting
  const isSingle = ids?.length === 1
  const approve = async () => {
    // A falsy result keeps the sheet open with its rows. Closing any other way reports changed(),
    // which covers rows settled one by one.
    if (await apply()) onClose(true)
  }
  return (
    <PanelSheet
      open
      onClose={() => onClose(changed())}
      title={isSingle ? 'Sort this document' : 'Sort with Vexo'}
      desc={`${
        isSingle
          ? "Approve what Vexo suggests, or change it by hand. Vexo won't file it by itself while this is open"
          : "Approve what Vexo suggests, or change any one by hand. Vexo won't file these by itself while this is open"
      }; who can see a document stays the same.`}
      footer={
        chosen.length > 0 && (
          <Button disabled={busy} onClick={approve}>
            {chosen.length === 1 ? 'Approve it' : `Approve selected (${chosen.length})`}
          </Button>
        )
      }
    >
      {error && (
        <p role="alert" className="py-16 text-center text-sm">
          {error}
        </p>
      )}
      {!rows && !error && <PreviewStatus page="documents.hub" text="Reading…" className="py-12" />}
      {rows?.length === 0 && (
        <p className="py-16 text-center text-muted text-sm">
          Nothing to change: {all === 1 ? 'it is' : 'these are'} already named and filed.
        </p>
      )}
      <ul className="divide-y divide-line">
        {rows?.map(row => (
          <SortRow key={row.item.id} row={row} sorting={sorting} boot={boot} />
        ))}
      </ul>
    </PanelSheet>
  )
}
