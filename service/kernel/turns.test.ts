import { expect, test } from 'vitest'
import { Turns } from './turns'

test('however many sessions a company has, its calls hold only so much until they are answered', async () => {
  const turns = new Turns(2)
  const large = 32 * 1024 * 1024
  const ends = await Promise.all(Array.from({ length: 16 }, (_, at) => turns.take(`a.${at}`, large)))
  await expect(turns.take('a.17', large)).rejects.toMatchObject({ code: 'wait' })
  await turns.take('b.1', large)
  for (const end of ends) end()
  await turns.take('a.17', large)
})
