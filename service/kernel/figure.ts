/** In poisha, minutes or percent, or as many of what it counts. */
export interface Figure {
  size: number
  unit: string
}

export const [TAKA, HOURS, PERCENT] = ['৳', 'hour', '%'] as const

/**
 * Figures that stand beside the main one of an answer, by what people ask for with them; null where it tells none that could be
 * taken for it.
 */
export type FiguresApart = Partial<
  Record<
    'average' | 'gross' | 'net' | 'late' | 'answered' | 'planned' | 'rate' | 'paidToThem' | 'paidByThem',
    Figure | null
  >
>

export const inTaka = (taka: number): Figure => ({ size: Math.round(100 * taka), unit: TAKA })
export const inPoisha = (size: number): Figure => ({ size, unit: TAKA })
