/*
 * Keeps leaving a line out of the books behind a three-dot button, apart from the everyday steps.
 * Cards and table show it only when their steps carry `onLeaveOut`, and choosing the entry hands
 * the line to that callback.
 */
import { Ellipsis } from 'lucide-react'
import type { BankLine } from '../../../model/money/bank-review'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'

interface LineMenuProps {
  line: BankLine
  onLeaveOut(line: BankLine): void
}

export const LineMenu = ({ line, onLeaveOut }: LineMenuProps) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="ghost" size="icon" aria-label={`More for ${line.description}`}>
        <Ellipsis />
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={() => onLeaveOut(line)}>Leave out of the books…</DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
