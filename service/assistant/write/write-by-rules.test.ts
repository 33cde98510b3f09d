/*
 * Pins down what the rules make of a post when no model helps: exact texts for tidying, tagging
 * and shortening, and nothing for polishing.
 */
import { expect, test } from 'vitest'
import { postLength } from '../../../model/social/post-rules'
import { writeByRules } from './write-by-rules'

test('without a model, a post is tidied, tagged and cut by rules, at whole sentences', () => {
  expect(writeByRules({ action: 'fix', text: 'we are are hiring ,come today!now  i wait' })).toBe(
    'We are hiring, come today! Now I wait',
  )
  const link = 'https://padma.example/jobs?role=sewing,cutting'
  expect(writeByRules({ action: 'fix', text: `apply  at ${link} today` })).toBe(`Apply at ${link} today`)
  const text = 'Eid offer on panjabi. All panjabi at half price until Friday. Come to our shop in Uttara.'
  expect(writeByRules({ action: 'hashtags', text })).toBe(`${text}\n\n#Panjabi #Friday #Uttara #Offer`)
  // The post has 89 characters, so 44 may stay: the first sentence has 21, and with the second it
  // would be 61.
  expect(writeByRules({ action: 'shorter', text })).toBe('Eid offer on panjabi.')
  const long = `${'ক'.repeat(200)} ${'খ'.repeat(200)}`
  const fitted = writeByRules({ action: 'tailor', text: long, network: 'x' }) ?? ''
  // There is no sentence end to cut at, so the cut falls between the two words.
  expect(fitted).toBe(`${'ক'.repeat(200)}…`)
  expect(postLength('x', fitted)).toBeLessThanOrEqual(280)
  expect(writeByRules({ action: 'polish', text })).toBeUndefined()
})
