/*
 * Checks whom `search.all` finds, for whom, and in what order. Before each test a company is set
 * up with a manager, a member who reports to him, a member without a manager and a guest; Ayesha,
 * who is there from the start, searches as the owner. The tests search as these people, so that
 * the same text gives different answers depending on what each may see. `find` reduces an answer
 * to its titles.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { People } from '../people'
import { openTestCompany, type TestCompany } from '../testing'

let company: TestCompany
beforeEach(() => {
  company = openTestCompany()
  company.add({
    name: 'Tanvir Ahmed',
    role: 'manager',
    jobTitle: 'Production manager',
    phone: '01711-223344',
  })
  // Has to come after Tanvir is added and before Nusrat, who gets him as her manager. That sets
  // her apart from Rubel, who has none.
  const managerId = company.inside(call => call.modules.members.byEmail(call, 'tanvir@meghna.test')?.id)
  company.add({
    name: 'Nusrat Jahan',
    role: 'member',
    jobTitle: 'Sewing supervisor',
    nameBangla: 'নুসরাত জাহান',
    whatsapp: '+880 1812 556677',
    managerId,
  })
  company.add({ name: 'Rubel Mia', role: 'member', jobTitle: 'Cutter', phone: '1913000111' })
  company.add({ name: 'Adnan Siddiqui', role: 'guest', jobTitle: 'Outside auditor' })
})
afterEach(() => company.close())

/**
 * Puts the titles of all groups into one list, so a hit in any other group would fail a test too.
 */
const find = async (who: string, text: string) =>
  (await company.as(who).rpc('search.all', text)).groups.flatMap(({ items }) =>
    items.map(({ title }) => title),
  )

// Numbers are stored in three forms: with a leading 0, with +880, and with neither. Each is looked
// up here in another form than its own, so `8801913` has to find `1913000111`.
test.each([
  ['jahan nusrat', 'Nusrat Jahan'],
  ['নুসরাত', 'Nusrat Jahan'],
  ['CUTTER', 'Rubel Mia'],
  ['tanvir@meghna', 'Tanvir Ahmed'],
  ['+8801711-223', 'Tanvir Ahmed'],
  ['01812556', 'Nusrat Jahan'],
  ['8801913', 'Rubel Mia'],
])('an owner finds somebody by “%s”', async (text, name) => {
  expect(await find('ayesha', text)).toEqual([name])
})

test('people are found only by what one may see of them', async () => {
  // Tanvir finds the number of Nusrat, whom he manages, but not that of Rubel. Nusrat finds Tanvir
  // by name but not by address, and a guest doesn't find him even by name.
  expect(await find('tanvir', '1812556677')).toEqual(['Nusrat Jahan'])
  expect(await find('tanvir', '1913000111')).toEqual([])
  expect(await find('nusrat', 'tanvir@meghna')).toEqual([])
  expect(await find('nusrat', 'tanvir')).toEqual(['Tanvir Ahmed'])
  expect(await find('adnan', 'tanvir')).toEqual([])
})

test('whoever may not open the directory finds nobody here either', async () => {
  // Two ways to lose the directory: the one right is denied, or the whole area is off.
  company.add({ name: 'Lipi Akter', role: 'member', access: { areas: {}, deny: ['people.dir'] } })
  company.add({ name: 'Monir Hossain', role: 'member', access: { areas: { people: 'off' }, deny: [] } })
  expect([await find('lipi', 'tanvir'), await find('monir', 'tanvir')]).toEqual([[], []])
})

test('“6th” finds what is called the sixth', async () => {
  company.add({ name: 'Lipi Akter', role: 'member', jobTitle: 'Supervisor of the sixth floor' })
  expect(await find('ayesha', '6th floor')).toEqual(['Lipi Akter'])
})

test('a group is cut to the best few and still says how many there are', async () => {
  // All four contain “karim”: one name begins with it, in two a later word does, and in Bakarim it
  // stands inside a word. That last one is cut by the limit of 3 but still counts in the total of
  // 4.
  for (const name of ['Md. Karim Mia', 'Abdul Karimullah', 'Karim Uddin', 'Rezaul Bakarim'])
    company.add({ name, email: `${name.replaceAll(/\W/g, '')}@meghna.test`, role: 'member' })
  const { groups } = await company.as('ayesha').rpc('search.all', ' karim ', { limit: 3 })
  expect(groups.map(({ key, label, total }) => [key, label, total])).toEqual([['people', 'People', 4]])
  expect(groups[0]?.items.map(({ title }) => title)).toEqual([
    'Karim Uddin',
    'Abdul Karimullah',
    'Md. Karim Mia',
  ])
})

test('of one kind only that is looked up', async () => {
  const ayesha = company.as('ayesha')
  const [people, items] = [{ only: 'people' } as const, { only: 'items' } as const]
  expect((await ayesha.rpc('search.all', 'tanvir', people)).groups.map(({ key }) => key)).toEqual(['people'])
  // No empty group comes back where nothing was found.
  expect((await ayesha.rpc('search.all', 'tanvir', items)).groups).toEqual([])
})

test('who left stands behind the others, and who was taken off every list is found by nobody', async () => {
  // The three share a first name, so each gets an address from the last: `slice(6)` turns “Karim
  // Mia” into “Mia”.
  const [, left, removed] = ['Karim Uddin', 'Karim Mia', 'Karim Sheikh'].map(
    name => company.add({ name, email: `${name.slice(6)}@meghna.test`, role: 'member' }).id,
  )
  company.inside(call => {
    const people = call.records(People)
    people.change(left as string, { status: 'Left' })
    // The status inside `removed` is still Active, so it must be `removed` itself that hides the
    // person.
    people.change(removed as string, {
      removed: { status: 'Active', notReal: true, by: '', at: '2026-12-01T04:00:00Z' },
    })
  })
  // By the alphabet Mia would come before Uddin; having left puts him behind.
  expect(await find('ayesha', 'karim')).toEqual(['Karim Uddin', 'Karim Mia'])
  expect(await find('nusrat', 'karim')).toEqual(['Karim Uddin', 'Karim Mia'])
})
