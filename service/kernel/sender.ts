import type { IncomingMessage } from 'node:http'
import { BlockList, isIP } from 'node:net'
import type { Sender } from './outer-call'

/**
 * Who sent a request. Behind a proxy everybody would seem to come from it, so there the address counts that it names;
 * what anybody else writes into that header doesn't. `proxies` are addresses or ranges with commas between them.
 */
export function senderReader(proxies: string) {
  const trusted = new BlockList()
  for (const proxy of proxies.split(/[\s,]+/).filter(Boolean)) {
    const [address = '', bits] = proxy.split('/')
    if (!isIP(address)) throw new Error(`VKX_PROXIES holds “${proxy}”, which is no address.`)
    if (bits) trusted.addSubnet(address, Number(bits), familyOf(address))
    else trusted.addAddress(address, familyOf(address))
  }
  const isProxy = (ip: string) => isIP(ip) > 0 && trusted.check(ip, familyOf(ip))

  return ({ socket, headers }: IncomingMessage): Sender => {
    // Each proxy adds whom it heard from, so the last one that isn't a proxy itself is the sender.
    const forwarded = String(headers['x-forwarded-for'] ?? '')
      .split(/[\s,]+/)
      .filter(Boolean)
    const way = [...forwarded, socket.remoteAddress ?? '']
    return {
      ip: networkOf(way.findLast(ip => !isProxy(ip)) ?? way[0] ?? ''),
      device: String(headers['user-agent'] ?? ''),
    }
  }
}

export type SenderOf = ReturnType<typeof senderReader>

/** Whoever has one IPv6 address has all that begin with the same half: to be counted, they are one. */
const networkOf = (ip: string) =>
  isIP(ip) === 6 && !ip.startsWith('::') ? (ip.split('::')[0] as string).split(':').slice(0, 4).join(':') : ip

const familyOf = (ip: string) => (isIP(ip) === 6 ? 'ipv6' : 'ipv4')
