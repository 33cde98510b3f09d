/*
 * Calls the field methods as different people of a test company and checks who may define, fill in
 * and see fields, how given values are read, and what becomes of them when a list changes or a
 * person is erased. Every test starts with a new company, so it first saves the fields it needs to
 * learn their ids. Definitions are saved as the admin through save, and most values are filled in
 * as the member whose id is in rafi. A small module stands in for leads, whose rights depend on
 * the record id alone.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import {
  BLANK_FIELD,
  type CustomFieldDef,
  type FieldEntity,
  type FieldValue,
} from '../../model/fields/custom-field'
import type { Module } from '../kernel/module'
import { openTestCompany, type TestCompany } from '../testing'

/** Leads as a module would offer them: one is the caller's to change, one theirs to see, one somebody else's. */
const leads: Module = {
  name: 'test-leads',
  methods: {},
  bearsFields: {
    lead: {
      area: 'leads',
      // An id that isn't in this table, such as “gone”, gives undefined, which stands for a record
      // the caller doesn't know of.
      rights: () => id => ({ own: 'change', team: 'see', other: 'none' })[id] as 'change' | undefined,
      listed: () => ['own', 'team'],
    },
  },
}

let company: TestCompany
let rafi: string
beforeEach(() => {
  company = openTestCompany({ more: [leads] })
  company.add({ name: 'Farhana Akter', role: 'admin' })
  // Added before the member, who needs this id to have a manager.
  const managerId = company.add({ name: 'Tanvir Ahmed', role: 'manager' }).id
  rafi = company.add({ name: 'Rafi Islam', role: 'member', managerId }).id
  company.add({ name: 'Lipi Akter', role: 'member' })
  company.add({ name: 'Adnan Siddiqui', role: 'guest' })
})
afterEach(() => company.close())

/** How a call ends: its answer, or the code of its refusal. */
const outcome = <T>(call: Promise<T>) => call.catch(error => error.code as string)

/**
 * Has no id unless one is given, so saving it makes a new field.
 */
const field = (label: string, more: Partial<CustomFieldDef> = {}) => ({ ...BLANK_FIELD, label, ...more })

/**
 * Saving again adds to what is there, since fields missing from the sent list are kept.
 */
async function save(defs: CustomFieldDef[], entity: FieldEntity = 'person') {
  return (await company.as('farhana').rpc('fields.save', entity, defs)).defs
}

/**
 * Sent fields come before those kept from earlier, so the first one back is the first one sent.
 */
const idOfFirst = async (defs: CustomFieldDef[], entity?: FieldEntity) =>
  (await save(defs, entity))[0]?.id as string

test.each([
  ['ayesha', 'saved', 'saved'],
  ['farhana', 'saved', 'saved'],
  ['rafi', 'saved', 'forbidden'],
  ['tanvir', 'forbidden', 'forbidden'],
  ['lipi', 'forbidden', 'forbidden'],
  ['adnan', 'forbidden', 'forbidden'],
])("%s fills in Rafi's fields: %s; decides which there are: %s", async (who, filledIn, decided) => {
  // Saved by the admin whoever the row is about, so that a refusal below comes from that person's
  // own rights.
  const machine = await idOfFirst([field('Machine')])
  const caller = company.as(who)
  const set = caller.rpc('fields.set', 'person', rafi, { [machine]: 'Juki' }).then(() => 'saved')
  expect(await outcome(set)).toBe(filledIn)

  const seen = await outcome(caller.rpc('fields.get', 'person', rafi))
  // The manager may look but not edit, so a refused change doesn't mean that the fields are
  // hidden.
  if (who === 'lipi' || who === 'adnan') expect(seen).toBe('forbidden')
  else expect(seen).toMatchObject({ canEdit: filledIn === 'saved', defs: [{ label: 'Machine' }] })

  // The empty list takes nothing away, as fields left out stay. The choice goes to a new field
  // with choices, because “Machine” has none to add to.
  const calls = [
    caller.rpc('fields.defs', 'person'),
    caller.rpc('fields.save', 'person', []),
    caller.rpc('fields.option.add', 'person', await idOfFirst([shift]), 'Night'),
  ]
  for (const call of calls) expect(await outcome(call.then(() => 'saved'))).toBe(decided)
})

test('guests have no profile to fill in', async () => {
  const guest = company.add({ name: 'Dipa Roy', role: 'guest' }).id
  // Refused even though the record is the guest's own.
  expect(await outcome(company.as('dipa').rpc('fields.get', 'person', guest))).toBe('forbidden')
})

/**
 * The test further up can use this too, as test bodies run once the whole file has been read.
 */
const shift = field('Shift', { type: 'select', options: ['Morning', 'Evening'] })

test('the level of People holds for its fields too', async () => {
  const machine = await idOfFirst([field('Machine')])
  const level = (people: 'view' | 'off') =>
    company.as('ayesha').rpc('people.access.rules', rafi, { areas: { people }, deny: [] })
  await level('view')
  // With “view” the right to change one's own fields shrinks to seeing them; with “off”, further
  // down, even that is gone.
  expect(await company.as('rafi').rpc('fields.get', 'person', rafi)).toMatchObject({ canEdit: false })
  expect(await outcome(company.as('rafi').rpc('fields.set', 'person', rafi, { [machine]: 'x' }))).toBe(
    'forbidden',
  )
  await level('off')
  expect(await outcome(company.as('rafi').rpc('fields.get', 'person', rafi))).toBe('forbidden')
})

// A few rows turn on one detail: 2026 is no leap year, so 29 February doesn't exist; the 20-digit
// number is more than a JavaScript number holds exactly; 0 and false are real values that have to
// survive; and a link without a scheme gets https, while one with http keeps it.
test.each<[CustomFieldDef['type'], FieldValue, FieldValue | 'refused']>([
  ['text', '  Juki ', 'Juki'],
  ['text', 'x'.repeat(501), 'refused'],
  ['longtext', 'One\nTwo', 'One\nTwo'],
  ['number', '1,450', 1450],
  ['number', '0', 0],
  ['number', '12 sq ft', 'refused'],
  ['number', '12345678901234567890', 'refused'],
  ['money', '৳ 85,00,000.50', 8500000.5],
  ['date', '2026-02-29', 'refused'],
  ['date', '2026-02-28', '2026-02-28'],
  ['bool', false, false],
  ['bool', 'yes', 'refused'],
  ['phone', '+880 1712-345678', '+880 1712-345678'],
  ['phone', 'ask Rafi', 'refused'],
  ['email', 'office@shop.test', 'office@shop.test'],
  ['email', 'office', 'refused'],
  ['link', 'shop.test/page', 'https://shop.test/page'],
  ['link', 'http://www.shop.test/', 'http://www.shop.test/'],
  ['link', 'javascript:alert(1)', 'refused'],
  ['link', 'javascript://shop.test/%0aalert(1)', 'refused'],
  ['link', 'mailto:office@shop.test', 'refused'],
  ['select', 'A', 'A'],
  ['select', 'C', 'refused'],
  ['multi', ['B', 'A'], ['B', 'A']],
  ['multi', ['A', 'C'], 'refused'],
])('a %s given as %j is kept as %j', async (type, given, kept) => {
  // The same choices are sent for every type, as saving drops them where a type has none.
  const id = await idOfFirst([field('Field', { type, options: ['A', 'B'] })])
  const set = company.as('rafi').rpc('fields.set', 'person', rafi, { [id]: given })
  // A refused value has the code “error”, so a refusal for lack of rights, “forbidden”, wouldn't
  // pass for one.
  if (kept === 'refused') return expect(await outcome(set)).toBe('error')
  expect((await set).values).toEqual({ [id]: kept })
})

test('a required value can be changed but not cleared, and a choice that was dropped stays until another is picked', async () => {
  const [kept] = await save([{ ...shift, required: true }])
  const id = kept?.id ?? ''
  const set = (value: FieldValue | null) =>
    company.as('rafi').rpc('fields.set', 'person', rafi, { [id]: value })
  await set('Evening')
  await expect(set(null)).rejects.toThrow("“Shift” can't be empty.")
  // “Evening” is dropped from the choices, and the field is no longer required, which the last
  // step depends on.
  await save([{ ...shift, id, options: ['Morning', 'Night'] }])
  expect((await company.as('rafi').rpc('fields.get', 'person', rafi)).values).toEqual({ [id]: 'Evening' })
  await set('Night')
  // Once “Night” is stored, “Evening” is neither on the list nor the value held so far, so it
  // can't come back.
  await expect(set('Evening')).rejects.toThrow('Choose one from the list.')
  // Clearing removes the key itself and doesn't leave an empty value behind.
  expect((await set(null)).values).toEqual({})
})

test('an archived field shows nowhere and comes back with its values; one that a list leaves out stays', async () => {
  const [machine, size] = await save([field('Machine'), field('Size')])
  if (!machine || !size) throw new Error('Nothing was saved')
  const read = () => company.as('rafi').rpc('fields.get', 'person', rafi)
  await company.as('rafi').rpc('fields.set', 'person', rafi, { [machine.id]: 'Juki', [size.id]: 'M' })

  const added = await save([field('Locker'), { ...machine, archived: true }])
  // “Size” wasn't sent, so it moves behind the two that were.
  expect(added.map(({ label }) => label)).toEqual(['Locker', 'Machine', 'Size'])
  expect(await read()).toMatchObject({
    defs: [{ label: 'Locker' }, { label: 'Size' }],
    values: { [size.id]: 'M' },
  })
  // “Locker” is left out here and stays too, but has no value and so doesn't show among the
  // values.
  await save([{ ...machine, archived: false }])
  expect((await read()).values).toEqual({ [machine.id]: 'Juki', [size.id]: 'M' })
})

test.each<[string, CustomFieldDef[], RegExp]>([
  ['a type that changes', [field('Shift', { id: 'known' })], /type can't change/],
  ['two names alike', [field('shift'), field('Shift ')], /already called "Shift"/],
  ['no name', [field(' ')], /a name/],
  ['no choices', [field('Size', { type: 'multi' })], /at least one choice/],
  ['a choice twice', [field('Size', { type: 'multi', options: ['M', 'm'] })], /twice/],
  ['more than 40 in use', Array.from({ length: 41 }, (_, n) => field(`Field ${n}`)), /up to 40/],
])('a list with %s is refused', async (_, defs, sentence) => {
  const known = await idOfFirst([shift])
  // The “known” id in the table is replaced by that of the saved “Shift”, which makes the type
  // differ. The other rows have no id and are taken as new fields beside it.
  const sent = defs.map(def => (def.id ? { ...def, id: known } : def))
  await expect(save(sent)).rejects.toThrow(sentence)
  // The refused list must have left the stored one as it was.
  expect((await company.as('farhana').rpc('fields.defs', 'person')).defs).toMatchObject([{ label: 'Shift' }])
})

test('a choice is added once, however it is written', async () => {
  const id = await idOfFirst([shift])
  const add = (text: string) => company.as('farhana').rpc('fields.option.add', 'person', id, text)
  // The first text is stored with its blanks squeezed. The second differs only in its capital and
  // gets the stored spelling back, so the list grows by one.
  expect([await add(' Late   night '), await add('late night')]).toEqual([
    { option: 'Late night' },
    { option: 'Late night' },
  ])
  const { defs } = await company.as('farhana').rpc('fields.defs', 'person')
  expect(defs[0]?.options).toEqual(['Morning', 'Evening', 'Late night'])
})

test('lists hold the listed fields of those records that the caller may see', async () => {
  const listed = { listed: true } as const
  const three = [field('Area', listed), field('Budget', listed), field('Size', listed)]
  // Refused as a whole, so the save that follows starts with no fields for leads.
  await expect(save(three, 'lead')).rejects.toThrow(/Up to 2 fields/)
  const [area, size] = await save([field('Area', listed), field('Size')], 'lead')
  // Both fields get a value, but only “Area” is listed, so “Size” must be missing from the answer
  // further down.
  const values = { [area?.id ?? '']: 'Uttara', [size?.id ?? '']: '1450' }
  await company.as('rafi').rpc('fields.set', 'lead', 'own', values)
  expect(await outcome(company.as('rafi').rpc('fields.set', 'lead', 'team', values))).toBe('forbidden')
  expect(await outcome(company.as('rafi').rpc('fields.get', 'lead', 'gone'))).toBe('notfound')

  // “team” is among the listed records as well, but has nothing stored and so no entry.
  expect(await company.as('rafi').rpc('fields.listed', 'lead')).toEqual({
    defs: [area],
    values: { own: { [area?.id ?? '']: 'Uttara' } },
  })
})

test('what somebody had in them goes when they are erased', async () => {
  const id = await idOfFirst([field('Guardian')])
  const joiner = company.add({ name: 'Sadia Afrin', role: 'member', status: 'Invited', signIn: false }).id
  await company.as('farhana').rpc('fields.set', 'person', joiner, { [id]: 'Rehana' })
  await company.as('farhana').rpc('people.remove', joiner)
  // Reads the raw tables instead of asking a method, as earlier versions in the history could
  // still hold the value.
  const left = company.inside(call => [
    ...call.company.db.all('SELECT * FROM history'),
    ...call.company.db.all('SELECT * FROM rec_record_fields'),
  ])
  expect(JSON.stringify(left)).not.toContain('Rehana')
})
