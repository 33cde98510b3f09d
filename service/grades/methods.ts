/*
 * Declares the calls that can be made on grades: for each name, who may make it, the title it goes
 * by, the arguments it takes and the handler that does the work. Arguments are checked in the
 * order of takes and reach run in that same order, after call. Three calls that only work
 * something out sit beside the change that carries it out: a draft beside propose, the plan of a
 * migration beside migrate, and the plan of increments beside submit. Managers may look, propose
 * and withdraw, while deciding on changes and arranging frameworks takes RUNS_GRADES.
 */
import { z } from 'zod'
import { CHANGE_STATUSES } from '../../model/grades/grade-change'
import type { GradeMethods } from '../../model/grades/methods'
import { RUNS_GRADES } from '../../model/grades/rights'
import {
  as,
  DAY,
  day,
  flag,
  id,
  listOf,
  mailedLine,
  optional,
  PAGE,
  person,
  reason,
  text,
} from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { CHANGE_ASKED, CODE, CODES, FRAMEWORK_DATA, NOTE, PERCENT, REASON, TAKA } from './arguments'
import { decideChanges, undoChange, withdrawChange } from './changes/decide'
import { draftChange } from './changes/draft'
import { giveIncrements, planIncrements, prepareIncrements } from './changes/increments'
import { listChanges } from './changes/list-changes'
import { proposeChange } from './changes/propose'
import { activateFramework, adoptPreset, archiveFramework } from './frameworks/arrange-frameworks'
import { Frameworks } from './frameworks/frameworks'
import { migrate, moveLevel, planMigration } from './frameworks/move-people'
import { saveFramework } from './frameworks/save-framework'
import { gradesBoot, shownFramework } from './frameworks/show-framework'
import { suggestRanges } from './frameworks/suggest-ranges'
import { levelPeople } from './history/level-people'
import { listRaises } from './history/list-raises'
import { personGrade } from './history/person-grade'
import { putOnLevel, recordEntry, removeEntry } from './history/record-entry'
import { presetsInFull } from './presets'

/**
 * The right for what a manager does without running the grades: looking things up, proposing,
 * withdrawing and handing in increments. Deciding asks for RUNS_GRADES instead, so using this
 * right there would let any manager approve a raise. The const assertion keeps 'people' and
 * 'manager' as literal types; without it they would widen to string.
 */
const leader = { area: 'people', role: 'manager' } as const

/**
 * Shared by the plan and the submit of yearly increments, so that both accept the same day and
 * percentage. It is a bare shape and not a z.object, because submit spreads it next to its rows.
 * The percentage may be null but not left out: { effective } alone is refused, { effective, pct:
 * null } passes.
 */
const INCREMENTS = { effective: DAY, pct: PERCENT.nullable() }

/**
 * The type ties the table to GradeMethods, so a call is added or renamed in both places. Keep
 * optional arguments last, since handlers take them by position. Where effective is a union with
 * '', the day may be left empty, as when people are put on a level; migrate insists on a real day.
 * A gross of null passes too, but the key has to be there. Lists are capped: 1000 people for a
 * level, 20,000 changes or rows, and a decision needs at least one change. Removing an entry from
 * the history is declared with danger and asks for a reason.
 */
export const methods: MethodsOf<GradeMethods> = {
  'grades.boot': read({ may: leader, title: 'See the grades', takes: [], run: gradesBoot }),
  'grades.presets': read({
    may: RUNS_GRADES,
    title: 'See presets for grades',
    takes: [],
    run: presetsInFull,
  }),
  'grades.framework.get': read({
    may: leader,
    title: 'See a grade framework',
    takes: [id('framework')],
    // shownFramework works on the record and not on its id, so the lookup happens here. The
    // handlers that are named directly get the id just as it was sent.
    run: (call, framework) => shownFramework(call, call.records(Frameworks).need(framework)),
  }),
  'grades.preset.adopt': change({
    may: RUNS_GRADES,
    title: 'Set up grades from a preset',
    takes: [id('preset')],
    run: adoptPreset,
  }),
  'grades.framework.save': change({
    may: RUNS_GRADES,
    title: 'Change grades, bands and salary splits',
    takes: [
      as(
        'framework',
        z.object({
          id: z.string().max(80),
          version: z.number().int(),
          name: z.string().trim().max(80).optional(),
          data: FRAMEWORK_DATA,
          renames: CODES.optional(),
        }),
      ),
    ],
    run: saveFramework,
  }),
  'grades.framework.activate': change({
    may: RUNS_GRADES,
    title: 'Make a grade framework the current one',
    takes: [id('framework')],
    run: activateFramework,
  }),
  'grades.framework.archive': change({
    may: RUNS_GRADES,
    title: 'Archive a grade framework',
    takes: [id('framework'), optional(flag('archived'))],
    run: archiveFramework,
  }),
  'grades.suggest': read({
    may: RUNS_GRADES,
    title: 'Have pay bands suggested',
    takes: [
      id('framework'),
      id('track'),
      optional(as('ends', z.object({ entry: TAKA.nullable().optional(), top: TAKA.nullable().optional() }))),
    ],
    run: suggestRanges,
  }),
  'grades.level.people': read({
    may: leader,
    title: 'See who is on a level',
    takes: [id('framework'), as('level', CODE), optional(as('page', z.object(PAGE)))],
    run: levelPeople,
  }),
  'grades.level.add': change({
    may: RUNS_GRADES,
    title: 'Put people without a grade on a level',
    takes: [
      as('level', CODE),
      listOf(id('people'), 1000),
      as('entry', z.object({ effective: z.union([z.literal(''), DAY]), gross: TAKA.nullable() })),
    ],
    run: putOnLevel,
  }),
  'grades.level.move': change({
    may: RUNS_GRADES,
    title: 'Move everybody on a level to another one',
    takes: [
      id('framework'),
      as('level', CODE),
      as('new level', CODE),
      optional(as('options', z.object({ note: NOTE.optional() }))),
    ],
    // moveLevel takes the bare note, so it is unwrapped from the options here. The note is
    // undefined both where the options are left out and where they are {}. Mind the order of from
    // and to: both are checked by the same CODE, so swapping them would pass every check and move
    // people the wrong way.
    run: (call, framework, from, to, options) => moveLevel(call, framework, from, to, options?.note),
  }),
  'grades.framework.migration': read({
    may: RUNS_GRADES,
    title: 'See how people would move to another grade framework',
    takes: [id('framework'), optional(text('new framework', 80))],
    run: planMigration,
  }),
  'grades.framework.migrate': change({
    may: RUNS_GRADES,
    title: 'Move people to another grade framework',
    takes: [id('framework'), id('new framework'), as('move', z.object({ map: CODES, effective: DAY }))],
    run: migrate,
  }),
  'grades.person.get': read({
    may: { area: 'people', role: 'member' },
    title: "See somebody's grade",
    takes: [person('person')],
    run: personGrade,
  }),
  'grades.raises.list': read({
    may: leader,
    title: 'See who got a raise or a promotion',
    takes: [day('first day'), day('last day')],
    run: listRaises,
  }),
  'grades.person.set': change({
    may: RUNS_GRADES,
    title: "Record somebody's grade",
    takes: [
      person('person'),
      as(
        'entry',
        z.object({
          level: CODE,
          reason: REASON,
          effective: z.union([z.literal(''), DAY]),
          gross: TAKA.nullable(),
          note: NOTE,
        }),
      ),
    ],
    run: recordEntry,
  }),
  'grades.history.remove': danger({
    may: RUNS_GRADES,
    title: "Remove an entry of somebody's grade history",
    takes: [person('person'), id('entry'), reason('reason')],
    run: removeEntry,
  }),
  'grades.change.draft': read({
    may: leader,
    title: 'Work out a promotion or an increment',
    takes: [person('person'), as('change', z.object(CHANGE_ASKED))],
    run: draftChange,
  }),
  'grades.change.propose': change({
    may: leader,
    title: 'Promote somebody or give an increment',
    takes: [
      person('person'),
      as(
        'change',
        z.object({
          ...CHANGE_ASKED,
          reason: NOTE,
          title: mailedLine(60, 'job title'),
          seen: z.string().max(80).optional(),
        }),
      ),
    ],
    run: proposeChange,
  }),
  'grades.change.decide': change({
    may: RUNS_GRADES,
    title: 'Approve or decline promotions and increments',
    takes: [
      as('changes', z.array(z.string().max(80)).min(1).max(20_000)),
      as('decision', z.object({ approve: z.boolean(), note: NOTE.optional(), undo: z.boolean().optional() })),
    ],
    run: decideChanges,
  }),
  'grades.change.undo': change({
    may: RUNS_GRADES,
    title: 'Undo an approval of a promotion or an increment',
    takes: [id('change')],
    run: undoChange,
  }),
  'grades.change.withdraw': change({
    may: leader,
    title: 'Withdraw a promotion or an increment',
    takes: [id('change')],
    run: withdrawChange,
  }),
  'grades.change.list': read({
    may: leader,
    title: 'See promotions and increments',
    takes: [
      optional(as('filter', z.object({ ...PAGE, status: z.enum([...CHANGE_STATUSES, 'all']).optional() }))),
    ],
    run: listChanges,
  }),
  'grades.increments.plan': read({
    may: leader,
    title: 'Work out yearly increments',
    takes: [as('increments', z.object(INCREMENTS))],
    run: planIncrements,
  }),
  'grades.increments.submit': change({
    may: leader,
    title: 'Give yearly increments',
    takes: [
      as(
        'increments',
        z.object({
          ...INCREMENTS,
          rows: z
            .array(z.object({ personId: z.string().max(80), seen: z.string().max(80).optional() }))
            .max(20_000),
        }),
      ),
    ],
    // The arguments come as one list, hence the destructuring. What prepareIncrements makes of
    // them is what run finds in call.prepared.
    prepare: (call, [increments]) => prepareIncrements(call, increments),
    // Keeps the day and the percentage but not the rows, of which there may be 20,000: 300 rows at
    // 5 percent become the same day, pct 5 and an empty list. The spread makes a new object, so
    // the increments that were passed in keep their rows. rows has to stand after the spread, or
    // the full list would overwrite the empty one.
    keeps: ([increments]) => [{ ...increments, rows: [] }],
    // Reads nothing from the arguments, only what was prepared. A new field in the increments
    // therefore has no effect until prepareIncrements passes it on.
    run: call => giveIncrements(call, call.prepared),
  }),
}
