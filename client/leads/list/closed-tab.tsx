/*
 * Shows closed leads in groups by how they ended, loaded from the server in two stages.
 * `ClosedTab` first asks for the totals alone, which decide what the picker offers and which
 * groups appear. Each group then loads its own rows, page by page, through `ClosedLeadsOf`. The
 * search and the date range go into `asked`, which both stages send, so counts and rows answer the
 * same question. Choosing a group only selects among the counts at hand and leaves that first
 * request as it is.
 */
import { useState } from 'react'
import {
  CLOSED_GROUPS,
  type ClosedAsked,
  type ClosedGroup,
  type ClosedLeads,
} from '../../../model/leads/methods'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { usePages } from '../../core/use-pages'
import { Card } from '../../ui/layout'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { DateRangePicker } from '../../ui/pickers/date-range-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ListSkeleton } from '../../ui/skeletons'
import { EmptyState } from '../../ui/states'
import { ToolbarRow } from '../../ui/toolbar'
import { useKeptState } from '../../ui/use-kept-state'
import { useSettled } from '../../ui/use-settled'
import { useLeads } from '../data/leads-data'
import { LeadGroup, LeadGroups } from './lead-groups'
import { LeadRows } from './lead-row'
import { LeadSearchBox } from './lead-search-box'
import { ToCustomers } from './to-customers'

const LAST_CONTACT = 'all week lastweek 30d month lastmonth quarter fy'.split(' ')
/**
 * The order of the keys in `CLOSED_GROUPS` is the order of the groups on the page and in the
 * picker. The cast is needed since `Object.keys` gives plain strings.
 */
const GROUPS = Object.keys(CLOSED_GROUPS) as ClosedGroup[]

/** What was closed, by how it ended. */
export function ClosedTab({ typed, onType }: { typed: string; onType(typed: string): void }) {
  const [last, setLast] = useKeptState('leads.closed.last', () => rangeFromPreset('all'))
  const [chosen, setChosen] = useState('all')
  // Trimmed before it settles, so a space typed at the end doesn't count as a new search.
  const asked = { typed: useSettled(typed.trim(), 250), ...daysOf(last) }
  // Only `counts` and `total` are used from this answer, so one row is enough to ask for. `asked`
  // is a new object on each render; as JSON it stays equal until its content changes, which is
  // what should load it again.
  const { data, error, reload } = useLoaded(
    () => rpc('leads.closed.list', { ...asked, limit: 1 }),
    [JSON.stringify(asked)],
  )
  // Stands in for the whole tab only until there is an answer or an error. On an error the toolbar
  // stays, with the message and a way to retry below it.
  if (!data && !error) return <NotLoaded rows={8} label="Loading closed leads" error="" retry={reload} />
  // `total` and `counts` are judged apart. A total of 0 ends here, without a toolbar; a total of
  // 12 with every count at 0 goes on, and gets the text about nothing matching.
  if (data && !data.total)
    return (
      <EmptyState
        title="Nothing closed yet"
        body="Lost, unqualified and cancelled leads land here."
        action={<ToCustomers />}
      />
    )

  // Zeros while there is no data, so after a failed load no groups are drawn and nothing below has
  // to check for it.
  const counts = data?.counts ?? NONE
  const filled = GROUPS.filter(group => counts[group] > 0)
  // Holds one group or none. It is empty for `all`, but also when the chosen group has no leads
  // under the present search; then all filled groups show and the picker reads All. `chosen` is
  // left alone, so the choice is back as soon as that group fills again.
  const shown = filled.filter(group => group === chosen)
  // The groups pass at most 20 as their count to `LeadGroups`, since that many rows are drawn at
  // first. A group of 35 thus weighs 20 when the columns are balanced, though its heading says 35.
  return (
    <>
      <div className="sticky top-0 z-10 -mx-2 mb-4 grid grid-cols-1 gap-3 bg-background px-2 py-2">
        <LeadSearchBox typed={typed} onType={onType} />
        <ToolbarRow>
          <DateRangePicker label="Last contact" presets={LAST_CONTACT} value={last} onChange={setLast} />
          {filled.length > 1 && (
            <span data-tour="closed-show">
              <FilterPicker
                label="Show"
                value={shown[0] ?? 'all'}
                options={[
                  { id: 'all', label: 'All', n: sumOf(Object.values(counts)) },
                  ...filled.map(id => ({ id, label: CLOSED_GROUPS[id].label, n: counts[id] })),
                ]}
                onChange={setChosen}
              />
            </span>
          )}
        </ToolbarRow>
      </div>
      {!data && <NotLoaded error={error} retry={reload} />}
      {data && !filled.length && (
        <EmptyState
          title="No closed lead matches"
          body={
            last.preset === 'all'
              ? 'Try another name, shop, phone or ID.'
              : 'Nothing closed with a last contact in this range. Try a longer one.'
          }
          action={<ToCustomers />}
        />
      )}
      <LeadGroups
        groups={(shown.length ? shown : filled).map(group => ({
          ...{ key: group, count: Math.min(counts[group], ROWS) },
          content: <ClosedLeadsOf group={group} asked={asked} counts={counts} />,
        }))}
      />
    </>
  )
}

const NONE: ClosedLeads['counts'] = { cancelled: 0, unqualified: 0, lost: 0, other: 0 }

/** of each group, until somebody asks for more */
const ROWS = 20

/**
 * For `all` both dates are left out of the request, not sent as an endless range.
 */
const daysOf = ({ preset, from, to }: DateRange) => (preset === 'all' ? {} : { from, to })

interface ClosedLeadsOfProps {
  group: ClosedGroup
  asked: ClosedAsked
  counts: ClosedLeads['counts']
}

function ClosedLeadsOf({ group, asked, counts }: ClosedLeadsOfProps) {
  const { me, journey } = useLeads()
  // `page` is spread last, so what `usePages` sets for a page wins over the values before it. The
  // second argument is the same question without the page, and has to change whenever the group,
  // the search or the dates do.
  const { items, next, more, error, reload } = usePages(
    page => rpc('leads.closed.list', { limit: ROWS, ...asked, group, ...page }),
    { ...asked, group },
  )
  // Only the hint that has `{tries}` in it changes: it gets the number of tries from the company's
  // journey. Others pass through `replace` as they are.
  const { label, hint } = CLOSED_GROUPS[group]
  // Rows come before the error in the choice below, so rows already loaded stay when a later page
  // fails. Before the first rows, the placeholder is as long as the list will be at first: 4 rows
  // for a count of 4, 20 for 35.
  return (
    <LeadGroup
      title={label}
      count={counts[group]}
      hint={hint.replace('{tries}', plural(journey.maxTries, 'try', 'tries'))}
    >
      <Card>
        {items ? (
          <LeadRows leads={items} showsOwner={me.admin || me.assigner} />
        ) : error ? (
          <NotLoaded compact error={error} retry={reload} />
        ) : (
          <ListSkeleton rows={Math.min(counts[group], ROWS)} />
        )}
      </Card>
      <MoreRows next={next} more={more} ask="Show more" />
    </LeadGroup>
  )
}
