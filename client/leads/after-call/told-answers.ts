/*
 * Tells which of the company's questions an outcome requires, what the answer to each is, and
 * which answers are news.
 */
import type { Lead } from '../../../model/leads/lead'
import type { SalesQuestion } from '../../../model/leads/setup'
import type { LeadJourney } from '../words/lead-journey'
import type { CallLogForm } from './call-log-form'

export const isRequired = ({ outcome }: CallLogForm, { req }: SalesQuestion) =>
  (outcome === 'int' || outcome === 'cb') && req.includes(outcome)

/** As told now, else on an earlier call. */
export const answerTo = ({ answers }: CallLogForm, { profile }: Lead, { q }: SalesQuestion) =>
  answers[q] ?? profile[q] ?? ''

/**
 * An answer from an earlier call counts, so a lead whose profile has a Budget isn't held up for it
 * again. An empty answer counts as none.
 */
export const unanswered = (form: CallLogForm, lead: Lead, { sales }: LeadJourney) =>
  sales.questions.filter(question => isRequired(form, question) && !answerTo(form, lead, question))

/** What they told now that wasn't known. */
export const newAnswers = ({ answers }: CallLogForm, { profile }: Lead) =>
  Object.fromEntries(Object.entries(answers).filter(([question, answer]) => answer !== profile[question]))
