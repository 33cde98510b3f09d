/*
 * Draws one step as a column that can be dragged by its number and can take blocks. A test step
 * shows its timer, pass mark and sortable blocks; a live call shows its length and a single card
 * instead. The column keeps no steps itself: buttons and menu items call the shared editor, which
 * changes the job and decides what opens. Pressing anywhere in a column also makes it the target
 * for tiles tapped in the palette.
 */
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable'
import { Ellipsis, Phone, Plus } from 'lucide-react'
import { isCallStep, type JobStep, stepMinutes, type TestStep } from '../../../../model/hiring/steps'
import { plural } from '../../../../model/words'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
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
import { useIsDesktop } from '../../../ui/use-media'
import { columnId } from '../../../ui/workplace/board-drag'
import { BlockCard } from './block-card'
import { CallStepCard } from './call-step-card'
import type { StepsEditor } from './use-steps-editor'

interface StepColumnProps {
  step: JobStep
  /**
   * Zero-based place among the steps. Labels show at + 1, and the tour markers are set where it is
   * 0, so they appear in the first column alone.
   */
  at: number
  editor: StepsEditor
  /** for recordings without tries of their own */
  tries: number
  /** something is on its way that could be dropped here */
  isDragging: boolean
}

/**
 * The section itself is the sortable item, but the drag handle is just the number button, which
 * leaves the title, menu and blocks free for their own clicks and drags.
 */
export function StepColumn({ step, at, editor, tries, isDragging }: StepColumnProps) {
  // The column id differs from the plain step id, which is how the drag code tells a carried step
  // from a carried block.
  const { item, handle, isOver, ...own } = useSorted({
    id: columnId(step.id),
  })
  // Decides the colours, what the title opens and which body is drawn. A call column gets no ring
  // while a block is over it, because calls take no blocks.
  const isCall = isCallStep(step)
  return (
    <section
      {...item}
      aria-label={`Step ${at + 1}: ${step.t}`}
      onPointerDown={() => editor.setTarget(step.id)}
      className={mergeClasses(
        'w-72 shrink-0 snap-start rounded-lg bg-surface p-3 max-sm:w-[82vw]',
        isOver && isDragging && !isCall && 'ring-2 ring-violet/40',
        own.isDragging && 'opacity-40',
      )}
    >
      <header data-tour={at ? undefined : 'hj-step-head'} className="flex items-start gap-2">
        <button
          type="button"
          {...handle}
          aria-label={`${at + 1}: drag to move ${step.t || 'this step'}`}
          className={mergeClasses(
            'num hit grid size-7 shrink-0 cursor-grab touch-none place-items-center rounded-md font-semibold text-compact',
            isCall ? 'bg-good-soft text-good' : 'bg-violet-soft text-violet-ink',
          )}
        >
          {at + 1}
        </button>
        <button
          type="button"
          onClick={() => (isCall ? editor.open(step.id) : editor.setSettings(step.id))}
          className="line-clamp-2 min-w-0 grow pt-1 text-left font-semibold text-sm hover:underline"
        >
          {step.t || 'Untitled step'}
        </button>
        {isCall ? (
          <Phone role="img" aria-label="Live call" className="mt-1.5 size-4 shrink-0 text-muted" />
        ) : (
          <span className="num pt-1 text-compact text-muted">{plural(step.blocks.length, 'block')}</span>
        )}
        <StepMenu step={step} at={at} editor={editor} />
      </header>
      {isCall ? (
        <>
          <p className="my-3">
            <Badge>{step.minutes ?? 30} min, scheduled</Badge>
          </p>
          <CallStepCard
            step={step}
            roleId={editor.roleId}
            isOpen={editor.openCall === step}
            onOpen={() => editor.open(step.id)}
          />
        </>
      ) : (
        <TestBody step={step} at={at} editor={editor} tries={tries} isDragging={isDragging} />
      )}
    </section>
  )
}

/**
 * The body of a test step. Both badges open the settings dialog, so the timer and pass mark can be
 * changed from where they are read.
 */
function TestBody({ step, at, editor, tries, isDragging }: StepColumnProps & { step: TestStep }) {
  // A missing or zero `minutes` means untimed, and the badge then gives an estimate from
  // stepMinutes; a missing or zero `passMark` reads as no pass mark.
  const { minutes, passMark, randomise, blocks } = step
  const isDesktop = useIsDesktop()
  const openSettings = () => editor.setSettings(step.id)
  // On a desktop this adds a quiz straight away, with the step passed along so that it doesn't
  // depend on the current target. On smaller screens the kind is chosen first, so the step has to
  // become the target before the choice is opened.
  const add = () => {
    if (isDesktop) return editor.addBlock('quiz', step)
    editor.setTarget(step.id)
    editor.setChoosingBlock(true)
  }
  // One button for two places: inside the empty box, where it gives way to "Drop it here" during a
  // drag, and below the blocks once there are some.
  const addFirst = (
    <Button variant="outline" size="sm" className="border-dashed" onClick={add}>
      <Plus />
      {blocks.length ? 'Add a block' : 'Add the first block'}
    </Button>
  )
  return (
    <>
      <div className="my-3 flex flex-wrap gap-1.5">
        <button type="button" data-tour={at ? undefined : 'hj-timer'} className="hit" onClick={openSettings}>
          <Badge tone={minutes ? 'warn' : 'neutral'} className="bg-card">
            {minutes ? `${minutes} min, timed` : `No time limit, about ${stepMinutes(step)} min`}
          </Badge>
        </button>
        <button type="button" className="hit" onClick={openSettings}>
          <Badge tone={passMark ? 'good' : 'neutral'} className="bg-card">
            {passMark ? `Pass ${passMark}%` : 'No pass mark'}
          </Badge>
        </button>
        {randomise && <Badge className="bg-card">Shuffled</Badge>}
      </div>
      {blocks.length === 0 && (
        <div className="grid justify-items-center gap-3 rounded-md border border-line-strong border-dashed px-3 py-6 text-center text-muted text-sm">
          {isDragging ? 'Drop it here' : 'No blocks yet.'}
          {!isDragging && addFirst}
        </div>
      )}
      <SortableContext items={blocks} strategy={verticalListSortingStrategy}>
        <ol className="grid gap-2">
          {blocks.map((block, place) => (
            <BlockCard
              key={block.id}
              block={block}
              step={step}
              place={place + 1}
              tour={!at && !place ? 'hj-block' : undefined}
              editor={editor}
              tries={tries}
            />
          ))}
        </ol>
      </SortableContext>
      {blocks.length > 0 && <div className="mt-2 grid">{addFirst}</div>}
    </>
  )
}

/**
 * Offers the column's actions without dragging, including moving the step one place at a time.
 */
function StepMenu({ step, at, editor }: Pick<StepColumnProps, 'step' | 'at' | 'editor'>) {
  const { steps, setSteps, setSettings, addTest, addCall, deleteStep, open } = editor
  const isCall = isCallStep(step)
  // Takes the step out, then puts it back at the new index of the shortened list. With [A, B, C]
  // and at = 1, move(1) goes through [A, C] to [A, C, B]. At the first step, move(-1) would insert
  // at index -1, which counts from the end, so "Move earlier" has to stay disabled there.
  const move = (by: number) => setSteps(steps.toSpliced(at, 1).toSpliced(at + by, 0, step))
  return (
    <DropdownMenu>
      <DropdownMenuTrigger aria-label={`Step options: ${step.t}`} className={`${ICON_BUTTON} -my-1 -mr-1`}>
        <Ellipsis />
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        <DropdownMenuItem onSelect={() => (isCall ? open(step.id) : setSettings(step.id))}>
          {isCall ? 'Call settings' : 'Name, timer and pass mark'}
        </DropdownMenuItem>
        <DropdownMenuItem disabled={at === 0} onSelect={() => move(-1)}>
          Move earlier
        </DropdownMenuItem>
        <DropdownMenuItem disabled={at === steps.length - 1} onSelect={() => move(1)}>
          Move later
        </DropdownMenuItem>
        <DropdownMenuItem onSelect={() => addTest(step)}>Add a test step after</DropdownMenuItem>
        <DropdownMenuItem onSelect={() => addCall(step)}>Add a live call after</DropdownMenuItem>
        <DropdownMenuSeparator />
        <DropdownMenuItem className="text-bad" onSelect={() => deleteStep(step)}>
          Delete step
        </DropdownMenuItem>
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
