/*
 * Checks the file viewers from the outside: what opens, what is saved, what is announced and what
 * is released afterwards. Network, anchor clicks and object URLs are replaced by stubs that record
 * into two shared lists, reset before each test. Most tests render the host and then call
 * openFile, as the host must have registered before a file can show in it; others use the PDF
 * drawing or the picture viewer directly.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { openFile, openFileData } from '../../core/open-file'
import { fakeService } from '../../core/testing'
import { drawPdf } from './draw-pdf'
import { FileViewerHost } from './file-viewer-host'
import { openPdf } from './open-pdf'
import { PictureViewer } from './picture-viewer'
import { useDocumentViewer } from './use-document-viewer'

// Vitest lifts this above the imports, so draw-pdf gets the fake as well; each PDF test that draws
// pages sets its own answer.
vi.mock('./open-pdf', () => ({ openPdf: vi.fn() }))

const user = userEvent.setup()
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
const contract = { name: 'Contract.doc', mime: 'application/msword', url: '/f/contract' }

let clicked: HTMLAnchorElement[]
/**
 * Object URLs made and not yet revoked, so an empty list means that nothing leaks.
 */
let copies: string[]

beforeEach(() => {
  clicked = []
  copies = []
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal('fetch', async () => new Response('content'))
  // Keeps clicks from navigating. It has to be a function rather than an arrow, because the anchor
  // arrives as this.
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    clicked.push(this)
  })
  let made = 0
  URL.createObjectURL = () => {
    copies.push(`blob:${++made}`)
    return `blob:${made}`
  }
  URL.revokeObjectURL = url => {
    copies = copies.filter(copy => copy !== url)
  }
})
afterEach(async () => {
  cleanup()
  vi.restoreAllMocks()
  // Gives timers and promises still under way 40 ms to finish before the next test starts.
  await new Promise(resolve => setTimeout(resolve, 40))
})

// No host is rendered here, so no viewer is registered and openFile has to fall back to the
// browser.
test('without a viewer the browser shows what can do no harm, and saves the rest', () => {
  for (const mime of ['image/png', 'application/pdf', 'image/svg+xml', 'text/html'])
    openFile({ name: 'File', mime, url: '/f/1' })
  // after waiting for its content Safari opens no tab
  openFileData({ name: 'Certificate.pdf', mime: 'application/pdf', b64: '' })
  // An anchor with a target opened a tab; one without is read as a download.
  expect(clicked.map(({ target, download }) => target || `saved as ${download}`)).toEqual([
    '_blank',
    '_blank',
    'saved as File',
    'saved as File',
    'saved as Certificate.pdf',
  ])
})

test('a file that has no view of its own can be taken along, and leaves nothing behind', async () => {
  render(<FileViewerHost />)
  const goOn = vi.fn()
  act(() => openFile({ ...contract, size: 1_600_000 }, { label: 'Open in Documents', onClick: goOn }))
  // 1,600,000 bytes divided by 1024 twice is about 1.53, shown as 1.5 MB.
  expect(screen.getByRole('dialog', { name: 'Contract.doc' }).textContent).toContain('1.5 MB · DOC')
  await user.click(await screen.findByRole('button', { name: 'Download to open it' }))
  // The link is the fetched copy, not the address that the file came with.
  expect(clicked[0]).toMatchObject({ href: copies[0], download: 'Contract.doc' })

  await user.click(button('Open in Documents'))
  expect(goOn).toHaveBeenCalledOnce()
  expect(screen.queryByRole('dialog')).toBeNull()
  // Closing the viewer has to revoke the copy too.
  expect(copies).toEqual([])
})

test('a link that has ended says so, and can still be tried', async () => {
  vi.stubGlobal('fetch', async () => new Response('Gone', { status: 404 }))
  render(<FileViewerHost />)
  act(() => openFile(contract))
  expect((await screen.findByRole('alert')).textContent).toMatch(/^This file didn't open here\./)
  await user.click(button('Download'))
  // Nothing was fetched, so the download goes to the original link.
  expect(clicked[0]?.getAttribute('href')).toBe('/f/contract')
})

test("a page tells what it didn't draw of a long document", async () => {
  // The viewport ignores the scale, and render has no promise, so awaiting it goes on at once.
  const page = { getViewport: () => ({ width: 600, height: 800 }), render: () => ({}), cleanup() {} }
  const destroy = vi.fn()
  // One page over the limit of 40, which also checks the singular wording.
  vi.mocked(openPdf).mockReturnValue({
    promise: Promise.resolve({ numPages: 41, getPage: async () => page }),
    destroy,
  } as never)
  vi.stubGlobal('fetch', async () => new Response('', { headers: { 'content-type': 'application/pdf' } }))
  // which says that it shows them itself, but shows the first page alone
  vi.stubGlobal('navigator', { userAgent: 'iPhone', pdfViewerEnabled: true })
  render(<FileViewerHost />)
  act(() => openFile({ name: 'Lease', mime: 'application/pdf', url: '/f/lease' }))
  await screen.findByText('1 more page. Download to see the whole file.')
  expect(screen.getAllByRole('img')).toHaveLength(40)
  expect(screen.getByRole('img', { name: 'Lease, page 40 of 41' })).toBeTruthy()
  // Once means that the end of the work alone destroyed it, and no page's time limit did.
  expect(destroy).toHaveBeenCalledOnce()
})

test('Ctrl+P prints the file that is open, not the page around it', async () => {
  vi.stubGlobal('fetch', async () => new Response('', { headers: { 'content-type': 'application/pdf' } }))
  // A browser that shows PDFs and isn't an Apple phone gets the frame instead of drawn pages.
  vi.stubGlobal('navigator', { userAgent: 'Windows', pdfViewerEnabled: true })
  render(<FileViewerHost />)
  act(() => openFile({ name: 'Lease', mime: 'application/pdf', url: '/f/lease' }))
  const { contentWindow } = await screen.findByTitle<HTMLIFrameElement>('Lease')
  const print = vi.spyOn(contentWindow as Window, 'print').mockReturnValue()
  // fireEvent answers false when a handler has prevented the default, here the browser's own
  // print.
  const isLeftToBrowser = fireEvent.keyDown(document.body, { key: 'p', ctrlKey: true })
  expect(isLeftToBrowser).toBe(false)
  expect(print).toHaveBeenCalledOnce()
})

test('a page that says it is as long as a street is drawn no larger than a phone can', async () => {
  // Unlike the other fakes this one follows the scale, as the size limit works through it.
  const getViewport = ({ scale }: { scale: number }) => ({ width: 600 * scale, height: 900_000 * scale })
  const page = { getViewport, render: () => ({}), cleanup() {} }
  vi.mocked(openPdf).mockReturnValue({
    promise: Promise.resolve({ numPages: 1, getPage: async () => page }),
    destroy() {},
  } as never)
  const into = document.createElement('div')
  const blob = { arrayBuffer: async () => new ArrayBuffer(0) } as Blob
  await drawPdf(blob, { name: 'Street', into, signal: new AbortController().signal })
  // Without a canvas both fall back to 0, and the lower bound below fails.
  const { width = 0, height = 0 } = into.querySelector('canvas') ?? {}
  expect(width * height).toBeGreaterThan(1_000_000)
  expect(width * height).toBeLessThanOrEqual(16_000_000)
})

test('a page that is never done stops when its reader leaves', async () => {
  // Never settles, so drawPdf can't finish by itself; that is why it isn't awaited below.
  const render = vi.fn(() => ({ promise: new Promise(() => {}) }))
  const page = { getViewport: () => ({ width: 600, height: 800 }), render }
  const destroy = vi.fn()
  vi.mocked(openPdf).mockReturnValue({
    promise: Promise.resolve({ numPages: 1, getPage: async () => page }),
    destroy,
  } as never)
  const leaving = new AbortController()
  const blob = { arrayBuffer: async () => new ArrayBuffer(0) } as Blob
  void drawPdf(blob, { name: 'Endless', into: document.createElement('div'), signal: leaving.signal })
  // Aborting sooner could end the work before any page is being drawn, which is the case meant
  // here.
  await vi.waitFor(() => expect(render).toHaveBeenCalled())
  leaving.abort()
  // Abort listeners run synchronously, so there is nothing to wait for.
  expect(destroy).toHaveBeenCalled()
})

test('pictures go round by key and finger; a press beside them closes', async () => {
  const onClose = vi.fn()
  const pics = ['One', 'Two', 'Three'].map(name => ({ name, url: `/f/${name}` }))
  render(<PictureViewer pics={pics} at={0} onClose={onClose} />)
  const dialog = screen.getByRole('dialog')
  // Starts at 200, 200 and ends moved by x and y; positive x is to the right, positive y is down.
  const swipe = (x: number, y: number) => {
    fireEvent.touchStart(dialog, { touches: [{ clientX: 200, clientY: 200 }] })
    fireEvent.touchEnd(dialog, { changedTouches: [{ clientX: 200 + x, clientY: 200 + y }] })
  }
  const shown = () => dialog.querySelector('p')?.textContent

  // Slightly slanted, yet it counts as sideways. To the right means back, and back from the first
  // goes round to the last.
  swipe(60, 20)
  expect(shown()).toBe('3 of 3 · Three')
  await user.keyboard('{ArrowRight}')
  expect(shown()).toBe('1 of 3 · One')

  // After a double click on the picture, neither the sideways nor the downward swipe may turn or
  // close.
  await user.dblClick(screen.getByRole('img', { name: 'One' }))
  swipe(-60, 0)
  swipe(0, 100)
  expect(shown()).toBe('1 of 3 · One')
  expect(onClose).not.toHaveBeenCalled()
  // Moving on to the next picture makes the downward swipe close again.
  await user.keyboard('{ArrowRight}')
  swipe(0, 100)
  expect(onClose).toHaveBeenCalledOnce()
  await user.click(dialog.querySelector('[data-beside]') as Element)
  // onClose is only a mock, so the viewer is still there for this second way of closing.
  expect(onClose).toHaveBeenCalledTimes(2)
})

test('a stored document that comes once its screen was left stays away', async () => {
  fakeService(() => ({ ok: true, data: { name: 'lease.zip', mime: 'application/zip', b64: 'AAAA' } }))
  const app = { go() {}, allows: () => true } as unknown as AppContext
  // The host keeps its place while the content beside it is swapped, so only the screen that asked
  // for the document goes away.
  const page = (content: ReactNode) => (
    <AppCtx value={app}>
      {content}
      <FileViewerHost />
    </AppCtx>
  )
  const { rerender } = render(page(<Documents />))
  // Not awaited, so the screen is replaced before the answer arrives.
  fireEvent.click(button('lease'))
  rerender(page(<p>Home</p>))
  // An absence can't be waited for, so the answer gets 50 ms to come in first.
  await act(() => new Promise(resolve => setTimeout(resolve, 50)))
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('a stored document shows when it is there; one that fails leaves what is shown', async () => {
  // Files are named after their id, so each dialog's name tells which document it shows.
  fakeService(({ args: [id] }) =>
    id === 'gone'
      ? { ok: false, code: 'notfound', error: 'That document was deleted.' }
      : { ok: true, data: { name: `${id}.zip`, mime: 'application/zip', b64: 'AAAA' } },
  )
  const say = vi.spyOn(toast, 'error').mockReturnValue('')
  const go = vi.fn()
  render(
    <AppCtx value={{ go, allows: () => true } as unknown as AppContext}>
      <Documents />
      <FileViewerHost />
    </AppCtx>,
  )

  fireEvent.click(button('lease'))
  // Busy straight after the click, before any answer.
  expect(button('lease').getAttribute('aria-busy')).toBe('true')
  await screen.findByRole('dialog', { name: 'lease.zip' })
  // Role queries leave out what is hidden from assistive technology; a query by text still finds
  // it.
  fireEvent.click(screen.getByText('gone'))
  await vi.waitFor(() => expect(say).toHaveBeenCalledWith('That document was deleted.'))
  // The failure is told in a toast and doesn't replace or close the open file.
  expect(screen.getByRole('dialog', { name: 'lease.zip' })).toBeTruthy()

  fireEvent.click(screen.getByText('deed'))
  await screen.findByRole('dialog', { name: 'deed.zip' })
  await user.click(button('Open in Documents'))
  // The step carries the id of the document last opened, not that of the first or the failed one.
  expect(go).toHaveBeenCalledWith('documents.hub', { id: 'deed' })
  expect(screen.queryByRole('dialog')).toBeNull()
})

/**
 * A small screen for the two tests above. The hook's busy value is compared with each id, so only
 * the button whose document is on its way is marked.
 */
function Documents() {
  const { open, busy } = useDocumentViewer()
  return ['lease', 'gone', 'deed'].map(id => (
    <button key={id} type="button" aria-busy={busy === id} onClick={() => open(id)}>
      {id}
    </button>
  ))
}
