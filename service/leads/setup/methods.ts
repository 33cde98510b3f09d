/*
 * Declares the calls behind the setup screens, with who may make them and what they take. Reading,
 * saving a part and finishing check with checkRunsSales first, as IN_LEADS alone doesn't settle
 * who runs sales. The two team calls are for owners and leave the work to sales-people. Except for
 * the invitation, which answers with an address, they return the whole setup, read again after the
 * change.
 */
import { z } from 'zod'
import type { SetupMethods } from '../../../model/leads/methods'
import { IN_LEADS } from '../../../model/leads/rights'
import { SETUP_PARTS } from '../../../model/leads/setup'
import { as, EMAIL, keysOf, person } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { checkRunsSales } from '../sight'
import { mailHowToSignIn, saveSalesperson } from './sales-people'
import { finishSetup, saveSetupPart } from './save-part'
import { setupAnswer } from './setup-answer'

const line = (longest: number) => z.string().trim().max(longest)

export const setupMethods: MethodsOf<SetupMethods> = {
  'legacy:apiSetupGet': read({
    title: 'See how Leads is set up',
    may: IN_LEADS,
    takes: [],
    run(call) {
      checkRunsSales(call)
      return setupAnswer(call)
    },
  }),
  'legacy:apiSetupSave': change({
    title: 'Change the setup of Leads',
    may: IN_LEADS,
    takes: [as('part', keysOf(SETUP_PARTS)), as('value', z.record(z.string(), z.unknown()))],
    // takes proves just that the part exists and that the value is a record. The fields are
    // checked in saveSetupPart, by the shape that belongs to the part.
    run(call, part, value) {
      checkRunsSales(call)
      saveSetupPart(call, part, value)
      return setupAnswer(call)
    },
  }),
  'legacy:apiSetupDone': change({
    title: 'Finish the setup of Leads',
    may: IN_LEADS,
    takes: [],
    run(call) {
      checkRunsSales(call)
      finishSetup(call)
      return setupAnswer(call)
    },
  }),
  'legacy:apiTeamSave': danger({
    title: 'Say who works with leads',
    may: 'owner',
    takes: [
      as(
        'member',
        z.object({
          ...{ id: z.string().max(80).optional(), name: line(120), role: line(200), email: EMAIL },
          ...{ access: z.enum(['Manager', 'Assigner', 'Caller']), isNew: z.boolean() },
        }),
      ),
    ],
    run(call, member) {
      saveSalesperson(call, member)
      return setupAnswer(call)
    },
  }),
  'legacy:apiTeamInvite': danger({
    title: 'Mail somebody how to sign in',
    may: 'owner',
    takes: [person('person')],
    run: mailHowToSignIn,
  }),
}
