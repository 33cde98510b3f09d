/*
 * Shows how one amount divides under a split and what the resulting basic leads to. splitSalary
 * gives the lines, gross and basic; the lines go to the split figure, and basic goes through
 * basicFigures to the boxes below. A note appears if basic is too small a share of gross.
 */
import type { PayBasis, PaySplit } from '../../../model/grades/framework'
import { splitSalary } from '../../../model/grades/split-salary'
import { NoteBox } from '../../ui/note-box'
import { gradeTaka } from '../parts/amounts'
import { FigureBoxes } from '../parts/figure-boxes'
import { SplitFigure } from '../parts/split-figure'
import { basicFigures } from './basic-figures'

interface SplitPreviewProps {
  split: PaySplit | undefined
  amount: number | null
  basis: PayBasis
  /** none while provident fund is off */
  pfPct: number | null
}

/** An amount divided by a split, and what its basic drives. */
export function SplitPreview({ split, amount, basis, pfPct }: SplitPreviewProps) {
  // An amount of 0 shows nothing either, just like null.
  if (!split || !amount) return null
  const { lines, gross, basic } = splitSalary(split, amount, basis)
  // With a minimum of 50 and a gross of 50,000, a basic of 24,999 brings the note and 25,000
  // doesn't.
  const isThin = gross > 0 && basic < (gross * split.basicMinPct) / 100
  return (
    <div className="grid gap-3 rounded-lg border border-line p-4">
      <p className="flex flex-wrap justify-between gap-x-3 text-sm">
        <span className="font-medium">
          At {gradeTaka(amount)} {basis}
        </span>
        <span className="num text-muted">{gradeTaka(gross)} gross</span>
      </p>
      <SplitFigure lines={lines} />
      <FigureBoxes figures={basicFigures(basic, pfPct)} />
      {isThin && (
        <NoteBox>
          Basic is under {split.basicMinPct} percent of gross: everything above is worked out on basic.
        </NoteBox>
      )}
    </div>
  )
}
