/*
 * Puts the letterhead panel and the seal switch together and keeps no state: values and setters
 * come from the caller.
 */
import type { BookView } from '../../../model/secretarial/book-view'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import { LetterheadPanel } from './letterhead-panel'
import type { ChosenLetterhead } from './use-letterhead-choice'

interface LookFieldsProps {
  view: BookView
  letterhead: ChosenLetterhead
  /**
   * Used only while `view.b.seal` is set. Otherwise the switch isn't drawn, and the caller's value
   * stays as it was.
   */
  seal: boolean
  setSeal(on: boolean): void
  /** reads the company's pictures again */
  onPictures(): Promise<unknown>
}

/** What papers carry beside their text. */
export const LookFields = ({ view, letterhead, seal, setSeal, onPictures }: LookFieldsProps) => (
  <>
    <LetterheadPanel view={view} letterhead={letterhead} onSaved={onPictures} />
    {view.b.seal && (
      <ToggleRow
        label="Company seal"
        hint="On certified copies, certificates and letters. Optional since 2020."
        on={seal}
        onChange={setSeal}
      />
    )}
  </>
)
