/*
 * Draws one engine as a radio card with its price and badges. An engine that isn't available is
 * dimmed and can't be chosen, and its card names the one used meanwhile.
 */
import type { VexoEngine } from '../../../model/assistant/settings'
import { Badge } from '../../ui/badge'
import { RadioCard } from '../../ui/form/radio-card'
import { formatUsd } from './formats'

interface EngineOptionProps {
  engine: VexoEngine
  /**
   * Separate from isInUse: one engine can be picked while another still answers, and the In use
   * badge then stays with the latter.
   */
  isChosen: boolean
  isInUse: boolean
  /** the name of the one that answers now */
  usedNow: string
  canEdit: boolean
  onChoose(): void
}

export function EngineOption({ engine, isChosen, isInUse, usedNow, canEdit, onChoose }: EngineOptionProps) {
  const { name, maker, about, best, available, perQuestion, price } = engine
  return (
    <div className={available ? '' : 'opacity-60'}>
      <RadioCard
        on={isChosen}
        disabled={!canEdit || !available}
        onClick={onChoose}
        title={
          <>
            {name}
            {best && (
              <Badge tone="violet" className={isChosen ? 'bg-card' : ''}>
                Recommended
              </Badge>
            )}
            {isInUse && <Badge tone="good">In use</Badge>}
          </>
        }
        desc={
          <>
            <span className="block">{maker}</span>
            <span className="mt-1.5 block text-foreground">{about}</span>
            <span className="num mt-1.5 block">about {questionPrice(perQuestion)} a question</span>
            <span className="num block text-xs">
              List price: ${price.input} to read and ${price.output} to write a million tokens
            </span>
            {!available && (
              <span className="mt-1 block">Not offered right now; Vexo uses {usedNow} meanwhile.</span>
            )}
          </>
        }
      />
    </div>
  )
}

/**
 * formatUsd stops at three decimals below a dollar, so 0.0042 would read $0.004; under a cent this
 * keeps four and gives $0.0042. 0.034 goes through formatUsd as $0.034.
 */
const questionPrice = (usd: number) => (usd < 0.01 ? `$${usd.toFixed(4)}` : formatUsd(usd))
