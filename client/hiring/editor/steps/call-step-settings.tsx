import { Phone, X } from 'lucide-react'
import { useRef, useState } from 'react'
import { linkProblem } from '../../../../model/hiring/calls'
import {
  CALL_LENGTHS,
  defaultCallInvite,
  INVITE_PLACEHOLDERS,
  withCallDefaults,
} from '../../../../model/hiring/invite'
import type { Job } from '../../../../model/hiring/job'
import { CALL_MODES, type CallMode, type CallStep } from '../../../../model/hiring/steps'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { Field } from '../../../ui/form/field'
import { FormInput, FormTextArea } from '../../../ui/form/form-entries'
import { NativeSelect } from '../../../ui/form/native-select'
import { TipField } from '../../../ui/form/tip-field'
import { LabelledField } from '../../../ui/inputs/labelled-field'
import { TOOLBAR_BUTTON } from '../../../ui/toolbar'
import { KindIcon } from '../../../ui/workplace/palette'
import { PanelFrame } from '../../../ui/workplace/panel-frame'
import { PanelChips } from '../../kit/panel-chips'
import { InvitePreview } from './invite-preview'
import type { StepsEditor } from './use-steps-editor'

interface CallStepSettingsProps {
  step: CallStep
  editor: StepsEditor
  job: Job
}

/** How a live call is held, who is there, and what applicants are written. */
export function CallStepSettings({ step, editor, job }: CallStepSettingsProps) {
  const call = withCallDefaults(step)
  const { t, mode, minutes, panel, meetLink, place, group } = call
  const set = (part: Partial<CallStep>) => editor.changeStep({ ...step, ...part })
  return (
    <PanelFrame
      icon={<KindIcon icon={Phone} tone="good" />}
      title="Live call"
      tour="hiring.job.call"
      hint="You schedule each one from Interviews or the candidate."
      closeLabel="Close the call settings"
      remove={{ label: 'Delete step', run: () => editor.deleteStep(step) }}
      onClose={editor.close}
    >
      <Field label="Name applicants see">
        <FormInput value={t} maxLength={60} onChange={next => set({ t: next })} />
      </Field>
      <div data-tour="hcall-mode" className="grid gap-5">
        <TipField label="How">
          <ChoicePills
            label="How"
            items={Object.entries(CALL_MODES) as [CallMode, string][]}
            value={mode}
            onChange={next => set({ mode: next })}
          />
        </TipField>
        <Field label="Length">
          <NativeSelect value={minutes} onChange={n => set({ minutes: Number(n) })}>
            {CALL_LENGTHS.map(n => (
              <option key={n} value={n}>
                {n} min
              </option>
            ))}
          </NativeSelect>
        </Field>
      </div>
      <div data-tour="hcall-panel">
        <PanelChips value={panel} onChange={ids => set({ panel: ids })} />
      </div>
      <ExtraAddresses value={call.extraEmails} onChange={extraEmails => set({ extraEmails })} />
      {mode === 'video' && (
        <Field
          label="Meeting link"
          hint="A standing Google Meet link works for every call. You can change it per call when you schedule."
          error={linkProblem(meetLink)}
        >
          <FormInput
            type="url"
            value={meetLink}
            placeholder="https://meet.google.com/abc-defg-hij"
            onChange={link => set({ meetLink: link.trim() })}
          />
        </Field>
      )}
      {mode === 'in-person' && (
        <Field label="Place">
          <FormInput
            value={place}
            maxLength={160}
            placeholder="House 12, Road 5, Gulshan 1, Dhaka"
            onChange={next => set({ place: next })}
          />
        </Field>
      )}
      <TipField label="People per call">
        <ChoicePills
          label="People per call"
          items={[
            [1, 'One at a time'],
            [5, 'Up to 5'],
            [10, 'Up to 10'],
          ]}
          value={group?.max ?? 1}
          onChange={max => {
            const { group: _before, ...others } = step
            editor.changeStep(max > 1 ? { ...others, group: { max } } : others)
          }}
        />
      </TipField>
      <InviteText
        value={step.inviteText ?? defaultCallInvite(job.roleId)}
        onChange={inviteText => set({ inviteText })}
      />
      <InvitePreview step={step} job={job} />
    </PanelFrame>
  )
}

interface ListProps {
  value: string[]
  onChange(value: string[]): void
}

const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/

function ExtraAddresses({ value, onChange }: ListProps) {
  const [typed, setTyped] = useState('')
  const add = () => {
    const address = typed.trim().toLowerCase()
    if (!ADDRESS.test(address)) return
    if (!value.includes(address)) onChange([...value, address])
    setTyped('')
  }
  return (
    <LabelledField label="Also email" isSmall>
      <div className="flex flex-wrap items-center gap-1.5">
        {value.map(address => (
          <span key={address} className={TOOLBAR_BUTTON}>
            {address}
            <button
              type="button"
              aria-label={`Remove ${address}`}
              onClick={() => onChange(value.filter(one => one !== address))}
            >
              <X />
            </button>
          </span>
        ))}
        <FormInput
          type="email"
          value={typed}
          aria-label="Add an email"
          placeholder={value.length ? '' : 'name@company.com, then Enter'}
          className="min-w-48 flex-1"
          onBlur={add}
          onKeyDown={event => {
            if (event.key !== 'Enter' && event.key !== ',') return
            event.preventDefault()
            add()
          }}
          onChange={setTyped}
        />
      </div>
    </LabelledField>
  )
}

function InviteText({ value, onChange }: { value: string; onChange(text: string): void }) {
  const box = useRef<HTMLDivElement>(null)
  const insert = (key: string) => {
    const area = box.current?.querySelector('textarea')
    const [from, to] = [area?.selectionStart ?? value.length, area?.selectionEnd ?? value.length]
    const placeholder = `{{${key}}}`
    onChange(value.slice(0, from) + placeholder + value.slice(to))
    requestAnimationFrame(() => {
      area?.focus()
      area?.setSelectionRange(from + placeholder.length, from + placeholder.length)
    })
  }
  return (
    <div ref={box} data-tour="hcall-invite">
      <LabelledField label="Invite" isSmall>
        <div className="mb-2 flex flex-wrap gap-1.5">
          {Object.entries(INVITE_PLACEHOLDERS).map(([key, label]) => (
            <button key={key} type="button" className={TOOLBAR_BUTTON} onClick={() => insert(key)}>
              {label}
            </button>
          ))}
        </div>
        <FormTextArea
          rows={9}
          maxLength={4000}
          value={value}
          aria-label="Invite text"
          placeholder="While this is empty, they get the usual text below."
          className="font-mono text-compact sm:text-compact"
          onChange={onChange}
        />
      </LabelledField>
    </div>
  )
}
