/*
 * Shows the notifications grouped by day, with two filters, a button that marks them all read and
 * a way to the settings. useInbox holds the loaded list and makes the changes to it; the page
 * derives what it shows from that list and the two filter values on each render. Opening a row
 * marks it read in the held list first, tells the service in the background and goes to the page
 * of its link. Both ways of reading raise 'vkx:bell' on success, and the page answers that event
 * by loading its list again.
 */
import './inbox-tour'
import { CheckCheck, Settings } from 'lucide-react'
import { toast } from 'sonner'
import type { NotifyItem, NotifyList } from '../../../model/notify/methods'
import { useApp } from '../../core/app-context'
import { raise, useAppEvent } from '../../core/app-events'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { focusNext } from '../../ui/focus-restore'
import { Card } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { SectionSkeleton } from '../../ui/skeletons'
import { EmptyState, ErrorState } from '../../ui/states'
import { Tabs } from '../../ui/tabs'
import { useKeptState } from '../../ui/use-kept-state'
import { NotificationRow } from '../notification-row'
import { parseNotifyLink } from '../notify-link'
import { isUnread, kindLabel, withRead } from '../notify-list'
import { useReturn } from '../use-return'
import { groupByDay } from './day-groups'
import { kindChoices } from './kind-choices'

/** A line that holds its place until there is something to say. */
const KEPT_FREE = '\u00a0'

/** All that somebody was told lately. */
export function NotifyInboxPage() {
  const { go } = useApp()
  const { list, failed, reload, open, readAll } = useInbox()
  const [show, setShow] = useKeptState('notify.filter', 'all')
  const [kind, setKind] = useKeptState('notify.kind', 'all')
  // The count comes with the list and isn't taken from the filtered items, so the filters leave
  // the header and the button alone.
  const unread = list?.unread ?? 0
  // Taken from the whole list, so that choosing one kind doesn't remove the others from the
  // picker.
  const kinds = kindChoices(list?.items ?? [])
  // Stays undefined until there is a list, which keeps the empty state away while loading. Kinds
  // are compared by label: a 'team' item that links to 'leads.lead?id=1' is found under 'Win', not
  // under 'Team'.
  const shown = list?.items.filter(
    item => (show === 'all' || isUnread(item)) && (kind === 'all' || kindLabel(item) === kind),
  )

  return (
    <Page width="wide">
      <PageHeader
        title="Notifications"
        desc={list ? (unread ? `${unread} unread` : "You're all caught up.") : KEPT_FREE}
        actions={
          <div className="flex gap-2">
            {unread > 0 && (
              <Button
                variant="outline"
                data-tour="ni-markall"
                onClick={event => {
                  // Focus moves on first, because this button is gone from the page once nothing
                  // is unread.
                  focusNext(event)
                  void readAll()
                }}
              >
                <CheckCheck className="max-sm:hidden" />
                Mark all read
              </Button>
            )}
            <Button
              variant="outline"
              size="icon"
              className="size-9"
              aria-label="Notification settings"
              title="Notification settings"
              data-tour="ni-settings"
              onClick={() => go('notify.prefs')}
            >
              <Settings />
            </Button>
          </div>
        }
      />
      <div data-tour="ni-filters" className="mb-6 flex flex-wrap items-center gap-2">
        <Tabs
          id="ni-show"
          role="radiogroup"
          label="Show"
          size="sm"
          tabs={[
            { id: 'all', label: 'All' },
            { id: 'unread', label: 'Unread', count: unread || undefined },
          ]}
          value={show}
          onChange={setShow}
        />
        {kinds.length > 1 && (
          <FilterPicker
            label="Kind"
            options={[{ id: 'all', label: 'Every kind' }, ...kinds.map(label => ({ id: label, label }))]}
            value={kind}
            onChange={setKind}
          />
        )}
      </div>
      {!list && failed && <ErrorState title="Notifications didn't load" retry={reload} />}
      {!list && !failed && <SectionSkeleton rows={4} />}
      {shown?.length === 0 && <NothingHere show={show} kind={kind} />}
      {groupByDay(shown ?? []).map(({ title, items }) => (
        <section key={title} data-tour="ni-list" className="mb-8">
          <h2 className="mb-2 font-medium text-muted text-sm">{title}</h2>
          <Card className="divide-y divide-line">
            {items.map(item => (
              <NotificationRow
                key={item.id}
                item={item}
                onOpen={open}
                className="min-h-16"
                textClassName="line-clamp-2"
                {...peekOf(item)}
              />
            ))}
          </Card>
        </section>
      ))}
    </Page>
  )
}

function useInbox() {
  const { go } = useApp()
  const { data: list, error, reload, setData } = useLoaded<NotifyList>(() => rpc('notify.list', 100))
  useReturn(reload)
  useAppEvent('vkx:bell', reload)

  function open(item: NotifyItem) {
    if (isUnread(item)) {
      // The row changes before the service answers. Without a held list there is nothing to
      // change.
      setData(held => held && withRead(held, item.id))
      // Not awaited, so a slow service doesn't delay the page change. A failure is dropped on
      // purpose: the link still opens, and the event isn't raised.
      rpc('notify.read', [item.id]).then(
        () => raise('vkx:bell'),
        () => {},
      )
    }
    const { page, params } = parseNotifyLink(item.link)
    go(page, params)
  }

  async function readAll() {
    try {
      // Here the service answers first and its list replaces the held one, so a failure leaves the
      // rows as they were. A null answer becomes undefined, the value that stands for no list.
      setData((await rpc('notify.read', 'all')) ?? undefined)
      raise('vkx:bell')
    } catch {
      toast.error("Couldn't mark them read. Try again.")
    }
  }

  return { list, failed: error !== undefined, reload, open, readAll }
}

/**
 * With 'unread' and 'all' the title is "You're all caught up"; with the kind 'Win' it is "No win
 * notifications", whatever the other filter says.
 */
function NothingHere({ show, kind }: { show: string; kind: string }) {
  const none = show === 'unread' ? "You're all caught up" : 'Nothing yet'
  return (
    <EmptyState
      compact={show !== 'all' || kind !== 'all'}
      title={kind === 'all' ? none : `No ${kind.toLowerCase()} notifications`}
      body="New joiners, leads for you, approvals, reviews and due dates show up here the moment they happen."
    />
  )
}

/** The quick look shows records; a page without parameters is none. */
function peekOf({ link }: NotifyItem) {
  const { page, params } = parseNotifyLink(link)
  // 'people.profile?id=5' has a parameter and gets a quick look; 'time.approvals' has none, and
  // its row gets no extra props.
  return Object.keys(params).length ? peekLink(page, params) : {}
}
