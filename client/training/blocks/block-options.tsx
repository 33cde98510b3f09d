/*
 * Draws the options behind "More options", choosing by block type which ones appear. Every change
 * leaves through `set` as a partial of the block's data, and nothing is held here between renders.
 * QuestionOptions serves the automatically marked blocks, ScoreOptions the written and voice ones;
 * both take the same props as BlockOptions. Many cleared fields are sent as undefined, so that the
 * block falls back to its default instead of keeping an empty value.
 */
import { clamp } from '../../../model/numbers'
import { blockType, type CourseBlock, HIGHEST_SCORE, LONGEST_RECORDING } from '../../../model/training/blocks'
import type { CourseLesson } from '../../../model/training/course'
import { isAutoMarked, isRequired } from '../../../model/training/lessons'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { ToggleRow } from '../../ui/inputs/toggle-row'
import type { SetBlock } from './block-editor'
import { inMinutes } from './block-options-summary'

interface BlockOptionsProps {
  block: CourseBlock
  set: SetBlock
  lessons: CourseLesson[]
}

/** What few blocks need to have changed. */
export function BlockOptions(props: BlockOptionsProps) {
  // The props are also kept whole, to be spread into QuestionOptions and ScoreOptions.
  const { block, set } = props
  const { data } = block
  const type = blockType(block.type)
  // Written blocks get a time limit too, though not the points and must-know of QuestionOptions.
  // The limit is typed in minutes and kept in whole seconds: 1.5 is stored as 90, which inMinutes
  // shows as 1.5 again. An empty or zero limit removes `timeSec`.
  const isTimed = isAutoMarked(block) || type === 'written'
  return (
    <div className="vkx-fade-in grid gap-4 rounded-lg bg-surface p-4">
      <ToggleRow
        label="Required to finish the course"
        on={isRequired(block)}
        onChange={required => set({ required })}
      />
      {isAutoMarked(block) && <QuestionOptions {...props} />}
      {type === 'reading' && (
        <Field label="Minutes to read">
          <NumberInput
            step={1}
            max={1000}
            value={data.minutes || undefined}
            onChange={(minutes = 0) => set({ minutes })}
          />
        </Field>
      )}
      {(type === 'written' || type === 'voice') && <ScoreOptions {...props} />}
      {isTimed && (
        <Field label="Time limit (minutes)" optional>
          <NumberInput
            max={1440}
            value={data.timeSec && inMinutes(data.timeSec)}
            onChange={minutes => set({ timeSec: minutes ? Math.round(minutes * 60) : undefined })}
          />
        </Field>
      )}
      {type === 'youtube' && (
        <LabelledField label="Counts as done when" isSmall>
          <ChoicePills
            label="Counts as done when"
            items={WATCHED}
            value={data.watchPct ?? 0}
            onChange={share => set({ watchPct: share || undefined })}
          />
        </LabelledField>
      )}
      {type === 'voice' && (
        <Field label="Longest recording (seconds)">
          <NumberInput
            step={1}
            max={3600}
            value={data.maxSec ?? LONGEST_RECORDING}
            onChange={seconds => set({ maxSec: seconds || LONGEST_RECORDING })}
          />
        </Field>
      )}
      {type === 'file' && (
        <Field label="A line under the link" optional>
          <FormInput value={data.t ?? ''} onChange={t => set({ t })} />
        </Field>
      )}
    </div>
  )
}

/**
 * Pairs of a watched percentage and its label. 0 is shown for an unset `watchPct` and is stored as
 * undefined again, so "Opened" leaves nothing in the data.
 */
const WATCHED = [
  [0, 'Opened'],
  [50, 'Half watched'],
  [80, 'Most watched'],
  [100, 'Watched to the end'],
] as const

/**
 * Clearing the points sends 0, not the default of 1, since the default covers just a block whose
 * points were never set.
 */
function QuestionOptions({ block, set, lessons }: BlockOptionsProps) {
  const { mustKnow = false, points = 1, reviewLesson = '' } = block.data
  // A question can't send learners back to the lesson it stands in. When no other lesson is left,
  // the whole field is hidden; picking the placeholder's empty id removes `reviewLesson`.
  const others = lessons.filter(({ id }) => id !== block.lesson)
  return (
    <>
      <ToggleRow
        label="Must know"
        hint="They can't pass unless this one is right."
        on={mustKnow}
        onChange={on => set({ mustKnow: on })}
      />
      <Field label="Points">
        <NumberInput step={1} max={1000} value={points} onChange={(next = 0) => set({ points: next })} />
      </Field>
      {others.length > 0 && (
        <Field label="If wrong, read again" hint="In a test: shown on a fail, never which answer was wrong.">
          <FormSelect
            placeholder="No lesson"
            value={reviewLesson}
            options={others.map(({ id, t }) => [id, t || 'Untitled'] as const)}
            onChange={id => set({ reviewLesson: id || undefined })}
          />
        </Field>
      )}
    </>
  )
}

/**
 * Placeholders in Bengali, lowest score first, found by position; from the fifth score on there is
 * none.
 */
const EXAMPLES = ['দুর্বল', 'মোটামুটি', 'ভালো', 'দারুণ']

function ScoreOptions({ block, set }: BlockOptionsProps) {
  // `max` decides how many level inputs are drawn, while `levels` may be shorter or empty; a
  // missing one shows as an empty input.
  const { max = HIGHEST_SCORE, levels = [] } = block.data
  return (
    <>
      <Field label="Highest score per line">
        <NumberInput
          step={1}
          max={10}
          value={max}
          onChange={typed => {
            // Keeps the highest score between 2 and 10: typing 1 gives 2, and an empty or zero
            // field gives HIGHEST_SCORE. Descriptions above the new highest score are cut in the
            // same change, so going from 5 to 3 keeps the first three; raising it again doesn't
            // bring the others back.
            const next = clamp(typed || HIGHEST_SCORE, 2, 10)
            set({ max: next, levels: levels.length ? levels.slice(0, next) : undefined })
          }}
        />
      </Field>
      <LabelledField
        label="What each score means"
        hint="Optional, lowest first; reviewers see it on each score."
        isSmall
      >
        <ol className="grid gap-2 sm:grid-cols-2">
          {Array.from({ length: max }, (_level, at) => (
            <li key={at} className="flex items-center gap-2">
              <span aria-hidden="true" className="num w-4 text-compact text-muted">
                {at + 1}
              </span>
              <FormInput
                aria-label={`Score ${at + 1} means`}
                placeholder={EXAMPLES[at]}
                value={levels[at] ?? ''}
                onChange={text => {
                  // Rebuilds the list at full length, so that each text stays at the position of
                  // its score. With a max of 4 and nothing described yet, typing "good" for score
                  // 3 gives two empty texts, "good" and one more empty text.
                  const next = Array.from({ length: max }, (_own, own) =>
                    own === at ? text : (levels[own] ?? ''),
                  )
                  // A list of blanks counts as no descriptions and is dropped; otherwise the
                  // options summary would still say "levels described".
                  set({ levels: next.some(level => level.trim()) ? next : undefined })
                }}
              />
            </li>
          ))}
        </ol>
      </LabelledField>
    </>
  )
}
