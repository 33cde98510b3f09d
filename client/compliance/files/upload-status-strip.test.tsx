/*
 * Holds an upload open and checks that the strip names it after being mounted again, then empties
 * once it ends.
 */
import { act, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { fakeService } from '../../core/testing'
import { uploadFile } from './running-upload'
import { UploadStatusStrip } from './upload-status-strip'

test('a file that is on its way is named also on the part of a task opened meanwhile', async () => {
  fakeService(() => ({ ok: true, data: { same: true } }))
  // Replaced straight away by the promise's resolve, so the test decides when the save ends.
  let finish = () => {}
  const saving = new Promise<void>(resolve => {
    finish = resolve
  })
  const file = new File(['paid'], 'challan.pdf')
  // Not awaited here, as it cannot settle before finish is called.
  const sent = uploadFile(file, { from: 'documents' }, () => saving)

  // Mounted twice, because the running upload must live outside the component to survive this.
  const { unmount } = render(<UploadStatusStrip />)
  unmount()
  render(<UploadStatusStrip />)
  expect(screen.getByRole('status').textContent).toBe('Uploading challan.pdf…')
  finish()
  await act(() => sent)
  expect(screen.getByRole('status').textContent).toBe('')
})
