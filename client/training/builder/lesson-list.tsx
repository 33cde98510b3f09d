/*
 * Lists the lessons of the course so that they can be opened, added to, reordered and renamed, as
 * a column on wide screens and a strip on narrow ones. Both read the selected lesson from the
 * builder and send every change back to it. The only state held here is whether a row is being
 * renamed and the text typed meanwhile, which reaches the course when the renaming ends.
 */
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Check, GripVertical, Plus } from 'lucide-react'
import { useState } from 'react'
import { blockProblems } from '../../../model/training/blocks'
import type { CourseLesson } from '../../../model/training/course'
import { blocksOf } from '../../../model/training/lessons'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { InfoTip } from '../../ui/info-tip'
import { Input } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { useSorted } from '../../ui/sorting'
import { lessonDragId } from './use-builder-drag'
import type { CourseBuilder } from './use-course-builder'

export function LessonList({ builder }: { builder: CourseBuilder }) {
  // Lessons and blocks are dragged within the same DndContext, and blocks go by their bare ids, so
  // lessons are registered under lessonDragId. The ids given to SortableContext and to useSorted
  // in each row must be made the same way, or the rows wouldn't be found in the list.
  const { lessons } = builder.course
  return (
    <section>
      <h2 className="mb-2 flex items-center gap-1 font-semibold text-sm">
        Lessons
        <InfoTip label="About lessons">
          Drag lessons to reorder. Drop a block on a lesson to move it there. Double-click a lesson to rename
          it.
        </InfoTip>
        <span className="num ml-auto font-normal text-muted">{lessons.length}</span>
      </h2>
      <ol data-tour="cb-lessons" className="grid gap-1">
        <SortableContext
          items={lessons.map(({ id }) => lessonDragId(id))}
          strategy={verticalListSortingStrategy}
        >
          {lessons.map((lesson, at) => (
            <LessonListItem key={lesson.id} lesson={lesson} at={at} builder={builder} />
          ))}
        </SortableContext>
      </ol>
      <Button variant="ghost" size="sm" className="mt-2" onClick={builder.addLesson}>
        <Plus />
        Add a lesson
      </Button>
    </section>
  )
}

interface LessonListItemProps {
  lesson: CourseLesson
  /**
   * Counted from 0, so the row shows at + 1, until a check mark takes the number's place.
   */
  at: number
  builder: CourseBuilder
}

function LessonListItem({ lesson, at, builder }: LessonListItemProps) {
  const { id, t, test } = lesson
  const blocks = blocksOf(builder.course.blocks, id)
  // every is true for an empty array, so without the length test an empty lesson would get the
  // check mark. One block with a problem is enough to bring the number back.
  const isSound = blocks.length > 0 && blocks.every(block => !blockProblems(block).length)
  // The builder still has a selected lesson while the certificate is open. Without the second
  // test, that lesson and the certificate would both be marked as current.
  const isShown = builder.lesson.id === id && !builder.showsCertificate
  const [isRenaming, setRenaming] = useState(false)
  // item goes on the whole row, but handle only on the grip, which leaves the title free for
  // clicks and double-clicks. The clicks of a double-click count too, so the lesson being renamed
  // is also opened.
  const { item, handle, isDragging, isOver } = useSorted({ id: lessonDragId(id) })
  return (
    <li
      {...item}
      className={mergeClasses(
        'flex items-center gap-1 rounded-md pr-2 transition-colors hover:bg-hover',
        isShown && 'bg-violet-soft hover:bg-violet-soft',
        isOver && 'ring-2 ring-violet',
        isDragging && 'opacity-40',
      )}
    >
      <button
        type="button"
        {...handle}
        aria-label="Drag to reorder"
        className="grid h-11 w-6 shrink-0 cursor-grab touch-none place-items-center text-faint"
      >
        <GripVertical className="size-4" />
      </button>
      <span
        aria-hidden="true"
        className="num grid size-5 shrink-0 place-items-center text-compact text-muted"
      >
        {isSound ? <Check className="size-4 text-good" /> : at + 1}
      </span>
      {isRenaming ? (
        <RenameField
          title={t}
          onDone={title => {
            // An empty title means the old one stays. That covers Escape as well as a field left
            // blank or with only spaces, so a lesson can't lose its name here.
            if (title) builder.changeLesson(id, { t: title })
            setRenaming(false)
          }}
        />
      ) : (
        <button
          type="button"
          aria-current={isShown || undefined}
          title="Double-click to rename"
          onClick={() => builder.selectLesson(id)}
          onDoubleClick={() => setRenaming(true)}
          className="min-w-0 grow py-2 pl-1 text-left text-sm"
        >
          <span className={mergeClasses('block truncate', isShown && 'font-semibold')}>
            {t || 'Untitled lesson'}
          </span>
          <span className="num block text-muted text-xs">
            {blocks.length ? plural(blocks.length, 'block') : 'Empty'}
          </span>
        </button>
      )}
      {test && <Badge>Test {test.passMark}%</Badge>}
    </li>
  )
}

/**
 * Edits a draft of the title and reports it once through onDone, trimmed. The parent then takes
 * the field away, so each renaming starts afresh from the current title.
 */
function RenameField({ title, onDone }: { title: string; onDone(title: string): void }) {
  const [text, setText] = useState(title)
  return (
    <Input
      autoFocus
      aria-label="Lesson title"
      maxLength={200}
      value={text}
      onChange={event => setText(event.target.value)}
      onBlur={() => onDone(text.trim())}
      onKeyDown={event => {
        // Enter does the same as leaving the field: both hand over the trimmed text.
        if (event.key === 'Enter') onDone(text.trim())
        // '' is the sign for giving up, as the row ignores an empty title.
        if (event.key === 'Escape') onDone('')
      }}
      className="h-9"
    />
  )
}

/** The same where there is no room for a list beside the lesson. */
export function LessonStrip({ builder }: { builder: CourseBuilder }) {
  // Follows the list's rule for what is current: a lesson is marked only while the certificate
  // isn't open. The certificate gets a button of its own at the end, because its tile is hidden
  // along with the side column at this width. Lessons can be opened and added here, but not
  // dragged or renamed; the title field above the canvas serves for renaming.
  const { course, lesson, selectLesson, addLesson, showsCertificate, openCertificate } = builder
  return (
    <nav aria-label="Lessons" data-tour="cb-lessons" className="quiet-scroll flex gap-2 overflow-x-auto pb-1">
      {course.lessons.map(({ id, t }, at) => (
        <Button
          key={id}
          variant={id === lesson.id && !showsCertificate ? 'default' : 'outline'}
          aria-current={(id === lesson.id && !showsCertificate) || undefined}
          className="max-w-56 shrink-0 rounded-full"
          onClick={() => selectLesson(id)}
        >
          <span className="truncate">
            {at + 1}. {t || 'Untitled'}
          </span>
        </Button>
      ))}
      <Button
        variant="outline"
        size="icon"
        aria-label="Add a lesson"
        className="rounded-full"
        onClick={addLesson}
      >
        <Plus />
      </Button>
      <Button
        variant={showsCertificate ? 'default' : 'outline'}
        className="rounded-full"
        onClick={openCertificate}
      >
        Certificate
      </Button>
    </nav>
  )
}
