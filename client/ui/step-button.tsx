/*
 * Draws a button with nothing but a chevron on it, pointing left for back and right otherwise.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import { ICON_BUTTON } from './toolbar'

interface StepButtonProps {
  label: string
  back?: boolean
  disabled?: boolean
  onClick(): void
}

/**
 * The label is both the spoken name and the tooltip, as there is no text.
 */
export function StepButton({ label, back = false, ...rest }: StepButtonProps) {
  const Icon = back ? ChevronLeft : ChevronRight
  return (
    <button type="button" aria-label={label} title={label} className={ICON_BUTTON} {...rest}>
      <Icon aria-hidden="true" />
    </button>
  )
}
