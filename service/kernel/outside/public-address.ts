import dns from 'node:dns'
import type { LookupFunction } from 'node:net'
import ipaddr from 'ipaddr.js'

/** Whether the open internet has it: a service that calls any other would reach its own machine and its neighbours. */
export const isPublicAddress = (address: string) =>
  ipaddr.isValid(address) && ipaddr.process(address).range() === 'unicast'

/** Finds where a name leads, for a connection that then goes to just these addresses. */
export const lookUpPublic: LookupFunction = (name, options, done) =>
  dns.lookup(name, { ...options, all: true }, (error, found) => {
    if (error) return done(error, '')
    const inside = found.find(({ address }) => !isPublicAddress(address))
    if (inside || !found[0]) return done(new InsideAddress(), '')
    if (options.all) done(null, found)
    else done(null, found[0].address, found[0].family)
  })

export class InsideAddress extends Error {}
