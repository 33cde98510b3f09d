/*
 * Decides which reasons fit an outcome, what the chips call them, and when the choice means asking
 * again.
 */
import { ASK_AGAIN_REASON, reasonsAfter } from '../../../model/leads/call-log'
import { upperFirst } from '../../../model/words'
import type { CallLogForm } from './call-log-form'

/** Whoever said no may also be asked again later. */
export const reasonsFor = ({ outcome }: CallLogForm, all: string[]) => [
  ...(outcome === 'unq' ? [] : [ASK_AGAIN_REASON]),
  ...reasonsAfter(outcome, all),
]

const REASON_LABELS: Record<string, string> = {
  [ASK_AGAIN_REASON]: 'Not now, ask again later',
  'No need / not interested': 'No need',
  'Using another tool / doing it manually': 'Uses another tool or does it by hand',
}

/**
 * Changes only what is shown; the form keeps the reason as it is stored. 'Unqualified – too far'
 * becomes 'Too far', while a bare 'Unqualified' has no dash to match and stays whole.
 */
export const reasonLabel = (reason: string) =>
  REASON_LABELS[reason] ?? upperFirst(reason.replace(/^Unqualified\s*[–-]\s*/, ''))

export const asksAgain = ({ outcome, reason }: CallLogForm) =>
  outcome === 'not' && reason === ASK_AGAIN_REASON
