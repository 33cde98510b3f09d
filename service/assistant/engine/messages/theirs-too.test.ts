import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

async function told(...texts: string[]) {
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts)
    run = await runVexo(company, 'ayesha', { text, ...(run && { thread: run.thread }) })
  const cards = run?.events.flatMap(event => (event.t === 'confirm' ? event : [])) ?? []
  const options = run?.reply.ask?.questions.flatMap(({ options }) => options?.map(({ label }) => label) ?? [])
  return options ?? cards.map(({ args = [] }) => args.map(({ v }) => v).join(': '))
}

const ABOUT_LIPI = "tell rafi not to cut Lipi's day"
const WHETHER_LIPI = 'ask rafi if lipi can work on saturday'

test.each([
  [ABOUT_LIPI, "and nila's too", ["Rafi Islam: Please don’t cut Lipi's day. Nila's too."]],
  [
    'rafi ke bolo lipi r kagoj ta ready korte',
    'nila r tao',
    ['Rafi Islam: Lipi r kagoj ta ready korben. Nila r tao.'],
  ],
  [WHETHER_LIPI, 'nila too', ['Tell Nila too', 'Add to the message: Nila too']],
])('“%s”, “%s” is never written to her unasked', async (first, more, is) => {
  expect(await told(first, more)).toEqual(is)
})

test('either choice does what it says', async () => {
  expect(await told(WHETHER_LIPI, 'nila too', 'Tell Nila too')).toEqual([
    expect.stringMatching(/^Nila.*Lipi can work/),
  ])
  expect(await told(WHETHER_LIPI, 'nila too', 'Add to the message: Nila too')).toEqual([
    expect.stringMatching(/^Rafi.*Lipi can work on Saturday\? Nila too/),
  ])
})
