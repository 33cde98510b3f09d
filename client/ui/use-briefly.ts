import { useEffect, useState } from 'react'

/** Something that shows for a moment, like the check mark after a save. */
export function useBriefly<Shown>(ms: number) {
  const [shown, show] = useState<Shown>()
  useEffect(() => {
    if (shown === undefined) return
    const timer = setTimeout(() => show(undefined), ms)
    return () => clearTimeout(timer)
  }, [shown, ms])
  return [shown, show] as const
}
