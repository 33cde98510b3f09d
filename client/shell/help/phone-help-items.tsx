import { ListChecks, Route } from 'lucide-react'
import { DropdownMenuItem, DropdownMenuLabel, DropdownMenuSeparator } from '../../ui/dropdown-menu'
import { startTour, useCurrentTour } from '../../ui/tours'
import { useStart } from '../start/start-context'

/** What explains the app, inside another menu where the bar has no room for Help; `leave` closes what lies around it. */
export function PhoneHelpItems({ leave }: { leave?(): void }) {
  const { setChecklist, playTour } = useStart()
  const tour = useCurrentTour()
  /** tours point at the page, from which the menu has to be gone */
  const play = (start: () => void) => () => {
    leave?.()
    setTimeout(start, 500)
  }
  return (
    <>
      <DropdownMenuSeparator />
      <DropdownMenuLabel className="font-medium text-muted text-xs">Help</DropdownMenuLabel>
      {tour && (
        <DropdownMenuItem onSelect={play(startTour)}>
          <Route />
          {tour.title ? `Tour: ${tour.title}` : 'Tour this page'}
        </DropdownMenuItem>
      )}
      <DropdownMenuItem onSelect={play(() => setChecklist(true))}>
        <ListChecks />
        Getting started
      </DropdownMenuItem>
      <DropdownMenuItem onSelect={play(() => playTour('app'))}>
        <Route />
        Show me around VexoKX
      </DropdownMenuItem>
    </>
  )
}
