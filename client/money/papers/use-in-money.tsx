import { useState } from 'react'
import { hasMoneyAccess } from '../../core/access'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { UseInMoneyDialog } from './use-in-money-dialog'

interface UseInMoneyProps {
  /** the document */
  id: string
  /** the dialog opens */
  onStart?(): void
  /** it was used; another screen may have taken its place */
  onDone(hasLeft: boolean): void
}

/** From a paper to what it tells of: what it proves, a payment to record with it, or a statement to import. */
export function UseInMoney({ id, onStart, onDone }: UseInMoneyProps) {
  const { user, allows } = useApp()
  const [used, setUsed] = useState<string>()
  if (!hasMoneyAccess(user, 'lead') || !allows('money.import')) return null
  return (
    <>
      <Button
        variant="outline"
        onClick={() => {
          onStart?.()
          setUsed(id)
        }}
      >
        Use in Money
      </Button>
      <DialogFor value={used}>
        {(document, open) => (
          <UseInMoneyDialog
            open={open}
            document={document}
            onClose={() => setUsed(undefined)}
            onDone={onDone}
          />
        )}
      </DialogFor>
    </>
  )
}
