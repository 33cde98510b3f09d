import type { Approval, ApprovalMode, VexoMode } from '../../model/assistant/conversation'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { providersOf } from './engine/model/in-use'
import { closedByOperators } from './platform/platform'
import { Choices } from './records'
import { firstLimit, vexoAllowance } from './settings/allowance'
import { vexoSettings } from './settings/company-settings'

/**
 * What the assistant is for the caller now, and why they can't use it; that is empty when they can. `spent` is what an answer
 * that is still being made has cost so far.
 */
export function standingOf(call: ReadCall, spent = 0) {
  return {
    mode: modeOf(call),
    ready: vexoSettings(call).on && !closedByOperators(call),
    allowance: vexoAllowance(call, call.me),
    blocked: closedTo(call) || (isUsedUp(call, spent) ? USED_UP[firstLimit(call, call.me).setBy] : ''),
  }
}

/** Whatever is left to spend. */
function closedTo(call: ReadCall) {
  if (call.caller.way === 'member' && call.caller.viewer)
    return 'You are only looking. End “view as” to ask Vexo.'
  if (!vexoSettings(call).on) return 'Your company has switched Vexo off.'
  return (
    closedByOperators(call) ||
    (modeOf(call) === 'off' ? 'Vexo is switched off for you. Ask an owner if you need it.' : '')
  )
}

const USED_UP = {
  company: "This month's allowance for Vexo is used up. It starts anew on the 1st; an owner can raise it.",
  operators: 'Vexo has used up what it may spend this month. It starts anew on the 1st.',
}

/** Nothing is left to pay a model with; the built-in rules cost nothing. */
export function isUsedUp(call: ReadCall, spent = 0) {
  const { pct, left } = vexoAllowance(call, call.me)
  return (pct >= 100 || (spent > 0 && spent >= left)) && providersOf(call).length > 0
}

export function checkMayAsk(call: ReadCall, spent?: number) {
  const { blocked } = standingOf(call, spent)
  if (blocked) refuse(blocked, 'forbidden')
}

/** What waits on a card can still be answered when the allowance is used up: that asks no model. */
export function checkMayAnswerCards(call: ReadCall) {
  const closed = closedTo(call)
  if (closed) refuse(closed, 'forbidden')
}

/** Whether it acts for people at the caller's level, or only answers them. */
export const modeOf = (call: ReadCall): VexoMode => vexoSettings(call).roles[call.me.role].mode

export const ONLY_ANSWERS =
  'Vexo only answers questions for you and changes nothing. An owner can allow more.'

/** How far it goes for the caller without asking, and the furthest they may choose. */
export function approvalOf(call: ReadCall): Approval {
  const max = modeOf(call) === 'act' ? 'all' : 'ask'
  const { auto = 'ask' } = call.records(Choices).get(call.me.id) ?? {}
  return { auto: atMost(auto, max), max }
}

const MODES: ApprovalMode[] = ['ask', 'changes', 'all']

const atMost = (mode: ApprovalMode, max: ApprovalMode) =>
  MODES.indexOf(mode) > MODES.indexOf(max) ? max : mode
