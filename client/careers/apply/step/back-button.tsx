/*
 * Draws a back button with an arrow, disabled when `onPress` is undefined; its label is what
 * screen readers announce.
 */
import { ArrowLeft } from 'lucide-react'
import { SECONDARY } from '../../frame/controls'

export const BackButton = ({ onPress }: { onPress: (() => void) | undefined }) => (
  <button
    type="button"
    aria-label="Back"
    title="Back"
    className={`${SECONDARY} w-12 shrink-0 px-0`}
    disabled={!onPress}
    onClick={onPress}
  >
    <ArrowLeft aria-hidden="true" />
  </button>
)
