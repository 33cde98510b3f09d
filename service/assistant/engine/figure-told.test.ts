import { expect, test } from 'vitest'
import { figureTold } from './figure-told'

const SOLD =
  'Won this year:\n- Tasnim: **7 customers**, 10 calls; 7 customers in all\n6 of 10 were answered.\nSold for: **৳3,66,000**'
const HOURS =
  'Hers:\n- Present: on **26 days**\n- Worked: **42h 33m** of 40h\n- Late: on 1 day, 46m in all\n- Absent: never'
const PAY =
  'Sumi earns **৳20,400** in a usual month, before tax: ৳11,967 basic pay, ৳5,983 house rent. See [Salary](compliance:1).'
const OWED =
  'Jamuna owes the company **৳3,000**, none of it late.\n**The last payments:**\n- 7 Dec 2026, [Paid: invoice 1](money:2): ৳200 came in\n- 6 Nov 2026, [Paid: invoice 2](money:3): ৳100 came in'
const PROFIT = 'The company made a profit of **৳900** in October 2026, on a revenue of ৳3,700.'
const TIMES = 'Sumi came at 7:47 on 27 Dec 2026 (in time) and left at 17:45.'

test.each([
  [SOLD, 'how much did Tasnim sell?', '36600000 ৳'],
  [SOLD, 'how many calls did Tasnim make?', '10 call'],
  [HOURS, 'how many hours did she work?', '2553 hour'],
  [HOURS, 'how many days was she late?', '1 day'],
  [HOURS, 'how many days was she absent?', undefined],
  ['The company made a loss of **৳900**.', 'what was the profit?', undefined],
  [PAY, 'how much do they earn?', '2040000 ৳'],
  [PAY, 'tader beton koto?', '2040000 ৳'],
  [PAY, 'how much basic do they get?', '1196700 ৳'],
  [PAY, 'তাদের বাড়ি ভাড়া কত?', '598300 ৳'],
  [PAY, 'how much tax do they pay?', undefined],
  ['৳900 before tax (৳20 off for 1 day), **৳80** of tax kept back.', 'tara koto tax dey?', '8000 ৳'],
  ['It owes **৳900**, 3 days late.', 'how much VAT was it?', undefined],
  [OWED, 'how much do they owe?', '300000 ৳'],
  [OWED, 'how much did they pay us?', undefined],
  [PROFIT, 'how much profit?', '90000 ৳'],
  [PROFIT, 'mot bikri koto?', '370000 ৳'],
  ['The company’s revenue in October 2026 was **৳3,700**.', 'how much profit?', undefined],
  ['Sales in May, before VAT:\n- Jamuna: ৳300', 'how much did they sell?', '30000 ৳'],
  ['Sales in May, before VAT:\n- Jamuna: ৳300', 'how much VAT did they pay?', undefined],
  [TIMES, 'how many hours did they work?', undefined],
  [TIMES, 'who worked more?', undefined],
  ['Imran finished none in October 2026 as far as you see.', 'what did Imran get?', undefined],
  // nobody was asked about who came
  ['6 people came today.\n1 person hasn’t:\n- Jahanara', 'how many people are absent?', undefined],
  ['It had **৳5,000**.\n- Bank: ৳4,000\n- Cash: ৳1,000', 'how much cash did we have?', '500000 ৳'],
])('of %j, “%s” asks for one figure or for none', (told, asked, figure) => {
  const found = figureTold(told, asked)
  expect(found && `${found.size} ${found.unit}`).toBe(figure)
})
