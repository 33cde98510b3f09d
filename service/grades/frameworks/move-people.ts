/*
 * Moves people between levels, either to empty one level of a framework or to carry everybody over
 * to another framework. Both ways build a map from old level ids to target levels, add a grade
 * entry for each person, redirect what is decided or proposed for later, and then move the jobs
 * with the same map. The plan shows beforehand which levels need a target and suggests one for
 * each; migrate measures the choices against the same suggestion. Legal minimums hold throughout:
 * pay below them is refused, or raised if the target is a newer gazette.
 */
import { todayBd } from '../../../model/dates'
import { levelsOf, levelTitle } from '../../../model/grades/levels'
import type { MigrationPlan } from '../../../model/grades/migration'
import type { GradeReason } from '../../../model/grades/person-grade'
import { plural } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkIsNotOneself } from '../../people'
import { GradeChanges } from '../changes/grade-changes'
import {
  addEntry,
  entriesToCome,
  GradeEntries,
  type GradeState,
  gradesNow,
  gradesOn,
} from '../history/entries'
import { paidOn } from '../history/paid-on'
import { lawfulPay, type Pay, payChecks, payOf } from '../history/pay'
import { jobsByLevel, moveJobs } from '../jobs/job-grades'
import { isNewerVersion } from '../presets'
import { currentFramework, type Framework, Frameworks, needLevel, type Standing } from './frameworks'
import { levelsAhead } from './levels-ahead'
import { peopleByLevel } from './show-framework'

/** Empties a level, so that it can go: its people are on another one from today, with their pay unchanged. */
export function moveLevel(call: ChangeCall, id: string, from: string, to: string, note = `${from} retired`) {
  const framework = call.records(Frameworks).need(id)
  const old = needLevel(call, framework, from)
  const target = needLevel(call, framework, to)
  if (old.id === target.id) refuse('Pick another level to move them to.')
  const effective = todayBd(call.now)
  const paid = paidOn(call)
  // Inside this callback id is the person's and hides the framework's id. The pay is the one that
  // holds today, the day on which the move takes effect.
  const people = [...gradesNow(call)].flatMap(([id, { level, title }]) =>
    level === old.id ? { id, title, ...paid(id, effective) } : [],
  )
  // Emptying a level has no exemption for a proposed target as migrate has: whoever calls this
  // can't be among the people moved. This check and the one on pay go over everybody before the
  // first entry is written.
  for (const { id } of people) checkIsNotOneself(call, id)
  const underpaid = people.filter(({ pay }) => isIllegal(target, pay)).length
  if (underpaid)
    refuse(
      `${plural(underpaid, 'person earns', 'people earn')} less than the legal minimum of ${to}. Raise them first.`,
    )
  for (const { id, title, kept } of people)
    regrade(call, id, { title, ...kept }, target, { effective, reason: 'regrade', note })
  // People were moved by their entries of today; the map now serves what lies ahead and the jobs,
  // so that nothing goes on pointing to the old level.
  const targets = new Map([[old.id, target]])
  redirect(call, targets, effective)
  return { people: people.length, jobs: moveJobs(call, targets) }
}

/** How everybody on an old framework would move onto another one. */
export function planMigration(call: ReadCall, fromId: string, toId = ''): MigrationPlan {
  const { from, to } = bothFrameworks(call, fromId, toId)
  const people = peopleByLevel(call, from)
  const ahead = levelsAhead(call)
  const jobs = jobsByLevel(call)
  // A level is listed if it has people, jobs or somebody on the way to it. One with only a future
  // entry shows 0 people, but still needs a target, or migrate refuses.
  const rows = levelsOf(from.data)
    .filter(({ code }) => {
      const id = from.levelIds[code] ?? ''
      return people[code] || jobs.has(id) || ahead.has(id)
    })
    .map(level => ({
      code: level.code,
      title: levelTitle(level),
      people: people[level.code] ?? 0,
      jobs: jobs.get(from.levelIds[level.code] ?? '') ?? 0,
      to: likelyLevel(from, to, level.code),
    }))
  return {
    to: { id: to.id, name: to.name },
    levels: to.data.tracks.map(({ name, levels }) => ({
      track: name,
      levels: levels.map(level => ({ code: level.code, title: levelTitle(level) })),
    })),
    rows,
    people: rows.reduce((all, row) => all + row.people, 0),
    wageBoard: isNewerGazette(from, to),
  }
}

/** Moves everybody across from a day on; under a newer gazette, nobody stays below its minimums. */
export function migrate(
  call: ChangeCall,
  fromId: string,
  toId: string,
  { map, effective }: { map: Record<string, string>; effective: string },
) {
  const { from, to } = bothFrameworks(call, fromId, toId)
  const targets = new Map(
    Object.entries(map).flatMap(([code, target]) => {
      // Codes are looked up in upper case, as saves store them. An unknown code or an empty target
      // is dropped here without a word; the refusals below name the level if somebody is on it or
      // about to come.
      const id = from.levelIds[code.toUpperCase()]
      return id && target ? [[id, needLevel(call, to, target)]] : []
    }),
  )
  // Grades are taken as of the effective day, not today, so somebody whose grade changes before
  // that day moves from the level held then.
  const people = [...gradesOn(call, effective)].filter(([, { framework }]) => framework === fromId)
  // The levels ahead can belong to any framework; having a code in this one is what singles out
  // its own.
  for (const level of levelsAhead(call))
    if (from.codes[level] && !targets.has(level))
      refuse(`Somebody is about to come to ${from.codes[level]}. Pick a level for that one as well.`)
  const reason = isNewerGazette(from, to) ? 'wage_board' : 'regrade'
  const paid = paidOn(call)
  let raised = 0
  for (const [id, grade] of people) {
    const target = targets.get(grade.level)
    if (!target) return refuse(`Pick a level for everybody on ${from.codes[grade.level]}.`)
    // everybody moves, also whoever moves them: but to no better level than the proposed one
    const code = from.codes[grade.level] ?? ''
    // Moving along to the suggested level is allowed for oneself. With S2 in both frameworks, S2
    // to S2 passes and S2 to S5 is checked.
    if (target.level.code !== likelyLevel(from, to, code)) checkIsNotOneself(call, id)
    if (grade.effective > effective) refuse("Somebody's grade changed after this day. Choose a later one.")
    const { pay, kept } = paid(id, effective)
    const lawful = pay && lawfulPay(target, pay)
    // Compared by identity, which counts on lawfulPay handing back the same object when the pay is
    // enough. Unknown pay stays null on both sides and isn't counted as raised.
    const isRaised = lawful !== pay
    if (isRaised) {
      if (reason === 'regrade')
        refuse(`Somebody earns less than the legal minimum of ${target.level.code}. Raise them first.`)
      raised++
    }
    // The lawful amounts are spread last, so they replace the kept ones. Without a raise,
    // spreading false adds nothing and the pay goes over as it was.
    regrade(call, id, { title: grade.title, ...kept, ...(isRaised && lawful) }, target, {
      effective,
      reason,
      note: `From ${from.name} to ${to.name}`,
    })
  }
  redirect(call, targets, effective)
  return { people: people.length, jobs: moveJobs(call, targets), raised }
}

type Target = Standing & { id: string }

function regrade(
  call: ChangeCall,
  personId: string,
  held: Pick<GradeState, 'title' | 'gross' | 'basic' | 'lines'>,
  { id: level, framework }: Target,
  how: { effective: string; reason: GradeReason; note: string },
) {
  const { id, version } = framework
  // Framework and version together name one kept version, so the entry can still be read by the
  // levels and bands it was made under after later saves.
  addEntry(call, { personId, framework: id, version, level, ...held, ...how })
}

/** What was decided or proposed for after that day goes to the new levels as well. */
function redirect(call: ChangeCall, targets: Map<string, Target>, day: string) {
  // Gives undefined for a level outside the map, which lets the callers leave that part as it is.
  const moved = (level: string) => {
    const target = targets.get(level)
    return target && { level: target.id, framework: target.framework.id, version: target.framework.version }
  }
  // These entries are changed in place instead of getting a successor. One for 16,500 on a level
  // whose new minimum is 17,000 becomes 17,000; one without pay changes only its level.
  for (const entry of entriesToCome(call, day)) {
    const target = targets.get(entry.level)
    const pay = payOf(entry)
    // nor does a raise decided under the old minimums bring anybody below the new ones
    if (target)
      call
        .records(GradeEntries)
        .change(entry.id, { ...moved(entry.level), ...(pay && lawfulPay(target, pay)) })
  }
  const changes = call.records(GradeChanges)
  for (const { id, from, to } of changes.find({ status: 'pending' })) {
    // Either end may be in the map without the other. When S2 is emptied into S3, a proposal from
    // S1 to S2 becomes S1 to S3, and one from S2 to S4 becomes S3 to S4. The framework follows the
    // level that the proposal leads to.
    const [before, after] = [moved(from), moved(to)]
    if (before || after)
      changes.change(id, {
        from: before?.level ?? from,
        to: after?.level ?? to,
        ...(after && { framework: after.framework }),
      })
  }
}

/**
 * Only checks at level block count as illegal; milder ones don't stop a move, and neither does
 * unknown pay.
 */
const isIllegal = (target: Target, pay: Pay | null) =>
  pay !== null && payChecks(target, pay).some(({ level }) => level === 'block')

function bothFrameworks(call: ReadCall, fromId: string, toId: string) {
  const from = call.records(Frameworks).need(fromId)
  // An empty toId stands for the current framework. If that is the very one to be left, or there
  // is none, the next line refuses.
  const to = toId ? call.records(Frameworks).need(toId) : currentFramework(call)
  if (!to || to.archived || to.id === from.id) return refuse('Choose another framework to move people onto.')
  return { from, to }
}

/** A newer version of the same legal minimums. */
function isNewerGazette(from: Framework, to: Framework) {
  // All three must hold: the target has legal minimums, both come from the same preset, and the
  // target's preset version is newer. This decides whether migrate raises low pay or refuses it.
  return (
    to.data.legal && from.presetKey === to.presetKey && isNewerVersion(to.presetVersion, from.presetVersion)
  )
}

/** The same code, else the same place in the track at the same place. */
function likelyLevel(from: Framework, to: Framework, code: string) {
  // The third level of the second track is proposed for the third level of the second track,
  // unless its code exists anywhere in the new framework. If the new track is missing or shorter,
  // the proposal is empty and the choice is left open.
  const same = levelsOf(to.data).find(level => level.code === code)
  if (same) return same.code
  for (const [place, { levels }] of from.data.tracks.entries()) {
    const rank = levels.findIndex(level => level.code === code)
    if (rank >= 0) return to.data.tracks[place]?.levels[rank]?.code ?? ''
  }
  return ''
}
