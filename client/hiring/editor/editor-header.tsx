/*
 * Draws the bar above the job editor: the way back, the title with its state, the checklist ring,
 * and the buttons that save the job or move it on. The title and location are read from
 * editor.job, the status and the count of applications from editor.saved. PrimaryButton lets
 * primaryAct choose the step and its label, then hands that step to editor.act on a click.
 */
import { Ellipsis } from 'lucide-react'
import type { PresencePerson } from '../../../model/kernel/live'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { MetaLine } from '../../ui/layout'
import { BackButton } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { Spinner } from '../../ui/spinner'
import { ICON_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'
import { useIsPhone } from '../../ui/use-media'
import { titleOf } from '../jobs/job-filters'
import { JobStatusBadge } from '../kit/status-badges'
import { JobMenu } from './job-menu'
import { primaryAct } from './primary-act'
import { ReadinessRing } from './readiness-ring'
import type { JobEditor } from './use-job-editor'

interface EditorHeaderProps {
  editor: JobEditor
  people: PresencePerson[]
}

export function EditorHeader({ editor, people }: EditorHeaderProps) {
  const { job, saved, isDirty, busy, canEdit, checklist, openTab } = editor
  // A phone has no room for the badge, the avatars, the location, Save and the main button, so
  // these are left out there. The ring and the menu stay at both sizes.
  const isPhone = useIsPhone()
  // Unsaved changes take the place of the application count in the line under the title. Save can
  // be pressed when something changed and nothing is running; while busy it shows the spinner in
  // place of its word, and min-w-18 keeps the button from shrinking around it.
  return (
    <header className="flex shrink-0 items-center gap-3 px-4 pt-3 pb-2 md:px-8">
      <BackButton label="Back to jobs" onClick={editor.leave} />
      <div className="min-w-0 grow">
        <div className="flex items-center gap-2">
          <h1 className="truncate font-semibold text-reading">{titleOf(job)}</h1>
          {!isPhone && <JobStatusBadge status={saved.status} />}
          {!isPhone && <PresenceAvatars people={people} />}
        </div>
        <MetaLine
          className="truncate"
          items={[
            isDirty
              ? 'Unsaved changes'
              : saved.applications
                ? plural(saved.applications, 'application')
                : 'No applications yet',
            !isPhone && job.location,
          ]}
        />
      </div>
      <TourButton className="max-lg:hidden" />
      <ReadinessRing items={checklist} onFix={openTab} />
      {canEdit && !isPhone && (
        <>
          <Button
            variant="outline"
            data-tour="hj-save"
            disabled={!isDirty || busy}
            onClick={editor.save}
            className="min-w-18"
          >
            {busy ? <Spinner /> : isDirty ? 'Save' : 'Saved'}
          </Button>
          <PrimaryButton editor={editor} />
        </>
      )}
      <JobMenu editor={editor}>
        <button type="button" data-tour="hj-more" aria-label="More" className={ICON_BUTTON}>
          <Ellipsis />
        </button>
      </JobMenu>
    </header>
  )
}

function PrimaryButton({ editor }: { editor: JobEditor }) {
  const { act, label, isQuiet, isHeldBack } = primaryAct(editor)
  // The title sits on a span because a disabled button may not react to the pointer, and the hint
  // is needed just when the button is held back.
  return (
    <span title={isHeldBack ? 'Finish the checklist first' : undefined}>
      <Button
        data-tour="hj-publish"
        variant={isQuiet ? 'outline' : 'default'}
        disabled={isHeldBack || editor.busy}
        onClick={() => editor.act(act)}
      >
        {label}
      </Button>
    </span>
  )
}
