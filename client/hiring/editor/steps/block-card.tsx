import { Ellipsis } from 'lucide-react'
import { stepBlockProblems } from '../../../../model/hiring/block-problems'
import { STEP_BLOCK_KINDS, type StepBlock, type TestStep } from '../../../../model/hiring/steps'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { mergeClasses } from '../../../ui/merge-classes'
import { useSorted } from '../../../ui/sorting'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { KindIcon } from '../../../ui/workplace/palette'
import { BLOCK_ICONS, BLOCK_TONES } from '../../kit/looks'
import { stepBlockSummary } from './block-summary'
import type { StepsEditor } from './use-steps-editor'

interface BlockCardProps {
  block: StepBlock
  step: TestStep
  /** from 1 */
  place: number
  tour?: string | undefined
  editor: StepsEditor
  tries: number
}

export function BlockCard({ block, step, place, tour, editor, tries }: BlockCardProps) {
  const { id, type, q } = block
  const { label } = STEP_BLOCK_KINDS[type]
  const problems = stepBlockProblems(block)
  const isOpen = editor.openBlock?.id === id
  const { item, handle, isDragging } = useSorted({ id })
  return (
    <li
      {...item}
      aria-current={isOpen || undefined}
      data-tour={tour}
      className={mergeClasses(
        'relative rounded-md border border-line bg-card p-2.5',
        !q && 'border-line-strong border-dashed',
        isOpen && 'border-violet ring-3 ring-violet/20',
        isDragging && 'opacity-30',
      )}
    >
      <div className="flex items-center gap-2">
        <button
          type="button"
          {...handle}
          aria-label="Drag to move"
          className="hit relative z-10 cursor-grab touch-none"
        >
          <KindIcon icon={BLOCK_ICONS[type]} tone={BLOCK_TONES[type]} />
        </button>
        <span className="min-w-0 grow truncate text-compact text-muted">{label}</span>
        {problems.length > 0 && (
          <span
            role="img"
            aria-label={`This block ${problems.join(' and ')}`}
            title={`This block ${problems.join(' and ')}`}
            className="size-2 rounded-full bg-(--st-warn)"
          />
        )}
        <BlockMenu block={block} step={step} editor={editor} />
      </div>
      <button
        type="button"
        aria-label={`${label} ${place}: ${q || 'untitled'}`}
        onClick={() => editor.open(id, step)}
        className="mt-1.5 w-full text-left after:absolute after:inset-0 after:rounded-md"
      >
        <span className={mergeClasses('line-clamp-3 text-sm', !q && 'text-muted')}>
          {q || 'Write the question'}
        </span>
        <span className="mt-1 block text-muted text-xs">{stepBlockSummary(block, tries).join(' · ')}</span>
      </button>
    </li>
  )
}

function BlockMenu({ block, step, editor }: Pick<BlockCardProps, 'block' | 'step' | 'editor'>) {
  const { steps, open, copyBlock, deleteBlock, moveTo } = editor
  return (
    <DropdownMenu>
      <DropdownMenuTrigger
        aria-label={`Block options: ${block.q || 'untitled'}`}
        className={mergeClasses(ICON_BUTTON, 'relative z-10 -my-1 -mr-1')}
      >
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => open(block.id, step)}>Edit</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => copyBlock(block)}>Duplicate</DropdownMenuItem>
        {steps.length > 1 && (
          <DropdownMenuSub>
            <DropdownMenuSubTrigger>Move to</DropdownMenuSubTrigger>
            <DropdownMenuSubContent>
              {steps.map(to => (
                <DropdownMenuItem key={to.id} disabled={to.id === step.id} onSelect={() => moveTo(block, to)}>
                  {to.t || 'Untitled step'}
                </DropdownMenuItem>
              ))}
            </DropdownMenuSubContent>
          </DropdownMenuSub>
        )}
        <DropdownMenuSeparator />
        <DropdownMenuItem className="text-bad" onSelect={() => deleteBlock(block)}>
          Delete
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
