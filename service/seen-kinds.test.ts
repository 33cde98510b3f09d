import { expect, test } from 'vitest'
import { modules } from './modules'

/**
 * Without `seenBy`, whoever may call a method that lists a kind of record reads all of them. The table holds those for which
 * that is right, or which no method lists; a new one says who sees it, if only `seenWith('guest')`, which is everybody.
 */
test('a new kind of record says who sees which', async () => {
  const kinds = modules.flatMap(({ kinds = [] }) => kinds)
  const silent = kinds.filter(({ seenBy, area }) => !seenBy && area !== null)
  await expect(
    `${silent
      .map(({ name }) => name)
      .sort()
      .join('\n')}\n`,
  ).toMatchFileSnapshot('seen-by-all-who-may-list.txt')
})
