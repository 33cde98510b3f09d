import { render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { bootOf, conversation, messageFrom } from '../testing'
import { ConversationView } from './conversation-view'

test('a conversation behind the list of a phone finds its place once it is opened', async () => {
  fakeScreen(390)
  const messages = [1, 2, 3].map(id => messageFrom('Rafi', { id, clientId: `c${id}`, body: `Message ${id}` }))
  fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'chat.messages' ? { messages, older: false, newer: false } : null,
  }))
  const shown: string[] = []
  Element.prototype.scrollIntoView = vi.fn(function (this: Element) {
    shown.push(this.id)
  })
  Element.prototype.scrollTo = vi.fn()
  const channel = conversation('general', { unread: 2, lastRead: 1, lastId: 3 })
  const view = (isAway: boolean) => (
    <AppCtx value={{ go() {} } as unknown as AppContext}>
      <ConversationView
        {...{ channel, isAway, boot: bootOf([channel]), focusId: undefined }}
        {...{ onBack() {}, onThread() {}, onDetails() {} }}
      />
    </AppCtx>
  )
  const { rerender } = render(view(true))
  await screen.findByText('Message 3')
  expect(shown).toEqual([])
  rerender(view(false))
  expect(shown).toEqual(['chat-new'])
})
