import { expect, test } from 'vitest'
import { setToken } from '../../core/identity'
import { tokenStore } from '../../core/sign-in-storage'
import { fakeService } from '../../core/testing'
import { endSession } from './use-session'

test('whoever signs out leaves none of their companies open in this browser', async () => {
  const service = fakeService()
  for (const token of ['1.padma', '2.karim', '1.padma-again']) tokenStore.set(token)
  setToken('1.padma-again')
  await endSession()
  expect(service.sent.map(({ fn, t }) => [fn, t]).sort()).toEqual([
    ['auth.out', '1.padma'],
    ['auth.out', '1.padma-again'],
    ['auth.out', '2.karim'],
  ])
  tokenStore.set('1.next')
  await endSession()
  expect(service.sent).toHaveLength(4)
})
