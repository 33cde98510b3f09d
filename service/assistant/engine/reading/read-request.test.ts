/*
 * Checks which Bangla sentences count as past because a verb in them ends in লাম.
 */
import { expect, test } from 'vitest'
import { tellsOfBefore } from './read-request'
import { comparable } from './read-words'

// আসলাম still counts although it begins with আ, as the pattern rules out the whole word আলাম.
test.each([
  ['রবিবার কয়টায় আসলাম', true],
  ['রবিবার ফোন দিলাম', true],
  // names end so as well
  ['গোলাম মোস্তফাকে রবিবার ফোন করতে হবে', false],
  ['সাইফুল ইসলামকে রবিবার ফোন করব', false],
  ['আবুল কালাম রবিবার আসবে', false],
])('“%s” tells of what is over: %s', (text, isOver) => {
  expect(tellsOfBefore(comparable(text))).toBe(isOver)
})
