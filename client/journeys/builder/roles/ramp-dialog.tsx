/*
 * Opens the shown role's target in a modal while the panel is 'target'. Each edit goes straight to
 * updateRole, so there is no save step and Done only closes.
 */
import { Target } from 'lucide-react'
import { Button } from '../../../ui/button'
import { FormModal } from '../../../ui/form/form-modal'
import type { JourneyBuilder } from '../use-journey-builder'
import { TargetEditor } from './target-editor'

/** How much is asked of people in the shown role. */
export function RampDialog({ builder }: { builder: JourneyBuilder }) {
  // Without a role or a shown target nothing is rendered, whatever the panel says. Those who may
  // not design can still open it, but get the fields disabled.
  const { role, shownTarget, view, show, canDesign, hasLeads, updateRole } = builder
  const close = () => show({ panel: '' })
  return (
    role &&
    shownTarget && (
      <FormModal
        open={view.panel === 'target'}
        onClose={close}
        guard={false}
        title={
          <span className="flex items-center gap-2">
            <Target aria-hidden="true" className="size-5 text-violet-ink" />
            {role.t}: {shownTarget.name}
          </span>
        }
        desc="Share of the full target, by week after they go live."
        footer={<Button onClick={close}>Done</Button>}
      >
        <TargetEditor
          target={shownTarget}
          hasLeads={hasLeads}
          disabled={!canDesign}
          onChange={metric => updateRole({ ...role, metric })}
        />
      </FormModal>
    )
  )
}
