import { isDeepStrictEqual } from 'node:util'
import { fitsFrequency, isOpeningCode } from '../../../model/compliance/due-code'
import type { RuleDraft } from '../../../model/compliance/rule'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { OBLIGATIONS } from '../library/library'
import { checkMay, checkOwner } from '../rights'
import { dropFutureTasks, makeTasks } from '../tasks/make-tasks'
import { Tasks } from '../tasks/task-records'
import { type KeptRule, needRule, type Rule, Rules, rulesOf } from './rules'

/** Saving adds the tasks that it now asks for; those that are there keep their days. Only `switchRule` switches one. */
export function saveRule(call: ChangeCall, { id, on, ...draft }: RuleDraft) {
  checkMay(call, 'rules')
  checkOwner(call, draft.owner)
  if (!fitsFrequency(draft.rep, draft.rule)) refuse('Say when it is due.')
  if (!isOpeningCode(draft.opens)) refuse('Write the day from which it can start like “Y 07-01”, for 1 July.')
  if (id) call.records(Rules).put({ id, ...changesOf(needRule(call, id), draft) })
  else call.records(Rules).add({ id: nextId(call), ...draft, on })
  makeTasks(call)
}

/** All else goes on following the library and what the company says of itself. */
const changesOf = (rule: Rule, draft: Omit<RuleDraft, 'id' | 'on'>): KeptRule =>
  Object.fromEntries(
    Object.entries(draft).filter(
      ([field, value]) => value !== undefined && !isDeepStrictEqual(value, rule[field as keyof Rule]),
    ),
  )

export function switchRule(call: ChangeCall, id: string, on: boolean) {
  checkMay(call, 'rules')
  const { on: was } = needRule(call, id)
  call.records(Rules).put({ id, on })
  if (was && !on) dropFutureTasks(call, id)
  makeTasks(call)
}

/** One that was added by mistake: nothing came from it. */
export function deleteRule(call: ChangeCall, id: string) {
  checkMay(call, 'rules')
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
