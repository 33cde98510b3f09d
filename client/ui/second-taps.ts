const ROW = 'li, tr, [role=listitem], [role=row]'
const PLACE = 'main, [role=dialog]'
const SECOND_TAP = 400
/** An answer may take as long until its row goes. */
const LONGEST_ANSWER = 10_000

/** Where a row went after it was pressed: what stood below it slides up under the finger. */
interface Gap {
  place: Element
  row: Element
  top: number
  /** where the finger was */
  x: number
  y: number
  at: number
}

/** px that a second tap lands beside the first, at most */
const SAME_PLACE = 60

let gap: Gap | undefined
/** Looks whether the row that was pressed last has gone. */
let lookAgain = () => {}
/** when somebody last did something else that changes lists, such as typing what they look for, or scrolling on */
let movedOn = 0

/** Keeps the second tap on a row that goes from whatever takes its place, and on a panel that closes from doing it again. */
export function catchSecondTaps() {
  let isCaught = false
  const caught = (event: MouseEvent) => {
    event.preventDefault()
    event.stopPropagation()
  }
  const clicked = (event: MouseEvent) => {
    // keys press nothing that slid there
    if ((event.detail && (isCaught || isSecondTap(event))) || isInClosingPanel(event)) caught(event)
  }
  const moveOn = () => {
    movedOn = Date.now()
  }
  const pressed = (event: PointerEvent) => {
    isCaught = isSecondTap(event)
    if (isCaught) {
      // somebody who goes on tapping hasn't seen what stands there now
      if (gap) gap.at = Date.now()
      return caught(event)
    }
    const target = event.target as Element
    const [row, place] = [target.closest(ROW), target.closest(PLACE)]
    if (row && place?.contains(row)) watch(row, place, event)
    else if (place?.matches('main')) moveOn()
  }
  addEventListener('pointerdown', pressed, true)
  addEventListener('click', clicked, true)
  // not `scroll`: a list that lost a row may scroll by itself
  for (const name of ['input', 'wheel', 'touchmove'])
    addEventListener(name, moveOn, { capture: true, passive: true })
}

/** While a panel slides away, its buttons have done their work: a second press, or Enter, would save the same again. */
const isInClosingPanel = ({ target }: MouseEvent) =>
  target instanceof Element && target.closest('[role=dialog][data-state=closed]') !== null

function isSecondTap({ target, clientX, clientY }: MouseEvent) {
  // a tap may come before the frame in which an observer hears of it
  lookAgain()
  if (!gap || Date.now() - gap.at > SECOND_TAP) return false
  const { place, row, top, x, y } = gap
  if (Math.hypot(clientX - x, clientY - y) > SAME_PLACE) return false
  return clientY >= top && place.contains(target as Element) && !row.contains(target as Element)
}

function watch(row: Element, place: Element, { clientX: x, clientY: y }: MouseEvent) {
  const at = Date.now()
  const { top } = row.getBoundingClientRect()
  const { href } = location
  // it shrinks away with what is around it
  const heights = new Map([row, row.parentElement ?? row].map(element => [element, heightOf(element)]))
  const look = () => {
    for (const [element, before] of heights) {
      const height = heightOf(element)
      heights.set(element, height)
      if (height < before && movedOn < at && location.href === href)
        gap = { place, row, top, x, y, at: Date.now() }
    }
  }
  lookAgain = look
  const observer = new ResizeObserver(look)
  for (const element of heights.keys()) observer.observe(element)
  // of what goes before the next frame, the observer hears nothing
  requestAnimationFrame(() => requestAnimationFrame(look))
  setTimeout(() => {
    observer.disconnect()
    if (lookAgain === look) lookAgain = () => {}
  }, LONGEST_ANSWER)
}

const heightOf = (element: Element) => element.getBoundingClientRect().height
