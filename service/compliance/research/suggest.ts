import type { Suggestion } from '../../../model/compliance/suggestion'
import type { ChangeCall } from '../../kernel/call'
import { switchRule } from '../rules/change-rules'
import { Rules, ruleOf, rulesOf } from '../rules/rules'
import { Suggestions } from './research-records'

/** What may be worth doing, before anybody decided about it. */
export type Finding = Omit<Suggestion, 'id' | 'st' | 'by' | 'at' | 'snooze' | 'note' | 'task'>

/** Puts them where somebody decides, and answers how many are new: what was suggested before, or is an obligation already, is left out. */
export function suggest(call: ChangeCall, findings: Finding[]) {
  const known = new Set(
    [...call.records(Suggestions).find(), ...rulesOf(call).map(({ t }) => ({ title: t }))].map(titleKey),
  )
  const passed = findings.filter(finding => !known.has(titleKey(finding)) && known.add(titleKey(finding)))
  const at = call.now.toISOString()
  for (const finding of passed)
    call.records(Suggestions).add({ ...finding, st: 'Pending', by: '', at, snooze: '', note: '', task: '' })
  return passed.length
}

const titleKey = ({ title }: { title: string }) =>
  title
    .toLowerCase()
    .replaceAll(/[^\p{L}\d]+/gu, ' ')
    .trim()

/** Takes back what nobody approved or dismissed; what comes from elsewhere as well stands there from now on. */
export function takeBack(call: ChangeCall, origin: string, elsewhere: Pick<Finding, 'title' | 'origin'>[]) {
  const suggestions = call.records(Suggestions)
  const others = new Map(elsewhere.map(one => [titleKey(one), one.origin]))
  const waiting = [...suggestions.find({ st: 'Pending' }), ...suggestions.find({ st: 'Later' })]
  const own = waiting.filter(one => one.origin === origin)
  for (const one of own) {
    const other = others.get(titleKey(one))
    if (other) suggestions.change(one.id, { origin: other })
    else suggestions.remove(one.id)
  }
  return own.filter(one => !others.has(titleKey(one))).length
}

/** Switches obligations of the library on, unless somebody here switched them themselves; answers which. */
export function switchOn(call: ChangeCall, ids: string[]) {
  const off = ids.filter(id => !ruleOf(call, id)?.on && call.records(Rules).get(id)?.on === undefined)
  for (const id of off) switchRule(call, id, true)
  return off
}
