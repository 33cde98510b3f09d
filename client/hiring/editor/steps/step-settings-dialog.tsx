/*
 * Edits a copy of one test step in a dialog and hands it to the editor as a whole on "Done".
 * Closing in another way drops the copy, so the job keeps its old values. Settings that are
 * switched off are left out of the step instead of being stored as zero or empty text. The pass
 * mark can be chosen only when the step has a block that is marked automatically.
 */
import { useState } from 'react'
import { isAutoMarked, type TestStep } from '../../../../model/hiring/steps'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { DialogForm } from '../../../ui/form/dialog-form'
import { Field } from '../../../ui/form/field'
import { FormInput } from '../../../ui/form/form-entries'
import { FormModal } from '../../../ui/form/form-modal'
import { TipField } from '../../../ui/form/tip-field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { ApplicantNoteEditor } from '../../kit/applicant-note-editor'
import type { StepsEditor } from './use-steps-editor'

/**
 * In minutes. "No time limit" is offered apart from these, as 0.
 */
const TIMER_CHOICES = [5, 10, 15, 20, 30]
const PASS_MARK_CHOICES = [50, 60, 70, 80]

/** A test's name, clock and pass mark; nothing reaches the job before "Done". */
export function StepSettingsDialog({ step, editor }: { step: TestStep; editor: StepsEditor }) {
  // The step is read once, when the dialog mounts. The parent gives the dialog the step's id as
  // key, so another step starts with a fresh draft.
  const [draft, setDraft] = useState(step)
  const { t, minutes = 0, passMark = 0, intro, introBn, randomise = false, blocks } = draft
  // An empty id matches no step, which takes the dialog off the screen.
  const close = () => editor.setSettings('')
  /** what doesn't apply is absent */
  const set = <Name extends keyof TestStep>(name: Name, value: TestStep[Name] | '' | 0) => {
    // The old value is taken out first and put back only if the new one is truthy. Choosing 0 for
    // the timer thus leaves a draft with no `minutes` at all, and the default of 0 above selects
    // "No time limit" again.
    const { [name]: _before, ...others } = draft
    setDraft((value ? { ...others, [name]: value } : others) as TestStep)
  }
  // A length that isn't among the choices is added so that it shows as selected: 12 gives 5, 10,
  // 12, 15, 20, 30. The Set avoids offering 10 twice, and the comparison is needed because a plain
  // sort would order numbers as text, with 10 before 5. Once another time is picked, the 12 is
  // gone from the list.
  const timers = [...new Set([...TIMER_CHOICES, ...(minutes ? [minutes] : [])])].sort(
    (one, other) => one - other,
  )
  return (
    <FormModal open onClose={close} title="Step settings" wide>
      <DialogForm
        busy={false}
        error=""
        label="Done"
        disabled={!t.trim()}
        onClose={close}
        onSave={() => {
          // The draft replaces the step with the same id, blocks included. The name is trimmed
          // here, not while typing, so spaces between words can be entered.
          editor.changeStep({ ...draft, t: t.trim() })
          close()
        }}
      >
        <Field label="Name applicants see">
          <FormInput
            autoFocus
            value={t}
            maxLength={60}
            placeholder="e.g. Short quiz"
            onChange={next => setDraft({ ...draft, t: next })}
          />
        </Field>
        <TipField
          label="Timer"
          tip="Timed steps start a clock when the applicant opens them and save what they have when it runs out. Tab switches are logged, never failed."
        >
          <ChoicePills
            label="Timer"
            dropdown={false}
            items={[[0, 'No time limit'] as const, ...timers.map(n => [n, `${n} min`] as const)]}
            value={minutes}
            onChange={n => set('minutes', n)}
          />
        </TipField>
        <p className={`text-compact ${minutes ? 'text-warn' : 'text-muted'}`}>
          {minutes
            ? `Timed: applicants get ${minutes} minutes and see a countdown. Pick No time limit to take it off.`
            : "No time limit: no countdown, and leaving the screen isn't noted."}
        </p>
        <TipField
          label="Pass mark"
          tip="The share of auto-marked points needed to move on. Below it, the application waits for a reviewer, or is turned down if you switch that on in Review."
        >
          {blocks.some(({ type }) => isAutoMarked(type)) ? (
            <ChoicePills
              label="Pass mark"
              dropdown={false}
              items={[[0, 'None'] as const, ...PASS_MARK_CHOICES.map(n => [n, `${n}%`] as const)]}
              value={passMark}
              onChange={n => set('passMark', n)}
            />
          ) : (
            <p className="text-muted text-sm">Add a quiz, scenario, number or typing block to set one.</p>
          )}
        </TipField>
        <ApplicantNoteEditor
          intro={intro}
          introBn={introBn}
          onChange={(text, bangla) => {
            // Both languages are taken out before the filled ones go back in, so clearing a note
            // removes its field.
            const { intro: _en, introBn: _bn, ...others } = draft
            setDraft({ ...others, ...(text && { intro: text }), ...(bangla && { introBn: bangla }) })
          }}
        />
        <ToggleRow
          label="Shuffle the questions"
          hint="Each applicant gets a different order."
          on={randomise}
          onChange={on => setDraft({ ...draft, randomise: on })}
        />
      </DialogForm>
    </FormModal>
  )
}
