/*
 * Ties the bell button, its popover, the sound and the toasts to the `useNewest` hook. New items
 * enter through `ring`, which marks them fresh, shakes the bell and plays the sound, and adds a
 * toast only when they would otherwise go unnoticed. Presses and toast actions lead to `view` or
 * `openItem`. On phones `view` goes to the inbox page and the popover stays shut.
 */
import { onClock } from '../../core/own-clock'
import './bell.css'
import { Bell, BellRing } from 'lucide-react'
import { useEffect, useState } from 'react'
import { toast } from 'sonner'
import type { NotifyItem } from '../../../model/notify/methods'
import type { Go } from '../../core/app-context'
import { playDing } from '../../core/notify-sound'
import { CountBadge } from '../../ui/badge'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { ICON_BUTTON } from '../../ui/toolbar'
import { useIsPhone } from '../../ui/use-media'
import { NotifyKindIcon } from '../notify-kind-icon'
import { parseNotifyLink } from '../notify-link'
import { NewestList } from './newest-list'
import { useNewest } from './use-newest'

const TOAST_TIME = 6_000

/** Says that something happened, shows the newest of it, and leads to the page it happened on. */
export function NotificationBell({ go, page = '' }: { go: Go; page?: string }) {
  const isPhone = useIsPhone()
  const [open, setOpen] = useState(false)
  const [rings, setRings] = useState(0)
  const { fresh, addFresh, clearFresh } = useFresh(open)
  // `ring` is hoisted, so it can be passed before its declaration. The hook calls it through an
  // effect event, so it sees the current `open` and `page` even when an answer comes late.
  const { list, refreshNotifications, markRead, markAllRead } = useNewest(ring)
  const unread = list?.unread ?? 0

  function ring(items: NotifyItem[]) {
    addFresh(items)
    // The count also serves as a React key below: a new value remounts the icon and the waves,
    // which starts their animation again.
    setRings(count => count + 1)
    playDing()
    // who is in chat sees there what is said
    const unseen = page === 'chat' ? items.filter(({ kind }) => kind !== 'chat') : items
    // No toast while the list is open or the tab hidden, nor when chat messages were all that came
    // to someone on the chat page.
    if (!open && !document.hidden && unseen.length) showToast(unseen)
  }

  function showToast(items: NotifyItem[]) {
    // The cast holds because `ring` checks the length first. Items come newest first, so this is
    // the latest.
    const [newest] = items as [NotifyItem]
    if (items.length > 1)
      toast(`${items.length} new updates`, {
        icon: <RingingIcon />,
        description: onClock(newest.text),
        duration: TOAST_TIME,
        action: { label: 'View', onClick: view },
      })
    else
      toast(onClock(newest.text), {
        icon: <NotifyKindIcon kind={newest.kind} link={newest.link} size="sm" />,
        description: newest.by,
        duration: TOAST_TIME,
        ...(newest.link && { action: { label: 'Open', onClick: () => openItem(newest) } }),
      })
  }

  function view() {
    // Clears all toasts, as the list or page about to open shows the same items.
    toast.dismiss()
    if (isPhone) go('notify.inbox')
    else setOpen(true)
  }

  function openItem(item: NotifyItem) {
    // Closes without going through `press`, so the fresh marks stay and fade on their timer.
    setOpen(false)
    markRead(item)
    const { page, params } = parseNotifyLink(item.link)
    go(page, params)
  }

  function press(opens: boolean) {
    // Closing means the list was looked at, so nothing in it is fresh any more.
    if (!opens) {
      setOpen(false)
      return clearFresh()
    }
    view()
    // Asks for the whole list, since asking only for newer items would miss changes to older ones,
    // such as one read elsewhere.
    refreshNotifications({ whole: true })
  }

  return (
    <Popover open={open} onOpenChange={press}>
      <PopoverTrigger
        data-tour="bell"
        aria-label={unread ? `Notifications, ${unread} unread` : 'Notifications'}
        className={`${ICON_BUTTON} relative`}
      >
        {rings > 0 && <Waves key={`waves-${rings}`} />}
        <Bell key={rings} className={rings ? 'vkx-bell-shake' : undefined} aria-hidden="true" />
        <CountBadge
          key={`count-${unread}`}
          n={unread}
          corner
          className={`vkx-fade-in top-0.5 ${fresh.size ? 'vkx-bell-glow' : ''}`}
        />
      </PopoverTrigger>
      <PopoverContent
        align="end"
        sideOffset={8}
        aria-label="Notifications"
        className="flex w-[min(392px,calc(100vw-24px))] flex-col overflow-clip p-0"
      >
        <NewestList
          list={list}
          fresh={fresh}
          onOpen={openItem}
          onReadAll={markAllRead}
          onSettings={() => {
            setOpen(false)
            go('notify.prefs')
          }}
        />
      </PopoverContent>
    </Popover>
  )
}

const FRESH_FOR = 60_000

/** What arrived and wasn't looked at yet stands out, though not for ever. */
function useFresh(open: boolean) {
  const [fresh, setFresh] = useState<ReadonlySet<string>>(new Set())
  // Each arrival makes a new set and so restarts the wait for all: one at 0 s and another at 50 s
  // both fade at 110 s. While the list is open no timer runs.
  useEffect(() => {
    if (open || !fresh.size) return
    const timer = setTimeout(() => setFresh(new Set()), FRESH_FOR)
    return () => clearTimeout(timer)
  }, [open, fresh])
  return {
    fresh,
    // Builds on the latest set, not the one from this render, so arrivals in quick succession are
    // all kept.
    addFresh: (items: NotifyItem[]) => setFresh(ids => new Set([...ids, ...items.map(({ id }) => id)])),
    clearFresh: () => setFresh(new Set()),
  }
}

const Waves = () => (
  <span aria-hidden="true" className="pointer-events-none absolute inset-0">
    <span className="vkx-bell-wave" />
    <span className="vkx-bell-wave" />
  </span>
)

const RingingIcon = () => (
  <span
    aria-hidden="true"
    className="grid size-6 shrink-0 place-items-center rounded-md bg-violet text-on-violet"
  >
    <BellRing size={14} />
  </span>
)
