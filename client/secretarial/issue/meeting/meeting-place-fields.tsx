/*
 * Edits when and where the meeting takes place, one `changeMeeting` call per field. The end is
 * asked for only once the draft counts as decided. The mode settles which places are asked for: a
 * venue unless it is virtual, a link unless it is in person, so a hybrid meeting asks for both.
 * Changing the mode sends the mode alone, without touching the text of a field that goes out of
 * sight.
 */
import { isDecided } from '../../../../model/secretarial/issue/draft'
import { onClock } from '../../../core/own-clock'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { TimeInput } from '../../../ui/inputs/time-input'
import type { DecisionEditing } from '../use-decision-editor'

export function MeetingPlaceFields({ editing }: { editing: DecisionEditing }) {
  const { pack, changeMeeting } = editing
  // These defaults only fill the fields; none is written to the draft until somebody changes it. A
  // draft without a `mode` shows as in person, so other readers of `draft.meeting` have to expect
  // undefined there.
  const { time = '', end = '', mode = 'in person', venue = '', link = '' } = pack.draft.meeting
  return (
    <>
      <div className="grid grid-cols-2 gap-3">
        <Field label="Starts at">
          <TimeInput value={time} onChange={next => changeMeeting({ time: next })} />
        </Field>
        {isDecided(pack.draft) && (
          <Field label="Ended at">
            <TimeInput
              value={end}
              placeholder={onClock('12:30')}
              onChange={next => changeMeeting({ end: next })}
            />
          </Field>
        )}
      </div>
      <LabelledField isSmall label="Where">
        <ChoicePills
          label="Where"
          items={[
            ['in person', 'In person'],
            ['hybrid', 'Hybrid'],
            ['virtual', 'Video'],
          ]}
          value={mode}
          onChange={next => changeMeeting({ mode: next })}
        />
      </LabelledField>
      {mode !== 'virtual' && (
        <Field label="Venue">
          <FormTextArea rows={2} value={venue} onChange={next => changeMeeting({ venue: next })} />
        </Field>
      )}
      {mode !== 'in person' && (
        <Field label="Video link" hint="BSS-5: the notice says how to join and how attendance is recorded.">
          <FormInput
            value={link}
            placeholder="https://meet.example.com/board"
            onChange={next => changeMeeting({ link: next })}
          />
        </Field>
      )}
    </>
  )
}
