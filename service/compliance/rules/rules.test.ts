/*
 * Tests obligations through the same calls that the screens make, against a filing company opened
 * afresh for each test and closed after it. Most tests change something as one person and then
 * read the lists again with a boot, so they see what a user would see. `outcome` answers null when
 * a call went through and a word such as 'error' or 'forbidden' when it didn't.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { CompanyFacts } from '../../../model/compliance/company-details'
import type { RuleDraft } from '../../../model/compliance/rule'
import { byDue } from '../../../model/compliance/task'
import { saveCompanyPapers } from '../../kernel/company-details'
import { outcome } from '../../testing'
import { ANSWERS, type FilingCompany, openFilingCompany, RENT } from '../testing'

let company: FilingCompany
beforeEach(async () => {
  company = await openFilingCompany()
})
afterEach(() => company.close())

/**
 * Starts from the valid `RENT` draft, so that each case breaks just the field it names.
 */
const save = (rule: Partial<RuleDraft>) =>
  company.owner.rpc('legacy:apiKxRuleSave', structuredClone({ ...RENT, ...rule }))

// A wrong `rule` and a wrong `opens` are refused by different checks in `saveRule`, hence the two
// beginnings in the pattern.
test.each([
  { rule: 'M+1 D0' },
  { rule: 'M+3000000 D14' },
  { rep: 'Yearly', rule: 'Y 13-01' },
  { opens: 'Y 99-99' },
  { opens: 'soon' },
] as Partial<RuleDraft>[])('no obligation falls due on a day that never comes: %o', async rule => {
  await expect(save(rule)).rejects.toThrow(/^(Say when it is due|Write the day from)/)
})

test('a changed obligation still follows the company, and stays as somebody switched it', async () => {
  const rules = async () => (await company.boot('ayesha')).rules
  const opened = (await rules()).find(({ id }) => id === 'OB-010')
  expect(opened).toMatchObject({ rule: 'Y 03-15', on: true })
  // What is left serves as the draft, still with `on: true` from before the switch.
  const { ns: _ns, needs: _needs, since: _since, ...rule } = opened as NonNullable<typeof opened>
  await company.owner.rpc('legacy:apiKxRuleToggle', rule.id, false)
  // on a screen that was opened before
  await company.owner.rpc('legacy:apiKxRuleSave', { ...rule, remind: '30' })
  await company.owner.rpc('legacy:apiKxSetup', { ...ANSWERS, yearEnd: '31 December' })
  // `remind` is the only change kept, so the due day goes on following the answers: the new year
  // end moves it from 03-15 to 09-15. The stale `on: true` of the draft switches nothing back on,
  // as `saveRule` leaves `on` alone for an obligation that exists.
  expect((await rules()).find(({ id }) => id === rule.id)).toMatchObject({
    remind: '30',
    rule: 'Y 09-15',
    on: false,
  })
})

test('a mistyped year of the setup fills no list with late tasks', async () => {
  const track = (trackFrom: string) =>
    outcome(company.owner.rpc('legacy:apiKxSetup', { ...ANSWERS, trackFrom }))
  expect(await track('1926-12-01')).toBe('error')
  expect(await track('2025-07-01')).toBeNull()
})

test('new tasks go to nobody who lost their access', async () => {
  const { rafi } = company.ids
  company.allow(rafi, 'upload')
  await save({ owner: rafi })
  const owners = async () => {
    const tasks = (await company.boot('ayesha')).tasks.filter(({ t }) => t.startsWith('Office rent'))
    return tasks.sort(byDue).map(({ owner }) => owner)
  }
  const before = await owners()
  expect(new Set(before)).toEqual(new Set([rafi]))
  // Without any permission named, he has none left. The obligation still names him as owner, and
  // that is what the next task must not take over.
  company.allow(rafi)
  await company.pass({ days: 40 })
  // Sorted by due day, the tasks from before come first, so the slice leaves just the one that the
  // 40 days added. It has an empty owner.
  expect((await owners()).slice(before.length)).toEqual([''])
})

test('who may change obligations changes no details of the company by the way', async () => {
  const { tanvir } = company.ids
  const answer = () =>
    outcome(company.as('tanvir').rpc('legacy:apiKxSetup', { ...ANSWERS, tin: '999999999999' }))
  company.allow(tanvir, 'rules')
  // 'rules' alone isn't enough to send a changed `tin` along with the setup, and `setup.can` tells
  // the screen the same. With 'company' added, both turn.
  expect([await answer(), (await company.boot('tanvir')).setup.can]).toEqual(['forbidden', false])
  company.allow(tanvir, 'rules', 'company')
  expect([await answer(), (await company.boot('tanvir')).setup.can]).toEqual([null, true])
})

test('who may change details of the company changes no obligations by the way', async () => {
  const { tanvir } = company.ids
  const save = (details: Partial<CompanyFacts>) =>
    outcome(company.as('tanvir').rpc('legacy:apiKxCompanySave', details))
  company.allow(tanvir, 'company')
  // The phone is a mere detail, but the legal form isn't open to 'company' alone, as obligations
  // may hang on it.
  expect([await save({ phone: '02 5550 0101' }), await save({ legalForm: 'Partnership' })]).toEqual([
    null,
    'forbidden',
  ])
})

test('a mistyped number or address of the company gets onto no paper, wherever it is typed', async () => {
  const save = (details: Partial<CompanyFacts>) =>
    outcome(company.owner.rpc('legacy:apiKxCompanySave', details))
  for (const wrong of [{ tin: '12345' }, { bin: '001234567' }, { email: 'wrong@' }])
    expect(await save(wrong)).toBe('error')
  expect(await outcome(company.owner.rpc('legacy:apiKxSetup', { ...ANSWERS, tin: '12345' }))).toBe('error')
  // Bangla digits and dashes are accepted in a number, and so is emptying a field, as the next
  // line shows.
  const right = { tin: '১২৩৪-৫৬৭৮-৯০১২', bin: '001234567-0101', email: 'office@padma.test' }
  expect([await save(right), await save({ tin: '', bin: '', email: '' })]).toEqual([null, null])
  // what an older company has keeps nobody from changing the rest
  company.inside(call => saveCompanyPapers(call, { tin: 'On file' }))
  // The old value was put in from inside, past the checks of the screen. Sent back unchanged, it
  // doesn't stop the new phone number from being saved.
  expect(await save({ tin: 'On file', phone: '02 5550 0101' })).toBeNull()
})

test('an answer that was mistaken for a moment costs no deadline', async () => {
  const answer = (salaries: boolean) =>
    company.owner.rpc('legacy:apiKxSetup', { ...ANSWERS, employees: 5, salaries })
  const states = async () => {
    const tasks = (await company.boot('ayesha')).tasks.filter(({ t }) => t.startsWith('Pay the salary tax'))
    return tasks.sort(byDue).map(({ st }) => st)
  }
  await answer(true)
  const [first, ...rest] = (await company.boot('ayesha')).tasks
    .filter(({ t }) => t.startsWith('Pay the salary tax'))
    .sort(byDue)
  // One task is set aside by hand first, to tell it from those that the changed answer sets aside.
  await company.owner.rpc('legacy:apiKxTask', first?.id ?? '', { st: 'Not needed' })
  await answer(false)
  expect(new Set(await states())).toEqual(new Set(['Not needed']))
  await answer(true)
  // Answering yes again brings back the tasks that the answer had taken away, but not the first
  // one, which somebody had decided on.
  expect(await states()).toEqual(['Not needed', ...rest.map(() => 'To do')])
})
