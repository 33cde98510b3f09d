import { deviceStorage } from '../core/device-storage'

const KEY = 'vkx-theme'
const CHOICES = ['system', 'light', 'dark'] as const
export type ThemeChoice = (typeof CHOICES)[number]

/** What was chosen on this device; nothing before the first choice. */
export function savedTheme() {
  const saved = deviceStorage.get(KEY)
  return CHOICES.find(choice => choice === saved)
}

export const saveTheme = (theme: ThemeChoice) => deviceStorage.set(KEY, theme)
