/*
 * The form for a new address or a change to an existing one, for webhooks and chats alike. What is
 * typed and ticked lives in local state, filled once from the target on mounting, and goes to the
 * server in a single save. The answer is handed to onSaved, where TargetList closes the form and
 * takes over the new overview. The stored address is never put in the field: only its hint is
 * shown, and an empty field means that it stays as it is.
 */
import { Check } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import type { ConnectorsOverview } from '../../../model/connectors/overview'
import type { ConnectorTarget, TargetKind } from '../../../model/connectors/targets'
import { groupBy } from '../../../model/group-by'
import type { AnswerOf } from '../../../model/rpc'
import { useTypingSaved } from '../../ui/back-layer'
import { Button } from '../../ui/button'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { InfoTip } from '../../ui/info-tip'
import { Spinner } from '../../ui/spinner'
import { connectorsApi } from '../connectors-api'
import { CheckRow } from '../kit/check-row'
import { choicesFor } from './choices'

interface TargetEditorProps {
  kind: TargetKind
  overview: ConnectorsOverview
  /** none for a new one */
  target?: ConnectorTarget
  /** how its address looks */
  placeholder: string
  onSaved(saved: AnswerOf<'connectors.target.save'>): void
  onCancel?: (() => void) | undefined
}

const SHORTEST_ADDRESS = 12
const NAMES = {
  webhook: 'e.g. New hires to Google Sheets',
  slack: 'e.g. #team-alerts',
  gchat: 'e.g. Managers space',
}

/** Where things are sent, and which. */
export function TargetEditor({ kind, overview, target, placeholder, onSaved, onCancel }: TargetEditorProps) {
  // Starts empty for an existing target too, so that a save without typing leaves the address
  // alone.
  const [typed, setTyped] = useState('')
  const [name, setName] = useState(target?.name ?? '')
  // A new chat starts with two alerts ticked and a new webhook with none, so a webhook can't be
  // saved before something is chosen.
  const [picked, pick] = useState(target?.events ?? (kind === 'webhook' ? [] : ['review', 'overdue']))
  const { busy, step } = useStep()
  const typingIsSaved = useTypingSaved()
  const isWebhook = kind === 'webhook'
  const choices = choicesFor(kind, overview)
  // Trimmed first, so spaces around a pasted address don't count towards its length and blanks
  // alone count as nothing typed.
  const url = typed.trim()
  // At least one choice is needed in both cases; the address only for a new target.
  const canSave = picked.length > 0 && (target !== undefined || url.length >= SHORTEST_ADDRESS)

  const save = () =>
    step('save', async () => {
      // An undefined id stands for a new target. enabled is carried over, so editing a paused
      // target doesn't resume it, while a new one starts enabled. The url key is added only when
      // something was typed.
      const saved = await connectorsApi.save({
        ...{ id: target?.id, kind, name: name.trim(), events: picked, enabled: target?.enabled ?? true },
        ...(url && { url }),
      })
      // Comes before onSaved, which can take this form off the screen. Neither runs if the save
      // throws, so the form stays with what was typed.
      typingIsSaved()
      onSaved(saved)
      toast.success(target ? 'Saved.' : 'Connected. Send a test to check it.')
    })
  return (
    <form
      noValidate
      data-tour="tg-form"
      className="grid grid-cols-1 gap-4"
      onSubmit={event => {
        // Without this the browser would submit the form itself and reload the page.
        event.preventDefault()
        // The same condition as on the submit button, for a submit that doesn't come from pressing
        // it. It also keeps a second one from starting during a save.
        if (canSave && !busy) void save()
      }}
    >
      <Field label={isWebhook ? 'Address (URL)' : 'Webhook URL'} hint={addressHint(kind, target)}>
        <FormInput
          type="url"
          autoComplete="off"
          spellCheck={false}
          className="font-mono"
          placeholder={placeholder}
          value={typed}
          onChange={setTyped}
        />
      </Field>
      <Field label={isWebhook ? 'Name (for you)' : 'Channel or space (for you)'}>
        <FormInput maxLength={60} placeholder={NAMES[kind]} value={name} onChange={setName} />
      </Field>
      <fieldset>
        <div className="mb-1.5 flex items-center gap-1">
          <legend className="font-medium text-compact">
            {isWebhook ? 'Events to send' : 'Alerts to post'}
          </legend>
          {!isWebhook && (
            <InfoTip label="Who sees channel alerts">
              Everyone in that channel sees these, so pick only what the whole group should know. Each
              person's own emails and bell are not affected.
            </InfoTip>
          )}
          <span className="ml-auto text-compact">
            <LinkButton
              onClick={() => pick(picked.length === choices.length ? [] : choices.map(({ id }) => id))}
            >
              {picked.length === choices.length ? 'None' : 'All'}
            </LinkButton>
          </span>
        </div>
        <div className="overflow-clip rounded-md border border-line">
          {[...groupBy(choices, ({ group }) => group)].map(([group, own]) => (
            <div key={group} className="border-line border-t first:border-t-0">
              {group && (
                <h4 className="bg-surface px-3 py-1.5 font-medium text-2xs text-muted uppercase tracking-wide">
                  {group}
                </h4>
              )}
              {own.map(({ id, label, hint }) => (
                <CheckRow
                  key={id}
                  label={label}
                  hint={hint && <span className="font-mono text-xs">{hint}</span>}
                  checked={picked.includes(id)}
                  onChange={isOn => pick(now => (isOn ? [...now, id] : now.filter(one => one !== id)))}
                />
              ))}
            </div>
          ))}
        </div>
      </fieldset>
      <div className="flex justify-end gap-2">
        {onCancel && (
          <Button variant="outline" disabled={Boolean(busy)} onClick={onCancel}>
            Cancel
          </Button>
        )}
        <Button type="submit" disabled={Boolean(busy) || !canSave}>
          {busy ? <Spinner /> : <Check />}
          {target ? 'Save' : 'Connect'}
        </Button>
      </div>
    </form>
  )
}

/**
 * An existing target shows its current address hint, whatever its kind. For a new one only
 * webhooks get a hint; chats have their steps and placeholder instead.
 */
function addressHint(kind: TargetKind, target?: ConnectorTarget) {
  if (target)
    return (
      <>
        Now: <span className="font-mono">{target.urlHint}</span>. Leave empty to keep it.
      </>
    )
  return kind === 'webhook'
    ? 'Must start with https://. Addresses inside a private network are refused.'
    : undefined
}
