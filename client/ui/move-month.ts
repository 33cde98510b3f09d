/** Which month a calendar shows, `m` from 0, and which day is chosen there. */
interface MonthView {
  y: number
  m: number
  sel: string
}

/** Months on or back; by 0 to today, which is then chosen. */
export function moveMonth<View extends MonthView>(view: View, step: number, today: string): View {
  const [year, month] = today.split('-').map(Number) as [number, number]
  if (!step) return { ...view, y: year, m: month - 1, sel: today }
  const shown = new Date(Date.UTC(view.y, view.m + step))
  return { ...view, y: shown.getUTCFullYear(), m: shown.getUTCMonth() }
}
