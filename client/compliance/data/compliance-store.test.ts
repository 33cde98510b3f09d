/*
 * Reads the store three times and checks what is left in it. The fake service answers by the mark
 * sent along: without one it gives everything, for '1' the changes, and for '2' that nothing is
 * new.
 */
import { expect, test } from 'vitest'
import type { RpcEnvelope } from '../../../model/rpc'
import { fakeService } from '../../core/testing'
import { complianceStore } from './compliance-store'

const record = (id: string, more: object = {}) => ({ id, ...more })
const lists = { tasks: [], reqs: [], files: [], names: {} }

test('what changed is laid over what is known, and a task takes its files along', async () => {
  const whole = {
    verC: '1',
    tasks: [record('a', { t: 'VAT return' }), record('b')],
    reqs: [record('ask', { task: 'b' })],
    files: [record('receipt', { task: 'a' }), record('lease', { task: 'b' })],
    names: { p1: 'Rafi' },
  }
  // Only 'b' is named as gone, yet its request 'ask' and its file 'lease' must go too. 'a' is
  // replaced where it stands, 'c' comes after it, and the names of both answers are kept.
  const changes = {
    ...lists,
    verC: '2',
    partly: true,
    tasks: [record('a', { t: 'VAT return of May' }), record('c')],
    names: { p2: 'Lipi' },
    gone: ['b'],
  }
  const answerTo = ({ args: [, since] }: RpcEnvelope) =>
    since === '2' ? { same: true } : since === '1' ? changes : whole
  fakeService(envelope => ({ ok: true, data: answerTo(envelope) }))
  // One after the other, as each read sends the mark that the one before it stored.
  for (const _read of ['whole', 'changes', 'same']) await complianceStore.reload()
  expect(complianceStore.data().boot).toMatchObject({
    tasks: [{ id: 'a', t: 'VAT return of May' }, { id: 'c' }],
    reqs: [],
    files: [{ id: 'receipt' }],
    names: { p1: 'Rafi', p2: 'Lipi' },
  })
})
