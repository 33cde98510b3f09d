/*
 * Gathers how a person was hired from their last offer and the contracts sent to them, giving
 * undefined when neither exists. Several contracts merge into one entry with joined names and one
 * status.
 */
import { joinNames } from '../../model/names'
import { Documents } from '../documents'
import type { ReadCall } from '../kernel/call'
import type { Hire } from '../kernel/module'
import { lastOfferTo } from './applications/offer'
import { areContractsAccepted, contractsSentTo } from './contracts/joiner-contracts'

/** How somebody came into the company through Hiring; nothing for whoever was invited by hand. */
export function hireOf(call: ReadCall, personId: string): Hire | undefined {
  const application = lastOfferTo(call, personId)
  const contracts = contractsSentTo(call, personId)
  if (!application && !contracts.length) return undefined
  // Only the first contract can supply the signed file; the others count toward name and status.
  const [main] = contracts
  const signed = main?.accepted?.document && call.records(Documents).get(main.accepted.document)
  // One contract past 'sent' makes the whole set 'viewed' until areContractsAccepted holds.
  const isRead = contracts.some(({ state }) => state !== 'sent')
  return {
    ...(application && { page: `/apply/${application.uid}` }),
    ...(signed && { signedFile: signed.file }),
    ...(contracts.length > 0 && {
      contract: {
        name: joinNames(contracts.map(({ name }) => name)),
        status: areContractsAccepted(call, personId) ? 'accepted' : isRead ? 'viewed' : 'sent',
      },
    }),
  }
}
