/*
 * Connects an account for outreach, or changes, tests and disconnects one. The outer dialog holds
 * the channel and the inner form works on it through useConnection, which keeps the entries, the
 * loaded lists and the step under way. A first save hands the new channel up, which comes back
 * down as a prop and turns the form from connecting into editing, without closing it.
 */
import { useState } from 'react'
import type { OutreachChannel } from '../../../model/outreach/channel'
import { Button } from '../../ui/button'
import { DialogForm } from '../../ui/form/dialog-form'
import { Field } from '../../ui/form/field'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { ConfigField } from './config-field'
import { type Connecting, fieldsOf } from './connecting'
import { ResultAddress } from './result-address'
import { TestBox } from './test-box'
import { useConnection } from './use-connection'

interface OutreachChannelDialogProps {
  connecting: Connecting
  open: boolean
  onClose(): void
  onSaved(): Promise<void>
}

export function OutreachChannelDialog({ connecting, open, onClose, onSaved }: OutreachChannelDialogProps) {
  // The channel from the props is only the starting value; after that the dialog's own state
  // decides whether this is a new or a saved account.
  const { kind, provider } = connecting
  // a new one stays open once it's saved, to be tested
  const [channel, setChannel] = useState(connecting.channel)
  const isWhatsApp = kind === 'whatsapp'
  return (
    <FormModal
      wide
      open={open}
      onClose={onClose}
      title={channel?.name ?? `Connect ${isWhatsApp ? 'WhatsApp Business' : provider?.label}`}
      desc={
        isWhatsApp
          ? "Uses Meta's WhatsApp Business Platform (Cloud API) with your own number."
          : provider?.setup
      }
    >
      <ConnectionForm
        connecting={{ kind, provider, channel }}
        onClose={onClose}
        onSaved={async saved => {
          // A call without a channel leaves the shown one alone. With one, the title takes its
          // name and the form gains Save, Disconnect and the test.
          if (saved) setChannel(saved)
          await onSaved()
        }}
      />
    </FormModal>
  )
}

interface ConnectionFormProps extends Pick<OutreachChannelDialogProps, 'connecting' | 'onClose'> {
  /**
   * Wider than the dialog's own onSaved: the form also passes on the channel it got, which the
   * dialog keeps for itself.
   */
  onSaved(channel?: OutreachChannel): Promise<void>
}

/**
 * The rest, onClose and onSaved, goes to useConnection as one object.
 */
function ConnectionForm({ connecting, ...done }: ConnectionFormProps) {
  const { kind, provider, channel } = connecting
  const connection = useConnection(connecting, done)
  const { name, setName, key, setKey, config, lists, doing, error } = connection
  // Holds for any step under way, so saving, loading lists and disconnecting can't overlap. The
  // form itself shows as busy for a save alone.
  const isBusy = doing !== ''
  // A new account needs a key that isn't blank; a saved one can be saved with the key left empty.
  // Choices loaded from the account go before the ones the field brings along, which serve until
  // the lists are loaded.
  return (
    <DialogForm
      busy={doing === 'save'}
      error={error}
      disabled={isBusy || (!channel && !key.trim())}
      label={channel ? 'Save' : 'Connect'}
      cancel="Close"
      onClose={done.onClose}
      onSave={connection.save}
      aside={
        channel && (
          <Button
            variant="ghost"
            className="text-bad sm:mr-auto"
            disabled={isBusy}
            onClick={connection.remove}
          >
            Disconnect
          </Button>
        )
      }
    >
      <Field label="Name">
        <FormInput maxLength={60} value={name} onChange={setName} />
      </Field>
      <Field
        label={kind === 'whatsapp' ? 'Access token' : (provider?.keyLabel ?? 'API key')}
        hint={
          channel?.keySet
            ? `Saved (${channel.keySet}). Paste a new one only to replace it.`
            : 'Kept encrypted. Nobody can read it back, not even owners.'
        }
      >
        <FormInput type="password" autoComplete="off" value={key} onChange={setKey} />
      </Field>
      {provider?.lists && (
        <Button
          variant="outline"
          className="justify-self-start"
          disabled={isBusy || !(channel || key.trim())}
          onClick={connection.loadLists}
        >
          {doing === 'lists' ? 'Loading…' : 'Load my agents and numbers'}
        </Button>
      )}
      {fieldsOf(connecting).map(field => (
        <ConfigField
          key={field.key}
          field={field}
          choices={(field.list && lists[field.list]) || field.choices}
          isStored={Boolean(channel?.hookSecretSet)}
          value={config[field.key] ?? ''}
          onChange={value => connection.fill(field.key, value)}
        />
      ))}
      {channel?.hook && <ResultAddress address={channel.hook} provider={provider?.label ?? 'the provider'} />}
      {channel && <TestBox kind={kind} connection={connection} />}
    </DialogForm>
  )
}
