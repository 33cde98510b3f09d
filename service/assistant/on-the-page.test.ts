import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
const ids: Record<string, string> = {}
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('people.access.leads', company.ids.rafi, 'Caller')
  const lead = await rpc('leads.add', { name: 'Noor Jahan', phone: '01711000001', channel: 'Facebook' })
  ids.lead = ('id' in lead && lead.id) || ''
  const { id: teamId } = await rpc('projects.team.save', { name: 'Operations', key: 'OPS' })
  const project = await rpc('projects.project.save', { name: 'Open the sixth floor' })
  ids.project = project.id
  const item = await rpc('projects.issue.save', {
    teamId,
    title: 'Order lights',
    due: '2026-12-10',
    projectId: project.id,
  })
  ids.item = item.id
})
afterAll(() => company.close())

const PAGES: Record<string, string> = {
  lead: 'leads.lead',
  item: 'projects.issue',
  project: 'projects.project',
}

async function askOn(shown: string, texts: string[]) {
  const page = { page: PAGES[shown] ?? '', label: shown, params: { id: ids[shown] ?? '' } }
  let thread: string | undefined
  let told = ''
  for (const text of texts) {
    const run = await runVexo(company, 'ayesha', { text, page, ...(thread && { thread }) })
    thread = run.thread
    const cards = run.events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    told = [run.reply.text, ...cards].join('\n')
  }
  return told
}

test.each([
  ['lead', ['give this to rafi'], /Give Noor Jahan to Rafi Islam/],
  ['lead', ['eta rafi ke dao'], /Give Noor Jahan to Rafi Islam/],
  ['lead', ['whose lead is this?'], /Noor Jahan/],
  ['lead', ['log a call with her, no answer'], /Log a call with Noor Jahan: no answer/],
  ['project', ['when does it end?'], /Open the sixth floor/],
  ['item', ['when is this due?'], /OPS-1 Order lights.*10 Dec/],
  ['item', ['tell rafi to do this today'], /Write to Rafi/],
  ['lead', ['tell rafi he is late'], /^(?!.*Noor).*Write to Rafi/s],
  // what was spoken of since comes before what lies open
  ['lead', ['what is the phone number of rafi?', 'who is his manager?'], /Rafi Islam/],
  ['lead', ['who is on leave this week?'], /^(?!.*Noor Jahan)/s],
])('beside an open %s, “%j” is about that', async (shown, texts, said) => {
  expect(await askOn(shown, texts)).toMatch(said)
})

test.each([
  'is OPS-1 late?',
  'why is OPS-1 late',
  'OPS-1 kobe sesh korte hobe?',
  'when must OPS-1 be finished',
])('“%s” names an item, and no project', async text => {
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(/^\[OPS-1 Order lights\]/)
})
