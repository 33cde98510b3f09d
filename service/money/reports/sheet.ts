import { accountLabel } from '../../../model/money/chart'
import type { DrillPart, ReportColumn, ReportLine } from '../../../model/money/reports'
import type { BookSums } from './book-sums'

interface LineMore extends Partial<Pick<ReportLine, 'kind' | 'level' | 'code'>> {
  /** what it looks at, where that follows from the column: other days, or other accounts */
  span?: ((column: DrillPart) => DrillPart) | undefined
}

/** The lines of a report: each figure adds up just what its drill opens. */
export function openSheet({ sum }: BookSums, columns: ReportColumn[]) {
  const line = (
    key: string,
    label: string,
    drill: DrillPart,
    { kind = 'line', level = 1, code, span }: LineMore = {},
  ): ReportLine => {
    const spans = span && columns.map(column => span(column.drill ?? {}))
    return {
      ...{ key, label, kind, level, drill, ...(code && { code }), ...(spans && { spans }) },
      values_p: columns.map((column, at) =>
        column.drill ? sum({ ...column.drill, ...drill, ...spans?.[at] }) : null,
      ),
    }
  }
  return {
    line,
    heading: (key: string, label: string): ReportLine => ({
      ...{ key, label, kind: 'heading', level: 0 },
      values_p: columns.map(() => null),
    }),
    /** one for each account in which something happened */
    accounts: (codes: string[], drill: DrillPart = {}, more: LineMore = {}) =>
      codes
        .map(code =>
          line(code, accountLabel(code), { ...drill, accounts: [code] }, { level: 2, code, ...more }),
        )
        .filter(hasFigures),
  }
}

export type Sheet = ReturnType<typeof openSheet>

export const hasFigures = ({ values_p }: ReportLine) => values_p.some(Boolean)
