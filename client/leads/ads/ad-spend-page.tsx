/*
 * Shows ad spend for a range of dates and one source, and lets those who may write add weeks and
 * take lines out. The server is asked by dates alone; weeksIn then groups its rows into weeks and
 * applies the source, and the overview, downloads and week list all draw on that one result. Each
 * save answers with a fresh list, which show puts in place of the loaded one. Loaded data carries
 * the dates it was asked for, so that a failed load of other dates is not covered up by old
 * figures.
 */
import { toast } from 'sonner'
import { outranks } from '../../../model/access'
import { dayMonthShort, dayOfMoment } from '../../../model/dates'
import {
  AD_SOURCES,
  type AdSpendChange,
  type AdSpendLine,
  type AdSpendList,
} from '../../../model/leads/ad-spend'
import { useApp } from '../../core/app-context'
import { rangeFromPreset, rangeLabel } from '../../core/date-ranges'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { FormError } from '../../ui/form/form-error'
import { Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { EmptyState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { useKeptState } from '../../ui/use-kept-state'
import { AddWeek } from './add-week'
import { SpendDownloads } from './spend-downloads'
import { weeksIn } from './spend-figures'
import { SpendOverview } from './spend-overview'
import { SpendWeeks } from './spend-weeks'
import './tour'

const PRESETS = ['week', 'lastweek', '30d', '90d', 'month', 'lastmonth', 'quarter', 'fy', 'all']

/** What the company spends on ads, week by week. */
export function AdSpendPage() {
  const { role, go } = useApp()
  // Decides both whether the form for adding a week appears and whether lines get a button to
  // remove them.
  const mayWrite = outranks(role, 'admin')
  const [range, setRange] = useKeptState('leads.ads.range', () => rangeFromPreset('90d'))
  const [source, setSource] = useKeptState('leads.ads.source', '')
  const isAll = range.preset === 'all'
  // Names the dates of a request, such as "2026-12-07 2026-12-24". It is what triggers a new load
  // and what marks the loaded list. The source is left out because it is filtered here, so picking
  // another one loads nothing.
  const asked = `${range.from} ${range.to}`
  const { data, setData, error, reload } = useLoaded(
    async () => ({
      asked,
      list: await rpc('leads.ads.list', isAll ? '' : range.from, isAll ? '' : range.to),
    }),
    [asked],
    // a week that somebody is adding stays, whichever weeks they look at meanwhile
    { lasting: true },
  )
  // Keeps the asked mark beside the new list; without it the comparison for isMissing would have
  // nothing to go by.
  const show = (list: AdSpendList) => setData({ asked, list })
  const removeLine = useRemoveLine(show)
  // Only the first load takes the whole page. Once there is data or an error, the page with its
  // pickers stays, so somebody can pick other dates even after a failure.
  if (!data && !error)
    return (
      <Page width="wide">
        <NotLoaded label="Loading" error="" retry={reload} />
      </Page>
    )

  const list = data?.list
  // With data still there from dates A and an error on loading dates B, the marks differ: the
  // weeks give way to the error and a retry. If a reload of the same dates fails, the marks agree,
  // so the weeks stay and the error shows above them.
  const isMissing = error !== undefined && data?.asked !== asked
  const weeks = !list || isMissing ? [] : weeksIn(list.rows, { ...range, source })
  const span = rangeLabel(range).toLowerCase()
  return (
    <Page width="wide">
      <PageHeader
        title="Ad spend"
        desc="What you spend each week to bring leads in."
        actions={
          role === 'owner' &&
          list?.meta.connected === false && (
            <Button
              variant="outline"
              data-tour="ads-meta"
              onClick={() => go('settings', { tab: 'connectors' })}
            >
              Connect Meta Ads
            </Button>
          )
        }
      />
      {list?.meta.connected && (
        <p className="mb-6 text-muted text-sm">
          Facebook spend comes in from Meta Ads every morning.
          {list.meta.lastSync && ` Last updated ${dayMonthShort(dayOfMoment(list.meta.lastSync))}.`}
        </p>
      )}
      {!isMissing && <FormError error={error} />}
      {list && weeks.length > 0 && <SpendOverview weeks={weeks} list={list} span={span} source={source} />}
      {list && mayWrite && <AddWeek workWeek={list.week} onSaved={show} />}
      <Section title="By week">
        <ToolbarRow end={weeks.length > 0 && <SpendDownloads weeks={weeks} range={range} source={source} />}>
          <DateRangePicker label="Weeks" presets={PRESETS} value={range} onChange={setRange} />
          <FilterPicker
            label="Source"
            value={source}
            options={[
              { id: '', label: 'All sources' },
              ...[...new Set([...AD_SOURCES, ...(list?.rows ?? []).map(line => line.source)])].map(id => ({
                ...{ id, label: id },
              })),
            ]}
            onChange={setSource}
          />
        </ToolbarRow>
        <div className="mt-4">
          {!list || isMissing ? (
            <NotLoaded title="Ad spend didn't load" error={error} retry={reload} />
          ) : weeks.length > 0 ? (
            <SpendWeeks weeks={weeks} workWeek={list.week} {...(mayWrite && { onRemove: removeLine })} />
          ) : list.hasAny ? (
            <EmptyState
              title="Nothing in this view"
              body={`No ad spend ${source && `on ${source} `}for ${span}. Try a longer range.`}
            />
          ) : (
            <EmptyState
              title="No ad spend yet"
              body={
                mayWrite
                  ? "Add last week's spend above. It powers cost per lead and cost per customer."
                  : "Once an owner adds it, you'll see cost per lead here."
              }
            />
          )}
        </div>
      </Section>
    </Page>
  )
}

/** Takes a line out at once, and offers to put it back. */
function useRemoveLine(onSaved: (list: AdSpendList) => void) {
  // The promise settles without rejecting when the save fails, because the failure becomes a
  // toast; the list on screen changes only after the server has answered.
  return async (line: AdSpendLine) => {
    // Copies just the fields that a save takes. They are held by the closure below, so the line
    // can be put back after it has gone from the list.
    const { week, source, adform, spend } = line
    const same = { week, source, adform, spend }
    // Undo is an ordinary save of the same fields without the remove flag. It reports its own
    // failure, since the toast's button does not wait for it.
    const putBack = () =>
      saveLines([same]).then(onSaved, failure => toast.error(errorOr(failure, "Couldn't put it back.")))
    // Both handlers go into one then, so the failure text answers for the save alone and not for
    // an error thrown while showing the new list.
    await saveLines([{ ...same, remove: true }]).then(
      list => {
        onSaved(list)
        toast(`Removed ${source} for the week of ${dayMonthShort(week)}.`, {
          action: { label: 'Undo', onClick: () => void putBack() },
        })
      },
      failure => toast.error(errorOr(failure, "Couldn't remove it.")),
    )
  }
}

const saveLines = (lines: AdSpendChange[]) => rpc('leads.ads.save', lines)
