/*
 * Keeps the theme of the sign-in page in `dark` and writes it to the root element's `data-theme`.
 * A click on the switch saves the new choice as well; showing the page saves nothing.
 */
import { Moon, Sun } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { savedTheme, saveTheme } from '../../ui/saved-theme'

/** The way in is dark unless the person chose light; the switch keeps their choice. */
export function SignInTheme() {
  const [dark, setDark] = useState(startsDark)
  // A layout effect runs before the browser paints, so the page doesn't flash in the other theme.
  useLayoutEffect(() => {
    document.documentElement.dataset.theme = dark ? 'dark' : 'light'
  }, [dark])
  const flip = () => {
    saveTheme(dark ? 'light' : 'dark')
    setDark(!dark)
  }
  const Icon = dark ? Sun : Moon
  return (
    <button
      type="button"
      onClick={flip}
      aria-label={dark ? 'Switch to light mode' : 'Switch to dark mode'}
      title={dark ? 'Light mode' : 'Dark mode'}
      className="hit grid size-9 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground"
    >
      <Icon className="size-4.5" />
    </button>
  )
}

function startsDark() {
  const chosen = savedTheme()
  const light = matchMedia('(prefers-color-scheme: light)').matches
  // Light needs a saved "light", or "system" on a device that prefers light; "system" on a dark
  // device gives dark.
  return !(chosen === 'light' || (chosen === 'system' && light))
}
