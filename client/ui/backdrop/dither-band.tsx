import { useMemo } from 'react'
import type { CloudSettings } from './cloud'
import { DitherField } from './dither-field'

interface DitherBandProps {
  width?: string
  seed?: number
  /** keeps one opacity, whatever the pointer does */
  still?: boolean
}

/** A glow along the right edge of a card, which is the hover group `dz` (class `group/dz`). */
export function DitherBand({ width = '58%', seed = 5, still = false }: DitherBandProps) {
  const cloud = useMemo<CloudSettings>(
    () => ({ seed, cell: 2, focus: [0.78, 0.5], spread: 0.9, strength: 0.8 }),
    [seed],
  )
  return (
    <DitherField
      cloud={cloud}
      className={`inset-y-0 right-0 ${still ? 'opacity-75' : 'opacity-60 transition-opacity duration-500 ease-out group-hover/dz:opacity-100'}`}
      style={{ width, maskImage: 'linear-gradient(to left, #000 20%, transparent)' }}
    />
  )
}
