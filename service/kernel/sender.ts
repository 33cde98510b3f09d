import type { IncomingMessage } from 'node:http'
import { BlockList, isIPv6 } from 'node:net'
import type { Sender } from './outer-call'

/**
 * Who sent a request. Behind a proxy everybody would seem to come from it, so there the address counts that it names;
 * what anybody else writes into that header doesn't. `proxies` are addresses or ranges with commas between them.
 */
export function senderReader(proxies: string) {
  const trusted = new BlockList()
  for (const proxy of proxies.split(',').map(text => text.trim())) {
    const [address = '', bits] = proxy.split('/')
    if (!address) continue
    if (bits) trusted.addSubnet(address, Number(bits), familyOf(address))
    else trusted.addAddress(address, familyOf(address))
  }
  return ({ socket, headers }: IncomingMessage): Sender => {
    const peer = socket.remoteAddress ?? ''
    const forwarded = String(headers['x-forwarded-for'] ?? '').split(',')
    return {
      ip: networkOf((trusted.check(peer, familyOf(peer)) && forwarded.at(-1)?.trim()) || peer),
      device: String(headers['user-agent'] ?? ''),
    }
  }
}

/** Whoever has one IPv6 address has all that begin with the same half: to be counted, they are one. */
const networkOf = (ip: string) =>
  isIPv6(ip) && !ip.startsWith('::') ? (ip.split('::')[0] as string).split(':').slice(0, 4).join(':') : ip

const familyOf = (ip: string) => (isIPv6(ip) ? 'ipv6' : 'ipv4')
