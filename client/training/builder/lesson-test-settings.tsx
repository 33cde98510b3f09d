/*
 * Lets somebody set what the builder's current lesson demands: a checkpoint test, scoring apart
 * from the course, and earlier lessons to pass first. No setting is kept in local state: the
 * controls read the lesson from the builder, write back through changeLesson, and the next render
 * shows the result. Edits to single rules go through ownRules, which keeps the lesson's own rules
 * apart from the course's, shown as fallbacks. A test and separate scoring exclude each other:
 * scoring isn't offered while a test is set, and switching a test on clears the lock.
 */
import { type ReactNode, useId } from 'react'
import type { CourseBlock } from '../../../model/training/blocks'
import type { CourseLesson, LessonRules } from '../../../model/training/course'
import { isAutoMarked, isMock, isPersonScored, isScoredLesson } from '../../../model/training/lessons'
import { toggled } from '../../core/toggled'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormSelect } from '../../ui/form/form-entries'
import { NumberInput } from '../../ui/form/number-input'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { InfoTip } from '../../ui/info-tip'
import { NumberStepper } from '../../ui/inputs/number-inputs'
import { mergeClasses } from '../../ui/merge-classes'
import { Switch } from '../../ui/switch'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { REVIEWER_OPTIONS } from '../choices'
import type { CourseBuilder } from './use-course-builder'
import { type Change, withChange } from './with-change'

interface LessonTestSettingsProps {
  builder: CourseBuilder
  /**
   * The question count and the offer of separate scoring are worked out from these, while edits go
   * to builder.lesson, so they have to be that lesson's blocks.
   */
  blocks: CourseBlock[]
}

/** What the lesson asks for before the ones after it open. */
export function LessonTestSettings({ builder, blocks }: LessonTestSettingsProps) {
  const { lesson } = builder
  // A mock doesn't count here, so a lesson needs at least one other person-scored block to get the
  // switch. OpensAfter below has its own condition: the lesson at index 0 has nothing before it
  // that it could require.
  const canBeScored = !lesson.test && blocks.some(block => isPersonScored(block) && !isMock(block))
  return (
    <section className="mb-4 divide-y divide-line rounded-lg border border-line bg-card px-4">
      <TestSetting builder={builder} blocks={blocks} />
      {canBeScored && <ScoredSetting builder={builder} blocks={blocks} />}
      {builder.course.lessons.indexOf(lesson) > 0 && <OpensAfter builder={builder} />}
    </section>
  )
}

interface SettingProps {
  title: string
  hint: string
  on: boolean
  onChange(on: boolean): void
  /**
   * Mounted while the switch is on, so the fields go away with it; what they stored is cleared by
   * onChange, not by this.
   */
  children: ReactNode
}

function Setting({ title, hint, on, onChange, children }: SettingProps) {
  // Ties the label to its switch with an id that stays unique although several settings share the
  // page.
  const id = useId()
  return (
    <div className="py-3">
      <div className="flex items-center gap-4">
        <label htmlFor={id} className="min-w-0 grow text-sm">
          <span className="font-medium">{title}</span>
          <span className="block text-compact text-muted">{hint}</span>
        </label>
        <Switch id={id} aria-label={title} checked={on} onCheckedChange={onChange} />
      </div>
      {on && <div className="mt-3 flex flex-wrap items-center gap-x-5 gap-y-3 text-sm">{children}</div>}
    </div>
  )
}

/**
 * In percent. A new test starts with it, and it comes back when the mark is emptied or set to 0,
 * so a test isn't left without a mark.
 */
const USUAL_PASS_MARK = 80

function TestSetting({ builder, blocks }: LessonTestSettingsProps) {
  const { course, lesson, changeLesson } = builder
  const { id, test } = lesson
  // Comparing by identity works because the builder picks its lesson out of this same
  // course.lessons array.
  const isLast = course.lessons.at(-1) === lesson
  const questions = blocks.filter(isAutoMarked).length
  // The test is written as a whole, so whoever changes one value hands over the other as well. A
  // draw of undefined or 0 adds no key, which means that all questions are asked. With 10
  // questions, entering 4 stores { passMark: 80, draw: 4 }; entering 10 fails draw < questions and
  // stores { passMark: 80 }, so questions added later are asked too.
  const set = (passMark: number, draw?: number) =>
    changeLesson(id, { test: { passMark, ...(draw && { draw }) } })
  return (
    <Setting
      title="Checkpoint test"
      hint={
        !test
          ? 'Lock the lessons after this one until its questions are passed.'
          : isLast
            ? "It's the last lesson, so nothing comes after it to lock."
            : 'Later lessons open when they pass: the pass mark, and every must-know right.'
      }
      on={Boolean(test)}
      onChange={on =>
        changeLesson(id, on ? { test: { passMark: USUAL_PASS_MARK }, lock: undefined } : { test: undefined })
      }
    >
      {test && (
        <>
          <span className="flex items-center gap-2">
            Pass mark
            <NumberInput
              label="Pass mark (%)"
              width={86}
              suffix="%"
              max={100}
              step={1}
              value={test.passMark}
              onChange={mark => set(mark || USUAL_PASS_MARK, test.draw)}
            />
          </span>
          <span className="flex items-center gap-2">
            Ask
            <NumberInput
              label="Questions asked per try"
              width={72}
              step={1}
              placeholder={questions ? String(questions) : 'all'}
              value={test.draw}
              onChange={draw => set(test.passMark, draw && draw < questions ? draw : undefined)}
            />
            of {questions} per try
          </span>
          <TriesField builder={builder} />
          <InfoTip label="About this test">
            Answers are shuffled for each learner on every try. With fewer asked than written, each try draws
            a new set (must-knows always in). On a fail they see which lessons to read again, never which
            answers were wrong.
          </InfoTip>
          {!questions && (
            <p role="status" className="w-full text-warn">
              Add a quiz question or customer scenario: the test is marked on those.
            </p>
          )}
        </>
      )}
    </Setting>
  )
}

/**
 * Switching on stores a lock and the course's reviewers as the lesson's own rules; switching off
 * clears both, and with them the tries and averages set here. The fields in between change one
 * rule at a time.
 */
function ScoredSetting({ builder, blocks }: LessonTestSettingsProps) {
  const { course, lesson, changeLesson } = builder
  const { id, lock, rules: own } = lesson
  // For showing only: the lesson's own rules lie over the course's. With passAvg 3 in the course
  // and { minReviewers: 2 } in the lesson, the fields show 3 and 2, and the lesson still stores
  // just its minReviewers.
  const rules = { ...course.rules, ...own }
  const reviewers = rules.reviewers ?? 'M'
  // Worked out from the lesson and its blocks rather than stored as a flag, so the switch follows
  // whatever lock and rules are written below.
  const isOn = isScoredLesson(lesson, blocks)
  // Starts from the lesson's own rules, not from the merged ones above; otherwise one edit would
  // freeze the course's present values into the lesson.
  const setRules = (part: Change<LessonRules>) => changeLesson(id, ownRules(lesson, part))
  return (
    <Setting
      title="Scored on its own"
      hint={
        isOn
          ? 'They send this lesson in by itself; its reviewers score it with these rules.'
          : 'Off: its written and voice answers are scored with the whole course.'
      }
      on={isOn}
      onChange={on =>
        changeLesson(
          id,
          on
            ? { lock: 'passed', rules: { reviewers: course.rules.reviewers ?? 'M' } }
            : { lock: undefined, rules: undefined },
        )
      }
    >
      <ChoicePills
        label="Later lessons"
        dropdown
        className="w-80 max-w-full"
        items={LOCKS}
        value={lock ?? 'none'}
        onChange={next =>
          changeLesson(id, {
            lock: next === 'none' ? undefined : next,
            // without either it would be scored with the course again
            ...(next === 'none' && !own && { rules: { reviewers } }),
          })
        }
      />
      <FormSelect
        aria-label="Who scores it"
        className="w-60"
        value={reviewers}
        options={REVIEWER_OPTIONS}
        onChange={who => setRules({ reviewers: (who || 'M') as typeof reviewers })}
      />
      <span className="flex items-center gap-2">
        Reviewers
        <NumberStepper
          steppers
          label="Reviewers"
          min={1}
          max={5}
          value={rules.minReviewers ?? 1}
          onChange={minReviewers => setRules({ minReviewers })}
        />
      </span>
      <span className="flex items-center gap-2">
        Pass at
        <NumberStepper
          steppers
          label="Pass at"
          min={1}
          max={10}
          step={0.5}
          value={rules.passAvg ?? 3}
          onChange={passAvg => setRules({ passAvg })}
        />
      </span>
      {(rules.minReviewers ?? 1) > 1 && (
        <span className="flex items-center gap-2">
          Each reviewer must reach it
          <ToggleSwitch
            label="Each reviewer must reach it"
            on={Boolean(rules.eachReviewer)}
            onChange={() => setRules({ eachReviewer: !rules.eachReviewer })}
          />
        </span>
      )}
      <TriesField builder={builder} />
    </Setting>
  )
}

/**
 * The first of each pair is the value, the second its label. 'none' exists for the pills alone:
 * the lesson stores undefined for it. The const assertion keeps the values as literal types, so
 * that what is picked fits the lock field.
 */
const LOCKS = [
  ['none', 'Nothing waits'],
  ['submitted', "Later lessons wait until it's sent in"],
  ['passed', 'Later lessons wait until it passes'],
] as const

/** What a lesson doesn't say itself, the course says. */
function ownRules({ rules = {} }: CourseLesson, part: Change<LessonRules>): Change<CourseLesson> {
  const next = withChange(rules, part)
  // An empty object would still be truthy, and both OpensAfter and the lock choice read the mere
  // presence of rules as a sign of separate scoring. So once no key is left, rules itself goes.
  return { rules: Object.keys(next).length ? next : undefined }
}

/**
 * Used by the test and by separate scoring alike. The value is the lesson's own limit, and the
 * course's limit appears just as the placeholder: 3 where the course allows 3, ∞ where it sets
 * none.
 */
function TriesField({ builder: { course, lesson, changeLesson } }: { builder: CourseBuilder }) {
  return (
    <span className="flex items-center gap-2">
      Tries
      <NumberInput
        label="Tries for this lesson"
        width={72}
        step={1}
        max={999}
        placeholder={String(course.rules.maxAttempts ?? '∞')}
        value={lesson.rules?.maxAttempts}
        onChange={maxAttempts => changeLesson(lesson.id, ownRules(lesson, { maxAttempts }))}
      />
    </span>
  )
}

/** Which earlier tests and scored lessons must be passed first. */
function OpensAfter({ builder: { course, lesson, changeLesson } }: { builder: CourseBuilder }) {
  const { id, requires = [] } = lesson
  // The slice ends before the lesson itself, so the one at index 2 can pick from indexes 0 and 1.
  // Of those, lessons without a test, a lock or rules of their own are left out, as there is
  // nothing separate to pass in them.
  const earlier = course.lessons
    .slice(0, course.lessons.indexOf(lesson))
    .filter(({ test, lock, rules }) => test || lock || rules)
  return (
    <div className="flex flex-wrap items-center gap-2 py-3 text-sm">
      <span className="mr-2 font-medium">Opens after passing</span>
      {earlier.map(({ id: own, t }) => {
        const isOn = requires.includes(own)
        return (
          <button
            key={own}
            type="button"
            aria-pressed={isOn}
            onClick={() => {
              const next = toggled(requires, own)
              // With the last one switched off the field is cleared instead of holding an empty
              // list, which reads the same through the default of requires above.
              changeLesson(id, { requires: next.length ? next : undefined })
            }}
            className={mergeClasses(TOOLBAR_BUTTON, isOn && 'border-violet bg-violet-soft text-violet-ink')}
          >
            {t || 'Untitled'}
          </button>
        )
      })}
      {!earlier.length && <span className="text-muted">No earlier test or scored lesson yet.</span>}
    </div>
  )
}
