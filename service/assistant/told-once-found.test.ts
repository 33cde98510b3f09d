/*
 * Checks that the assistant looks up what Ayesha wants somebody to be told, and puts it into the
 * message she is shown. `say` runs her texts one after the other in one conversation and gives
 * back what the last turn came to: the wording on its cards and the reply beside them. It never
 * says yes to a card.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/** What comes of the last of these, and what whoever is told would read. */
async function say(...texts: string[]) {
  let thread: string | undefined
  let last = await runVexo(company, 'ayesha', texts[0] ?? '')
  for (const text of texts.slice(1)) {
    thread = last.thread
    last = await runVexo(company, 'ayesha', { thread, text })
  }
  // Cards hold label and value pairs; what stands under other labels is dropped, so `read` is
  // empty when the last turn showed no message.
  const read = last.events.flatMap(event =>
    event.t === 'confirm'
      ? (event.args ?? []).flatMap(({ k, v }) => (/^(?:Message|Text)$/.test(k) ? v : []))
      : [],
  )
  return { read: read.join('\n'), text: last.reply.text }
}

test.each(['tell rafi how much leave he has left', 'rafi ke janao tar koto din chuti baki'])(
  '“%s” looks up his, and not that of whoever asks',
  async text => {
    expect((await say(text)).read).toMatch(/^Rafi Islam.*\n- Casual leave: \d+ days left/s)
  },
)

test.each([
  ['tell lipi', true],
  ['tell everybody', true],
  ['tell rafi', false],
])('of Rafi’s leave, “%s” says that others may not see it: %s', async (text, mayBeClosed) => {
  const { read, text: said } = await say('how much leave does rafi have left', text)
  expect(read).toContain('days left')
  expect(said.includes('Not everybody may see this here')).toBe(mayBeClosed)
})
