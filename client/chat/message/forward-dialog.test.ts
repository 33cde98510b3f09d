/*
 * Fixes the exact wording of a forwarded text for channels and direct messages, with one file and
 * with several.
 */
import { expect, test } from 'vitest'
import type { ChatChannel, ChatMessage } from '../../../model/chat/chat'
import { forwardedText } from './forward-dialog'

test('a forwarded message says where it comes from, and which files stayed there', () => {
  // Only the fields that forwardedText reads are filled in, hence the cast.
  const message = (...names: string[]) =>
    ({ author: 'Mina Akter', body: 'The drawings', files: names.map(name => ({ name })) }) as ChatMessage
  // The name already begins with #, and the result must still have just one.
  const channel = { kind: 'channel', name: '#Design' } as ChatChannel
  expect(forwardedText(message('One.pdf', 'Two.pdf'), channel)).toBe(
    'Forwarded from #Design, Mina Akter:\nThe drawings\n(2 files, shared in #Design)',
  )
  expect(forwardedText(message('One.pdf'), { kind: 'dm', name: '' } as ChatChannel)).toBe(
    'Forwarded from a direct message, Mina Akter:\nThe drawings\n(File: One.pdf, shared in a direct message)',
  )
})
