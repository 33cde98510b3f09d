/*
 * Checks that questions about those of whom something isn't so are told apart from questions about
 * the others, and that the answers name the right people. The first test tries the pattern alone;
 * the later ones each open a company of their own and close it at the end. In the second, the
 * punches must come before the clock moves on to 3 December, since “yesterday” then means the day
 * of the punches.
 */
import { expect, test } from 'vitest'
import { openStaffedCompany, runVexo, trySkill } from '../../testing'
import { NEVER_SO } from './never-so'

test.each([
  ['who has no late this month', true],
  ["who hasn't been absent this month", true],
  ['ei mase ke ke ekdin o late kore nai', true],
  ['kono absent nai emon ke ke', true],
  ['কে একদিনও দেরি করেনি', true],
  ['এই মাসে কার কোনো লেট নেই', true],
  ['who came on time every day this month', true],
  ['ke ke time moto ashche', true],
  // those ask for the others
  ['who is never on time', false],
  ['ke ke time moto ashe nai', false],
  ['who did not come on time', false],
  ['was nobody late this week', false],
  ['ei mase keu late kore nai?', false],
  ['kar late beshi', false],
])('“%s” asks for those of whom it isn’t so: %j', (text, isSo) => {
  // “ei mase keu late kore nai?” does contain a fitting “late kore nai”, and is turned down
  // because “keu” stands before it.
  expect(NEVER_SO.test(text.normalize('NFKC'))).toBe(isSo)
})

test('those who were never late are the others who came', async () => {
  const company = openStaffedCompany()
  const { rpc } = company.as('ayesha')
  await rpc('time.settings.save', { attendanceOn: true, requirePlaces: [] })
  for (const [who, at] of [
    ['rafi', '2026-12-02T02:55:00Z'],
    ['lipi', '2026-12-02T05:30:00Z'],
  ] as const) {
    // The clock is set before each punch. Lipi's 05:30 UTC is told below as 11:30, six hours
    // ahead, which makes Rafi's 02:55 UTC 08:55.
    company.clock.now = new Date(at)
    await company.as(who).rpc('time.punch', 'in', { lat: 23.79, lng: 90.41, acc: 20, ts: 0, dev: 'phone' })
  }
  company.clock.now = new Date('2026-12-03T12:00:00Z')
  const when = { from: '2026-12-01', to: '2026-12-03', label: 'this week' }
  const asked = { when, about: 'late', never: 'never late' }
  const found = (await trySkill(company, 'ayesha', 'attendance_late', asked))?.text
  // Rafi came on one of the three days, and that is enough: asked about being late, days without a
  // punch don't rule him out.
  expect(found).toMatch(/^1 person was never late this week.*\n- .*Rafi Islam.*came on 1 day/)
  expect(found).not.toContain('Lipi')
  const { reply } = await runVexo(company, 'ayesha', 'who was not late yesterday')
  expect(reply.text).toMatch(/Rafi Islam/)
  expect(reply.text).not.toContain('Lipi')
  // of one of them, the same is asked again, also on another day
  const { thread } = await runVexo(company, 'ayesha', 'who was late yesterday?')
  // The thread carries the question on, so a name alone is enough here, and a name with another
  // day below.
  const lipi = await runVexo(company, 'ayesha', { thread, text: 'and Lipi?' })
  expect(lipi.reply.text).toMatch(/Lipi Akter.* came at 11:30 yesterday/)
  // With the clock at Thursday 3 December 2026, Tuesday is the 1st, before either of them punched.
  const before = await runVexo(company, 'ayesha', { thread, text: 'and Rafi on Tuesday?' })
  expect(before.reply.text).toMatch(/Rafi Islam.* 1 Dec/)
  company.close()
})

test('a department that nobody knows isn’t passed over', async () => {
  const company = openStaffedCompany()
  for (const text of ['আজ লজিস্টিকসের কে কে ছুটিতে', 'who is on leave in logistix today'])
    expect((await runVexo(company, 'ayesha', text)).reply.text).toMatch(
      /I can't take “(?:লজিস্টিকসের|logistix)”/,
    )
  company.close()
})
