/*
 * Draws one model's spend for a month: the amount, how it compares with last month, its share of
 * the total, a grid of facts and a list price if there is one. The caller works out share and
 * colour, since both depend on the other models. Figures are turned into text here, and where a
 * division would have nothing to divide by, a dash or a plain note takes its place.
 */
import { ArrowDown, ArrowUp } from 'lucide-react'
import type { ModelPrice, ModelSpend } from '../../../model/assistant/settings'
import { percentOf } from '../../../model/numbers'
import { AnimatedNumber } from '../../ui/animated-number'
import { Badge } from '../../ui/badge'
import { InfoTip } from '../../ui/info-tip'
import { mergeClasses } from '../../ui/merge-classes'
import { formatTokens, formatUsdFine } from './formats'
import { modelLabel } from './model-label'

interface ModelCardProps {
  spend: ModelSpend
  /** of all that was spent this month */
  share: number
  color: string
}

/** One model's month. */
export function ModelCard({ spend, share, color }: ModelCardProps) {
  const { model, usd, inUse, price } = spend
  const { name, maker } = modelLabel(model)
  // share runs from 0 to 1. The bar below is at least 2% wide for anything above 0, so 0.004 reads
  // 0% yet still shows a sliver, while 0 draws no bar.
  const shareText = `${Math.round(share * 100)}% of this month's spend`
  return (
    <article className="min-w-0 rounded-lg border border-line bg-card p-4 sm:p-5">
      <header className="flex items-start gap-2.5">
        <span className="mt-1.5 size-2.5 shrink-0 rounded-full" style={{ background: color }} />
        <div className="min-w-0 grow">
          <h4 className="truncate font-semibold" title={model}>
            {name}
          </h4>
          <p className="text-compact text-muted">{maker}</p>
        </div>
        {inUse && <Badge tone="good">In use</Badge>}
      </header>
      <div className="mt-3 flex flex-wrap items-baseline gap-x-3 gap-y-1">
        <AnimatedNumber value={formatUsdFine(usd)} className="num font-semibold text-2xl" />
        <SpendChange spend={spend} />
      </div>
      <div role="img" aria-label={shareText} className="viz-track mt-3 h-2 overflow-clip rounded-full">
        <div
          className="h-full rounded-full"
          style={{ width: `${share > 0 ? Math.max(2, share * 100) : 0}%`, background: color }}
        />
      </div>
      <p className="num mt-1.5 text-muted text-xs">{shareText}</p>
      <dl className="mt-4 grid grid-cols-3 gap-x-2 gap-y-3">
        {factsOf(spend).map(fact => (
          <ModelFact key={fact.label} {...fact} />
        ))}
      </dl>
      {price && <PriceLine price={price} />}
    </article>
  )
}

function SpendChange({ spend: { usd, prevUsd } }: { spend: ModelSpend }) {
  // Without spend last month there is nothing to divide by: spend now reads as new, and none in
  // both months shows nothing.
  if (!prevUsd) return usd ? <span className="text-compact text-muted">new this month</span> : null
  // Relative to last month: from 4 to 5 dollars is 0.25, drawn as an up arrow and 25%; from 4 to 3
  // is -0.25, where the arrow carries the sign and the text says 25%.
  const change = (usd - prevUsd) / prevUsd
  // A rise takes the warning colour and a fall the good one, as this is money spent.
  const isUp = change > 0
  const Arrow = isUp ? ArrowUp : ArrowDown
  const before = formatUsdFine(prevUsd)
  return (
    <span title={`Last month ${before}`} className="num flex items-center gap-1 text-compact text-muted">
      <span className={mergeClasses('flex items-center', isUp ? 'text-warn' : 'text-good')}>
        <Arrow className="size-3.5" aria-label={isUp ? 'up' : 'down'} />
        {Math.round(Math.abs(change) * 100)}%
      </span>{' '}
      vs {before} last month
    </span>
  )
}

interface Fact {
  label: string
  value: string
  /**
   * Serves as both the tip's text and its label; without it no tip is drawn.
   */
  info?: string
  isBad?: boolean
}

/**
 * Per question is a dash when questions is 0, which avoids dividing by it; 3 dollars over 120
 * questions gives $0.025. Seconds is a dash when ms is 0, and 2340 ms reads 2.3.
 */
function factsOf(spend: ModelSpend): Fact[] {
  const { usd, questions, calls, input, output, cached, ms, fallbacks, errors } = spend
  return [
    {
      label: 'Per question',
      value: questions ? formatUsdFine(usd / questions) : '–',
      info: "This month's spend on this model divided by the questions it answered.",
    },
    { label: 'Questions', value: questions.toLocaleString() },
    {
      label: 'Calls',
      value: calls.toLocaleString(),
      info: 'One question can take several calls (looking things up, then answering).',
    },
    {
      label: 'Read',
      value: formatTokens(input),
      info: "Tokens the model read: your question, what's on screen, records it looked up.",
    },
    {
      label: 'Wrote',
      value: formatTokens(output),
      info: 'Tokens it wrote, including its thinking. Writing costs more than reading.',
    },
    {
      label: 'From cache',
      value: `${percentOf(cached, input)}%`,
      info: "Share of what it read that came from the provider's cache, at a much lower price. Higher is cheaper.",
    },
    { label: 'Seconds', value: ms ? (ms / 1000).toFixed(1) : '–', info: 'Average time per call.' },
    {
      label: 'Backups',
      value: fallbacks.toLocaleString(),
      info: 'Calls made on this model because the main one was busy.',
    },
    { label: 'Errors', value: errors.toLocaleString(), isBad: errors > 0 },
  ]
}

const ModelFact = ({ label, value, info, isBad }: Fact) => (
  <div className="min-w-0">
    <dt className="flex min-h-6 items-center gap-0.5 text-muted text-xs">
      {label}
      {info && (
        <InfoTip label={info} className="size-5">
          {info}
        </InfoTip>
      )}
    </dt>
    <dd className={mergeClasses('num font-medium text-sm', isBad && 'text-warn')}>{value}</dd>
  </div>
)

/**
 * cachedInput is compared with undefined, so a cached price of 0 is still shown, as $0.0000, and a
 * missing one leaves out the brackets.
 */
const PriceLine = ({ price: { input, output, cachedInput } }: { price: ModelPrice }) => (
  <p className="num mt-4 border-line border-t pt-3 text-muted text-xs">
    List price per million tokens: {formatUsdFine(input)} in
    {cachedInput !== undefined && ` (${formatUsdFine(cachedInput)} cached)`} · {formatUsdFine(output)} out
  </p>
)
