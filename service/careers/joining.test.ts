/*
 * Follows somebody from applying, through being hired and filling in the joining steps, to the
 * first entry into the app. hired builds the common start and letIn approves the joiner on the
 * company's side. The first test takes the way with a contract, where a hash must match what was
 * shown; the second signs with a mailed code and then checks what closes the entry.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { joinerDetails, openJob } from '../testing-hiring'

const RINA = 'rina@mail.test'
/**
 * In the order of the steps that join.save numbers 0, 1 and 2.
 */
const [ABOUT, HOME, PAY] = joinerDetails('Rina Akter')

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * Looks only at the last mail to the address, so a code must be read before another mail goes out.
 * Gives '' when there is none.
 */
const codeOf = (email: string) => /(\d{6}) is your/.exec(company.lastMail(email))?.[1] ?? ''

/** Rina applies and is hired. */
async function hired(settings = {}) {
  const job = await openJob(company, company.ids.nila, { settings })
  const stranger = company.with({})
  await stranger.rpc('cand.auth.start', RINA)
  const rina = company.with({ t: (await stranger.rpc('cand.auth.verify', RINA, codeOf(RINA))).token })
  await rina.rpc('cand.profile', 'Rina Akter', '01712-345678')
  const { id } = await rina.rpc('cand.apply', 'meghna-trading', job.slug, '', {
    ...{ agree: true, age: true, device: 'android' },
  })
  // Until the company approves, openJoining finds no stage and refuses.
  await expect(rina.rpc('cand.join', id)).rejects.toThrow('nothing to fill in')
  await rina.rpc('cand.form.save', id, { f1: 'yes' })
  await rina.rpc('cand.step.start', id, 's1')
  await rina.rpc('cand.answer', id, 'b1', 0, 5)
  await rina.rpc('cand.submit', id)
  const [applicant] = (await company.as('nila').rpc('hiring.apps', {})).items
  // The decision answers with the personId, by which the people methods know the applicant from
  // here on.
  const { personId } = await company
    .as('nila')
    .rpc('hiring.decide', applicant?.id ?? '', 'approve', { start: '2026-12-06' })
  return { rina, id, personId }
}

async function letIn(id: string) {
  const { rpc } = company.as('farhana')
  // The approval takes the joiner's rev, so the list is read again right before it.
  const joiner = (await rpc('people.joining')).find(one => one.id === id)
  await rpc('people.approve', id, joiner?.rev)
}

test('whoever is hired joins, accepts the contract as it was shown, and comes into the app once without a code', async () => {
  const { templates } = await company.as('ayesha').rpc('hiring.contracts')
  const templateId = templates.find(one => one.kind === 'appointment')?.id ?? ''
  const terms = { basic: 20_000, houseRent: 10_000, department: 'Sales', probationMonths: 6 }
  const { rina, id, personId } = await hired({
    contract: {
      templateId,
      terms: { ...terms, workingHours: '9 to 6', location: 'Dhaka', noticePeriod: '60 days' },
    },
  })
  expect((await rina.rpc('cand.app', id)).joining).toMatchObject({ status: 'todo', step: 0, contract: true })

  const stranger = company.with({})
  const hers = company.with({}, '10.0.0.1')
  expect(await hers.rpc('auth.continue', RINA, undefined, 'her phone')).toEqual({ mode: 'portal' })
  // Read now, because the stranger's request below may send a later mail to the same address.
  const code = codeOf(RINA)
  // others who ask and guess spoil nothing
  await stranger.rpc('auth.continue', RINA)
  // Five wrong guesses by somebody else must not use up her code, which still works on the next
  // line.
  for (let tries = 0; tries < 5; tries++)
    expect(await outcome(stranger.rpc('cand.auth.verify', RINA, 'wrong'))).toBe('code')
  expect(await hers.rpc('cand.auth.verify', RINA, code, '', '', 'her phone')).toMatchObject({
    next: `/apply/${id}/join`,
  })

  const { token: key } = await rina.rpc('cand.join', id)
  // The stranger isn't signed in: the key alone opens the joining steps.
  await stranger.rpc('join.save', key, 0, ABOUT)
  await stranger.rpc('join.save', key, 1, HOME)
  // Refused, as step 2 isn't saved yet and no contract hash is given.
  await expect(stranger.rpc('join.accept', key, {}, true)).rejects.toThrow()
  await stranger.rpc('join.save', key, 2, PAY)
  // Where the job has a contract, it must be accepted through join.accept; a signature with a code
  // doesn't stand in for that.
  await expect(stranger.rpc('join.sign', key, 'Rina Akter', '000000', true)).rejects.toThrow('your contract')

  const [contract] = await stranger.rpc('join.contract', key)
  const shown = { [contract?.id ?? '']: contract?.hash ?? '' }
  // Another father's name changes the contract, so the hash taken before no longer fits. She has
  // to fetch it again and accept the new one.
  await stranger.rpc('join.save', key, 0, { ...ABOUT, father: 'Abdul Karim' })
  await expect(stranger.rpc('join.accept', key, shown, true)).rejects.toThrow('has changed')
  const [changed] = await stranger.rpc('join.contract', key)
  await stranger.rpc('join.accept', key, { [changed?.id ?? '']: changed?.hash ?? '' }, true)
  expect((await rina.rpc('cand.app', id)).joining).toMatchObject({ status: 'sent', step: 4 })
  expect(await outcome(rina.rpc('cand.join', id))).toBe('sent')
  // Nobody has approved her yet. Without approvedAt, Date.parse('') is NaN, and NaN is below no
  // limit, so isFresh is false.
  expect(await outcome(rina.rpc('cand.enter', id))).toBe('signin')

  await company.pass({ minutes: 1 })
  await letIn(personId)
  await company.pass({ minutes: 1 })
  // The s flag lets the dot cross line breaks, so one pattern covers both the text and the
  // attached PDF.
  expect(company.lastMail(RINA)).toMatch(/You're approved.*application\/pdf/s)
  const { token } = await rina.rpc('cand.enter', id)
  expect(await company.with({ t: token }).rpc('boot')).toMatchObject({ me: { id: personId } })
  // The first entry wrote enteredAt, which closes this way for good.
  expect(await outcome(rina.rpc('cand.enter', id))).toBe('signin')
})

// Entry is open for 7 days after approval, so 8 days are too many. In the other case the member's
// address no longer equals the one on the application.
test.each([
  ['after a week', () => company.pass({ days: 8 })],
  [
    'once they sign in with another address',
    (person: string) =>
      void company.inside(call => call.records(People).change(person, { email: 'rina@meghna.test' })),
  ],
])('the way into the app closes %s', async (_when, happens) => {
  const { rina, id, personId } = await hired()
  const { token: key } = await rina.rpc('cand.join', id)
  const stranger = company.with({})
  await stranger.rpc('join.save', key, 0, ABOUT)
  await stranger.rpc('join.save', key, 1, HOME)
  await stranger.rpc('join.save', key, 2, PAY)
  // This job has no contract in its settings, so the details are signed with a code from the mail.
  await stranger.rpc('join.code', key)
  await stranger.rpc('join.sign', key, 'Rina Akter', codeOf(RINA), true)
  await letIn(personId)
  // Must come after letIn: the week runs from the approval, and only then is there an entry to
  // close.
  await happens(personId)
  expect(await outcome(rina.rpc('cand.enter', id))).toBe('signin')
})
