/*
 * Checks which tax-free amount Lipi's pay lines carry across three tax years. One test saves her
 * profile by calls as a page would. The others write a bare amount into the record and let
 * nameTaxGroups find the group it stands for. The outcome depends on the company's clock, so each
 * test moves it before it types, names or changes rules.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { taxRulesFor } from '../../../model/payroll/tax-rules'
import { lineOf, openPayingCompany, type PayingCompany } from '../testing'
import { Profiles } from './profile-records'
import { nameTaxGroups } from './tax-free'

let company: PayingCompany
beforeEach(async () => {
  company = await openPayingCompany()
  company.clock.now = new Date('2026-08-10T04:00:00Z')
})
afterEach(() => company.close())

/**
 * A tax year runs from July to June, so these are the last month of 2026-27 and the first of the
 * two years after it.
 */
const MONTHS = ['2027-06', '2027-07', '2028-07']
const taxFree = async () => {
  const found: string[] = []
  for (const month of MONTHS) found.push(String(lineOf(await company.load(month), 'Lipi').thr))
  return found
}
const move = (moment: string) => {
  company.clock.now = new Date(`${moment}T04:00:00Z`)
}
/**
 * Read anew for every save, since a draft with an outdated rev is refused.
 */
const lipis = async () => {
  const { emps } = await company.as('ayesha').rpc('payroll.profiles')
  return emps.find(({ person }) => person === company.ids.lipi) ?? expect.fail()
}

/** The company's own figure for women in 2026-27. */
async function giveWomen(amount: number) {
  const rules = taxRulesFor('2026-07')
  const own = { ...rules, thresholds: { ...rules.thresholds, womenSenior: amount } }
  await company.as('ayesha').rpc('payroll.tds.rules.save', '2026-27', own)
}

test('who is in a group has what it earns free in each year, also after the company changed the amount', async () => {
  const save = async (changes: object) =>
    company.as('ayesha').rpc('legacy:apiPayEmpSave', [{ ...(await lipis()), ...changes }])
  await save({ taxGroup: 'womenSenior' })
  expect(await lipis()).toMatchObject({ taxGroup: 'womenSenior', thr: '450000' })
  expect(await taxFree()).toEqual(['450000', '500000', '500000'])
  await giveWomen(460_000)
  expect(await taxFree()).toEqual(['460000', '500000', '500000'])
  // another change leaves it as it is, a year later as well
  move('2027-08-10')
  // The draft sends back the 500000 she was shown. That equals what her group has free today, so
  // the group stays and no fixed amount replaces it.
  await save({ loan: 100 })
  expect(await lipis()).toMatchObject({ taxGroup: 'womenSenior', thr: '500000' })
  // a mother of a disabled child
  await save({ taxGroup: 'own', thr: '5,50,000' })
  // Kept as a distance from the general amount: 550000 is 100000 above 2027-28's 450000, which
  // makes 500000 in June, when the general amount is 400000.
  expect(await taxFree()).toEqual(['500000', '550000', '550000'])
  await save({ taxGroup: 'general' })
  expect(await taxFree()).toEqual(['', '', ''])
  // who sends no group means the one with this amount
  await save({ taxGroup: undefined, thr: 575_000 })
  expect(await taxFree()).toEqual(['525000', '575000', '575000'])
})

// In July an amount may still be last year's, so 450000 and 500000 both mean the women's group. In
// December 2026 no group has 500000 yet, so it stays an amount of its own, 100000 above the
// general one.
test.each([
  ['a woman, in August', '2026-08-10', '450000', ['450000', '500000', '500000']],
  ['a woman, in July for June’s salaries', '2027-07-05', '450000', ['450000', '500000', '500000']],
  ['a woman, in July for July’s', '2027-07-05', '500000', ['450000', '500000', '500000']],
  ['somebody with a disability', '2027-03-01', '525000', ['525000', '575000', '575000']],
  ['what everybody has free', '2027-03-01', '400000', ['', '', '']],
  [
    'the mother of a disabled child: no group has this',
    '2026-12-24',
    '500000',
    ['500000', '550000', '550000'],
  ],
])('an amount of an earlier version stands for its group: %s', async (_who, typedOn, threshold, free) => {
  // The clock moves first because the same amount can mean another group on another day.
  move(typedOn)
  const { id } = await lipis()
  company.inside(call => call.records(Profiles).change(id, { taxGroup: 'own', threshold }))
  move('2028-08-10')
  company.inside(nameTaxGroups)
  expect(await taxFree()).toEqual(free)
})

// Typed under one set of rules and named under another: the result is the figure in force at the
// end, 460000 once the company set it, 450000 once its rules are reset.
test.each([
  ['before', '450000'],
  ['after', '460000'],
  ['after, by the law,', '450000'],
])('an amount that was typed %s the company changed it follows its group too', async (when, threshold) => {
  if (when !== 'before') await giveWomen(460_000)
  move('2026-10-01')
  const { id } = await lipis()
  company.inside(call => call.records(Profiles).change(id, { taxGroup: 'own', threshold }))
  move('2026-11-01')
  if (when === 'before') await giveWomen(460_000)
  else await company.as('ayesha').rpc('payroll.tds.rules.reset', '2026-27')
  company.inside(nameTaxGroups)
  expect(await taxFree()).toEqual([when === 'before' ? '460000' : '450000', '500000', '500000'])
})
