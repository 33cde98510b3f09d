import type { ReactNode } from 'react'

/** A menu, and the picker that opens it from `trigger`. */
export interface MenuProps<Value, Picked = Value> {
  /** what matches no row marks none: several items at once may differ */
  value: Value
  onPick(picked: Picked): void
}

export interface PickerProps {
  trigger: ReactNode
  disabled?: boolean | undefined
}
