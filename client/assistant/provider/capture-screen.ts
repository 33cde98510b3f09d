const MOST = 8000
/** How much of it charts may take from the text. */
const CHARTS = 0.55
const HEADINGS = 20

/** These never leave the app: amounts, and what people outside the company wrote. */
const KEPT_BACK = '[data-vexo-money], [data-vexo-outside]'
/** An amount in the middle of a sentence has no mark of its own. */
const AMOUNT = /৳\s?[\p{Nd},.]*\p{Nd}(?:\s?(?:k|l|lakh|cr|crore)\b)?/giu
const NOT_READ = 'svg, script, style, [aria-hidden=true], .sr-only, button[aria-label]'
const WITHIN_LINE = 'a, b, button, code, em, i, label, small, span, strong, td, th, time'

/** The open page as text, for questions about what somebody looks at. */
export function captureScreen(most = MOST) {
  try {
    const main = document.querySelector('main')
    if (!main) return ''
    const charts = chartsOf(main).slice(0, Math.floor(most * CHARTS))
    const page = textOf(main).slice(0, Math.max(0, most - charts.length - HEADINGS))
    return [page && `Page:\n${page}`, charts && `Charts:\n${charts}`].filter(Boolean).join('\n\n')
  } catch {
    // a question about something else can still be asked
    return ''
  }
}

function textOf(main: Element) {
  const copy = main.cloneNode(true) as Element
  for (const element of copy.querySelectorAll(`${KEPT_BACK}, ${NOT_READ}`)) element.remove()
  for (const number of copy.querySelectorAll<HTMLElement>('[data-rolls]'))
    number.textContent = number.dataset.rolls ?? ''
  // what the layout sets apart would read as one word
  for (const element of copy.querySelectorAll('*'))
    if (element.nextSibling instanceof Element) element.after(element.matches(WITHIN_LINE) ? ' ' : '\n')
  return (copy.textContent ?? '')
    .replaceAll(AMOUNT, '')
    .replaceAll(/[ \t]+/g, ' ')
    .replaceAll(/\n\s*\n/g, '\n')
    .trim()
}

function chartsOf(main: Element) {
  return [...main.querySelectorAll<HTMLElement>('figure[data-vexo-chart]')]
    .filter(figure => !figure.closest(KEPT_BACK))
    .flatMap(({ dataset }) => (dataset.vexoChart ? chartText(dataset.vexoChart) : []))
    .join('\n\n')
    .replaceAll(AMOUNT, '')
}

/** Charts without a table carry their title alone. */
function chartText(captured: string) {
  const chart = parsed(captured)
  if (!chart?.c) return `Chart "${captured}" (no table)`
  const head = `Chart "${chart.t}"${chart.d ? ` (${chart.d})` : ''}: ${chart.c.join(' | ')}`
  return [head, ...(chart.r ?? []).map(row => row.map(cell => cell ?? '').join(' | '))].join('\n')
}

interface CapturedChart {
  t: string
  d?: string
  c?: string[]
  r?: unknown[][]
}

function parsed(captured: string): CapturedChart | undefined {
  try {
    return JSON.parse(captured)
  } catch {
    return undefined
  }
}
