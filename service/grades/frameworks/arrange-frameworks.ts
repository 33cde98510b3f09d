/*
 * Brings presets into the company as frameworks of its own, switches which one is current, and
 * archives or restores them. Adopting stores version 1 as inactive, keeps that version and then
 * activates it through the same function that is exported for switching. Archived and active
 * exclude each other here: an archived framework can't be activated, and the active one can't be
 * archived.
 */
import { levelsOf } from '../../../model/grades/levels'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { gradesNow } from '../history/entries'
import { presetOf } from '../presets'
import { Frameworks, keepVersion } from './frameworks'
import { shownFramework } from './show-framework'

/** Copies a preset as the company's own framework, which is then the current one. */
export function adoptPreset(call: ChangeCall, key: string) {
  const { name, version: presetVersion, effectiveFrom, data } = presetOf(key)
  // Ids are random, not derived from the code, so adopting one preset twice gives two separate
  // sets of levels.
  const levelIds = Object.fromEntries(levelsOf(data).map(({ code }) => [code, randomText()]))
  const added = call.records(Frameworks).add({
    name: freeName(call, name, presetVersion),
    version: 1,
    presetKey: key,
    presetVersion,
    effectiveFrom,
    active: false,
    archived: false,
    data,
    levelIds,
    codes: codesOf(levelIds),
  })
  keepVersion(call, added)
  activateFramework(call, added.id)
  return shownFramework(call, call.records(Frameworks).need(added.id))
}

export const codesOf = (levelIds: Record<string, string>) =>
  Object.fromEntries(Object.entries(levelIds).map(([code, id]) => [id, code]))

/** Two frameworks of one name couldn't be told apart where people are moved. */
function freeName(call: ChangeCall, name: string, version: string) {
  const taken = new Set(
    call
      .records(Frameworks)
      .find()
      .map(framework => framework.name),
  )
  // With “Staff” and “Staff 2026” both taken, the first round adds “Staff (2)” and the second
  // round tries it; if that is taken too, “Staff (3)” follows.
  const names = [name, `${name} ${version}`]
  for (let number = 2; ; number++) {
    const free = names.find(one => !taken.has(one))
    if (free) return free
    names.push(`${name} (${number})`)
  }
}

export function activateFramework(call: ChangeCall, id: string) {
  const frameworks = call.records(Frameworks)
  if (frameworks.need(id).archived) refuse('It is archived. Bring it back first.')
  // The others are switched off first, so that a single active one remains: currentFramework takes
  // the first active row it finds.
  for (const { id: other } of frameworks.find({ active: true }))
    if (other !== id) frameworks.change(other, { active: false })
  frameworks.change(id, { active: true })
}

export function archiveFramework(call: ChangeCall, id: string, archived = true) {
  const { name, active } = call.records(Frameworks).need(id)
  // People are counted by their grade of now. Neither refusal applies to bringing a framework
  // back, which leaves it inactive.
  const people = [...gradesNow(call).values()].filter(({ framework }) => framework === id).length
  if (archived && active) refuse('This is your current framework. Make another one current first.')
  if (archived && people)
    refuse(`${plural(people, 'person is', 'people are')} still on ${name}. Move them across first.`)
  call.records(Frameworks).change(id, { archived })
}
