/*
 * Keeps the setup's answers, and which modules are open, in one record. Answers are keyed by
 * section and step together, since ids repeat: both basics and money have a "tax".
 */
import type { GivenAnswer, SetupModule, SetupSectionId, StepValues, WhyOpen } from '../../model/setup/setup'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { seenWith } from '../kernel/rights'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

interface KeptAnswer {
  state: GivenAnswer
  /** what of it has no other home */
  data?: StepValues | undefined
}

interface Setup {
  /** by section and step: "money.start" */
  answers: Record<string, KeptAnswer>
  /**
   * A module that is missing here is still closed; the value says why it opened.
   */
  open: Partial<Record<SetupModule, WhyOpen>>
}

export const Setups = kind<Setup>('company_setup', {
  area: 'setup',
  history: true,
  seenBy: seenWith('admin'),
})

export const setup = single<Setup>(Setups, 'setup', { answers: {}, open: {} })

export const keptAnswer = (call: ReadCall, section: SetupSectionId, step: string): KeptAnswer | undefined =>
  setup.get(call).answers[`${section}.${step}`]

export const keptData = (call: ReadCall, section: SetupSectionId, step: string) =>
  keptAnswer(call, section, step)?.data ?? {}

export function keepAnswer(call: ChangeCall, section: SetupSectionId, step: string, answer: KeptAnswer) {
  // The new answer replaces the whole entry, so its old data goes unless the caller passes it
  // along.
  const { answers } = setup.get(call)
  setup.save(call, { answers: { ...answers, [`${section}.${step}`]: answer } })
}
