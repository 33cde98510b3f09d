/*
 * Draws one table row per source link, from views through to cost per hire. The parent decides
 * which sources arrive and in what order; nothing is sorted or folded here. A click on a link's
 * name passes its filter to drill, which opens the applicants behind it.
 */
import type { SourceFigures } from '../../../model/hiring/analytics'
import { ChartCard } from '../../ui/charts/chart-card'
import { mergeClasses } from '../../ui/merge-classes'
import { ScrollRegion } from '../../ui/scroll-region'
import { countText, percentText, takaText } from '../kit/figure-texts'
import { LinkLabel, linkFilter, linkKey } from './source-links'
import type { Drill } from './use-analytics'

/**
 * The order must match the cells of a row. The four mapped cells take their key and side from
 * index at + 1, as index 0 is the link itself; the last three cells are written out by hand.
 */
const COLUMNS = ['Link', 'Views', 'Started', 'Finish %', 'Pass %', 'Hired', 'Onboarded', 'Per hire']
/**
 * Compared with submitted, strictly: 19 greys the row, 20 doesn't. The card's description repeats
 * the number as text, so change both together. The hires cell sets its own colour.
 */
const ENOUGH = 20

export const SourceQualityTable = ({ sources, drill }: { sources: SourceFigures[]; drill: Drill }) => (
  <ChartCard title="Source quality" desc="Small numbers are greyed out: under 20 sent, they mislead.">
    {sources.length === 0 && <p className="text-muted text-sm">No sources yet.</p>}
    {sources.length > 0 && (
      <ScrollRegion aria-label="Source quality">
        <table className="w-full min-w-[720px] text-compact">
          <thead className="text-faint">
            <tr>
              {COLUMNS.map((column, at) => (
                <th key={column} scope="col" className={mergeClasses('py-2 font-medium', sideOf(at))}>
                  {column}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {sources.map(one => (
              <tr
                key={linkKey(one)}
                className={mergeClasses('border-line border-t', one.submitted < ENOUGH && 'text-muted')}
              >
                <td className="py-1">
                  <button
                    type="button"
                    className="hit flex max-w-64 py-1 hover:underline"
                    onClick={() => drill(linkFilter(one))}
                  >
                    <LinkLabel from={one} />
                  </button>
                </td>
                {[
                  countText(one.views),
                  countText(one.applicants),
                  percentText(one.completion),
                  percentText(one.passRate),
                ].map((value, at) => (
                  <td key={COLUMNS[at + 1]} className={mergeClasses('num py-2', sideOf(at + 1))}>
                    {value}
                  </td>
                ))}
                <td className="num py-2 pl-4 text-right text-good">{one.hires}</td>
                <td className="num py-2 pl-4 text-right">{one.onboarded}</td>
                <td className="num py-2 pl-4 text-right">{takaText(one.perHire)}</td>
              </tr>
            ))}
          </tbody>
        </table>
      </ScrollRegion>
    )}
  </ChartCard>
)

/**
 * Column 0, the link, is aligned left and the figures right. Header and mapped cells share this,
 * so they stay in line.
 */
const sideOf = (column: number) => (column ? 'pl-4 text-right' : 'text-left')
