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
  const mayWrite = outranks(role, 'admin')
  const [range, setRange] = useKeptState('leads.ads.range', () => rangeFromPreset('90d'))
  const [source, setSource] = useKeptState('leads.ads.source', '')
  const isAll = range.preset === 'all'
  const { data, setData, error, reload } = useLoaded(
    () => rpc('leads.ads.list', isAll ? '' : range.from, isAll ? '' : range.to),
    [range.from, range.to],
  )
  const removeLine = useRemoveLine(setData)
  const weeksPicker = <DateRangePicker label="Weeks" presets={PRESETS} value={range} onChange={setRange} />

  if (!data)
    return (
      <Page width="wide">
        {error && <ToolbarRow>{weeksPicker}</ToolbarRow>}
        <NotLoaded title="Ad spend didn't load" label="Loading" error={error} retry={reload} />
      </Page>
    )

  const weeks = weeksIn(data.rows, { ...range, source })
  const span = rangeLabel(range).toLowerCase()
  const { connected, lastSync } = data.meta
  return (
    <Page width="wide">
      <PageHeader
        title="Ad spend"
        desc="What you spend each week to bring leads in."
        actions={
          role === 'owner' &&
          !connected && (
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
      {connected && (
        <p className="mb-6 text-muted text-sm">
          Facebook spend comes in from Meta Ads every morning.
          {lastSync && ` Last updated ${dayMonthShort(dayOfMoment(lastSync))}.`}
        </p>
      )}
      <FormError error={error} />
      {weeks.length > 0 && <SpendOverview weeks={weeks} workWeek={data.week} span={span} source={source} />}
      {mayWrite && <AddWeek workWeek={data.week} onSaved={setData} />}
      <Section title="By week">
        <ToolbarRow end={weeks.length > 0 && <SpendDownloads weeks={weeks} range={range} source={source} />}>
          {weeksPicker}
          <FilterPicker
            label="Source"
            value={source}
            options={[
              { id: '', label: 'All sources' },
              ...[...new Set([...AD_SOURCES, ...data.rows.map(line => line.source)])].map(id => ({
                ...{ id, label: id },
              })),
            ]}
            onChange={setSource}
          />
        </ToolbarRow>
        <div className="mt-4">
          {weeks.length > 0 ? (
            <SpendWeeks weeks={weeks} workWeek={data.week} {...(mayWrite && { onRemove: removeLine })} />
          ) : data.hasAny ? (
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
  return async (line: AdSpendLine) => {
    const { week, source, adform, spend } = line
    const same = { week, source, adform, spend }
    const putBack = () =>
      saveLines([same]).then(onSaved, failure => toast.error(errorOr(failure, "Couldn't put it back.")))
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
