import { whenIdle } from '../../core/when-idle'
import { PAGE_DESCRIPTIONS } from '../../ui/page-descriptions'
import { currentTheme } from '../../ui/shown-theme'

const PATIENCE = 900

/** The browser keeps in memory what the page still holds. */
const pictures = new Map<string, HTMLImageElement>()
let preloading = false

export const previewAddress = (id: string) => `/previews/${id}-${currentTheme()}.svg`

/** Settles once the picture can be drawn, or can't, or takes too long to wait for. */
export const loadPicture = (address: string) =>
  Promise.race([fetchPicture(address), new Promise<void>(resolve => setTimeout(resolve, PATIENCE))])

/** Fetches all pictures one after the other while nothing else is to do; a finger never asks for them. */
export function preloadNavPreviews() {
  if (preloading || !matchMedia('(hover: hover) and (pointer: fine)').matches) return
  preloading = true
  const waiting = Object.keys(PAGE_DESCRIPTIONS).map(previewAddress)
  const next = () => {
    const address = waiting.shift()
    if (address) whenIdle(() => void fetchPicture(address).then(next))
  }
  next()
}

function fetchPicture(address: string) {
  const picture = pictures.get(address) ?? new Image()
  if (!picture.src) picture.src = address
  pictures.set(address, picture)
  return picture.decode().catch(() => void pictures.delete(address))
}
