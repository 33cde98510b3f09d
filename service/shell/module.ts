import { sendMail } from '../kernel/mail'
import type { Module } from '../kernel/module'
import { OwnTimes, ownTimes } from '../kernel/own-times'
import { DataDownloads } from './company-data'
import { methods } from './methods'
import { sample } from './sample'
import { Starts } from './start'

export const shell: Module = {
  name: 'shell',
  methods,
  kinds: [Starts, OwnTimes, DataDownloads],
  jobs: [sendMail],
  boot: call => ({ me: ownTimes(call) }),
  sample,
}
