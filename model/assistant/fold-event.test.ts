/*
 * Folds short lists of events from an empty reply and checks what comes out; cards go through
 * `foldConfirms` the same way, from an empty record. The small builders fill in the fields that
 * the types demand, so that the tests spell out only what they are about.
 */
import { expect, test } from 'vitest'
import type { VexoConfirm, VexoStep } from './conversation'
import { foldConfirms, foldEvent, newReply } from './fold-event'
import type { VexoRunEvent } from './streams'

/**
 * `reduce` also passes an index and the array, which `foldEvent` ignores as it takes two
 * parameters; an optional third one there would receive the index.
 */
const after = (...events: VexoRunEvent[]) => events.reduce(foldEvent, newReply('r', 0))

const step = (id: string, state: VexoStep['state']): VexoRunEvent => ({
  t: 'step',
  id,
  label: `Step ${id}`,
  state,
  kind: 'find',
})
const act = (id: string): VexoRunEvent => ({
  t: 'act',
  id,
  module: 'time',
  label: '',
  page: 'time',
  params: {},
})
const pages = (...names: string[]): VexoRunEvent => ({
  t: 'sources',
  items: names.map(url => ({ url, title: `About ${url}` })),
})

test('a step goes on where it stands, a repeated act moves to the end', () => {
  const { steps, acts } = after(
    step('1', 'run'),
    step('2', 'run'),
    step('1', 'done'),
    act('a'),
    act('b'),
    act('a'),
    { t: 'acted', id: 'b', ok: false, error: 'Too late.', show: { page: 'time.leave', params: {} } },
  )
  // Step 1 was replaced where it stood, so it still comes before step 2.
  expect(steps.map(({ id, state }) => id + state)).toEqual(['1done', '2run'])
  expect(acts).toMatchObject([
    { id: 'b', ok: false, error: 'Too late.', show: { page: 'time.leave' } },
    { id: 'a', changes: [] },
  ])
})

test('an answer that starts over keeps what was done', () => {
  const reply = after({ t: 'text', d: 'Wrong' }, step('1', 'done'), { t: 'redo' }, { t: 'text', d: 'Right' })
  expect(reply).toMatchObject({ text: 'Right', steps: [{ id: '1' }] })
})

test('the first eight pages are named as sources, each once', () => {
  // Without the repeats nine pages are left, a to i, and the ninth is cut off.
  const { sources } = after(pages('a', 'b', 'a'), pages('b', 'c', 'd', 'e', 'f', 'g', 'h', 'i'))
  expect(sources?.map(({ url }) => url).join('')).toBe('abcdefgh')
})

test.each<[object, VexoConfirm['state']]>([
  [{ declined: true }, 'declined'],
  [{ ok: true }, 'done'],
  [{ ok: false, error: 'Too late.' }, 'failed'],
])('a card that comes back with %j is %s', (outcome, state) => {
  const card: VexoRunEvent = {
    t: 'confirm',
    id: '1',
    group: '',
    action: 'a',
    title: 'A',
    why: '',
    kind: 'danger',
  }
  const waiting = foldConfirms({}, card)
  expect(waiting).toMatchObject({ 1: { state: 'waiting', args: [] } })
  expect(foldConfirms(waiting, { t: 'confirmed', id: '1', ...outcome })).toMatchObject({ 1: { state } })
  // `toBe` asks for the very same object: an outcome for an unknown card must not produce a new
  // record.
  expect(foldConfirms(waiting, { t: 'confirmed', id: '2', ...outcome })).toBe(waiting)
})
