/*
 * Plays short conversations against a staffed test company and checks that a follow-up question
 * stays with the one record or person that was just told. The setup gives rafi two leads to be
 * listed, picked and asked about. lastOf sends its messages one after another in one thread and
 * hands back only what came of the last, so each call is a conversation of its own.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { answeredBy, openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  const { rafi } = company.ids
  const { rpc } = company.as('ayesha')
  await rpc('people.access.leads', rafi, 'Caller')
  const leads = [
    { name: 'Golam Mostafa', phone: '01711000001' },
    { name: 'Tania Sultana', phone: '01711000002' },
  ]
  for (const one of leads) {
    const lead = await rpc('leads.add', { ...one, channel: 'Facebook' })
    await rpc('legacy:apiAssign', { [('id' in lead && lead.id) || '']: rafi }, '')
  }
})
afterAll(() => company.close())

async function lastOf(who: string, texts: string[]) {
  let thread: string | undefined
  let last = { by: [] as string[], text: '', cards: [] as string[] }
  for (const text of texts) {
    const run = await runVexo(company, who, { text, ...(thread && { thread }) })
    thread = run.thread
    // Events other than a confirm, and a confirm without args, add nothing, so cards stays empty
    // where nothing has to be confirmed.
    const cards = run.events.flatMap(event =>
      event.t === 'confirm' ? (event.args ?? []).map(({ v }) => v) : [],
    )
    last = { by: answeredBy(company, run), text: run.reply.text, cards }
  }
  return last
}

test.each([
  ['the first one', "what's their phone number?"],
  ['the first one', 'her number?'],
  ['prothom ta', 'tar number ki?'],
  ['প্রথমটা', 'তার নম্বর কী?'],
])('after “%s” of one’s leads, “%s” is that lead’s, and not one’s own', async (which, asked) => {
  // The test does not rely on which lead is listed first: one conversation finds out the name that
  // is picked, and a second one repeats it with the question added.
  const picked = await lastOf('rafi', ['which leads are mine?', which])
  const [, name = '?'] = /^That is (\p{L}+ \p{L}+)/u.exec(picked.text) ?? []
  const { text } = await lastOf('rafi', ['which leads are mine?', which, asked])
  expect(text).toContain(name)
  expect(text).toContain(name === 'Golam Mostafa' ? '01711000001' : '01711000002')
  expect(text).not.toContain('Rafi Islam')
})

test.each(['whats his number', 'onar number ta dao', 'ওনার নাম্বারটা দাও'])(
  'after whom to call first, “%s” is theirs who stands on top',
  async asked => {
    const { text: list } = await lastOf('rafi', ['who should i call first today?'])
    // Takes the label of the first point under the heading, which has to be a link, as the name on
    // top.
    const [, name = '?'] = /in this order:\n- \[([^\]]+)\]/.exec(list) ?? []
    const { text } = await lastOf('rafi', ['who should i call first today?', asked])
    expect(text).toContain(name)
    expect(text).toContain(name === 'Golam Mostafa' ? '01711000001' : '01711000002')
  },
)

test('whom to call is the one that they picked, and a question of its own is asked of everybody', async () => {
  const { cards } = await lastOf('rafi', [
    'which leads are mine?',
    'the last one',
    'remind me to call them tomorrow',
  ])
  expect(cards[0]).toMatch(/^(?:Golam Mostafa|Tania Sultana)$/)
  // Something was picked here too, yet the last question is whole by itself, so leave_off alone
  // has to answer it.
  const whole = await lastOf('ayesha', ['which leads are open?', 'the first one', 'who is on leave today?'])
  expect(whole.by).toEqual(['leave_off'])
})

// In the holiday row the dot stops at a line break, so “on Sun” is kept out of the first line of
// the reply only.
test.each([
  ['rafi', ["who is Tanvir's manager?", 'and mine?'], /Tanvir Ahmed/],
  ['ayesha', ["who is Rafi's manager?", 'and his?'], /^\[Tanvir Ahmed\].*Nila Das/],
  ['ayesha', ['rafi er manager ke?', 'ar tar?'], /^\[Tanvir Ahmed\].*Nila Das/],
  ['rafi', ['is there a holiday on sunday?', 'and when is eid?'], /^(?!.*on Sun)/],
  ['rafi', ['how much is my salary?', 'and before that?'], /^I can’t tell you more/],
  ['ayesha', ['who has a birthday next?', 'and mine?'], /^I can’t tell you more/],
])('%s hears of %j what the last of them asks for', async (who, texts, told) => {
  expect((await lastOf(who, texts)).text).toMatch(told)
})
