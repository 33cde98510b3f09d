/*
 * Compares departments or teams as cards, with the same figures as a table. It first works out
 * which grouping says anything, and offers tabs when both do. One key then picks the groups for
 * cards and table alike, and a press on a card narrows the query to that group.
 */
import { useState } from 'react'
import type { HoursQuery, HoursReport } from '../../../model/time/hours'
import { ChartCard } from '../../ui/charts/chart-card'
import { Tabs } from '../../ui/tabs'
import { GroupCards } from './group-cards'
import { hoursText, percentText } from './hours-words'

interface HoursByGroupProps {
  report: HoursReport
  narrow(changed: Partial<HoursQuery>): void
}

/** Departments or teams, whichever tell people apart. */
export function HoursByGroup({ report: { groups, policy }, narrow }: HoursByGroupProps) {
  // Two groups are worth comparing whatever their names; a single one counts if it is a real
  // group. 'Sales' alone passes, 'No team' alone doesn't.
  const isTelling = (list: { name: string }[]) =>
    list.length > 1 || list.some(({ name }) => !name.startsWith('No '))
  const [hasDepts, hasTeams] = [isTelling(groups.depts), isTelling(groups.teams)]
  const [chosen, setChosen] = useState<'depts' | 'teams'>('depts')
  // The stored choice counts only while both groupings tell something. With teams alone, the
  // initial 'depts' still gives 'teams'.
  const by = hasDepts && (chosen === 'depts' || !hasTeams) ? 'depts' : 'teams'
  // Has to stay below useState, as React needs the same hooks on each render.
  if (!hasDepts && !hasTeams) return null
  const name = by === 'depts' ? 'Department' : 'Team'
  // A pick sets one of dept and team and clears the other and the person, so an earlier filter
  // can't narrow the new group further.
  return (
    <ChartCard
      title={`${name} by ${name.toLowerCase()}`}
      desc="Hours worked against what their shifts expect, and attendance. Tap one to look inside."
      actions={
        hasDepts &&
        hasTeams && (
          <Tabs
            label="Group by"
            size="sm"
            role="radiogroup"
            tabs={[
              { id: 'depts', label: 'Departments' },
              { id: 'teams', label: 'Teams' },
            ]}
            value={by}
            onChange={group => setChosen(group as typeof chosen)}
          />
        )
      }
      table={{
        cols: [name, 'People', 'A person a week', '% of expected', 'Attendance', 'On time', 'Flags'],
        rows: groups[by].map(({ name: group, people, totals, flags }) => [
          group,
          people,
          hoursText(totals.avgWeekMin),
          percentText(totals.hoursPct),
          percentText(totals.attendanceRate),
          percentText(totals.punctuality),
          flags,
        ]),
      }}
    >
      <GroupCards
        groups={groups[by]}
        minPct={policy.minWeekPct}
        onPick={group =>
          narrow({ dept: by === 'depts' ? group : '', team: by === 'teams' ? group : '', personId: '' })
        }
      />
    </ChartCard>
  )
}
