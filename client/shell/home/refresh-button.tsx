/*
 * Reads the data behind Home again, along with the sign-in state, and reports the outcome in a
 * toast. The button is disabled meanwhile, so rounds can't overlap.
 */
import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { useAuth } from '../../core/auth'
import { readAgain } from '../../core/changed-areas'
import { errorOrRetry } from '../../core/error-texts'
import { areasOf } from '../../core/lazy-parts'
import { allModules } from '../../core/registered-modules'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'

/** Long enough to see that something happened. */
const SPIN = 600

/** Reads everything on Home again. */
export function RefreshButton() {
  const auth = useAuth()
  const [isBusy, setBusy] = useState(false)
  const refresh = async () => {
    setBusy(true)
    // Only modules that bring something to Home count; the areas of the others are left alone.
    const areas = allModules().flatMap(module => (module.home ? areasOf(module) : []))
    try {
      const spin = new Promise(resolve => setTimeout(resolve, SPIN))
      // Waits for the slowest of the three, so a quick answer still spins for 600 ms. A rejected
      // reload ends the wait at once.
      const [failures] = await Promise.all([readAgain(areas), auth?.reload(), spin])
      // Failed readings arrive as a list; only the first is told. Both toasts share an id, so a
      // new one replaces the last.
      if (failures.length) throw failures[0]
      toast.success('Up to date.', { id: 'home-refresh' })
    } catch (error) {
      toast.error(errorOrRetry(error), { id: 'home-refresh' })
    }
    setBusy(false)
  }
  return (
    <Button
      variant="outline"
      size="icon"
      title="Refresh"
      aria-label={isBusy ? 'Refreshing' : 'Refresh'}
      disabled={isBusy}
      onClick={refresh}
    >
      <RefreshCw className={mergeClasses(isBusy && 'animate-spin')} />
    </Button>
  )
}
