/*
 * Draws three chart cards from one notice report: a funnel of how far the notice got, a curve of
 * answers over time, and a bar for each team. When there are figures, each card gives ChartCard a
 * table of the same numbers it draws. The needsAck flag runs through all three: with it,
 * acknowledging is what counts; without it, opening does. The state labels and colours live here
 * too, and the recipients list imports them, so both places name and paint a state alike.
 */
import type { NoticeReport, RecipientState, TeamProgress } from '../../../model/notices/report'
import { percentOf } from '../../../model/numbers'
import { ChartCard } from '../../ui/charts/chart-card'
import { statusColor } from '../../ui/charts/colors'
import { FunnelBars } from '../../ui/charts/funnel-bars'
import { LineChart } from '../../ui/charts/line-chart'
import { ShareBar } from '../../ui/charts/share-bar'
import { ScrollRegion } from '../../ui/scroll-region'

interface CardProps {
  report: NoticeReport
}

/** From everybody it reached to those who did what it asks. */
export function ReachCard({ report: { total, opened, acked, signed, needsAck, needsSign } }: CardProps) {
  // Acknowledging and signing become stages only if the notice asks for them, so one that asks
  // nothing ends at Opened. Whichever stage comes last is painted as the good one. Shares in the
  // table are of total, not of the stage before.
  const stages = [
    { key: 'delivered', label: 'Delivered', value: total },
    { key: 'opened', label: 'Opened', value: opened },
    ...(needsAck ? [{ key: 'acked', label: 'Acknowledged', value: acked }] : []),
    ...(needsSign ? [{ key: 'signed', label: 'Signed', value: signed }] : []),
  ]
  return (
    <ChartCard
      tour="nr-funnel"
      title="How far it got"
      desc="Of everyone it reached"
      table={{
        cols: ['Step', 'People', 'Share'],
        rows: stages.map(({ label, value }) => [label, value, `${percentOf(value, total)}%`]),
      }}
    >
      <FunnelBars
        showShare
        stages={stages.map((stage, place) =>
          place === stages.length - 1 ? { ...stage, color: statusColor('good') } : stage,
        )}
        convLabel="went on"
      />
    </ChartCard>
  )
}

/** How fast people answered, or opened it where it asks nothing. */
export function TimeToActCard({ report: { pace, needsAck } }: CardProps) {
  // The pair keeps the title and the sentences below in step, since one needs the infinitive and
  // the other the participle.
  const [verb, done] = needsAck ? ['acknowledge', 'acknowledged'] : ['open', 'opened']
  const title = `Time to ${verb}`
  // With no pace there is nothing to plot, so the card keeps its title and tour anchor and says so
  // in words.
  if (!pace)
    return (
      <ChartCard tour="nr-curve" title={title} desc="Since it went out">
        <p className="text-muted text-sm">Nobody has {done} it yet.</p>
      </ChartCard>
    )
  // An undefined half means the halfway mark isn't reached, and the description falls back to the
  // share at the last point.
  const { points, half } = pace
  // Taken from the last point, so the points have to come in order of time. It picks hours or days
  // for the whole axis.
  const end = points.at(-1)?.hours ?? 0
  const labels = points.map(({ hours }) => sinceText(hours, end))
  const name = `Share ${done}`
  return (
    <ChartCard
      tour="nr-curve"
      title={title}
      desc={
        half === undefined
          ? `${points.at(-1)?.share}% so far, not yet half`
          : `Half had ${done} it within ${durationText(half)}`
      }
      table={{
        cols: ['Since posting', name],
        rows: points.map(({ share }, place) => [labels[place] ?? '', `${share}%`]),
      }}
    >
      <LineChart
        area
        height={208}
        labels={labels}
        series={[{ name, color: 'var(--c1)', values: points.map(({ share }) => share) }]}
        yFormat={value => `${value}%`}
      />
    </ChartCard>
  )
}

/** "30m", "1.5h", "2d" */
function sinceText(hours: number, end: number) {
  // Rounds to one decimal and drops a trailing zero: 1.25 becomes "1.3" and 2.0 becomes "2".
  const short = (value: number) => String(Math.round(value * 10) / 10)
  if (!hours) return '0'
  if (hours < 1) return `${Math.round(hours * 60)}m`
  // The unit hangs on the end of the curve, not on this point, so labels from one hour up don't
  // mix units. At 30 hours the label is "30h" on a curve that ends at 72, but "1.3d" on one that
  // ends at 100.
  return end <= 72 ? `${short(hours)}h` : `${short(hours / 24)}d`
}

/**
 * The floor of one minute keeps a very quick answer from reading "0 min". From 48 hours on it
 * counts in days with one decimal, so 47 stays "47 h" and 60 gives "2.5 days".
 */
function durationText(hours: number) {
  if (hours < 1) return `${Math.max(1, Math.round(hours * 60))} min`
  return hours < 48 ? `${Math.round(hours)} h` : `${Math.round((hours / 24) * 10) / 10} days`
}

/**
 * The order of the keys matters: the team card reads them with Object.keys, so it sets the order
 * of both the table columns and the bar segments.
 */
export const RECIPIENT_LOOKS: Record<RecipientState, { label: string; color: string }> = {
  done: { label: 'Done', color: statusColor('good') },
  opened: { label: 'Opened', color: 'var(--c1)' },
  unopened: { label: 'Not opened', color: statusColor('quiet') },
  declined: { label: 'Declined', color: statusColor('warn') },
  gone: { label: 'No access', color: statusColor('neutral') },
}

export function TeamProgressCard({ report: { teams, needsAck } }: CardProps) {
  // Opened and not opened stay in even at zero, while the other states need at least one team with
  // a count. The choice is made once over all teams, so every row has the same columns.
  const parts = (Object.keys(RECIPIENT_LOOKS) as RecipientState[]).filter(
    state => state === 'opened' || state === 'unopened' || teams.some(team => team[state]),
  )
  // A team with 2 done and 3 opened out of 10 counts 2 where acknowledgement is needed, but 5
  // where opening is enough.
  const doneIn = ({ done, opened }: TeamProgress) => (needsAck ? done : done + opened)
  return (
    <ChartCard
      tour="nr-teams"
      title="By team"
      desc="Furthest behind first"
      table={{
        cols: ['Team', 'People', ...parts.map(state => RECIPIENT_LOOKS[state].label)],
        rows: teams.map(team => [team.team || 'No team', team.total, ...parts.map(state => team[state])]),
      }}
    >
      <ScrollRegion aria-label="By team" className="max-h-80">
        <ul className="space-y-4">
          {teams.map(team => (
            <li key={team.team}>
              <p className="mb-1.5 flex justify-between gap-3 text-sm">
                <span className="truncate">{team.team || 'No team'}</span>
                <span className="num shrink-0 text-muted">
                  {doneIn(team)} of {team.total} · {percentOf(doneIn(team), team.total)}%
                </span>
              </p>
              <ShareBar
                size="sm"
                showShare={false}
                segs={parts.map(state => ({ key: state, count: team[state], ...RECIPIENT_LOOKS[state] }))}
              />
            </li>
          ))}
        </ul>
      </ScrollRegion>
    </ChartCard>
  )
}
