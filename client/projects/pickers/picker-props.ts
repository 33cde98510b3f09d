import type { ReactNode } from 'react'

/** A menu, and the picker that opens it from `trigger`. */
export interface MenuProps<Value, Picked = Value> {
  /** none marks no row: several items at once may differ */
  value?: Value | undefined
  onPick(picked: Picked): void
}

export interface PickerProps {
  trigger: ReactNode
  disabled?: boolean | undefined
}
