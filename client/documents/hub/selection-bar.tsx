/*
 * Shows how many documents are selected, with buttons to clear them or download them together;
 * selection and packing are left to the parent.
 */
import { Download } from 'lucide-react'
import { Button } from '../../ui/button'
import { PicksBar } from '../../ui/picks-bar'

interface SelectionBarProps {
  count: number
  busy: boolean
  onPack(): void
  onClear(): void
}

export const SelectionBar = ({ count, busy, onPack, onClear }: SelectionBarProps) => (
  <PicksBar text={`${count} selected`} onClear={onClear}>
    <Button disabled={busy} onClick={onPack}>
      <Download />
      Download as one ZIP
    </Button>
  </PicksBar>
)
