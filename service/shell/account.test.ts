/*
 * Tests what people set for themselves and what an owner can export, by calling the methods as
 * different members of a test company. The export test goes through two stages, the call that
 * begins it and the writing of its text, and then counts how often it was noted.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CompanyData } from '../../model/shell/methods'
import { writeAnswer } from '../kernel/write-answer'
import { openTestCompany, type TestCompany } from '../testing'
import { DataDownloads } from './company-data'

let company: TestCompany
// A new company for each test lets the download count below start from nothing.
beforeEach(() => {
  company = openTestCompany()
})
afterEach(() => company.close())

test('everyone has a zone and a clock of their own; the zone of the company stands for none', async () => {
  company.add({ name: 'Rafi Islam', role: 'guest' })
  const rafi = company.as('rafi')
  const times = async (who = rafi) => {
    const { tz, clock } = (await who.rpc('boot')).me
    return { tz, clock }
  }
  await rafi.rpc('me.tz.save', 'Europe/London')
  await rafi.rpc('me.clock.save', '12')
  expect(await times()).toEqual({ tz: 'Europe/London', clock: '12' })
  // Rafi's choices leave Ayesha's untouched; empty texts mean that nothing was chosen.
  expect(await times(company.as('ayesha'))).toEqual({ tz: '', clock: '' })
  await expect(rafi.rpc('me.tz.save', 'Asia/Atlantis')).rejects.toThrow('time zone')
  await rafi.rpc('me.tz.save', 'Asia/Dhaka')
  // Saving the company's zone clears only the zone, and the clock of 12 stays.
  expect(await times()).toEqual({ tz: '', clock: '12' })
})

test('an owner takes all records along, without keys and sealed texts, and that is kept', async () => {
  const { id } = company.add({ name: 'Rafi Islam', role: 'admin' })
  const ayesha = company.as('ayesha')
  await ayesha.rpc('people.update', id, { nid: '1998269254321', jobTitle: 'Cutter' })
  const token = 'the-address-of-a-phone'
  await company.as('rafi').rpc('push.register', { platform: 'android', token, app: '1', rich: true })
  const signature = 'data:image/png;base64,iVBORw0K'
  company.inside(call => {
    // Were this kind missing, nothing would be added and the sign_request expectation below would
    // fail.
    const requests = call.modules.kinds.find(({ name }) => name === 'sign_request')
    const paper = { title: 'Resolution 7', blocks: [{ kind: 'picture', source: signature }] }
    if (requests) call.records(requests).add({ by: id, at: '', waitsForAsker: false, paper })
  })

  const begun = await ayesha.rpc('export.all')
  // The call returns only the beginning of an answer. writeAnswer needs this order to produce the
  // text, which arrives in pieces through hear.
  const order = { company: company.number, now: company.clock.now.getTime(), fn: 'export.all', data: begun }
  let text = ''
  const hear = (piece: string) => {
    text += piece
  }
  await writeAnswer(company.office, order, { hear, gone: new AbortController().signal })
  const data = JSON.parse(text) as CompanyData
  // Writing the parsed data again must give the same text, which pins down valid JSON with an
  // indent of two.
  expect(text).toBe(JSON.stringify(data, null, 2))
  expect(data.company).toBe('Meghna Trading')
  expect(data.records.person).toContainEqual(expect.objectContaining({ id, jobTitle: 'Cutter' }))
  expect(data.records.locked_file).toEqual([{ id }])
  expect(data.records.sign_request).toMatchObject([{ paper: { title: 'Resolution 7' } }])
  for (const secret of [token, signature]) expect(text).not.toContain(secret)
  const downloads = () => company.inside(call => call.records(DataDownloads).count())
  // Call and writing together count as one download.
  expect(downloads()).toBe(1)
  // each sends the newest records, so each is noted, also when the same call comes again
  const again = company.as('ayesha', { idem: 'the-same-call' })
  for (const _time of [1, 2]) await again.rpc('export.all')
  expect(downloads()).toBe(3)
  // Rafi is an admin here, so that role isn't enough.
  await expect(company.as('rafi').rpc('export.all')).rejects.toMatchObject({ code: 'forbidden' })
})
