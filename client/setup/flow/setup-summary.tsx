/*
 * Lists what the setup has gathered so far, as label and value pairs from factsOf, with a count of
 * those that have a value. Everything is worked out from the given state on each render, so a
 * saved answer shows up as soon as the parent passes the new state.
 */
import { AnimatePresence, motion } from 'motion/react'
import type { OnboardState, SetupModule } from '../../../model/setup/setup'
import { CheckCircle } from '../../ui/check-circle'
import { mergeClasses } from '../../ui/merge-classes'
import { factsOf } from './facts'

interface SetupSummaryProps {
  module: SetupModule
  state: OnboardState
  className?: string
}

/** Each answer visibly puts something in its place. */
export function SetupSummary({ module, state, className }: SetupSummaryProps) {
  // A pair without a value still counts in the total, so two known facts of five read 2/5. Labels
  // serve as list keys and must differ from each other. The value is the key of the animated
  // paragraph: when it changes, the old text fades out before the new one comes in, while the
  // first draw isn't animated.
  const facts = factsOf(state, module)
  return (
    <aside
      aria-label="What's set up so far"
      className={mergeClasses('rounded-lg border border-line p-5 xl:sticky xl:top-6', className)}
    >
      <p className="flex items-baseline justify-between gap-3 font-medium text-sm">
        Falling into place
        <span className="num font-normal text-compact text-muted">
          {facts.filter(([, value]) => value).length}/{facts.length}
        </span>
      </p>
      <ul className="mt-4 grid gap-3.5">
        {facts.map(([label, value]) => (
          <li key={label} className="flex gap-2.5">
            <CheckCircle checked={Boolean(value)} size={16} outline tone="good" className="mt-0.5" />
            <div className="min-w-0">
              <p className="text-muted text-xs">{label}</p>
              <AnimatePresence mode="wait" initial={false}>
                <motion.p
                  key={value}
                  initial={{ opacity: 0, y: 3 }}
                  animate={{ opacity: 1, y: 0 }}
                  exit={{ opacity: 0 }}
                  transition={{ duration: 0.2 }}
                  className={mergeClasses('break-words text-compact', !value && 'text-muted')}
                >
                  {value ?? 'Not yet'}
                </motion.p>
              </AnimatePresence>
            </div>
          </li>
        ))}
      </ul>
      <p className="mt-5 text-muted text-xs">
        You can change any of this later. Nothing here is shared outside your company.
      </p>
    </aside>
  )
}
