/*
 * Pins how post texts are counted, which problems hold a post back, which pictures get a note and
 * how bold letters convert. Two small factories supply the input: a draft starts out empty, so a
 * test names just the fields that matter to it. Where a list of problems is compared whole, one
 * too many fails as surely as one missing.
 */
import { expect, test } from 'vitest'
import type { PostDraft } from './post'
import { networksOfTargets, pictureRatioNotes, postLength, postProblems, versionText } from './post-rules'
import { fromUnicodeBold, hasUnicodeBold, toUnicodeBold } from './unicode-bold'

const picture = (w?: number, h?: number) => ({
  file: `${w}${h}`,
  url: '',
  name: 'a.jpg',
  size: 1,
  w,
  h,
  alt: '',
})
const draft = (given: Partial<PostDraft> = {}): PostDraft => ({
  ...{ body: '', tweaks: {}, media: [], targets: [], campaignId: null },
  ...given,
})

// On X a link weighs 23 whatever its length, so "Hello " and the link make 6 + 23 = 29. The family
// is three emoji and two joiners: 3 × 2 + 2 = 8 on X, but 5 code points on LinkedIn. Bold letters
// lie outside the light ranges, so two of them weigh 4.
test.each([
  ['x', 'Hello https://example.com/a-long-address-of-a-page?with=more', 29],
  ['x', 'বাংলা', 5],
  ['x', '👨‍👩‍👧', 8],
  ['linkedin', '👨‍👩‍👧', 5],
  ['x', toUnicodeBold('Hi'), 4],
] as const)('%s counts “%s” as it does itself', (network, text, length) => {
  expect(postLength(network, text)).toBe(length)
})

test('problems name what keeps a post from its network', () => {
  expect(postProblems('linkedin', draft({ body: '  ' }))).toEqual([
    'LinkedIn: write something or add a picture.',
  ])
  expect(postProblems('instagram', draft({ body: 'Hi' }))).toEqual(['Instagram needs a picture.'])
  const eleven = Array.from({ length: 11 }, () => picture())
  // The text is empty here, but pictures alone are enough to post, so the limit is the one problem
  // left.
  expect(postProblems('instagram', draft({ media: eleven }))).toEqual([
    'Instagram takes 10 pictures at most.',
  ])
  // Eleven pictures raise nothing here although Reddit's entry says 0, because the picture limit
  // is skipped for it.
  const onReddit = (subreddit: string) =>
    postProblems(
      'reddit',
      draft({ body: 'Hi', media: eleven, tweaks: { reddit: { subreddit, title: 'Hi' } } }),
    )
  expect(['/r/dhaka', 'r/Dhaka_1'].flatMap(onReddit)).toEqual([])
  // One character is too few, a hyphen isn't allowed and 22 characters are one too many: a problem
  // each.
  expect(['d', 'dha-ka', 'd'.repeat(22)].flatMap(onReddit)).toHaveLength(3)
})

test('a version of blanks is none, and only pictures that Instagram crops are noted', () => {
  expect(versionText('x', draft({ body: ' All ', tweaks: { x: { text: '  ' } } }))).toBe('All')
  const notes = (...media: ReturnType<typeof picture>[]) => pictureRatioNotes('instagram', { media })
  // 1080/1350 is 0.8 and 1910/1000 is 1.91, the bounds themselves; a picture of unknown size is
  // passed over.
  expect(notes(picture(1080, 1350), picture(1910, 1000), picture())).toEqual([])
  // 1000/1300 is about 0.77, below 0.8 even with the 0.01 of tolerance.
  expect(notes(picture(1000, 1300))).toEqual([expect.stringContaining('one picture will')])
})

test('accounts that are gone reach nothing, and bold letters come back as they were', () => {
  const accounts = [
    { id: 'a', network: 'x' },
    { id: 'b', network: 'linkedin' },
  ] as const
  // The result follows NETWORK_ORDER, not the order of the targets, and "reddit" needs no account
  // to count.
  expect(networksOfTargets(['reddit', 'a', 'gone', 'b'], accounts)).toEqual(['linkedin', 'x', 'reddit'])
  const text = 'Eid Offer 2026, বাংলা é'
  expect(fromUnicodeBold(toUnicodeBold(text))).toBe(text)
  expect([hasUnicodeBold(text), hasUnicodeBold(toUnicodeBold(text))]).toEqual([false, true])
})
