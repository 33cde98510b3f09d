import { useEffect, useState } from 'react'
import { BrandLoader } from './brand/brand-loader'
import { mergeClasses } from './merge-classes'

interface LoadingProps {
  label?: string
  /** ms in which nothing shows, so that short waits don't flash */
  delay?: number
  size?: number
  className?: string
}

/** Fills a page, or a part of one, until its content is there. */
export function Loading({ label = 'Loading', delay = 300, size, className }: LoadingProps) {
  const [isLong, setIsLong] = useState(delay <= 0)
  useEffect(() => {
    if (delay <= 0) return
    const timer = setTimeout(() => setIsLong(true), delay)
    return () => clearTimeout(timer)
  }, [delay])

  return (
    <div aria-busy="true" className={mergeClasses('grid min-h-[46vh] place-items-center', className)}>
      {isLong ? (
        <BrandLoader label={label} size={size} className={delay > 0 ? 'vkx-fade-in' : undefined} />
      ) : (
        <span role="status" className="sr-only">
          Loading
        </span>
      )}
    </div>
  )
}
