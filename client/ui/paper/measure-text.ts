import type { Measure } from '../../../model/papers/words'
import { remembered } from '../../../model/remembered'

/** Measured as large as this, a width has no rounding that shows. */
const SIZE = 1000

/** As the browser draws it, which joins letters as the service does. */
export const measureText: Measure = (text, face, hasEvenFigures = false) =>
  widthOf(`${face}|${hasEvenFigures}|${text}`)

const widthOf = remembered((key: string) => {
  const [face = '', hasEvenFigures, ...text] = key.split('|')
  const ruler = takeRuler()
  ruler.style.fontFamily = `"${face}"`
  ruler.style.fontVariantNumeric = hasEvenFigures === 'true' ? 'tabular-nums' : 'normal'
  ruler.textContent = text.join('|')
  return ruler.getBoundingClientRect().width / SIZE
})

let taken: HTMLElement | undefined

/** It stands in a box of its own, so that measuring moves nothing on the page. */
function takeRuler() {
  if (taken?.isConnected) return taken
  const box = document.createElement('div')
  box.ariaHidden = 'true'
  box.style.cssText =
    'position: fixed; width: 0; height: 0; overflow: hidden; contain: strict; visibility: hidden'
  taken = document.createElement('span')
  taken.style.cssText = `all: initial; position: absolute; white-space: pre; font-size: ${SIZE}px; font-variant-ligatures: none; text-rendering: geometricPrecision`
  box.append(taken)
  document.body.append(box)
  return taken
}
