/*
 * Checks that the message about a missing file follows the state of its save, using the hook alone
 * without any fields on the page.
 */
import { act, renderHook } from '@testing-library/react'
import type { FormEvent } from 'react'
import { expect, test } from 'vitest'
import type { OwnApplication } from '../use-application'
import { useForm } from './use-form'

const CV = { id: 'cv', kind: 'file', label: 'CV', required: true }
/**
 * Has no outbox: a submit that finds something missing returns before it would need one.
 */
const own = (file: object, state: 'waiting' | 'saved') =>
  ({
    application: { form: [CV], values: {}, files: file, limits: { uploadMb: 10 } },
    saves: { cv: { kind: 'file', question: 'cv', state, error: '' } },
  }) as unknown as OwnApplication

test('a file that was still on its way holds nobody back once it has arrived', async () => {
  const { result, rerender } = renderHook(sent => useForm(sent, () => {}), {
    initialProps: own({}, 'waiting'),
  })
  await act(() => result.current.submit({ preventDefault() {} } as FormEvent))
  expect(result.current.errorOf('cv')).toBe('This file is still on its way to us.')
  // Only the props change here. The question is still among the missed ones, so the message has to
  // go because the file is no longer missing.
  rerender(own({ cv: { name: 'cv.pdf' } }, 'saved'))
  expect(result.current.errorOf('cv')).toBe('')
})
