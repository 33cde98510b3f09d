/*
 * Runs whole conversations through the assistant and checks who would be written to, and with what
 * words, when a second message adds another person. Where it could mean either telling her as well
 * or adding a line to the first message, the assistant has to ask. Each conversation is its own
 * thread, but all share one company.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const told = (...texts: string[]) => toldBy('ayesha', ...texts)

/**
 * Sends the texts one after another, each in the thread of the run before, and looks only at the
 * last run. If that run asked something, the labels of its choices come back; otherwise each
 * confirmation card becomes one string such as "Rafi Islam: Come at 7".
 */
async function toldBy(who: 'ayesha' | 'tanvir', ...texts: string[]) {
  let run: Awaited<ReturnType<typeof runVexo>> | undefined
  for (const text of texts) run = await runVexo(company, who, { text, ...(run && { thread: run.thread }) })
  const cards = run?.events.flatMap(event => (event.t === 'confirm' ? event : [])) ?? []
  const options = run?.reply.ask?.questions.flatMap(({ options }) => options?.map(({ label }) => label) ?? [])
  return options ?? cards.map(({ args = [] }) => args.map(({ v }) => v).join(': '))
}

const ABOUT_LIPI = "tell rafi not to cut Lipi's day"
const WHETHER_LIPI = 'ask rafi if lipi can work on saturday'

// "Nila's too" speaks of something of hers, so it joins the message to Rafi. A bare "nila too"
// could make her a reader or a part of the question, so two choices are expected instead of a
// card.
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

// A choice is made by sending its label as the next message, so these texts must match the labels
// expected above word for word.
test('either choice does what it says', async () => {
  expect(await told(WHETHER_LIPI, 'nila too', 'Tell Nila too')).toEqual([
    expect.stringMatching(/^Nila.*Lipi can work/),
  ])
  expect(await told(WHETHER_LIPI, 'nila too', 'Add to the message: Nila too')).toEqual([
    expect.stringMatching(/^Rafi.*Lipi can work on Saturday\? Nila too/),
  ])
})

test('a manager who is told as well isn’t told to do it', async () => {
  const first = 'tell rafi to cover for lipi till she comes'
  const [knows = '', does] = await toldBy('tanvir', first, 'tell nila too')
  expect([knows, does]).toEqual([
    'Tell Nila that I asked Rafi to cover for lipi till she comes',
    'Tell Nila to cover for lipi till she comes',
  ])
  // The label goes back just as it was offered, in a new thread that replays the first two
  // messages. The card must then tell Nila what was asked of Rafi, not ask it of her.
  expect(await toldBy('tanvir', first, 'tell nila too', knows)).toEqual([
    'Nila Das: I asked Rafi to cover for Lipi till she comes.',
  ])
  // whoever he leads, or what is only to be known, reads the same
  expect(await toldBy('tanvir', 'tell lipi to come at 7', 'tell rafi the same')).toEqual([
    'Rafi Islam: Come at 7',
  ])
  expect(await toldBy('tanvir', 'tell rafi the report is late', 'tell nila too')).toEqual([
    'Nila Das: The report is late.',
  ])
  expect(await toldBy('tanvir', 'rafi ke bolo lift noshto', 'nila keo bolo')).toEqual([
    'Nila Das: Lift noshto',
  ])
})
