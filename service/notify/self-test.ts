/*
 * Sends a test message to the caller's devices and reports the outcome for each. It works in two
 * halves: `tryDevices` does the slow sending with a call that only reads, then `reportTest` writes
 * the results to the device records and builds the answer. The test goes straight to the sender,
 * past the outbox and the quiet settings.
 */
import type { SelfTestReport } from '../../model/notify/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import type { PushMessage, PushResult } from '../kernel/push-sender'
import { refuse } from '../kernel/refusal'
import type { Rec } from '../kernel/store/kind'
import { type Device, Devices, devicesOf } from './devices'
import { describeDevice } from './devices-by-person'
import { noteResult, noteUnreached, senderFor, sendersOf } from './outbox'
import { pagePath } from './page-path'
import { settingsOf } from './settings'

/** Sends a test to every device of the caller, also while they are quiet, and hears what became of each. */
export async function tryDevices(call: ReadCall) {
  const { office, company, me, now } = call
  // The limit is counted per company and person: ten tests within ten minutes.
  if (!office.accounts.allows(`push tests ${company.number} ${me.id}`, MOST_TESTS, { minutes: 10 }, now))
    refuse('You have sent many tests. Wait a few minutes before the next one.', 'wait')
  // All devices are tried at once, so a slow one doesn't delay the sending to the others. A
  // rejected send becomes a result in `tryDevice`, so it doesn't spoil the whole `Promise.all`.
  const tried = devicesOf(call, call.me.id).map(
    async device => [device, await tryDevice(call, device)] as const,
  )
  return Promise.all(tried)
}

const MOST_TESTS = 10

export function reportTest(
  call: ChangeCall,
  tried: Awaited<ReturnType<typeof tryDevices>>,
  isAsking: (device: Rec<Device>) => boolean,
): SelfTestReport {
  const { phones, browsers } = sendersOf(call)
  const { off, until } = settingsOf(call, call.me.id).quiet
  // Must come before the report is built: `okAt` is read back from the records and would otherwise
  // show the time before this test. Where the record is gone by then, the value read before
  // sending stands in.
  for (const [{ id }, result] of tried) noteResult(call, id, result)
  return {
    server: { phones: Boolean(phones), browsers: Boolean(browsers) },
    quiet: { off, until },
    devices: tried.map(([device, result]) => ({
      ...describeDevice(device),
      current: isAsking(device),
      okAt: call.records(Devices).get(device.id)?.okAt ?? device.okAt,
      result: {
        ok: result.ok,
        why: result.ok ? '' : result.why,
        fix: result.ok ? '' : result.fix,
        forgotten: !result.ok && Boolean(result.gone),
      },
    })),
  }
}

async function tryDevice(call: ReadCall, { registration }: Device): Promise<PushResult> {
  const sender = senderFor(call, registration)
  if (!sender) return NO_SENDER
  const test: PushMessage = {
    title: 'VexoKX',
    body: 'This is your test. Notifications reach this device.',
    channel: 'messages',
    sound: true,
    ts: call.now.getTime(),
    link: pagePath(call, 'notify.prefs'),
  }
  // An error is logged and turned into an ordinary failure, so the person gets an answer instead
  // of a failed call.
  return sender.send(registration, test).catch(error => {
    noteUnreached(error)
    return NOT_SENT
  })
}

/**
 * Without `gone`, neither this nor `NOT_SENT` makes `noteResult` forget the device; both count as
 * one more failure in a row.
 */
const NO_SENDER: PushResult = {
  ok: false,
  code: 'no-sender',
  why: "Nothing was sent: VexoKX's server can't reach this kind of device yet.",
  fix: 'Nothing to change on your device.',
}
const NOT_SENT: PushResult = {
  ok: false,
  code: 'not-sent',
  why: "The message couldn't be sent just now.",
  fix: 'Try again in a few minutes.',
}
