/*
 * Gives callers the setup to read, to answer and to open early. The role in may is only the first
 * gate for an answer, as answerStep also checks the section. Both changes return the state as it
 * is afterwards, so the caller needn't read it again.
 */
import { z } from 'zod'
import type { SetupMethods } from '../../model/setup/methods'
import { ANSWER_LABELS, type GivenAnswer, SETUP_PARTS, SETUP_SECTIONS } from '../../model/setup/setup'
import { as, id } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import { answerStep, openModule } from './answer-step'
import { onboardState } from './state'

/**
 * Takes 'estimate' out of the answers a caller may send, so the enum below refuses it.
 */
const { estimate: _estimate, ...GIVEN } = ANSWER_LABELS

export const methods: MethodsOf<SetupMethods> = {
  'onboard.get': read({
    title: 'See how far the setup of Money, Compliance and Documents is',
    may: 'guest',
    takes: [],
    run: onboardState,
  }),
  'onboard.step': change({
    title: 'Answer a question of the setup',
    may: 'admin',
    takes: [
      as('section', z.enum(SETUP_SECTIONS)),
      id('question'),
      as('kind of answer', z.enum(Object.keys(GIVEN) as [GivenAnswer, ...GivenAnswer[]])),
      as('answer', z.record(z.string(), z.unknown())),
    ],
    run(call, section, step, state, values) {
      answerStep(call, section, step, state, values)
      return onboardState(call)
    },
  }),
  'onboard.open': change({
    title: 'Open a part of VexoKX before its setup is finished',
    may: 'owner',
    takes: [as('part', z.enum(SETUP_PARTS))],
    // A part that is open already keeps its first reason, as openModule then returns without
    // saving.
    run(call, module) {
      openModule(call, module, 'anyway')
      return onboardState(call)
    },
  }),
}
