import { ASK_AGAIN_REASON, WRONG_NUMBER } from '../../../model/leads/call-log'
import { upperFirst } from '../../../model/words'
import type { CallForm } from './call-form'

/** What a call shows otherwise than by somebody saying no. */
const NOT_SAID = ['No contact after', WRONG_NUMBER, 'Duplicate', 'Bad timing', 'Unqualified']

/** Of the company's reasons for closing a lead, those that fit what came of the call. */
export const reasonsFor = ({ outcome }: CallForm, all: string[]) =>
  outcome === 'unq'
    ? all.filter(reason => reason.startsWith('Unqualified'))
    : [ASK_AGAIN_REASON, ...all.filter(reason => !NOT_SAID.some(other => reason.startsWith(other)))]

const SHORT: Record<string, string> = {
  [ASK_AGAIN_REASON]: 'Not now, ask again later',
  'No need / not interested': 'No need',
  'Using another tool / doing it manually': 'Uses another tool or does it by hand',
}

export const reasonLabel = (reason: string) =>
  SHORT[reason] ?? upperFirst(reason.replace(/^Unqualified\s*[–-]\s*/, ''))

export const asksAgain = ({ outcome, reason }: CallForm) => outcome === 'not' && reason === ASK_AGAIN_REASON
