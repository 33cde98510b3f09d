/*
 * Checks how usePageParams keeps its params in step with the browser's history entry and address,
 * and that it leaves the entry of another page alone.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import { type Params, usePageParams } from './page-params'

/**
 * Writes an entry straight into the history, with state fields beside the params that the hook has
 * to carry along.
 */
const open = (page: string, params: Params) =>
  history.replaceState({ vkx: 3, sk: 'here', page, params }, '', `/?go=${page}&as=rafi`)

const show = (first: Params) =>
  renderHook(({ given }) => usePageParams('projects.issues', given), { initialProps: { given: first } })

beforeEach(() => open('projects.issues', {}))

test('a filter goes into the entry of the page, which keeps all else', () => {
  const { result } = show({})
  // The empty q and the undefined view are dropped from the params, the address and the entry
  // alike.
  act(() => result.current.setParams({ f: 'team.is.ops', q: '', view: undefined }))
  expect(result.current.params).toEqual({ f: 'team.is.ops' })
  expect(location.search).toBe('?go=projects.issues&f=team.is.ops&as=rafi')
  expect(history.state).toEqual({
    vkx: 3,
    sk: 'here',
    page: 'projects.issues',
    params: { f: 'team.is.ops' },
  })
})

test('opened again the page starts afresh; drawn anew it goes on where it was', () => {
  const { result, rerender } = show({})
  act(() => result.current.setParams({ q: 'rent' }))
  // A second mount picks up q from the history entry although it is given an empty object.
  expect(show({}).result.current.params).toEqual({ q: 'rent' })
  // The content is the same as before but the object is new, and that is enough to set the params
  // back to what is given.
  rerender({ given: {} })
  expect(result.current.params).toEqual({})
  expect(location.search).toBe('?go=projects.issues&as=rafi')
})

test('the entry of another page stays as it is', () => {
  // The entry now belongs to home, so the event below changes what the hook returns but not the
  // address.
  open('home', {})
  const { result } = show({ q: 'rent' })
  act(
    () =>
      void dispatchEvent(
        new CustomEvent('pj-url', { detail: { page: 'projects.issues', params: { q: 'tax' } } }),
      ),
  )
  expect(result.current.params).toEqual({ q: 'tax' })
  expect(location.search).toBe('?go=home&as=rafi')
})
