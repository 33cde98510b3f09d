/*
 * Runs the namesake question against a host that answers yes or no: a yes leads to a second save
 * that carries the flag, a no hands the first refusal back to the caller.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { RpcError } from '../core/rpc'
import { setAskHost } from './ask'
import { saveName } from './ask-namesake'

afterEach(() => setAskHost(undefined))

test.each([true, false])('a name that a colleague has is saved only after a yes: %s', async yes => {
  setAskHost(async () => yes)
  const save = vi.fn(async (isMeant?: true) => {
    if (!isMeant) throw new RpcError('namesake', 'A colleague is called Nila Das already.')
    return 'saved'
  })
  expect(await saveName(save).catch((error: RpcError) => error.code)).toBe(yes ? 'saved' : 'namesake')
  expect(save).toHaveBeenCalledTimes(yes ? 2 : 1)
})
