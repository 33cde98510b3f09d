/*
 * Checks which papers are listed for a year or a search, and in what order. The `listed` helper
 * runs the filter and the grouping together, as the folder does, and reduces each section to its
 * name and the ids of its papers.
 */
import { expect, test } from 'vitest'
import { samplePaper } from '../testing'
import { bySection, listedPapers, yearsOf } from './listed-papers'

/**
 * Notice and extract set neither a date nor a time, so only their kind can put one before the
 * other; they stand here in the opposite order to the one expected.
 */
const papers = [
  samplePaper({ id: 'letter', kind: 'letter', folder: '2026/Letters/Banking', ref: 'PT/L/2026/7' }),
  samplePaper({ id: 'extract', kind: 'extract' }),
  samplePaper({ id: 'notice', kind: 'notice' }),
  samplePaper({ id: 'newer', kind: 'upload', at: '2026-06-01T06:00:00Z' }),
  samplePaper({ id: 'newest', kind: 'upload', date: '2026-07-01' }),
  samplePaper({ id: 'old', folder: '2025/Letters/Banking', ref: 'PT/L/2025/7', date: '2025-02-01' }),
]
const listed = (year: string, search = '') =>
  bySection(listedPapers(papers, year, search)).map(({ section, papers: own }) => [
    section,
    ...own.map(({ id }) => id),
  ])

test('a year shows its sections in order, and in each the newest paper first', () => {
  expect(yearsOf(papers)).toEqual(['2026', '2025'])
  expect(listed('2026')).toEqual([
    ['Minute book', 'newest', 'newer', 'notice', 'extract'],
    ['Letters/Banking', 'letter'],
  ])
})

test('a search finds titles, numbers and folders of every year', () => {
  // The spaces and the small letters are deliberate: neither may keep `PT/L/2025/7` from being
  // found, nor may the chosen year 2026.
  expect(listed('2026', ' pt/l/2025 ')).toEqual([['Letters/Banking', 'old']])
  expect(listed('2026', 'banking')).toEqual([['Letters/Banking', 'letter', 'old']])
})
