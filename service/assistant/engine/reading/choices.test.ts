/*
 * Sample questions in English and Bangla go through stemsIn, as the matchers compare stems, not
 * raw text.
 */
import { expect, test } from 'vitest'
import { choiceIn, namesBoth, stemsIn } from './choices'

/**
 * A key counts as a wording too, so empty lists still match.
 */
const options = {
  'sick leave': ['সিক লিভ'],
  'casual leave': ['ক্যাজুয়াল লিভ'],
  both: ['late and absent'],
  late: [],
  absent: [],
}

test.each([
  ['amar sick leave ar casual leave koto baki', true],
  ['আমার সিক লিভ আর ক্যাজুয়াল লিভ কত বাকি', true],
  ['sick leave left and who is late', false],
  // a choice of its own
  ['who was late and absent', false],
])('“%s” names two choices together: %j', (text, isBoth) => {
  expect(namesBoth(options, stemsIn(text))).toBe(isBoth)
})

// Stems match whole between spaces, so "our" must not reduce to the stem of "my".
test.each([
  ['আমার কোন প্রজেক্ট দেরিতে চলছে', 'own'],
  ['আমাদের কোন প্রজেক্ট দেরিতে চলছে', undefined],
])('“%s” asks for one’s own: %j', (text, key) => {
  expect(choiceIn({ own: ['আমার', 'আমি'] }, stemsIn(text))).toBe(key)
})
