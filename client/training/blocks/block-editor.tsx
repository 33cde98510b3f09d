/*
 * Draws the form for one course block: the fields its type needs, then a footer where the rarer
 * options fold open. The block comes in as a prop and edits go out through `set` as partial data,
 * so the parent owns the content and the one state held here is whether the options are open.
 * MainFields picks the fields by type and hands answers, rubric lines and checks to their own
 * editors, whose changes end in the same `set`. BlockOptions shares the SetBlock type, so both
 * halves of the form write to the block in the same way.
 */
import { ChevronDown, EyeOff } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type BlockData, blockType, type CourseBlock, HIGHEST_SCORE } from '../../../model/training/blocks'
import type { CourseLesson } from '../../../model/training/course'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput, FormTextArea } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { AnswersEditor } from './answers-editor'
import { BlockOptions } from './block-options'
import { blockOptionsSummary } from './block-options-summary'
import { LineListEditor } from './line-list-editor'
import { RubricEditor } from './rubric-editor'

/** What changes of a block; nothing takes a field away. */
export type SetBlock = (change: { [Name in keyof BlockData]?: BlockData[Name] | undefined }) => void

interface BlockEditorProps {
  block: CourseBlock
  set: SetBlock
  /**
   * Passed straight to BlockOptions, where a question can name one of them to be read again.
   */
  lessons: CourseLesson[]
  /**
   * Whole text to show above the footer; missing or empty, no paragraph is drawn.
   */
  warning?: string
  /** at the end of its last line */
  actions: ReactNode
}

export function BlockEditor({ block, set, lessons, warning, actions }: BlockEditorProps) {
  // Starts folded on every mount. BlockCard mounts the editor just while the card is open, so
  // closing a card folds the options again; while they are folded, blockOptionsSummary tells in
  // the footer what they are set to.
  const [isOpen, setOpen] = useState(false)
  return (
    <div className="grid gap-5">
      <MainFields block={block} set={set} />
      {isOpen && <BlockOptions block={block} set={set} lessons={lessons} />}
      {warning && (
        <p role="status" className="text-sm text-warn">
          {warning}
        </p>
      )}
      <footer className="flex flex-wrap items-center gap-2 border-line border-t pt-3">
        <Button variant="ghost" size="sm" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          <ChevronDown className={mergeClasses('transition-transform', isOpen && 'rotate-180')} />
          More options
        </Button>
        {!isOpen && (
          <span className="min-w-0 truncate text-compact text-muted max-sm:hidden">
            {blockOptionsSummary(block)}
          </span>
        )}
        <span className="ml-auto flex items-center gap-1">{actions}</span>
      </footer>
    </div>
  )
}

interface FieldsProps {
  block: CourseBlock
  set: SetBlock
}

/**
 * Each field writes just its own key through `set`, so an edit here leaves the options and the
 * other fields out of the change.
 */
function MainFields({ block, set }: FieldsProps) {
  const { data } = block
  // Builds a one-line input bound to the data field it is named after: the same `name` picks the
  // value shown and the key written. The union of names limits it to fields that hold text, and
  // `?? ''` keeps the input controlled while the field isn't set yet.
  const text = (name: 'url' | 'name' | 'q' | 'scenario', label: string, placeholder = '', hint?: string) => (
    <Field label={label} hint={hint} optional={name === 'scenario'}>
      <FormInput
        value={data[name] ?? ''}
        placeholder={placeholder}
        onChange={value => set({ [name]: value })}
      />
    </Field>
  )
  // There is no default case: a new block type shows no fields until it gets a case here.
  switch (blockType(block.type)) {
    case 'reading':
      return (
        <>
          <Field label="Text">
            <FormTextArea
              rows={5}
              value={data.t ?? ''}
              placeholder="Write it the way you'd explain it to a new joiner."
              onChange={t => set({ t })}
            />
          </Field>
          <KeyPoints block={block} set={set} label="Key points" />
        </>
      )
    case 'youtube':
      return (
        <>
          {text(
            'url',
            'YouTube link',
            'https://youtu.be/…',
            'Upload as Unlisted. Drive videos stall on mobile data.',
          )}
          <KeyPoints block={block} set={set} label="Key points under the video" />
        </>
      )
    // The line under the link is the block's `t`, and it is edited in BlockOptions, not here.
    case 'file':
      return (
        <>
          {text('name', 'Name people see', 'e.g. Price list')}
          {text('url', 'Link', 'https://…')}
        </>
      )
    case 'quiz':
      return <AnswersEditor block={block} set={set} />
    // A quiz with a situation told first: the answers go through the same editor, with `why`
    // switched on.
    case 'scenario':
      return (
        <>
          <Field label="The situation" optional hint="Shown above the question.">
            <FormTextArea
              rows={2}
              value={data.scenario ?? ''}
              placeholder="e.g. A shop owner calls after a busy Eid weekend. Half her messages went unanswered."
              onChange={scenario => set({ scenario })}
            />
          </Field>
          <AnswersEditor block={block} set={set} why />
        </>
      )
    // Both kinds keep the same data, so they differ just in how the question is worded. A missing
    // `max` falls back to HIGHEST_SCORE, as in ScoreOptions, so that the rubric and the options
    // name the same highest score.
    case 'written':
    case 'voice':
      return (
        <>
          {block.type === 'written'
            ? text('q', 'The question', 'e.g. A customer says “It’s too expensive.” What do you say?')
            : text('q', 'What they record', 'e.g. Pitch our product to a new customer in two minutes')}
          <RubricEditor
            items={data.rubric ?? []}
            max={data.max ?? HIGHEST_SCORE}
            onChange={rubric => set({ rubric })}
          />
          <ReviewerNote block={block} set={set} />
        </>
      )
    // Reuses fields of other types under new labels: `q` holds the instructions and `scenario` the
    // objection. The checklist may grow to 30 lines, above LineListEditor's own default of 20.
    case 'mock':
      return (
        <>
          <ReviewerNote block={block} set={set} />
          {text('q', 'Instructions')}
          {text('scenario', 'Objection to practise', 'e.g. The price is too high')}
          <LineListEditor
            label="Checklist the reviewer ticks"
            items={data.items ?? []}
            add="Add a check"
            max={30}
            onChange={items => set({ items })}
          />
        </>
      )
  }
}

/**
 * Kept as one text with line breaks, not as a list; the previews keep those breaks when they draw
 * it.
 */
const KeyPoints = ({ block, set, label }: FieldsProps & { label: string }) => (
  <Field label={label} optional>
    <FormTextArea
      rows={2}
      value={block.data.summary ?? ''}
      placeholder="One point per line"
      onChange={summary => set({ summary })}
    />
  </Field>
)

/**
 * An emptied note is sent as undefined, so no empty text stays behind. BlockPreview doesn't draw
 * this field, which fits the hint given here.
 */
const ReviewerNote = ({ block, set }: FieldsProps) => (
  <Field
    label={
      <>
        <EyeOff aria-hidden="true" className="mr-1.5 inline size-4 text-muted" />
        What to listen for
      </>
    }
    optional
    hint="Only reviewers see it."
  >
    <FormTextArea
      rows={2}
      value={block.data.reviewerNote ?? ''}
      placeholder="A model answer, or what a good one must say"
      onChange={note => set({ reviewerNote: note || undefined })}
    />
  </Field>
)
