import type { IncomingMessage } from 'node:http'
import { BlockList, isIPv6 } from 'node:net'
import type { Sender } from './outer-call'

/**
 * Who sent a request. Behind a proxy of our own everybody would seem to come from it, so there the address counts
 * that it names; what a stranger writes into that header doesn't.
 */
export function senderOf({ socket, headers }: IncomingMessage): Sender {
  const peer = socket.remoteAddress ?? ''
  const forwarded = String(headers['x-forwarded-for'] ?? '').split(',')
  return {
    ip: (isOurs(peer) && forwarded.at(-1)?.trim()) || peer,
    device: String(headers['user-agent'] ?? ''),
  }
}

const isOurs = (ip: string) => OURS.check(ip, isIPv6(ip) ? 'ipv6' : 'ipv4')

const OURS = new BlockList()
OURS.addAddress('::1', 'ipv6')
OURS.addSubnet('fc00::', 7, 'ipv6')
OURS.addSubnet('127.0.0.0', 8)
OURS.addSubnet('10.0.0.0', 8)
OURS.addSubnet('172.16.0.0', 12)
OURS.addSubnet('192.168.0.0', 16)
