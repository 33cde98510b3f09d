/*
 * Asks the questions of the Documents part; a 'done' to the first insists on consent, and one to
 * the checklist turns missing papers into requests.
 */
import { z } from 'zod'
import { type ChecklistAnswer, PAPER_ANSWERS, PAPER_LABELS } from '../../model/setup/setup'
import { missingConsent } from '../assistant'
import { Documents } from '../documents'
import { keysOf, type ShapeOf } from '../kernel/arguments'
import { refuse } from '../kernel/refusal'
import { askForPapers } from './company-file'
import { step } from './step'

const CHECKLIST = z.object({
  items: z.partialRecord(keysOf(PAPER_LABELS), z.union([z.literal(''), keysOf(PAPER_ANSWERS)])),
} satisfies ShapeOf<ChecklistAnswer>)

export const documentsSteps = [
  step({
    id: 'ai',
    isNeeded: true,
    answers: ['done', 'dont'],
    // Runs for 'done' only, so 'dont' is accepted without consent.
    save(call) {
      if (missingConsent(call)) refuse('Allow Vexo’s AI providers first.')
      return undefined
    },
  }),
  step({
    id: 'drop',
    isNeeded: false,
    answers: ['done', 'later'],
    // other modules file papers as well
    isKnown: call => Boolean(call.records(Documents).first({ module: 'hub', status: 'filed', personId: '' })),
  }),
  step({
    id: 'checklist',
    isNeeded: true,
    answers: ['done'],
    takes: CHECKLIST,
    save(call, checklist) {
      askForPapers(call, checklist)
      // Kept whole, because Documents holds only the requests: that a paper was marked 'na' or
      // 'have' would otherwise be lost.
      return checklist
    },
  }),
  step({ id: 'access', isNeeded: true, answers: ['done', 'later'] }),
]
