/*
 * Shows people who can't answer the setup questions that the module is still being prepared, and
 * how far along it is. It only reads the state it's given, so whoever renders it has to replace it
 * once the module opens.
 */
import { Hourglass } from 'lucide-react'
import { Page } from '../../ui/page'
import { PagePreview } from '../../ui/page-preview'
import { ProgressRing } from '../../ui/progress'
import { SETUP_MODULES } from './setup-modules'
import type { FlowProps } from './use-setup-flow'

/** For those who work there once somebody else has answered. */
export function SetupWait({ module, state }: Pick<FlowProps, 'module' | 'state'>) {
  // Already a percentage, used as it stands for both the ring and its label: 50 reads "50% set
  // up".
  const { progress } = state.sections[module]
  return (
    <Page width="read">
      <div className="flex flex-col items-center pt-10 text-center">
        <PagePreview id={module} still className="opacity-60" />
        <h1 className="mt-6 flex items-center gap-2 font-semibold text-xl tracking-[-0.01em]">
          <Hourglass className="size-4 text-muted" aria-hidden="true" />
          {SETUP_MODULES[module].label} is being set up
        </h1>
        <p className="mt-2 mb-6 max-w-[46ch] text-muted text-sm">
          An owner or admin is answering a few questions first. It opens for everyone when they're done.
        </p>
        <ProgressRing value={progress} size={52} label={`${progress}% set up`} />
      </div>
    </Page>
  )
}
