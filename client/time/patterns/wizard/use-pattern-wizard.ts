/*
 * Runs the wizard: it keeps the draft, the step, the recipients and the start day, and derives the
 * name and the neighbouring steps from them on each render. `next` checks the current step, then
 * moves on or, on the last one, saves. Choosing a kind or a template replaces the draft and jumps
 * ahead through `beginAt`. On the people step of a new pattern the same answers feed
 * `useWhoChanges`, whose problem can stop the save and whose consent goes along with it.
 */
import { useState } from 'react'
import { addDays } from '../../../../model/dates'
import { nextWeekStart } from '../../../../model/time/pattern-arithmetic'
import { newPatternBody } from '../../../../model/time/pattern-forms'
import { autoPatternName } from '../../../../model/time/pattern-words'
import type { Arrangement, EditedPattern } from '../../../../model/time/work-pattern'
import type { PatternsBoard, Template, WhoPick } from '../board'
import { type StartPick, startDayOf } from '../start-date-picker'
import { useWhoChanges } from '../use-who-changes'
import { patternProblem } from './pattern-checks'
import { draftOf, draftOfTemplate, type PatternDraft, type WizardStart } from './pattern-draft'
import { useSavePattern } from './use-save-pattern'

const STEPS = ['kind', 'numbers', 'people'] as const
export type WizardStep = (typeof STEPS)[number]
/**
 * Starts that bring a body skip the question of kind, and a template goes straight to the people.
 */
const FIRST: Record<WizardStart['from'], WizardStep> = {
  new: 'kind',
  edit: 'numbers',
  duplicate: 'numbers',
  template: 'people',
}

export type Wizard = ReturnType<typeof usePatternWizard>

/**
 * Temporary hours begin with the whole company picked, but only for someone who may set the
 * default; otherwise the list of people starts empty.
 */
const firstPick = ({ canDefault }: PatternsBoard, isTemporary: boolean): WhoPick =>
  isTemporary && canDefault ? { scope: 'company', keys: ['*'] } : { scope: 'person', keys: [] }

/** Temporary hours last 30 days unless changed. */
function firstDays({ today, weekStart }: PatternsBoard, isTemporary: boolean): StartPick {
  // Both ends count, hence 29: starting on 1 June, the last day is 30 June.
  const next = nextWeekStart(today, weekStart)
  return isTemporary ? { mode: 'pick', date: next, until: addDays(next, 29) } : { mode: 'today', date: today }
}

/** A pattern in the making: its answers, what is wrong with them, and the way from step to step. */
export function usePatternWizard(board: PatternsBoard, start: WizardStart, onSaved: () => void) {
  const { weeklyOff, weekStart } = board
  const edited = start.from === 'edit' ? start.pattern : undefined
  const [step, setStep] = useState(FIRST[start.from])
  const [draft, setDraft] = useState(() => draftOf(start, board))
  const [isTemporary, setTemporary] = useState(start.from === 'template' && start.template.temporary)
  const [pick, setPick] = useState(() => firstPick(board, isTemporary))
  const [begin, setBegin] = useState(() => firstDays(board, isTemporary))
  const [problem, setProblem] = useState('')

  const { body, typedName } = draft
  // `??` keeps a name that was typed and then emptied as empty, instead of bringing the automatic
  // one back while someone is typing.
  const name = typedName ?? autoPatternName(body, weekStart)
  const from = startDayOf(board, begin)
  const who = { ...pick, from, to: begin.until ?? null }
  const saving = useSavePattern(board, edited?.id)
  // The preview is asked for only where its answer is shown. It sends the body through the same
  // `stored` conversion as the save, so both describe the same hours.
  const changes = useWhoChanges(
    step === 'people' && !edited
      ? { patternId: '', pattern: { ...saving.stored(body), name }, ...who }
      : undefined,
  )

  // An edit drops `kind`, which makes `numbers` place 0; there is then no step before it, and so
  // no `back`.
  const steps = STEPS.slice(edited ? 1 : 0)
  const place = steps.indexOf(step)
  const before = steps[place - 1]
  const after = steps[place + 1]

  const problemNow = () => {
    const wrong = step === 'kind' ? '' : patternProblem(name, body)
    if (wrong || step !== 'people') return wrong
    // A last day equal to the first passes, so temporary hours can cover a single day.
    if (begin.until !== undefined && begin.until < from) return 'Pick the last day of the temporary hours.'
    return changes.problem
  }
  const next = () => {
    const wrong = problemNow()
    setProblem(wrong)
    if (wrong) return
    if (after) setStep(after)
    else void saving.save({ name: name.trim(), body, who, consent: changes.consent }, onSaved)
  }
  const beginAt = (other: WizardStep, next: PatternDraft, temporary: boolean) => {
    setDraft(next)
    setStep(other)
    // Recipients and dates are reset only when the new choice differs in being temporary, so
    // switching between two lasting kinds keeps what was already picked.
    if (temporary === isTemporary) return
    setTemporary(temporary)
    setPick(firstPick(board, temporary))
    setBegin(firstDays(board, temporary))
  }
  const goTo = (other: WizardStep) => () => {
    setProblem('')
    setStep(other)
  }

  return {
    edited,
    isTemporary,
    step,
    place,
    count: steps.length,
    isLast: !after,
    next,
    back: before && goTo(before),
    toNumbers: goTo('numbers'),
    body,
    name,
    isNamedByAnswers: typedName === undefined,
    setName: (typed: string) => setDraft(now => ({ ...now, typedName: typed })),
    // Builds on the latest draft rather than the rendered one, so two changes made in a row don't
    // undo each other. The merge is shallow: nested values such as `checks` must be passed whole.
    set: (change: Partial<EditedPattern>) => setDraft(now => ({ ...now, body: { ...now.body, ...change } })),
    beginWith: (arrangement: Arrangement) =>
      beginAt('numbers', { body: newPatternBody(arrangement, weeklyOff) }, false),
    beginWithTemplate: (template: Template) =>
      beginAt('people', draftOfTemplate(template), template.temporary),
    pick,
    setPick,
    begin,
    setBegin,
    changes,
    saving: saving.busy,
    problem: problem || saving.error,
  }
}
