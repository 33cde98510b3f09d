import { flushSync } from 'react-dom'
import { prefersReducedMotion } from '../../core/device'

export type Direction = 'push' | 'pop' | 'fade' | 'none'

const root = document.documentElement
const DRILL_MEMORY = 1_500

let press = { at: 0, inside: false, element: undefined as HTMLElement | undefined }
let newest = 0
let running: ViewTransition | undefined
let steppedBackAt = 0
let quiet: ReturnType<typeof setTimeout> | undefined

addEventListener(
  'pointerdown',
  ({ target }) => {
    const inside = target instanceof Element && isContent(target)
    const element = inside
      ? target.closest<HTMLElement>('button,a[href],[role=button],[role=row],[role=link]')
      : null
    press = { at: Date.now(), inside, element: element ?? undefined }
  },
  { capture: true },
)

/** Whether the last action came from the page itself, such as a row that was opened, not from the frame around it. */
function isDrillIn() {
  if (Date.now() - press.at < DRILL_MEMORY) return press.inside
  const focused = document.activeElement
  return focused !== null && focused !== document.body && isContent(focused)
}

const isContent = (element: Element) =>
  element.closest('main,[data-drill]') !== null && !element.closest('[data-shell],[role=tablist],[role=tab]')

export function chooseDirection(
  from: string,
  to: string,
  isPhoneDetail: (page: string) => boolean,
): Direction {
  if (from === to) return 'none'
  if (isPhoneDetail(to)) return 'push'
  if (isPhoneDetail(from) && !isDrillIn()) return 'pop'
  return isDrillIn() ? 'push' : 'fade'
}

/** After the browser's own Back or Forward, which some browsers have already shown. */
export function browserAnimated({ hasUAVisualTransition }: PopStateEvent, direction: Direction): Direction {
  if (hasUAVisualTransition) return 'none'
  const isApple =
    /iP(hone|ad|od)/.test(navigator.userAgent) ||
    (/Mac/.test(navigator.userAgent) && navigator.maxTouchPoints > 1)
  const swiped = hasUAVisualTransition === undefined && isApple && Date.now() - steppedBackAt > 1_000
  return swiped ? 'none' : direction
}

/** The app's own way back in history. */
export function historyBack() {
  steppedBackAt = Date.now()
  history.back()
}

interface Change {
  direction: Direction
  /** settles when the page's code is there */
  loaded?: Promise<void>
  apply(): void
  patience?: number
}

/** Changes the page as a phone would: records slide in and out, sections fade. The newest change wins. */
export async function runPageTransition({ direction, loaded, apply, patience = 400 }: Change) {
  const own = ++newest
  const pressed = direction === 'push' && Date.now() - press.at < DRILL_MEMORY ? press.element : undefined
  pressed?.setAttribute('data-pressing', '')
  const release = () => pressed?.removeAttribute('data-pressing')

  if (loaded) {
    const bar = setTimeout(() => own === newest && root.setAttribute('data-nav-wait', ''), 140)
    await loaded
    clearTimeout(bar)
    if (own !== newest) return release()
    root.removeAttribute('data-nav-wait')
  }

  const still = prefersReducedMotion()
  if (direction === 'none' || still || !document.startViewTransition || document.hidden) {
    if (direction !== 'none' && !still) enterPlainly(direction)
    beQuiet()
    apply()
    return release()
  }

  running?.skipTransition()
  root.dataset.nav = direction
  const row = pressed?.closest<HTMLElement>('[data-peek-to]')
  if (row) row.style.viewTransitionName = 'vkx-hero'
  let hero: HTMLElement | null = null
  const transition = document.startViewTransition(async () => {
    beQuiet()
    if (row) row.style.viewTransitionName = ''
    flushSync(apply)
    await waitForContent(patience)
    hero = row ? document.querySelector<HTMLElement>('main [data-hero-to]') : null
    if (hero) hero.style.viewTransitionName = 'vkx-hero'
  })
  running = transition
  // a page that comes late, or is left at once, is shown without its movement: that is no error
  transition.ready.catch(() => {})
  await transition.finished.catch(() => {})
  release()
  if (hero) (hero as HTMLElement).style.viewTransitionName = ''
  if (running !== transition) return
  running = undefined
  if (own === newest) delete root.dataset.nav
}

function enterPlainly(direction: Direction) {
  root.dataset.enter = direction
  setTimeout(() => {
    if (root.dataset.enter === direction) delete root.dataset.enter
  }, 600)
}

/** New pieces stand at once for a moment, see `useQuietMode`. */
function beQuiet() {
  clearTimeout(quiet)
  root.dataset.quiet = ''
  quiet = setTimeout(() => delete root.dataset.quiet, 1_000)
}

/** Settles when the page shows something real, or after `limit`. */
function waitForContent(limit: number) {
  return new Promise<void>(resolve => {
    if (limit <= 0 || contentReady()) return resolve()
    const done = () => {
      changes.disconnect()
      clearTimeout(timer)
      resolve()
    }
    const changes = new MutationObserver(() => contentReady() && done())
    changes.observe(document.querySelector('main') ?? document.body, {
      childList: true,
      subtree: true,
      attributeFilter: ['aria-busy'],
    })
    const timer = setTimeout(done, limit)
  })
}

function contentReady() {
  const main = document.querySelector('main')
  if (!main) return true
  if (main.querySelector('[aria-busy=true],.skel')) return false
  return main.querySelector('h1,h2,h3,button,a[href],input,textarea,li,table,p') !== null
}
