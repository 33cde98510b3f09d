/*
 * Makes a fresh question of a given kind, required from the start.
 */
import type { JobQuestion, QuestionKind } from '../../../../model/hiring/job'
import { randomId } from '../../../../model/training/blocks'

const LABELS: Partial<Record<QuestionKind, string>> = { cv: 'Your CV', phone: 'Mobile number' }

export const hasChoices = (kind: QuestionKind) => kind === 'select' || kind === 'multi'

/**
 * Kinds with choices begin with two blank lines to fill in; the others carry no options key.
 */
export const newQuestion = (kind: QuestionKind): JobQuestion => ({
  ...{ id: randomId('f'), kind, label: LABELS[kind] ?? '', required: true },
  ...(hasChoices(kind) && { options: ['', ''] }),
})
