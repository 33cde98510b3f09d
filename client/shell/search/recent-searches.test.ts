/*
 * Walks one person's recent searches through adding, repeating, forgetting and a change of person,
 * with each step building on the storage the one before it left.
 */
import { expect, test } from 'vitest'
import { setToken } from '../../core/identity'
import { forgetResult, recentResults, recentTexts, rememberSearchPick } from './recent-searches'

test("recent searches are the latest eight, each once, and one person's; the texts go with the last result", () => {
  setToken('ayesha')
  // Nine records for eight places, so a drops out. The text x is too short to be kept.
  for (const id of 'abcdefghi') rememberSearchPick({ page: 'people.profile', id }, 'x')
  rememberSearchPick({ page: 'people.profile', id: 'e' }, 'Salma ')
  // Counts as the same text as the line before, and the latest spelling replaces it.
  rememberSearchPick({ page: 'people.profile', id: 'e' }, 'salma')
  expect(recentResults().map(({ id }) => id)).toEqual([...'eihgfdcb'])
  expect(recentTexts()).toEqual(['salma'])
  for (const id of 'eihgfdc') forgetResult({ page: 'people.profile', id })
  expect(recentTexts()).toEqual(['salma'])
  forgetResult({ page: 'people.profile', id: 'b' })
  expect(recentTexts()).toEqual([])
  // Fills the list again, so that the empty one below comes from the change of person.
  rememberSearchPick({ page: 'people.profile', id: 'b' }, 'salma')
  setToken('karim')
  expect(recentResults()).toEqual([])
})
