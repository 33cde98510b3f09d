/*
 * Checks an edited framework as a whole and stores it as the next version. The submitted data
 * first gets its legal parts back from the stored framework; the result, not the submission, is
 * what the later checks, the linking of ids and the record use. Level ids are then carried over by
 * way of the renames, which lets the last check tell a renamed level from a dropped one. Any
 * refusal comes before the record is changed.
 */
import type { GradeFrameworkData, GradeLevel, PaySplit } from '../../../model/grades/framework'
import { findLevel, isSameCode, levelsOf, rangeOf } from '../../../model/grades/levels'
import type { FrameworkSave } from '../../../model/grades/methods'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { jobsByLevel } from '../jobs/job-grades'
import { codesOf } from './arrange-frameworks'
import { type Framework, Frameworks, keepVersion } from './frameworks'
import { levelsAhead } from './levels-ahead'
import { peopleByLevel, shownFramework } from './show-framework'

/** Saves a framework whole, as a new version. */
export function saveFramework(call: ChangeCall, { id, version, name, data, renames = {} }: FrameworkSave) {
  const before = call.records(Frameworks).need(id)
  // The version sent along is the one that was opened. If two people open version 3, the first
  // save makes it 4 and the second is refused instead of overwriting it.
  if (before.version !== version)
    refuse('Somebody else changed these grades while you had them open. Open them again, then save.', 'stale')
  const kept = keptByLaw(before.data, data, renames)
  checkLevels(kept)
  kept.splits.forEach(checkSplit)
  const levelIds = linkedLevels(before, kept, renames)
  checkNobodyIsDropped(call, before, levelIds)
  // The former codes stay underneath, so a level that goes keeps its last code for history, while
  // a renamed one overwrites the code under its id. An empty name leaves the old one.
  const saved = call.records(Frameworks).change(id, {
    name: name || before.name,
    version: version + 1,
    data: kept,
    levelIds,
    codes: { ...before.codes, ...codesOf(levelIds) },
  })
  keepVersion(call, saved)
  return shownFramework(call, saved)
}

/** Legal minimums come from a gazette: nobody edits them away, nor pays less. */
function keptByLaw(
  before: GradeFrameworkData,
  data: GradeFrameworkData,
  renames: Record<string, string>,
): GradeFrameworkData {
  // These come from the stored framework, whatever the submission says about them.
  const { legal, notes, sources } = before
  const formerCode = formerCodes(renames)
  const tracks = data.tracks.map(track => ({
    ...track,
    levels: track.levels.map(level => {
      const code = level.code.toUpperCase()
      // The floor is looked up under the code the level had before this save, and a level that is
      // new gets none, even if one was submitted.
      const former = findLevel(before, formerCode(code))?.level
      const floor = former?.floor ?? null
      return {
        ...level,
        code,
        floor: floor && former?.code !== code ? { of: former?.code, ...floor } : floor,
      }
    }),
  }))
  return { ...data, legal, notes, sources, tracks }
}

/** What a level was called before this save; a new one that takes a freed code was called nothing. */
function formerCodes(renames: Record<string, string>) {
  // With S2 renamed to E2, E2 gives S2, S2 gives an empty code, and S3 gives itself. The empty one
  // matches no level, so a new level under the freed code doesn't inherit the id or floor of the
  // old one. Swapping two codes in one save works as well.
  const former = new Map(Object.entries(renames).map(([from, to]) => [to.toUpperCase(), from.toUpperCase()]))
  const given = new Set(Object.keys(renames).map(code => code.toUpperCase()))
  return (code: string) => former.get(code) ?? (given.has(code) ? '' : code)
}

function checkLevels(data: GradeFrameworkData) {
  const levels = levelsOf(data)
  const keys = data.tracks.map(({ key }) => key)
  if (new Set(keys).size < keys.length)
    refuse('Two tracks have the same key. Open the grades again, then save.')
  for (const [place, level] of levels.entries()) {
    if (!level.code) refuse('Give every level a code.')
    // The first level with a code passes, and a later one finds it at an earlier place. This runs
    // over all tracks at once, since level ids are keyed by code alone.
    if (levels.findIndex(({ code }) => isSameCode(code, level.code)) < place)
      refuse(`${level.code} is taken. Every level needs a code of its own, in all tracks.`)
    if (!data.splits.some(({ key }) => key === level.split))
      refuse(`Choose how the pay of ${level.code} splits.`)
    checkPay(level, data.legal)
  }
}

function checkPay({ code, pay, floor }: GradeLevel, legal: boolean) {
  const { min, max } = rangeOf(pay)
  // Amounts left open are skipped, so a bottom of 30,000 and a top of 25,000 are refused even
  // without a middle. Equal neighbours pass, and the first amount is held against 0.
  const inOrder = [pay.min, pay.mid, pay.max].filter(amount => amount !== null)
  if (inOrder.some((amount, place) => amount < (inOrder[place - 1] ?? 0)))
    refuse(`The band of ${code} must rise from its bottom over its middle to its top.`)
  // Steps count as well, as one of them could lie under the minimum. With no amounts at all the
  // lowest is Infinity, so an unfilled band can be saved.
  const lowest = Math.min(...[min, max, ...pay.steps].filter(amount => amount !== null))
  // The floor has a gross and a basic amount; the one that the band is expressed in applies.
  const least = legal ? floor?.[pay.basis] : undefined
  if (least && lowest < least)
    refuse(`${code} can't pay less than its legal minimum, ${formatTaka(least)} ${pay.basis}.`)
}

function checkSplit({ name, components }: PaySplit) {
  const count = (test: (part: PaySplit['components'][number]) => boolean) => components.filter(test).length
  if (count(({ code }) => code === 'basic') !== 1)
    refuse(`The split “${name}” needs basic pay as one of its parts.`)
  if (count(({ rule }) => rule === 'remainder') > 1)
    refuse(`Only one part of “${name}” can take what's left.`)
  if (count(({ code, rule }) => rule === 'balance' && code !== 'basic'))
    refuse(`In “${name}”, only basic can be the balance.`)
  // Parts by other rules and percentages without a value count as 0. Exactly 100 passes.
  const share = sumOf(components, ({ rule, value }) => (rule === 'pct_gross' ? (value ?? 0) : 0))
  if (share > 100)
    refuse(`The parts of “${name}” come to ${share} percent of gross. Bring them to 100 at most.`)
}

/** Each level keeps its id under a new code, so that people, jobs and history go with it. */
function linkedLevels(before: Rec<Framework>, data: GradeFrameworkData, renames: Record<string, string>) {
  const formerCode = formerCodes(renames)
  // A code without a former id gets a random one, which makes it a new level that nobody is on
  // yet.
  const ids = new Map(Object.entries(before.levelIds))
  return Object.fromEntries(
    levelsOf(data).map(({ code }) => [code, ids.get(formerCode(code)) ?? randomText()]),
  )
}

function checkNobodyIsDropped(call: ChangeCall, before: Rec<Framework>, levelIds: Record<string, string>) {
  // Ids are compared, not codes, so a rename drops nothing. Future moves and jobs are looked up
  // across frameworks, hence the test that a level belonged to this one before the save.
  const kept = new Set(Object.values(levelIds))
  const ids = new Set(Object.values(before.levelIds))
  const coming = [...levelsAhead(call)].find(level => ids.has(level) && !kept.has(level))
  if (coming)
    refuse(`Somebody is about to come to ${before.codes[coming]}. Settle that on their profile first.`)
  for (const [level, jobs] of jobsByLevel(call))
    if (ids.has(level) && !kept.has(level))
      refuse(`${plural(jobs, 'job is', 'jobs are')} on ${before.codes[level]}. Move them first.`)
  for (const [code, people] of Object.entries(peopleByLevel(call, before)))
    if (!kept.has(before.levelIds[code] ?? ''))
      refuse(`${plural(people, 'person is', 'people are')} on ${code}. Move them first.`)
}
