/*
 * Shows the points earned out of the total and, when they go up, a small "+20" that fades in and
 * out. useGained compares the new number with the last one seen and clears the difference after a
 * moment. The pill draws from that difference alone, so a parent just passes the current points.
 */
import { Star } from 'lucide-react'
import { AnimatePresence, motion } from 'motion/react'
import { useEffect, useState } from 'react'
import { SPRING_BOUNCY } from '../../ui/motion'

/**
 * The star scales with the coin: at size 20 it is 11 pixels wide.
 */
export const PointsCoin = ({ size = 20 }: { size?: number }) => (
  <span
    aria-hidden="true"
    style={{ width: size, height: size }}
    className="inline-grid shrink-0 place-items-center rounded-full bg-[#E3BE63] text-[#4A3410] ring-1 ring-[#B98F35] ring-inset"
  >
    <Star fill="currentColor" style={{ width: size * 0.55, height: size * 0.55 }} />
  </span>
)

export function PointsPill({ earned, total }: { earned: number; total: number }) {
  // On first render this is 0, so points earned before do not animate. Using earned as the key
  // remounts the number on a change, which lets its initial scale play again.
  const gained = useGained(earned)
  return (
    <span
      title={`${earned} of ${total} points`}
      className="num relative flex items-center gap-1.5 rounded-full border border-line px-2 py-1 font-medium text-compact"
    >
      <PointsCoin size={18} />
      <motion.span
        key={earned}
        initial={gained > 0 && { scale: 1.35 }}
        animate={{ scale: 1 }}
        transition={SPRING_BOUNCY}
      >
        {earned}
      </motion.span>
      <span className="text-muted max-sm:hidden">/ {total}</span>
      <AnimatePresence>
        {gained > 0 && (
          <motion.span
            key={earned}
            aria-hidden="true"
            initial={{ opacity: 0, y: 8 }}
            animate={{ opacity: 1, y: 0 }}
            exit={{ opacity: 0, y: -8 }}
            transition={{ duration: 0.35 }}
            className="absolute top-full right-1 z-10 mt-1 rounded-full bg-[#E3BE63] px-2 py-0.5 font-semibold text-[#4A3410] text-xs"
          >
            +{gained}
          </motion.span>
        )}
      </AnimatePresence>
    </span>
  )
}

/**
 * In milliseconds.
 */
const SHOWS_GAIN = 1250

/** How many points just came, for a moment. */
function useGained(earned: number) {
  const [seen, setSeen] = useState({ earned, gained: 0 })
  // Set during render, so React renders again at once with the new gain. Going from 40 to 60 gives
  // 20; going from 60 to 40 gives 0, so a loss shows nothing. The comparison is what stops this
  // from looping.
  if (seen.earned !== earned) setSeen({ earned, gained: Math.max(0, earned - seen.earned) })
  useEffect(() => {
    if (!seen.gained) return
    // Keeps earned and clears the gain alone. If more points come first, the cleanup drops this
    // timer and the new gain gets its full time.
    const timer = setTimeout(() => setSeen(now => ({ ...now, gained: 0 })), SHOWS_GAIN)
    return () => clearTimeout(timer)
  }, [seen])
  return seen.gained
}
