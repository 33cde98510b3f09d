/*
 * Holds the chosen theme, stores it on the device and writes it to the root element as data-theme,
 * where style sheets can read it.
 */
import { createContext, type ReactNode, useContext, useLayoutEffect, useState } from 'react'
import { savedTheme, saveTheme, type ThemeChoice } from '../../ui/saved-theme'

const ThemeContext = createContext<{ theme: ThemeChoice; setTheme(theme: ThemeChoice): void }>({
  theme: 'system',
  setTheme: () => {},
})
export const useTheme = () => useContext(ThemeContext)

export const THEME_LABELS: Record<ThemeChoice, string> = {
  system: 'Match my device',
  light: 'Light',
  dark: 'Dark',
}

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [theme, setTheme] = useState<ThemeChoice>(() => savedTheme() ?? 'system')
  /** the look it opened with stays until the app opens anew */
  const [opened] = useState(theme)
  // A layout effect runs before the browser paints, so the new look appears without a flash of the
  // old one.
  useLayoutEffect(() => {
    const { dataset } = document.documentElement
    // Opened in dark, then set to light and on to system, the app shows dark again; "system" is
    // what gets saved.
    const shown = theme === 'system' ? opened : theme
    if (shown === 'system') delete dataset.theme
    else dataset.theme = shown
    saveTheme(theme)
  }, [theme, opened])
  return <ThemeContext value={{ theme, setTheme }}>{children}</ThemeContext>
}
