import type { NumberedKind } from '../../../model/secretarial/book'
import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { EmptyState } from '../../ui/states'
import type { DecisionStart, EditorProps } from '../late-editors'

export const DecisionEditor = ({ book: { company }, start, onClose }: EditorProps<DecisionStart>) => (
  <FullScreenDialog
    open
    onClose={onClose}
    title={start.event?.title ?? KINDS[start.kind]}
    subtitle={company.legalName || company.name}
  >
    <div className="mx-auto max-w-xl p-6">
      <EmptyState
        compact
        title="Decisions can't be prepared here yet"
        body="Nothing was recorded. The rest of the company book is open."
      />
    </div>
  </FullScreenDialog>
)

const KINDS: Record<NumberedKind, string> = {
  board: 'Board meeting',
  circular: 'Resolution by circulation',
  agm: 'Annual General Meeting',
  egm: 'Extraordinary General Meeting',
}
