/*
 * Erases people who came up in talks with Vexo and checks that no record kept by the assistant
 * still holds them. The `say` helper carries one conversation through several texts and confirms
 * whatever cards they bring, so that notes and calls are really made. `known` then turns
 * conversations, messages, confirmations and deeds into one string, which is searched before and
 * after the erasure. Time has to be passed in between, as forgetting is done by jobs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { eraseAccount } from '../../people'
import { openStaffedCompany, type StaffedCompany } from '../../testing'
import { openJob, someApplication } from '../../testing-hiring'
import { Confirmations, Conversations, Deeds, Messages } from '../records'
import { runVexo } from '../testing'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/** Asks for each, and says yes to whatever waits for one. */
async function say(who: string, texts: string[]) {
  let thread: string | undefined
  for (const text of texts) {
    // The first text has no thread; the id comes back in a `thread` event and goes along with what
    // follows.
    const { events } = await runVexo(company, who, { text, ...(thread && { thread }) })
    for (const event of events) if (event.t === 'thread') thread = event.id
    const ids = events.flatMap(event => (event.t === 'confirm' ? event.id : []))
    if (ids.length) await runVexo(company, who, { confirm: { ids, yes: true }, ...(thread && { thread }) })
  }
  return thread ?? ''
}

/** All that Vexo keeps of what was said and done. */
const known = () =>
  company.inside(call =>
    JSON.stringify([
      call.records(Conversations).find(),
      call.records(Messages).find(),
      call.records(Confirmations).find(),
      call.records(Deeds).find(),
    ]),
  )

test('what somebody told Vexo of a lead is erased with them, and nothing else', async () => {
  const ayesha = company.as('ayesha')
  const lead = { name: 'Zafrullah Quazim', phone: '01888777666', channel: 'Referral' }
  const { id = '' } = await ayesha.rpc('leads.add', lead)
  // The first turn says nothing of the lead, so it has to survive. The last one writes the phone
  // number with +880, a space and a hyphen, which `wordsOf` brings to the same 1888777666 as the
  // stored 01888777666.
  const thread = await say('ayesha', [
    'Who is on leave today?',
    'Note on the lead Zafrullah Quazim: pays late',
    'Log a call with the lead Zafrullah Quazim: no answer',
    'What is the number of +880 1888-777666?',
  ])
  expect(known()).toMatch(/Zafrullah.*pays late/s)
  await ayesha.rpc('leads.erase', id, 'They asked for it')
  // `forgetErased` sets its job one minute ahead, so two minutes get beyond it.
  await company.pass({ minutes: 2 })
  expect(known()).not.toMatch(/Zafrullah|pays late|777-?666/)
  const { title, messages, confirms } = await ayesha.rpc('vexo.thread', thread)
  expect([title, confirms]).toEqual(['Who is on leave today?', []])
  const said = messages.map(({ body }) => body.text)
  expect(said[0]).toBe('Who is on leave today?')
  // Places 0 and 1 hold the first question and its answer; the set folds the equal texts after
  // them into one.
  expect(new Set(said.slice(2))).toEqual(new Set(['This told of somebody whose details were erased.']))
})

test('so it is with an applicant, and with a colleague, of whose own conversations nothing stays', async () => {
  const ayesha = company.as('ayesha')
  const job = await openJob(company, company.ids.ayesha)
  const given = { name: 'Zafrullah Quazim', email: 'zafrullah@mail.test', status: 'rejected' as const }
  const applicant = await someApplication(company, job.id, given)
  await say('ayesha', ['How does the application of Zafrullah Quazim stand?'])
  // Both numbers begin with 01711000, which the last check looks for.
  await say('rafi', ['My new phone number is 01711000123', 'My new phone number is 01711000456'])
  await say('ayesha', ['What is the phone number of Rafi Islam?'])
  expect(known()).toMatch(/Zafrullah/)
  expect(known()).toMatch(/01711000123/)

  await ayesha.rpc('hiring.app.erase', applicant, 'They asked for it')
  company.inside(call => eraseAccount(call, company.ids.rafi))
  await company.pass({ minutes: 2 })
  expect(known()).not.toMatch(/Zafrullah|zafrullah|Rafi Islam|01711000/)
})
