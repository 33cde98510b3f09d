import { joinSomeNames } from '../../../../model/names'
import { declaredBonus, typedTaka } from '../../../../model/payroll/salary-line'
import type { YearSoFar } from '../../../../model/payroll/suggest-month-tds'
import { changeLines, notPaid, useSalaryPage } from '../salary-store'
import { useSuggestedTax } from '../use-suggested-tax'
import {
  blankSalaryLine,
  unsplitBonus,
  type WorkingLine,
  withSuggestedTax,
  workingLine,
} from '../working-line'
import { type PastedRow, pastedText, whoIsIn, withPasted } from './parse-pasted-rows'
import { PasteSheet } from './paste-sheet'

/** Puts rows of a spreadsheet into the month. */
export function PasteRowsSheet({ open, onClose }: { open: boolean; onClose(): void }) {
  const salary = useSalaryPage()
  const suggestTax = useSuggestedTax()
  const suggest = (line: WorkingLine) => suggestTax(line).m
  function paste(rows: PastedRow[]) {
    const { lines, off, answer } = salary
    // whoever was taken off, or isn't paid yet, keeps what their line settles
    const whoIs = whoIsIn(notPaid(salary), rows)
    const isOff = new Set(off.map(({ id }) => id))
    function lineFor(row: PastedRow) {
      const known = whoIs(row)
      if (!known) return blankSalaryLine()
      return isOff.has(known.id)
        ? workingLine(known, Boolean(answer?.from))
        : { ...workingLine(known, true), rev: 0 }
    }
    const unsure = new Set<string>()
    function put(line: WorkingLine, row: PastedRow) {
      const next = pastedInto(line, row, suggest)
      if (mayBeDeclared(line, next, answer?.hist[line.id])) unsure.add(next.name)
      return next
    }
    const pasted = withPasted(lines, rows, { renew: put, add: row => put(lineFor(row), row) })
    changeLines(() => pasted.list)
    const check = `. Check the bonus of ${joinSomeNames([...unsure])}: an eTDS file counts commission that was paid by itself, and no advance`
    return pastedText(pasted) + (unsure.size ? check : '')
  }
  return (
    <PasteSheet
      open={open}
      onClose={onClose}
      title="Paste rows from Excel"
      label="Add these rows"
      columns="In the eTDS order: Name, TIN, Basic Pay … Others (Non-perquisite), Total, Amount of Tax deducted, Comments. Heading rows are skipped. A row whose TIN or name is already here replaces it; columns that you leave off at the end stay as they are."
      then="Check them, then save."
      onPaste={paste}
    />
  )
}

/** Whether a new bonus may come from an eTDS file, which tells of more or less than what is paid with the month. */
function mayBeDeclared(line: WorkingLine, { amounts }: WorkingLine, soFar?: YearSoFar) {
  const [bonus, before] = [amounts.bonus, line.amounts.bonus].map(typedTaka)
  const isOther = declaredBonus(line) !== before || (soFar?.apart && bonus)
  return Boolean(isOther && bonus !== before)
}

/** Deductions, notes and what the bonus was said to be stay, where they still fit. */
export function pastedInto(
  line: WorkingLine,
  { name, tin, amounts: pasted, tax, comment }: PastedRow,
  suggest: (line: WorkingLine) => number,
): WorkingLine {
  const { fundSplit, ...kept } = line
  const amounts = { ...line.amounts, ...pasted }
  // as their eTDS file tells it: nobody changed it
  if (typedTaka(amounts.bonus) === declaredBonus(line)) amounts.bonus = line.amounts.bonus
  const isSameBonus = typedTaka(amounts.bonus) === typedTaka(line.amounts.bonus)
  const bonusSplit = isSameBonus ? line.bonusSplit : settledIn(line)
  const keepsFund = fundSplit && typedTaka(amounts.pf) === typedTaka(line.amounts.pf)
  const next = {
    ...kept,
    ...{ name: line.id ? line.name : name, tin: tin || line.tin, amounts, tax: tax ?? line.tax, comment },
    bonusSplit: unsplitBonus({ amounts, bonusSplit }) >= 0 ? bonusSplit : {},
    ...(keepsFund && { fundSplit }),
    auto: false,
    isChanged: true,
  }
  return tax === undefined && line.auto ? withSuggestedTax(next, suggest) : next
}

/** What of a bonus the sheet itself put there, such as arrears: called something else, the next month would pay it once more. */
const settledIn = ({
  bonusSplit: { other },
  incentive,
  loanBack,
}: WorkingLine): WorkingLine['bonusSplit'] => ({
  ...(other && { other }),
  ...(incentive && { comm: incentive }),
  ...(loanBack && { adv: loanBack.amount }),
})
