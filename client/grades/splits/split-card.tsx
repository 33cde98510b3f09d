/*
 * Shows one pay split as a card: its name, the levels that use it, and each part as a percent of
 * gross. The bar needs a real amount to divide, so it takes one from a level that uses the split,
 * or a round sum if none has one. Parts that splitSalary reports as missing are listed under the
 * bar.
 */
import type { GradeLevel, PaySplit } from '../../../model/grades/framework'
import { previewAmount } from '../../../model/grades/levels'
import { splitSalary } from '../../../model/grades/split-salary'
import { percentOf } from '../../../model/numbers'
import { LinkButton } from '../../ui/form/link-button'
import { Card } from '../../ui/layout'
import { SplitFigure } from '../parts/split-figure'

interface SplitCardProps {
  split: PaySplit
  /** the levels that it divides the pay of */
  usedBy: GradeLevel[]
  /**
   * Without it the card has no Edit button.
   */
  onEdit?: (() => void) | undefined
}

export const SplitCard = ({ split, usedBy, onEdit }: SplitCardProps) => (
  <Card className="p-4">
    <div className="mb-3 flex items-start gap-3">
      <div className="min-w-0 grow">
        <h3 className="font-medium text-sm">{split.name}</h3>
        <p className="text-compact text-muted">{usageText(usedBy.map(({ code }) => code))}</p>
      </div>
      {onEdit && (
        <LinkButton quiet onClick={onEdit}>
          Edit<span className="sr-only"> {split.name}</span>
        </LinkButton>
      )}
    </div>
    <SplitBar split={split} usedBy={usedBy} />
    {split.note && <p className="mt-3 text-faint text-xs">{split.note}</p>}
  </Card>
)

function usageText(codes: string[]) {
  if (!codes.length) return 'Not used by any level'
  // Zero or less when every code fits. With 8 codes the first 6 are named, followed by "and 2
  // more".
  const more = codes.length - MOST_CODES
  return `Used by ${codes.slice(0, MOST_CODES).join(', ')}${more > 0 ? ` and ${more} more` : ''}`
}

const MOST_CODES = 6

/** The share of each part at what its people earn: allowances that are the same for everybody weigh more on low pay. */
function SplitBar({ split, usedBy }: Pick<SplitCardProps, 'split' | 'usedBy'>) {
  // The first level with a preview amount other than zero or null stands for them all.
  const paid = usedBy.find(previewAmount)
  // Decides what the fallback 50,000 means. A part that takes the remainder, or a basic set as a
  // percent of gross, can't be worked out until gross is known; otherwise the sum is taken as
  // basic.
  const isOfGross = split.components.some(
    ({ code, rule }) => rule === 'remainder' || (code === 'basic' && rule === 'pct_gross'),
  )
  const { lines, gross, missing } = paid
    ? splitSalary(split, previewAmount(paid), paid.pay.basis)
    : splitSalary(split, 50_000, isOfGross ? 'gross' : 'basic')
  return (
    <>
      <SplitFigure lines={lines} figure={({ amount }) => `${percentOf(amount, gross)}%`} />
      {missing.length > 0 && (
        <p className="mt-2 text-compact text-warn">Still to fill in: {missing.join(', ')}</p>
      )}
    </>
  )
}
