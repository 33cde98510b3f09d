import type { z } from 'zod'
import { isDay } from '../../model/dates'
import type { GivenAnswer, StepValues } from '../../model/setup/setup'
import type { ChangeCall, ReadCall } from '../kernel/call'

/** One question of the guided setup. What is answered goes where the rest of VexoKX keeps it. */
export interface Step<Values = unknown> {
  id: string
  /** its part of the product waits for an answer, if only "later" */
  isNeeded: boolean
  answers: readonly GivenAnswer[]
  /** what comes with `done` */
  takes?: z.ZodType<Values>
  /** Carries an answer out, and answers what of it has no other home. */
  save?(call: ChangeCall, values: Values): StepValues | undefined
  /** hears of each answer, also of one that carries nothing */
  heed?(call: ChangeCall, state: GivenAnswer): void
  /** what the next visit starts with, beside the company's details */
  data?(call: ReadCall, kept: StepValues): StepValues
  /** the company did or said it elsewhere */
  isKnown?(call: ReadCall): boolean
  /** that there is none holds only until one comes */
  mayCome?: true
}

export const step = <Values>(step: Step<Values>): Step => step

/** Days were free texts once: what the field couldn't show isn't taken for emptied. */
export const datedDetail = (typed: string, before = '') => typed || (isDay(before) ? '' : before)
