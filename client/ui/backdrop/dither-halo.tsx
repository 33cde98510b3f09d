/*
 * Picks one of eight cloud settings by tone and form, and hands it to the field with the box and
 * mask of that form. The settings are built once, when the module loads, because the field starts
 * its cloud again when it gets another object; renders with the same tone and form pass the same
 * one.
 */
import type { CSSProperties } from 'react'
import type { CloudSettings } from './cloud'
import { HALO_TONES } from './colors'
import { DitherField } from './dither-field'

interface DitherHaloProps {
  tone?: keyof typeof TONES
  panel?: boolean
}

/** A glow in the upper right corner of a dialog or, as `panel`, of a side panel. */
export function DitherHalo({ tone = 'violet', panel = false }: DitherHaloProps) {
  const form = panel ? 'panel' : 'dialog'
  return <DitherField cloud={CLOUDS[form][tone]} className="top-0 right-0" style={BOXES[form]} />
}

/**
 * Has to stand before `CLOUDS`, which reads it while the module loads. A tone without colours, as
 * violet, gets those of the backdrop.
 */
const TONES = {
  violet: { seed: 2 },
  danger: { seed: 4, colors: HALO_TONES.danger },
  warn: { seed: 9, colors: HALO_TONES.warn },
  good: { seed: 6, colors: HALO_TONES.good },
}

const CLOUDS = {
  dialog: cloudsLike({ cell: 3, focus: [0.76, 0.3], spread: 0.62, strength: 1.05 }),
  panel: cloudsLike({ cell: 3, focus: [0.88, 0.22], spread: 0.5, strength: 0.85 }),
}

// Both forms leave the close button clear.
const AROUND_CLOSE = 'radial-gradient(circle at calc(100% - 28px) 30px, transparent 17px, #000 34px)'

/**
 * The two masks intersect: one fades the glow out away from the corner, the other cuts the hole
 * for the close button.
 */
const BOXES: Record<keyof typeof CLOUDS, CSSProperties> = {
  dialog: {
    width: '66%',
    height: 112,
    maskImage: `radial-gradient(66% 62% at 86% 6%, #000 26%, transparent), ${AROUND_CLOSE}`,
    maskComposite: 'intersect',
  },
  panel: {
    width: '42%',
    height: 84,
    opacity: 0.8,
    maskImage: `radial-gradient(62% 78% at 92% 12%, #000 18%, transparent), ${AROUND_CLOSE}`,
    maskComposite: 'intersect',
  },
}

function cloudsLike(shape: Omit<CloudSettings, 'seed'>): Record<keyof typeof TONES, CloudSettings> {
  return {
    violet: { ...shape, ...TONES.violet },
    danger: { ...shape, ...TONES.danger },
    warn: { ...shape, ...TONES.warn },
    good: { ...shape, ...TONES.good },
  }
}
