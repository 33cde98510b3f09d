/*
 * Guides the user through making or changing a pattern: choose the arrangement, set its numbers,
 * then say who it is for and from when. PatternWizard owns the modal and the current step, while
 * WizardForm holds the answers, so they survive moving between steps. A new pattern starts at step
 * 1, a template at step 3, and an edit or a copy at step 2. The last step previews the effect on
 * people for a new pattern, then saves the pattern and its assignment in one call.
 */
import { ArrowLeft, ChevronDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { addDays } from '../../../model/dates'
import { daysDiffer, hasSplitShift, nextWeekStart } from '../../../model/time/pattern-arithmetic'
import { newPatternBody } from '../../../model/time/pattern-forms'
import {
  autoPatternName,
  patternJudging,
  patternSummary,
  suggestedType,
} from '../../../model/time/pattern-words'
import { ARRANGEMENTS, type Arrangement, type EditedPattern } from '../../../model/time/work-pattern'
import { pluralWord } from '../../../model/words'
import { Button } from '../../ui/button'
import { useLingering } from '../../ui/confirm-host'
import { DialogFooter } from '../../ui/dialog'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { mergeClasses } from '../../ui/merge-classes'
import { LabelledField } from '../setup/pieces'
import { ArrangementFields } from './arrangement-fields'
import type { BoardPattern, PatternsBoard, Template, WhoPick } from './board'
import { patternProblem } from './pattern-checks'
import { PatternOptions } from './pattern-options'
import { ArrangementIcon } from './pattern-pieces'
import { StartDatePicker, type StartPick, startDayOf } from './start-date-picker'
import { useSavePattern } from './use-save-pattern'
import { actionOf, useWhoChanges } from './use-who-changes'
import { WhoChangesPanel } from './who-changes-panel'
import { WhoPicker } from './who-picker'

/**
 * How the wizard was opened. `from` decides the first step, the starting draft, and whether saving
 * changes a pattern or makes one.
 */
export type WizardStart =
  | { from: 'new' }
  | { from: 'edit' | 'duplicate'; pattern: BoardPattern }
  | { from: 'template'; template: Template }

interface PatternWizardProps {
  board: PatternsBoard
  /** none keeps it closed */
  start?: WizardStart
  onClose(): void
  onDone(): void
}

type Step = 1 | 2 | 3

/**
 * Keyed by step, so every step needs a title and a line.
 */
const NEW_TEXTS: Record<Step, [title: string, line: string]> = {
  1: ['What kind of arrangement is this?', 'Pick the closest. Everything can be changed after.'],
  2: ['The numbers that matter', 'Only what this arrangement needs. The rest has sensible defaults.'],
  3: ['Who is it for, and from when?', 'Choose people, or a whole group, and the day it starts.'],
}
/**
 * Step 1 is blank because an edit opens at step 2 and can't go back beyond it.
 */
const EDIT_TEXTS: Record<Step, [title: string, line: string]> = {
  1: ['', ''],
  2: ['Change the pattern', "Change what's needed. Past days keep the old version."],
  3: ['From when?', "Days before this keep the old version, so closed months don't change."],
}

/** Makes a pattern in three questions, or changes one in two. */
export function PatternWizard({ board, start, onClose, onDone }: PatternWizardProps) {
  const shown = useLingering(start)
  const [step, setStep] = useState<Step>(1)
  const [lastStart, setLastStart] = useState(start)
  // Sets state while rendering, which React handles by rendering again at once, so a newly opened
  // wizard doesn't first paint the old step. Remembering lastStart keeps this from looping. The
  // comparison is by identity, so the parent must pass the same object between renders; a fresh
  // one each time would throw the user back to the first step.
  if (start !== lastStart) {
    setLastStart(start)
    // Skipped when `start` becomes undefined, so a closing dialog stays on the step it was
    // showing.
    if (start) setStep(start.from === 'new' ? 1 : start.from === 'template' ? 3 : 2)
  }
  const [title, line] = (shown?.from === 'edit' ? EDIT_TEXTS : NEW_TEXTS)[step]
  return (
    <FormModal open={Boolean(start)} onClose={onClose} size="xl" title={title} desc={line}>
      {shown && (
        <StepMarks step={shown.from === 'edit' ? step - 1 : step} of={shown.from === 'edit' ? 2 : 3} />
      )}
      {shown && (
        <WizardForm
          board={board}
          start={shown}
          step={step}
          setStep={setStep}
          onClose={onClose}
          onDone={onDone}
        />
      )}
    </FormModal>
  )
}

/**
 * Counts steps as the user sees them: an edit at internal step 2 is passed in as step 1 of 2. The
 * marks before `step` are filled, so step 2 of 3 colours the first two.
 */
const StepMarks = ({ step, of }: { step: number; of: number }) => (
  <div role="img" aria-label={`Step ${step} of ${of}`} className="flex gap-1.5">
    {Array.from({ length: of }, (_, place) => (
      <span
        key={place}
        className={mergeClasses(
          'h-1 w-8 rounded-full bg-surface transition-colors',
          place < step && 'bg-violet',
        )}
      />
    ))}
  </div>
)

interface WizardFormProps extends Required<PatternWizardProps> {
  step: Step
  setStep(step: Step): void
}

/**
 * The steps are only branches of this one component. Going back and forth therefore keeps the
 * draft, the people picked and the start day.
 */
function WizardForm({ board, start, step, setStep, onClose, onDone }: WizardFormProps) {
  const { today, weeklyOff, weekStart, names, canRules, canDefault } = board
  const isEdit = start.from === 'edit'
  const isTemporary = start.from === 'template' && start.template.temporary
  const [draft, setDraft] = useState(() => draftOf(start, weeklyOff))
  const { body, typedName, perDay } = draft
  // Only an undefined typedName falls back to the automatic name. A field the user has emptied
  // holds '' and stays empty instead of filling itself in again.
  const name = typedName ?? autoPatternName(body, weekStart)
  // A temporary template starts out for the whole company, with '*' as its key, if the viewer may
  // change the default. Everyone else begins with nobody picked.
  const [pick, setPick] = useState<WhoPick>(
    isTemporary && canDefault ? { scope: 'company', keys: ['*'] } : { scope: 'person', keys: [] },
  )
  const [begin, setBegin] = useState<StartPick>(() => {
    // Temporary hours begin at the next start of a week and last 30 days, counting both ends: the
    // first day plus 29. Other patterns begin today, with no last day.
    const next = nextWeekStart(today, weekStart)
    return isTemporary
      ? { mode: 'pick', date: next, until: addDays(next, 29) }
      : { mode: 'today', date: today }
  })
  // Ids of the people whose night-work consent has been ticked; checked before saving and sent
  // along with it.
  const [consent, setConsent] = useState<string[]>([])
  const [problem, setProblem] = useState('')

  const from = startDayOf(board, begin)
  // Null stands for no last day, for the preview and the save alike.
  const who = { ...pick, from, to: begin.until ?? null }
  const saving = useSavePattern(board, { isEdit, id: isEdit ? start.pattern.id : undefined })
  // Previews only on the last step of a new pattern; an edit shows a plain sentence instead. The
  // pattern has no id yet, so its stored form and name are sent along with an empty patternId.
  const changes = useWhoChanges(
    step === 3 && !isEdit ? { patternId: '', pattern: { ...saving.stored(body), name }, ...who } : undefined,
  )
  // Merges into the latest draft and not the one from this render, so two changes in the same
  // event don't overwrite each other.
  const set = (change: Partial<EditedPattern>) =>
    setDraft(before => ({ ...before, body: { ...before.body, ...change } }))

  // Checks in order: the pattern itself on any step, then, on step 3 only, the last day and the
  // consents. An empty string means nothing is wrong.
  const problemNow = () => {
    const wrong = patternProblem(name, body)
    if (wrong || step < 3) return wrong
    // Compared as date strings. A last day equal to the first is accepted, giving a single day.
    if (begin.until !== undefined && begin.until < from) return 'Pick the last day of the temporary hours.'
    // One person without a tick is enough to block. Without a preview, as in an edit, nobody
    // counts as missing.
    const missing = changes.preview?.consentNeeded.some(({ personId }) => !consent.includes(personId))
    return missing ? 'Confirm night-work consent for everyone listed, or untick them.' : ''
  }
  // Handles the main button on every step. Step 1 isn't checked: Next there goes on with the draft
  // as it stands, which is a fixed arrangement when nothing has been picked in a new wizard.
  const next = () => {
    const wrong = step === 1 ? '' : problemNow()
    setProblem(wrong)
    if (wrong) return
    if (step < 3) return setStep((step + 1) as Step)
    // Only reached on step 3. The name is trimmed here and not while typing, so spaces between
    // words can still be entered. The callbacks run in the success handler, which leaves the
    // wizard open with its answers if saving fails.
    void saving.save({ name: name.trim(), body, who, consent }, () => {
      onDone()
      onClose()
    })
  }
  // The order matters: earlier steps say Next whatever else holds, and a running save hides the
  // action. A new pattern can be saved with nobody picked, and the label then says so; otherwise
  // it names the action from the preview, or plain Save until there is one.
  const mainLabel = () => {
    if (step < 3) return 'Next'
    if (saving.busy) return 'Saving…'
    if (isEdit) return 'Save changes'
    return pick.keys.length ? (actionOf(changes.preview) ?? 'Save') : 'Save, assign later'
  }

  return (
    <>
      {step === 1 && (
        <ChooseArrangement
          board={board}
          onArrangement={arrangement => {
            // Replaces the whole draft. Numbers from another kind wouldn't fit, and leaving
            // typedName out lets the name follow the answers again.
            setDraft({ body: newPatternBody(arrangement, weeklyOff), perDay: false })
            setStep(2)
          }}
          onTemplate={({ body: template, name: called }) => {
            // A template already has its numbers and its name, so step 2 is skipped; Change on
            // step 3 still leads there.
            setDraft({ body: template, typedName: called, perDay: hasOwnDays(template) })
            setStep(3)
          }}
        />
      )}
      {step === 2 && (
        <>
          <Field label="Name" hint={typedName === undefined && 'Made from your answers. Type to change it.'}>
            <FormInput
              value={name}
              maxLength={60}
              onChange={typed => setDraft(before => ({ ...before, typedName: typed }))}
            />
          </Field>
          <ArrangementFields
            board={board}
            body={body}
            set={set}
            perDay={perDay}
            setPerDay={on => setDraft(before => ({ ...before, perDay: on }))}
          />
          <MoreOptions>
            <PatternOptions body={body} set={set} />
          </MoreOptions>
          <p aria-live="polite" className="rounded-md bg-surface px-4 py-3 text-sm">
            <strong className="font-semibold">{patternSummary(body, weekStart, names)}</strong>
            <span className="block text-compact text-muted">{patternJudging(body, weekStart)}</span>
          </p>
        </>
      )}
      {step === 3 && (
        <>
          <div className="flex items-center gap-3 rounded-md border border-line p-3.5">
            <ArrangementIcon arrangement={body.arrangement} />
            <span className="min-w-0 grow text-sm">
              <span className="font-medium">{name}</span>
              <span className="block text-compact text-muted">{patternSummary(body, weekStart, names)}</span>
            </span>
            {!isEdit && (
              <Button variant="ghost" size="sm" onClick={() => setStep(2)}>
                Change
              </Button>
            )}
          </div>
          {!isEdit && (
            <LabelledField
              label="Who is it for?"
              hint={
                canRules
                  ? "A person's own pattern always comes first; then team, department, job title and employment type."
                  : 'Only people who report to you, directly or through others.'
              }
            >
              <WhoPicker
                board={board}
                pick={pick}
                onChange={setPick}
                suggestion={suggestionFor(board, body)}
              />
            </LabelledField>
          )}
          <LabelledField
            label={isEdit ? 'The change starts' : isTemporary ? 'Between which days?' : 'From when?'}
          >
            <StartDatePicker board={board} start={begin} onChange={setBegin} />
          </LabelledField>
          {isEdit ? (
            <p className="text-compact text-muted">
              {start.pattern.people} {pluralWord(start.pattern.people, 'person follows', 'people follow')} it
              now; they're told once about the new hours.
            </p>
          ) : (
            <WhoChangesPanel state={changes} consent={consent} onConsent={setConsent} />
          )}
        </>
      )}
      <DialogFooter error={problem || saving.error}>
        {step > (isEdit ? 2 : 1) && (
          <Button
            variant="outline"
            onClick={() => {
              // The message belonged to the step being left. The step can't go too low, because
              // Back isn't drawn on the first step of either route.
              setProblem('')
              setStep((step - 1) as Step)
            }}
          >
            <ArrowLeft />
            Back
          </Button>
        )}
        <Button disabled={saving.busy || (step === 3 && changes.busy)} onClick={next}>
          {mainLabel()}
        </Button>
      </DialogFooter>
    </>
  )
}

/**
 * The answers about the pattern itself; who it is for and when it starts are kept apart from it.
 */
interface Draft {
  body: EditedPattern
  /** none while the name follows the answers */
  typedName?: string
  /**
   * Whether the days are set one by one. It is stored and not worked out on each render, so it can
   * be on while all days are still the same.
   */
  perDay: boolean
}

/**
 * Only a new pattern starts without a typed name. A template and an edit keep theirs, and a copy
 * of "Mornings" starts as "Mornings copy".
 */
function draftOf(start: WizardStart, weeklyOff: number[]): Draft {
  if (start.from === 'new') return { body: newPatternBody('fixed', weeklyOff), perDay: false }
  if (start.from === 'template')
    return {
      body: start.template.body,
      typedName: start.template.name,
      perDay: hasOwnDays(start.template.body),
    }
  const {
    id: _id,
    name,
    isDefault: _default,
    people: _people,
    avatars: _avatars,
    sources: _sources,
    history: _history,
    ...body
  } = start.pattern
  return { body, typedName: start.from === 'duplicate' ? `${name} copy` : name, perDay: hasOwnDays(body) }
}

/**
 * True when one set of hours can't describe the pattern, because its days differ or a shift is
 * split. Opening with the per-day view off would then hide part of it.
 */
const hasOwnDays = (body: EditedPattern) => daysDiffer(body) || hasSplitShift(body)

function suggestionFor({ canRules, groups }: PatternsBoard, body: EditedPattern) {
  // Offered only to those who may set rules, and only when the type is among the board's groups.
  // The board drops types nobody has, so a suggestion covers at least one person.
  const type = suggestedType(body)
  return canRules && type && groups.type.some(({ key }) => key === type)
    ? { scope: 'type' as const, key: type, label: `Everyone on ${type}` }
    : undefined
}

interface ChooseArrangementProps {
  board: PatternsBoard
  onArrangement(arrangement: Arrangement): void
  onTemplate(template: Template): void
}

/**
 * Both lists act at once, without Next: an arrangement leads to its numbers, a template straight
 * to the people and dates.
 */
function ChooseArrangement({ board, onArrangement, onTemplate }: ChooseArrangementProps) {
  return (
    <>
      <ul aria-label="Arrangement" className="grid gap-2 sm:grid-cols-2">
        {Object.entries(ARRANGEMENTS).map(([key, { title, description, example }]) => (
          <li key={key}>
            <button
              type="button"
              onClick={() => onArrangement(key as Arrangement)}
              className="no-hit flex h-full w-full items-start gap-3 rounded-md border border-line-strong p-3.5 text-left transition-colors hover:border-violet hover:bg-violet-soft"
            >
              <ArrangementIcon arrangement={key as Arrangement} />
              <span className="min-w-0 text-sm">
                <span className="font-medium">{title}</span>
                <span className="block text-compact text-muted">{description}</span>
                <span className="mt-1 block text-faint text-xs">{example}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
      <LabelledField label="Or start from a template">
        <div className="flex flex-wrap gap-2">
          {board.templates.map(template => (
            <button
              key={template.key}
              type="button"
              title={template.summary}
              onClick={() => onTemplate(template)}
              className="hit h-8 rounded-full border border-line-strong px-3 text-compact transition-colors hover:bg-hover"
            >
              {template.name}
            </button>
          ))}
        </div>
      </LabelledField>
    </>
  )
}

/**
 * A native details element keeps its own open state, so none is needed in React, and the options
 * inside stay mounted while folded away.
 */
function MoreOptions({ children }: { children: ReactNode }) {
  return (
    <details className="group border-line border-t pt-3">
      <summary className="hit flex w-fit cursor-pointer list-none items-center gap-1.5 font-medium text-sm">
        <ChevronDown
          className="size-4 text-muted transition-transform group-open:rotate-180"
          aria-hidden="true"
        />
        More options
      </summary>
      <div className="mt-4">{children}</div>
    </details>
  )
}
