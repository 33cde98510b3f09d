/*
 * Tries the skills marked as guides for four people and checks that the links in their answers
 * lead to pages those people can open. The uses to try are made from each skill's own slots, and
 * `lackOfPage` judges a page by what `boot` gives that person. Closed links are gathered first, so
 * that a failure lists them all.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Found, Skill, Slot } from '../kernel/skill'
import { openStaffedCompany, type StaffedCompany, trySkill } from '../testing'
import { lackOfPage, PAGES } from './pages'

let company: StaffedCompany
beforeAll(async () => {
  company = openStaffedCompany()
  await company.as('ayesha').rpc('time.settings.save', { attendanceOn: true })
})
afterAll(() => company.close())

test.each(['ayesha', 'farhana', 'tanvir', 'rafi'])(
  'whatever says where something is done leads %s only where they can go',
  async who => {
    const boot = await company.as(who).rpc('boot')
    const guides = company.inside(call => call.modules.skills.filter(skill => skill.guides))
    const closed: string[] = []
    for (const skill of guides)
      for (const values of usesOf(skill)) {
        // what asks back leads nowhere yet
        const { text = '', links = {} }: Partial<Found> & { links?: Record<string, { page: string }> } =
          (await trySkill(company, who, skill.name, values).catch(() => undefined)) ?? {}
        // Counts a link only if the text really shows it and its page is listed in `PAGES`.
        for (const [target, { page }] of Object.entries(links))
          if (text.includes(`(${target})`) && PAGES[page] && lackOfPage(page, boot))
            closed.push(`${skill.name} ${JSON.stringify(values)}: ${text}`)
      }
    // Without this the test would pass even if no guides were found.
    expect(guides.length).toBeGreaterThan(20)
    expect(closed).toEqual([])
  },
)

/** With what it can't do without, and with each of its choices */
function usesOf({ takes }: Skill): Record<string, unknown>[] {
  const slots = Object.entries<Slot>(takes)
  const needed = Object.fromEntries(
    slots.flatMap(([name, slot]) => (slot.question ? [[name, someOf(slot)]] : [])),
  )
  // A skill with one required slot and a choice of three gives four uses: the bare one and one for
  // each choice.
  const choices = slots.flatMap(([name, { options = {} }]) =>
    Object.keys(options).map(choice => ({ ...needed, [name]: choice })),
  )
  return [needed, ...choices]
}

function someOf({ kind, options = {} }: Slot) {
  if (kind === 'person') return { id: company.ids.lipi, name: 'Lipi Akter' }
  if (kind === 'choice') return Object.keys(options)[0]
  return kind === 'number' ? 3 : 'trade licence'
}
