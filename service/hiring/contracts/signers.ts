/*
 * Works out who signs a contract, from the signatories that letters use as well.
 */
import { type ContractSigner, MOST_SIGNERS } from '../../../model/hiring/contracts'
import type { ReadCall } from '../../kernel/call'
import { signatories } from '../../letters'
import type { ContractText } from './contracts'

export const contractSigners = (call: ReadCall): (ContractSigner & { defaultFor: string[] })[] =>
  signatories(call).map(({ id, name, title = '', image = '', defaultFor }) => ({
    ...{ id, name, title, image, hasImage: Boolean(image), defaultFor },
  }))

/** Who signs a contract: those who were chosen, else whoever signs letters of appointment. */
export function signersOf(call: ReadCall, { signers }: Pick<ContractText, 'signers'>): ContractSigner[] {
  const all = contractSigners(call)
  // Chosen ids keep their order, and those that are no signatory any more drop out. An empty list
  // stays empty; only a missing one falls back to the signer for appointments, or else the first
  // signatory.
  const chosen = signers
    ? signers.flatMap(id => all.find(one => one.id === id) ?? [])
    : [all.find(({ defaultFor }) => defaultFor.includes('appointment')) ?? all[0]].flatMap(one => one ?? [])
  return chosen.slice(0, MOST_SIGNERS).map(({ defaultFor: _, ...signer }) => signer)
}
