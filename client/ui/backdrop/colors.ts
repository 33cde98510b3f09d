/*
 * Holds the colours of the dithered drawings for each theme, and turns their text into channels or
 * into a single number for a pixel buffer.
 */
import type { Theme } from '../shown-theme'

type Levels = readonly [string, string, string]
export type Ground = readonly [string, ...Levels]

/** From the background to what stands out most from the page. */
export const BACKDROP_COLORS: Record<Theme, Ground> = {
  dark: ['#0B0815', '#24124D', '#6A35D0', '#C7A6FF'],
  light: ['#F7F5FC', '#DCCCF8', '#9C6CEF', '#5A2BC6'],
}

export const HALO_TONES = {
  danger: { light: ['#F7CDD0', '#E5484D', '#A3141E'], dark: ['#40121A', '#C9343E', '#FF9AA0'] },
  warn: { light: ['#F8E3BC', '#E3A32B', '#94600A'], dark: ['#3D2A0B', '#C98A10', '#FFD584'] },
  good: { light: ['#CDEFD6', '#2FA84F', '#0E6B2B'], dark: ['#0F2E19', '#27914A', '#8BE3A5'] },
} satisfies Record<string, Record<Theme, Levels>>

export type FieldColors = Record<Theme, Levels>

export function channels(color: string): [red: number, green: number, blue: number] {
  // `#6A35D0` gives 106, 53 and 208. All six digits are needed: a short form would be read as one
  // small number.
  const value = Number.parseInt(color.slice(1), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}

/** The colour as one number of a canvas's pixel buffer. */
export function pixel(color: string, opacity = 255) {
  // Written as bytes and read back as a number, so red comes first in memory whatever the device's
  // byte order.
  const [value] = new Uint32Array(Uint8Array.of(...channels(color), opacity).buffer)
  return value as number
}
