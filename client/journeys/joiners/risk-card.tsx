/*
 * Shows the risk counts twice from the same figures, as a share bar and as the chart card's table,
 * then lists the reasons as buttons that open the person. The chosen risk isn't kept here: it
 * comes in as `value` and every click on the bar goes out through `onChoose`, so the parent owns
 * the filter. One person can appear with several reasons, which is why a row's key joins the
 * person and the reason.
 */
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { ChartCard } from '../../ui/charts/chart-card'
import { type StatusTone, statusColor } from '../../ui/charts/colors'
import { ShareBar } from '../../ui/charts/share-bar'
import { OutsideText } from '../../ui/outside-text'
import { RISKS } from '../status-badges'
import type { BoardFigures, JoinerFilter } from './board-figures'

interface RiskCardProps {
  figures: BoardFigures
  value: JoinerFilter['risk']
  onChoose(risk: JoinerFilter['risk']): void
}

/**
 * Pairs each risk level with its chart tone. The order here is the order of both the bar's
 * segments and the table's rows, so they stay in step.
 */
const STATUSES: ['green' | 'amber' | 'red', StatusTone][] = [
  ['green', 'good'],
  ['amber', 'warn'],
  ['red', 'critical'],
]

/** Who is on track, and the worst reasons why somebody isn't. */
export function RiskCard({ figures: { risks, reasons }, value, onChoose }: RiskCardProps) {
  const { go } = useApp()
  return (
    <ChartCard
      tour="board-risk"
      title="On track"
      desc="Risk with its reason. Private to managers and People."
      table={{
        cols: ['Risk', 'Joiners'],
        rows: STATUSES.map(([level]) => [RISKS[level].text, risks[level]]),
      }}
    >
      <ShareBar
        segs={STATUSES.map(([level, status]) => ({
          ...{ key: level, label: RISKS[level].text, count: risks[level], status },
          // A second click on the chosen level clears the filter: with `value` at 'red', clicking
          // red sends 'all', while clicking amber sends 'amber'.
          onClick: () => onChoose(level === value ? 'all' : level),
        }))}
      />
      {reasons.length > 0 && (
        <ul className="mt-4 grid gap-1">
          {reasons.map(({ pid, name, why, level }) => (
            <li key={`${pid} ${why}`}>
              <button
                type="button"
                {...peekLink('training.person', { pid })}
                onClick={() => go('training.person', { pid })}
                className="-mx-2 flex w-[calc(100%+16px)] items-baseline gap-2 rounded-md px-2 py-1 text-left text-compact transition-colors hover:bg-hover"
              >
                <span
                  aria-hidden="true"
                  className="size-2 shrink-0 rounded-full"
                  style={{ background: statusColor(level === 'red' ? 'critical' : 'warn') }}
                />
                <span>
                  <b className="font-semibold">{name}:</b>{' '}
                  <OutsideText className="text-muted">{why}</OutsideText>
                </span>
              </button>
            </li>
          ))}
        </ul>
      )}
    </ChartCard>
  )
}
