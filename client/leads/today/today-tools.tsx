/*
 * Offers the page's tools: adding a lead, opening or closing the search, and a menu with phone
 * alerts, refresh and setup. Adding and searching change the day's state passed in, so their
 * dialog and field are rendered by the page, while the menu works through sheets, navigation and
 * the leads data. A dot on the menu button tells that something in it still wants attention.
 */
import { Bell, Ellipsis, Plus, RefreshCw, Search, Settings2, X } from 'lucide-react'
import { useState } from 'react'
import { SETUP_PARTS } from '../../../model/leads/setup'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { mergeClasses } from '../../ui/merge-classes'
import { useLeads } from '../data/leads-data'
import { hasPhoneAlerts } from '../data/phone-alerts'
import { useLeadsNav } from '../data/use-leads-nav'
import { useSheets } from '../sheets/use-sheets'
import type { Today } from './use-today'

export function TodayTools({ today }: { today: Today }) {
  const { isSearching, toggleSearch, setAdding } = today
  return (
    <span data-tour="today-tools" className="flex gap-1.5 [&>button]:size-9">
      <Button variant="outline" size="icon" aria-label="Add a lead you found" onClick={() => setAdding(true)}>
        <Plus />
      </Button>
      <Button
        variant="outline"
        size="icon"
        aria-label={isSearching ? 'Close search' : 'Search leads'}
        onClick={toggleSearch}
      >
        {isSearching ? <X /> : <Search />}
      </Button>
      <MoreMenu />
    </span>
  )
}

/** A manager hasn't gone through how the company sells. */
export function useSetupPending() {
  const { boot, me } = useLeads()
  // Both must hold, so a seller who isn't an admin never has setup pending. The dot and the count
  // in the menu depend on this, and the page's phone alert tip waits for it.
  return me.admin && !boot.setup.done
}

function MoreMenu() {
  const { boot, me, reload } = useLeads()
  const { open } = useSheets()
  const nav = useLeadsNav()
  // Turns the icon of the menu button as well as the one in the item, so that the refresh can
  // still be seen when the menu is closed.
  const [isReading, setReading] = useState(false)
  const isPending = useSetupPending()
  const hasAlerts = hasPhoneAlerts()
  const refresh = () => {
    setReading(true)
    // `finally` stops the spinning after a failed reload too; otherwise the icon would turn on
    // without end.
    void reload().finally(() => setReading(false))
  }
  // The dot appears when either setup or phone alerts are open, and the badges inside say which.
  // The setup badge counts the sections with a truthy value against all setup parts, so one marked
  // false isn't counted as done. That item is there for admins alone.
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline" size="icon" aria-label="More" className="relative">
          {isReading ? <RefreshCw className="animate-spin" /> : <Ellipsis />}
          {(isPending || !hasAlerts) && (
            <span className="absolute -top-0.5 -right-0.5 size-2.5 rounded-full bg-violet ring-2 ring-background" />
          )}
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => open({ k: 'alerts' })}>
          <Bell />
          Phone alerts
          {!hasAlerts && <Badge className="ml-auto">Set up</Badge>}
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={refresh}>
          <RefreshCw className={mergeClasses(isReading && 'animate-spin')} />
          Refresh
        </DropdownMenuItem>
        {me.admin && (
          <DropdownMenuItem onSelect={nav.setup}>
            <Settings2 />
            Setup
            {isPending && (
              <Badge className="num ml-auto">
                {Object.values(boot.setup.sections).filter(Boolean).length} of{' '}
                {Object.keys(SETUP_PARTS).length}
              </Badge>
            )}
          </DropdownMenuItem>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
