/*
 * Holds the shared timings and the wrappers that move pieces in and out by them. `FadeUp` and
 * `StaggerList` play as they are mounted, unless the document is marked quiet; `Reveal`,
 * `AnimatedList` and `Collapse` leave alone what is there from the start and animate later
 * changes. A staggered entry needs both its parts: the list passes the names `hidden` and `shown`
 * down, and each item knows how it looks under them. `MotionProvider` sets the default timing and
 * heeds the system's setting for reduced motion.
 */
import {
  AnimatePresence,
  type HTMLMotionProps,
  MotionConfig,
  motion,
  type Transition,
  type Variants,
} from 'motion/react'
import { type ReactNode, useState } from 'react'

/**
 * Points of a cubic Bézier curve: quick at first and then slowing, for what enters. `EASE_IN`
 * gathers speed instead, for what leaves.
 */
export const EASE = [0.22, 1, 0.36, 1] as const
export const EASE_IN = [0.4, 0, 1, 1] as const
/**
 * A spring stops overshooting at a damping of 2 × √(stiffness × mass), here about 43, so 42 comes
 * to rest with hardly a swing.
 */
export const SPRING: Transition = { type: 'spring', stiffness: 520, damping: 42, mass: 0.9 }
export const SPRING_SOFT: Transition = { type: 'spring', stiffness: 260, damping: 30 }
/**
 * With the default mass of 1 the limit is about 41, so 18 swings past its goal before it rests.
 */
export const SPRING_BOUNCY: Transition = { type: 'spring', stiffness: 420, damping: 18 }
/**
 * In seconds, as Motion counts them.
 */
export const DURATIONS = { fast: 0.16, base: 0.24, slow: 0.34 }

const ENTER: Transition = { duration: DURATIONS.base, ease: EASE }
const LEAVE: Transition = { duration: DURATIONS.fast, ease: EASE_IN }
const RISE: Transition = { duration: DURATIONS.slow, ease: EASE }

/** Just after a page change new pieces stand at once, so that a page doesn't play itself each time it's opened. */
export function useQuietMode() {
  // Read once on mounting and kept: when the attribute goes later, pieces already on screen don't
  // start to play.
  return useState(() => document.documentElement.hasAttribute('data-quiet'))[0]
}

export function MotionProvider({ children }: { children: ReactNode }) {
  return (
    <MotionConfig reducedMotion="user" transition={ENTER}>
      {children}
    </MotionConfig>
  )
}

export function FadeUp({
  delay = 0,
  y = 8,
  ...rest
}: HTMLMotionProps<'div'> & { delay?: number; y?: number }) {
  // What a caller passes is spread last and wins; a `transition` of its own replaces the whole one
  // here, `delay` included.
  const quiet = useQuietMode()
  return (
    <motion.div
      initial={quiet ? false : { opacity: 0, y }}
      animate={{ opacity: 1, y: 0 }}
      transition={{ ...RISE, delay }}
      {...rest}
    />
  )
}

/**
 * The names have to match those `StaggerList` sets, or its items wouldn't follow it.
 */
const ITEM: Variants = { hidden: { opacity: 0, y: 8 }, shown: { opacity: 1, y: 0, transition: RISE } }
const LISTS = { div: motion.div, ul: motion.ul, ol: motion.ol }
const ITEMS = { div: motion.div, li: motion.li, button: motion.button, section: motion.section }

interface StaggerListProps {
  children: ReactNode
  className?: string
  gap?: number
  as?: keyof typeof LISTS
}

/** Its items enter one after another. */
export function StaggerList({ children, className, gap = 0.04, as = 'div' }: StaggerListProps) {
  // With a gap of 0.04 the fourth item starts after 0.02 + 3 × 0.04 = 0.14 s.
  const quiet = useQuietMode()
  const List = LISTS[as] as typeof motion.div
  return (
    <List
      className={className}
      initial={quiet ? false : 'hidden'}
      animate="shown"
      variants={{ hidden: {}, shown: { transition: { staggerChildren: gap, delayChildren: 0.02 } } }}
    >
      {children}
    </List>
  )
}

export function StaggerItem({ as = 'div', ...rest }: HTMLMotionProps<'div'> & { as?: keyof typeof ITEMS }) {
  const Item = ITEMS[as] as typeof motion.div
  // Without a type, a button inside a form would submit it.
  return <Item variants={ITEM} {...(as === 'button' && ({ type: 'button' } as object))} {...rest} />
}

const POSES = { below: { y: 6 }, above: { y: -6 }, scale: { scale: 0.96 }, fade: {} }

interface RevealProps {
  show: boolean
  children: ReactNode
  from?: keyof typeof POSES
  className?: string
}

export function Reveal({ show, children, from = 'below', className }: RevealProps) {
  // Where it comes from is also where it goes. The shown state resets both `y` and `scale`, so
  // each pose ends at rest.
  const away = { opacity: 0, ...POSES[from] }
  return (
    <AnimatePresence initial={false}>
      {show && (
        <motion.div
          className={className}
          initial={away}
          animate={{ opacity: 1, y: 0, scale: 1, transition: ENTER }}
          exit={{ ...away, transition: LEAVE }}
        >
          {children}
        </motion.div>
      )}
    </AnimatePresence>
  )
}

interface AnimatedListProps<Item> {
  items: Item[]
  /**
   * Has to be unique and stay with its item: by it a new item is told from one that moved. An
   * index would make a removal in the middle look like one at the end.
   */
  keyOf(item: Item): string
  render(item: Item, index: number): ReactNode
  className?: string
  itemClassName?: string
}

/** Items grow in, shrink away and slide to their new places. */
export function AnimatedList<Item>({
  items,
  keyOf,
  render,
  className,
  itemClassName,
}: AnimatedListProps<Item>) {
  // Removed items stay rendered until they have shrunk away, so the DOM can briefly hold more than
  // `items`.
  return (
    <div className={className}>
      <AnimatePresence initial={false}>
        {items.map((item, index) => (
          <motion.div
            key={keyOf(item)}
            layout="position"
            className={`overflow-clip ${itemClassName ?? ''}`}
            initial={CLOSED}
            animate={{ ...OPEN, transition: { ...SPRING, opacity: ENTER } }}
            exit={{ ...CLOSED, transition: LEAVE }}
            transition={SPRING}
          >
            {render(item, index)}
          </motion.div>
        ))}
      </AnimatePresence>
    </div>
  )
}

interface CollapseProps {
  open: boolean
  /** once it has folded: what stands below keeps its place from then on */
  onFolded?(): void
  children: ReactNode
  className?: string
}

export function Collapse({ open, onFolded, children, className }: CollapseProps) {
  // Once folded, the children are unmounted, and state they held is lost.
  return (
    <AnimatePresence initial={false} {...(onFolded && { onExitComplete: onFolded })}>
      {open && (
        <motion.div
          className={`overflow-clip ${className ?? ''}`}
          initial={CLOSED}
          animate={{ ...OPEN, transition: { ...SPRING_SOFT, opacity: ENTER } }}
          exit={{ ...CLOSED, transition: LEAVE }}
        >
          {children}
        </motion.div>
      )}
    </AnimatePresence>
  )
}

/**
 * The components above may use these two, as they read them only on rendering, when the module has
 * run to its end.
 */
const CLOSED = { height: 0, opacity: 0 }
const OPEN = { height: 'auto', opacity: 1 }
