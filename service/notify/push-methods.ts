/*
 * Declares the remote methods by which devices sign up for push messages, test them, confirm their
 * arrival and answer by a button. Arguments are checked by the schemas here before the work goes
 * to the device, self-test, receipt and button code. Registering and testing tie a device to the
 * caller's session, while `push.ack` and `push.act` are outer methods that get a key as an
 * argument.
 */
import { z } from 'zod'
import type { NotifyMethods } from '../../model/notify/methods'
import { as, id } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { change, type MethodsOf, outer, read } from '../kernel/method'
import { refuseStranger } from '../kernel/refusal'
import { pressButton } from './buttons'
import { devicesOf, forgetDevice, registerDevice } from './devices'
import { sendersOf } from './outbox'
import { acknowledge } from './receipts'
import { reportTest, tryDevices } from './self-test'

/**
 * Names without the `push.` prefix map to `never` and so drop out of the type.
 */
type PushMethods = {
  [Name in keyof NotifyMethods as Name extends `push.${string}` ? Name : never]: NotifyMethods[Name]
}

const short = z.string().trim().max(80)
const key = z.string().min(1).max(200)
/**
 * Phones are known by a token, browsers by an https endpoint and two keys; `platform` tells which
 * of the two shapes applies.
 */
const REGISTRATION = z.union([
  z.object({
    platform: z.enum(['android', 'ios']),
    token: z.string().min(1).max(4096),
    app: short,
    rich: z.literal(true),
  }),
  z.object({
    platform: z.literal('web'),
    endpoint: z.url({ protocol: /^https$/ }).max(2000),
    keys: z.object({ p256dh: key, auth: key }),
    actions: z.boolean(),
    app: short,
  }),
])

export const pushMethods: MethodsOf<PushMethods> = {
  'push.register': change({
    title: 'Get notifications on this device',
    may: 'guest',
    takes: [as('device', REGISTRATION)],
    run(call, device) {
      registerDevice(call, sessionOf(call), device)
      return { ok: true }
    },
  }),
  'push.unregister': change({
    title: 'Stop notifications on a device',
    may: 'guest',
    takes: [as('device', z.string().min(1).max(4096))],
    // The search covers only the caller's own devices, so a token of somebody else's, or an
    // unknown one, changes nothing and raises no error.
    run(call, token) {
      const device = devicesOf(call, call.me.id).find(device => device.token === token)
      if (device) forgetDevice(call, device.id)
    },
  }),
  'push.webKey': read({
    title: 'Prepare a browser for notifications',
    may: 'guest',
    takes: [],
    // The key is empty when no module offers a sender for browsers.
    run: call => ({ key: sendersOf(call).browsers?.key ?? '' }),
  }),
  'push.selftest': change({
    title: 'Send a test to all devices',
    may: 'guest',
    takes: [as('asking', z.object({ mine: z.string().max(4096) }))],
    prepare: tryDevices,
    // `call.prepared` holds what `tryDevices` found, so the sending is over before anything is
    // written. A device counts as the asking one by its session or by its token.
    run: (call, { mine }) =>
      reportTest(call, call.prepared, ({ id, token }) => id === sessionOf(call) || token === mine),
  }),
  'push.ack': outer({
    title: 'Tell that a message arrived',
    takes: [as('key', z.string().regex(/^[0-9a-f]{64}$/))],
    run: acknowledge,
  }),
  'push.act': outer({
    title: 'Press a button of a notification',
    takes: [id('key'), as('button', z.enum(['approve', 'done']))],
    run: pressButton,
  }),
}

const sessionOf = ({ caller }: ReadCall) => (caller.way === 'member' ? caller.session : refuseStranger())
