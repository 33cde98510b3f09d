/*
 * Draws the header's back button to the training board, hidden on narrow screens.
 */
import { useApp } from '../../core/app-context'
import { BackButton } from '../../ui/page-header'

export function BackToJoiners() {
  const { back } = useApp()
  return <BackButton className="max-sm:hidden" onClick={() => back('training.board')} />
}
