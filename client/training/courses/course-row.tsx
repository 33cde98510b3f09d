/*
 * Draws one course as a list row: its title, a line of facts and the actions the viewer may take.
 * Two flags steer both the row and its menu: whether the course is published and whether the
 * viewer may design it. On narrow screens the Assign and Edit buttons are hidden and the menu
 * offers the same actions instead. Assigning, copying, archiving and deleting are handed up
 * through callbacks, while previewing and editing navigate from here.
 */
import { ClipboardCheck, GraduationCap, MoreHorizontal } from 'lucide-react'
import type { CourseSummary } from '../../../model/training/methods'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { MetaLine } from '../../ui/layout'
import { ICON_BUTTON } from '../../ui/toolbar'
import { audienceText } from '../choices'

/**
 * The row passes these props on whole to its menu, so a callback added here reaches both.
 */
interface CourseRowProps {
  course: CourseSummary
  /**
   * Puts the tour markers on the first row of a list, so the rows after it don't carry them too.
   */
  isFirst: boolean
  /**
   * Speaks for the whole list, while `canDesign` belongs to one course; copying needs both.
   */
  canCreate: boolean
  onAssign(): void
  onHolders(): void
  copy(course: CourseSummary): void
  /**
   * `true` archives and `false` restores; the menu here passes `true`.
   */
  archive(course: CourseSummary, archived: boolean): void
  remove(course: CourseSummary): void
}

export function CourseRow(props: CourseRowProps) {
  const { course, isFirst, onAssign } = props
  const { go } = useApp()
  // `stats` can be absent, which leaves that fact out of the line. With 5 passed, 8 assigned and 2
  // pending it reads “5 of 8 passed, 2 to score”; with nothing pending the tail goes.
  const { id, title, kind, status, passMark, rules, stats, canDesign } = course
  const Icon = kind === 'course' ? GraduationCap : ClipboardCheck
  const isPublished = status === 'Published'
  // Shared by the title, the menu and, for viewers who can't design the course, the second button.
  const preview = () => go('training.course', { id })
  return (
    <div
      {...peekLink('training.course', { id })}
      className="flex items-center gap-3 border-line border-t px-4 py-3.5 first:border-t-0"
    >
      <Icon aria-hidden="true" className="size-5 shrink-0 text-muted max-sm:hidden" />
      <div className="min-w-0 grow">
        <p className="flex flex-wrap items-center gap-2">
          <button
            type="button"
            title="Preview"
            onClick={preview}
            className="hit text-left font-semibold text-reading hover:underline"
          >
            {title || 'Untitled'}
          </button>
          {!isPublished && <Badge>Draft</Badge>}
        </p>
        <MetaLine
          items={[
            audienceText(course),
            passMark ? `pass mark ${passMark}%` : 'no pass mark',
            rules.maxAttempts && plural(rules.maxAttempts, 'try', 'tries'),
            stats &&
              `${stats.passed} of ${stats.assigned} passed${stats.pending ? `, ${stats.pending} to score` : ''}`,
          ]}
        />
      </div>
      <div data-tour={isFirst ? 'course-actions' : undefined} className="flex shrink-0 items-center gap-2">
        {isPublished && (
          <Button
            variant="outline"
            size="sm"
            data-tour={isFirst ? 'course-assign' : undefined}
            className="max-sm:hidden"
            onClick={onAssign}
          >
            Assign
          </Button>
        )}
        <Button
          variant="ghost"
          size="sm"
          className="max-sm:hidden"
          onClick={canDesign ? () => go('training.builder', { id }) : preview}
        >
          {canDesign ? 'Edit' : 'Preview'}
        </Button>
        {(canDesign || isPublished) && <CourseMenu {...props} onPreview={preview} />}
      </div>
    </div>
  )
}

/**
 * Rendered when the viewer can design the course or it is published. Preview has no condition, so
 * the menu is never empty.
 */
function CourseMenu({
  course,
  canCreate,
  onPreview,
  onAssign,
  onHolders,
  copy,
  archive,
  remove,
}: CourseRowProps & { onPreview(): void }) {
  const { go } = useApp()
  const { id, title, kind, status, stats, canDesign } = course
  const isPublished = status === 'Published'
  // Decides between archiving and deleting: a designer can archive a published course with 3
  // holders, and is offered deletion when nobody holds it. Missing `stats` counts as not held. A
  // held draft gets neither.
  const isHeld = Boolean(stats?.assigned)
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`More for ${title || 'Untitled'}`} className={ICON_BUTTON}>
        <MoreHorizontal />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {canDesign && (
          <DropdownMenuItem className="sm:hidden" onSelect={() => go('training.builder', { id })}>
            Edit
          </DropdownMenuItem>
        )}
        {isPublished && (
          <DropdownMenuItem className="sm:hidden" onSelect={onAssign}>
            Assign
          </DropdownMenuItem>
        )}
        <DropdownMenuItem onSelect={onPreview}>Preview as a learner</DropdownMenuItem>
        {isPublished && <DropdownMenuItem onSelect={onHolders}>Who has it</DropdownMenuItem>}
        {canCreate && canDesign && (
          <DropdownMenuItem onSelect={() => copy(course)}>Copy as a new {kind}</DropdownMenuItem>
        )}
        {canDesign && isPublished && isHeld && (
          <DropdownMenuItem onSelect={() => archive(course, true)}>Archive (keeps results)</DropdownMenuItem>
        )}
        {canDesign && !isHeld && (
          <>
            <DropdownMenuSeparator />
            <DropdownMenuItem className="text-bad" onSelect={() => remove(course)}>
              {isPublished ? `Delete ${kind}` : 'Delete draft'}
            </DropdownMenuItem>
          </>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
