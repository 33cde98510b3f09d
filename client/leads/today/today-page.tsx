/*
 * Puts the seller's day together: header and tools, the four figures, notices, and then either
 * search results or the day's work. Leads data and sheets wrap the content, which reads the day's
 * state once and passes it down, so that the parts agree on the chosen lead, the filter and the
 * typed text. The bare import registers the page's guided tour as a side effect and must stay
 * although nothing is taken from it.
 */
import './today-tour'
import { useState } from 'react'
import { firstName } from '../../../model/names'
import { plural } from '../../../model/words'
import { greeting } from '../../core/greeting'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { RailLayout } from '../../ui/layout'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { SearchField } from '../../ui/search-field'
import { EmptyState } from '../../ui/states'
import { useIsPhone } from '../../ui/use-media'
import { LeadsData, useLeads } from '../data/leads-data'
import { hasPhoneAlerts } from '../data/phone-alerts'
import { AddLeadDialog } from '../sheets/add-lead-dialog'
import { SheetsProvider } from '../sheets/sheets'
import { useSheets } from '../sheets/use-sheets'
import { phaseFor } from '../words/lead-journey'
import { DayTimeline } from './day-timeline'
import { JourneyDonut } from './journey-donut'
import { NewLeadBanner } from './new-lead-banner'
import { NewsStrip } from './news-strip'
import { NextUpCard } from './next-up-card'
import { PickupChart } from './pickup-chart'
import { SearchResults } from './search-results'
import { TodayCards } from './today-cards'
import { TodayTools, useSetupPending } from './today-tools'
import { UpcomingMeetings } from './upcoming-meetings'
import { useNews } from './use-news'
import { type Today, useToday } from './use-today'

/** Where a seller's day begins: whom to call next, and what is due. */
export const TodayPage = () => (
  <Page>
    <LeadsData>
      <SheetsProvider>
        <TodayContent />
      </SheetsProvider>
    </LeadsData>
  </Page>
)

/**
 * Stands apart from `TodayPage` because the hooks in here and in its children need the leads data
 * and the sheets above them.
 */
function TodayContent() {
  const { me } = useLeads()
  // Called once for the whole page. A second call further down could hold a filter or typed text
  // of its own, so the children get this object as a prop.
  const today = useToday()
  // here, as what is new is marked on the whole page
  const news = useNews()
  const { open, typed, setTyped, isSearching, isAdding, setAdding } = today
  const isPhone = useIsPhone()
  // Spaces alone don't count as a search. An open but empty search field therefore leaves the
  // day's work in place; the results take over with the first real character.
  const isTyped = typed.trim() !== ''
  return (
    <>
      <PageHeader
        title={
          <>
            {greeting()}
            {/* beside the tools it would take three lines there */}
            <span className="max-sm:sr-only">{me.name && `, ${firstName(me.name)}`}</span>
          </>
        }
        desc={useDayWords(today)}
        actions={<TodayTools today={today} />}
      />
      <RampTarget />
      {!isPhone && open.length > 0 && !isTyped && <TodayCards today={today} />}
      <NewLeadBanner news={news} />
      <TipStrip />
      {isSearching && (
        <div className="mb-6">
          <SearchField
            autoFocus
            label="Search by name, shop or phone"
            placeholder="Name, shop or phone"
            value={typed}
            onChange={setTyped}
          />
        </div>
      )}
      {isTyped ? <SearchResults typed={typed} /> : <Work today={today} />}
      <AddLeadDialog open={isAdding} onClose={() => setAdding(false)} />
    </>
  )
}

/**
 * The order of the checks matters: someone without any leads has no open ones either, but should
 * read that none are assigned yet, not that all are handled. With 2 late and 3 still to come the
 * line says 5 to work today, 2 late.
 */
function useDayWords({ open, hasAny, plan: { late, later } }: Today) {
  if (!hasAny) return 'No leads are yours yet. They show up here as soon as one is assigned to you.'
  if (!open.length) return 'Every lead is handled.'
  const due = late.length + later.length
  const work = due ? `${plural(due, 'lead')} to work today` : 'Nothing else is due today'
  return `${work}${late.length ? `, ${late.length} late` : ''}.`
}

/** Whoever is new calls a little more each week. */
function RampTarget() {
  const { ramp, target } = useLeads().boot
  // Without a ramp there is no badge. With one, the target shown is the one in force now, the same
  // that the calls tile measures against, while `ramp.base` is the full one it leads up to.
  if (!ramp) return null
  return (
    <p className="-mt-2 mb-4 flex items-center gap-1">
      <Badge tone="violet">Target {target} a day</Badge>
      <InfoTip>
        Week {ramp.liveWeek} of your ramp. Full target {ramp.base}.
      </InfoTip>
    </p>
  )
}

function TipStrip() {
  const { open } = useSheets()
  // Not now lasts as long as this component stays mounted. Nothing is stored, so the tip can come
  // back on the next visit.
  const [isLater, setLater] = useState(false)
  const isSetupPending = useSetupPending()
  // Setup goes first: an admin who still has it open doesn't get this tip as well. It also stays
  // away once phone alerts are on.
  if (isSetupPending || isLater || hasPhoneAlerts()) return null
  return (
    <NewsStrip
      title="Get a phone alert for new leads."
      text="Two minutes, once."
      action="Set up"
      onAction={() => open({ k: 'alerts' })}
      close="Not now"
      onClose={() => setLater(true)}
    />
  )
}

/**
 * The day's work, replaced as a whole by the results while something is typed. On a phone the four
 * figures are placed here, below the next lead; on wider screens `TodayContent` places them above.
 * The two conditions exclude each other, so the figures appear once. If you change one, change the
 * other.
 */
function Work({ today }: { today: Today }) {
  const isPhone = useIsPhone()
  const { journey } = useLeads()
  // `open` holds all open leads and `shown` those that pass the filter. With Hot chosen and none
  // hot, `open` is filled but `next` is missing: the card keeps its tabs, a line offers to show
  // all, and the timeline is left out.
  const { next, open, shown, plan, isHot, showHot } = today
  return (
    <RailLayout
      stays={false}
      rail={
        <>
          <JourneyDonut next={next && phaseFor(journey, next).id} />
          {journey.meets && <UpcomingMeetings />}
          <PickupChart />
        </>
      }
    >
      {open.length > 0 && <NextUpCard today={today} />}
      {/* on a phone the next call stands on the first screen */}
      {isPhone && open.length > 0 && <TodayCards today={today} />}
      {isHot && !next && open.length > 0 && (
        <p className="mb-10 text-muted text-sm">
          No hot leads right now. <LinkButton onClick={() => showHot(false)}>Show all</LinkButton>
        </p>
      )}
      {!open.length && <NothingToCall today={today} />}
      {shown.length > 0 && <DayTimeline plan={plan} isHot={isHot} />}
    </RailLayout>
  )
}

function NothingToCall({ today: { hasAny, setAdding } }: { today: Today }) {
  // Tells a seller who has worked through the list from one who never had a lead. Both get the
  // same button.
  const words = hasAny
    ? { title: 'All caught up', body: 'Every lead is handled. New ones show up here.' }
    : { title: 'No leads to call yet', body: 'Add one you found, or wait for one to be assigned to you.' }
  // Just flips the shared state; the dialog itself is rendered by `TodayContent`.
  return <EmptyState {...words} action={<Button onClick={() => setAdding(true)}>Add a lead</Button>} />
}
