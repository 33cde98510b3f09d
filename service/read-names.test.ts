/*
 * Compares what `isReadMethod` tells from a name alone with the kind that each module declares for
 * its methods.
 */
import { expect, test } from 'vitest'
import { isReadMethod } from '../model/read-names'
import { modules } from './modules'

test('the client takes every method for what it is', () => {
  const mistaken = modules
    .flatMap(module => Object.entries(module.methods))
    .filter(([name, { kind }]) => kind !== 'outer' && isReadMethod(name) !== (kind === 'read'))
    .map(([name, { kind }]) => `${name} is a ${kind}: its module's traits should say so`)

  // Comparing lists rather than counts puts the name of each mistaken method into the failure.
  expect(mistaken).toEqual([])
})
