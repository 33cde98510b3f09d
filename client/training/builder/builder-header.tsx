/*
 * Draws the bar above the course builder: title, status line, readiness check, the switch between
 * build and preview, and the buttons to save, publish, delete and leave. State and actions come
 * from the builder; the header keeps none of its own beyond the delete confirmation. The status
 * line is put together from the saved course, the unsaved edits and rulesText. Deleting goes
 * through DeleteButton, which asks first and leaves the builder once the draft is gone.
 */
import { Rocket, Save, SlidersHorizontal, Trash2, X } from 'lucide-react'
import { toast } from 'sonner'
import type { PresencePerson } from '../../../model/kernel/live'
import type { CertificateSettings } from '../../../model/training/certificate'
import type { Course } from '../../../model/training/course'
import { isAutoMarked, isPersonScored } from '../../../model/training/lessons'
import { plural } from '../../../model/words'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { PresenceAvatars } from '../../ui/presence'
import { Tabs } from '../../ui/tabs'
import { ICON_BUTTON } from '../../ui/toolbar'
import { TourButton } from '../../ui/tour-button'
import { useConfirmDelete } from '../../ui/use-confirm-step'
import { COURSE_REVIEWER_CHOICES } from '../choices'
import { ReadyCheck } from './ready-check'
import type { CourseBuilder } from './use-course-builder'

interface BuilderHeaderProps {
  builder: CourseBuilder
  /**
   * Handed on to ReadyCheck along with the course; the header itself doesn't use it.
   */
  signer: CertificateSettings | undefined
  people: PresencePerson[]
  /**
   * Runs from the status line under the title and from the sliders button. The latter is hidden on
   * small screens, which leaves the status line as the way in there.
   */
  onRules(): void
}

/**
 * Close, save and publish are passed to `onClick` as bare functions. They have to work without
 * `this`, and a parameter added to one of them would receive the click event.
 */
export function BuilderHeader({ builder, signer, people, onRules }: BuilderHeaderProps) {
  // `course` holds what is being edited and `saved` what was last kept. Title and rules follow the
  // edits, while status and version come from `saved`, so typing can't change what is said to be
  // published.
  const { course, saved, isDirty, busy, isPreview, setPreview } = builder
  const isPublished = saved.status === 'Published'
  // Unsaved edits are named first, and changes that are saved but not published just when there
  // are none. With neither, the value is falsy and is filtered out of the line, which can then
  // read "Published v3 · Pass: 80% · unlimited tries".
  const changes = isDirty ? 'unsaved changes' : saved.unpublished && 'changes not published yet'
  return (
    <header className="flex shrink-0 items-center gap-2 border-line border-b px-4 pt-3 pb-3 md:gap-3 md:px-8">
      <button type="button" aria-label="Close" onClick={builder.leave} className={ICON_BUTTON}>
        <X />
      </button>
      <div className="min-w-0 grow">
        <div className="flex items-center gap-2">
          <h1 data-hero-to="" className="truncate font-semibold text-reading">
            {course.title || (course.kind === 'evaluation' ? 'New evaluation' : 'New course')}
          </h1>
          <PresenceAvatars people={people} className="max-md:hidden" />
        </div>
        <button
          type="button"
          data-tour="cb-rules"
          onClick={onRules}
          className="hit flex max-w-full items-center gap-1.5 text-compact text-muted hover:text-foreground"
        >
          <span
            aria-hidden="true"
            className={mergeClasses(
              'size-2 shrink-0 rounded-full bg-line-strong',
              isPublished && 'bg-good-fill',
            )}
          />
          <span className="num truncate">
            {[isPublished ? `Published v${saved.version}` : 'Draft', changes, ...rulesText(course)]
              .filter(Boolean)
              .join(' · ')}
          </span>
        </button>
      </div>
      <TourButton compact className="max-lg:hidden" />
      <ReadyCheck course={course} signer={signer} />
      <Tabs
        label="Build or preview"
        className="max-md:hidden"
        tabs={[
          { id: 'build', label: 'Build' },
          { id: 'preview', label: 'Preview' },
        ]}
        value={isPreview ? 'preview' : 'build'}
        onChange={id => setPreview(id === 'preview')}
      />
      <button
        type="button"
        aria-label="Rules"
        title="Rules: pass mark, who checks, tries"
        onClick={onRules}
        className={mergeClasses(ICON_BUTTON, 'max-md:hidden')}
      >
        <SlidersHorizontal />
      </button>
      {course.id && !isPublished && <DeleteButton builder={builder} />}
      {/* what isn't complete can't be published: a phone has to be able to keep it as well */}
      <Button
        variant="outline"
        aria-label="Save"
        className={isDirty ? undefined : 'max-md:hidden'}
        disabled={!isDirty || busy}
        onClick={builder.save}
      >
        <Save className="md:hidden" />
        <span className="max-md:hidden">Save</span>
      </Button>
      <Button data-tour="cb-publish" aria-label="Publish" disabled={busy} onClick={builder.publish}>
        <Rocket />
        <span className="max-md:hidden">Publish</span>
      </Button>
    </header>
  )
}

/**
 * Drawn just for a course that has an id and isn't published, which is what lets the dialog say it
 * was never published.
 */
function DeleteButton({ builder }: { builder: CourseBuilder }) {
  const { ask, dialog } = useConfirmDelete()
  // Opens the dialog and deletes nothing yet; `builder.remove` is handed over as the step to run
  // on confirmation.
  const askFirst = () =>
    ask({
      title: `Delete the draft “${builder.course.title || 'Untitled'}”?`,
      body: 'It was never published. Its lessons and questions go too.',
      kept: 'Onboarding steps that linked it stay in the plan, just without the link.',
      action: 'Delete draft',
      run: builder.remove,
      // Leaving is put off to a later task, so it doesn't run within the same call that reports
      // the deletion.
      onDone() {
        toast.success('Deleted')
        // once what was typed is given up
        setTimeout(builder.leave)
      },
    })
  return (
    <>
      <button
        type="button"
        aria-label="Delete this draft"
        title="Delete this draft"
        onClick={askFirst}
        className={mergeClasses(ICON_BUTTON, 'max-md:hidden')}
      >
        <Trash2 />
      </button>
      {dialog}
    </>
  )
}

/** How somebody passes, in a line. */
function rulesText({ kind, passMark, rules, blocks }: Course) {
  // An evaluation counts as checked by a person even when none of its blocks is scored by one.
  const isChecked = kind === 'evaluation' || blocks.some(isPersonScored)
  // Parts that don't apply stay in the list as false, so the caller has to filter before joining.
  // A pass mark of 0 reads as "no pass mark" and a missing or zero `maxAttempts` as "unlimited
  // tries"; without `reviewers`, the choice under "M" is named.
  return [
    blocks.some(isAutoMarked) && (passMark ? `Pass: ${passMark}%` : 'no pass mark'),
    isChecked && `checked by ${COURSE_REVIEWER_CHOICES[rules.reviewers ?? 'M']}`,
    rules.maxAttempts ? plural(rules.maxAttempts, 'try', 'tries') : 'unlimited tries',
  ]
}
