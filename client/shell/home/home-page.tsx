/*
 * Puts Home together from parts that the modules register, leaving out those whose need this
 * person doesn't meet. The parts fall into news at the top, full-width parts below the year offer,
 * and cards in a grid at the end. A chosen date range is shared with them through
 * HomePeriodContext, so that parts with a period follow the one picker in the header. Parts load
 * lazily, and each that isn't news has its own placeholder.
 */
import { Suspense } from 'react'
import { outranks } from '../../../model/access'
import { greetingName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { rangeFromPreset, rangeLabel } from '../../core/date-ranges'
import { greeting } from '../../core/greeting'
import { HomePeriodContext } from '../../core/home-period'
import { lazyParts } from '../../core/lazy-parts'
import { meets } from '../../core/needs'
import { Button } from '../../ui/button'
import { ChartSection } from '../../ui/charts/report-layout'
import { mergeClasses } from '../../ui/merge-classes'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { Skeleton } from '../../ui/skeletons'
import { EmptyState } from '../../ui/states'
import { Coming, Together } from '../../ui/together'
import { useKeptState } from '../../ui/use-kept-state'
import { useStartFocus } from '../start/start-context'
import { YearOffer } from '../year/year-offer'
import { RefreshButton } from './refresh-button'
import './home-tour'

/**
 * Built once, when this code is first loaded, so every module has to be registered before that.
 * Keeping it outside the component also keeps each Part the same component between draws; made
 * anew, it would lose its state.
 */
const parts = lazyParts(({ home }) => home)

/** What needs attention today, as the modules tell it to this person. */
export function HomePage() {
  const { user, go, allows } = useApp()
  const boot = useAuth()?.boot
  // Without boot no part passes, as needs can't be judged yet.
  const shown = parts.filter(({ need }) => boot && meets(need, user, boot))
  // Their number picks the entry of COLUMNS, capped at the last one: two cards take entry 2, and
  // six take entry 4, wrapping onto further rows.
  const cards = shown.filter(({ card }) => card)
  // One such part is enough to bring up the date picker. Without any, the header still offers
  // Refresh to those who may open the compliance overview.
  const hasPeriod = shown.some(part => part.hasPeriod)
  // Starts with the seven-day preset when nothing is kept under this key.
  const [range, setRange] = useKeptState('home.range', () => rangeFromPreset('7d'))
  // Chooses between two headings for the same cards. The tour mark changes with it, to
  // "dash-health" or "dash-you", and both names have to match the stops in the Home tour.
  const leads = outranks(user.role, 'manager')
  // Used only when leads is true. Just an owner with a period part reads about commission; the
  // range is put in lower case because it stands in the middle of the line.
  const operations =
    hasPeriod && user.role === 'owner'
      ? `Filings and joiners as of today · commission for ${rangeLabel(range).toLowerCase()}`
      : 'Filings and new joiners, as of today'
  // News parts have no Suspense of their own, so while one loads, the outer placeholder covers
  // everything below the header. Wrapping them singly would let the rest show first and then jump
  // down. The hook useStartFocus is called inside this JSX, so a return placed before it would
  // change the order of hooks between draws.
  return (
    <Page width="dash">
      <PageHeader
        title={
          <>
            {greeting()}, <span className="text-violet-ink">{greetingName(user.name)}</span>
          </>
        }
        actions={
          (hasPeriod || allows('compliance.overview')) && (
            <span data-tour="dash-range" className="flex items-center gap-2">
              {hasPeriod && <DateRangePicker label="Sales" value={range} onChange={setRange} />}
              <RefreshButton />
            </span>
          )
        }
      />
      <HomePeriodContext value={{ range, setRange, focus: useStartFocus() }}>
        {/* nothing stands below the news before that can show: it would be pushed down */}
        <Suspense fallback={<Skeleton className="h-80 w-full rounded-lg" />}>
          {shown
            .filter(({ isNews }) => isNews)
            .map(({ at, Part }) => (
              <Part key={at} />
            ))}
          <YearOffer />
          {!shown.length && (
            <EmptyState
              title="What you're asked to do is in My work"
              body="The bell at the top tells you when there is something new."
              action={<Button onClick={() => go('projects.mywork')}>Open My work</Button>}
            />
          )}
          {/* a part with nothing to say goes before it was seen */}
          <div className="mt-12 [header+&]:mt-1">
            <Together label="Getting today’s numbers…">
              {shown
                .filter(({ card, isNews }) => !card && !isNews)
                .map(({ at, Part }) => (
                  <Suspense key={at} fallback={<ComingSection />}>
                    <Part />
                  </Suspense>
                ))}
              {cards.length > 0 && (
                <ChartSection
                  tour={leads ? 'dash-health' : 'dash-you'}
                  title={leads ? 'Operations' : 'You'}
                  desc={leads ? operations : 'Your learning and time'}
                >
                  <div className={mergeClasses('grid grid-cols-1 gap-5', COLUMNS[Math.min(cards.length, 4)])}>
                    {cards.map(({ at, Part }) => (
                      <Suspense key={at} fallback={<Skeleton className="h-64 w-full rounded-lg" />}>
                        <Part />
                      </Suspense>
                    ))}
                  </div>
                </ChartSection>
              )}
            </Together>
          </div>
        </Suspense>
      </HomePeriodContext>
    </Page>
  )
}

/**
 * Stands in for one full-width part while its code loads, so that a slow part doesn't hide its
 * neighbours. The cards use a lower skeleton without Coming.
 */
const ComingSection = () => (
  <>
    <Coming />
    <Skeleton className="h-80 w-full rounded-lg" />
  </>
)

/** By the number of cards; one with nothing to say leaves its room to the other. */
const COLUMNS = [
  '',
  '',
  'md:grid-cols-2 md:[&>:only-child]:col-span-2',
  'md:grid-cols-2 md:max-xl:[&>:last-child]:col-span-2 xl:grid-cols-3',
  'md:grid-cols-2 2xl:grid-cols-4',
]
