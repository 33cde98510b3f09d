import { expect, test } from 'vitest'
import { closedAhead } from './closed-ahead'

test.each([
  ['21 tarikh ki chuti?', '21 Feb ki chuti?'],
  ['is the 3rd a holiday?', 'is 3 Mar a holiday?'],
  ['২১ তারিখ অফিস খোলা?', '21 Feb অফিস খোলা?'],
  // what is over, has its month or is somebody's own stays as it was said
  ['was the 21st a holiday?', 'was the 21st a holiday?'],
  ['is the 21st of March a holiday?', 'is the 21st of March a holiday?'],
  ['amar 21 tarikh ki chuti?', 'amar 21 tarikh ki chuti?'],
])('“%s” is asked of the next such day', (text, read) => {
  expect(closedAhead(text, '2027-02-04')).toBe(read.normalize('NFKC'))
})
