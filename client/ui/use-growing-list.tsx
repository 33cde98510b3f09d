import { useState } from 'react'
import { MoreRows } from './more-rows'
import { useIsPrinted } from './use-is-printed'

const STEP = 60

/** The first of a list that is known as a whole, and its end, which draws more as people scroll. */
export function useGrowingList<Row>(rows: Row[]) {
  const [drawn, setDrawn] = useState(STEP)
  const isPrinted = useIsPrinted()
  const more = rows.length > drawn ? async () => setDrawn(drawn + STEP) : undefined
  return {
    shown: isPrinted ? rows : rows.slice(0, drawn),
    end: <MoreRows next={String(drawn)} more={more} />,
  }
}
