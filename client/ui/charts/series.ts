/** One named series over periods that it shares with others. */
export interface ChartSeries {
  name: string
  color: string
  /** one for each period; what is missing counts as 0 */
  values: (number | null | undefined)[]
}

export const valueAt = ({ values }: Pick<ChartSeries, 'values'>, index: number) => values[index] ?? 0
