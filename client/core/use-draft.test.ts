/*
 * Plays people who leave and return by unmounting useDraft and mounting it anew: each mount has
 * state of its own, so a text reaches a later one only through the stored draft.
 */
import { act, renderHook } from '@testing-library/react'
import { beforeEach, expect, test } from 'vitest'
import { useDraft } from './use-draft'

beforeEach(() => sessionStorage.clear())

test('what was typed waits for whoever left, under its own name, until it is sent', () => {
  const writing = open()
  act(() => writing.result.current.setText('The truck is late'))
  writing.unmount()
  expect(open('other').result.current.text).toBe('')

  const back = open()
  expect(back.result.current.text).toBe('The truck is late')
  act(() => back.result.current.setText(''))
  expect(open().result.current.text).toBe('')
})

test('what did not arrive comes back, also when they have left, but not over what they typed since', () => {
  const sending = open()
  sending.unmount()
  // The hook is unmounted by now, so its state shows nowhere; the text comes back because giveBack
  // also writes to the storage itself.
  act(() => sending.result.current.giveBack('The truck is late'))
  const back = open()
  expect(back.result.current.text).toBe('The truck is late')
  act(() => back.result.current.setText('It came'))
  // Storage and state both hold "It came", so giveBack replaces neither.
  act(() => back.result.current.giveBack('The truck is late'))
  expect(back.result.current.text).toBe('It came')
  expect(open().result.current.text).toBe('It came')
})

const open = (name = 'comment') => renderHook(() => useDraft(name))
