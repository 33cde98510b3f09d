/*
 * Checks the schedule through its calls, as an owner, a manager and members would use them. Each
 * test gets a new company of a few people at a fixed time, so the dates in the expected results
 * hold on any day. Some tests change records directly inside the company, to see that the next
 * answer follows. Privacy is checked on the whole answer as text as well as on its fields.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { ScheduleData } from '../../../model/time/schedule'
import type { WorkPattern } from '../../../model/time/work-pattern'
import { Departments, People } from '../../people'
import { openTestCompany, type TestCompany } from '../../testing'

let company: TestCompany
beforeEach(() => {
  // This is a Tuesday morning in Bangladesh, four days before the week that most tests ask for.
  company = openTestCompany({ now: '2026-12-01T04:00:00Z' })
  const { id: managerId } = company.add({ name: 'Nusrat Jahan', role: 'manager' })
  // Both dates are chosen for the week below: the start makes six years on 8 December, and the
  // last day leaves the 10th and 11th after it.
  company.add({
    name: 'Rafi Ahmed',
    role: 'member',
    managerId,
    startDate: '2020-12-08',
    lastDay: '2026-12-09',
  })
  company.add({ name: 'Mita Das', role: 'member', managerId })
  company.add({ name: 'Omar Faruk', role: 'member' })
})
afterEach(() => company.close())

/**
 * Saturday to Friday, with the weekly day off as its last day.
 */
const week = { from: '2026-12-05', to: '2026-12-11', show: 'all', group: 'none' } as const
const names = ({ rows }: ScheduleData) => rows.map(({ name }) => name)
/**
 * A row holds places in a list of cells that all rows share, so each kind has to be looked up
 * there.
 */
const plansOf = ({ rows, cells }: ScheduleData, name: string) =>
  rows.find(row => row.name === name)?.c.map(place => cells[place]?.k)

test('colleagues see hours and "Away"; the kind of leave and a last day stay private', async () => {
  const { types } = await company.as('ayesha').rpc('time.boot')
  const sick = types.find(({ code }) => code === 'SL')?.id ?? ''
  const span = { start: '2026-12-06', end: '2026-12-07', half: 'none' as const }
  const { id } = await company
    .as('rafi')
    .rpc('time.leave.request', { typeId: sick, ...span, reason: 'Fever' })
  await company.as('nusrat').rpc('time.leave.decide', id, 'approve', '', { seen: 1 })

  const forManager = await company.as('nusrat').rpc('time.schedule', week)
  // The manager is told the type of the leave, which the colleague further down must not learn.
  expect(forManager.types).toEqual([{ name: 'Sick leave', color: 'rose' }])
  // The leave doesn't change the plan: the 6th and 7th stay 'work', and only the days after the
  // last one turn to 'post'.
  expect(plansOf(forManager, 'Rafi Ahmed')).toEqual(['work', 'work', 'work', 'work', 'work', 'post', 'post'])
  expect(forManager.marks.map(({ d, k, n }) => [d, k, n])).toEqual([
    ['2026-12-08', 'anniv', 6],
    ['2026-12-09', 'last', undefined],
  ])

  const forPeer = await company.as('mita').rpc('time.schedule', week)
  // Row 2 is the one on leave, as rows go by name. A type of -1 stands where the manager's answer
  // points to a type.
  expect(forPeer.spans).toEqual([{ r: 2, a: '2026-12-06', b: '2026-12-07', t: -1, st: 'a' }])
  // Searching the whole answer also catches a leak in a field that no other check names.
  expect(JSON.stringify(forPeer)).not.toMatch(/Sick|Fever|last/)
  // The 10th shows as 'work' here, since 'post' would give away that the colleague leaves.
  expect(plansOf(forPeer, 'Rafi Ahmed')).toEqual(['work', 'work', 'work', 'work', 'work', 'work', 'off'])
  const byPattern = await company.as('mita').rpc('time.schedule', { ...week, group: 'pattern' })
  // One heading is the caller's own pattern, the other is Others, where colleagues stand whose
  // rule is withheld.
  expect(byPattern.groups).toHaveLength(2)
  const day = await company.as('mita').rpc('time.schedule.cell', forPeer.rows[2]?.id ?? '', '2026-12-06')
  expect(day).toMatchObject({
    scope: 'peer',
    leave: [],
    away: [{ st: 'a' }],
    plan: { window: '09:00-18:00' },
  })
  expect(JSON.stringify(day)).not.toMatch(/Sick|Fever/)
  // The window above is told, but not the pattern that it comes from.
  expect(day.plan.pattern).toBeUndefined()
})

test('days before somebody changed to a pattern are not told to come from it', async () => {
  const ayesha = company.as('ayesha')
  const { templates } = await ayesha.rpc('time.patterns.list')
  const { body, name = '' } = templates.find(({ key }) => key === 'factory') ?? {}
  const { pattern } = await ayesha.rpc('time.patterns.save', { ...(body as WorkPattern), name }, '')
  const rafi = (await ayesha.rpc('time.schedule', week)).rows.find(row => row.name === 'Rafi Ahmed')?.id ?? ''
  const given = { patternId: pattern.id, scope: 'person' as const, keys: [rafi], from: '2026-12-07' }
  await ayesha.rpc('time.patterns.assign', { ...given, consent: [] })
  // Six days on it is 7 December, the day from which the new pattern holds.
  await company.pass({ days: 6 })
  const { rows, cells, pats } = await company
    .as('ayesha')
    .rpc('time.schedule', { ...week, show: `person:${rafi}` })
  // The place -1 finds nothing, so a missing row fails the test instead of passing with the first
  // pattern.
  expect(pats[rows[0]?.pat ?? -1]?.name).toBe(name)
  // The row names the new pattern, so the 5th and 6th are marked as coming from another; from the
  // 7th on the mark is gone.
  expect(rows[0]?.c.slice(0, 4).map(place => cells[place]?.other)).toEqual([true, true, undefined, undefined])
})

test('people see their own team until an owner shares the whole company', async () => {
  expect(names(await company.as('mita').rpc('time.schedule', week))).toEqual([
    'Mita Das',
    'Nusrat Jahan',
    'Rafi Ahmed',
  ])
  const { rows } = await company.as('ayesha').rpc('time.schedule', week)
  const omar = rows.find(({ name }) => name === 'Omar Faruk')?.id ?? ''
  // Asking for somebody outside one's view is refused outright, not answered with an empty list.
  await expect(
    company.as('mita').rpc('time.schedule', { ...week, show: `person:${omar}` }),
  ).rejects.toMatchObject({ code: 'forbidden' })

  const admin = company.add({ name: 'Karim Uddin', role: 'admin' })
  expect(admin.role).toBe('admin')
  // An admin isn't enough to open the schedule to all; the owner does the same below and succeeds.
  await expect(company.as('karim').rpc('time.settings.save', { scheduleAll: true })).rejects.toThrow(
    'Only an owner',
  )
  await company.as('ayesha').rpc('time.settings.save', { scheduleAll: true })
  expect(names(await company.as('mita').rpc('time.schedule', week))).toContain('Omar Faruk')
})

test('a schedule tells at once who moved, and shows less to who may see less by now', async () => {
  const find = (name: string) => company.inside(call => call.records(People).first({ name })?.id ?? '')
  const { id: sewing } = company.inside(call => call.records(Departments).add({ name: 'Sewing', headId: '' }))
  // Gives the heading and the scope of one employee as the manager sees them, or undefined twice
  // when the row is gone.
  const shown = async () => {
    const { groups, rows } = await company.as('nusrat').rpc('time.schedule', { ...week, group: 'dept' })
    const rafi = rows.find(({ name }) => name === 'Rafi Ahmed')
    return [groups[rafi?.gs[0] ?? -1]?.label, rafi?.scope]
  }
  expect(await shown()).toEqual(['Others', 'full'])
  // Each change is made straight in the records and followed by a new question, so an answer kept
  // from before would show the old heading.
  company.inside(call => call.records(People).change(find('Rafi Ahmed'), { departmentIds: [sewing] }))
  expect(await shown()).toEqual(['Sewing', 'full'])
  company.inside(call => call.records(Departments).change(sewing, { name: 'Stitching' }))
  expect(await shown()).toEqual(['Stitching', 'full'])
  // who reports to her isn't hers to see any more
  company.inside(call => call.records(People).change(find('Nusrat Jahan'), { role: 'member' }))
  // As a plain member she no longer gets a row for somebody who still reports to her.
  expect(await shown()).toEqual([undefined, undefined])
})

test('holidays close days, optional ones are only named', async () => {
  const owner = company.as('ayesha')
  expect((await owner.rpc('time.holidays.seed', 2026)).added).toBe(27)
  // Seeding the same year again must add nothing, or holidays would stand twice.
  expect((await owner.rpc('time.holidays.seed', 2026)).added).toBe(0)
  const { holidays } = await owner.rpc('time.holidays.seed', 2027)
  expect(holidays).toContainEqual(expect.objectContaining({ day: '2027-11-07', kind: 'general' }))
  await owner.rpc('time.holidays.save', { day: '2026-12-08', name: 'Founding day', kind: 'company' })
  await owner.rpc('time.holidays.save', { day: '2026-12-09', name: 'Harvest', kind: 'optional' })
  const data = await owner.rpc('time.schedule', week)
  expect(plansOf(data, 'Mita Das')).toEqual(['work', 'work', 'work', 'hol', 'work', 'work', 'off'])
  // Places 3 and 4 are the 8th and 9th: the company's holiday closes its day, while the optional
  // one has a name and leaves the plan at 'work'.
  expect(data.days.slice(3, 5)).toMatchObject([{ hol: 'Founding day' }, { opt: 'Harvest' }])
})

test('a birthday shows when its owner shares it', async () => {
  const mita = company.as('mita')
  const birthdays = async () => (await mita.rpc('time.schedule', week)).marks.filter(({ k }) => k === 'bday')
  expect(await birthdays()).toEqual([])
  // Month and day without a year; the schedule sets them into 2026, which falls into the week.
  await mita.rpc('time.birthday.share', '12-07')
  expect(await birthdays()).toMatchObject([{ d: '2026-12-07' }])
  // An empty text withdraws the birthday, and the mark goes with it.
  await mita.rpc('time.birthday.share', '')
  expect(await birthdays()).toEqual([])
})

test('a long list comes in parts, with each person under each of their departments, and counts everybody', async () => {
  const owner = company.as('ayesha')
  const people = await owner.rpc('people.dir')
  const idOf = (name: string) => people.find(person => person.name === name)?.id ?? ''
  const { types } = await owner.rpc('time.boot')
  const leave = { typeId: types[0]?.id ?? '', half: 'none' as const, reason: '' }
  const away = { ...leave, personId: idOf('Mita Das'), start: '2026-12-06', end: '2026-12-06' }
  await owner.rpc('time.leave.request', away)
  company.inside(call => {
    const [sewing, stores] = ['Sewing', 'Stores'].map(
      name => call.records(Departments).add({ name, headId: '' }).id,
    )
    // Two departments for one person make six lines out of five people.
    call.records(People).change(idOf('Mita Das'), { departmentIds: [sewing, stores] as string[] })
    call.records(People).change(idOf('Omar Faruk'), { departmentIds: [stores] as string[] })
  })

  const byDept = { ...week, group: 'dept' } as const
  const part = (from: number) => owner.rpc('time.schedule', { ...byDept, lines: { from, count: 2 } })
  const [first, second, last] = await Promise.all([part(0), part(2), part(4)])
  // The groups count everybody although this part holds two lines, and Others comes last although
  // the alphabet would put it first.
  expect(first.groups).toEqual([
    { label: 'Sewing', n: 1 },
    { label: 'Stores', n: 2 },
    { label: 'Others', n: 3 },
  ])
  expect(first.lines).toEqual({ from: 0, of: 6 })
  // Put together, the three parts give each line once and in order, with the person of two
  // departments under both.
  expect([first, second, last].flatMap(names)).toEqual([
    ...['Mita Das', 'Mita Das', 'Omar Faruk'],
    ...['Ayesha Rahman', 'Nusrat Jahan', 'Rafi Ahmed'],
  ])
  // One leave gives a span on each of the two lines where its person stands.
  expect(first.spans.map(({ r }) => r)).toEqual([0, 1])

  const [, sunday] = await owner.rpc('time.schedule.coverage', byDept)
  // Coverage counts people and not lines: five, of whom four work and one is away.
  expect(sunday).toMatchObject({ d: '2026-12-06', n: 5, working: 4, away: 1 })
  // With away set, the total too counts only those who are away.
  const onlyAway = await owner.rpc('time.schedule', { ...week, away: true, lines: { from: 0, count: 2 } })
  expect([names(onlyAway), onlyAway.lines?.of]).toEqual([['Mita Das'], 1])
  // Capitals don't matter, and a part from the middle of the name is enough.
  expect(await owner.rpc('time.schedule.find', 'FAR')).toEqual([
    { id: idOf('Omar Faruk'), name: 'Omar Faruk' },
  ])
  // The same search finds nothing for a member who doesn't see that person on the schedule.
  expect(await company.as('mita').rpc('time.schedule.find', 'far')).toEqual([])
})
