/*
 * Closes the setup of a module: a preview of its page with a tick that springs in, a line on what
 * was left for later, and a button into the module. It changes nothing itself; where the button
 * leads is up to onOpen.
 */
import { ArrowRight, Check } from 'lucide-react'
import { motion } from 'motion/react'
import { isLeftForLater, type SetupModule, type SetupStep } from '../../../model/setup/setup'
import { Button } from '../../ui/button'
import { FadeUp } from '../../ui/motion'
import { Page } from '../../ui/page'
import { PagePreview } from '../../ui/page-preview'
import { SETUP_MODULES } from './setup-modules'

interface SetupDoneProps {
  module: SetupModule
  /**
   * The flow passes the module's own steps, so a basics question left for later isn't in the
   * count.
   */
  steps: SetupStep[]
  onOpen(): void
}

export function SetupDone({ module, steps, onOpen }: SetupDoneProps) {
  const { label } = SETUP_MODULES[module]
  return (
    <Page width="read">
      <FadeUp className="flex flex-col items-center pt-10 text-center">
        <div className="relative w-full max-w-[300px]">
          <PagePreview id={module} />
          <motion.span
            initial={{ scale: 0.6, opacity: 0 }}
            animate={{ scale: 1, opacity: 1 }}
            transition={{ type: 'spring', stiffness: 260, damping: 18, delay: 0.35 }}
            className="absolute right-2 -bottom-3 grid size-12 place-items-center rounded-full bg-good-fill text-white"
          >
            <Check className="size-6" strokeWidth={3} aria-hidden="true" />
          </motion.span>
        </div>
        <h1 className="mt-9 font-semibold text-2xl tracking-[-0.02em]">{label} is ready.</h1>
        <p className="mt-2 max-w-[46ch] text-muted text-sm">
          Everything you told us is in place. {whatIsLeft(steps.filter(isLeftForLater).length, label)}
        </p>
        <Button size="lg" className="mt-6" onClick={onOpen}>
          Open {label}
          <ArrowRight aria-hidden="true" />
        </Button>
      </FadeUp>
    </Page>
  )
}

/**
 * For a label 'Money', 0 gives "Nothing is left to do." and 1 gives "1 thing you left for later
 * waits on Money's home"; from 2 on, both noun and verb turn plural.
 */
function whatIsLeft(left: number, label: string) {
  if (!left) return 'Nothing is left to do.'
  const [things, wait] = left === 1 ? ['thing', 'waits'] : ['things', 'wait']
  // A label that ends in s takes the apostrophe alone, as in "Documents'".
  const whose = label.endsWith('s') ? `${label}'` : `${label}'s`
  return `${left} ${things} you left for later ${wait} on ${whose} home, so nothing gets lost.`
}
