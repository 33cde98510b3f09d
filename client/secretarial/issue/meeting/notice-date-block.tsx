/*
 * Lets the notice date be worked out or picked, and says whether it gives enough notice. There is
 * no separate setting for the choice: a `noticeDate` in the draft means picked, none means
 * automatic. `noticeOf` works out the date and the days between, and `Verdict` puts the result
 * into words, with `noticeFault` going first.
 */
import { Check } from 'lucide-react'
import { noticeFault, noticeNeeded, noticeOf } from '../../../../model/secretarial/issue/notice'
import { needsEveryMember } from '../../../../model/secretarial/papers/numbering'
import { paperDate } from '../../../../model/secretarial/phrases'
import { pluralWord } from '../../../../model/words'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { NoteBox } from '../../../ui/note-box'
import { DateField } from '../../book/date-field'
import type { DecisionEditing } from '../use-decision-editor'

/** The day that the notice carries, and whether that's early enough. */
export function NoticeDateBlock({ editing }: { editing: DecisionEditing }) {
  const { draft, changeMeeting, pack, today } = editing
  const { stage, kind, date } = pack.draft
  // Choosing “Pick a date” starts from the automatic date, so the field isn't empty. Clearing that
  // field stores undefined, which leads back to “Automatic”.
  const { noticeDate } = draft.meeting
  // The meeting is emptied for this call so that a picked date can't enter it: both values
  // describe the automatic notice. The gap also settles which reason is shown after the call
  // stage. If 7 days are needed, a gap of 7 names the notice period, while a gap of 3 means that
  // the company's first day cut it short.
  const { automatic, gap } = noticeOf({ ...pack.draft, meeting: {} }, daysOf(editing))
  return (
    <LabelledField
      isSmall
      label="Notice date"
      hint="The date printed on the notice: the day it is sent. The meeting date above is written inside it."
    >
      <div className="grid gap-2.5">
        <ChoicePills
          label="Notice date"
          items={[
            ['automatic', 'Automatic'],
            ['picked', 'Pick a date'],
          ]}
          value={noticeDate ? 'picked' : 'automatic'}
          onChange={how => changeMeeting({ noticeDate: how === 'picked' ? automatic : undefined })}
        />
        {noticeDate ? (
          <DateField
            aria-label="Notice date"
            value={noticeDate}
            min={stage === 'call' ? today : undefined}
            max={date}
            onChange={day => changeMeeting({ noticeDate: day || undefined })}
          />
        ) : (
          <p className="text-sm">
            <strong className="font-semibold">{paperDate(automatic)}</strong> (
            {stage === 'call' && 'today, the day it goes out'}
            {stage !== 'call' &&
              (gap < noticeNeeded(kind)
                ? 'the day the company was incorporated'
                : `${noticeNeeded(kind)} days before the meeting, the notice period`)}
            )
          </p>
        )}
        <Verdict editing={editing} />
      </div>
    </LabelledField>
  )
}

/**
 * Shared by the three calls above and below, so that the date and its verdict rest on the same two
 * days.
 */
const daysOf = ({ pack, today }: DecisionEditing) => ({ today, founded: pack.context.C.co.incorporated })

function Verdict({ editing }: { editing: DecisionEditing }) {
  const { draft, context } = editing.pack
  const fault = noticeFault(draft, daysOf(editing))
  // A faulty date ends it here: the length of the notice isn't judged for a day that can't stand.
  if (fault) return <NoteBox>{fault}</NoteBox>
  // Takes the draft as it is, with a picked date if there is one, unlike the call in
  // `NoticeDateBlock`.
  const { gap, isShort } = noticeOf(draft, daysOf(editing))
  const needed = noticeNeeded(draft.kind)
  // The number picks the form: “1 day's notice”, “5 days' notice”.
  const notice = `${gap} ${pluralWord(gap, "day's", "days'")} notice`
  if (!isShort)
    return (
      <p className="flex items-start gap-1.5 text-compact text-good">
        <Check aria-hidden="true" className="mt-0.5 size-3.5 shrink-0" />
        {notice}: meets the {needed}-day rule ({draft.kind === 'board' ? 'BSS-1' : 'Act s.85'}).
      </p>
    )
  // What is left after this is a general meeting, since `WhenStep` doesn't show this block for a
  // circular.
  if (draft.kind === 'board')
    return (
      <NoteBox>
        Only {notice}: under {needed} needs a majority of the directors to agree; the minutes record it
        (BSS-1).
      </NoteBox>
    )
  return (
    <NoteBox>
      Only {notice}: under {needed} needs the written consent of{' '}
      {needsEveryMember(context) ? 'every member' : 'members with 95% of the votes'} (Act s.85). The consent
      form is in the pack.
    </NoteBox>
  )
}
