/*
 * Runs contract help from end to end: a pasted text is looked through and changed, or a letter is
 * written, by rules alone or with an AI model. The tests share one company and one local HTTP
 * server that plays the model, taking its replies from `answers` and keeping what it was sent in
 * `heard`. Work starts with a call that returns an id, runs when the company's time moves on, and
 * is then read and applied by that id. Models are removed after each test, so a test works by
 * rules alone until it connects one.
 */
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { ASSIST_ACTIONS, type AssistJob } from '../../../../model/hiring/contract-help'
import { CONTRACT_KINDS, kindLabel } from '../../../../model/hiring/contract-kinds'
import { labourActGaps } from '../../../../model/hiring/labour-act-gaps'
import { checkRichDoc } from '../../../../model/rich/check-rich-doc'
import type { RichDoc, RichNode } from '../../../../model/rich/rich-doc'
import { richDocToText, textToRichDoc } from '../../../../model/rich/rich-doc-text'
import { saveCompanyPapers } from '../../../kernel/company-details'
import { heading, rows, steps, wording } from '../../../letters'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
let server: Server
/** what left the company, and what comes back for each question */
let heard: string[] = []
/**
 * A queue: the server takes one from the front for each request, so the order has to match that of
 * the questions.
 */
let answers: unknown[] = []
beforeAll(async () => {
  company = openStaffedCompany()
  // The rules can put {{company.legalName}} into a text because this name is known; the texts
  // below spell it the same way.
  company.inside(call => saveCompanyPapers(call, { legalName: 'Meghna Trading Limited' }))
  server = createServer(async (request, response) => {
    heard.push((await request.toArray()).join(''))
    // Words stand before the JSON, so whoever reads the answer has to find the list within it.
    const content = `Here: ${JSON.stringify(answers.shift())}`
    // The whole answer comes as a single streamed chunk that also says it is the last, followed by
    // the closing [DONE] event.
    const said = JSON.stringify({ choices: [{ delta: { content }, finish_reason: 'stop' }] })
    response.end(`data: ${said}\n\ndata: [DONE]\n\n`)
  })
  // Port 0 lets the system pick a free one; connectModel reads it back, so the server must be
  // listening before that.
  await new Promise<void>(resolve => server.listen(0, resolve))
})
afterEach(() => {
  company.office.settings.models = []
  heard = []
})
afterAll(() => {
  server.close()
  company.close()
})

/**
 * Each argument answers one question. The consent is for the provider's id, 'main-ai', not for the
 * model's, 'main'.
 */
async function connectModel(...said: unknown[]) {
  answers = said
  const provider = { id: 'main-ai', name: 'Main', what: 'Chat' }
  const url = `http://localhost:${(server.address() as AddressInfo).port}`
  const price = { input: 1, output: 1 }
  company.office.settings.models = [
    { id: 'main', name: 'Main', maker: '', about: '', key: '', provider, price, url },
  ]
  await company.as('ayesha').rpc('vexo.consent.allow', ['main-ai'], 'web')
}

const ALL = ASSIST_ACTIONS.map(({ id }) => id)

async function look(doc: RichDoc, kind = 'permanent', actions = ALL) {
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('hiring.contract.sort', { doc, kind, actions })
  // The look is a job in the background; a second has to pass before its status holds any changes.
  await company.pass({ seconds: 1 })
  const job = await rpc('hiring.contract.sortStatus', id)
  // Sends the ids of the picked changes and checks that what comes back is still a valid document.
  // It can be called repeatedly on one look, since the changes are made to the text as it was
  // sent.
  const apply = async (pick: (change: AssistJob['changes'][number]) => boolean) => {
    const ids = job.changes.filter(pick).map(change => change.id)
    const result = await rpc('hiring.contract.sortApply', id, ids)
    expect(checkRichDoc(result.doc)).toBeUndefined()
    return result
  }
  return { id, job, apply }
}

const bold = (text: string): RichNode => ({
  type: 'paragraph',
  content: [{ type: 'text', text, marks: [{ type: 'bold' }] }],
})

/**
 * Nine blocks, with a fault or a shape for each rule to find: two pay lines in a row for a table,
 * a bold line for a heading, three typed numbers for a list, and a double space, a misspelling and
 * a doubled word. Table and list bring the nine down to six.
 */
const PASTED: RichDoc = {
  type: 'doc',
  content: [
    ...(textToRichDoc('Appointment Letter').content ?? []),
    ...(textToRichDoc('Name: Rahim Uddin\n\nBasic salary: BDT 20,000\n\nHouse rent: BDT 10,000').content ??
      []),
    bold('Terms'),
    ...(textToRichDoc(
      [
        '1. Meghna Trading Limited will  recieve your work. Rahim Uddin keeps the the keys.',
        '2. আপনার বেতন BDT 20,000।',
        '3. Your probation lasts 12 months.',
        'Sincerely,',
      ].join('\n\n'),
    ).content ?? []),
  ],
}

test('a pasted letter gets its shape, its fields and its spelling by rules, and nothing else changes', async () => {
  const { job, apply } = await look(PASTED, 'other')
  expect(job).toMatchObject({ status: 'done', done: 1, total: 1 })
  expect(job.report).toMatchObject({ kindLabel: 'Appointment letter' })
  expect(job.report.limits).toMatch(/can’t judge grammar.*No AI model is connected/)
  // With nothing picked there is no edit of the kind either, hence the empty string.
  expect(await apply(() => false)).toEqual({ doc: PASTED, kind: '' })

  const { doc, kind } = await apply(({ on }) => on)
  expect(kind).toBe('appointment')
  const [title, name, pay, terms, clauses, end] = doc.content ?? []
  expect([title, terms]).toMatchObject([{ attrs: { level: 1 } }, { type: 'heading', attrs: { level: 2 } }])
  // A row is cut at its label: of "Basic salary: BDT 20,000" the first 12 characters make one cell
  // and what follows the 14th the other, so the colon is gone. The lone "Name:" line makes no
  // table and keeps its colon. Typed numbers are cut off too, as the list counts by itself.
  expect(
    [name, pay, clauses, end].map(node => richDocToText({ type: 'doc', content: [node as RichNode] })),
  ).toEqual([
    'Name: {{candidate.legalName}}',
    'Basic salary{{job.basicSalary}}\n\nHouse rent{{job.houseRent}}',
    [
      '{{company.legalName}} will receive your work. {{candidate.legalName}} keeps the keys.',
      // the same amount by chance, perhaps
      'আপনার বেতন BDT 20,000।',
      'Your probation lasts 12 months.',
    ].join('\n\n'),
    'Sincerely,',
  ])
  // each change can be taken by itself
  for (const { id } of job.changes) await apply(change => change.id === id)
})

test('the clauses that the law check offers close every gap, wherever they go', async () => {
  const { job, apply } = await look(PASTED, 'other', ['fields', 'law'])
  // those that stand there for one person are stated
  expect(job.law.map(({ title }) => title)).not.toContain("The worker's name")
  expect(job.law[0]).toMatchObject({ status: 'flag', severity: 'high', cite: 'Labour Act 2006, s. 4' })
  // Clauses for the law are offered but not picked beforehand; somebody has to choose them.
  expect(job.changes.filter(({ action, on }) => on && action === 'law')).toEqual([])
  const { doc } = await apply(() => true)
  expect(labourActGaps(doc, 'appointment').labour).toEqual([])
  // The title is still first and the closing last, so the new clauses went in between.
  expect(richDocToText(doc)).toMatch(/^Appointment Letter\n\n.*\n\nSincerely,$/s)
  const numbered = wording(heading('Contract', 1), steps('One.', 'Two.', 'Three.'))
  const next = await (await look(numbered, 'permanent', ['law'])).apply(({ label }) => label === 'Notice')
  // The clause became a fourth point of the list instead of a third block after it.
  expect(next.doc.content).toHaveLength(2)
  expect(next.doc.content?.[1]?.content).toHaveLength(4)
})

test('the contracts that every company starts with read as what they are and lack nothing', async () => {
  const { rpc } = company.as('ayesha')
  const { templates } = await rpc('hiring.contracts')
  for (const { id, kind } of templates) {
    const { doc } = await rpc('hiring.contract.get', id)
    const { changes, law, report } = (await look(doc, kind)).job
    expect({ kind, changes, law }).toEqual({ kind, changes: [], law: [] })
    if (kind !== 'other') expect(report.kindLabel).toBe(kindLabel(kind))
  }
  // Without this the loop above would also pass on an empty list.
  expect(templates).toHaveLength(CONTRACT_KINDS.length)
})

test('of what a model finds, only what it may say of words that stand there is shown', async () => {
  // The long last line makes the text too much for one question, so the model is asked twice. The
  // second answer, 'no list', can't be used, which leaves the job at 1 of 2.
  const doc = wording(
    'Employment contract',
    'You is paid BDT 20,000 on account 1234567890123 by Karim.',
    'We can send you home at any time.',
    'x'.repeat(5990),
  )
  // Two of these come through as changes: the grammar of "You is paid" and the field for "Karim".
  // The dismissal goes to the law check instead. The others change an amount, reword a name, bring
  // markup, name an unknown field or clause, quote words that aren't there, or aren't an object at
  // all.
  await connectModel(
    [
      { line: 2, find: 'You is paid', to: 'You are paid', why: 'Grammar' },
      { line: 2, find: 'BDT 20,000', to: 'BDT 2,000' },
      { line: 2, find: 'Karim', field: 'job.reportsTo' },
      { line: 2, find: 'by Karim', to: 'by him' },
      { line: 2, find: 'account', field: 'job.secret' },
      { line: 3, find: 'at any time', to: '<b>always</b>' },
      { line: 3, find: 'never written', to: 'so' },
      { line: 3, find: 'send you home at any time', below: 'dismissal' },
      { line: 3, find: 'We', below: 'made-up' },
      'nonsense',
    ],
    'no list',
  )
  const { job, apply } = await look(doc)
  expect(job).toMatchObject({ status: 'done', done: 1, total: 2, report: { limits: '' } })
  expect(job.report.stats?.stopped).toMatch(/before the end of the text. The AI model’s answer made no sense/)
  const byModel = job.changes.filter(({ from }) => from === 'vexo')
  expect(byModel.map(({ after }) => after.slice(0, 20))).toEqual(['You are paid BDT 20,', expect.any(String)])
  expect(job.law[0]).toMatchObject({ id: 'dismissal', severity: 'review', confirm: true })
  // The account number is masked in what goes out, yet stands unharmed in the changed text below,
  // because edits are made to the text as the person sent it.
  expect(heard[0]).toContain('[number]')
  expect(heard.join()).not.toContain('1234567890123')
  const { doc: changed } = await apply(({ from }) => from === 'vexo')
  expect(richDocToText(changed)).toContain(
    'You are paid BDT 20,000 on account 1234567890123 by {{job.reportsTo}}.',
  )
})

/**
 * Goes through the same call as a look, but asks for a letter by kind; the text is in the job's
 * result, with no changes to apply.
 */
async function write(kind: string, notes = '') {
  const { rpc } = company.as('ayesha')
  const { id } = await rpc('hiring.contract.sort', { write: { kind, notes } })
  await company.pass({ seconds: 1 })
  const job = await rpc('hiring.contract.sortStatus', id)
  return { ...job, text: richDocToText(job.result) }
}

test('every letter is whole: known fields, gaps that are named, and all that the law asks of an appointment', async () => {
  const { letters } = await company.as('ayesha').rpc('hiring.contract.letters')
  for (const { id, label } of letters) {
    const { status, result, text, report } = await write(id)
    // toEqual passes over undefined properties, so leaving `fault` out of the expected object
    // demands that checkRichDoc found nothing.
    expect({ status, label: report.label, fault: checkRichDoc(result) }).toEqual({ status: 'done', label })
    // Once the well-formed fields are taken out, a brace that is left over means a broken one.
    expect(text.replaceAll(/\{\{[\w.]+\}\}/g, '')).not.toMatch(/[{}]|undefined/)
    for (const gap of report.placeholders ?? []) expect(text).toContain(`[${gap}]`)
  }
  const { result, report } = await write('appointment')
  expect(report).toMatchObject({
    kind: 'appointment',
    placeholders: [],
    added: expect.arrayContaining(["Father's name"]),
  })
  expect(labourActGaps(result as RichDoc, 'appointment').labour).toEqual([])
  expect(richDocToText(result)).toMatch(/Father's name: .*\n\nMother's name: .*\n\nAddress: /)
  expect(await outcome(write('termination'))).toBe('notfound')
})

test('notes go into a letter as a model words them, and as they are where none may be asked', async () => {
  const notes = 'motorcycle allowance'
  const plain = await write('offer', notes)
  expect(plain.text).toContain(`\n\n${notes}\n\nSincerely,`)
  expect(plain.report.limits).toMatch(/as you typed them. No AI model/)

  // One answer with three paragraphs: the first is kept with its gap, which the report then lists,
  // while the unknown field and the asterisks must not reach the letter.
  await connectModel([
    'You get [Amount] a month for your motorcycle, {{candidate.legalName}}.',
    '{{job.secret}}',
    '**x**',
  ])
  const worded = await write('offer', notes)
  expect(worded.text).toContain('[Amount] a month for your motorcycle')
  expect(worded.text).not.toMatch(/secret|\*/)
  expect(worded.report.placeholders).toContain('Amount')

  // This is one answer that holds an empty list, not a lack of answers. The letter then fails, and
  // the error speaks of going without notes.
  await connectModel([])
  expect(await write('offer', notes)).toMatchObject({
    status: 'failed',
    error: expect.stringMatching(/without notes/),
  })
})

test('only those who run hiring ask for it, and what was asked is theirs alone, for a day', async () => {
  const asked = { write: { kind: 'offer', notes: '' } }
  for (const who of ['nila', 'rafi'])
    expect(await outcome(company.as(who).rpc('hiring.contract.sort', asked))).toBe('forbidden')
  const { id } = await look(PASTED)
  // She gets 'notfound' where the two above got 'forbidden': she may ask for help of her own, but
  // can't learn that this one exists.
  const other = company.as('farhana')
  expect(await outcome(other.rpc('hiring.contract.sortStatus', id))).toBe('notfound')
  expect(await outcome(other.rpc('hiring.contract.sortApply', id, []))).toBe('notfound')
  // The day passes while the company is suspended, and the help has to be gone all the same;
  // forgetHelp is marked `always` for that.
  company.become('suspended')
  await company.pass({ days: 1 })
  company.become('active')
  expect(await outcome(company.as('ayesha').rpc('hiring.contract.sortStatus', id))).toBe('notfound')
})

test('details that read the same go by their labels, also in a table', async () => {
  // BDT 9,000 stands here three times and the address three times, so the value alone can't tell
  // which field is meant. A label next to it decides. Without one, the bond's amount stays as
  // typed, and the address becomes the present one.
  const doc = wording(
    'Meghna Trading Limited: Motijheel',
    rows(
      ["Father's name:", 'Abdul Karim'],
      ['Present address', '5 Green Road'],
      ['Permanent address', '5 Green Road'],
    ),
    'House rent: BDT 9,000',
    'Medical: BDT 9,000',
    'Your bond is BDT 9,000. Write to 5 Green Road.',
  )
  const { apply } = await look(doc, 'other', ['fields'])
  expect(richDocToText((await apply(({ on }) => on)).doc).split('\n\n')).toEqual([
    '{{company.legalName}}: Motijheel',
    "Father's name:{{candidate.fatherName}}",
    'Present address{{candidate.presentAddress}}',
    'Permanent address{{candidate.permanentAddress}}',
    'House rent: {{job.houseRent}}',
    'Medical: {{job.medical}}',
    'Your bond is BDT 9,000. Write to {{candidate.presentAddress}}.',
  ])
})
