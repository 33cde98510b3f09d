/*
 * Shows the voice and WhatsApp accounts that are connected and offers ways to add another. A press
 * on an account row, a provider button or the WhatsApp entry stores what is to be connected in one
 * state value, and that value alone drives the dialog at the end. With a channel in it the dialog
 * edits that account, without one it sets up a new one. The lists are drawn straight from boot, so
 * a saved account appears here once the parent passes a newer boot; onSaved is handed to the
 * dialog for that moment.
 */
import { Bot, ChevronRight, Plus } from 'lucide-react'
import { useState } from 'react'
import type { OutreachBoot } from '../../../model/outreach/methods'
import { DialogFor } from '../../ui/dialog-for'
import { Card, Row, Section } from '../../ui/layout'
import { OutreachChannelDialog } from './channel-dialog'
import { OutreachChannelRow } from './channel-row'
import type { Connecting } from './connecting'

interface ConnectionsProps {
  /**
   * Read on each render and not copied into state, so there is no second list of accounts to keep
   * in step.
   */
  boot: OutreachBoot
  onSaved(): Promise<void>
}

/** The accounts that plans call and write through. */
export function Connections({ boot: { channels, providers }, onSaved }: ConnectionsProps) {
  // Undefined means that nothing is being connected; closing the dialog sets it back to that.
  const [opened, open] = useState<Connecting>()
  // Gives undefined for an id that no provider has. The row and the dialog then get no provider,
  // but the account is still listed.
  const providerOf = (id: string) => providers.find(provider => provider.id === id)
  const rows = (kind: Connecting['kind']) =>
    channels
      .filter(channel => channel.kind === kind)
      .map(channel => {
        const provider = providerOf(channel.provider)
        // The channel goes along, which is what tells an edit from a new connection: the buttons
        // below leave it out.
        const edit = () => open({ kind, provider, channel })
        return <OutreachChannelRow key={channel.id} channel={channel} provider={provider} onOpen={edit} />
      })
  const voices = rows('voice')
  return (
    <>
      <Section title="Voice agents">
        <Card>
          {voices.length ? (
            voices
          ) : (
            <p className="px-4 py-4 text-muted text-sm">None connected. Pick your provider below.</p>
          )}
        </Card>
        <div data-tour="out-providers" className="mt-3 grid grid-cols-1 gap-2 sm:grid-cols-2">
          {providers.map(provider => (
            <button
              key={provider.id}
              type="button"
              onClick={() => open({ kind: 'voice', provider })}
              className="flex items-center gap-3 rounded-lg border border-line bg-card px-4 py-3 text-left transition-colors hover:bg-hover"
            >
              <Bot aria-hidden="true" className="size-5 shrink-0 text-muted" />
              <span className="min-w-0 grow">
                <span className="block font-medium text-sm">{provider.label}</span>
                <span className="block truncate text-compact text-muted">
                  {provider.site.replace(/^https?:\/\//, '')}
                </span>
              </span>
              <Plus aria-hidden="true" className="size-4 shrink-0 text-faint" />
            </button>
          ))}
        </div>
      </Section>
      <Section title="WhatsApp Business">
        <Card>
          {rows('whatsapp')}
          <Row onClick={() => open({ kind: 'whatsapp' })}>
            <span className="grow font-medium text-sm">Connect a WhatsApp Business number</span>
            <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
          </Row>
        </Card>
      </Section>
      <DialogFor value={opened}>
        {(connecting, isOpen) => (
          <OutreachChannelDialog
            connecting={connecting}
            open={isOpen}
            onClose={() => open(undefined)}
            onSaved={onSaved}
          />
        )}
      </DialogFor>
    </>
  )
}
