/*
 * Registers notices with the kernel as one Module object and holds no state of its own. Calls come
 * in through the methods and skills, later work runs as jobs, and events from people, departments
 * and signing are handed to the function that deals with them. Those handlers pass on just the
 * fields they need, so most of the rules sit behind the functions imported here.
 */
import type { Module } from '../kernel/module'
import { NOTICE_LINK } from './ask-to-sign'
import { moveAudiences } from './audience'
import { noteDaysOff } from './day-off'
import {
  deliverLater,
  deliverToNewcomer,
  remindLater,
  remindOnDay,
  startLater,
  welcome,
  welcomeMoved,
} from './go-live'
import { methods } from './methods'
import { Notices, Recipients } from './notice-records'
import { forgetReader, noteSigning, noticeTasks, ownNotices } from './reading'
import { sampleNotices } from './sample'
import { draftNotice, tellEverybody } from './skills/draft-notice'
import { postNotice } from './skills/post-notice'
import { readingSkills } from './skills/reading-skills'
import { stopAsking, waitingNotices } from './steer-notice'

export const notices: Module = {
  name: 'notices',
  methods,
  kinds: [Notices, Recipients],
  jobs: [startLater, deliverLater, deliverToNewcomer, remindOnDay, remindLater, stopAsking],
  catchUp: { 'notices.daysOff': noteDaysOff },
  waits: { 'notices.approval': waitingNotices },
  skills: [...readingSkills, draftNotice, tellEverybody, postNotice],
  tasks: noticeTasks,
  boot: call => ({ notices: ownNotices(call, 'home') }),
  // The badge is the length of the caller's open list, so whatever takes a notice off that list,
  // such as an acknowledgement, lowers the number too.
  badges: call => ({ notices: ownNotices(call, 'open').length }),
  sample: [sampleNotices],
  notifies: {
    team: {
      'notice.posted': { label: 'Somebody posts a notice for you' },
      'notice.dayOff': { label: 'A day off you were told of is called off', email: true },
    },
    security: { 'notice.urgent': { label: 'Somebody posts an urgent notice for you' } },
    due: { 'notice.due': { label: 'A notice still waits for you' } },
    review: {
      'notice.asked': { label: 'A notice waits for your approval', may: 'owner' },
      'notice.unsent': { label: 'A planned notice reached nobody', may: 'manager' },
    },
    decision: { 'notice.answered': { label: 'An owner answers a notice of yours', may: 'manager' } },
  },
  on: {
    'person.added': (call, { person }) => welcome(call, person),
    'person.joined': (call, { person }) => welcome(call, person),
    'person.returned': (call, { person }) => welcome(call, person),
    'people.placed': welcomeMoved,
    'person.forgetting': (call, { person, called }) => forgetReader(call, person, called),
    'department.merged': (call, { department, into }) => moveAudiences(call, department, into),
    'signing.ended': (call, { request, link, status }) => {
      // A signing may have no link, or one to something else. Without this check the end of such a
      // request would be noted as if it belonged to a notice. The request's id is passed as `id`,
      // which is how its recipient is found.
      if (link?.kind === NOTICE_LINK) noteSigning(call, { id: request, status })
    },
  },
}
