/*
 * Starts the careers pages: the code for older browsers is imported ahead of the rest, and
 * page-wide helpers are set up before React draws.
 */
import '../core/older-browsers'
import './site.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { steerRadioGroups } from '../ui/radio-keys'
import { applySavedTheme, followThemeColor } from '../ui/theme-color'
import { watchFocus } from '../ui/watch-focus'
import { CareersRoot } from './careers-root'

applySavedTheme()
followThemeColor()
watchFocus()
steerRadioGroups()

createRoot(document.getElementById('root') as HTMLElement).render(
  <StrictMode>
    <CareersRoot />
  </StrictMode>,
)
