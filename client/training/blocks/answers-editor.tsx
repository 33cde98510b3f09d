/*
 * Edits a question, its answers and which of them are right, without keeping any state of its own.
 * Values are read from the block, and each edit calls set with just the changed fields, so the
 * owner has to merge them and render again. Choosing the true/false kind replaces the answers with
 * a fixed pair, while the other kinds let answers be added, removed and reworded.
 */
import { Check, Plus, X } from 'lucide-react'
import type { AnswerOption, BlockData } from '../../../model/training/blocks'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { mergeClasses } from '../../ui/merge-classes'
import { ICON_BUTTON } from '../../ui/toolbar'

interface AnswersEditorProps {
  /** a quiz, a scenario, or a question of the same shape */
  block: { type: string; data: Pick<BlockData, 'q' | 'kind' | 'options'> }
  /** gets only what changed */
  set(change: Pick<BlockData, 'q' | 'kind' | 'options'>): void
  /** asks for a reason with each answer */
  why?: boolean
  /**
   * Replaces the default label, which otherwise depends on whether the block is a scenario. The
   * placeholder works the same way.
   */
  qLabel?: string
  qPlaceholder?: string
  autoFocus?: boolean
}

/**
 * The button to add an answer disappears at this number. At the other end, the remove buttons
 * disappear once two answers are left.
 */
const MOST_ANSWERS = 10

/** A question with the answers to choose from, and which of them are right. */
export function AnswersEditor({
  block,
  set,
  why,
  qLabel,
  qPlaceholder,
  autoFocus = false,
}: AnswersEditorProps) {
  const isScenario = block.type === 'scenario'
  // A block that has none of these yet shows as an empty question with one right answer and no
  // rows. The defaults aren't written back until something is edited.
  const { q = '', kind = 'single', options = [] } = block.data
  // An explicit false wins because ?? falls back only on null or undefined: a scenario with why
  // set to false asks for no reasons, and one without the prop does.
  const asksWhy = why ?? isScenario
  // For true/false the texts are read-only and rows can't be added or removed. The right mark can
  // still be moved, and reasons can still be written.
  const isFixed = kind === 'tf'
  // Copies the list with one answer merged, so the fields that weren't touched survive: adding a
  // why to { t: 'B', ok: true } keeps both t and ok. The index has to exist, as with throws a
  // RangeError otherwise; here it comes from the row being drawn.
  const change = (at: number, answer: Partial<AnswerOption>) =>
    set({ options: options.with(at, { ...(options[at] as AnswerOption), ...answer }) })

  // Pressing a mark sends the whole list again. With A right and B pressed, a single or true/false
  // question ends with only B right, and pressing B once more changes nothing. With several
  // allowed, A stays right and each press on B turns it on or off.
  return (
    <div className="grid gap-4">
      <Field label={qLabel ?? (isScenario ? 'What the merchant says' : 'The question')}>
        <FormInput
          value={q}
          autoFocus={autoFocus}
          onChange={text => set({ q: text })}
          placeholder={
            qPlaceholder ??
            (isScenario
              ? 'e.g. “It’s too expensive.” What’s the best next line?'
              : 'e.g. What does Starter cost a month, before VAT?')
          }
        />
      </Field>
      <LabelledField
        label="Answers"
        hint={`Tap the circle next to the right ${kind === 'multi' ? 'ones' : 'one'}`}
        isSmall
      >
        <ChoicePills
          label="How many are right"
          size="sm"
          items={[
            ['single', 'One right'],
            ['multi', 'Several right'],
            ['tf', 'True / false'],
          ]}
          value={kind}
          onChange={next => set(next === 'tf' ? { kind: next, options: TRUE_OR_FALSE } : { kind: next })}
        />
        <ul className="mt-3 grid gap-2">
          {options.map((option, at) => (
            <li key={at} className="grid gap-1.5">
              <div className="flex items-center gap-2">
                <RightMark
                  isRight={Boolean(option.ok)}
                  isSquare={kind === 'multi'}
                  onPress={() => set({ options: marked(options, at, kind === 'multi') })}
                />
                <FormInput
                  value={option.t}
                  aria-label={`Answer ${at + 1}`}
                  placeholder={`Answer ${at + 1}`}
                  readOnly={isFixed}
                  onChange={t => change(at, { t })}
                />
                {!isFixed && options.length > 2 && (
                  <button
                    type="button"
                    aria-label="Remove answer"
                    className={ICON_BUTTON}
                    onClick={() => set({ options: options.toSpliced(at, 1) })}
                  >
                    <X />
                  </button>
                )}
              </div>
              {asksWhy && (
                <FormInput
                  value={option.why ?? ''}
                  aria-label={`Why, for answer ${at + 1}`}
                  placeholder="Why (shown after they answer)"
                  className="ml-11 w-auto"
                  onChange={reason => change(at, { why: reason })}
                />
              )}
            </li>
          ))}
        </ul>
        {!isFixed && options.length < MOST_ANSWERS && (
          <Button
            variant="ghost"
            size="sm"
            className="mt-2"
            onClick={() => set({ options: [...options, { t: '' }] })}
          >
            <Plus />
            Add an answer
          </Button>
        )}
      </LabelledField>
    </div>
  )
}

/**
 * The pair that a switch to true/false starts with, True being marked right. The array is shared
 * between blocks, so edits have to copy it, as with, map and toSpliced do above and below.
 * Switching back to another kind sends only the kind, so these two answers stay and become
 * editable.
 */
const TRUE_OR_FALSE: AnswerOption[] = [{ t: 'True', ok: true }, { t: 'False' }]

/** Several right ones are turned on and off; else the one that was pressed takes the mark from the others. */
const marked = (options: AnswerOption[], at: number, several: boolean) =>
  options.map((option, own) =>
    several ? (own === at ? { ...option, ok: !option.ok } : option) : { ...option, ok: own === at },
  )

/**
 * A square for several right answers and a circle for one, as with checkboxes and radio buttons.
 * It only shows the state and reports the press; which other marks change is decided by marked.
 */
function RightMark({ isRight, isSquare, onPress }: { isRight: boolean; isSquare: boolean; onPress(): void }) {
  return (
    <button
      type="button"
      aria-pressed={isRight}
      aria-label={isRight ? 'Right answer' : 'Mark as the right answer'}
      onClick={onPress}
      className="hit grid size-9 shrink-0 place-items-center"
    >
      <span
        className={mergeClasses(
          'grid size-5 place-items-center border transition-colors',
          isSquare ? 'rounded-sm' : 'rounded-full',
          isRight ? 'border-transparent bg-good-fill text-white' : 'border-line-strong',
        )}
      >
        {isRight && <Check className="size-3.5" strokeWidth={3} />}
      </span>
    </button>
  )
}
