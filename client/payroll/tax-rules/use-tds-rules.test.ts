/*
 * Checks that a tax rules answer asked for under one token isn't shown after the token has
 * changed.
 */
import { renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { setToken } from '../../core/identity'
import { fakeService } from '../../core/testing'
import { useTdsRules } from './use-tds-rules'

test('rules that come after a change of company stay with the company they are of', async () => {
  setToken('1.first')
  const service = fakeService(({ t }) => ({ ok: true, data: { years: [], canEdit: false, current: t } }))
  const before = renderHook(useTdsRules)
  before.unmount()
  // Nothing is awaited before this, so the first answer can only arrive once the second token is
  // set.
  setToken('2.second')
  const { result } = renderHook(useTdsRules)
  await waitFor(() => expect(result.current?.current).toBe('2.second'))
  expect(service.sent.map(({ t }) => t)).toEqual(['1.first', '2.second'])
})
