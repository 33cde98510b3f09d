import type { HoursBucket, HoursReport } from '../../../model/time/hours'
import { ChartCard } from '../../ui/charts/chart-card'
import { hoursText } from './hours-words'
import { PersonGrid } from './person-grid'

interface HoursByPersonProps {
  report: HoursReport
  buckets: HoursBucket[]
  onOpen(person: string): void
}

export function HoursByPerson({ report, buckets, onOpen }: HoursByPersonProps) {
  const { people, bucketKind, policy } = report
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
        people={people.toSorted(
          (one, other) => one.dept.localeCompare(other.dept) || one.name.localeCompare(other.name),
        )}
        buckets={buckets}
        minPct={policy.minWeekPct}
        onPick={onOpen}
      />
    </ChartCard>
  )
}
