/*
 * Shows one block of a lesson as a card that can be dragged, and puts the editor inside it while
 * it is open. Which card is open lives in the builder, not here, and edits, copies and removals go
 * to the builder too. The closed card sums the block up with its label, text, a count or length,
 * and a dot when something is wrong. Problems are worked out anew on each render, so the warning
 * follows the typing.
 */
import { GripVertical } from 'lucide-react'
import { blockProblems, blockSummary, blockType, type CourseBlock } from '../../../model/training/blocks'
import { isRequired } from '../../../model/training/lessons'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { useSorted } from '../../ui/sorting'
import { KindIcon } from '../../ui/workplace/palette'
import { BlockEditor } from '../blocks/block-editor'
import { blockLook } from '../blocks/library'
import type { CourseBuilder } from './use-course-builder'

interface BlockCardProps {
  block: CourseBlock
  builder: CourseBuilder
}

/** A block of the lesson; it opens to be edited in its place. */
export function BlockCard({ block, builder }: BlockCardProps) {
  // The builder is shared by the cards, so each call below passes this card's own id or block.
  const { openBlock, setOpenBlock, changeBlock, copyBlock, removeBlock, course } = builder
  const { id, data } = block
  // One id is kept for the open block, so opening a card closes the one open before. An empty id
  // means that none is open.
  const isOpen = openBlock === id
  const { label, icon, tone } = blockLook(block)
  const summary = blockSummary(block)
  const problems = blockProblems(block)
  // The problems have to read on from "This block": two of them, a and b, become "This block a and
  // b". Without problems the text stays empty, which hides both the dot and the editor's warning;
  // the full stop is added just for the editor.
  const warning = problems.length ? `This block ${problems.join(' and ')}` : ''
  // `item` goes on the whole card but `handle` just on the grip, so that clicking the title or
  // typing in the editor doesn't start a drag.
  const { item, handle, isDragging } = useSorted({ id })
  return (
    <section
      {...item}
      className={mergeClasses(
        'rounded-lg border border-line bg-card',
        isOpen && 'border-violet ring-3 ring-violet/15',
        isDragging && 'opacity-30',
      )}
    >
      <div className="flex items-center gap-2 p-3">
        <button
          type="button"
          {...handle}
          aria-label="Drag to reorder"
          className="grid size-7 shrink-0 cursor-grab touch-none place-items-center text-faint"
        >
          <GripVertical className="size-4" />
        </button>
        <KindIcon icon={icon} tone={tone} />
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setOpenBlock(isOpen ? '' : id)}
          className="min-w-0 grow pl-1 text-left"
        >
          <span className="flex flex-wrap items-center gap-2 text-compact text-muted">
            {label}
            {data.mustKnow && <Badge tone="warn">Must know</Badge>}
            {!isRequired(block) && <Badge>Optional</Badge>}
          </span>
          <span className={mergeClasses('block truncate text-sm', summary.empty && 'text-faint')}>
            {summary.text}
          </span>
        </button>
        {!isOpen && (
          <span className="num shrink-0 text-compact text-muted max-sm:hidden">{blockMetaLine(block)}</span>
        )}
        {!isOpen && warning && (
          <span
            role="img"
            aria-label={warning}
            title={warning}
            className="size-2 shrink-0 rounded-full bg-(--st-warn)"
          />
        )}
      </div>
      {isOpen && (
        <div className="border-line border-t p-4 md:p-5">
          <BlockEditor
            block={block}
            set={part => changeBlock(id, part)}
            lessons={course.lessons}
            warning={warning && `${warning}.`}
            actions={
              <>
                <Button variant="ghost" size="sm" onClick={() => copyBlock(block)}>
                  Duplicate
                </Button>
                <Button variant="ghost" size="sm" className="text-bad" onClick={() => removeBlock(block)}>
                  Remove
                </Button>
                <Button size="sm" onClick={() => setOpenBlock('')}>
                  Done
                </Button>
              </>
            }
          />
        </div>
      )}
    </section>
  )
}

/**
 * The short note at the right of a closed card. Missing lists count as empty, so a new quiz
 * without options reads "0 answers" and doesn't fail.
 */
function blockMetaLine({ type, data: { minutes, options = [], rubric = [], items = [] } }: CourseBlock) {
  switch (blockType(type)) {
    case 'reading':
      // Unset or 0 minutes are shown as 2 here, while the field in BlockOptions stays empty.
      return `${minutes || 2} min`
    case 'youtube':
      return 'Video'
    case 'quiz':
    case 'scenario':
      return `${options.length} answers`
    case 'written':
    case 'voice':
      return `${rubric.length} lines scored`
    case 'mock':
      return `${items.length} checks`
    // Reached by the file type, which has nothing to count.
    default:
      return ''
  }
}
