/*
 * Puts sign requests through their whole life in a staffed test company that each test opens anew.
 * `ask` creates a request directly by `createSignRequest`, with farhana as the one who asks, on a
 * paper that `paperFor` builds; people then save a `picture`, answer, list and withdraw by rpc
 * under their own names. Refusals are compared as the short words that `outcome` gives, such as
 * `stale` or `notfound`, or as the message that `ask` throws.
 */
import sharp from 'sharp'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { Paper } from '../../model/papers/paper'
import { initialsPlace, signaturePlace, signingDayPlace } from '../../model/signing/signature-places'
import { Documents } from '../documents'
import { People } from '../people'
import { openStaffedCompany, outcome, type StaffedCompany } from '../testing'
import { createSignRequest } from '.'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

/**
 * The data URL says PNG whatever `type` is, so a JPEG gets past the check of the prefix and has to
 * be told by its bytes.
 */
const picture = async (width = 200, height = 60, type: 'png' | 'jpeg' = 'png') => {
  const drawn = sharp({ create: { width, height, channels: 4, background: '#1c2b5a' } }).toFormat(type)
  return `data:image/png;base64,${(await drawn.toBuffer()).toString('base64')}`
}

const paperFor = (...people: string[]): Paper => ({
  title: 'Resolution',
  margins: { left: 60, right: 60, top: 60, bottom: 60 },
  look: { family: 'sans', size: 10, weight: 400, ink: '#1B1726', lead: 1.5 },
  blocks: people.flatMap(id => [
    signaturePlace(id),
    { kind: 'text', runs: [signingDayPlace(id), initialsPlace(id, 'XY')] },
  ]),
})

/** Farhana asks. */
const ask = (signers: string[], places = signers) =>
  company.inside(call =>
    createSignRequest(call, {
      paper: paperFor(...places),
      signers,
      title: 'Resolution 7',
      by: company.ids.farhana,
      filing: { type: 'resolution', personId: '', module: 'docs' },
    }),
  )

test('the copy that the last signature completes is written and filed here', async () => {
  const { rafi, tanvir } = company.ids
  const request = ask([rafi, tanvir])
  const decide = (who: string) => outcome(company.as(who).rpc('sign.decide', request, 'sign', ''))
  // Rafi has saved no signature yet. The refusal leaves the request open, as the same call
  // succeeds once he has one.
  expect(await decide('rafi')).toBe('error')
  for (const who of ['rafi', 'tanvir']) await company.as(who).rpc('sign.mine.save', await picture())
  expect(await decide('rafi')).toEqual({ status: 'waiting' })
  expect(await decide('rafi')).toBe('stale')
  // Farhana asked but isn't a signer, so there is nothing for her to decide, while Rafi's second
  // answer above came too late.
  expect(await decide('farhana')).toBe('notfound')
  expect(await outcome(company.as('ayesha').rpc('sign.get', request))).toBe('notfound')
  expect((await company.as('tanvir').rpc('sign.list', { group: 'toSign' })).items).toHaveLength(1)

  // Rafi's saved signature goes before the paper is complete: the finished copy has to use the
  // picture kept with his answer.
  await company.as('rafi').rpc('sign.mine.remove')
  expect(await decide('tanvir')).toEqual({ status: 'signed' })
  // The last answer says `signed`; a second passes before the test expects `done` and the filed
  // copy.
  await company.pass({ seconds: 1 })
  const { status, paper } = await company.as('farhana').rpc('sign.get', request)
  expect(status).toBe('done')
  expect(JSON.stringify(paper).match(/Signed in VexoKX on 1 December 2026/g)).toHaveLength(2)
  expect(JSON.stringify(paper)).not.toContain('svg')
  const { b64 } = await company.as('rafi').rpc('sign.file', request)
  expect(atob(b64).slice(0, 5)).toBe('%PDF-')
  expect(
    company.inside(call => call.records(Documents).find({ status: 'filed', type: 'resolution' })),
  ).toMatchObject([{ title: 'Resolution 7', status: 'filed' }])
})

test('a paper has the name that somebody signs with, also where a colleague has the same', async () => {
  const { rafi, tanvir } = company.ids
  company.inside(call => {
    for (const id of [rafi, tanvir]) call.records(People).change(id, { name: 'Rokeya Khanam' })
  })
  const { signers } = await company.as('rafi').rpc('sign.get', ask([rafi]))
  expect(signers.map(({ name }) => name)).toEqual(['Rokeya Khanam'])
})

test('a decline says why and ends the request, which only who asked withdraws', async () => {
  const { rafi, tanvir } = company.ids
  const request = ask([rafi, tanvir])
  // A reason of one space counts as none, and the request stays open for the real decline below.
  expect(await outcome(company.as('rafi').rpc('sign.decide', request, 'decline', ' '))).toBe('error')
  await company.as('rafi').rpc('sign.decide', request, 'decline', 'The date is wrong')
  expect((await company.as('tanvir').rpc('sign.list', { group: 'toSign' })).items).toEqual([])
  expect(await outcome(company.as('tanvir').rpc('sign.decide', request, 'sign', ''))).toBe('stale')
  // A signer may see the request, so the refusal is `forbidden` and not the `notfound` of an
  // outsider.
  expect(await outcome(company.as('tanvir').rpc('sign.cancel', request))).toBe('forbidden')
  await company.as('farhana').rpc('sign.cancel', request)
  expect((await company.as('farhana').rpc('sign.list', { group: 'asked' })).items).toMatchObject([
    { status: 'cancelled' },
  ])
})

// `why` fills both the name of the test and the notice, as in “Rafi Islam has left the company
// before signing Resolution 7”.
test.each([
  [
    'has left the company',
    'Rafi Islam',
    () => company.inside(call => call.tell('person.left', { person: company.ids.rafi })),
  ],
  [
    'deleted their account',
    'Colleague EMP-0005',
    async () => {
      await company.as('rafi').rpc('account.delete.request', { confirm: 'DELETE', reason: '' })
      await company.pass({ days: 31 })
    },
  ],
])('a paper of somebody who %s waits for nobody, and its asker hears of it', async (why, called, go) => {
  const { rafi, tanvir } = company.ids
  ask([rafi, tanvir])
  await go()
  expect((await company.as('tanvir').rpc('sign.list', { group: 'toSign' })).items).toEqual([])
  const farhana = company.as('farhana')
  // Nobody declined, yet the request ends as if Rafi had.
  expect((await farhana.rpc('sign.list', { group: 'asked' })).items).toMatchObject([{ status: 'declined' }])
  expect((await farhana.rpc('notify.list', 1)).items[0]?.text).toBe(
    `${called} ${why} before signing Resolution 7`,
  )
})

test('a paper on which somebody would never be asked to sign is not sent', () => {
  const { rafi, farhana } = company.ids
  expect(() => ask([rafi], [rafi, farhana])).toThrow('has to be asked')
})

test('nobody is asked who could never answer', () => {
  const guest = company.inside(call => call.modules.members.byEmail(call, 'adnan@meghna.test')?.id ?? '')
  expect(() => ask([guest])).toThrow("Adnan Siddiqui can't sign here")
})

test('an owner who looks at the app as somebody gets no signature to sign with', async () => {
  await company.as('rafi').rpc('sign.mine.save', await picture())
  const request = ask([company.ids.rafi])
  // Here `call.me` is Rafi and `call.actor` is Ayesha, and `ownPicture` gives a picture only where
  // the two are the same.
  const viewing = company.as('ayesha', { as: company.ids.rafi })
  expect((await viewing.rpc('sign.mine.get')).image).toBe('')
  const { hasSignature, paper } = await viewing.rpc('sign.get', request)
  // `hasSignature` looks only for the record, so it stays true while the picture is withheld.
  expect([hasSignature, JSON.stringify(paper).includes('data:image/png')]).toEqual([true, false])
  expect(JSON.stringify(await company.as('rafi').rpc('sign.get', request))).toContain('data:image/png')
})

test('only a small PNG is taken for a signature', async () => {
  const save = (given: string) => outcome(company.as('rafi').rpc('sign.mine.save', given))
  // `limitInputPixels` bounds the product of the sides, so a wide and low picture needs the
  // comparison of its width.
  expect(await save(await picture(721, 60))).toBe('error')
  expect(await save(await picture(200, 60, 'jpeg'))).toBe('error')
  expect(await save('data:image/png;base64,AAAA" onload="x')).toBe('error')
  // Well-formed base64 that passes the pattern, but its three bytes are no picture.
  expect(await save('data:image/png;base64,AAAA')).toBe('error')
  expect((await company.as('rafi').rpc('sign.mine.get')).image).toBe('')
})
