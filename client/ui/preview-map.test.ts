/*
 * Checks how a page key leads to a picture id, with the key given or read from the address. The
 * map set in the first test is module state that stays, and the second test needs it to find
 * `p-dir`.
 */
import { afterEach, expect, it } from 'vitest'
import { previewIdFor, setPreviewMap } from './preview-map'

afterEach(() => history.replaceState(null, '', '/'))

it('finds the picture of a page, its module or a neighbour', () => {
  setPreviewMap({
    'people.directory': 'p-dir',
    'people.visits': 'p-visits',
    'docs.inbox': 'p-docs',
    'visitors.list': 'v-list',
  })
  const found = (page: string) => previewIdFor(page)
  expect(found('people.directory')).toBe('p-dir')
  expect(found('people.person')).toBe('people')
  // `p-visits` is in the map but isn't accepted as a preview id, so the module's name is taken.
  expect(found('people.visits')).toBe('people')
  expect(found('docs.sign')).toBe('p-docs')
  expect(found('home')).toBe('home')
  expect(found('visitors.list')).toBeUndefined()
  // A plain object inherits `toString`, so the lookup yields a function, which mustn't pass for an
  // id.
  expect(found('toString')).toBeUndefined()
})

it('takes the open page from the address', () => {
  expect(previewIdFor()).toBe('home')
  history.replaceState(null, '', '/?go=people.directory')
  expect(previewIdFor()).toBe('p-dir')
})
