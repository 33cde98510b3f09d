/*
 * Holds what is typed about one account and runs the four things that can be done with it: loading
 * choices, saving, testing and removing. Each goes through act, which marks it as running, clears
 * the last error and turns a failure into text for the form. The typed key is kept apart from
 * config and is emptied after a successful save. A test has a second stage, in which the service
 * is polled until it reports the outcome.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { Choice, OutreachChannel } from '../../../model/outreach/channel'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { useTypingSaved } from '../../ui/back-layer'
import { errorMessage } from '../../ui/form/error-message'
import { useIdempotentSubmit } from '../../ui/use-idempotent-submit'
import type { Connecting } from './connecting'

type Action = 'lists' | 'save' | 'remove' | 'test'

/** What somebody types of an account, and the one thing at a time that is done with it. */
export function useConnection(
  { kind, provider, channel }: Connecting,
  { onSaved, onClose }: { onSaved(channel?: OutreachChannel): Promise<void>; onClose(): void },
) {
  const isWhatsApp = kind === 'whatsapp'
  // A saved name wins, then the provider's label. The field starts from this only once; later
  // changes of the channel do not overwrite what is typed.
  const [name, setName] = useState(
    channel?.name ?? (isWhatsApp ? 'WhatsApp Business' : (provider?.label ?? '')),
  )
  // Starts empty for a saved account as well. Left empty, it adds no secret to the save request,
  // so the service can tell an untouched key from a new one.
  const [key, setKey] = useState('')
  // Only a new account whose provider has a field called route begins with a value, twilio; the
  // others begin with an empty config.
  const [config, setConfig] = useState(
    channel?.config ?? (provider?.fields.some(field => field.key === 'route') ? { route: 'twilio' } : {}),
  )
  const [lists, setLists] = useState<Record<string, Choice[]>>({})
  const [phone, setPhone] = useState('')
  const [doing, setDoing] = useState<Action | ''>('')
  const [error, setError] = useState('')
  const forgetTyping = useTypingSaved()
  const { run: once } = useIdempotentSubmit()
  const { run: testOnce } = useIdempotentSubmit()

  // Never rejects because of work: the failure lands in error and doing is cleared either way.
  // Whatever work had left to do after the failing call is skipped, so a failed save keeps the
  // typed key.
  async function act(action: Action, work: () => Promise<void>) {
    setDoing(action)
    setError('')
    await work().catch(failure => setError(errorMessage(failure)))
    setDoing('')
  }
  return {
    ...{ name, setName, key, setKey, config, lists, phone, setPhone, doing, error },
    fill: (field: string, value: string) => setConfig(now => ({ ...now, [field]: value })),
    loadLists: () =>
      act('lists', async () =>
        setLists(await rpc('outreach.channel.options', provider?.id ?? '', key, channel?.id ?? '')),
      ),
    save: () =>
      act('save', async () => {
        const id = channel?.id
        const all = await once(() =>
          rpc('outreach.channel.save', {
            ...{ id, kind, provider: provider?.id ?? channel?.provider ?? 'meta', name, config },
            ...(key && { secret: key }),
          }),
        )
        // An existing account is found by its id. A new one has no id here yet, so the last of the
        // returned list is taken, which relies on the service putting it at the end.
        const saved = id ? all.find(one => one.id === id) : all.at(-1)
        // what is secret of it stays at the service
        setConfig(saved?.config ?? config)
        setKey('')
        forgetTyping()
        if (saved?.enabled) toast.success('Connected. Test it before switching plans on.')
        else toast(`Saved. To connect it, fill in: ${saved?.missing.join(', ')}.`)
        await onSaved(saved)
      }),
    test: () =>
      act('test', async () => {
        // The first call answers with the attempt, the second follows that attempt. Success is
        // told only after the wait, since an error found there throws past the toast.
        await untilAsked(await testOnce(() => rpc('outreach.channel.test', channel?.id ?? '', phone)))
        toast.success(
          isWhatsApp
            ? 'Test message sent. Check your WhatsApp.'
            : 'Test call on its way. Your phone should ring in a moment.',
        )
      }),
    async remove() {
      const isMeant = await ask({
        title: `Disconnect ${name || 'this account'}?`,
        body: `Plan steps that use it are skipped until you connect ${isWhatsApp ? 'a WhatsApp number' : 'a voice agent'} again. The key is deleted; past calls and messages stay in Activity.`,
        confirm: 'Disconnect',
        tone: 'danger',
      })
      if (!isMeant) return
      // If the service refuses, neither onSaved nor onClose is reached, so the dialog stays open
      // and shows the error.
      await act('remove', async () => {
        await rpc('outreach.channel.remove', channel?.id ?? '')
        toast.success('Disconnected.')
        await onSaved()
        onClose()
      })
    },
  }
}

/** The service that calls or writes is asked once the test is written down. Fails with what it says is wrong. */
async function untilAsked(attempt: string) {
  for (;;) {
    // The error is looked at before isAsked, so an answer that carries both counts as failed.
    // Otherwise the next question follows half a second later.
    const { isAsked, error } = await rpc('outreach.channel.tested', attempt)
    if (error) throw new Error(error)
    if (isAsked) return
    await new Promise(resolve => setTimeout(resolve, 500))
  }
}

export type Connection = ReturnType<typeof useConnection>
