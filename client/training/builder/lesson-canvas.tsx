/*
 * Shows the lesson the builder has selected, either as an editable list of block cards or as a
 * preview. LessonCanvas picks the lesson's blocks once and hands the same array to the head, the
 * test settings and the list, so counts, minutes and cards agree. Changes go through the builder;
 * adding a block only reports the place through onInsert, and CourseBuilder passes that on to its
 * dialog.
 */
import { useDroppable } from '@dnd-kit/core'
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Plus, Trash2 } from 'lucide-react'
import { Fragment } from 'react'
import type { CourseBlock } from '../../../model/training/blocks'
import { blocksOf, courseMinutes } from '../../../model/training/lessons'
import { plural } from '../../../model/words'
import { mergeClasses } from '../../ui/merge-classes'
import { ICON_BUTTON } from '../../ui/toolbar'
import { BlockPreview } from '../blocks/block-preview'
import { BlockCard } from './block-card'
import { LessonTestSettings } from './lesson-test-settings'
import { CANVAS } from './use-builder-drag'
import type { CourseBuilder } from './use-course-builder'

interface LessonCanvasProps {
  builder: CourseBuilder
  /** adds a block before this one, or at the end */
  onInsert(before: string): void
}

/** The lesson that is written, or as learners will see it. */
export function LessonCanvas({ builder, onInsert }: LessonCanvasProps) {
  const { course, lesson, isPreview } = builder
  // The course keeps the blocks of all lessons in one list, so they are picked out by lesson id.
  const blocks = blocksOf(course.blocks, lesson.id)
  // The key on LessonTestSettings makes React mount it afresh for another lesson. Without it, any
  // state it holds would carry over from the lesson before.
  return (
    <>
      <LessonHead builder={builder} blocks={blocks} />
      {isPreview ? (
        <LessonPreview blocks={blocks} />
      ) : (
        <>
          <LessonTestSettings key={lesson.id} builder={builder} blocks={blocks} />
          <BlockList builder={builder} blocks={blocks} onInsert={onInsert} />
        </>
      )}
    </>
  )
}

/**
 * The title can be edited in preview too; just the remove button is hidden there. It is also
 * hidden when one lesson is left, so a course can't be emptied of lessons from here.
 */
function LessonHead({ builder, blocks }: { builder: CourseBuilder; blocks: CourseBlock[] }) {
  const { course, lesson, isPreview, changeLesson, removeLesson } = builder
  const minutes = courseMinutes(blocks)
  // indexOf compares by identity, so the builder's lesson must be the very object in
  // course.lessons. The second of five gives 1 + 1 and reads "lesson 2 of 5"; a copy would give -1
  // + 1 and read "lesson 0".
  const place = course.lessons.indexOf(lesson) + 1
  return (
    <header className="mb-5 flex items-start gap-3">
      <div className="min-w-0 grow">
        <input
          aria-label="Lesson title"
          placeholder="Lesson title"
          maxLength={200}
          value={lesson.t}
          onChange={event => changeLesson(lesson.id, { t: event.target.value })}
          className="w-full rounded-sm bg-transparent font-semibold text-2xl tracking-[-0.02em] outline-none placeholder:text-faint focus-visible:ring-3 focus-visible:ring-violet/20"
        />
        <p className="num mt-1 text-compact text-muted">
          {blocks.length ? plural(blocks.length, 'block') : 'Empty lesson'}
          {minutes > 0 && ` · about ${minutes} min`} · lesson {place} of {course.lessons.length}
        </p>
      </div>
      {!isPreview && course.lessons.length > 1 && (
        <button
          type="button"
          aria-label="Remove lesson"
          title="Remove lesson"
          onClick={() => removeLesson(lesson)}
          className={ICON_BUTTON}
        >
          <Trash2 />
        </button>
      )}
    </header>
  )
}

/**
 * Draws the blocks in lesson order without insert points or block cards, and sets up no drop area
 * or sorting of its own.
 */
const LessonPreview = ({ blocks }: { blocks: CourseBlock[] }) => (
  <div className="vkx-fade-in grid gap-4">
    <p className="text-compact text-muted">
      This is roughly what a learner sees. Answers can't be submitted here.
    </p>
    {blocks.map(block => (
      <section key={block.id} className="rounded-lg border border-line bg-card p-5">
        <BlockPreview block={block} />
      </section>
    ))}
    {!blocks.length && <p className="text-muted text-sm">Nothing in this lesson yet.</p>}
  </div>
)

function BlockList({ builder, blocks, onInsert }: LessonCanvasProps & { blocks: CourseBlock[] }) {
  // Makes the whole list a drop target besides the cards in it. An empty lesson has no cards to
  // drop on, so this and the minimum height are what let a first block land there.
  const { setNodeRef, isOver } = useDroppable({ id: CANVAS })
  // SortableContext needs its ids in the order the cards are drawn, which holds because both come
  // from blocks. Each insert point stands above its card and reports that card's id, while the
  // button at the end reports ''. With blocks a and b the places are therefore a, b and ''.
  return (
    <div
      ref={setNodeRef}
      data-tour="cb-canvas"
      className={mergeClasses(
        'min-h-60 rounded-xl',
        isOver && 'outline-2 outline-violet outline-dashed outline-offset-4',
      )}
    >
      <SortableContext items={blocks.map(({ id }) => id)} strategy={verticalListSortingStrategy}>
        {blocks.map(block => (
          <Fragment key={block.id}>
            <InsertPoint onPress={() => onInsert(block.id)} />
            <BlockCard block={block} builder={builder} />
          </Fragment>
        ))}
      </SortableContext>
      {blocks.length > 0 ? (
        <button
          type="button"
          onClick={() => onInsert('')}
          className="mt-3 flex h-12 w-full items-center justify-center gap-2 rounded-lg border border-line-strong border-dashed text-muted text-sm transition-colors hover:bg-hover"
        >
          <Plus aria-hidden="true" className="size-4" />
          Add a block
        </button>
      ) : (
        <button
          type="button"
          onClick={() => onInsert('')}
          className="grid w-full justify-items-center gap-1 rounded-xl border border-line-strong border-dashed px-6 py-16 text-center transition-colors hover:bg-hover"
        >
          <span className="font-semibold text-reading">Start this lesson</span>
          <span className="max-w-[44ch] text-muted text-sm">
            Drag a block here from the library, or click to pick one. Teach first, then check they've
            understood.
          </span>
        </button>
      )}
    </div>
  )
}

/**
 * A thin line between cards that keeps its height while transparent, so the cards don't move when
 * it appears. Keyboard focus reveals it as well as the pointer, or it would be focused unseen.
 */
const InsertPoint = ({ onPress }: { onPress(): void }) => (
  <button
    type="button"
    aria-label="Add a block here"
    onClick={onPress}
    className="group flex h-3 w-full items-center gap-2 text-violet opacity-0 transition-opacity hover:opacity-100 focus-visible:opacity-100"
  >
    <span className="h-px grow bg-violet" />
    <Plus aria-hidden="true" className="size-3.5" />
    <span className="h-px grow bg-violet" />
  </button>
)
