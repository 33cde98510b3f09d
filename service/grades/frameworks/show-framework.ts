/*
 * Prepares frameworks for the screens, cut down to what the caller may see. The boot answer lists
 * all frameworks with their head counts and shows the current one in full; the same full view is
 * returned after a save or an adoption. One right decides there about bands and findings together.
 * Head counts go by level id and are given out by code, and they also serve the save and migration
 * checks.
 */
import type { GradeFramework, GradeFrameworkData, GradesBoot } from '../../../model/grades/framework'
import { levelsOf, splitOf } from '../../../model/grades/levels'
import { GRADE_REASONS } from '../../../model/grades/person-grade'
import { RUNS_GRADES } from '../../../model/grades/rights'
import type { ReadCall } from '../../kernel/call'
import { hasRight } from '../../kernel/rights'
import type { Rec } from '../../kernel/store/kind'
import { gradesNow } from '../history/entries'
import { JobGrades, jobsByLevel } from '../jobs/job-grades'
import { newerPreset, presetCards } from '../presets'
import { isGradeAdmin } from '../rights'
import { currentFramework, type Framework, Frameworks } from './frameworks'

export function gradesBoot(call: ReadCall): GradesBoot {
  const current = currentFramework(call)
  // Read once and then counted for each framework in the list, archived ones included.
  const people = [...gradesNow(call).values()]
  return {
    current: current ? shownFramework(call, current) : null,
    frameworks: call
      .records(Frameworks)
      .find()
      .map(({ id, name, active, archived, effectiveFrom }) => ({
        id,
        name,
        active,
        archived,
        effectiveFrom,
        people: people.filter(({ framework }) => framework === id).length,
      })),
    presets: presetCards(),
    reasons: Object.entries(GRADE_REASONS).map(([key, label]) => ({ key, label })),
    can: { edit: isGradeAdmin(call) },
  }
}

/** A framework as the caller may see it: its bands are for owners and People admins. */
export function shownFramework(call: ReadCall, framework: Rec<Framework>): GradeFramework {
  const { id, name, version, presetKey, presetVersion, effectiveFrom, data } = framework
  // Goes out with the answer too, so that a screen can tell bands that are withheld from bands not
  // yet filled in: both arrive as null.
  const amounts = hasRight(call, RUNS_GRADES)
  return {
    id,
    name,
    version,
    presetKey,
    presetVersion,
    effectiveFrom,
    data: amounts ? data : withoutBands(data),
    usage: {
      people: peopleByLevel(call, framework),
      jobs: jobsOn(call, framework),
      allJobs: call.records(JobGrades).count({ framework: id }),
    },
    checks: amounts ? findings(data) : [],
    newer: newerPreset(framework),
    amounts,
  }
}

export function peopleByLevel(call: ReadCall, { levelIds, codes }: Pick<Framework, 'levelIds' | 'codes'>) {
  const people: Record<string, number> = {}
  // The codes also know levels that are gone, so the ids of the present levels decide who is
  // counted. A level without people has no key at all, which is why callers fall back to 0 or test
  // for a value.
  const ids = new Set(Object.values(levelIds))
  for (const { level } of gradesNow(call).values()) {
    const code = ids.has(level) && codes[level]
    if (code) people[code] = (people[code] ?? 0) + 1
  }
  return people
}

function jobsOn(call: ReadCall, { levelIds }: Framework) {
  const jobs = jobsByLevel(call)
  // Levels without jobs are left out here as well, instead of being listed with 0.
  return Object.fromEntries(
    Object.entries(levelIds).flatMap(([code, id]) => (jobs.has(id) ? [[code, jobs.get(id) ?? 0]] : [])),
  )
}

/**
 * Builds new tracks and levels instead of clearing the amounts in place, so the framework passed
 * in keeps its bands.
 */
const withoutBands = (data: GradeFrameworkData): GradeFrameworkData => ({
  ...data,
  tracks: data.tracks.map(track => ({
    ...track,
    levels: track.levels.map(level => ({
      ...level,
      pay: { ...level.pay, min: null, mid: null, max: null, steps: [] },
    })),
  })),
})

/** What is still to be filled in or looked at. */
function findings(data: GradeFrameworkData) {
  const levels = levelsOf(data)
  // A remainder or balance part has no amount of its own to fill in, so a missing value is
  // reported for the other rules only.
  const incomplete = data.splits.flatMap(({ name, components }) =>
    components
      .filter(({ rule, value }) => value === null && rule !== 'remainder' && rule !== 'balance')
      .map(({ label }) => `${label} of the split “${name}” has no amount yet.`),
  )
  // Picks levels with a legal minimum whose band has no bottom yet; a bottom of 0 counts as none.
  const overlapping = levels
    .filter(level => level.floor && splitOf(data, level) && !level.pay.min && data.legal)
    .map(({ code }) => `${code} has a legal minimum, and no band yet.`)
  // The notes that levels carry themselves come first, then open split amounts, then missing
  // bands.
  return [
    ...levels.flatMap(({ code, todo }) => (todo ? `${code}: ${todo}` : [])),
    ...incomplete,
    ...overlapping,
  ].map(text => ({ text }))
}
