/*
 * Tests what leaves the app as a file: the CSV text and its bytes, the request for a PDF, and the
 * buttons that start them. The service and the browser's download are replaced, so the checks read
 * what would have been sent or saved.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { csvText } from '../../../model/csv'
import { openFileData } from '../../core/open-file'
import { fakeService } from '../../core/testing'
import { Toaster } from '../toaster'
import { DownloadButtons } from './download-buttons'
import { downloadCsv } from './download-csv'
import { exportPdf } from './export-pdf'

// The rest of the module stays real, as downloadCsv needs its downloadBlob.
vi.mock(import('../../core/open-file'), async original => ({ ...(await original()), openFileData: vi.fn() }))
const FILE = { name: 'Time leave.pdf', mime: 'application/pdf', b64: 'JVBERg==' }

test('cells survive their way into a spreadsheet, and none runs as a formula', () => {
  // Quotes are doubled and null is an empty cell. The number -5 stays as it is, while the text
  // '-5' gets an apostrophe; 'a=b' gets none, as its sign isn't at the start.
  expect(csvText([['a"b', '=1+1', -5, null], [], ['two\r\nlines', '-5', '@me', 'a=b']])).toBe(
    '"a""b","\'=1+1","-5",""\r\n\r\n"two\r\nlines","\'-5","\'@me","a=b"',
  )
  // A tab or carriage return before the sign, or a full-width equals sign, doesn't get past the
  // apostrophe.
  expect(csvText([['\t=1+1', '\r@me', '＝1+1']])).toBe('"\'\t=1+1","\'\r@me","\'＝1+1"')
})

test('a CSV file begins with the mark of UTF-8, and has one ending', () => {
  const sizes: number[] = []
  const names: string[] = []
  vi.stubGlobal('URL', {
    // push returns the new length, so each file gets its own address while its size is noted.
    createObjectURL: (file: Blob) => `blob:${sizes.push(file.size)}`,
    revokeObjectURL() {},
  })
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    names.push(this.download)
  })
  downloadCsv('report.csv', [['a']])
  downloadCsv('report.CSV', [])
  vi.unstubAllGlobals()
  // The ending is compared by case, so 'report.CSV' gets a second one.
  expect(names).toEqual(['report.csv', 'report.CSV.csv'])
  // The mark takes three bytes in UTF-8, and the cell "a" with its quotes three more; an empty
  // table leaves the mark alone.
  expect(sizes).toEqual([6, 3])
})

test('the service gets the tables that have a header, and the period in words', async () => {
  const service = fakeService(() => ({ ok: true, data: FILE }))
  // A null heading becomes '', `empty` is dropped for want of a header, and `none` is sent without
  // rows.
  const tables = {
    days: [
      ['Name', null],
      ['Rahim', 3],
    ],
    empty: [],
    none: [['Name']],
  }
  await exportPdf('time.leave', tables, { from: '2026-03-01', to: '2026-03-31' })
  // A bare table goes under `key`, and equal ends give the period once.
  await exportPdf('time.leave', [['Name']], { from: '2026-03', to: '2026-03', key: 'months' })
  // Without dates the period is undefined, which toEqual treats like a missing property.
  await exportPdf('time.leave', [], { subtitle: 'Sewing' })

  expect(service.sent.map(({ args }) => args[0])).toEqual([
    {
      kind: 'time.leave',
      period: '1 Mar 2026 to 31 Mar 2026',
      tables: [
        { key: 'days', columns: ['Name', ''], rows: [['Rahim', 3]] },
        { key: 'none', columns: ['Name'], rows: [] },
      ],
    },
    { kind: 'time.leave', period: 'Mar 2026', tables: [{ key: 'months', columns: ['Name'], rows: [] }] },
    { kind: 'time.leave', subtitle: 'Sewing', tables: [] },
  ])
  expect(openFileData).toHaveBeenCalledWith(FILE)
})

test('one PDF at a time; when it fails, it can be tried again', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  let fail = (_: Error) => {}
  const pdf = () => new Promise((_, reject) => (fail = reject))
  render(
    <>
      <DownloadButtons onClick={() => {}} pdf={pdf} />
      <Toaster />
    </>,
  )
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Download as PDF' })
  await userEvent.click(button)
  expect(button.disabled).toBe(true)
  fail(new Error('That table is too long.'))
  // The toast comes after the rejection has been handled, so waiting for it also lets the button
  // be enabled again.
  expect(await screen.findByText('That table is too long.')).toBeTruthy()
  expect(button.disabled).toBe(false)
})
