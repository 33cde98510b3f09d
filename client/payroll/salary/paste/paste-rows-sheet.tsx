import { typedTaka } from '../../../../model/payroll/salary-line'
import { changeLines, useSalary } from '../salary-store'
import { newLine, type WorkingLine } from '../working-line'
import { PasteSheet } from './paste-sheet'
import { type PastedRow, pastedText, withPasted } from './read-pasted-rows'

/** Puts rows of a spreadsheet into the month. */
export function PasteRowsSheet({ open, onClose }: { open: boolean; onClose(): void }) {
  const { lines } = useSalary()
  function paste(rows: PastedRow[]) {
    const pasted = withPasted(lines, rows, {
      renew: pastedInto,
      add: row => pastedInto(newLine(), row),
    })
    changeLines(() => pasted.list)
    return pastedText(pasted)
  }
  return (
    <PasteSheet
      open={open}
      onClose={onClose}
      title="Paste rows from Excel"
      label="Add these rows"
      columns="In the eTDS order: Name, TIN, Basic Pay … Others (Non-perquisite), Total, Amount of Tax deducted, Comments. Heading rows are skipped. A row whose TIN or name is already here replaces it."
      then="Check them, then save."
      onPaste={paste}
    />
  )
}

/** Deductions, notes and what the bonus was said to be stay, where they still fit. */
export function pastedInto(line: WorkingLine, { name, tin, a, tax, cm }: PastedRow): WorkingLine {
  const { fs, ...kept } = line
  const keepsBonus = typedTaka(a.bonus) === typedTaka(line.a.bonus)
  const keepsFund = fs && typedTaka(a.pf) === typedTaka(line.a.pf)
  return {
    ...kept,
    ...{ name, tin: tin || line.tin, a, tax, cm },
    bs: keepsBonus ? line.bs : {},
    ...(keepsFund && { fs }),
    auto: false,
    isChanged: true,
  }
}
