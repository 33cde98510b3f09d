/*
 * Loads a job by the id in the page's parameters and, once it is there, lays out the editor around
 * it: header, tab strip, the current tab's content and the guide. Loading and editing are two
 * components, so useJobEditor starts with a job that exists. The editor object it returns is
 * handed to the header, the strip and the tab content, which is how they share one job and one
 * current tab.
 */
import '../tours'
import { Suspense } from 'react'
import type { Job } from '../../../model/hiring/job'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Loading } from '../../ui/loading'
import { mergeClasses } from '../../ui/merge-classes'
import { SectionSkeleton } from '../../ui/skeletons'
import { ErrorState } from '../../ui/states'
import { GuideOverlay } from '../../ui/workplace/guide/guide-overlay'
import { showPlace } from '../../ui/workplace/guide/show-place'
import { EditorHeader } from './editor-header'
import { EDITOR_TABS, type EditorTab, isEditorTab } from './editor-tabs'
import { TabStrip } from './tab-strip'
import { useJobEditor } from './use-job-editor'

/** One job, written in tabs and saved as a whole. */
export function JobEditorLoader({ params: { id = '', tab } }: PageProps) {
  const { back } = useApp()
  // somebody is at work here: nothing is read again under their hands
  const { data: job, error, reload } = useLoaded(() => rpc('hiring.job.get', id), [id], { live: false })
  if (error) return <ErrorState error={error} retry={reload} back={() => back('hiring.jobs')} />
  if (!job) return <Loading label="Opening the job" />
  // The tab parameter is free text from the page's address, so it must pass isEditorTab before it
  // can serve as a key of EDITOR_TABS; anything else opens details.
  return <JobWorkplace job={job} firstTab={isEditorTab(tab) ? tab : 'details'} />
}

function JobWorkplace({ job, firstTab }: { job: Job; firstTab: EditorTab }) {
  const editor = useJobEditor(job, firstTab)
  const { people } = usePresence(`job:${job.id}`)
  // isToLookAt marks a tab whose controls stay usable for somebody who can't edit. For other tabs
  // the disabled fieldset switches off all native form controls inside it at once.
  const { Content, isToLookAt } = EDITOR_TABS[editor.tab]
  // While the guide is on, wider screens set a 56px variable that the bottom padding adds to its
  // 24px, so the last fields can scroll clear of the floating guide. The fieldset is keyed by tab:
  // a switch mounts it afresh, which replays the fade and drops local state of the tab that was
  // left.
  return (
    <div
      className={mergeClasses(
        'flex h-full flex-col bg-background',
        editor.guide.state !== 'off' && 'sm:[--under-guide:56px]',
      )}
    >
      <EditorHeader editor={editor} people={people} />
      <TabStrip editor={editor} />
      <div className="quiet-scroll min-h-0 grow overflow-y-auto overscroll-contain">
        <div className="mx-auto max-w-[1480px] px-4 py-6 pb-[calc(24px+var(--sa-bottom)+var(--under-guide,0px))] md:px-8">
          {!editor.canEdit && (
            <p role="status" className="mb-4 rounded-md bg-surface px-4 py-3 text-muted text-sm">
              Only its hiring manager or an admin can change this job.
            </p>
          )}
          <fieldset
            disabled={!editor.canEdit && !isToLookAt}
            key={editor.tab}
            className="vkx-fade-in min-w-0"
          >
            <Suspense fallback={<SectionSkeleton rows={6} />}>
              <Content editor={editor} />
            </Suspense>
          </fieldset>
        </div>
      </div>
      <GuideOverlay
        guide={editor.guide}
        title="Set up a job by doing"
        allDone="Every part, done once."
        progress={`Guide ${editor.guide.count} of ${editor.guide.missions.length}`}
        tour="hj-guide"
        className="right-5 bottom-5 max-w-[calc(100vw-120px)] max-sm:hidden"
        onShow={({ at, tab }) => {
          // The tab is opened before the search, and isOpening tells showPlace that one is on its
          // way.
          if (tab) editor.openTab(tab)
          showPlace(at, { isOpening: Boolean(tab), elsewhere: 'Open the right tab first.' })
        }}
      />
    </div>
  )
}
