/*
 * Builds new test steps, live calls and blocks with fresh ids and their starting values, ready to
 * be put among a job's steps.
 */
import { defaultCallInvite } from '../../../../model/hiring/invite'
import {
  type BlockKind,
  type CallStep,
  STEP_BLOCK_KINDS,
  type StepBlock,
  type TestStep,
} from '../../../../model/hiring/steps'
import { randomId } from '../../../../model/training/blocks'

export const newTestStep = (number: number): TestStep => ({
  ...{ id: randomId('s'), t: `Step ${number}`, kind: 'assessment', blocks: [] },
})

export const newCallStep = (role: string, panel: string[]): CallStep => ({
  ...{ id: randomId('s'), t: 'Live call', kind: 'call', minutes: 30, mode: 'video', panel },
  ...{ extraEmails: [], meetLink: '', place: '', inviteText: defaultCallInvite(role), blocks: [] },
})

/**
 * One right answer and two wrong ones, all still without text. It is readonly, so quiz and
 * scenario spread the options into arrays of their own.
 */
const ANSWERS = { kind: 'single', options: [{ t: '', ok: true }, { t: '' }, { t: '' }] } as const
const PASSAGE =
  'Thank you for your order. It reaches you within two days. Please keep the exact cash ready for the rider.'

/**
 * What each kind has beyond the common fields. The Record type makes a new kind fail to compile
 * until it has an entry here.
 */
const OWN_FIELDS: Record<BlockKind, Partial<StepBlock>> = {
  quiz: { ...ANSWERS, options: [...ANSWERS.options], points: 1 },
  scenario: { ...ANSWERS, options: [...ANSWERS.options], points: 2 },
  number: { options: [{ t: '', ok: true }], points: 1 },
  typing: {
    q: 'Type the passage below as quickly and accurately as you can.',
    ...{ text: PASSAGE, lang: 'en', limitSec: 60, targetWpm: 25, minAccuracy: 90, points: 2 },
  },
  written: { words: [60, 200] },
  video: { prepSec: 30, answerSec: 90 },
  voice: { prepSec: 20, answerSec: 120 },
  upload: { accept: 'pdf,doc' },
  link: {},
}

/**
 * The kind's fields are spread last, so the typing block's ready question replaces the empty q.
 * The clone keeps blocks from sharing option objects or word ranges with each other.
 */
export const newStepBlock = (type: BlockKind): StepBlock => ({
  ...{ id: randomId('b'), type, q: '', required: true },
  ...structuredClone(OWN_FIELDS[type]),
})

export const labelOf = ({ type, q }: StepBlock) => q || STEP_BLOCK_KINDS[type].label
