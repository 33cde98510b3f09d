/*
 * Checks which card is prepared when a wish is said in passing, mixes languages or leans on what
 * was said before. Texts of a row share one conversation, and the cards of the last text are
 * written as title and chosen details for comparison.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  const typeId = (await rpc('time.boot')).types.find(({ name }) => name === 'Casual leave')?.id ?? ''
  const days = { start: '2026-12-09', end: '2026-12-10', half: 'none', reason: '' } as const
  // Gives Rafi a request that can be approved; its days, 9 to 10 December, turn up in the message
  // to him.
  await company.as('rafi').rpc('time.leave.request', { ...days, typeId })
})
afterAll(() => company.close())

test.each([
  [['amake robibar mone koriye dio Lipi er sathe boshte'], 'Add “Lipi er sathe boshte” | For: Ayesha Rahman'],
  [
    ['আমাকে রবিবার মনে করিয়ে দিও লিপির সাথে বসতে হবে বেতন নিয়ে'],
    'Add “লিপির সাথে বসতে হবে বেতন নিয়ে” | For: Ayesha Rahman',
  ],
  [['Lipi ke phone dite bolo amake'], 'Write to Lipi | Message: Amake phone diben'],
  [
    ['is Rafi in today?', 'kal theke time moto ashte bolo'],
    'Write to Rafi | Message: Kal theke time moto ashben.',
  ],
  [
    ['Approve Rafi’s leave and tell him'],
    'Write to Rafi | Message: Your leave of 9 Dec – 10 Dec is approved.',
  ],
  [
    ['tell everybody that salaries will be paid on the 7th'],
    'Post a notice: Salaries will be paid on the 7th',
  ],
  [['সবাইকে জানিয়ে দাও বেতন ৭ তারিখে দেওয়া হবে'], 'Post a notice: বেতন ৭ তারিখে দেওয়া হবে'],
])('%j is prepared as “%s”', async (texts, card) => {
  let thread: string | undefined
  let cards: string[] = []
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', { text, ...(thread && { thread }) })
    thread = run.thread
    cards = run.events.flatMap(event =>
      event.t === 'confirm'
        ? [
            [
              event.title,
              ...(event.args ?? []).flatMap(({ k, v }) => (TELLS.has(k) ? `${k}: ${v}` : [])),
            ].join(' | '),
          ]
        : [],
    )
  }
  // Looks at the last card, since a wish such as “approve and tell him” may bring others before
  // it.
  expect(cards.at(-1)?.normalize('NFKC')).toContain(card.normalize('NFKC'))
})
/**
 * Can stand below its use because the tests run once the whole module has loaded.
 */
const TELLS = new Set(['Message', 'For'])
