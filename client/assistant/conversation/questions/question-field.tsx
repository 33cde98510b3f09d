/*
 * Draws one question with its options and a field for one's own words. It keeps no state: what is
 * picked comes in as picks, and a click, an arrow key or typing hands a whole new Picks to onPick,
 * worked out by pickOption or writeOwn. Options act as radio buttons or, with multi, as
 * checkboxes, and that decides their role, their look and how the keyboard moves among them.
 */
import { Check } from 'lucide-react'
import type { KeyboardEvent } from 'react'
import type { VexoQuestion } from '../../../../model/assistant/conversation'
import { Badge } from '../../../ui/badge'
import { Input } from '../../../ui/input'
import { mergeClasses } from '../../../ui/merge-classes'
import { placeAfter } from '../../../ui/place-after'
import { type Picks, pickOption, readLabel, writeOwn } from './picks'

interface QuestionFieldProps {
  question: VexoQuestion
  picks: Picks
  onPick(picks: Picks): void
  disabled: boolean
}

export function QuestionField({ question, picks, onPick, disabled }: QuestionFieldProps) {
  // Among radio buttons an arrow key moves focus and pick together, as it does with native ones;
  // checkboxes are each reached by Tab and leave here early.
  function pickNext(event: KeyboardEvent, place: number) {
    const { options, multi } = question
    const next = placeAfter(event.key, place, options.length)
    // Undefined when next is not the place of an option; the key then keeps its usual effect, as
    // preventDefault comes later.
    const option = options[next]
    if (multi || !option) return
    event.preventDefault()
    // The options are siblings drawn in order, so the place in the question is also the place
    // among the radio buttons.
    event.currentTarget.parentElement?.querySelectorAll<HTMLElement>('[role=radio]')[next]?.focus()
    // pickOption takes away a label that is already picked, and an arrow key is meant to pick, not
    // to clear.
    if (!picks.labels.includes(option.label)) onPick(pickOption(question, picks, option.label))
  }
  // A disabled fieldset disables the option buttons and the text field in it as well.
  return (
    <fieldset disabled={disabled} className="wrap-anywhere min-w-0 py-3">
      <legend className="float-left w-full text-sm">
        {question.header && (
          <span className="mr-2 rounded-sm bg-violet-soft px-1.5 py-0.5 font-semibold text-2xs text-violet-ink uppercase tracking-wide">
            {question.header}
          </span>
        )}
        {question.question}
      </legend>
      <div className="clear-both space-y-1.5 pt-2">
        {question.multi && <p className="text-faint text-xs">Pick any that apply</p>}
        {question.options.map((option, place) => (
          <Option
            key={place}
            {...option}
            isMulti={question.multi}
            isPicked={picks.labels.includes(option.label)}
            isReached={question.multi || place === reachedIn(question, picks)}
            onPick={() => onPick(pickOption(question, picks, option.label))}
            onKeyDown={event => pickNext(event, place)}
          />
        ))}
        <Input
          value={picks.own}
          placeholder="Something else…"
          aria-label={`Your own answer: ${question.question}`}
          onChange={({ target }) => onPick(writeOwn(question, picks, target.value))}
        />
      </div>
    </fieldset>
  )
}

/** Of radio buttons, Tab reaches one: the picked one, or else the first. */
const reachedIn = ({ options }: VexoQuestion, { labels }: Picks) =>
  Math.max(
    0,
    options.findIndex(({ label }) => labels.includes(label)),
  )

interface OptionProps {
  label: string
  description?: string
  /**
   * Undefined means the same as false: one option at most.
   */
  isMulti: boolean | undefined
  isPicked: boolean
  /** by Tab */
  isReached: boolean
  onPick(): void
  onKeyDown(event: KeyboardEvent): void
}

function Option({ label, description, isMulti, isPicked, isReached, onPick, onKeyDown }: OptionProps) {
  // Just for show: picks and answers keep the full label, so 'Permanent (Recommended)' is drawn as
  // 'Permanent' with a badge but sent as it is.
  const { words, isRecommended } = readLabel(label)
  // A plain button has no checked state, so role and aria-checked tell assistive technology what
  // the look tells others.
  const state = { role: isMulti ? 'checkbox' : 'radio', 'aria-checked': isPicked }
  return (
    <button
      type="button"
      {...state}
      tabIndex={isReached ? 0 : -1}
      onClick={onPick}
      onKeyDown={onKeyDown}
      className={mergeClasses(
        'no-hit flex w-full items-start gap-2.5 rounded-md border px-3 py-2 text-left text-compact transition-colors disabled:opacity-60 coarse:py-3',
        isPicked ? 'border-violet bg-violet-soft' : 'border-line not-disabled:hover:bg-hover',
      )}
    >
      <span
        aria-hidden="true"
        className={mergeClasses(
          'mt-px grid size-4 shrink-0 place-items-center border transition-colors',
          isMulti ? 'rounded-[4px]' : 'rounded-full',
          isPicked ? 'border-violet bg-violet text-on-violet' : 'border-line-strong',
        )}
      >
        {isPicked && (isMulti ? <Check className="size-3" strokeWidth={3.5} /> : <Dot />)}
      </span>
      <span className="min-w-0 grow">
        <span className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium">
          {words}{' '}
          {isRecommended && (
            <Badge tone="violet" className="h-[18px] px-1.5 text-2xs">
              Recommended
            </Badge>
          )}
        </span>
        {description && <span className="mt-0.5 block text-muted">{description}</span>}
      </span>
    </button>
  )
}

const Dot = () => <span className="size-1.5 rounded-full bg-current" />
