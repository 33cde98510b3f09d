/*
 * Asks for the auditor's name and address, prefilled from the company's facts, and turns the
 * answers into text for a letter.
 */
import { answerText } from '../answers'
import type { DecisionAnswers } from '../book'
import { currentAuditor } from '../company-facts'
import type { DecisionQuestion } from '../decision'
import { written } from '../decisions/wording'
import { escapePaper } from '../paper-text'
import { auditorName } from '../phrases'

/** Who confirms a balance replies to the auditor, not to the company. */
export const AUDITOR_ASKS: DecisionQuestion[] = [
  { key: 'auditor', label: 'Auditor', kind: 'text', def: currentAuditor },
  { key: 'auditorAddress', label: "Auditor's address", kind: 'long', def: ({ s }) => s.auditor.address },
]

/**
 * Escaped for use in a paper's text; a blank name leaves a visible gap to fill.
 */
export const auditor = (answers: DecisionAnswers) =>
  escapePaper(auditorName(answerText(answers, 'auditor'))) || '[auditor]'

/**
 * The comma belongs to the address, so without one the line ends cleanly after the name.
 */
export function auditorLine(answers: DecisionAnswers) {
  const address = written(answers, 'auditorAddress')
  return `${auditor(answers)}${address && `, ${address}`}`
}
