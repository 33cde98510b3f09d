/*
 * Gets pictures as SVG text and draws them inside a shadow root, which keeps their style rules
 * apart from those of the page. Drawing ends by tying the picture to the theme; the function that
 * comes back ends that tie and is the caller's to call.
 */
import { currentTheme, onThemeChange } from './shown-theme'

/**
 * Holds promises and not texts, so that calls made while a fetch is under way share it.
 */
const pictures = new Map<string, Promise<string>>()

/** The picture's text, asked for once however many show it. */
export function fetchPreviewPicture(link: string) {
  const known = pictures.get(link)
  if (known) return known
  const picture = fetch(link).then(answer => (answer.ok ? answer.text() : Promise.reject(answer.status)))
  pictures.set(link, picture)
  // A failure is forgotten, so that the next call asks again; whoever holds `picture` still gets
  // the rejection.
  picture.catch(() => pictures.delete(link))
  return picture
}

const ON_PAGE = `
  :host { display: block }
  svg.iso { display: block; width: 100%; height: 100%; overflow: hidden }
  svg.iso, svg.iso[data-theme] { --anatomy-halo-opacity: 0; --anatomy-paper: var(--paper) }
  svg.iso[data-theme=dark] { --anatomy-faint: #383838; --anatomy-lo: #525252; --anatomy-mid: #808080 }
  .iso-halo { display: none }`

/** Draws a picture in its own style scope; answers how to end it. */
export function drawPreview(
  box: HTMLElement,
  picture: string,
  { still, crop }: { still: boolean; crop: boolean },
) {
  const root = box.shadowRoot ?? box.attachShadow({ mode: 'open' })
  root.innerHTML = `${picture}<style>${ON_PAGE}</style>`
  // Animations are off while the drawing is measured, so that its box is the one at rest. With
  // `still`, the rule stays for good.
  const atRest = document.createElement('style')
  atRest.textContent = '* { animation: none !important }'
  root.append(atRest)
  const svg = root.querySelector('svg')
  if (svg && !crop) fitToDrawing(svg)
  if (!still) atRest.remove()
  return bindPreviewTheme(root)
}

/** Keeps a drawn picture in the theme on screen. */
export function bindPreviewTheme(root: ShadowRoot) {
  const follow = () => root.querySelector('.iso')?.setAttribute('data-theme', currentTheme())
  follow()
  return onThemeChange(follow)
}

function fitToDrawing(svg: SVGSVGElement) {
  const { x, y, width, height } = svg.getBBox()
  if (!width || !height) return
  // A drawing of 200 by 100 gets a margin of 8 on each side, so its viewBox becomes 216 by 116.
  const margin = 0.04 * Math.max(width, height)
  svg.setAttribute('viewBox', `${x - margin} ${y - margin} ${width + 2 * margin} ${height + 2 * margin}`)
}
