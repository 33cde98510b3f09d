/*
 * Tests the share certificate through renderPaper and layOut, so wording and type sizes are
 * checked as they land on the page. draw returns the joined text and a lookup of sizes; the tests
 * vary the line or the view. The size tests sit on both sides of the limits set in the code that
 * draws the certificate.
 */
import { expect, test } from 'vitest'
import { layOut } from '../papers/lay-out'
import type { TextMark } from '../papers/page'
import type { CertificateLine } from './book'
import type { BookView } from './book-view'
import { nameHash, rosettePaths } from './certificate-art'
import { renderPaper } from './render-paper'
import { testBook, testView } from './testing'

/**
 * The numbers agree with the count, both ends included: 102,000 - 100,501 + 1 = 1,500.
 */
const LINE: CertificateLine = {
  item: 0,
  holderId: 'ayesha',
  shares: 1500,
  certNo: 5,
  from: 100_501,
  to: 102_000,
  kind: 'allot',
  paid: 10,
  cancels: [],
}

const SIGNER = { pid: '', name: 'Karim', title: 'Director' }

/**
 * Lays out with a made-up measure, 0.45 for any letter, so the result doesn't hang on a font.
 */
function draw(line: Partial<CertificateLine> = {}, view: BookView = testView()) {
  const pages = layOut(
    renderPaper({
      paper: {
        key: 'x',
        kind: 'certificate',
        title: 'Share certificate',
        on: true,
        why: '',
        text: '',
        layout: { sign: { kind: 'certificate', people: [SIGNER] } },
      },
      view,
      ref: '',
      date: '2026-12-24',
      seal: true,
      certificate: { ...LINE, ...line },
    }),
    text => text.length * 0.45,
  )
  const texts = pages.flatMap(page => page.marks).filter((mark): mark is TextMark => mark.kind === 'text')
  return {
    text: texts.map(mark => mark.text.trim()).join(' '),
    // Finds a mark by its whole text, so a name broken over two lines would give undefined.
    sizeOf: (text: string) => texts.findLast(mark => mark.text.trim() === text)?.size,
  }
}

test('a certificate says who holds which shares', () => {
  const { text } = draw()
  expect(text).toContain(
    'This is to certify that ayesha daughter of Abdur Rahman, of 12 Road 5, Dhaka, is the registered holder of 1,500 (One Thousand Five Hundred) ordinary shares of Tk 10 each, fully paid up, numbered 1,00,501 to 1,02,000 (both inclusive), in Shapla Software Limited, subject to the Memorandum and Articles of Association of the Company.',
  )
  expect(text).toContain('Certificate no. 5 Register folio 1 ')
  expect(text).toContain(
    'Authorised capital Tk 1,00,00,000 divided into 10,00,000 ordinary shares of Tk 10 each',
  )
})

// Paid 0 must still be spelt out and not pass for missing. A holder who isn't in the book gets the
// page after the last: four members, so 5.
test.each([
  [{ paid: 5 }, 'Tk 5 paid up on each'],
  [{ paid: 0 }, 'Tk 0 paid up on each'],
  [{ holderId: 'somebody new' }, 'Register folio 5'],
])('%j reads %s', (line, words) => expect(draw(line).text).toContain(words))

// 34 and 30 letters are the longest that keep the large sizes; one more letter brings the smaller
// ones.
test.each([
  [34, 30, [19, 32]],
  [35, 31, [15, 25]],
])('a company of %i letters and a member of %i are set in %j points', (legal, name, sizes) => {
  const [legalName, member] = ['L'.repeat(legal), 'n'.repeat(name)]
  const { people, company } = testBook()
  const view = testView({
    people: people.map(person => ({ ...person, name: member })),
    company: { ...company, legalName },
  })
  const { sizeOf } = draw({}, view)
  expect([sizeOf(legalName), sizeOf(member)]).toEqual(sizes)
})

// Each row stands at or just below a limit: 99,999 still has 22 points, 1,00,000 already 19.5.
test.each([
  [99_999, '99,999', 22],
  [100_000, '1,00,000', 19.5],
  [9_999_999, '99,99,999', 17],
  [10_000_000, '1,00,00,000', 15],
])('%i shares stand in the medal as %s in %f points', (shares, figure, size) =>
  expect(draw({ shares }).sizeOf(figure)).toBe(size),
)

// Three cases: a seal setting without a picture shows the ring, a picture replaces it, and without
// either there is nothing.
test('a ring shows where the common seal goes while there is no picture of it', () => {
  const settings = { ...testBook().settings, seal: true }
  expect(draw({}, testView({ settings })).text).toContain('Common seal')
  expect(draw({}, testView({ settings, seal: 'data:image/png;base64,AAAA' })).text).not.toContain(
    'Common seal',
  )
  expect(draw().text).not.toContain('Common seal')
})

// The medal is drawn from a hash of the name, so fixed results are pinned here: a change in
// nameHash or rosettePaths would alter the medal of a company that already has certificates.
test('a company has the same medal on all its certificates', () => {
  expect(nameHash('a')).toBe(0xe40c292c)
  const { inner, edge } = rosettePaths(0)
  expect(inner).toMatch(/^M19\.2 0L/)
  expect(edge.match(/L/g)).toHaveLength(900)
  expect(rosettePaths(nameHash('Shapla'))).not.toEqual(rosettePaths(nameHash('Padma')))
})
