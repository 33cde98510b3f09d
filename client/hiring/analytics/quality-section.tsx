/*
 * Compares how many hires stayed past probation by source, score band, step and reviewer. Each
 * list is mapped to rows with a label and a click handler, and a shared card draws those as
 * two-part bars with a matching table. The total of hires over the sources chooses between an
 * empty state and the cards. Clicks go through drill and ask for approved applicants within the
 * row clicked.
 */
import { type ReactNode, useState } from 'react'
import type { Lasting, QualityFigures } from '../../../model/hiring/analytics'
import { APPLICANT_SOURCES } from '../../../model/hiring/application'
import { sumOf } from '../../../model/numbers'
import { BarList } from '../../ui/charts/bar-list'
import { ChartCard } from '../../ui/charts/chart-card'
import { statusColor } from '../../ui/charts/colors'
import { ChartGrid } from '../../ui/charts/report-layout'
import { SelectField } from '../../ui/select-field'
import { EmptyState } from '../../ui/states'
import { AnalyticsSection } from './section'
import type { Drill } from './use-analytics'

/** Which sources, scores and reviewers bring people who last. */
export function QualitySection({ quality, drill }: { quality: QualityFigures; drill: Drill }) {
  const { bySource, byBand, byStep, byReviewer } = quality
  // Returns the handler instead of calling drill, so rows can be built during render without
  // setting off navigation. Filters passed in are merged after the status.
  const hires = (more: Record<string, string>) => () => drill({ status: 'approved', ...more })
  return (
    <AnalyticsSection id="quality" title="Quality of hire">
      {!sumOf(bySource, one => one.hires) && (
        <EmptyState
          compact
          title="No hires yet"
          body="Approve someone: whether they stay past their probation shows here."
        />
      )}
      {sumOf(bySource, one => one.hires) > 0 && (
        <ChartGrid>
          <LastingCard
            title="Which source brings people who last"
            desc="Each source's hires, and those who stayed past probation."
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
                ...one,
                onClick: hires({ reviewer: one.key, verdict: 'yes', reviewerName: one.label }),
              }))}
            />
          )}
        </ChartGrid>
      )}
    </AnalyticsSection>
  )
}

/** "60–79" */
export function bandFilter(band: string): Record<string, string> {
  // Splits a band on its en dash: "60–79" becomes scoreMin "60" and scoreMax "79". When the text
  // doesn't match, exec gives null, the fallback array leaves both parts undefined, and the result
  // is an empty filter instead of a crash.
  const [, scoreMin, scoreMax] = /^(\d+)–(\d+)$/.exec(band) ?? []
  return scoreMin && scoreMax ? { scoreMin, scoreMax } : {}
}

/**
 * The figures arrive as one row for each step and band; this card narrows them to a single step
 * and lets the user switch when there are several.
 */
function StepCard({ byStep, drill }: { byStep: QualityFigures['byStep']; drill: Drill }) {
  // Keyed by job and step together, so the several bands of a step collapse into one option. Its
  // text is the row's label without the last " · " part, which would otherwise name just one of
  // the bands.
  const steps = new Map(byStep.map(one => [`${one.jobId}:${one.stepId}`, one.label.replace(/ · [^·]*$/, '')]))
  const [chosen, setChosen] = useState('')
  // A choice that has gone from the data falls back to the first step, so the select and the rows
  // agree.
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
          ...{ ...one, label: one.band },
          // Each band of the step leads to the same applicants, as only the job, the step and the
          // status are sent.
          onClick: () => drill({ job: one.jobId, step: one.stepId, status: 'approved' }),
        }))}
    />
  )
}

/**
 * The label is what both the table and the bars show, so step rows put their band there before
 * they get here.
 */
interface LastingCardProps {
  title: string
  desc: string
  rows: (Lasting & { label: string; onClick(): void })[]
  actions?: ReactNode
}

/**
 * The two values of a bar must follow the order of the segments: 5 hires with 3 stayed give [3, 2]
 * and the text "3/5 stayed". The second part is simply the remainder, so it mixes people who left
 * with those still on probation.
 */
const LastingCard = ({ title, desc, rows, actions }: LastingCardProps) => (
  <ChartCard
    {...{ title, desc, actions }}
    table={{
      cols: ['', 'Hires', 'Stayed past probation'],
      rows: rows.map(one => [one.label, one.hires, one.stayed]),
    }}
  >
    <BarList
      segments={[
        { name: 'Stayed', color: statusColor('good') },
        { name: 'Left, or not there yet', color: statusColor('quiet') },
      ]}
      rows={rows.map(({ key, label, hires, stayed, onClick }) => ({
        ...{ key, label, onClick },
        value: [stayed, hires - stayed],
        display: `${stayed}/${hires} stayed`,
      }))}
    />
  </ChartCard>
)
