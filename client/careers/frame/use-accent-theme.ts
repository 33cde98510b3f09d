import { useLayoutEffect } from 'react'
import { accentStyle } from '../../../model/careers/accent'

/** The whole site takes the company's colour, until a page draws another one or none. */
export function useAccentTheme(accent: string | undefined) {
  useLayoutEffect(() => {
    const { dataset, style } = document.documentElement
    const colors = accentStyle(accent)
    if (!colors) return void delete dataset.apBrand
    for (const [name, value] of Object.entries(colors)) style.setProperty(name, value)
    dataset.apBrand = ''
  }, [accent])
}
