/*
 * Settles how a decision is taken and on which day. The kind can change only within its pair:
 * meeting or circulation for the board, AGM or EGM for the members. Most of what follows hangs on
 * it: the label of the date, the notice block, the switch for resolutions already signed. The
 * date, together with `today`, goes into `stageOf`, which tells the hint whether the pack calls a
 * meeting or records one.
 */
import type { NumberedKind } from '../../../../model/secretarial/book'
import { isGeneral } from '../../../../model/secretarial/issue/draft'
import { paperDate } from '../../../../model/secretarial/phrases'
import { Field } from '../../../ui/form/field'
import { ToggleRow } from '../../../ui/inputs/toggle-row'
import { NoteBox } from '../../../ui/note-box'
import { StepSection } from '../../../ui/step-section'
import { Tabs } from '../../../ui/tabs'
import { DateField } from '../../book/date-field'
import { type DecisionDraft, stageOf } from '../decision-draft'
import type { DecisionEditing } from '../use-decision-editor'
import { NoticeDateBlock } from './notice-date-block'

/** Whether people meet for it, and on which day. */
export function WhenStep({ editing, step }: { editing: DecisionEditing; step: number }) {
  const { draft, change, changeMeeting, today, view } = editing
  // With an `event` the other kind is disabled, but the current one isn't, so the choice made
  // stays in view. The date is never emptied from here: clearing the field sets it to `today`.
  const { kind, date, event } = draft
  const circulates = kind === 'circular'
  // Only a plain “no” closes the way by circulation. “unsure” leaves it open and brings up the
  // note below.
  const mayCirculate = view.s.circulation !== 'no'
  // Picking the current kind again does nothing, so it can't reset the date. Moving between a
  // meeting and circulation sets the date to today in the same change: a board meeting planned for
  // next week becomes a circular sent today. Going from AGM to EGM keeps the day.
  const choose = (next: NumberedKind) =>
    next !== kind && change({ kind: next, ...(!isGeneral(next) && { date: today }) })
  return (
    <StepSection
      step={step}
      title="How and when"
      hint={!isGeneral(kind) && 'At a board meeting, or by circulation among the directors.'}
    >
      <Tabs
        role="radiogroup"
        label="How it is decided"
        value={kind}
        onChange={id => choose(id as NumberedKind)}
        tabs={(isGeneral(kind) ? GENERAL : BOARD).map(way => ({
          ...way,
          disabled: way.id !== kind && (Boolean(event) || (way.id === 'circular' && !mayCirculate)),
        }))}
      />
      {circulates && view.s.circulation === 'unsure' && (
        <NoteBox>
          Your Articles must allow resolutions by circulation, with a signature quorum (BSS-6). Check them,
          then answer in Company.
        </NoteBox>
      )}
      <Field label={circulates ? 'Sent to directors on' : 'Meeting date'} hint={whatHappens(draft, today)}>
        <DateField value={date} onChange={day => change({ date: day || today })} />
      </Field>
      {!circulates && <NoticeDateBlock editing={editing} />}
      {circulates && !event && (
        <ToggleRow
          label="Already signed by the directors"
          hint="Record it now as passed."
          on={Boolean(draft.meeting.recordNow)}
          onChange={recordNow => changeMeeting({ recordNow })}
        />
      )}
    </StepSection>
  )
}

/**
 * The ids are handed to `choose` through a cast, so the compiler won't notice one that isn't a
 * `NumberedKind`. The same goes for `GENERAL`.
 */
const BOARD = [
  { id: 'board', label: 'At a meeting' },
  { id: 'circular', label: 'By circulation' },
]
const GENERAL = [
  { id: 'agm', label: 'AGM' },
  { id: 'egm', label: 'EGM' },
]

function whatHappens(draft: DecisionDraft, today: string) {
  const { kind, date } = draft
  // Any stage other than `call` counts as over. A meeting dated today can thus read “Held today”
  // or “the notice goes out now”, depending on what `stageOf` says.
  const isOver = stageOf(draft, today) !== 'call'
  if (kind === 'circular')
    return isOver
      ? 'Already signed by the directors: recorded now.'
      : "Goes to the directors now. Record it from the minute book once they've signed."
  // Today is named as such; an earlier day is written out by `paperDate`.
  return isOver
    ? `Held ${date === today ? 'today' : `on ${paperDate(date)}`}: the pack has the notice for the record and the minutes.`
    : `On ${paperDate(date)}: the notice goes out now. Record the decisions from the minute book after the meeting.`
}
