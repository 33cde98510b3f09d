/*
 * Runs warnings from sending to withdrawal through the calls a client makes, against a company
 * that is opened anew for each test. Rafi reports to Nusrat, while Mita is a manager he doesn't
 * report to, so the same call can be tried from both sides. Ayesha comes with the test company and
 * stands for the wider view.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { NewWarning } from '../../../model/time/warnings'
import { People } from '../../people'
import { openTestCompany, outcome, type TestCompany, trySkill } from '../../testing'

let company: TestCompany
let rafi: string

beforeEach(() => {
  company = openTestCompany()
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager' })
  rafi = company.add({ name: 'Rafi Ahmed', role: 'member', managerId }).id
  company.add({ name: 'Mita Das', role: 'manager' })
})
afterEach(() => company.close())

const warning = (): NewWarning => ({
  personId: rafi,
  topic: 'attendance',
  level: 'written',
  reason: 'Late to work six times this month.',
  facts: ['Tue 1 Dec: in at 09:40'],
})

test('a warning is a letter that the person acknowledges and the sender can withdraw', async () => {
  const { id, hasFile } = await company.as('nusrat').rpc('warnings.issue', warning())
  expect(hasFile).toBe(true)
  await company.pass({ seconds: 1 })
  expect(company.lastMail('rafi@meghna.test')).toContain('Late to work six times')
  const letter = await company.as('rafi').rpc('warnings.file', id)
  // The letter travels as base64; a PDF starts with these five bytes.
  expect(Buffer.from(letter.b64, 'base64').subarray(0, 5).toString()).toBe('%PDF-')

  // Read twice: the letter is among Rafi's papers once it is issued, and gone after the withdrawal
  // has taken it back.
  const papers = async () =>
    (await company.as('nusrat').rpc('records.boot', rafi)).items.map(({ title }) => title)
  expect(await papers()).toEqual(['Written warning'])

  const { items, canWarn } = await company.as('rafi').rpc('warnings.list', rafi)
  // Rafi reads his own warning: he can acknowledge it, but can't withdraw it or warn himself.
  expect([items[0]?.canAck, items[0]?.canWithdraw, canWarn]).toEqual([true, false, false])
  const answered = await company.as('rafi').rpc('warnings.ack', id, 'The bridge was closed')
  expect(answered).toMatchObject({ response: 'The bridge was closed', canAck: false })
  const withdrawn = await company.as('nusrat').rpc('warnings.withdraw', id, 'A misunderstanding')
  expect(withdrawn).toMatchObject({ withdrawnBy: 'Nusrat Jahan', canWithdraw: false })
  expect(await papers()).toEqual([])
})

test('the answer to a warning goes to whoever answers for its person once its sender has left', async () => {
  const { id } = await company.as('nusrat').rpc('warnings.issue', warning())
  const { id: karim } = company.add({ name: 'Karim Uddin', role: 'manager' })
  company.inside(call => {
    const people = call.records(People)
    // Without sign-in Nusrat no longer counts as here, so the answer has to go to those who
    // approve for Rafi. Moving him to Karim makes that Karim, and the text then names Nusrat
    // instead of saying “your”.
    people.change(people.need(rafi).managerId, { status: 'Left', signIn: false })
    people.change(rafi, { managerId: karim })
  })
  await company.as('rafi').rpc('warnings.ack', id, 'The bridge was closed')
  const { items } = await company.as('karim').rpc('notify.list', 9)
  expect(items.map(({ text }) => text)).toEqual([
    'Rafi Ahmed acknowledged Nusrat Jahan’s warning: The bridge was closed',
  ])
})

test('nobody is warned under an id that no person has', async () => {
  // mayWarn looks the id up among the people, so an unknown one is refused as forbidden and not as
  // a record that wasn't found.
  const sent = company.as('ayesha').rpc('warnings.issue', { ...warning(), personId: 'nosuchperson2345' })
  await expect(sent).rejects.toMatchObject({ code: 'forbidden' })
})

test('only who answers for somebody can warn them or read of it', async () => {
  await expect(company.as('mita').rpc('warnings.issue', warning())).rejects.toMatchObject({
    code: 'forbidden',
  })
  await expect(company.as('rafi').rpc('warnings.issue', warning())).rejects.toMatchObject({
    code: 'forbidden',
  })
  await expect(company.as('mita').rpc('warnings.list', rafi)).rejects.toMatchObject({ code: 'forbidden' })

  // Not awaited on purpose: the sending passes its first check while Nusrat is still the manager.
  // She is taken off before it ends, so the second check, in issueWarning, has to refuse it.
  // Awaiting here would let the warning through and test nothing.
  const issued = outcome(company.as('nusrat').rpc('warnings.issue', warning()))
  company.inside(call => call.records(People).change(rafi, { managerId: '' }))
  expect(await issued).toBe('forbidden')
})

test('the assistant tells of warnings that stand, to whoever may read of them', async () => {
  const { id } = await company.as('nusrat').rpc('warnings.issue', warning())
  const who = { id: rafi, name: 'Rafi Ahmed' }
  // Asks a skill about Rafi on behalf of somebody; it gives undefined, which fails the match, when
  // the skill has no reply.
  const told = async (asking: string, skill = 'person_warnings') =>
    (await trySkill(company, asking, skill, { who }))?.text
  expect(await told('rafi')).toMatch(
    /^You have 1 warning:\n- Written warning about attendance, .*“Late to work/,
  )
  // Being a manager isn't enough: Mita is told whom to ask, not whether there is a warning.
  expect(await told('mita')).toMatch(/^Warnings of .* are open to their manager/)
  expect(await told('ayesha', 'warnings_given')).toMatch(/^\*\*1 warning\*\* that you can see:\n.*Rafi Ahmed/)
  await company.as('nusrat').rpc('warnings.withdraw', id, 'A misunderstanding')
  // After the withdrawal the same question has three answers. Rafi hears that he has none, Nusrat
  // that there is none she can see, and Ayesha that there is none.
  expect(await told('rafi')).toBe('You have no warning.')
  // a letter that is open to People admins alone is no reason to say that there is none
  expect(await told('nusrat')).toMatch(/ has no warning that you can see\. Ask a People admin/)
  expect(await told('ayesha')).toMatch(/ has no warning\.$/)
})
