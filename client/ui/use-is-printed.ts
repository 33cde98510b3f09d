import { useEffect, useState } from 'react'
import { flushSync } from 'react-dom'

/** True while the browser puts the page on paper: what is drawn as people scroll has to stand there by then. */
export function useIsPrinted() {
  const [isPrinted, setPrinted] = useState(false)
  useEffect(() => {
    const begin = () => flushSync(() => setPrinted(true))
    const end = () => setPrinted(false)
    addEventListener('beforeprint', begin)
    addEventListener('afterprint', end)
    return () => {
      removeEventListener('beforeprint', begin)
      removeEventListener('afterprint', end)
    }
  }, [])
  return isPrinted
}
