/*
 * Plays through what owners do with roles, rules, Leads, Compliance, departments and foundership,
 * calling the methods as different people and reading back what those can then do. Each test opens
 * its own company with a small sales module, whose count of open leads the tests set through
 * openLeads. Ayesha is the founder and makes most changes; refusals are compared by the short code
 * that outcome gives, such as forbidden, stale or error.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { RoleProfileDraft } from '../../../model/people/access-page'
import type { Module } from '../../kernel/module'
import { openStaffedCompany, outcome, type StaffedCompany } from '../../testing'
import { People } from '../people'

/**
 * The number of open leads reported for whoever is asked about. It is one count for everybody, so
 * a test that sets it to 2 gives 2 to all.
 */
let openLeads = 0
/**
 * The count is a function, so it reads openLeads when asked and follows a change made after the
 * company was opened.
 */
const sales: Module = {
  name: 'sales',
  methods: {},
  handOvers: [{ key: 'leads', label: 'Hand over their leads', count: () => openLeads }],
  abilities: [{ key: 'sales.prices', label: 'Set prices', about: 'What each product costs' }],
}
/**
 * Denying people.dir makes the role easy to notice: whoever is on it gets forbidden from the
 * directory.
 */
const SALES_ROLE: RoleProfileDraft = {
  name: 'Sales',
  about: '',
  color: 'blue',
  baseRole: 'member',
  leads: 'Caller',
  compliance: 'L1',
  caps: ['sales.prices'],
  rules: { areas: {}, deny: ['people.dir'] },
}
/**
 * Empties somebody's own rules, and also serves as what an outdated screen had seen.
 */
const NO_RULES = { areas: {}, deny: [] }

let company: StaffedCompany
beforeEach(() => {
  company = openStaffedCompany([sales])
  // This lives outside the company, so a count left by one test would reach the next.
  openLeads = 0
})
afterEach(() => company.close())

/**
 * Asks again at each call, so a test sees what holds after its latest change.
 */
const row = async (id: string) =>
  (await company.as('ayesha').rpc('people.access')).find(person => person.id === id)

test('rules of a role, of a role profile and of a person hold from the very next call', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  const session = company.as('rafi')
  const directory = () => outcome(session.rpc('people.dir').then(() => 'open'))
  const scope = async () => (await session.rpc('people.get', lipi)).scope

  await owner.rpc('people.builtin.rules', 'member', { areas: { people: 'off' }, deny: [] })
  expect(await directory()).toBe('forbidden')
  // Rafi's own rules win over those of his role: People is off for members but admin for him.
  await owner.rpc('people.access.rules', rafi, { areas: { people: 'admin' }, deny: [] })
  expect([await directory(), await scope()]).toEqual(['open', 'all'])
  // Emptied first, so that what follows comes from the new role and not from his own admin level.
  await owner.rpc('people.access.rules', rafi, NO_RULES)
  const { profiles } = await owner.rpc('people.profile.save', SALES_ROLE)
  await owner.rpc('people.profile.apply', [rafi], profiles[0]?.id ?? '')
  expect([await directory(), await scope()]).toEqual(['forbidden', 'directory'])
  // what is off for them alone comes on top of what is off for their role
  await owner.rpc('people.access.rules', rafi, { areas: {}, deny: ['people.depts'] })
  expect(await directory()).toBe('forbidden')
  // People is still off for the built-in member role, yet the directory opens: somebody on a
  // company's role isn't held by the rules of the role it is based on.
  await owner.rpc('people.profile.save', { ...SALES_ROLE, id: profiles[0]?.id, rules: NO_RULES })
  expect(await directory()).toBe('open')
  await owner.rpc('legacy:apiTeamOff', rafi)
  // With the sign-in off the session itself no longer counts, hence auth and not forbidden.
  expect(await directory()).toBe('auth')
})

test('an older screen opens nothing again that another owner has closed', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const closed = { areas: { people: 'off' as const }, deny: ['people.dir'] }
  const { profiles } = await owner.rpc('people.profile.save', SALES_ROLE)
  const [role] = profiles
  // The first two ways send the rules the screen had seen, the third sends the rev of the role.
  // The role was read once before the loop, so its rev is outdated after the first save.
  const ways: ((rules: typeof closed | typeof NO_RULES) => Promise<unknown>)[] = [
    rules => owner.rpc('people.access.rules', rafi, rules, NO_RULES),
    rules => owner.rpc('people.builtin.rules', 'member', rules, NO_RULES),
    rules => owner.rpc('people.profile.save', { ...SALES_ROLE, id: role?.id, rev: role?.rev, rules }),
  ]
  for (const save of ways) {
    // Passes because nothing has changed since the read. The next save claims the same starting
    // point, which is gone by then.
    await save(closed)
    expect(await outcome(save(NO_RULES))).toBe('stale')
  }
  // The refused save has to leave the closed rules as they were.
  expect((await row(rafi))?.rules).toEqual(closed)
})

const ALL = 'look, change, lead, run'
// A row holds a person, the level set for them in People, and the steps open to them then. With
// undefined no level is set, which shows what they can do by themselves. The level view takes
// change away from Nila and Farhana but leaves them lead.
test.each([
  ['adnan', undefined, ''],
  ['adnan', 'lead', 'look, change, lead'],
  ['rafi', undefined, 'look, change'],
  ['rafi', 'off', ''],
  ['rafi', 'view', 'look'],
  ['rafi', 'lead', 'look, change, lead'],
  ['rafi', 'admin', ALL],
  ['nila', undefined, 'look, change, lead'],
  ['nila', 'view', 'look, lead'],
  ['nila', 'admin', ALL],
  ['farhana', 'off', ''],
  ['farhana', 'view', 'look, lead'],
  ['farhana', 'lead', ALL],
] as const)('%s in a section set to %s can: %s', async (who, level, expected) => {
  const id = company.inside(call => call.modules.members.byEmail(call, `${who}@meghna.test`)?.id ?? '')
  const areas = level ? { people: level } : {}
  await company.as('ayesha').rpc('people.access.rules', id, { areas, deny: [] })

  const { rpc } = company.as(who)
  // The order matters: the names of open steps are joined in it and compared as one text.
  const steps = {
    look: () => rpc('people.dir'),
    change: () => rpc('people.avatar', '', null),
    lead: () => rpc('people.joining'),
    run: () => rpc('people.rename', company.ids.lipi, 'Lipi Begum'),
  }
  const open = []
  // Anything but forbidden counts as open, since a call that fails for another reason did get past
  // the check of rights.
  for (const [step, call] of Object.entries(steps))
    if ((await outcome<unknown>(call())) !== 'forbidden') open.push(step)
  expect(open.join(', ')).toBe(expected)
})

// Farhana is no owner. Neither Ayesha nor Nasrin can change herself, and Nasrin can't change the
// founder, though both are owners.
test.each([
  ['farhana', 'rafi', 'forbidden'],
  ['ayesha', 'ayesha', 'forbidden'],
  ['nasrin', 'ayesha', 'forbidden'],
  ['nasrin', 'nasrin', 'forbidden'],
  ['ayesha', 'nasrin', 'changed'],
  ['ayesha', 'rafi', 'changed'],
])("%s changes %s's role and sign-in: %s", async (who, whose, expected) => {
  company.add({ name: 'Nasrin Sultana', role: 'owner' })
  const target = company.inside(call => call.modules.members.byEmail(call, `${whose}@meghna.test`)?.id ?? '')
  const caller = company.as(who)
  const changes = [
    () => caller.rpc('people.setRole', target, 'admin'),
    () => caller.rpc('legacy:apiTeamOff', target),
  ]
  // Both changes are made in turn on the same person, and both have to end the same way.
  for (const change of changes) expect(await outcome(change().then(() => 'changed'))).toBe(expected)
})

test('of two owners who change each other at once, one does', async () => {
  const nasrin = company.add({ name: 'Nasrin Sultana', role: 'owner' }).id
  const babul = company.add({ name: 'Babul Khan', role: 'owner' }).id
  const [first, second] = [company.as('nasrin'), company.as('babul')]
  // All three calls are started before one is awaited, so Babul's are already on their way when he
  // loses his role.
  const changes = [
    first.rpc('people.setRole', babul, 'member'),
    second.rpc('people.setRole', nasrin, 'member'),
    second.rpc('people.setRole', company.ids.rafi, 'owner'),
  ]
  // The first call makes Babul a member. His two calls are then refused, so the right has to be
  // judged when a change is made and not when it was sent.
  expect(await Promise.all(changes.map(outcome))).toEqual([null, 'forbidden', 'forbidden'])
})

test('only the founder hands their place on, to another owner whose name they type', async () => {
  const nasrin = company.add({ name: 'Nasrin Sultana', role: 'owner' }).id
  const handOver = (who: string, to: string, typed: string) =>
    outcome(company.as(who).rpc('people.founder.handover', to, typed))
  // Three refusals, each for its own reason: Nasrin isn't the founder, Farhana isn't an owner, and
  // "Nasrin" is just a part of the name.
  expect(await handOver('nasrin', company.ids.ayesha, 'Ayesha Rahman')).toBe('forbidden')
  expect(await handOver('ayesha', company.ids.farhana, 'Farhana Akter')).toBe('error')
  expect(await handOver('ayesha', nasrin, 'Nasrin')).toBe('error')
  // Giving a role to a list of people can't lower an owner, even if the list holds nobody else.
  await expect(company.as('ayesha').rpc('people.profile.apply', [nasrin], 'role:member')).rejects.toThrow(
    /one at a time/,
  )
  // Capitals and spaces around the typed name don't matter.
  expect(await handOver('ayesha', nasrin, ' nasrin sultana ')).toBeNull()
  expect([(await row(nasrin))?.founder, (await row(company.ids.ayesha))?.founder]).toEqual([true, false])
})

test('people on a role follow it, keep what was set for them alone, and keep their access when it goes', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  const id = (await owner.rpc('people.profile.save', SALES_ROLE)).profiles[0]?.id ?? ''
  await owner.rpc('people.profile.apply', [rafi, lipi], id)
  // This makes the level Lipi's own. When the role moves to Assigner below she stays Manager,
  // while Rafi, who has nothing of his own, follows.
  await owner.rpc('people.access.leads', lipi, 'Manager')
  await owner.rpc('people.profile.save', { ...SALES_ROLE, id, baseRole: 'manager', leads: 'Assigner' })
  expect([await row(rafi), await row(lipi)]).toMatchObject([
    { role: 'manager', leads: 'Assigner', compliance: 'L1' },
    { role: 'manager', leads: 'Manager' },
  ])
  // A guest has neither Leads nor Compliance, so this takes even the level that was set for Lipi
  // alone.
  await owner.rpc('people.profile.save', { ...SALES_ROLE, id, baseRole: 'guest' })
  expect(await row(lipi)).toMatchObject({ role: 'guest', leads: 'Off', compliance: 'off' })
  await owner.rpc('people.profile.save', { ...SALES_ROLE, id, baseRole: 'manager', leads: 'Assigner' })
  // Ayesha looks at the app as Rafi, which shows the name of the role along with the role it is
  // based on.
  const view = () => company.as('ayesha', { as: rafi }).rpc('boot')
  expect((await view()).viewAs).toMatchObject({ profile: 'Sales', role: 'manager' })
  await owner.rpc('people.profile.delete', id)
  // The abilities of the removed role are now written on Rafi himself. His role, Leads and rules
  // stay too, though profileId is empty.
  expect(company.inside(call => call.records(People).need(rafi).abilities)).toEqual(['sales.prices'])
  expect(await row(rafi)).toMatchObject({
    role: 'manager',
    profileId: '',
    leads: 'Assigner',
    rules: SALES_ROLE.rules,
  })
})

test('what a removed role opened is shown as such, and ends with the next role; what is their own stays', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  const opened = { areas: { people: 'admin', time: 'admin' }, deny: ['docs.get'] } as const
  const acting = { ...SALES_ROLE, name: 'Acting head', baseRole: 'member' as const }
  const { profiles } = await owner.rpc('people.profile.save', {
    ...acting,
    rules: { areas: { ...opened.areas }, deny: [...opened.deny] },
  })
  const role = profiles.find(({ name }) => name === 'Acting head')?.id ?? ''
  await owner.rpc('people.profile.apply', [rafi, lipi], role)
  // Set while Lipi is on the role, these rules and the Leads level below are her own and have to
  // outlast it.
  await owner.rpc('people.access.rules', lipi, { areas: { time: 'lead' }, deny: [] })
  await owner.rpc('people.access.leads', lipi, 'Assigner')
  // Serves as a probe: the role's admin level in People opens this list, and a plain member is
  // refused.
  const seesRemoved = () => outcome(company.as('rafi').rpc('people.removed'))
  await owner.rpc('people.profile.delete', role)
  const kept = { keepsRemovedRole: true, leads: 'Caller', compliance: 'L1' }
  // The empty list means that the call was let through, so Rafi still has what the removed role
  // opened.
  expect([await seesRemoved(), await row(rafi)]).toMatchObject([[], kept])

  // The next role ends what was left over from the removed one, for both people at once.
  await owner.rpc('people.profile.apply', [rafi, lipi], 'role:member')
  expect(await seesRemoved()).toBe('forbidden')
  const [after, other] = [await row(rafi), await row(lipi)]
  // Nothing was set for Rafi alone, so he is left without rules and without the mark.
  expect([after?.rules, after?.keepsRemovedRole]).toEqual([undefined, undefined])
  expect(after).toMatchObject({ leads: 'Off', compliance: 'off' })
  // Lipi keeps just what was set for her, not the admin levels of the removed role.
  expect(other).toMatchObject({ rules: { areas: { time: 'lead' }, deny: [] }, leads: 'Assigner' })
})

test.each([
  ['still there', false],
  ['removed', true],
])(
  'Leads and Compliance of a role that is %s end with the next one, but for what they had before',
  async (_what, isRemoved) => {
    const { rafi, lipi, tanvir } = company.ids
    const owner = company.as('ayesha')
    // Lipi has Caller and L1 before the role raises her to Manager and L3, and these are what she
    // has to come back to.
    await owner.rpc('people.access.leads', lipi, 'Caller')
    await owner.rpc('legacy:apiKxAccessSet', lipi, true)
    const acting = { ...SALES_ROLE, leads: 'Manager', compliance: 'L3' } as const
    const role = (await owner.rpc('people.profile.save', acting)).profiles[0]?.id ?? ''
    await owner.rpc('people.profile.apply', [rafi, lipi, tanvir], role)
    // one permission less leaves the others the role's
    await owner.rpc('legacy:apiKxPermsSet', tanvir, { perm: 'rules', on: false })
    // The expectations below are the same for both rows: whether the role was removed first must
    // make no difference.
    if (isRemoved) await owner.rpc('people.profile.delete', role)
    const levels = async () =>
      (await Promise.all([rafi, lipi, tanvir].map(row))).map(one => [one?.leads, one?.compliance])
    expect(await levels()).toEqual([
      ['Manager', 'L3'],
      ['Manager', 'L3'],
      ['Manager', 'custom'],
    ])

    // With 2 leads open Rafi goes down to Caller instead of Off, and stays marked as keeping
    // something of the role.
    openLeads = 2
    const { notes } = await owner.rpc('people.profile.apply', [rafi], 'role:member')
    expect([await row(rafi), notes]).toMatchObject([{ leads: 'Caller', keepsRemovedRole: true }, []])
    openLeads = 0
    // The same role given again with no lead open finishes what was held up, so Rafi reaches Off.
    await owner.rpc('people.profile.apply', [rafi, lipi, tanvir], 'role:member')
    expect(await levels()).toEqual([
      ['Off', 'off'],
      ['Caller', 'L1'],
      ['Off', 'off'],
    ])
  },
)

test('a lowered role also takes from whoever has one permission less than it opened', async () => {
  const { rafi } = company.ids
  const owner = company.as('ayesha')
  const acting = { ...SALES_ROLE, compliance: 'L3' } as const
  const id = (await owner.rpc('people.profile.save', acting)).profiles[0]?.id ?? ''
  await owner.rpc('people.profile.apply', [rafi], id)
  // One permission less than L3 makes the set Rafi's own mix, which no longer equals what the role
  // gives.
  await owner.rpc('legacy:apiKxPermsSet', rafi, { perm: 'rules', on: false })
  await owner.rpc('people.profile.save', { ...acting, id, compliance: 'L1' })
  // Going from L3 to L1 has to take payroll from that mix as well, though nobody took it from him
  // by hand.
  expect((await row(rafi))?.perms).not.toContain('payroll')
  await owner.rpc('people.profile.apply', [rafi], 'role:member')
  // Rafi had no permissions before the role, so none remain after it.
  expect((await row(rafi))?.perms).toEqual([])
})

test('what earlier versions left after a role ends with the next one, and sellers on a role stay sellers', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.access.leads', lipi, 'Caller')
  const acting = { ...SALES_ROLE, compliance: 'L3' } as const
  const id = (await owner.rpc('people.profile.save', acting)).profiles[0]?.id ?? ''
  await owner.rpc('people.profile.apply', [rafi, lipi], id)
  // Takes levelsBefore off both people and the link to the role off Rafi, as if it had been
  // removed, and then runs the catch-up step by hand. The order matters, because the step has to
  // find the records in that state.
  company.inside(call => {
    const people = call.records(People)
    for (const one of [rafi, lipi]) people.change(one, { levelsBefore: undefined })
    people.change(rafi, { profileId: '' })
    call.modules.list.find(({ name }) => name === 'people')?.catchUp?.['people.levels']?.(call)
  })
  expect(await row(rafi)).toMatchObject({ compliance: 'L3', keepsRemovedRole: true })
  await owner.rpc('people.profile.apply', [rafi, lipi], 'role:member')
  // Both lose the Compliance of the role. Lipi was a Caller before it and stays one, while Rafi
  // wasn't and ends at Off.
  expect([await row(rafi), await row(lipi)]).toMatchObject([
    { leads: 'Off', compliance: 'off' },
    { leads: 'Caller', compliance: 'off' },
  ])
})

test('leads stay with whoever still has some; guests have neither leads nor compliance', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  await owner.rpc('people.access.leads', rafi, 'Caller')
  await owner.rpc('legacy:apiKxAccessSet', rafi, true)
  await owner.rpc('legacy:apiKxPermsSet', rafi, { perm: 'payroll', on: true })
  // Switching Compliance on gave L1, which is upload alone; payroll on top makes it custom.
  expect(await row(rafi)).toMatchObject({ compliance: 'custom', perms: ['upload', 'payroll'] })

  openLeads = 2
  // Closing Leads for one person fails outright while leads are open, and the message says how
  // many.
  await expect(owner.rpc('people.access.leads', rafi, '')).rejects.toThrow(/2 open leads/)
  const { profiles } = await owner.rpc('people.profile.save', { ...SALES_ROLE, baseRole: 'guest' })
  // The draft asks for Caller and L1, but a role based on guest is saved with neither.
  expect(profiles[0]).toMatchObject({ leads: 'Off', compliance: 'off' })
  const { notes } = await owner.rpc('people.profile.apply', [rafi], profiles[0]?.id ?? '')
  // Given through a role, the same obstacle is no failure: the role is applied, and a note says
  // what Rafi keeps and until when.
  expect(notes).toEqual(['Rafi Islam keeps Leads until their 2 open leads are handed on.'])
  await owner.rpc('people.setRole', lipi, 'owner')
  // Lipi has 2 open leads as well, since the count is the same for all, so she can't be lowered
  // from owner yet.
  await expect(owner.rpc('people.setRole', lipi, 'manager')).rejects.toThrow(/2 open leads/)
  openLeads = 0
  await owner.rpc('people.setRole', rafi, 'guest')
  expect(await row(rafi)).toMatchObject({ role: 'guest', leads: 'Off', compliance: 'off' })
  // Compliance can't be switched on for a guest, not even by an owner.
  expect(await outcome(owner.rpc('legacy:apiKxAccessSet', rafi, true))).toBe('error')
})

test('the catalogue names what people can do, by section, and leaves out what only owners can', async () => {
  // Adnan can ask for this, as the method is open to guests.
  const { areas } = await company.as('adnan').rpc('people.access.actions')
  const people = areas.find(({ key }) => key === 'people')
  expect(people).toMatchObject({ label: 'People', raisable: true })
  expect(people?.actions).toContainEqual({
    fn: 'people.remove',
    title: 'Delete somebody from People',
    kind: 'danger',
  })
  expect(people?.actions.some(({ fn }) => fn === 'people.payout.approve')).toBe(false)
})

test('departments are renamed, merged and removed without touching the others people are in', async () => {
  const { rafi, lipi } = company.ids
  const owner = company.as('ayesha')
  // The answer is the whole list with the new department at its end, which is where its id is
  // taken from.
  const add = async (name: string) => {
    const list = await owner.rpc('people.depts.save', { name, headId: '' })
    return list.at(-1)?.id ?? ''
  }
  const [sales, stores, care] = [await add('Sales'), await add(' Stores  and  supply '), await add('Care')]
  // Refused are a name that differs from another just by capitals, one with a comma, and a blank
  // one. The directory joins departments with commas, so "Sales, Dhaka" would read as two.
  for (const name of ['sales', 'Sales, Dhaka', ' ']) await expect(add(name)).rejects.toThrow()
  await owner.rpc('people.depts.members', sales, [rafi, lipi])
  await owner.rpc('people.depts.members', stores, [rafi])
  await owner.rpc('people.depts.members', care, [lipi])
  await owner.rpc('people.depts.save', { id: sales, name: 'Sales team', headId: rafi })
  const departments = async () =>
    (await owner.rpc('people.dir'))
      .filter(({ id }) => [rafi, lipi].includes(id))
      .map(person => person.department)
  // The directory lists Lipi before Rafi. The doubled spaces in the name of the stores are gone.
  expect(await departments()).toEqual(['Sales team, Care', 'Sales team, Stores and supply'])

  // Rafi was in both departments and counts once in the merged one, so it has 2 people and not 3.
  expect(await owner.rpc('people.depts.merge', stores, sales)).toMatchObject([
    { name: 'Sales team', headName: 'Rafi Islam', people: 2 },
    { name: 'Care', people: 1 },
  ])
  company.inside(call => call.records(People).change(rafi, { status: 'Left' }))
  // Whoever has left is neither counted nor shown as head.
  expect((await owner.rpc('people.depts'))[0]).toMatchObject({ headId: '', headName: '', people: 1 })
  await owner.rpc('people.depts.remove', sales)
  expect(await departments()).toEqual(['Care', ''])
  // Looks at the stored ids too, since a leftover id of a removed department might not show in the
  // directory.
  company.inside(call => expect(call.records(People).need(lipi).departmentIds).toEqual([care]))
})

test('two owners who change the members of a department at once both get what they ticked', async () => {
  const { rafi, lipi, tanvir } = company.ids
  const owner = company.as('ayesha')
  const [department] = await owner.rpc('people.depts.save', { name: 'Sales', headId: '' })
  const id = department?.id ?? ''
  await owner.rpc('people.depts.members', id, [rafi])
  // The last argument is what the screen showed before the change. Both calls start from Rafi
  // alone: this one adds Lipi, the next one drops Rafi and adds Tanvir.
  await owner.rpc('people.depts.members', id, [rafi, lipi], [rafi])
  const [after] = await owner.rpc('people.depts.members', id, [tanvir], [rafi])
  // Lipi stays although the second call didn't name her, because she wasn't on its screen. Both
  // lists are sorted, so their order doesn't count.
  expect(after?.members.sort()).toEqual([lipi, tanvir].sort())
})

test('no owner loses the company, or all its data leaves it, without every owner hearing of it', async () => {
  const rahim = company.add({ name: 'Rahim Uddin', role: 'owner' }).id
  const [ayesha, other] = [company.as('ayesha'), company.as('rahim')]
  // Takes the newest notice and cuts it at the first comma or full stop that has a space after it.
  // A full stop at the very end stays, which is why one of the texts below has it.
  const heard = async (of = ayesha) =>
    (await of.rpc('notify.list', 50)).items.map(({ text }) => text)[0]?.replace(/[,.] .*/, '')
  const rafi = company.ids.rafi
  await other.rpc('people.setRole', rafi, 'owner')
  expect(await heard()).toBe('Rahim Uddin made Rafi Islam an owner')
  await other.rpc('export.all')
  expect(await heard()).toBe('Rahim Uddin is downloading all data of the company')
  await other.rpc('people.setRole', rafi, 'member')
  // Read as Rafi, because whoever loses the role has to hear of it too.
  expect(await heard(company.as('rafi'))).toBe(
    'Rahim Uddin changed the role of Rafi Islam from Owner to Member.',
  )
  // at her own computer, while she was at lunch
  await ayesha.rpc('people.founder.handover', rahim, 'Rahim Uddin')
  expect(await heard()).toBe('Ayesha Rahman made Rahim Uddin the founder')
  // Possible now that Rahim is the founder; before the handover Ayesha couldn't be changed by
  // another owner.
  await other.rpc('legacy:apiTeamOff', company.ids.ayesha)
  // Lets the clock run on before looking for the mail. Ayesha can't sign in to read a notice any
  // more, so the mail has to reach her.
  await company.pass({ minutes: 1 })
  expect(company.lastMail('ayesha@meghna.test')).toContain('switched off the sign-in of Ayesha Rahman')
})
