/*
 * Lets a person choose the look of the app, from a button of its own or inside another menu. Both
 * ways draw the same ThemeChoices, which reads and sets the choice through useTheme.
 */
import { Monitor, Moon, Sun } from 'lucide-react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import type { ThemeChoice } from '../../ui/saved-theme'
import { ICON_BUTTON } from '../../ui/toolbar'
import { THEME_LABELS, useTheme } from './theme'

/**
 * Needs a key for each theme choice, since it is looked up by choice without a fallback.
 */
const ICONS = { system: Monitor, light: Sun, dark: Moon }

export function ThemeMenu() {
  // Shows the choice and not the resulting look: with "system" it is the monitor, even on a dark
  // device.
  const Icon = ICONS[useTheme().theme]
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label="Appearance" data-tour="theme" className={ICON_BUTTON}>
        <Icon />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end" className="w-44">
        <ThemeChoices />
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/** The same choices inside another menu. */
export function ThemeItems() {
  return (
    <>
      <DropdownMenuSeparator />
      <ThemeChoices />
    </>
  )
}

/**
 * Needs a dropdown menu around it. The choices stand in the order in which THEME_LABELS lists
 * them: system, light, dark.
 */
function ThemeChoices() {
  const { theme, setTheme } = useTheme()
  return (
    <DropdownMenuRadioGroup value={theme} onValueChange={choice => setTheme(choice as ThemeChoice)}>
      <DropdownMenuLabel className="font-medium text-muted text-xs">Appearance</DropdownMenuLabel>
      {(Object.keys(THEME_LABELS) as ThemeChoice[]).map(choice => {
        const Icon = ICONS[choice]
        return (
          <DropdownMenuRadioItem key={choice} value={choice}>
            <Icon />
            {THEME_LABELS[choice]}
          </DropdownMenuRadioItem>
        )
      })}
    </DropdownMenuRadioGroup>
  )
}
