/*
 * Dims and blurs the page with a layer that has a hole cut into it, and draws a glowing ring
 * around that hole. Four springs hold the hole's left, top, width and height; the cut and the ring
 * both read them, so they move as one. When the hole changes, the springs are sent to the new
 * place after rendering, without a render for each frame.
 */
import { AnimatePresence, motion, useReducedMotion, useSpring, useTransform } from 'motion/react'
import { useLayoutEffect, useRef } from 'react'
import { type Rectangle, roundedRectPath } from './tour-anchors'

interface SpotlightProps {
  hole?: Rectangle
  view: { width: number; height: number }
  /**
   * Serves as the key of the pulsing ring: a new number mounts a new ring, which plays the pulse
   * again.
   */
  step: number
}

/** Dims the page but for what the step is about. */
export function Spotlight({ hole, view, step }: SpotlightProps) {
  const still = useReducedMotion()
  const frame = useSprungRectangle(hole, Boolean(still))
  // Under evenodd a point inside both outlines counts as outside, which cuts the hole out of the
  // page. Without a hole the page's outline stands alone and everything is dimmed. A clipped part
  // takes no clicks either, and the ring has pointer-events-none, so what is lit can be pressed.
  const clip = useTransform(frame, ([left = 0, top = 0, width = 0, height = 0]: number[]) => {
    const page = `M0 0H${view.width}V${view.height}H0Z`
    return `path(evenodd, "${page}${hole ? roundedRectPath(left, top, width, height, 12) : ''}")`
  })
  const [left, top, width, height] = frame
  return (
    <>
      <motion.div
        initial={{ opacity: 0 }}
        animate={{ opacity: 1 }}
        transition={{ duration: 0.2 }}
        className="fixed inset-0 z-80 bg-black/45 backdrop-blur-[3px] backdrop-saturate-75"
        style={{ clipPath: clip }}
      />
      {hole && (
        <motion.div
          data-tour-hole=""
          className="pointer-events-none fixed z-80 rounded-[12px] shadow-[0_0_24px_color-mix(in_srgb,var(--violet)_45%,transparent)] ring-2 ring-violet"
          style={{ left, top, width, height }}
        >
          <AnimatePresence>
            {!still && (
              <motion.span
                key={step}
                initial={{ opacity: 0.6, scale: 1 }}
                animate={{ opacity: 0, scale: 1.05 }}
                transition={{ duration: 0.9, delay: 0.2 }}
                className="absolute inset-0 rounded-[12px] ring-2 ring-violet"
              />
            )}
          </AnimatePresence>
        </motion.div>
      )}
    </>
  )
}

/** The first placement jumps; from then on the light glides from one part to the next. */
function useSprungRectangle(hole: Rectangle | undefined, still: boolean) {
  // Kept in a ref, since a change to it must not render again.
  const placed = useRef(false)
  const options = { stiffness: 520, damping: 42, mass: 0.9 }
  const values = [useSpring(0, options), useSpring(0, options), useSpring(0, options), useSpring(0, options)]
  const [left, top, width, height] = values
  // Keeps the array of the first render. The springs in it stay the same from one render to the
  // next, so the effect can reach them without depending on an array that is new each time.
  const latest = useRef(values)
  // Runs before the browser paints, so the first hole isn't seen growing out of the corner at 0,
  // 0.
  useLayoutEffect(() => {
    // The springs keep their last place while nothing is lit, and the next hole glides from there.
    // With reduced motion it jumps.
    if (!hole) return
    const target = [hole.left, hole.top, hole.width, hole.height]
    for (const [index, value] of latest.current.entries())
      if (placed.current && !still) value.set(target[index] as number)
      else value.jump(target[index] as number)
    placed.current = true
  }, [hole?.left, hole?.top, hole?.width, hole?.height, still, hole])
  return [left, top, width, height] as typeof values
}
