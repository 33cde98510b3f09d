/*
 * Holds the fields that differ by the channel of a step: the account and task for a call, the
 * account and template blanks for WhatsApp, subject and text for an email. All three take the same
 * props, so the row can swap one for another. They keep no state; each change goes up as a partial
 * step. Calls and WhatsApp share a picker that appears only when there is more than one account to
 * choose from.
 */
import { Plus } from 'lucide-react'
import type { OutreachChannel } from '../../../model/outreach/channel'
import { Button } from '../../ui/button'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { NoteBox } from '../../ui/note-box'
import type { StepProps } from './step-row'

export function CallStep({ step, place, channels, onChange }: StepProps) {
  return (
    <>
      <Through
        kind="voice"
        first="First voice agent"
        label={`Voice agent for step ${place}`}
        none="No voice agent connected yet. Connect one in Setup; until then this step is skipped."
        {...{ step, channels, onChange }}
      />
      <FormTextArea
        aria-label={`What the agent does in step ${place}`}
        placeholder="What the agent should do on the call: who it is calling for, what to ask, what to book."
        value={step.purpose ?? ''}
        onChange={purpose => onChange({ purpose })}
      />
    </>
  )
}

export function WhatsAppStep({ step, place, channels, onChange }: StepProps) {
  // The channels passed in cover both kinds of account, so voice agents have to be left out before
  // a first number is taken.
  const numbers = channels.filter(({ kind }) => kind === 'whatsapp')
  // The template shown is that of the chosen number. If the step names none, or one that is not in
  // the list, the first number stands in, as the picker's placeholder says. With no number at all
  // the sentence simply names no template.
  const template = (numbers.find(({ id }) => id === step.channelId) ?? numbers[0])?.config.template
  // A step without params shows no blanks until one is added. Their order is their meaning, so a
  // change replaces the value at its position in a copy: typing in blank 2 of two leaves blank 1
  // as it was.
  const { params = [] } = step
  return (
    <>
      <Through
        kind="whatsapp"
        first="First WhatsApp number"
        label={`WhatsApp number for step ${place}`}
        none="WhatsApp Business isn’t connected yet; until then this step is skipped."
        {...{ step, channels, onChange }}
      />
      <p className="text-compact text-muted">
        Sends your approved template{template && ` "${template}"`}. Fill its blanks in order:
      </p>
      <div className="flex flex-wrap gap-2">
        {params.map((value, at) => (
          <FormInput
            key={at}
            aria-label={`Template blank ${at + 1}`}
            placeholder={`Blank ${at + 1}`}
            className="w-40"
            value={value}
            onChange={typed => onChange({ params: params.with(at, typed) })}
          />
        ))}
        <Button
          variant="outline"
          className="h-11 border-dashed sm:h-10"
          onClick={() => onChange({ params: [...params, ''] })}
        >
          <Plus /> Add a blank
        </Button>
      </div>
    </>
  )
}

/**
 * Takes no channels, since an email step has no account to pick here. Missing subject and text are
 * shown as empty, which keeps the inputs controlled.
 */
export const EmailStep = ({ step, place, onChange }: StepProps) => (
  <>
    <FormInput
      aria-label={`Subject of step ${place}`}
      placeholder="Subject"
      value={step.subject ?? ''}
      onChange={subject => onChange({ subject })}
    />
    <FormTextArea
      rows={4}
      aria-label={`Text of step ${place}`}
      value={step.body ?? ''}
      onChange={body => onChange({ body })}
    />
  </>
)

interface ThroughProps extends Pick<StepProps, 'step' | 'channels' | 'onChange'> {
  /**
   * Narrows the accounts to those that can carry this step.
   */
  kind: OutreachChannel['kind']
  /**
   * The placeholder, which tells what is used while no account is picked.
   */
  first: string
  label: string
  /** what it means that there is none */
  none: string
}

/** Which account a step goes through, where there is a choice. */
function Through({ step, channels, onChange, kind, first, label, none }: ThroughProps) {
  const own = channels.filter(one => one.kind === kind)
  // The step can still be edited without an account; the note tells what becomes of it until one
  // is connected.
  if (!own.length) return <NoteBox>{none}</NoteBox>
  // One account leaves nothing to choose, and the step's channelId is not touched. From two on the
  // select appears, and an empty choice is stored as undefined instead of an empty string.
  if (own.length === 1) return null
  return (
    <FormSelect
      aria-label={label}
      placeholder={first}
      options={own.map(({ id, name }) => [id, name])}
      value={step.channelId ?? ''}
      onChange={channelId => onChange({ channelId: channelId || undefined })}
    />
  )
}
