/*
 * Checks through promptsFor whether a given suggestion is offered to a given person on a page. The
 * rows cover roles, compliance permissions and the fallback for a page with nothing open to its
 * reader.
 */
import { expect, test } from 'vitest'
import type { Boot } from '../../../model/shell/boot'
import { promptsFor } from './page-prompts'

/**
 * Fills in just the parts of a Boot that these rows need, hence the cast. compliance is the
 * person's list of permissions there.
 */
const as = (role: string, compliance?: string[]) =>
  ({ me: { role, compliance, rules: { areas: {} } }, company: { plan: { modules: [] } } }) as unknown as Boot

test.each([
  ['docs.inbox', as('manager'), 'Remind people about unread documents', true],
  ['docs.inbox', as('member'), 'Remind people about unread documents', false],
  // a page with nothing for them has what every page has
  ['docs.inbox', as('member'), "What's overdue?", true],
  ['people.directory', as('member'), 'Who is still finishing joining?', false],
  ['documents.hub', as('manager'), 'Which staff are missing an NID on file?', false],
  ['documents.hub', as('admin'), 'Which staff are missing an NID on file?', true],
  ['compliance.tasks', as('manager', ['upload']), 'Remind owners of overdue tasks', false],
  ['compliance.tasks', as('member', ['see_all', 'notify']), 'Remind owners of overdue tasks', true],
])('on %s, %o is offered “%s”: %s', (page, boot, prompt, is) => {
  // isAnswered stays false, so a prompt marked as a change is missing only because of its need.
  expect(promptsFor(page, { boot, isAnswered: false }).includes(prompt)).toBe(is)
})
