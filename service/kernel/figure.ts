/** In poisha, minutes or percent, or as many of what it counts. */
export interface Figure {
  size: number
  unit: string
}

export const [TAKA, HOURS, PERCENT] = ['৳', 'hour', '%'] as const

/**
 * The `main` figure of an answer, and those that stand beside it, by what people ask for with them; null where it tells none that
 * could be taken for it. What isn't set apart here is read from the text, which may have others that look like it.
 */
export type FiguresApart = Partial<
  Record<
    | 'main'
    | (
        | 'average'
        | 'gross'
        | 'net'
        | 'late'
        | 'answered'
        | 'planned'
        | 'rate'
        | 'sales'
        | 'lent'
        | 'daysThere'
      )
    | ('paidToThem' | 'paidByThem' | 'owedToThem' | 'owedByThem'),
    Figure | null
  >
>

export const inTaka = (taka: number): Figure => ({ size: Math.round(100 * taka), unit: TAKA })
export const inPoisha = (size: number): Figure => ({ size, unit: TAKA })
