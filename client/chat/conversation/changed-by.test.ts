/*
 * Checks that an edit and then a deletion of a message reach the quote of it inside another
 * message.
 */
import { expect, test } from 'vitest'
import { messageFrom } from '../testing'
import { changedBy } from './changed-by'

test('an answer quotes a message in its new words, and no longer once it is deleted', () => {
  const first = messageFrom('Rafi', { id: 1, body: 'At 3' })
  const quote = { id: 1, author: 'Rafi', body: 'At 3', deleted: false, files: 0 }
  // The quote points at the first message by its id of 1.
  const messages = [first, messageFrom('Lipi', { id: 2, quote })]
  const message = { ...first, body: 'At 4', edited: true }
  const edited = changedBy(messages, { t: 'chat.update', channelId: 'general', message }, 'me')
  expect(edited[1]?.quote?.body).toBe('At 4')
  // Goes on from the edited list, so the deletion must also clear the new words.
  const deleted = changedBy(edited, { t: 'chat.delete', channelId: 'general', id: 1 }, 'me')
  expect(deleted[1]?.quote).toMatchObject({ body: '', deleted: true })
})
