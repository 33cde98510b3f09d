/*
 * Declares to the kernel what the shell brings: its methods, the kinds of records it keeps, the
 * mail job, the questions that other cells may ask, and its share of the boot record.
 */
import { dayBegins } from '../../model/dates'
import { companyDetails, Details } from '../kernel/company-details'
import { sendMail } from '../kernel/mail'
import type { Module } from '../kernel/module'
import { OwnTimes, ownTimes } from '../kernel/own-times'
import { joinLinks } from './auth'
import { DataDownloads } from './company-data'
import { memberships } from './memberships'
import { methods } from './methods'
import { sample } from './sample'
import { entry } from './sign-in'
import { signOuts } from './sign-out-others'
import { firstCompany } from './sign-up-mode'
import { Starts } from './start'

export const shell: Module = {
  name: 'shell',
  methods,
  kinds: [Starts, OwnTimes, DataDownloads],
  jobs: [sendMail],
  outline: {
    of: [Details, Starts],
    read(call) {
      const { name, state, since, foundedAt, size, heard } = companyDetails(call)
      // Where no exact moment of founding is recorded, the beginning of the `since` day stands in
      // for it.
      const created = foundedAt ?? dayBegins(since)
      // One person who finished the first steps is enough; without any such record it is false.
      const activated = call
        .records(Starts)
        .find()
        .some(({ finished }) => finished)
      return { name, state, created, size, heard, activated }
    },
  },
  cellQuestions: [memberships, entry, joinLinks, signOuts, firstCompany],
  boot: call => ({ me: ownTimes(call) }),
  sample,
}
