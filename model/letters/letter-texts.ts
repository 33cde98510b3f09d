import { addDays, isDay, MONTH_NAMES } from '../dates'
import { formatTaka } from '../money-text'
import { takaTyped } from '../numbers-said'

/** "3 March 2026" of what begins with a day; anything else as it is */
export function letterDate(text: string) {
  const day = text.slice(0, 10)
  if (!isDay(day)) return text
  const [year, month, date] = day.split('-').map(Number)
  return `${date} ${MONTH_NAMES[(month as number) - 1]} ${year}`
}

/** "BDT 12,34,567", "−BDT 5,000"; nothing for nothing */
export function moneyText(text: string) {
  const size = Math.round(takaTyped(text))
  if (!size) return ''
  const isLess = /^\s*(BDT|৳)?\s*[-−]/i.test(text)
  return formatTaka(isLess ? -size : size).replace('৳', 'BDT ')
}

const HONORIFICS =
  'md md. mohammad mohammed muhammad mohd mohd. mst mst. mr mr. mrs mrs. ms ms. dr dr. sk sk. sheikh syed engr engr.'.split(
    ' ',
  )

export function firstRealName(name: string) {
  const words = name.split(/\s+/).filter(Boolean)
  return words.find(word => !HONORIFICS.includes(word.toLowerCase())) ?? words[0] ?? ''
}

/** What an asked detail begins with: "today+30" is the day thirty days from now. */
export function askDefault({ def = '' }: { def?: string }, today: string) {
  const [, later] = /^today(?:\+(\d+))?$/.exec(def) ?? []
  return def.startsWith('today') && (later || def === 'today') ? addDays(today, Number(later ?? 0)) : def
}
