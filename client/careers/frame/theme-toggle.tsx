/*
 * Reads whether the site is dark and offers a button to the other theme. Components follow the
 * theme through a subscription, so the button holds no state of its own; a press changes the
 * document's theme attribute and saves the choice.
 */
import { Moon, Sun } from 'lucide-react'
import { useSyncExternalStore } from 'react'
import { saveTheme } from '../../ui/saved-theme'
import { currentTheme, onThemeChange } from '../../ui/shown-theme'
import { runTransition } from './transition'

export const isSiteDark = () => currentTheme() === 'dark'

/** The service writes pages before it can know. */
export const useSiteDark = () => useSyncExternalStore(onThemeChange, isSiteDark, () => false)

export function ThemeToggle() {
  const isDark = useSiteDark()
  const other = isDark ? 'light' : 'dark'
  // `top: false` keeps the scroll position, since the page stays the same and only its colours
  // change.
  const choose = () =>
    runTransition(
      () => {
        document.documentElement.dataset.theme = other
        saveTheme(other)
      },
      { top: false },
    )
  return (
    <button
      type="button"
      aria-label={`Switch to ${other} mode`}
      title={isDark ? 'Light mode' : 'Dark mode'}
      onClick={choose}
      className="grid size-10 place-items-center rounded-full text-muted transition-colors hover:bg-hover hover:text-foreground [&_svg]:size-[18px]"
    >
      {isDark ? <Sun aria-hidden="true" /> : <Moon aria-hidden="true" />}
    </button>
  )
}
