/*
 * Lets people make and revoke private calendar links to the compliance deadlines, and tells the
 * list of connectors how those links are doing. The links come from the overview that the parent
 * holds; after each change the service's answer goes up through onOverview, and the new list comes
 * back down as a prop. The full address of a new link is kept just in the state of the open sheet,
 * while the list shows its ending.
 */
import { CalendarPlus, ListChecks, UserRound } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { CalendarFeed, FeedScope, NewCalendarFeed } from '../../../model/connectors/calendar-feeds'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { StatusDot } from '../../ui/status-dot'
import { type ConnectorEntry, type ConnectorSheetProps, connected, NOT_CONNECTED } from '../connector'
import { ConnectorSheet } from '../kit/connector-sheet'
import { CopyBox } from '../kit/copy-box'
import { SheetSection } from '../kit/sheet-section'
import { StepList } from '../kit/step-list'
import { agoText } from '../times'

export const calendarFeed: ConnectorEntry = {
  id: 'calendar',
  group: 'Calendars and alerts',
  title: 'Calendar feed',
  blurb: 'Compliance deadlines in Google Calendar, Outlook or Apple Calendar.',
  logo: 'calendar',
  module: 'compliance',
  keywords: 'google outlook apple ics ical deadlines compliance',
  status({ overview }) {
    // The overview may not be there yet. That counts as having no links, so the status reads as
    // not connected.
    const { feeds } = overview?.calendar ?? { feeds: [] }
    if (!feeds.length) return NOT_CONNECTED
    // One stopped link is enough for the warning, even if the others are still being read. It
    // comes before the time of the last read, which would otherwise hide the trouble.
    if (feeds.some(({ stopped }) => stopped))
      return { tone: 'warn', text: 'Needs attention: a link stopped working', connected: true }
    const last = feeds
      .map(({ lastFetchAt }) => lastFetchAt)
      .sort()
      .at(-1)
    return connected(
      last ? `Connected · last read ${agoText(last)}` : 'Link made · not added to a calendar yet',
    )
  },
  Sheet: CalendarFeedSheet,
}

/**
 * Has to stay a function declaration: the entry above refers to it while the module loads, and a
 * const down here wouldn't be set yet.
 */
function CalendarFeedSheet({ open, onClose, ...sheet }: ConnectorSheetProps) {
  return (
    <ConnectorSheet
      open={open}
      onClose={onClose}
      title="Calendar feed"
      desc="Compliance deadlines in Google Calendar, Outlook or Apple Calendar."
      logo="calendar"
      tour="connector.calendar"
    >
      <Feeds {...sheet} />
    </ConnectorSheet>
  )
}

/**
 * Keeps no copy of the links, so a link appears or goes when the parent passes the new overview
 * down. In the list a stopped link gets the warning dot even if it was read before; after that, a
 * read one is good and an unread one muted.
 */
function Feeds({ overview, onOverview }: Pick<ConnectorSheetProps, 'overview' | 'onOverview'>) {
  const { feeds } = overview.calendar
  // The one place that holds the new link's addresses. Making another link replaces it, and once
  // this component unmounts they can't be shown again.
  const [made, setMade] = useState<NewCalendarFeed>()
  // Busy is the key given to step: a scope while a link is made, a link's id while one is revoked.
  // That puts the spinner on the right scope button, and any key at all disables all the make and
  // revoke buttons.
  const { busy, step } = useStep()

  const make = async (scope: FeedScope) => {
    // The question comes up just when the user has a working link of their own with the same
    // scope, as that is the one to be replaced. A stopped link, a colleague's link or one of the
    // other scope doesn't count. With a working "mine" link, asking for "all" makes it at once,
    // and asking for "mine" again asks first.
    const isMeant =
      !feeds.some(feed => feed.own && feed.scope === scope && !feed.stopped) ||
      (await ask({
        title: 'Make a new link?',
        body: 'It takes the place of the one you made before: calendars using that stop updating.',
        confirm: 'Make a new link',
        tone: 'warn',
      }))
    // Left before step, so saying no sends nothing and doesn't turn the buttons busy.
    if (!isMeant) return
    await step(scope, async () => {
      const answer = await rpc('connectors.cal.create', scope)
      // The answer has two parts: the overview for the parent's list and the feed with its full
      // addresses for the box on top.
      onOverview(answer.overview)
      setMade(answer.feed)
    })
  }
  // Unlike making a link, this asks each time, whoever made the link, because calendars that use
  // it lose their tasks.
  const revoke = async ({ id }: CalendarFeed) => {
    const isMeant = await ask({
      title: 'Revoke this link?',
      body: 'Calendars using it stop updating, and the tasks disappear from them.',
      confirm: 'Revoke link',
      tone: 'danger',
    })
    if (!isMeant) return
    await step(id, async () => {
      // Here the answer is the overview itself, not an object around it. The message waits for it,
      // so a failed call doesn't say "Revoked."
      onOverview(await rpc('connectors.cal.revoke', id))
      toast.success('Revoked.')
    })
  }

  return (
    <>
      {made && <NewFeed feed={made} />}
      {!feeds.length && !made && (
        <SheetSection title="Set it up" tour="cal-steps">
          <StepList
            items={[
              'Make a private link: all open tasks, or only the ones you own.',
              'Add it to Google Calendar in one click, or paste it into Outlook or Apple Calendar.',
              'Each task shows on its due date. Calendars check for changes every few hours.',
            ]}
          />
        </SheetSection>
      )}
      <SheetSection title={feeds.length ? 'Make another link' : 'Make a link'} tour="cal-make">
        <div className="grid grid-cols-1 gap-3 sm:grid-cols-2">
          {SCOPES.map(({ scope, Icon, title, text }) => (
            <button
              key={scope}
              type="button"
              disabled={Boolean(busy)}
              onClick={() => make(scope)}
              className="flex items-start gap-3 rounded-lg border border-line p-4 text-left transition-colors enabled:hover:border-line-strong enabled:hover:bg-hover disabled:opacity-60"
            >
              <span className="mt-0.5 text-violet-ink [&_svg]:size-4">
                {busy === scope ? <Spinner /> : <Icon aria-hidden="true" />}
              </span>
              <span>
                <span className="block font-semibold text-sm">{title}</span>
                <span className="mt-0.5 block text-compact text-muted">{text}</span>
              </span>
            </button>
          ))}
        </div>
      </SheetSection>
      {feeds.length > 0 && (
        <SheetSection
          title="Links in use"
          tour="cal-links"
          info="A link stops working if the person who made it leaves; an all-tasks link also stops if they are no longer an owner."
        >
          <ul className="divide-y divide-line rounded-lg border border-line">
            {feeds.map(feed => (
              <li key={feed.id} className="flex items-center gap-3 px-4 py-3">
                <StatusDot tone={feed.stopped ? 'warn' : feed.lastFetchAt ? 'good' : 'muted'} />
                <div className="min-w-0 grow">
                  <p className="text-sm">
                    <span className="font-medium">{titleOf(feed)}</span>{' '}
                    <span className="font-mono text-muted text-xs">••••{feed.end}</span>
                  </p>
                  <p className="mt-0.5 text-compact text-muted">{usageText(feed)}</p>
                  {feed.stopped && (
                    <p className="mt-0.5 text-compact text-warn">
                      It stopped working when VexoKX was restored from a copy.{' '}
                      {feed.own ? 'Make a new link above' : `${firstName(feed.by)} can make a new link`} and
                      add it to the calendar.
                    </p>
                  )}
                </div>
                <Button
                  variant="ghost"
                  size="sm"
                  className="text-bad"
                  disabled={Boolean(busy)}
                  onClick={() => revoke(feed)}
                >
                  Revoke
                </Button>
              </li>
            ))}
          </ul>
        </SheetSection>
      )}
    </>
  )
}

/**
 * The const assertion keeps the scopes as the literals 'all' and 'mine' instead of plain strings,
 * so they can be handed to make as they are. Feeds reads this list when it renders, by which time
 * the module has set it, so it may stand below.
 */
const SCOPES = [
  { scope: 'all', Icon: ListChecks, title: 'All open tasks', text: 'Every deadline in the company' },
  { scope: 'mine', Icon: UserRound, title: 'Only my tasks', text: 'Tasks you own' },
] as const

/**
 * A link to all tasks is titled without a person, since its tasks aren't one owner's; who made it
 * is in the usage text.
 */
const titleOf = ({ scope, by }: CalendarFeed) =>
  scope === 'all' ? 'All open tasks' : `${firstName(by)}'s tasks`

/**
 * A link without a time of last read says so in words, which tells a link that was made from one
 * that a calendar really uses.
 */
const usageText = ({ by, createdAt, lastFetchAt }: CalendarFeed) =>
  `Made by ${by} ${agoText(createdAt)} · ${lastFetchAt ? `last read ${agoText(lastFetchAt)}` : 'not read by a calendar yet'}`

/** Nobody sees the link again. */
const NewFeed = ({ feed: { google, webcal, url } }: { feed: NewCalendarFeed }) => (
  <div role="status" className="grid grid-cols-1 gap-4 rounded-lg border border-violet/40 bg-violet-soft p-4">
    <div>
      <p className="font-medium text-sm">Your private link is ready</p>
      <p className="mt-0.5 text-compact text-muted">Add it now; it won't be shown again. Don't share it.</p>
    </div>
    <div className="flex flex-wrap gap-2">
      <Button asChild>
        <a href={google} target="_blank" rel="noreferrer">
          <CalendarPlus />
          Add to Google Calendar
        </a>
      </Button>
      <Button asChild variant="outline">
        <a href={webcal}>Apple Calendar</a>
      </Button>
    </div>
    <CopyBox
      label="Link for Outlook and others"
      value={url}
      hint={
        <>
          Outlook: <b>Add calendar</b> › <b>Subscribe from web</b>, paste the link.
        </>
      }
    />
  </div>
)
