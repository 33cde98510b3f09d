/*
 * Guides through connecting Gemini, with credentials made here and typed in there. All readers see
 * the address and the steps, while the part that lists, makes and removes credentials is mounted
 * for owners only, so others never send those calls. New credentials are held in the component's
 * state and shown once, and the list beside them is loaded again after each change.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import type { AiClient, AiClientCredentials } from '../../../model/ai-apps/methods'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { CopyField } from '../../ui/copy-field'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { sinceText } from '../since-text'
import { ServerAddress } from './server-address'
import { Steps } from './steps'

/** Gemini Enterprise can't register by itself: an owner makes credentials, and its admin types them in. */
export function GeminiCredentials({ url, isOwner }: { url: string; isOwner: boolean }) {
  return (
    <>
      <ServerAddress url={url} />
      <Steps
        steps={[
          isOwner
            ? 'Make credentials (the secret shows once)'
            : 'Ask an VexoKX owner to make credentials here',
          <>
            Your Gemini admin: <b>Manage team › Connected apps › Add MCP Server</b>, paste the address and
            credentials
          </>,
          'Each person connects from Gemini and signs in to VexoKX',
        ]}
      />
      {isOwner && <OwnersCredentials />}
    </>
  )
}

function OwnersCredentials() {
  // a list that doesn't come keeps nobody from making new ones
  const { data: clients = [], reload } = useLoaded(() => rpc('ai.client.list'))
  // The secret lives in this state alone and is gone when the component unmounts. While it is set
  // it also replaces the button, so a second set can't be made over a secret that isn't copied
  // yet.
  const [made, setMade] = useState<AiClientCredentials>()
  const { busy, step } = useStep()
  // The call and the reload are one step, so the button stays disabled until both are through.
  const make = () =>
    step('make', async () => {
      // Set before the reload, so the secret is on screen even if the list then fails to load.
      setMade(await rpc('ai.client.create', 'gemini'))
      await reload()
    })
  return (
    <div className="mt-5 space-y-4">
      {made ? (
        <MadeCredentials made={made} />
      ) : (
        <Button disabled={Boolean(busy)} onClick={make}>
          {busy && <Spinner />}
          Make credentials
        </Button>
      )}
      {clients.length > 0 && (
        <ul className="divide-y divide-line border-line border-t">
          {clients.map(client => (
            <ClientRow key={client.id} client={client} onRemoved={reload} />
          ))}
        </ul>
      )}
    </div>
  )
}

function MadeCredentials({ made }: { made: AiClientCredentials }) {
  // The labels serve as keys, as headings and as names for copying, and the fields appear in the
  // order written here.
  const fields = {
    'Client ID': made.clientId,
    'Client secret': made.clientSecret,
    'Authorization URL': made.authorizationUrl,
    'Token URL': made.tokenUrl,
    Scopes: made.scopes,
  }
  return (
    <>
      <dl className="space-y-3">
        {Object.entries(fields).map(([label, value]) => (
          <div key={label}>
            <dt className="mb-1.5 font-medium text-compact text-muted">{label}</dt>
            <dd>
              <CopyField value={value} label={label} what={label} mono />
            </dd>
          </div>
        ))}
      </dl>
      <NoteBox>Copy the secret now. It won't show again.</NoteBox>
    </>
  )
}

function ClientRow({
  client: { id, created, inUse },
  onRemoved,
}: {
  /**
   * inUse decides how the question is worded: removing credentials in use disconnects the people
   * who came through them, others merely stop working.
   */
  client: AiClient
  /**
   * Reloads the parent's list. The row doesn't take itself away.
   */
  onRemoved(): Promise<void>
}) {
  // Each row has its own step, so removing one set leaves the buttons of the others usable.
  const { busy, step } = useStep()
  async function remove() {
    const isSure = await ask({
      title: 'Remove these credentials?',
      body: inUse
        ? 'Everyone who connected Gemini with them is disconnected.'
        : "Gemini can't use them any more.",
      confirm: 'Remove',
      tone: 'danger',
    })
    // The call is sent only after a yes, and the message and reload follow only if the step
    // succeeded. After a no or a failure the row stays as it is.
    if (isSure && (await step('remove', () => rpc('ai.client.remove', id)))) {
      toast.success('Removed')
      await onRemoved()
    }
  }
  return (
    <li className="flex items-center gap-3 py-2.5">
      <span className="min-w-0 grow">
        <span className="block truncate font-mono text-compact">{id}</span>
        <span className="block text-muted text-xs">
          {sinceText(created)}
          {inUse && ' · in use'}
        </span>
      </span>
      <Button size="sm" variant="ghost" className="text-bad" disabled={Boolean(busy)} onClick={remove}>
        Remove
      </Button>
    </li>
  )
}
