/*
 * Draws the Help button and its menu, with ways into the page tour, the news, the shortcuts, the
 * checklist, the welcome and support. Opening the news stores a marker of the latest change on the
 * device, which puts out the dot on the button and on the menu item together. The shortcuts dialog
 * belongs to the caller, while the news dialog is kept here, outside the dropdown, so that it
 * stays mounted when the menu closes.
 */
import {
  CircleHelp,
  Keyboard,
  ListChecks,
  Mail,
  MessageCircle,
  PartyPopper,
  Route,
  Sparkles,
} from 'lucide-react'
import { useState } from 'react'
import { deviceStorage } from '../../core/device-storage'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../ui/toolbar'
import { startTour, useCurrentTour } from '../../ui/tours'
import { useStart } from '../start/start-context'
import { CHANGES, WhatsNewDialog } from './whats-new'

const SEEN = 'vkx.seen-changes'
/**
 * The marker joins date and title because several changes can share a day: now it is
 * "2026-10-24Fold the sidebar to icons". It relies on the newest entry standing first in CHANGES,
 * and rewording that entry's title brings the dot back for everyone.
 */
const newest = `${CHANGES[0]?.date}${CHANGES[0]?.title}`

/** Everything that explains the app. */
export function HelpMenu({ openShortcuts }: { openShortcuts(): void }) {
  const { state, setChecklist, playTour, replay } = useStart()
  const tour = useCurrentTour()
  // Storage is read once, when the menu mounts; after that only openNews changes the flag. Any
  // stored value other than the newest marker counts as unseen, so somebody who skipped several
  // releases still gets one dot.
  const [unseen, setUnseen] = useState(() => deviceStorage.get(SEEN) !== newest)
  const [showsNews, setShowsNews] = useState(false)
  // Without state or support both stay undefined, and the contact items go along with the
  // separator above them.
  const { phone, email } = state?.support ?? {}
  const openNews = () => {
    deviceStorage.set(SEEN, newest)
    setUnseen(false)
    setShowsNews(true)
  }
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger aria-label="Help" data-tour="help" className={`${ICON_BUTTON} relative`}>
          <CircleHelp />
          {unseen && <NewsDot className="absolute top-2 right-2" />}
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end" className="w-64">
          {tour && (
            <>
              <DropdownMenuItem onSelect={startTour}>
                <Route />
                <span>
                  Tour this page
                  {tour.title && <span className="block text-muted text-xs">{tour.title} · 30 seconds</span>}
                </span>
              </DropdownMenuItem>
              <DropdownMenuSeparator />
            </>
          )}
          <DropdownMenuLabel className="font-medium text-muted text-xs">Help</DropdownMenuLabel>
          <DropdownMenuItem onSelect={openNews}>
            <Sparkles />
            What's new
            {unseen && <NewsDot className="ml-auto" />}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={openShortcuts}>
            <Keyboard />
            Keyboard shortcuts
            <span className="ml-auto text-faint text-xs">?</span>
          </DropdownMenuItem>
          <DropdownMenuSeparator />
          <DropdownMenuItem onSelect={() => setChecklist(true)}>
            <ListChecks />
            Getting started
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => playTour('app')}>
            <Route />
            Show me around VexoKX
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={replay}>
            <PartyPopper />
            Replay the welcome
          </DropdownMenuItem>
          {(phone || email) && <DropdownMenuSeparator />}
          {phone && (
            <DropdownMenuItem onSelect={() => open(`https://wa.me/${dialled(phone)}`, '_blank', 'noopener')}>
              <MessageCircle />
              WhatsApp Belvane
            </DropdownMenuItem>
          )}
          {email && (
            <DropdownMenuItem onSelect={() => location.assign(`mailto:${email}?subject=VexoKX%20help`)}>
              <Mail />
              Email Belvane
            </DropdownMenuItem>
          )}
        </DropdownMenuContent>
      </DropdownMenu>
      <WhatsNewDialog open={showsNews} setOpen={setShowsNews} />
    </>
  )
}

const NewsDot = ({ className }: { className: string }) => (
  <span className={`${className} size-1.5 rounded-full bg-violet`} />
)

/**
 * WhatsApp links take digits only, with the country code first. "01700-000000" becomes
 * "01700000000" and then "8801700000000"; "+880 1700-000000" only loses its signs, since it
 * doesn't start with 0.
 */
const dialled = (phone: string) => phone.replaceAll(/\D/g, '').replace(/^0/, '880')
