/*
 * Edits the rules for passing a whole course in one dialog. Fields of the course itself go through
 * change and those inside course.rules through changeRules; both update the builder's unsaved
 * copy, and the controls show the new value on the next render. Which rows appear depends on the
 * kind of course and on its blocks, so adding a block can bring up rules that weren't there
 * before. ReviewRules holds the part about people who check answers, while tries and due date are
 * there for every course.
 */
import type { ReactNode } from 'react'
import type { CourseRules } from '../../../model/training/course'
import { isAutoMarked, isMock, isPersonScored } from '../../../model/training/lessons'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { FormSelect } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { NumberStepper } from '../../ui/inputs/number-inputs'
import { COURSE_AUDIENCES, EVERYONE, REVIEWER_OPTIONS } from '../choices'
import { LimitRow, RuleRow } from './rule-row'
import type { CourseBuilder } from './use-course-builder'

interface RulesDialogProps {
  builder: CourseBuilder
  open: boolean
  /**
   * Called by Done and by closing alike; neither applies nor discards anything.
   */
  onClose(): void
}

/** How somebody passes the course. */
export function RulesDialog({ builder, open, onClose }: RulesDialogProps) {
  // Controls write as they are used, so there is no step that applies the dialog as a whole and
  // none that rolls it back. The changes still have to be saved or published from the builder. An
  // emptied limit, or one set to 0, arrives as undefined through LimitRow.
  const { course, change, changeRules } = builder
  // A track equal to EVERYONE is shown as the empty choice, and picking the empty choice stores
  // EVERYONE again. A track that isn't in COURSE_AUDIENCES is put in front of the options, so the
  // stored value can still be shown and isn't lost just by opening the dialog.
  const { kind, track, passMark, rules, blocks } = course
  // Decides on two things. When true, ReviewRules is shown; when false, the pass mark is shown
  // even without automatic questions. So a new, empty course has a pass mark, an evaluation
  // without automatic questions has review rules alone, and a course with both sorts of block has
  // both.
  const isChecked = kind === 'evaluation' || blocks.some(isPersonScored)
  return (
    <FormModal
      open={open}
      onClose={onClose}
      wide
      guard={false}
      title="Rules"
      desc="How someone passes. New attempts follow the latest published version."
      footer={<Button onClick={onClose}>Done</Button>}
    >
      <div>
        <RuleRow
          title="Course or evaluation"
          tip="An evaluation is a test: it always has someone checking the answers."
        >
          <ChoicePills
            label="Course or evaluation"
            items={[
              ['course', 'Course'],
              ['evaluation', 'Evaluation'],
            ]}
            value={kind}
            onChange={next => change({ kind: next })}
          />
        </RuleRow>
        <RuleRow title="Who it's for">
          <FormSelect
            aria-label="Who it's for"
            className="w-44"
            placeholder="Everyone"
            value={track === EVERYONE ? '' : track}
            options={
              COURSE_AUDIENCES.includes(track) || track === EVERYONE
                ? COURSE_AUDIENCES
                : [track, ...COURSE_AUDIENCES]
            }
            onChange={team => change({ track: team || EVERYONE })}
          />
        </RuleRow>
        {(blocks.some(isAutoMarked) || !isChecked) && (
          <RuleRow
            title="Pass mark"
            tip="For questions marked automatically. Must-know questions must all be right as well."
          >
            <span className="flex items-center gap-3">
              <input
                type="range"
                aria-label="Pass mark"
                min={0}
                max={100}
                step={5}
                value={passMark}
                onChange={event => change({ passMark: Number(event.target.value) })}
                className="w-40 accent-(--violet)"
              />
              <span className="num w-11 text-right text-sm">{passMark}%</span>
            </span>
          </RuleRow>
        )}
      </div>
      {isChecked && <ReviewRules builder={builder} />}
      <RuleGroup title="Tries">
        <LimitRow
          title="Tries allowed"
          tip="Leave empty for no limit."
          placeholder="No limit"
          most={999}
          value={rules.maxAttempts}
          onChange={maxAttempts => changeRules({ maxAttempts })}
        />
        <LimitRow
          title="Wait between tries (hours)"
          placeholder="None"
          most={1000}
          value={rules.cooldownH}
          onChange={cooldownH => changeRules({ cooldownH })}
        />
      </RuleGroup>
      <RuleGroup title="Due date">
        <LimitRow
          title="Due within (working days)"
          tip="When it's given to someone (a new joiner: from when they're approved). Empty: no due date."
          placeholder="None"
          most={1000}
          value={rules.dueDays}
          onChange={dueDays => changeRules({ dueDays })}
        />
      </RuleGroup>
    </FormModal>
  )
}

/**
 * Defined below its first use, which works because RulesDialog reads it while rendering, after the
 * module has loaded.
 */
const RuleGroup = ({ title, desc, children }: { title: string; desc?: string; children: ReactNode }) => (
  <section className="border-line border-t pt-4">
    <h3 className="font-semibold text-sm">{title}</h3>
    {desc && <p className="text-compact text-muted">{desc}</p>}
    <div className="mt-1">{children}</div>
  </section>
)

/**
 * The value noBelow takes while "Any line scored 1 fails it" is on. The switch counts as on from 2
 * upwards and writes either 2 or 0. Unset reads as 0, so it is off and a click stores 2; a stored
 * 3 reads as on, a click stores 0, and the next one stores 2, not 3.
 */
const LOWEST_ALLOWED = 2

/**
 * The values after ?? are shown, not stored: an unset rule stays unset until its control is used.
 * ScoredSetting shows the same 'M', 1 and 3 for a lesson, so changing one here alone would make
 * the two disagree about a rule that nobody has set.
 */
function ReviewRules({ builder: { course, changeRules } }: { builder: CourseBuilder }) {
  const { blocks, rules } = course
  // An evaluation gets here even without a person-scored block. The average and the two switches
  // are then hidden, while who checks, how many and the review time stay. Hiding a row doesn't
  // clear its rule, so the value is back when such a block is added.
  const isScored = blocks.some(isPersonScored)
  return (
    <RuleGroup
      title="Checked by a person"
      desc="Written answers, voice pitches and mock calls go to these reviewers."
    >
      <RuleRow title="Who checks">
        <FormSelect
          aria-label="Who checks"
          className="w-60"
          value={rules.reviewers ?? 'M'}
          options={REVIEWER_OPTIONS}
          onChange={who => changeRules({ reviewers: (who || 'M') as NonNullable<CourseRules['reviewers']> })}
        />
      </RuleRow>
      <RuleRow title="How many must check it">
        <NumberStepper
          steppers
          label="How many must check it"
          min={1}
          max={5}
          value={rules.minReviewers ?? 1}
          onChange={minReviewers => changeRules({ minReviewers })}
        />
      </RuleRow>
      {isScored && (
        <RuleRow title="Average needed to pass" tip="Across the scored lines, e.g. 3 out of 4.">
          <NumberStepper
            steppers
            label="Average needed to pass"
            min={1}
            max={10}
            step={0.5}
            value={rules.passAvg ?? 3}
            onChange={passAvg => changeRules({ passAvg })}
          />
        </RuleRow>
      )}
      {blocks.some(isMock) && (
        <RuleRow title="Mock calls passed in a row">
          <NumberStepper
            steppers
            label="Mock calls passed in a row"
            min={1}
            max={10}
            value={rules.consecutive ?? 3}
            onChange={consecutive => changeRules({ consecutive })}
          />
        </RuleRow>
      )}
      {isScored && (
        <>
          <RuleRow
            title="Each reviewer must reach the average"
            tip="Off: the average across reviewers counts."
          >
            <ToggleSwitch
              label="Each reviewer must reach the average"
              on={Boolean(rules.eachReviewer)}
              onChange={() => changeRules({ eachReviewer: !rules.eachReviewer })}
            />
          </RuleRow>
          <RuleRow title="Any line scored 1 fails it">
            <ToggleSwitch
              label="Any line scored 1 fails it"
              on={(rules.noBelow ?? 0) >= LOWEST_ALLOWED}
              onChange={() =>
                changeRules({ noBelow: (rules.noBelow ?? 0) >= LOWEST_ALLOWED ? 0 : LOWEST_ALLOWED })
              }
            />
          </RuleRow>
        </>
      )}
      <LimitRow
        title="Review within (hours)"
        tip="Past this, the review is flagged and the course's owners are told. Learners see when to expect it."
        placeholder="24"
        most={1000}
        value={rules.reviewSlaH}
        onChange={reviewSlaH => changeRules({ reviewSlaH })}
      />
    </RuleGroup>
  )
}
