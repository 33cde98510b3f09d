/*
 * Asks where the given uploads ended up, then repeats the question on a timer while the answer
 * still lists an item being read. Each answer is a new object, which reruns the effect and so
 * decides on the next repeat.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'

const AGAIN = 2500
const MOST_READS = 24

/** Where uploads went, asked again while one of them is being read, and once more where none was yet. */
export function useLanded(ids: string[]) {
  // Joined to text, so a new array with the same ids in the same order starts nothing over.
  const key = ids.join()
  // The ids travel with their answer, so an id passed in later isn't called gone before an answer
  // has covered it.
  const { data, reload } = useLoaded(
    async () => ({ ...(await rpc('acc.docs.landed', ids)), asked: ids }),
    [key],
  )
  const reads = useRef({ key, count: 0 })
  const again = useEffectEvent(() => void reload())
  useEffect(() => {
    if (!data) return
    if (reads.current.key !== key) reads.current = { key, count: 0 }
    const { count } = reads.current
    const isReading = data.items.some(({ reading }) => reading)
    // While something is being read, up to 24 repeats follow, 24 × 2.5 s = 60 s of waiting plus
    // the requests. Otherwise a single repeat is made, at count 0.
    if (count >= MOST_READS || (!isReading && count > 0)) return
    const timer = setTimeout(() => {
      reads.current.count++
      again()
    }, AGAIN)
    return () => clearTimeout(timer)
  }, [data, key])
  const landed = new Map(data?.items.map(item => [item.id, item]))
  return {
    landed,
    /** somebody removed it */
    isGone: (id: string) => Boolean(data?.asked.includes(id)) && !landed.has(id),
    canLink: data?.can.link ?? false,
    reload,
  }
}
