import { expect, test } from 'vitest'
import { figureTold } from './figure-told'

const SOLD =
  'Won this year:\n- Tasnim: **7 customers**, 10 calls; 7 customers in all\n6 of 10 were answered.\nSold for: **৳3,66,000**'
const HOURS =
  'Hers:\n- Present: on **26 days**\n- Worked: **42h 33m** of 40h\n- Late: on 1 day, 46m in all\n- Absent: never'

test.each([
  [SOLD, 'how much did Tasnim sell?', '36600000 ৳'],
  [SOLD, 'how many calls did Tasnim make?', '10 call'],
  [HOURS, 'how many hours did she work?', '2553 hour'],
  [HOURS, 'how many days was she late?', '1 day'],
  [HOURS, 'how many days was she absent?', undefined],
  ['The company made a loss of **৳900**.', 'what was the profit?', undefined],
  // nobody was asked about who came
  ['6 people came today.\n1 person hasn’t:\n- Jahanara', 'how many people are absent?', undefined],
  ['It had **৳5,000**.\n- Bank: ৳4,000\n- Cash: ৳1,000', 'how much cash did we have?', '500000 ৳'],
])('of %j, “%s” asks for one figure or for none', (told, asked, figure) => {
  const found = figureTold(told, asked)
  expect(found && `${found.size} ${found.unit}`).toBe(figure)
})
