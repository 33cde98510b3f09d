/*
 * Reads which theme is shown and tells React when it changes. A valid choice on the root element
 * wins over the system's setting, so both are watched.
 */
import { useSyncExternalStore } from 'react'

export type Theme = 'dark' | 'light'

/** The theme on screen: the chosen one, else the system's. */
export function currentTheme(): Theme {
  const chosen = document.documentElement.dataset.theme
  if (chosen === 'dark' || chosen === 'light') return chosen
  return systemIsDark().matches ? 'dark' : 'light'
}

export function useShownTheme() {
  return useSyncExternalStore(onThemeChange, currentTheme)
}

/**
 * Call what it returns to stop listening. The media query is kept because matchMedia gives a new
 * object each time, and the listener must come off the same one.
 */
export function onThemeChange(changed: () => void) {
  const system = systemIsDark()
  const choice = new MutationObserver(changed)
  choice.observe(document.documentElement, { attributeFilter: ['data-theme'] })
  system.addEventListener('change', changed)
  return () => {
    choice.disconnect()
    system.removeEventListener('change', changed)
  }
}

function systemIsDark() {
  return matchMedia('(prefers-color-scheme: dark)')
}
