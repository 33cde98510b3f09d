import { clamp } from '../numbers'

/** The system's own accent: a company that chose the same has none of its own. */
export const DEFAULT_ACCENT = '#7238da'

/** What a company's colour comes to as an accent that reads well in both themes; nothing for none of its own. */
export function accentStyle(accent?: string): Record<`--ap-${string}`, string> | undefined {
  if (!accent || accent.toLowerCase() === DEFAULT_ACCENT) return undefined
  const parts = hexToHsl(accent)
  if (!parts) return undefined
  const [hue, saturation, lightness] = parts
  const onDark = saturation && Math.max(saturation, 40)
  const hsl = (s: number, l: number) => `${hue} ${s}% ${l}%`
  return {
    '--ap-v': hsl(saturation, clamp(lightness, 26, 50)),
    '--ap-vs': hsl(Math.min(saturation, 70), 95.5),
    '--ap-vi': hsl(saturation, clamp(lightness - 12, 18, 36)),
    '--ap-vf': '0 0% 100%',
    '--ap-vd': hsl(onDark, clamp(lightness + 18, 62, 74)),
    '--ap-vsd': hsl(Math.min(saturation, 32), 15.5),
    '--ap-vid': hsl(Math.min(onDark, 80), 85),
  }
}

/** Hue in degrees, saturation and lightness in percent. */
export function hexToHsl(text: string): [hue: number, saturation: number, lightness: number] | null {
  const [, hex] = /^\s*#?([0-9a-f]{6})\s*$/i.exec(text) ?? []
  if (!hex) return null
  const [red, green, blue] = [0, 2, 4].map(at => Number.parseInt(hex.slice(at, at + 2), 16) / 255) as [
    number,
    number,
    number,
  ]
  const [most, least] = [Math.max(red, green, blue), Math.min(red, green, blue)]
  const spread = most - least
  const lightness = (most + least) / 2
  const percent = (share: number) => Math.round(share * 100)
  if (!spread) return [0, 0, percent(lightness)]
  const sixth =
    most === red
      ? (green - blue) / spread
      : most === green
        ? (blue - red) / spread + 2
        : (red - green) / spread + 4
  return [
    Math.round(((sixth + 6) % 6) * 60),
    percent(spread / (1 - Math.abs(2 * lightness - 1))),
    percent(lightness),
  ]
}
