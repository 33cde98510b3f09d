/*
 * Checks that `readModels` names where a list of models is wrong without giving away a key, on a
 * file in a temporary folder that is removed at the end.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { readModels } from './model-settings'

const folder = mkdtempSync(join(tmpdir(), 'vkx-models-'))
afterAll(() => rmSync(folder, { recursive: true }))

const MODEL = {
  ...{ id: 'small', name: 'Small', url: 'https://models.example/v1', key: 'sk-secret' },
  price: { input: 0.5, output: 2 },
  provider: { id: 'example', name: 'Example', what: 'Its chat models' },
}

// Places count from 0, so the second model is `1`. The other two fail as a whole, with an empty
// path.
test.each([
  ['a price that is missing', JSON.stringify([MODEL, { ...MODEL, price: { input: 1 } }]), '1.price.output'],
  ['no list', JSON.stringify(MODEL), 'its start'],
  ['a comma too many', `[${JSON.stringify(MODEL)},]`, 'its start'],
])('%s in the list of models is named, and no key shown', (_, text, place) => {
  // The first expectation proves that it throws, as `not.toThrow` would also pass if nothing were
  // thrown.
  const file = join(folder, 'models.json')
  writeFileSync(file, text)
  expect(() => readModels(file)).toThrow(expect.objectContaining({ message: expect.stringContaining(place) }))
  expect(() => readModels(file)).not.toThrow('secret')
})
