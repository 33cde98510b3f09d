/*
 * Runs the pattern methods, and the people and department methods that touch them, against a whole
 * test company. Before each test a new company opens on 1 December 2026 with a manager, a man and
 * a woman in her team Sewing, and a member who doesn't report to her. The owner saves each offered
 * template as a pattern. Tests then build requests with `give`, send them in somebody's name and
 * read the outcome back as planned hours, refusals or notices. Time moves only through
 * company.pass, so what happens before and after it depends on the order of the steps.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { AssignRequest, NamedPattern } from '../../../model/time/patterns-board'
import { openTestCompany, type TestCompany, trySkill } from '../../testing'

let company: TestCompany
/**
 * Ids by the short name that tests use for somebody.
 */
let ids: Record<string, string>
/**
 * From the key of a template, such as 'factory', to the id of the pattern saved from it for this
 * test.
 */
let templates: Record<string, string>

beforeEach(async () => {
  // The clock is fixed because the rules tell days that are over from today and later ones. The
  // dates in the tests count from here: the 1st is a Tuesday.
  company = openTestCompany({ now: '2026-12-01T04:00:00Z' })
  const nusrat = company.add({ name: 'Nusrat Jahan', role: 'manager' })
  const worker = { role: 'member', managerId: nusrat.id, team: 'Sewing' } as const
  const rafi = company.add({ name: 'Rafi Ahmed', ...worker, gender: 'Male' })
  const mita = company.add({ name: 'Mita Das', ...worker, gender: 'Female' })
  const omar = company.add({ name: 'Omar Faruk', role: 'member' })
  ids = { nusrat: nusrat.id, rafi: rafi.id, mita: mita.id, omar: omar.id }
  templates = {}
  // The owner comes with the test company and is not added here.
  const owner = company.as('ayesha')
  for (const { key, name, body } of (await owner.rpc('time.patterns.list')).templates)
    templates[key] = (await owner.rpc('time.patterns.save', { ...body, name }, '')).pattern.id
})
afterEach(() => company.close())

/**
 * By default for single people from 10 December, nine days ahead, so a test can compare the 9th
 * with the 10th. `more` is spread last and replaces any of the defaults.
 */
const give = (pattern: string, more: Partial<AssignRequest>): AssignRequest => ({
  patternId: templates[pattern] ?? '',
  scope: 'person',
  keys: [],
  from: '2026-12-10',
  consent: [],
  ...more,
})
/**
 * The planned start and end, as "09:00-18:00", or an empty string on a day off. The owner asks, so
 * the rights of the person in question play no part.
 */
const hoursOf = async (who: string, day: string) =>
  (await company.as('ayesha').rpc('time.schedule.cell', ids[who] ?? '', day)).plan.window

test('a manager gives hours to their own people, never to others or to groups', async () => {
  const nusrat = company.as('nusrat')
  const board = await nusrat.rpc('time.patterns.list')
  // Neither the manager herself nor the member outside her team is on her board.
  expect(board.people.map(({ name }) => name)).toEqual(['Mita Das', 'Rafi Ahmed'])
  expect(board).toMatchObject({ canCreate: false, canRules: false })

  const keys = [ids.rafi as string, ids.omar as string]
  // One key outside her reach doesn't stop the request: that person is skipped with a reason and
  // the other one moves.
  const preview = await nusrat.rpc('time.patterns.preview', give('factory', { keys }))
  expect(preview.sentence).toBe('Move 1 person')
  expect(preview.skipped).toEqual([{ personId: ids.omar, name: 'Omar Faruk', why: "Doesn't report to you" }])
  expect(await nusrat.rpc('time.patterns.assign', give('factory', { keys }))).toMatchObject({
    changed: [ids.rafi],
    skipped: [{ personId: ids.omar }],
  })
  // The day before the start still has the company's hours, and so has the person who was skipped.
  expect(await hoursOf('rafi', '2026-12-09')).toBe('09:00-18:00')
  expect(await hoursOf('rafi', '2026-12-10')).toBe('08:00-17:00')
  expect(await hoursOf('omar', '2026-12-10')).toBe('09:00-18:00')
  expect((await company.as('rafi').rpc('notify.list', 1)).items[0]?.text).toContain(
    'Your working hours from Thu 10 Dec: Factory 8–5, Sat–Thu.',
  )
  // Both people in the team report to her, yet the request is refused: a rule for a team would
  // also reach whoever joins it later.
  const toTeam = nusrat.rpc('time.patterns.assign', give('factory', { scope: 'team', keys: ['Sewing'] }))
  await expect(toTeam).rejects.toMatchObject({ code: 'forbidden' })
})

test('night work waits for the agreement of the women it reaches, and asks once', async () => {
  const owner = company.as('ayesha')
  const request = give('night', { scope: 'team', keys: ['Sewing'] })
  // The man in the team gets the same nights but is not asked for.
  const { consentNeeded } = await owner.rpc('time.patterns.preview', request)
  expect(consentNeeded).toEqual([{ personId: ids.mita, name: 'Mita Das' }])
  // Without the agreement the whole request fails, also for those who need none.
  await expect(owner.rpc('time.patterns.assign', request)).rejects.toThrow('agreement first: Mita Das')
  await owner.rpc('time.patterns.assign', { ...request, consent: [ids.mita as string] })
  expect(await hoursOf('mita', '2026-12-10')).toBe('22:00-06:00')
  // Asks the assistant's skill for who is on duty at night. For a single day the answer names the
  // date; for a longer time it uses the label and counts the days.
  const atNight = async (to: string) => {
    const when = { from: '2026-12-10', to, label: 'then' }
    return (await trySkill(company, 'ayesha', 'on_duty', { when, shift: 'night' }))?.text
  }
  expect(await atNight('2026-12-10')).toMatch(
    /on the night shift on Thu 10 Dec 2026, .*:\n- .*Mita Das.*: 22:00–06:00/,
  )
  expect(await atNight('2026-12-15')).toMatch(
    /on the night shift then, .*:\n- .*Mita Das.*: 22:00–06:00 on \d days/,
  )
  // Takes the team off nights again, so that the next preview is a real change back to them and
  // not one that finds everybody there already.
  await owner.rpc(
    'time.patterns.assign',
    give('factory', { scope: 'team', keys: ['Sewing'], from: '2026-12-12' }),
  )
  // Her agreement from the first time is on record, so nobody is asked again.
  expect(
    (await owner.rpc('time.patterns.preview', { ...request, from: '2026-12-14' })).consentNeeded,
  ).toEqual([])
})

test('nor does night work reach them by changing the hours they are on, or by archiving those', async () => {
  const owner = company.as('ayesha')
  const keys = [ids.mita as string]
  // Puts her on day hours first; the two attempts below would each turn them into nights without
  // assigning anything to her.
  await owner.rpc('time.patterns.assign', give('factory', { keys, from: '2026-12-01' }))
  const { templates: offered } = await owner.rpc('time.patterns.list')
  const night = offered.find(({ key }) => key === 'night')
  // The body of the night pattern under the id of the factory one: saving it would change the
  // hours of whoever is on Factory.
  const changed = { ...night?.body, id: templates.factory, name: 'Factory' } as never
  await expect(owner.rpc('time.patterns.save', changed, '')).rejects.toThrow('her agreement first: Mita Das')
  // Archiving moves the people to the pattern named second, here the one with nights.
  const moved = owner.rpc('time.patterns.archive', templates.factory as string, templates.night as string)
  await expect(moved).rejects.toThrow('her agreement first: Mita Das')
})

test("a People admin sets nobody's hours for themselves alone", async () => {
  const { id } = company.add({ name: 'Farhana Akter', role: 'admin', team: 'People' })
  const farhana = company.as('farhana')
  // For a single person the request goes through but leaves her out, so the answer has to be
  // looked at and not only whether it fails.
  const own = await farhana.rpc('time.patterns.assign', give('results', { keys: [id] }))
  expect([own.changed, own.skipped.length]).toEqual([[], 1])
  // She is the only one added to this team, and choosing the team instead of herself is refused
  // outright.
  const team = farhana.rpc('time.patterns.assign', give('results', { scope: 'team', keys: ['People'] }))
  await expect(team).rejects.toMatchObject({ code: 'forbidden' })
})

test('nor does one by changing, archiving or ending the hours that an owner gave them', async () => {
  const farhana = company.add({ name: 'Farhana Akter', role: 'admin' }).id
  const [owner, admin] = [company.as('ayesha'), company.as('farhana')]
  await owner.rpc('time.patterns.assign', give('factory', { keys: [farhana], from: '2026-12-01' }))
  const { templates: known, rules } = await owner.rpc('time.patterns.list')
  const { name = '', body } = known.find(({ key }) => key === 'factory') ?? {}
  const [id = '', other = ''] = [templates.factory, templates.office]
  const rule = rules.find(({ patternId }) => patternId === id)?.id ?? ''
  // The same pattern with tracking switched off, which would free the admin on it from recording
  // time.
  const unrecorded = { ...(body as NonNullable<typeof body>), id, name, tracking: 'off' } as const
  // Functions and not promises, so that each attempt starts only when its turn comes and its
  // refusal is awaited at once.
  const ways = [
    () => admin.rpc('time.patterns.save', unrecorded, ''),
    () => admin.rpc('time.patterns.archive', id, other),
    () => admin.rpc('time.patterns.rules.end', rule, '2026-12-01'),
  ]
  for (const way of ways) await expect(way()).rejects.toMatchObject({ code: 'forbidden' })
  // With a second person on the pattern the very save that was refused above goes through, since
  // it no longer concerns the admin alone.
  await owner.rpc('time.patterns.assign', give('factory', { keys: [ids.omar as string], from: '2026-12-01' }))
  await admin.rpc('time.patterns.save', unrecorded, '')
})

test('a pattern for a group reaches the admin in it who gives it, once she agreed to nights', async () => {
  const worker = { team: 'Sewing', gender: 'Female' } as const
  const { id } = company.add({ name: 'Farhana Akter', role: 'admin', ...worker })
  const farhana = company.as('farhana')
  // Holds the agreement of one woman only; the admin who sends it is in the team too and has not
  // given hers.
  const request = give('night', { scope: 'team', keys: ['Sewing'], consent: [ids.mita as string] })
  const { consent, ...asked } = request
  const preview = await farhana.rpc('time.patterns.preview', asked)
  // The admin is not skipped here, unlike when she sets hours for herself alone.
  expect(preview).toMatchObject({ skipped: [], consentNeeded: [{ personId: id }, { personId: ids.mita }] })
  // The refusal names only the one whose agreement is missing.
  await expect(farhana.rpc('time.patterns.assign', request)).rejects.toThrow('first: Farhana Akter')
  const { changed } = await farhana.rpc('time.patterns.assign', { ...request, consent: [...consent, id] })
  // Sorted on both sides, because the order of the ids is not part of what is promised.
  expect(changed.sort()).toEqual([id, ids.mita, ids.rafi].sort())
})

test('whoever is on a pattern already keeps following their team, unless that is to leave it', async () => {
  const owner = company.as('ayesha')
  const sewing = { scope: 'team' as const, keys: ['Sewing'] }
  const rafi = { keys: [ids.rafi as string] }
  await owner.rpc('time.patterns.assign', give('factory', { ...sewing, from: '2026-12-01' }))
  // He has these hours through his team already, so this must not leave him with a rule of his
  // own.
  await owner.rpc('time.patterns.assign', give('factory', { ...rafi, from: '2026-12-02' }))
  await owner.rpc('time.patterns.assign', give('office', sewing))
  // Office hours show that he moved along with his team; a rule of his own would have kept him at
  // 08:00.
  expect(await hoursOf('rafi', '2026-12-10')).toBe('09:00-18:00')

  // his team is to leave it by now, so this one is his own
  await owner.rpc('time.patterns.assign', give('factory', { ...rafi, from: '2026-12-03' }))
  // This time the same request does give him a rule of his own, and it holds against the team's
  // move on the 10th.
  expect(await hoursOf('rafi', '2026-12-10')).toBe('08:00-17:00')
  expect(await hoursOf('mita', '2026-12-10')).toBe('09:00-18:00')
})

test('whoever is given their team’s hours again, after others for a week, follows the team from then on', async () => {
  const owner = company.as('ayesha')
  const sewing = { scope: 'team' as const, keys: ['Sewing'] }
  const rafi = { keys: [ids.rafi as string] }
  await owner.rpc('time.patterns.assign', give('factory', { ...sewing, from: '2026-12-01' }))
  // His own hours last from the 5th until the 12th, when he gets back what the team has had all
  // along.
  await owner.rpc('time.patterns.assign', give('office', { ...rafi, from: '2026-12-05' }))
  const back = await owner.rpc('time.patterns.assign', give('factory', { ...rafi, from: '2026-12-12' }))
  // He counts as changed although he ends on the team's pattern, since his hours on the 12th do
  // become others.
  expect(back.changed).toEqual(rafi.keys)
  // The days in between keep the hours he had on his own.
  expect(await hoursOf('rafi', '2026-12-10')).toBe('09:00-18:00')
  expect(await hoursOf('rafi', '2026-12-12')).toBe('08:00-17:00')

  // Hours with a last day, given to the team only; they reach him as well now that he follows it
  // again.
  const ramadan = { from: '2026-12-13', to: '2026-12-17' }
  await owner.rpc('time.patterns.assign', give('ramadan', { ...sewing, ...ramadan }))
  expect(await hoursOf('rafi', '2026-12-14')).toBe('09:00-15:30')
})

test('temporary hours pass, and what is over keeps its hours when rules end', async () => {
  const owner = company.as('ayesha')
  // For the whole company the one key is '*'.
  const everyone = { scope: 'company' as const, keys: ['*'] }
  await owner.rpc(
    'time.patterns.assign',
    give('office', { scope: 'team', keys: ['Sewing'], from: '2026-12-01' }),
  )
  await owner.rpc(
    'time.patterns.assign',
    give('ramadan', { ...everyone, from: '2026-12-06', to: '2026-12-10' }),
  )
  // Temporary hours for everyone win over the lasting ones of a team, although a team is otherwise
  // the closer rule.
  expect(await hoursOf('rafi', '2026-12-08')).toBe('09:00-15:30')
  // The first Sunday after the last temporary day: the lasting hours are back without anybody
  // doing anything.
  expect(await hoursOf('rafi', '2026-12-13')).toBe('09:00-18:00')

  // Now it is 15 December. The temporary rule ended on the 10th and is no longer listed; the one
  // left for everyone is the company default.
  await company.pass({ days: 14 })
  const later = company.as('ayesha')
  const { rules } = await later.rpc('time.patterns.list')
  expect(rules.map(({ label, to }) => [label, to])).toEqual([
    ['Sewing', null],
    ['Everyone', null],
  ])
  // A last day of 5 December would change days that have been worked since, so it is refused.
  await expect(later.rpc('time.patterns.rules.end', rules[0]?.id ?? '', '2026-12-05')).rejects.toThrow(
    'keep the hours they had',
  )
  // Yesterday as the last day is accepted, and days before it stay as they were.
  await later.rpc('time.patterns.rules.end', rules[0]?.id ?? '', '2026-12-14')
  expect(await hoursOf('rafi', '2026-12-08')).toBe('09:00-15:30')
  // The default can't be ended, not even for a day still to come, as people without any other rule
  // would be left without hours.
  await expect(later.rpc('time.patterns.rules.end', rules[1]?.id ?? '', '2026-12-20')).rejects.toThrow(
    'fall back on',
  )
})

test('a change counts from its day on, and an archived pattern hands its people over', async () => {
  const owner = company.as('ayesha')
  await owner.rpc('time.patterns.assign', give('factory', { keys: [ids.rafi as string], from: '2026-12-01' }))
  const { patterns } = await owner.rpc('time.patterns.list')
  const factory = patterns.find(({ id }) => id === templates.factory)
  // Moves the working days to 07:00–16:00 and leaves days off without segments.
  const earlier = factory?.body.days.map(day => ({
    ...day,
    segments: day.on ? [{ start: '07:00', end: '16:00' }] : [],
  }))
  const changed = { ...factory?.body, id: factory?.id, name: 'Factory', days: earlier } as never
  // The day before today is refused as a start, since its hours have been counted.
  await expect(owner.rpc('time.patterns.save', changed, '2026-11-30')).rejects.toThrow('have been counted')
  await owner.rpc('time.patterns.save', changed, '2026-12-15')
  // The 14th and 15th lie on either side of the start, which shows that the new version doesn't
  // reach back.
  expect([await hoursOf('rafi', '2026-12-14'), await hoursOf('rafi', '2026-12-15')]).toEqual([
    '08:00-17:00',
    '07:00-16:00',
  ])

  await company.pass({ days: 19 })
  const later = company.as('ayesha')
  // It is 20 December, and the archived pattern gives its people to Office from this day on; the
  // 19th keeps the hours of the version then in force.
  await later.rpc('time.patterns.archive', templates.factory ?? '', templates.office ?? '')
  expect([await hoursOf('rafi', '2026-12-19'), await hoursOf('rafi', '2026-12-20')]).toEqual([
    '07:00-16:00',
    '09:00-18:00',
  ])
})

test('until the set-up is done, the first pattern keeps to the days the company is open', async () => {
  const owner = company.as('ayesha')
  // Saves the days off and gives back the name of the default pattern afterwards, as the name
  // tells which days are worked.
  const close = async (weeklyOff: number[], more = {}) => {
    await owner.rpc('time.settings.save', { weeklyOff, ...more })
    const { patterns } = await owner.rpc('time.patterns.list')
    return patterns.find(({ isDefault }) => isDefault)?.name
  }
  // Weekdays count from Sunday as 0, so 5 and 0 close Friday and Sunday.
  expect(await close([5, 0])).toBe('Office 9–6, Mon–Thu and Sat')
  // 6 December is a Sunday.
  expect(await hoursOf('rafi', '2026-12-06')).toBe('')
  // Sunday opens again in the same save that finishes the set-up, and the pattern no longer
  // follows.
  expect(await close([5], { setupDone: true })).toBe('Office 9–6, Mon–Thu and Sat')
})

test('the hours of a department go with it into another one that has none of its own', async () => {
  const owner = company.as('ayesha')
  // The answer lists the departments with the new one last, which is where its id comes from.
  const add = async (name: string) =>
    (await owner.rpc('people.depts.save', { name, headId: '' })).at(-1)?.id ?? ''
  const [line, floor, stores] = [await add('Line'), await add('Floor'), await add('Stores')]
  await owner.rpc('people.depts.members', line, [ids.rafi ?? ''])
  await owner.rpc('people.depts.members', stores, [ids.omar ?? ''])
  await owner.rpc('time.patterns.assign', give('factory', { scope: 'dept', keys: [line] }))
  // Floor has no hours, so the rule of Line moves over to it along with the people.
  await owner.rpc('people.depts.merge', line, floor)
  expect(await hoursOf('rafi', '2026-12-10')).toBe('08:00-17:00')

  await owner.rpc('time.patterns.assign', give('night', { scope: 'dept', keys: [stores] }))
  // Stores has a rule already and keeps it; the one that came from Line must not win over it.
  await owner.rpc('people.depts.merge', floor, stores)
  // Compared with somebody who was in Stores from the start, so the test holds whatever hours that
  // pattern has.
  expect(await hoursOf('rafi', '2026-12-10')).toBe(await hoursOf('omar', '2026-12-10'))
})

test('with a department its hours go, and its people are told of those they have now', async () => {
  const owner = company.as('ayesha')
  const id = (await owner.rpc('people.depts.save', { name: 'Line', headId: '' })).at(-1)?.id ?? ''
  await owner.rpc('people.depts.members', id, [ids.rafi ?? ''])
  // Read before the department has any rule, to know what its people should fall back on.
  const before = await hoursOf('rafi', '2026-12-14')
  await owner.rpc('time.patterns.assign', give('factory', { scope: 'dept', keys: [id], from: '2026-12-01' }))
  // what another pattern took over from doesn't come back
  await owner.rpc('time.patterns.assign', give('night', { scope: 'dept', keys: [id], from: '2026-12-03' }))
  await company.pass({ days: 5 })
  // Removed on 6 December: nights still hold for that day and the company's hours return on the
  // 7th. On the 2nd the factory hours remain, as they were in force then.
  await company.as('ayesha').rpc('people.depts.remove', id)
  // the day that has begun ends as it began
  expect(await Promise.all(['02', '06', '07', '14'].map(day => hoursOf('rafi', `2026-12-${day}`)))).toEqual([
    ...['08:00-17:00', '22:00-06:00'],
    ...[await hoursOf('omar', '2026-12-07'), before],
  ])
  // The notice names the first day with other hours, the day after the removal.
  const { items } = await company.as('rafi').rpc('notify.list')
  expect(items[0]?.text).toContain('Your working hours from Mon 7 Dec')
  // On the day of the removal the rule still counts for today; a day later it has ended and leaves
  // the list.
  await company.pass({ days: 1 })
  const { rules } = await company.as('ayesha').rpc('time.patterns.list')
  expect(rules.filter(({ scope }) => scope === 'dept')).toEqual([])
})

test('who comes into a department with other hours is told, and women agree before they work at night', async () => {
  const owner = company.as('ayesha')
  const id = (await owner.rpc('people.depts.save', { name: 'Finishing', headId: '' })).at(-1)?.id ?? ''
  // Nobody is in the department yet, so the rule reaches no one until members are added.
  await owner.rpc('time.patterns.assign', give('night', { scope: 'dept', keys: [id], from: '2026-12-01' }))
  const { rafi = '', mita = '' } = ids
  // Nothing about patterns is called here: joining the department alone changes his hours and
  // sends the notice.
  await owner.rpc('people.depts.members', id, [rafi])
  const { items } = await company.as('rafi').rpc('notify.list')
  expect(items[0]?.text).toContain('22:00–6:00')

  const refusal = 'agreement first: Mita Das'
  // A person can get into a department through its list of members or through their own details,
  // and both ways ask for the agreement.
  await expect(owner.rpc('people.depts.members', id, [rafi, mita])).rejects.toThrow(refusal)
  await expect(owner.rpc('people.update', mita, { department: 'Finishing' })).rejects.toThrow(refusal)
})

test('only those move whom no earlier rule reaches, and nobody else is told', async () => {
  const owner = company.as('ayesha')
  const add = async (name: string) =>
    (await owner.rpc('people.depts.save', { name, headId: '' })).at(-1)?.id ?? ''
  const [line, floor] = [await add('Line'), await add('Floor')]
  await owner.rpc('people.depts.members', line, [ids.rafi ?? ''])
  // The man is now in both departments, so two rules of the same kind compete for him.
  await owner.rpc('people.depts.members', floor, [ids.rafi ?? '', ids.omar ?? ''])
  // Given first and therefore tried first; a later rule for another department goes below it.
  await owner.rpc('time.patterns.assign', give('factory', { scope: 'dept', keys: [line] }))
  const toFloor = give('night', { scope: 'dept', keys: [floor] })
  // Being in the department is not enough to count as changed: he is listed as unchanged, with the
  // reason.
  expect(await owner.rpc('time.patterns.preview', toFloor)).toMatchObject({
    changes: [{ personId: ids.omar }],
    unchanged: [{ personId: ids.rafi, why: 'Another rule comes first' }],
  })
  await owner.rpc('time.patterns.assign', toFloor)
  expect(await hoursOf('rafi', '2026-12-10')).toBe('08:00-17:00')
  // His newest notice is still the one about Factory, so the second rule sent him nothing.
  expect((await company.as('rafi').rpc('notify.list')).items[0]?.text).toContain('Factory')
})

test('merging departments tells whoever gets other hours, and asks for women’s agreement to nights', async () => {
  const owner = company.as('ayesha')
  const add = async (name: string) =>
    (await owner.rpc('people.depts.save', { name, headId: '' })).at(-1)?.id ?? ''
  const [line, floor] = [await add('Line'), await add('Floor')]
  await owner.rpc('people.depts.members', line, [ids.rafi ?? '', ids.mita ?? ''])
  await owner.rpc('people.depts.members', floor, [ids.omar ?? ''])
  const toFloor = give('night', { scope: 'dept', keys: [floor], from: '2026-12-01' })
  await owner.rpc('time.patterns.assign', toFloor)
  // Moves to 6 December, so that the merge below has a day already begun to leave alone.
  await company.pass({ days: 5 })

  // A function, because the merge is tried twice: refused first, then accepted once the agreement
  // is there.
  const merge = () => company.as('ayesha').rpc('people.depts.merge', line, floor)
  await expect(merge()).rejects.toThrow('agreement first: Mita Das')
  // Her own nights begin only on the 10th, but the agreement given with them is on record at once
  // and is enough for the merge, which would bring her nights from the 7th.
  const toMita = give('night', { keys: [ids.mita ?? ''], consent: [ids.mita ?? ''] })
  await company.as('ayesha').rpc('time.patterns.assign', toMita)
  await merge()
  // The day of the merge keeps its hours, and the nights begin on the next.
  expect(await Promise.all(['06', '07'].map(day => hoursOf('rafi', `2026-12-${day}`)))).toEqual([
    '09:00-18:00',
    '22:00-06:00',
  ])
  const newest = async (who: string) => (await company.as(who).rpc('notify.list')).items[0]?.text
  expect(await newest('rafi')).toContain('Your working hours from Mon 7 Dec')
  // He was in Floor already and keeps the same nights, so the merge is no news to him.
  expect(await newest('omar')).not.toContain('7 Dec')
})

test('a rule that moves up or down counts so from today on, and stays as old as it is', async () => {
  const owner = company.as('ayesha')
  const dept = async (name: string) =>
    (await owner.rpc('people.depts.save', { name, headId: '' })).at(-1)?.id ?? ''
  const [line, floor] = [await dept('Line'), await dept('Floor')]
  // One man in both departments, so whichever rule stands higher decides his hours.
  for (const id of [line, floor]) await owner.rpc('people.depts.members', id, [ids.rafi ?? ''])
  const inDept = { scope: 'dept' as const, from: '2026-12-01' }
  await owner.rpc('time.patterns.assign', give('factory', { ...inDept, keys: [line] }))
  await owner.rpc('time.patterns.assign', give('office', { ...inDept, keys: [floor] }))
  // Signs in anew on each call, as the clock moves between them.
  const rulesNow = async () => {
    const { rules } = await company.as('ayesha').rpc('time.patterns.list')
    return rules.filter(({ scope }) => scope === 'dept')
  }
  // Turns the order round on 3 December and again on the 6th, so each rule is split twice.
  for (const days of [2, 3]) {
    await company.pass({ days })
    const order = (await rulesNow()).map(({ id }) => id).reverse()
    await company.as('ayesha').rpc('time.patterns.rules.order', order)
  }
  // Line decides on the 2nd, Floor from the 3rd and Line again from the 6th: a new order never
  // reaches back.
  expect(await Promise.all(['02', '03', '06'].map(day => hoursOf('rafi', `2026-12-${day}`)))).toEqual([
    '08:00-17:00',
    '09:00-18:00',
    '08:00-17:00',
  ])
  // Both still show their first day, although the records behind them begin later. The counts are
  // 1 and 0 because only the upper rule decides for him.
  expect(await rulesNow()).toMatchObject([
    { label: 'Line', from: '2026-12-01', people: 1 },
    { label: 'Floor', from: '2026-12-01', people: 0 },
  ])
})

test('a rule that is still to begin tells how many people it will reach', async () => {
  const owner = company.as('ayesha')
  await owner.rpc('time.patterns.assign', give('factory', { scope: 'team', keys: ['Sewing'] }))
  const { rules } = await owner.rpc('time.patterns.list')
  // Counted on 10 December, when the rule begins; counted today it would reach nobody.
  expect(rules[0]).toMatchObject({ label: 'Sewing', from: '2026-12-10', people: 2 })
})

/** A week of days and one of nights, by turns. */
async function byTurns(nights = { start: '22:00', end: '06:00' }) {
  // Builds the cycle from the factory template: its seven days, then the same seven with `nights`
  // as the hours of the working days. That makes the 14 days that two weeks need. `anchor` stays
  // null, so no start of the cycle is chosen.
  const { templates: all } = await company.as('ayesha').rpc('time.patterns.list')
  const factory = all.find(({ key }) => key === 'factory')?.body
  const days = factory?.days ?? []
  return {
    ...factory,
    name: 'By turns',
    arrangement: 'rotating',
    cycleWeeks: 2,
    anchor: null,
    days: [...days, ...days.map(day => ({ ...day, segments: day.on ? [nights] : [] }))],
  } as never as NamedPattern
}

test('a cycle whose start nobody chose goes on when its hours change', async () => {
  const owner = company.as('ayesha')
  const cycle = await byTurns()
  const { pattern } = await owner.rpc('time.patterns.save', cycle, '')
  templates.cycle = pattern.id
  await owner.rpc('time.patterns.assign', give('cycle', { keys: [ids.rafi as string], from: '2026-12-01' }))
  // Three Thursdays, a week apart, one in each of three weeks running.
  const weeks = () => Promise.all(['2026-12-03', '2026-12-10', '2026-12-17'].map(day => hoursOf('rafi', day)))
  const planned = ['08:00-17:00', '22:00-06:00', '08:00-17:00']
  expect(await weeks()).toEqual(planned)
  await company.pass({ days: 8 })
  // On 9 December, in the week of nights, only the grace time changes. Were the cycle to start
  // again with this version, the week of the 10th would turn into one of days.
  await company.as('ayesha').rpc('time.patterns.save', { ...cycle, id: pattern.id, graceMin: 10 }, '')
  expect(await weeks()).toEqual(planned)
  // The record for today has to agree with the schedule: the second week, so nights.
  const { person } = await company.as('nusrat').rpc('time.person.record', ids.rafi as string, null)
  expect(person.shift).toMatchObject({ start: '22:00', end: '06:00' })
})

test('every week of a cycle is held to the law', async () => {
  const save = async (start: string) => {
    // The first week is the same day work in both cases, so a warning can only come from the
    // second.
    const cycle = { ...(await byTurns({ start, end: '06:00' })), name: `Nights from ${start}` }
    return (await company.as('ayesha').rpc('time.patterns.save', cycle, '')).warnings
  }
  const tooLong = 'Some days are longer than 10 hours.'
  expect(await save('22:00')).not.toContain(tooLong)
  // From 18:00 to 06:00 is twelve hours, against eight from 22:00.
  expect(await save('18:00')).toContain(tooLong)
})
