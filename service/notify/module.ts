/*
 * Ties the parts of notifications together for the kernel: methods, kinds of records, jobs,
 * senders and the events it listens to. The handlers clean up after sessions and people, by way of
 * functions that also serve elsewhere in the module or start its jobs.
 */
import type { Module } from '../kernel/module'
import { deviceOutline } from './device-outline'
import { Devices, devicesOf, forgetDevice } from './devices'
import { MailTallies, mailHeld } from './mail-notice'
import { methods } from './methods'
import { eraseNoticesAbout, forgetName, Notifications, renameInTold, takeBackTold } from './notifications'
import { heldNotice } from './notify'
import { Outbox } from './outbox'
import { deliverPush, Lines, serveDevice, serveLater } from './send-push'
import { browserSender } from './senders/browsers'
import { phoneSender } from './senders/phones'
import { Settings } from './settings'
import { skills } from './skills'
import { Watches } from './watching'

export const notify: Module = {
  name: 'notify',
  methods,
  skills,
  outline: { of: [Devices, Outbox, Lines], read: call => ({ devices: deviceOutline(call) }) },
  push: call => ({ phones: phoneSender(call.office.settings), browsers: browserSender(call) }),
  kinds: [Notifications, Settings, Watches, MailTallies, Devices, Outbox, Lines],
  jobs: [heldNotice, mailHeld, deliverPush, serveDevice, serveLater, takeBackTold, renameInTold],
  on: {
    'session.ended': (call, { session }) => forgetDevice(call, session),
    'person.left'(call, { person }) {
      // Somebody who left loses their devices, but what was told of them stays until
      // `person.erased` or `person.forgetting`. forgetDevice gets a device's id here and a session
      // above, so one id has to fit both.
      for (const device of devicesOf(call, person)) forgetDevice(call, device.id)
    },
    'person.erased': (call, { person }) => eraseNoticesAbout(call, person),
    'person.forgetting': (call, { person, called }) => forgetName(call, person, called),
  },
}
