/*
 * Pins the exact wording that small helpers give for durations, sizes, file names, links and
 * errors. The cases stand by themselves, without setup or order.
 */
import { expect, test } from 'vitest'
import { durationText, minutesText } from '../../model/durations'
import { safeFileName } from '../../model/file-names'
import { safeHttpUrl } from '../../model/web-address'
import { errorOrDefault, errorOrRetry, errorString } from './error-texts'
import { fileKind } from './file-names'
import { linkHost } from './links'
import { fileSizeText, packageSizeText, sizeText, sizeTextStrict } from './sizes'

// 150 minutes keep their half hour, but 690, which is 11.5 hours, reads as a whole 12.
test.each([
  [undefined, '–'],
  [0, '0 min'],
  [59, '59 min'],
  [60, '1 h'],
  [150, '2.5 h'],
  [599, '10 h'],
  [600, '10 h'],
  [690, '12 h'],
  [1_440, '1 d'],
  [2_880, '2 d'],
])('%s minutes: %s', (minutes, text) => {
  expect(minutesText(minutes)).toBe(text)
})

test('hours and minutes', () => {
  expect([125, 120, 45, 0].map(durationText)).toEqual(['2h 5m', '2h', '45m', '0m'])
})

test.each([
  [0, ['1 KB', '1 KB', '', '']],
  [348_160, ['340 KB', '340 KB', '340 KB', '0.3 MB']],
  [1_048_576, ['1.0 MB', '1024 KB', '1 MB', '1.0 MB']],
  [1_572_864, ['1.5 MB', '1.5 MB', '1.5 MB', '1.6 MB']],
  [11_010_048, ['10.5 MB', '10.5 MB', '10.5 MB', '11.0 MB']],
])('%i bytes', (bytes, texts) => {
  expect([sizeText, sizeTextStrict, fileSizeText, packageSizeText].map(text => text(bytes))).toEqual(texts)
})

test('names of files', () => {
  expect(fileKind({ name: 'Offer.docx' })).toBe('DOCX')
  expect(fileKind({ name: 'notes.archive', mime: 'application/pdf' })).toBe('PDF')
  expect(fileKind({ name: 'photo', mime: 'image/png' })).toBe('IMG')
  expect(safeFileName('Leave/March:2026.pdf')).toBe('Leave March 2026.pdf')
  expect(safeFileName('?')).toBe('file')
  const long = safeFileName(`${'long '.repeat(40)}.pdf`)
  expect(long).toHaveLength(120)
  expect(long).toMatch(/\.pdf$/)
  // With the emoji's two units the name has 121, one over the limit of 120. Cutting just one would
  // leave half a character, so the emoji goes whole.
  expect(safeFileName(`${'x'.repeat(115)}😀.pdf`)).toBe(`${'x'.repeat(115)}.pdf`)
  // This character reverses the letters after it on screen, so the name would seem to end in
  // "png".
  expect(safeFileName('invoice\u202egnp.exe')).toBe('invoicegnp.exe')
})

test('links', () => {
  expect(linkHost('https://www.example.com/a')).toBe('example.com')
  // What stands before the @ is a user name; the host is what follows it.
  expect(linkHost('https://bank.example@other.example/')).toBe('other.example')
  expect(linkHost('mailto:a@example.com')).toBe('')
  expect(safeHttpUrl('https://example.com/?a=1')).toBe('https://example.com/?a=1')
  // The whole text has to be a web address: a quote mark, another scheme or words before it give
  // an empty string.
  expect([`https://example.com/"onclick`, 'javascript:alert(1)', 'see https://a.b'].map(safeHttpUrl)).toEqual(
    ['', '', ''],
  )
})

test('errors', () => {
  // The three differ only for what isn't an Error: a bare string is shown by two of them and
  // replaced by `errorOrRetry`.
  const all = (error: unknown) => [errorString(error), errorOrRetry(error), errorOrDefault(error)]
  expect(all(new Error('Too late.'))).toEqual(['Too late.', 'Too late.', 'Too late.'])
  expect(all('odd')).toEqual(['odd', "That didn't work. Try again.", 'odd'])
  expect(errorOrDefault(undefined)).toBe('Something went wrong.')
})
