import './site.css'
import { StrictMode } from 'react'
import { createRoot } from 'react-dom/client'
import { applySavedTheme, followThemeColor } from '../ui/theme-color'
import { CareersRoot } from './careers-root'

applySavedTheme()
followThemeColor()

createRoot(document.getElementById('root') as HTMLElement).render(
  <StrictMode>
    <CareersRoot />
  </StrictMode>,
)
