/*
 * Shows a job's links twice in one chart card, as stacked bars and as a table, both built from the
 * same `links` array in the same order. The bars split each link's applicants into parts that
 * don't overlap, while the table gives plain totals with two ratios from `rowOf`.
 */
import { APPLICANT_SOURCES } from '../../../../model/hiring/application'
import type { JobLink } from '../../../../model/hiring/link'
import { formatTakaGrouped } from '../../../../model/money-text'
import { percentOf } from '../../../../model/numbers'
import { BarList } from '../../../ui/charts/bar-list'
import { ChartCard } from '../../../ui/charts/chart-card'
import { seriesColor, statusColor } from '../../../ui/charts/colors'

/**
 * Headings pair by position with the seven cells that `rowOf` returns, so change both together.
 */
const COLUMNS = ['Link', 'Views', 'Applied', 'Finished', 'Hired', 'Finish rate', 'Cost per hire']
/**
 * Same order as each bar's `value`. With 10 applicants, 6 submitted and 2 hires the value is [2,
 * 4, 4]; `Math.max` keeps a part at 0 when the counts disagree.
 */
const PARTS = [
  { name: 'Hired', color: statusColor('good') },
  { name: 'Finished', color: seriesColor(0) },
  { name: 'Started', color: statusColor('quiet') },
]

/** Which link brings people who finish, and who are hired. */
export const LinkFigures = ({ links }: { links: JobLink[] }) => (
  <ChartCard
    title="Applicants and hires by link"
    {...(!links.length && { desc: 'Shows once a link has visitors.' })}
    table={{ cols: COLUMNS, rows: links.map(rowOf) }}
  >
    <BarList
      segments={PARTS}
      emptyText="No links yet. Make one above."
      rows={links.map(({ id, source, label, views, applicants, submitted, hires }) => ({
        key: id,
        label: APPLICANT_SOURCES[source].label,
        sub: label,
        aside: `${views} views`,
        value: [hires, Math.max(0, submitted - hires), Math.max(0, applicants - submitted)],
      }))}
    />
  </ChartCard>
)

/**
 * An unnamed link shows its source alone. Zero applicants, zero hires or no spend give a dash
 * instead of a division; 1000 spent on 3 hires gives 333.
 */
const rowOf = ({ source, label, views, applicants, submitted, hires, spend }: JobLink) => [
  [APPLICANT_SOURCES[source].label, label].filter(Boolean).join(' · '),
  ...[views, applicants, submitted, hires],
  applicants ? `${percentOf(submitted, applicants)}%` : '–',
  spend && hires ? formatTakaGrouped(Math.round(spend / hires)) : '–',
]
