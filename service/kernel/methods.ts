import { z } from 'zod'
import type { KernelMethods } from '../../model/kernel/methods'
import { as, optional, text } from './arguments'
import type { ReadCall } from './call'
import { Details } from './company-details'
import { type MethodsOf, read } from './method'
import type { Module } from './module'

const methods: MethodsOf<Pick<KernelMethods, 'versions' | 'presence.get'>> = {
  versions: read({
    title: 'Ask what changed',
    may: 'guest',
    takes: [],
    run: call => call.company.areaVersions(),
  }),
  'presence.get': read({
    title: 'Show who else is here',
    may: 'guest',
    takes: [
      text('key', 200),
      optional(as('report', z.object({ typing: z.literal(true), leave: z.literal(true) }).partial())),
    ],
    run(call, key, report) {
      meetOthers(call, key, report?.leave ? 'left' : report?.typing ? 'typing' : 'here')
      return { people: [] }
    },
  }),
}

export const kernel: Module = { name: 'kernel', methods, kinds: [Details] }

/** The others on a record are known on the main thread, which completes the answer. An owner who only looks isn't there. */
function meetOthers(call: ReadCall, key: string, state: 'here' | 'typing' | 'left') {
  if (call.caller.way === 'member' && !call.caller.viewer)
    call.effects.presence = { key, person: { id: call.me.id, name: call.me.name }, state }
}
