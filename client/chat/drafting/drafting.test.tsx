/*
 * Follows text both ways between message boxes and the assistant: an answer is cleaned and put
 * into a box, and a box's draft becomes a question. Two composers, a conversation and a thread,
 * are open at once, so the tests can tell which of them was meant. The chat target, set and read
 * outside the components, links a question to the place of its answer.
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { getChatTarget, setChatTarget } from '../../core/chat-target'
import { fakeScreen, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext } from '../../core/vexo'
import { ChatComposer } from '../composer/chat-composer'
import { writeDraft } from '../data/drafts'
import { ChatDraftBridge } from './chat-draft-bridge'
import { cleanReply } from './clean-reply'
import { useInsertIntoChat } from './use-insert-into-chat'

beforeEach(() => {
  fakeScreen()
  // Drafts and target are kept outside the rendered boxes, so they are reset between tests.
  for (const target of ['chat:1', 'thread:5']) writeDraft(target, undefined, true)
  setChatTarget('')
})

// The third case keeps its opening words: an introduction is cut only where a line break follows
// its colon.
test.each([
  ["Here's a draft for the channel:\n\n“Ship on Sunday.”", 'Ship on Sunday.'],
  ['Here is your message:\nSee [OPS-12](issue:12) and [the rota](time:3).', 'See OPS-12 and the rota.'],
  ["Here's the message: all in one line", "Here's the message: all in one line"],
  ['"We ship on Sunday."', 'We ship on Sunday.'],
  ['See [our page](https://padma.example)', 'See our page'],
])('of %j only the message is put in', (reply, message) => expect(cleanReply(reply)).toBe(message))

test('a draft goes into the box it was written for, or the open one, and says so until it is sent', () => {
  const onSend = vi.fn()
  // Can be called outside a component because it uses no hooks itself and only returns a function.
  const insert = useInsertIntoChat()
  openBoxes(fakeVexo(), onSend)
  const [conversation, thread] = screen.getAllByRole<HTMLTextAreaElement>('textbox')
  const put = (target: string, text: string) => {
    setChatTarget(target)
    act(() => insert(text))
    return [conversation?.value, thread?.value]
  }
  // Only the box with the very target takes the text.
  expect(put('thread:5', 'In the thread')).toEqual(['', 'In the thread'])
  // No box takes 'chat:gone', so the text is offered again to 'chat:open', which the conversation
  // takes and the thread leaves alone.
  expect(put('chat:gone', 'Here')).toEqual(['Here', 'In the thread'])
  // With no target set the offer goes to 'chat:*', and both boxes take it.
  expect(put('', 'Everywhere')).toEqual(['Everywhere', 'Everywhere'])
  expect(screen.getAllByText('Drafted with Vexo · edit it, then send')).toHaveLength(2)
  fireEvent.click(screen.getAllByRole('button', { name: 'Send' })[0] as HTMLElement)
  expect(onSend).toHaveBeenCalledWith(expect.objectContaining({ body: 'Everywhere', vexo: true }))
  // Sending clears the note of the first box only; the thread still holds its draft.
  expect(screen.getAllByText('Drafted with Vexo · edit it, then send')).toHaveLength(1)
})

test('help is offered only where there is some, and asks for this very box', () => {
  const ask = vi.fn<Vexo['ask']>()
  openBoxes(fakeVexo({ ask }))
  const [field] = screen.getAllByRole('textbox') as [HTMLElement]
  const improve = () => screen.queryByRole('button', { name: 'Improve with Vexo' })
  // Nothing here for the built-in answers to mend, so the button stays away.
  fireEvent.change(field, { target: { value: 'We ship on Sunday.' } })
  expect(improve()).toBeNull()
  fireEvent.change(field, { target: { value: 'pls ship on sunday' } })
  fireEvent.click(improve() as HTMLElement)
  // The click reaches `ask` by way of an event, so this also shows that the bridge is listening.
  expect(ask).toHaveBeenCalledWith(expect.stringContaining('for #General. My draft: "pls ship on sunday".'))
  expect(getChatTarget()).toBe('chat:1')
})

function openBoxes(vexo: Vexo, onSend = vi.fn()) {
  const box = {
    where: '#General',
    placeholder: 'Write',
    people: [],
    members: [],
    canMentionAll: false,
    onSend,
  }
  render(
    <VexoContext value={vexo}>
      <ChatDraftBridge />
      <ChatComposer target="chat:1" {...box} />
      <ChatComposer target="thread:5" {...box} />
    </VexoContext>,
  )
}
