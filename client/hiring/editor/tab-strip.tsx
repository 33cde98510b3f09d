/*
 * Draws the editor's tab bar from EDITOR_TABS and marks with a dot each tab on which a checklist
 * item isn't ok yet. Which tab is open lives in the job editor, so a click only calls openTab.
 */
import { Tabs } from '../../ui/tabs'
import { EDITOR_TABS, type EditorTab } from './editor-tabs'
import type { JobEditor } from './use-job-editor'

/** The job's tabs; a dot marks those that still need something. */
export function TabStrip({ editor: { tab, openTab, checklist } }: { editor: JobEditor }) {
  // Several failing items on one tab still give one dot, since the set keeps each id once.
  const lacking = new Set<string>(checklist.filter(({ ok }) => !ok).map(item => item.tab))
  return (
    <div data-tour="hj-tabs" className="shrink-0 px-4 md:px-8">
      <Tabs
        id="job-editor"
        label="Job editor"
        variant="underline"
        value={tab}
        onChange={id => openTab(id as EditorTab)}
        tabs={Object.entries(EDITOR_TABS).map(([id, { label }]) => ({
          id,
          label: (
            <>
              {label}
              {lacking.has(id) && (
                <span
                  role="img"
                  aria-label="needs attention"
                  className="size-1.5 rounded-full bg-(--st-warn)"
                />
              )}
            </>
          ),
        }))}
      />
    </div>
  )
}
