/*
 * Renders a whole application whose only answer is a recording kept on the device, with the
 * service and the file store replaced by fakes. The service knows nothing of the recording, so the
 * review screen can only come from joining the two.
 */
import { render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { ApplicationRunner } from './application-runner'
import type { FileSave } from './saves/save'

const ID = '00000001-570d-4bcc-b5b2-3600fa4f18bf'
/**
 * Vitest moves vi.mock above the imports, so its factory may only use what vi.hoisted made. The
 * list is read when keptFiles is called, so a test has to fill it before it renders.
 */
const device = vi.hoisted(() => ({ files: [] as FileSave[] }))
vi.mock('./saves/kept-files', () => ({
  // a phone takes longer for it than the service for its answer
  keptFiles: () => new Promise(resolve => setTimeout(resolve, 100, device.files)),
  keepFile() {},
  keepSlice() {},
  forgetFile() {},
}))

// Storage and stubbed globals are shared by the tests of a file, so they are put back after each
// one.
afterEach(() => {
  localStorage.clear()
  vi.unstubAllGlobals()
})

test('whoever closed the page while they recorded their last answer comes back to a last look', async () => {
  fakeScreen(390)
  localStorage.setItem('vkx.c', `c_${'a1'.repeat(32)}`)
  const blocks = [{ id: 'v1', type: 'video', q: 'Say hello', required: true }]
  const application = {
    ...{
      id: ID,
      status: 'started',
      job: { title: 'Seller' },
      company: { name: 'Meghna', logo: '' },
      accent: '',
    },
    ...{ form: [], steps: [{ id: 's1', t: 'Short test', kind: 'assessment', blocks }], calls: [] },
    ...{ values: {}, files: {}, answers: {}, progress: { s1: {} }, limits: { uploadMb: 5 }, now: Date.now() },
  }
  // Only cand.app gets the application; other calls get 'silence'.
  fakeService(({ fn }) => (fn === 'cand.app' ? { ok: true, data: application } : 'silence'))
  // The recording belongs to block v1 through its question, isn't whole, and has 0 bytes sent.
  device.files = [
    {
      ...{ kind: 'file', id: 'r1', question: 'v1', name: 'v1.webm', type: 'video/webm', seconds: 0, at: 0 },
      ...{ slices: [new Blob(['hello'])], isWhole: false, upload: { id: '', sent: 0 } },
      ...{ state: 'waiting', error: '', fails: 0 },
    },
  ]
  render(<ApplicationRunner id={ID} />)
  // The kept files arrive 100 ms after they are asked for, so the heading has to be waited for.
  expect(await screen.findByRole('heading', { level: 1 })).toMatchObject({ textContent: 'Check and send' })
  expect(screen.getByText('1 of 1 done')).toBeTruthy()
})
