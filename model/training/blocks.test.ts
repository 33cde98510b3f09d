/*
 * Checks the problems, summary and video id drawn from blocks that start as new ones and have a
 * few fields replaced.
 */
import { expect, test } from 'vitest'
import { type BlockType, blockProblems, blockSummary, newBlock, youtubeId } from './blocks'

/**
 * `video` has no defaults of its own, so it borrows those of `youtube` but keeps its type, which
 * puts blockType's mapping to the test.
 */
const withData = (type: BlockType | 'video', data: object) => ({
  type,
  data: { ...newBlock(type === 'video' ? 'youtube' : type, 'l1').data, ...data },
})

// The order of problems matters to toEqual. A new quiz already has its first, empty answer marked
// right, so only two problems remain.
test.each([
  [withData('quiz', {}), ['is empty', 'needs at least two answers']],
  [withData('mock', {}), []],
  [withData('reading', { t: ' \n ' }), ['is empty']],
  [withData('youtube', { url: 'https://drive.google.com/x' }), ['needs a YouTube link']],
  [withData('video', { url: 'https://youtu.be/dQw4w9WgXcQ' }), []],
  [
    withData('scenario', { q: 'It costs too much.', options: [{ t: 'Ask why' }, { t: 'Leave' }] }),
    ['has no right answer marked'],
  ],
])('a block says what it still needs (%#)', (block, problems) => {
  expect(blockProblems(block)).toEqual(problems)
})

test('a file without a name goes by its link, and every form of a video’s link leads to it', () => {
  expect(blockSummary(withData('file', { url: 'https://a.test/prices.pdf' })).text).toBe(
    'https://a.test/prices.pdf',
  )
  for (const link of [
    'youtu.be/',
    'www.youtube.com/watch?v=',
    'www.youtube.com/embed/',
    'youtube.com/shorts/',
  ])
    expect(youtubeId(`https://${link}dQw4w9WgXcQ?t=3`)).toBe('dQw4w9WgXcQ')
})
