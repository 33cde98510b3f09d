/*
 * Shows the letterhead panel and, if the book holds a seal, a switch for it; both work on the same
 * Look, and saving a letterhead calls onPictures.
 */
import type { BookView } from '../../../model/secretarial/book-view'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { LetterheadPanel } from '../issue/letterhead-panel'
import type { Look } from './use-look'

interface LookFieldsProps {
  view: BookView
  look: Look
  onPictures(): Promise<void>
}

export const LookFields = ({ view, look, onPictures }: LookFieldsProps) => (
  <>
    <LetterheadPanel view={view} letterhead={look.letterhead} onSaved={onPictures} />
    {view.b.seal && <ToggleRow label="Company seal" on={look.seal} onChange={look.setSeal} />}
  </>
)
