/*
 * Checks what the two signing skills tell: `papers_to_sign` to who has to sign,
 * `signatures_missing` to who asked for it. Each test fills a company of its own with a request or
 * with tasks, runs a skill as a given person through `trySkill`, and matches fragments of the text
 * that comes back.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { signaturePlace } from '../../model/signing/signature-places'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../testing'
import { createSignRequest } from '.'

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany()
})
afterEach(() => company.close())

test('who must still sign is told to whoever asked, and what to sign to whom they asked', async () => {
  const { rafi, tanvir, farhana } = company.ids
  const signers = [rafi, tanvir]
  const request = company.inside(call =>
    createSignRequest(call, {
      paper: {
        title: 'Resolution',
        margins: { left: 60, right: 60, top: 60, bottom: 60 },
        look: { family: 'sans', size: 10, weight: 400, ink: '#1B1726', lead: 1.5 },
        blocks: signers.map(id => signaturePlace(id)),
      },
      ...{ signers, title: 'Resolution 7', by: farhana },
      filing: { type: 'resolution', personId: '', module: 'docs' },
    }),
  )
  // Stays undefined if the skill gives no answer, which fails the matches below.
  const textOf = async (who: string, skill: string, what?: string) =>
    (await trySkill(company, who, skill, { what }))?.text
  expect(await textOf('farhana', 'signatures_missing')).toContain('**Rafi Islam and Tanvir Ahmed**')
  // Both words of “their papers” are general ones, so nothing is filtered out.
  expect(await textOf('farhana', 'signatures_missing', 'their papers')).toContain('Resolution 7')
  expect(await textOf('farhana', 'signatures_missing', 'lease')).toMatch(
    /^No paper “lease” .* waits for a signature/,
  )
  // Rafi has a paper to sign but asked nobody himself.
  expect(await textOf('rafi', 'signatures_missing')).toMatch(/^Nobody's signature is missing/)
  expect(await textOf('rafi', 'papers_to_sign')).toMatch(
    /^1 paper waits.*\n.*Resolution 7.*from Farhana Akter/,
  )
  const who = { id: rafi, name: 'Rafi Islam' }
  const ofRafi = async (what?: string) =>
    (await trySkill(company, 'farhana', 'signatures_missing', { who, what }))?.text
  // The plural loses its s in `namedWords`, so “resolutions” finds Resolution 7.
  expect(await ofRafi('the resolutions')).toMatch(/Resolution 7.*\*\*not signed yet\*\*/)
  expect(await ofRafi('his contract')).toContain('to sign a paper “contract”')
  await company.as('rafi').rpc('sign.decide', request, 'decline', 'Not agreed')
  expect(await ofRafi()).toMatch(/Resolution 7.*declined/)
  expect(await textOf('rafi', 'papers_to_sign')).toBe('No paper waits for your signature.')
  // Without a name the declined paper is gone from the answer; with one it is found among those he
  // answered.
  expect(await textOf('rafi', 'papers_to_sign', 'resolution')).toMatch(/Resolution 7.*you declined it/)
})

test('what they noted to sign on paper stands beside what waits here', async () => {
  const ayesha = company.ids.ayesha ?? ''
  const { rpc } = company.as('ayesha')
  const teamId = (
    await rpc('projects.team.save', { name: 'Owners', key: 'OWN', extra: [ayesha], leadId: ayesha })
  ).id
  // “Design” has “sign” inside a longer word and mustn't count as a task to sign.
  for (const title of ['Sign the lease for the store', 'Design the new label'])
    await rpc('projects.issue.save', { title, teamId, assigneeId: ayesha, due: '2026-12-04' })
  const { text, isWritten } = (await trySkill(company, 'ayesha', 'papers_to_sign')) ?? {}
  expect(text).toMatch(
    /^No paper waits for your signature\.\n- \[Sign the lease for the store\].*on your list: due/,
  )
  const lease = await trySkill(company, 'ayesha', 'papers_to_sign', { what: 'lease' })
  // With a name the answer is one line, without the sentence that opens the full list.
  expect(lease?.text).toMatch(/^- \[Sign the lease for the store\].*: due [^\n]*$/)
  expect(text).not.toContain('Design')
  // a colleague may have named the item
  expect(isWritten).toBe(true)
})
