/*
 * Lays out the details of a job around one shared editor, so a change made in one card shows in
 * the others. Taking a band from the grade card, for instance, sets both ends of the salary in a
 * single change, and the pay card then shows them.
 */
import { JobGradeCard } from '../../../grades'
import { TitledCard } from '../../../ui/titled-card'
import type { JobTabProps } from '../editor-tabs'
import { ReadinessList } from '../readiness-ring'
import { AboutJobEditor } from './about-job-editor'
import { BasicFields } from './basic-fields'
import { MoreDetails } from './more-details'
import { PayCard } from './pay-card'
import { PeopleFields } from './people-fields'

/** What the job is, what it pays and who decides on it. */
export function JobDetailsTab({ editor }: JobTabProps) {
  const { checklist, openTab, isReady } = editor
  // Only feeds the "held of total" count; the title and colour follow the editor's isReady.
  const held = checklist.filter(({ ok }) => ok).length
  // The aside comes second in the markup so that narrow screens show pay right after the basic
  // fields; from xl on it fills the right column across both rows.
  return (
    <div className="grid grid-cols-1 items-start gap-8 xl:grid-cols-[minmax(0,1fr)_400px] xl:grid-rows-[auto_1fr]">
      <BasicFields editor={editor} />
      <aside className="grid grid-cols-1 gap-4 xl:sticky xl:top-0 xl:row-span-2">
        <PayCard editor={editor} />
        {editor.canEdit && (
          <JobGradeCard
            job={editor.job.id}
            onBand={({ min, max }) => editor.change({ salaryMin: min, salaryMax: max })}
          />
        )}
        <div className="max-xl:hidden">
          <TitledCard
            title={isReady ? 'Ready to publish' : 'Before you publish'}
            action={
              <span className={isReady ? 'num text-good' : 'num text-muted'}>
                {held} of {checklist.length}
              </span>
            }
          >
            <ReadinessList items={checklist} onFix={openTab} />
          </TitledCard>
        </div>
      </aside>
      <div className="grid grid-cols-1 gap-6">
        <PeopleFields editor={editor} />
        <AboutJobEditor editor={editor} />
        <MoreDetails editor={editor} />
      </div>
    </div>
  )
}
