/*
 * Compares hires by source, score band, assessment step and reviewer, to show which of them go
 * with people who last. Each comparison becomes rows of one shared shape, a hire count with three
 * outcome counts, a label and a click handler, and the same card draws them as table, heatmap and
 * meters. Nothing is drawn until at least one source has a hire. Clicks go through drill, narrowed
 * to approved applicants.
 */
import { type ReactNode, useState } from 'react'
import type { Lasting, QualityFigures } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { firstName } from '../../../model/names'
import { percentOf } from '../../../model/numbers'
import { ChartCard } from '../../ui/charts/chart-card'
import { Heatmap } from '../../ui/charts/heatmap'
import { Meter } from '../../ui/charts/meter'
import { ChartGrid } from '../../ui/charts/report-layout'
import { SelectField } from '../../ui/select-field'
import { EmptyState } from '../../ui/states'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Which sources, scores and reviewers bring people who last. */
export function QualityOfHirePanel({ quality, drill }: { quality: QualityFigures; drill: Drill }) {
  const { bySource, byBand, byStep, byReviewer } = quality
  // Builds a click handler and doesn't drill yet: it is called while the rows are made, and only
  // the function it returns runs on a click. The extra filters are spread last, so a status among
  // them would replace "approved".
  const hires = (more: Record<string, string>) => () => drill({ status: 'approved', ...more })
  // Sources stand in for the whole panel: if none has a hire, the band, step and reviewer cards
  // stay hidden too, whatever their lists hold.
  const hasHires = bySource.some(one => one.hires > 0)
  return (
    <AnalyticsSection id="quality" title="Quality of hire">
      {!hasHires && (
        <EmptyState
          compact
          title="No hires followed into onboarding yet"
          body="Approve someone: their checkpoint, joining plan and probation show here as they go."
        />
      )}
      {hasHires && (
        <ChartGrid>
          <LastingCard
            title="Which source brings people who last"
            desc="Share of each source's hires reaching each point."
            rows={bySource.map(one => ({
              ...{ ...one, label: APPLICANT_SOURCES[one.key].label },
              onClick: hires({ source: one.key }),
            }))}
          />
          <LastingCard
            title="Do higher scores predict success?"
            desc="Hires by auto-score band, and how they did."
            rows={byBand.map(one => ({ ...one, label: one.key, onClick: hires(bandFilter(one.key)) }))}
          />
          {byStep.length > 0 && <StepCard byStep={byStep} drill={drill} />}
          {byReviewer.length > 0 && (
            <LastingCard
              title="Whose yeses last"
              desc="Hires each reviewer said yes to, and how they did."
              rows={byReviewer.map(one => ({
                ...{ ...one, short: firstName(one.label) },
                onClick: hires({ reviewer: one.key, verdict: 'yes', reviewerName: one.label }),
              }))}
            />
          )}
        </ChartGrid>
      )}
      {hasHires && (
        <p className="text-compact text-muted">
          "Ready" is the onboarding checkpoint before working alone; onboarding and probation come from
          People.
        </p>
      )}
    </AnalyticsSection>
  )
}

/** "60–79" */
function bandFilter(band: string): Record<string, string> {
  // The pattern needs an en dash and digits on both sides: "60–79" gives scoreMin "60" and
  // scoreMax "79". A band of any other form, or one typed with a plain hyphen, gives no match and
  // so an empty filter, and the click then lists approved applicants of any score. "0–39" works,
  // because the captures are strings and "0" is truthy.
  const [, scoreMin, scoreMax] = /^(\d+)–(\d+)$/.exec(band) ?? []
  return scoreMin && scoreMax ? { scoreMin, scoreMax } : {}
}

/**
 * Shows one step at a time out of a flat list that holds a row for each step and band, and offers
 * a choice only when there is more than one step.
 */
function StepCard({ byStep, drill }: { byStep: QualityFigures['byStep']; drill: Drill }) {
  // Bands of one step share a key, so the map folds them into one option. The replace cuts the
  // last " · " part off the label: "Driver · Quiz · 60–79" becomes "Driver · Quiz". The job id is
  // in the key so that equal step ids in two jobs stay apart.
  const steps = new Map(byStep.map(one => [`${one.jobId}:${one.stepId}`, one.label.replace(/ · [^·]*$/, '')]))
  const [chosen, setChosen] = useState('')
  // The choice counts only while its step is still in the data. If new figures drop it, the first
  // step shows instead of an empty card, and the stored choice takes effect again should the step
  // return.
  const shown = steps.has(chosen) ? chosen : [...steps.keys()][0]
  return (
    <LastingCard
      title="Which step predicts success"
      desc="Hires by their score in one step, and how they did."
      actions={
        steps.size > 1 && (
          <SelectField aria-label="Step" value={shown} onChange={event => setChosen(event.target.value)}>
            {[...steps].map(([key, label]) => (
              <option key={key} value={key}>
                {label}
              </option>
            ))}
          </SelectField>
        )
      }
      rows={byStep
        .filter(({ jobId, stepId }) => `${jobId}:${stepId}` === shown)
        .map(one => ({
          ...{ ...one, short: one.band },
          // The band isn't part of the filter, so each band row of a step opens the same list.
          onClick: () => drill({ job: one.jobId, step: one.stepId, status: 'approved' }),
        }))}
    />
  )
}

/**
 * The keys are fields of Lasting, and the order here sets the table columns and the heatmap
 * columns alike. The heatmap looks outcomes up by column index, so cells and rates must both
 * follow this array.
 */
const OUTCOMES = [
  { key: 'gateL', name: 'Ready to work alone', short: 'Ready' },
  { key: 'planDone', name: 'Finished onboarding', short: 'Onboarded' },
  { key: 'stayed', name: 'Stayed past probation', short: 'Stayed' },
] as const

/**
 * The full label goes to the table and the meter's tooltip; short, where given, replaces it on the
 * heatmap and the meters, as with a reviewer's first name.
 */
interface LastingCardProps {
  title: string
  desc: string
  rows: (Lasting & { label: string; short?: string; onClick(): void })[]
  actions?: ReactNode
}

/** How far the hires of each row came. */
const LastingCard = ({ title, desc, rows, actions }: LastingCardProps) => (
  <ChartCard
    {...{ title, desc, actions }}
    table={{
      cols: ['', 'Hires', ...OUTCOMES.map(({ name }) => name)],
      rows: rows.map(row => [
        ...[row.label, row.hires],
        ...OUTCOMES.map(({ key }) => `${row[key]} (${percentOf(row[key], row.hires)}%)`),
      ]),
    }}
  >
    <Heatmap
      title={title}
      rows={rows.map(({ label, short = label }) => short)}
      cols={OUTCOMES.map(({ short }) => short)}
      values={rows.map(row => OUTCOMES.map(({ key }) => row[key]))}
      rate={(row, col) => shareOfHires(rows[row], OUTCOMES[col]?.key)}
      fmtCell={(count, row) => `${count} of ${rows[row]?.hires} hires`}
      onPick={row => rows[row]?.onClick()}
      legendLow="Few"
      legendHigh="All"
      labelWidth={92}
    />
    <div className="mt-4 grid gap-3">
      {rows.map(({ key, label, short = label, hires, stayed }) => (
        <div key={key} title={label}>
          <Meter
            label={short}
            value={stayed}
            max={Math.max(1, hires)}
            valueText={`${stayed}/${hires} stayed`}
            tone="good"
          />
        </div>
      ))}
    </div>
  </ChartCard>
)

/**
 * The arguments are optional because the heatmap passes indexes, and a lookup by index may find
 * nothing. A row without hires gives 0 rather than a division by zero; 3 stayed of 4 hires gives
 * 0.75.
 */
const shareOfHires = (row?: Lasting, outcome?: (typeof OUTCOMES)[number]['key']) =>
  row && outcome && row.hires ? row[outcome] / row.hires : 0
