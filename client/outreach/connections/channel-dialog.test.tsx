/*
 * Walks through connecting a voice account in the dialog from start to end against a fake service.
 * The steps build on each other: the key unlocks the lists, the lists offer the assistant, the
 * first save gives the account an id, and the test call and second save use that id. What was sent
 * is checked at the end of each stage.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { OutreachChannel, VoiceAgentProvider } from '../../../model/outreach/channel'
import { fakeScreen, fakeService } from '../../core/testing'
import { OutreachChannelDialog } from './channel-dialog'

/**
 * Has one field filled from the account's lists and one optional secret, so both kinds of entry
 * are covered.
 */
const PROVIDER: VoiceAgentProvider = {
  ...{ id: 'vapi', label: 'Vapi', site: 'https://vapi.ai', setup: 'Make an assistant.', lists: true },
  fields: [
    { key: 'assistant', label: 'Assistant', hint: 'Who calls.', list: 'agents' },
    { key: 'hookSecret', label: 'Secret', hint: 'Proves it.', secret: true, optional: true },
  ],
}

test('a new account is connected with its key, then tested, and saved again without it', async () => {
  fakeScreen()
  let saved: Partial<OutreachChannel> = {}
  // Answers by function name; whatever isn't one of the three named ones is taken for a save.
  const service = fakeService(({ fn, args: [given] }) => {
    if (fn === 'outreach.channel.options')
      return { ok: true, data: { agents: [{ id: 'a1', label: 'Rupa' }] } }
    if (fn === 'outreach.channel.test') return { ok: true, data: 'attempt' }
    if (fn === 'outreach.channel.tested') return { ok: true, data: { isAsked: true, error: '' } }
    const { name, config } = given as OutreachChannel
    // The saved account comes back without the secret, with hookSecretSet alone to tell that there
    // is one.
    const { hookSecret: _secret, ...plain } = config
    saved = { id: 'c2', kind: 'voice', provider: 'vapi', name, config: plain, keySet: 'ends in 9999' }
    saved = { ...saved, enabled: true, missing: [] }
    // Another account stands first, so the dialog has to find the new one in the list and can't
    // just take the first.
    return {
      ok: true,
      data: [{ id: 'c1' }, { ...saved, hookSecretSet: true, hook: 'https://x.test/in/calls/k' }],
    }
  })
  const sent = (fn: string) => service.sent.filter(one => one.fn === fn).map(({ args }) => args)
  render(
    <OutreachChannelDialog
      open
      connecting={{ kind: 'voice', provider: PROVIDER }}
      onClose={() => {}}
      onSaved={async () => {}}
    />,
  )
  const connect = screen.getByRole<HTMLButtonElement>('button', { name: 'Connect' })
  // Nothing has been typed yet, and a new account can't be connected without a key.
  expect(connect.disabled).toBe(true)
  await userEvent.type(screen.getByLabelText('API key'), 'key-9999')
  await userEvent.click(screen.getByRole('button', { name: 'Load my agents and numbers' }))
  await userEvent.selectOptions(await screen.findByRole('combobox', { name: 'Assistant' }), 'Rupa')
  await userEvent.type(screen.getByLabelText(/Secret/), 'hush')
  await userEvent.click(connect)

  await userEvent.type(await screen.findByLabelText('Your phone number'), '01700000000{Enter}')
  expect(sent('outreach.channel.test')).toEqual([['c2', '01700000000']])
  await userEvent.click(await screen.findByRole('button', { name: 'Save' }))
  // The name was never typed: it is the provider's label.
  const plain = { kind: 'voice', provider: 'vapi', name: 'Vapi' }
  // The first save carries both secrets; the second has the id and neither of them, since nothing
  // new was pasted.
  expect(sent('outreach.channel.save')).toEqual([
    [{ ...plain, config: { assistant: 'a1', hookSecret: 'hush' }, secret: 'key-9999' }],
    [{ ...plain, id: 'c2', config: { assistant: 'a1' } }],
  ])
})
