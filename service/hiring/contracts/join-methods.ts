/*
 * Lets somebody who is joining by link read their contracts and accept them. The person comes from
 * the call through joinerOf, and the handlers leave the key argument unused. Reading hands out a
 * hash for each document, and accepting needs those hashes back, so a read has to come first.
 * Accepting covers all open documents at once and then sends the joining details.
 */
import { z } from 'zod'
import type { JoinContractMethods } from '../../../model/hiring/join-document'
import { as, flag, text } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { change, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { joinerOf, sendDetails } from '../../people'
import { acceptContracts, joinerContracts, markContractsRead } from './joiner-contracts'

const mayJoin = { link: 'join' } as const
const key = text('key', 100)

export const joinContractMethods: MethodsOf<JoinContractMethods> = {
  'join.contract': read({
    title: 'Read the contract to accept',
    may: mayJoin,
    takes: [key],
    run: (call, _key) => joinerContracts(call, joinerOf(call).id),
    mark: (call, _key) => markContractsRead(call, joinerOf(call).id),
    markMayFail: true,
  }),
  'join.accept': change({
    title: 'Accept the contract and send the joining details',
    may: mayJoin,
    takes: [key, as('documents', z.record(z.string().max(80), z.string().max(100))), flag('agreed')],
    run: (call, _key, hashes, agreed) => acceptAndSend(call, hashes, agreed),
  }),
}

/** Accepting is their signature, and sends what they told of themselves with it. */
function acceptAndSend(call: ChangeCall, hashes: Record<string, string>, agreed: boolean) {
  const joiner = joinerOf(call)
  if (!agreed) refuse('Tick that you accept it first.')
  const documents = joinerContracts(call, joiner.id)
  const [first] = documents
  // With no documents acceptContracts would loop over nothing and pass, and the details would
  // still be sent.
  if (!first) return refuse('There is no contract for you to sign here.')
  const { ip = '', device = '' } = (call.caller.way === 'link' && call.caller.from) || {}
  // Stands before sendDetails because it refuses a stale or incomplete paper, and then no details
  // go out.
  acceptContracts(call, joiner.id, hashes, { ip, device })
  sendDetails(
    call,
    joiner,
    `${first.person.legalName} · accepted ${documents.map(({ name }) => name).join(', ')}`,
  )
}
