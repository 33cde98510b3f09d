/*
 * Puts small pages into the document and compares the text that captureScreen makes of them. The
 * cases cover what is read, what is held back, how charts are written out and how the limited room
 * is shared.
 */
import { render } from '@testing-library/react'
import { createElement } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { AnimatedNumber } from '../../ui/animated-number'
import { captureScreen } from './capture-screen'

// Empties the page, which the last test relies on, and gives document.querySelector back after it
// was made to throw.
afterEach(() => {
  document.body.innerHTML = ''
  vi.restoreAllMocks()
})

/**
 * A string goes into the attribute as it is, which gives charts that aren't JSON. Single quotes
 * around it leave the double quotes of JSON alone.
 */
const chart = (captured: object | string) =>
  `<figure data-vexo-chart='${typeof captured === 'string' ? captured : JSON.stringify(captured)}'></figure>`
/**
 * The null cell must come out empty but keep its separator, as in "Mon | 3 | ".
 */
const visits = { t: 'Visits', d: 'By day', c: ['Day', 'Visits'], r: [['Mon', 3, null]] }

// Each row holds a name, the content of main and the expected text; the menu outside main must not
// show up in it.
test.each([
  [
    'text, apart where the page sets it apart',
    '<p>Rahim</p><p>On  leave\t<b>now</b></p>',
    'Page:\nRahim\nOn leave now',
  ],
  [
    'amounts and texts from outside',
    '<p>Paid <i data-vexo-money>৳ 90</i></p><table data-vexo-outside><td>Rent</td></table>',
    'Page:\nPaid',
  ],
  [
    'amounts in a sentence',
    '<p>40 working · ৳18,56,000 a month, from ৳1.5 lakh.</p>',
    'Page:\n40 working · a month, from .',
  ],
  [
    'what only machines read',
    '<svg>x</svg><i aria-hidden="true">x</i><i class="sr-only">x</i><button aria-label="Close">x</button><button>Save</button>',
    'Page:\nSave',
  ],
  ['a gap', '<p>One</p>\n\n \n\n<p>Two</p>', 'Page:\nOne\nTwo'],
  ['a chart', chart(visits), 'Charts:\nChart "Visits" (By day): Day | Visits\nMon | 3 | '],
  [
    'amounts in a chart',
    chart({ ...visits, r: [['Mon', 3, '৳1,200']] }),
    'Charts:\nChart "Visits" (By day): Day | Visits\nMon | 3 | ',
  ],
  ['a chart without a table', chart('Ages'), 'Charts:\nChart "Ages" (no table)'],
  ['a chart of money', `<div data-vexo-money>${chart(visits)}</div>${chart('')}`, ''],
])('%s', (_, page, text) => {
  document.body.innerHTML = `<nav>Menu</nav><main>${page}</main>`
  // Elements are removed and added while reading, so the count shows that this happened on a copy.
  const before = document.querySelectorAll('main > *').length
  expect(captureScreen()).toBe(text)
  expect(document.querySelectorAll('main > *')).toHaveLength(before)
})

test('numbers that roll are read with the rest, but for amounts', () => {
  const numbers = ['39', '৳1,200'].map(value => createElement(AnimatedNumber, { key: value, value }))
  render(createElement('main', {}, 'In today ', ...numbers))
  expect(captureScreen()).toBe('Page:\nIn today 39')
})

test('charts take a part of the room, the page what is left', () => {
  document.body.innerHTML = `<main>${'a'.repeat(9000)}${chart('b'.repeat(9000))}</main>`
  // Of 8000 characters charts get at most 55 percent, which is 4400. The page gets 8000 - 4400 -
  // 20 = 3580, where the 20 are set aside for the two headings.
  const [page = '', charts = ''] = captureScreen().split('\n\n')
  expect([page.length, charts.length]).toEqual(['Page:\n'.length + 3580, 'Charts:\n'.length + 4400])
})

test('an unreadable page holds no question up', () => {
  // There is no main here, which gives an empty text without an error.
  expect(captureScreen()).toBe('')
  vi.spyOn(document, 'querySelector').mockImplementation(() => {
    throw new Error('broken')
  })
  expect(captureScreen()).toBe('')
})
