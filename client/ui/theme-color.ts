import { savedTheme } from './saved-theme'
import { currentTheme, onThemeChange } from './shown-theme'

const COLORS = { light: '#FCFCFB', dark: '#151515' }

export function applySavedTheme() {
  const theme = savedTheme()
  if (theme && theme !== 'system') document.documentElement.dataset.theme = theme
}

/** The browser's own bars take the colour of the page. */
export function followThemeColor() {
  const paint = () => {
    const color = COLORS[currentTheme()]
    for (const tag of document.querySelectorAll<HTMLMetaElement>('meta[name=theme-color]'))
      if (tag.content !== color) tag.content = color
  }
  paint()
  onThemeChange(paint)
}

/** Tells `hear` whether the app is dark, now and whenever that changes. */
export function onDarkChange(hear: (dark: boolean) => void) {
  let told = currentTheme()
  hear(told === 'dark')
  return onThemeChange(() => {
    if (currentTheme() === told) return
    told = currentTheme()
    hear(told === 'dark')
  })
}
