import { isDeepStrictEqual } from 'node:util'
import { latinDigits } from '../../../model/bangla-digits'
import { fitsFrequency, isDueCode } from '../../../model/compliance/due-code'
import type { RuleDraft } from '../../../model/compliance/rule'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { TaskFiles } from '../files/file-records'
import { OBLIGATIONS } from '../library/library'
import { checkOwner } from '../rights'
import { dropFutureTasks, followRule, makeTasks, openTasks, renameTasks } from '../tasks/make-tasks'
import { Tasks } from '../tasks/task-records'
import { type KeptRule, needRule, type Rule, Rules, ruleOf, rulesOf } from './rules'

const REMINDERS = /^(\d{1,3}(\s*,\s*\d{1,3})*)?$/

/** Saving adds the tasks that it now asks for; those that are there take its name and area, and keep their days. Only `switchRule` switches one. */
export function saveRule(call: ChangeCall, { id, on, ...draft }: RuleDraft) {
  checkOwner(call, draft.owner)
  const before = id ? needRule(call, id) : undefined
  // one whose day follows from what the company hasn't said yet can have an owner all the same
  const isAsBefore = before?.rep === draft.rep && before.rule === draft.rule
  if (!isAsBefore && !fitsFrequency(draft.rep, draft.rule)) refuse('Say when it is due.')
  if (draft.opens && !isDueCode(draft.opens))
    refuse('Write the day from which it can start like Y 07-01, or leave it empty.')
  draft.remind = latinDigits(draft.remind)
  if (!REMINDERS.test(draft.remind))
    refuse(
      `Nobody would be reminded on “${draft.remind}”. Write the days before it is due, such as “7, 3, 1, 0”.`,
    )
  if (before) {
    call.records(Rules).put({ id: before.id, ...changesOf(before, draft) })
    renameTasks(call, needRule(call, before.id))
  } else call.records(Rules).add({ id: nextId(call), ...draft, on })
  makeTasks(call)
}

/** What nobody touched goes on following the law and the company's answers. */
function changesOf(rule: Rule, draft: Omit<RuleDraft, 'id' | 'on'>): KeptRule {
  const isNew = ([field, value]: [string, unknown]) => !isDeepStrictEqual(value, rule[field as keyof Rule])
  const changes: KeptRule = Object.fromEntries(Object.entries(draft).filter(isNew))
  // a due code reads only with its frequency
  return changes.rep || changes.rule ? { ...changes, rep: draft.rep, rule: draft.rule } : changes
}

export function switchRule(call: ChangeCall, id: string, on: boolean) {
  const { on: was } = needRule(call, id)
  call.records(Rules).put({ id, on })
  if (was && !on) dropFutureTasks(call, id)
  // its tasks come back with it
  if (on && !was) followRule(call, needRule(call, id), { kept: openTasks(call, { id }) })
  makeTasks(call)
}

/** As if nobody had ever switched it; answers whether it is off since. What somebody set, gave away or worked on stays. */
export function forgetSwitch(call: ChangeCall, id: string) {
  const kept = call.records(Rules).get(id)
  const { id: _id, rev: _rev, seq: _seq, ...changes } = kept ?? {}
  if (!isDeepStrictEqual(changes, { on: true }) || isWorkedOn(call, id)) return false
  call.records(Rules).remove(id)
  if (ruleOf(call, id)?.on) return false
  dropFutureTasks(call, id)
  return true
}

const isWorkedOn = (call: ChangeCall, rid: string) =>
  call
    .records(Tasks)
    .find({ rid })
    .some(
      ({ id, owner, doneBy, st }) =>
        owner ||
        doneBy ||
        !['To do', 'Not needed'].includes(st) ||
        call.records(TaskFiles).first({ task: id }),
    )

/** One that was added by mistake: nothing came from it. */
export function deleteRule(call: ChangeCall, id: string) {
  const { isOwn } = needRule(call, id)
  if (!isOwn) refuse('This one is in everybody’s library. Switch it off instead.')
  if (call.records(Tasks).count({ rid: id }))
    refuse('It has made tasks, so it can only be switched off: its history stays.')
  call.records(Rules).remove(id)
}

/** A company's own begin above those that the library may still get. */
const FIRST_OWN = 500

function nextId(call: ChangeCall) {
  const used = [...OBLIGATIONS, ...rulesOf(call)].map(({ id }) => Number(id.slice(3)))
  // a deleted one's number isn't given again: old texts may name it
  return `OB-${Math.max(FIRST_OWN, ...used, FIRST_OWN + call.next('compliance-rule') - 1) + 1}`
}
