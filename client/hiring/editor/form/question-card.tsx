/*
 * Draws a question as a card in the sortable list and as the piece that follows the pointer during
 * a drag. Facts is shared by both, so a lifted question reads the same as its card. The card
 * changes nothing itself: opening, copying and removing go to its callers through the handlers,
 * and the order is left to the drag context around it.
 */
import { Ban, Ellipsis, Flag } from 'lucide-react'
import type { ReactNode } from 'react'
import { type JobQuestion, QUESTION_KINDS, type QuestionKind } from '../../../../model/hiring/job'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { mergeClasses } from '../../../ui/merge-classes'
import { useSorted } from '../../../ui/sorting'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { KindIcon } from '../../../ui/workplace/palette'
import { QUESTION_ICONS } from '../../kit/looks'
import { ruleSentence, rulesOf } from './question-rules'

interface QuestionCardProps {
  question: JobQuestion
  number: number
  isOpen: boolean
  onOpen(): void
  onCopy(): void
  onRemove(): void
}

export function QuestionCard({ question, number, isOpen, onOpen, onCopy, onRemove }: QuestionCardProps) {
  const { id, kind, label } = question
  // The id has to be the one that the surrounding SortableContext knows from its items. The item
  // props go on the whole row, the handle props on the icon button, so a drag starts from the icon
  // while the row is what moves.
  const { item, handle, isDragging } = useSorted({ id })
  // The label button stretches over the whole card through its after layer, so a click on any bare
  // part opens the question. The drag handle and the menu trigger are raised with z-10; without it
  // that layer would cover them and take their clicks. Number 4 is the first card after the three
  // sign-in answers, which gives the tour a single card to point at.
  return (
    <li
      {...item}
      data-tour={number === 4 ? 'hf-field' : undefined}
      className={mergeClasses(
        'relative flex items-center gap-3 rounded-lg border border-line bg-card p-3 transition-colors',
        !label && 'border-line-strong border-dashed',
        isOpen && 'border-violet ring-3 ring-violet/20',
        isDragging && 'opacity-30',
      )}
    >
      <button
        type="button"
        {...handle}
        aria-label={`Drag to reorder ${label || 'this question'}`}
        className="hit relative z-10 cursor-grab touch-none"
      >
        <KindIcon icon={QUESTION_ICONS[kind]} tone="neutral" />
      </button>
      <button
        type="button"
        aria-label={`Question ${number}: ${label || 'untitled'}`}
        onClick={onOpen}
        className="min-w-0 grow text-left after:absolute after:inset-0 after:rounded-lg"
      >
        <Facts question={question} />
      </button>
      <span className="shrink-0 text-compact text-muted max-sm:hidden">
        {question.required ? 'Required' : 'Optional'}
      </span>
      <DropdownMenu>
        <DropdownMenuTrigger
          aria-label={`Question options: ${label || 'untitled'}`}
          className={mergeClasses(ICON_BUTTON, 'relative z-10')}
        >
          <Ellipsis />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={onOpen}>Edit</DropdownMenuItem>
          <DropdownMenuItem onSelect={onCopy}>Duplicate</DropdownMenuItem>
          <DropdownMenuSeparator />
          <DropdownMenuItem className="text-bad" onSelect={onRemove}>
            Delete
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
    </li>
  )
}

function Facts({ question }: { question: JobQuestion }) {
  const { kind, label, options } = question
  // Rules whose condition is still blank are passed over. The first that remains gets the badge
  // and the others are just counted: with conditions "no", "" and "empty" the card shows the
  // sentence for "no" and a count of 1 more.
  const [rule, ...more] = rulesOf(question).filter(({ when }) => when)
  // Blank lines are not choices yet, so ["Day", " ", ""] counts as 1. Without an options list this
  // is undefined, which the text below shows as 0.
  const choices = options?.filter(option => option.trim()).length
  return (
    <>
      <span className={mergeClasses('block truncate font-medium text-sm', !label && 'text-muted')}>
        {label || 'Name this question'}
      </span>
      <span className="mt-0.5 flex flex-wrap items-center gap-1.5 text-compact text-muted">
        {QUESTION_KINDS[kind].label}
        {(kind === 'select' || kind === 'multi') && ` · ${plural(choices ?? 0, 'choice')}`}
        {rule && (
          <Badge tone={rule.flag ? 'warn' : 'bad'} className="h-5 max-w-60">
            {rule.flag ? <Flag aria-hidden="true" /> : <Ban aria-hidden="true" />}
            <span className="truncate">{ruleSentence(rule, kind)}</span>
          </Badge>
        )}
        {more.length > 0 && `+${plural(more.length, 'rule')}`}
      </span>
    </>
  )
}

/** What follows the pointer: a question, or a kind that is still to become one. */
export function LiftedQuestion({ lifted }: { lifted: JobQuestion | { kind: QuestionKind } }) {
  const { kind } = lifted
  const icon = <KindIcon icon={QUESTION_ICONS[kind]} tone="neutral" />
  // A question has an id and a bare kind from the palette has none, which is how the two are told
  // apart. The kind gets a narrower piece with just its label, as it has no facts to show.
  return 'id' in lifted ? (
    <Lifted className="w-[min(640px,90vw)] rotate-1">
      {icon}
      <span className="min-w-0">
        <Facts question={lifted} />
      </span>
    </Lifted>
  ) : (
    <Lifted className="w-52 rotate-2">
      {icon}
      <span className="font-medium text-sm">{QUESTION_KINDS[kind].label}</span>
    </Lifted>
  )
}

/**
 * The shared frame of both lifted pieces; the width and the tilt come from the caller.
 */
export const Lifted = ({ className, children }: { className: string; children: ReactNode }) => (
  <div
    className={mergeClasses(
      'flex items-center gap-3 rounded-lg border border-line bg-card p-3 shadow-float',
      className,
    )}
  >
    {children}
  </div>
)
