/*
 * Shows which cell this console belongs to and a link button for each of the others. Going to one
 * first asks the server for a token for that cell, then hands it to the session to switch over in
 * the ops view.
 */
import { toast } from 'sonner'
import type { OpsOverview } from '../../model/operator/methods'
import { useAuth } from '../core/auth'
import { errorOrRetry } from '../core/error-texts'
import { rpc } from '../core/rpc'
import { Button } from '../ui/button'

/** Which cell this console is of, and the way to those of the others. */
export function CellLinks({ cells: { here, others } }: { cells: NonNullable<OpsOverview['cells']> }) {
  // Without a session, enter does nothing: optional chaining also skips the arguments, so no token
  // is asked for.
  const auth = useAuth()
  const enter = async (cell: string) => {
    try {
      await auth?.switchTo((await rpc('ops.cell.enter', cell)).token, 'ops')
    } catch (error) {
      // Catches a failure of either step, the token call or the switch.
      toast.error(errorOrRetry(error))
    }
  }
  return (
    <p className="mb-4 flex flex-wrap items-baseline gap-x-3 text-muted text-sm">
      <span>
        Cell <b className="font-semibold text-foreground">{here}</b>
      </span>
      {others.map(cell => (
        <Button key={cell} variant="link" className="h-auto p-0 text-violet-ink" onClick={() => enter(cell)}>
          Go to cell {cell}
        </Button>
      ))}
    </p>
  )
}
