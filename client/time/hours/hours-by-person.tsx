/*
 * Shows people against the report's periods, as a grid and as a table. The people come in pages
 * from useHoursPeople, the headings from the buckets, and a person's cells are matched to them by
 * index. The control for further pages is handed to the grid as its end.
 */
import type { HoursBucket, HoursQuery, HoursReport } from '../../../model/time/hours'
import { ChartCard } from '../../ui/charts/chart-card'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { hoursText } from './hours-words'
import { PersonGrid } from './person-grid'
import { useHoursPeople } from './use-hours-people'

/**
 * Kept outside the component so that the hook gets the same object on each render.
 */
const BY_DEPARTMENT = { by: 'dept', down: false } as const

interface HoursByPersonProps {
  report: HoursReport
  query: HoursQuery
  buckets: HoursBucket[]
  onOpen(person: string): void
}

export function HoursByPerson({ report, query, buckets, onOpen }: HoursByPersonProps) {
  const { bucketKind, policy } = report
  const { items: people, next, more, error, reload } = useHoursPeople(query, BY_DEPARTMENT)
  if (!people) return <NotLoaded rows={8} error={error} retry={reload} />
  // A missing cell counts as 0, which keeps the columns of a row in line. The total comes from the
  // report, since people holds just the pages loaded so far.
  return (
    <ChartCard
      title={`Person by ${bucketKind}`}
      desc="Hours worked in each cell, shaded by the share of the shift's hours."
      table={{
        cols: ['Person', ...buckets.map(({ label }) => label)],
        rows: people.map(({ name, cells }) => [
          name,
          ...buckets.map(
            (_, index) => `${hoursText(cells[index]?.w ?? 0)} / ${hoursText(cells[index]?.e ?? 0)}`,
          ),
        ]),
      }}
    >
      <PersonGrid
        people={people}
        total={report.totals.people}
        end={<MoreRows next={next} more={more} ask="Show more people" />}
        buckets={buckets}
        minPct={policy.minWeekPct}
        onPick={onOpen}
      />
    </ChartCard>
  )
}
