/*
 * Checks that words such as “this”, “her” or “it” are taken to mean the record on the page that
 * lies open beside the assistant. One company is filled once and serves both tables of cases.
 * `askOn` plays a conversation text by text, with its thread and open page, and hands back the
 * last answer together with the titles of its confirm cards, which a pattern then judges. The
 * second table names an item by its key and sends no page.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { fileDocument } from '../documents'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../testing'

let company: StaffedCompany
const ids: Record<string, string> = {}
beforeAll(async () => {
  company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('people.access.leads', company.ids.rafi, 'Caller')
  const lead = await rpc('leads.add', { name: 'Noor Jahan', phone: '01711000001', channel: 'Facebook' })
  // What `leads.add` answers doesn't always carry an id, hence the check with `in`; without one
  // the label gets an empty string.
  ids.lead = ('id' in lead && lead.id) || ''
  const other = await rpc('leads.add', { name: 'Abul Kashem', phone: '01711000002', channel: 'Facebook' })
  Object.assign(ids, { ...company.ids, other: 'id' in other && other.id })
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
  // The second item of the team, so its key is OPS-2. Its title holds the name of the other lead,
  // which lets the cases tell giving away that lead from giving away this item.
  await rpc('projects.issue.save', { teamId, title: 'call Abul Kashem' })
  const paper = (title: string, personId = '', expires = '') =>
    company.inside(call => fileDocument(call, { module: 'hub', personId, type: 'other', title, expires }).id)
  ids.licence = paper('Fire licence', '', '2027-01-21')
  // Filed without a last day, so `expires` stays empty; the case about it expects “No last day is
  // noted”.
  ids.nid = paper('NID card', company.ids.rafi)
})
afterAll(() => company.close())

/**
 * A label needs an entry here and in `ids`; where either lacks it, `askOn` sends an empty string
 * instead.
 */
const PAGES: Record<string, string> = {
  lead: 'leads.lead',
  item: 'projects.issue',
  project: 'projects.project',
  other: 'leads.lead',
  farhana: 'people.profile',
  rafi: 'people.profile',
  licence: 'documents.hub',
  nid: 'documents.hub',
}

/** “lead: …” goes to that page first. */
async function askOn(first: string, texts: string[]) {
  let shown = first
  let thread: string | undefined
  let told = ''
  for (const said of texts) {
    // “other: close her” opens `other` and asks “close her”. “log a call: she wants 300 pieces”
    // doesn't match, as the label must be one word from the start up to the colon, so the page
    // stays and the whole text is asked.
    const [, other = shown, text = said] = /^(\w+): (.+)$/.exec(said) ?? []
    shown = other
    const page = { page: PAGES[shown] ?? '', label: shown, params: { id: ids[shown] ?? '' } }
    const run = await runVexo(company, 'ayesha', { text, page, ...(thread && { thread }) })
    thread = run.thread
    const cards = run.events.flatMap(event => (event.t === 'confirm' ? event.title : []))
    // Overwritten on each turn, so that only the answer to the last text is judged.
    told = [run.reply.text, ...cards].join('\n')
  }
  return told
}

// With the `s` flag the dot crosses line breaks, so `^(?!.*Noor Jahan)` keeps that name out of the
// whole answer, cards included.
test.each([
  ['lead', ['give this to rafi'], /Give Noor Jahan to Rafi Islam/],
  ['lead', ['eta rafi ke dao'], /Give Noor Jahan to Rafi Islam/],
  // and not the reminder to call him
  ['other', ['give this lead to rafi'], /Give Abul Kashem to Rafi Islam/],
  ['other', ['assign this to rafi'], /Give Abul Kashem to Rafi Islam/],
  ['other', ['ei lead ta rafi ke dao'], /Give Abul Kashem to Rafi Islam/],
  ['other', ['এই লিডটা রাফিকে দাও'], /Give Abul Kashem to Rafi Islam/],
  ['other', ['give call abul kashem to rafi'], /Give OPS-2 to Rafi Islam/],
  ['lead', ['whose lead is this?'], /Noor Jahan/],
  ['lead', ['log a call with her, no answer'], /Log a call with Noor Jahan: no answer/],
  ['lead', ['log a call: she wants 300 pieces, call again on monday'], /call with Noor Jahan: call back/],
  ['lead', ['I called her, she wants 300 pieces'], /Log a call with Noor Jahan: interested/],
  ['lead', ['call korsi, 300 piece chay'], /Log a call with Noor Jahan: interested/],
  ['project', ['when does it end?'], /Open the sixth floor/],
  ['item', ['how is this project going?'], /^\[Open the sixth floor\]/],
  ['project', ['what is late here?'], /sixth floor/],
  ['item', ['when is this due?'], /OPS-1 Order lights.*10 Dec/],
  ['item', ['tell rafi to do this today'], /Write to Rafi/],
  ['lead', ['tell rafi he is late'], /^(?!.*Noor).*Write to Rafi/s],
  ['licence', ['does this run out soon?'], /^\[Fire licence\].*valid until 21 Jan 2027/],
  ['licence', ['এটার মেয়াদ কবে শেষ?'], /^\[Fire licence\].*valid until 21 Jan 2027/],
  ['licence', ['when does it expire?', 'remind rafi to renew it'], /Write to Rafi/],
  ['licence', ['remind me to renew this on 10 January'], /renew Fire licence/],
  ['nid', ['does it expire?'], /NID card.*Rafi Islam.*No last day is noted/s],
  ['nid', ['who is late today?'], /^(?!.*NID)/s],
  // what was spoken of since comes before what lies open
  ['lead', ['what is the phone number of rafi?', 'who is his manager?'], /Rafi Islam/],
  // a word of thanks on the next page doesn't bring back the one before
  ['lead', ['whose is it?', 'other: thanks', 'give this to rafi'], /Give Abul Kashem to Rafi/],
  ['rafi', ['what is his phone number?', 'farhana: ok', 'who is her manager?'], /Farhana/],
  // and who is refused, closed or given away is never guessed
  ['lead', ['when do I call her?', 'other: close her'], /\*\*Abul Kashem\*\*.* or \*\*Noor Jahan\*\*/],
  ['lead', ['who is on leave this week?'], /^(?!.*Noor Jahan)/s],
])('beside an open %s, “%j” is about that', async (shown, texts, said) => {
  expect(await askOn(shown, texts)).toMatch(said)
})

test.each([
  'is OPS-1 late?',
  'why is OPS-1 late',
  'OPS-1 kobe sesh korte hobe?',
  'when must OPS-1 be finished',
  'how does OPS-1 stand?',
  'look up OPS-1',
  'OPS-1 er ki khobor',
])('“%s” names an item, and no project', async text => {
  // One line that starts with Yes, No or It may come first; then the item's link must open the
  // line. An answer that starts with the project's link fails.
  expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
    /^(?:(?:Yes|No|It)\b.*\n)?\[OPS-1 Order lights\]/,
  )
})
