/*
 * Registers chat with the kernel: its methods, the kinds of records it stores, its jobs,
 * notifications, sample data and skills. It also says what chat does when something happens
 * elsewhere, such as a person leaving or a department ending. The handlers under "on" unpack the
 * event and hand its parts to the functions that do the work.
 */
import { CHATS } from '../../model/chat/rights'
import { addDays, dayBegins } from '../../model/dates'
import type { Module } from '../kernel/module'
import { keepHistory, leaveAll } from './conversations/change-channels'
import { Channels, Memberships } from './conversations/channel-records'
import { keepAllManaged } from './conversations/keep-managed'
import { forgetAdded } from './messages/forget-added'
import { Activities, ChatSettings, Messages, SavedMessages } from './messages/message-records'
import { correctWords, noteForAll, noteShown, tellUnread } from './messages/tell-concerned'
import { methods } from './methods'
import { sampleChat } from './sample'
import { aboutMessage } from './skills/about-message'
import { catchUp } from './skills/catch-up'
import { findSkills } from './skills/find-messages'
import { howChatWorks, whoReadsMessages } from './skills/how-chat-works'
import { mentions } from './skills/mentions-skill'
import { writingSkills } from './skills/writing-skills'

/**
 * The catchUp key below concerns private channels and their keepers. It is not the imported
 * catchUp skill, which stands in the list of skills.
 */
export const chat: Module = {
  name: 'chat',
  methods,
  kinds: [Channels, Memberships, Messages, Activities, SavedMessages, ChatSettings],
  jobs: [noteForAll, tellUnread, correctWords],
  notifies: {
    chat: {
      'chat.message': { label: 'Somebody writes to you, mentions you or answers you', may: CHATS },
      'chat.keeper': { label: 'A private channel is yours to look after', may: CHATS },
    },
  },
  catchUp: { 'chat.keepers': keepAllManaged },
  sample: [sampleChat],
  skills: [catchUp, mentions, ...findSkills, aboutMessage, howChatWorks, whoReadsMessages, ...writingSkills],
  // Counts what the caller wrote. The upper end is the beginning of the day after the last one, so
  // the last day counts in full: a year to 31 December runs up to the beginning of 1 January.
  year: (call, { from, to }) => ({
    you: {
      messages: call.records(Messages).count({
        ...{ author: call.me.id, at: { from: dayBegins(from), to: dayBegins(addDays(to, 1)) } },
      }),
    },
  }),
  on: {
    'push.delivered': noteShown,
    'person.forgetting': (call, { person, called }) => forgetAdded(call, person, called),
    'person.left': (call, { person }) => leaveAll(call, person),
    'department.ending': (call, { department }) => keepHistory(call, department),
  },
}
