import type { DocumentItem } from '../../../model/documents/hub'
import { defaultProofKind } from '../../../model/money/proof'
import { readAmountInput } from '../../../model/money-text'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { openMoneyEntry } from '../entry/open-money-entry'

interface UseInMoneyProps {
  document: DocumentItem & { fields: Record<string, string> }
  /** something opens that takes the place of the document */
  onLeave(): void
}

/** From a paper to what it tells of: a payment to record with it, or a statement to import. */
export function UseInMoney({ document, onLeave }: UseInMoneyProps) {
  const { user, go, allows } = useApp()
  const { id, title, module, status, personId, issued, file, fields } = document
  const isUsable = status === 'filed' && !personId && file && (module === 'hub' || module === 'accounting')
  if (!isUsable || !hasMoneyAccess(user, 'lead') || !allows('money.import')) return null
  const record = (mode: 'in' | 'out') => {
    const amount_p = readAmountInput(fields.amount ?? '')
    onLeave()
    openMoneyEntry({
      ...{ mode, paper: { id, title, kind: defaultProofKind('', mode) } },
      ...(amount_p && { amount_p }),
      ...(issued && { date: issued }),
    })
  }
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline">Use in Money</Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="start">
        <DropdownMenuItem onSelect={() => record('out')}>A bill or receipt that was paid</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => record('in')}>Money that came in</DropdownMenuItem>
        <DropdownMenuItem
          onSelect={() => {
            onLeave()
            go('money.import', { document: id })
          }}
        >
          A bank statement to import
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
