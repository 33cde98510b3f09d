import { FullScreenDialog } from '../../ui/full-screen-dialog'
import { EmptyState } from '../../ui/states'
import type { EditorProps, LetterStart } from '../late-editors'

export const LetterWriter = ({ book: { company }, start, onClose }: EditorProps<LetterStart>) => (
  <FullScreenDialog
    open
    onClose={onClose}
    title={start.copyOf ? 'Certified copy' : 'Write a letter'}
    subtitle={company.legalName || company.name}
  >
    <div className="mx-auto max-w-xl p-6">
      <EmptyState
        compact
        title="Letters can't be written here yet"
        body="Nothing was issued. The rest of the company book is open."
      />
    </div>
  </FullScreenDialog>
)
