/*
 * Ties each chat request to the right it needs, a title, the checks on its arguments and the
 * function that answers it. The checked values from takes reach run one by one after call, in the
 * order they are listed, so the order in takes has to match the parameters of the function behind
 * it. Two changes have a prepare step, whose result their run finds in call.prepared. Nearly all
 * of the work is done in the conversations and messages folders; what stands here are limits on
 * size and shape, and small wrappers where a function wants its arguments in another form.
 */
import { z } from 'zod'
import {
  CARD_TYPES,
  type ChatSendPayload,
  LONGEST_MESSAGE,
  MOST_CARDS,
  MOST_FILES,
  NOTIFY_LEVELS,
  REACTION_SET,
  type SearchFilters,
} from '../../model/chat/chat'
import type { ChatMethods } from '../../model/chat/methods'
import { CHATS } from '../../model/chat/rights'
import { openMeeting } from '../connectors'
import { as, DAY, flag, id, listOf, optional, orNull, person, text } from '../kernel/arguments'
import { type ReceivedFile, receiveFile } from '../kernel/files/receive-file'
import { keepUpload } from '../kernel/files/sent-files'
import { change, type MethodsOf, read } from '../kernel/method'
import {
  archiveChannel,
  changeMembers,
  createChannel,
  joinChannel,
  leaveChannel,
  setPreferences,
  updateChannel,
} from './conversations/change-channels'
import { needConversation } from './conversations/conversations'
import { openDirect } from './conversations/open-direct'
import { archivedChannels, chatPeople, chatStart } from './conversations/seen-channels'
import { activityOf, hasUnseen, markSeen, markThreadSeen } from './messages/activity'
import { seenCards, shareable } from './messages/cards'
import { deleteMessage, editMessage, pinMessage, react, saveMessage } from './messages/change-message'
import { decideSharedLeave } from './messages/leave-cards'
import {
  messagePage,
  messageReceipts,
  pinnedMessages,
  savedMessages,
  searchMessages,
  thread,
} from './messages/read-messages'
import { markUnread, noteDelivered, readUpTo, tellTyping } from './messages/reading'
import { checkMayWrite, postMessage, sendMessage, sendToEach } from './messages/send-message'
import { showReceipts, showsReceipts } from './messages/settings'

/**
 * Message numbers begin at 1, so zero is refused: a stored parent of 0 means that a message is in
 * no thread. The upper end is the largest whole number that JavaScript holds exactly, and it must
 * stay allowed, because the sample data sends just that number to chat.read to say "everything so
 * far".
 */
const NO = z.number().int().min(1).max(Number.MAX_SAFE_INTEGER)
const message = as('message', NO)
const channel = id('channel')
const on = flag('on')
/**
 * Takes the name, so that one rule serves both the mentions of an edited message and the people
 * added to a channel.
 */
const people = (name: string) => listOf(person(name), 500)
/**
 * At least one character, so an empty id fails here and is not looked up.
 */
const SHORT = z.string().min(1).max(80)
/**
 * Has no limit of its own. Each use adds one: MOST_CARDS when a message is sent, 50 when cards are
 * looked up.
 */
const CARDS = z.array(z.object({ type: z.enum(CARD_TYPES), id: SHORT }))
/**
 * Both numbers of a pair in dims begin at 1, so a ratio made of them does not divide by zero.
 */
const SIDE = z.number().int().min(1).max(100_000)

/**
 * Stands apart from the 500 of other lists of people: chat.send.each writes to each person named,
 * where the others name people for one message or channel.
 */
const MOST_AT_ONCE = 50
/**
 * From 6 to 60 letters, digits, underscores or hyphens. The ids that the sample data makes, such
 * as "sample-1" with its 8 characters, have to fit this too.
 */
const CLIENT_ID = z.string().regex(/^[\w-]{6,60}$/)

/**
 * The body may be empty as far as this check goes, so a message that brings just files or cards
 * gets past it. quoteId and parentId must be there, with null for none, while to and vexo may be
 * left out. The satisfies clause has the compiler hold the schema against ChatSendPayload, so a
 * change of one that no longer fits the other fails to build. The spread groups put several fields
 * on a line and change nothing else.
 */
const SEND = z.object({
  ...{
    channelId: z.string().max(80),
    body: z.string().max(LONGEST_MESSAGE),
    clientId: CLIENT_ID,
  },
  files: z.array(SHORT).max(MOST_FILES),
  secs: z.record(SHORT, z.number().int().min(0).max(86_400)),
  dims: z.record(SHORT, z.tuple([SIDE, SIDE])),
  cards: CARDS.max(MOST_CARDS),
  mentions: z.array(SHORT).max(100),
  ...{ quoteId: NO.nullable(), parentId: NO.nullable(), alsoChannel: z.boolean() },
  ...{ to: SHORT.optional(), vexo: z.boolean().optional() },
}) satisfies z.ZodType<ChatSendPayload>

/**
 * Here after may be 0 although messages begin at 1: "after 0" takes in the very first message.
 * With before and around, the number is that of a real message, so they begin at 1.
 */
const WHERE = z.object({
  ...{ before: NO.optional(), after: z.number().int().min(0).optional(), around: NO.optional() },
  limit: z.number().int().min(1).max(50).optional(),
})
/**
 * The cast sets the type by hand where SEND has it compared. A filter added to SearchFilters
 * therefore needs its line here as well: z.object drops keys that it does not name, and the search
 * would run without it.
 */
const FILTERS = z.object({
  limit: z.number().int().min(1).max(100).optional(),
  ...{ channelId: SHORT.optional(), authorId: SHORT.optional(), before: NO.optional() },
  ...{ from: DAY.optional(), to: DAY.optional() },
}) as z.ZodType<SearchFilters>

/**
 * The keys are also what the chat skills and the sample data call by name, such as chat.thread and
 * chat.boot, so renaming one means changing them too.
 */
export const methods: MethodsOf<ChatMethods> = {
  'chat.boot': read({
    may: CHATS,
    title: 'Open chat',
    takes: [],
    run: chatStart,
  }),
  'chat.people': read({
    may: CHATS,
    title: 'See whom one can write to',
    takes: [],
    run: chatPeople,
  }),
  'chat.messages': read({
    may: CHATS,
    title: 'Read a conversation',
    takes: [channel, as('place', WHERE)],
    run: messagePage,
  }),
  'chat.thread': read({
    may: CHATS,
    title: 'Read a thread',
    takes: [message, optional(as('place', z.object({ before: NO })))],
    run: thread,
    // Reading a thread also marks what it had to tell the reader as seen. The wrapper hands on the
    // number of the message alone and leaves out the optional place, which matters to the page
    // that is read and not to the mark.
    mark: (call, root) => markThreadSeen(call, root),
    mustMark: hasUnseen,
    markMayFail: true,
  }),
  'chat.pins': read({
    may: CHATS,
    title: 'See what is pinned',
    takes: [channel],
    run: pinnedMessages,
  }),
  'chat.saved': read({
    may: CHATS,
    title: 'See saved messages',
    takes: [],
    run: savedMessages,
  }),
  'chat.search': read({
    may: CHATS,
    title: 'Find messages',
    takes: [text('text', 200), as('filters', FILTERS)],
    run: searchMessages,
  }),
  'chat.receipts': read({
    may: CHATS,
    title: 'See who read a message',
    takes: [message],
    run: messageReceipts,
  }),
  'chat.cards': read({
    may: CHATS,
    title: 'See shared records',
    takes: [as('cards', CARDS.max(50))],
    run: seenCards,
  }),
  'chat.share.find': read({
    may: CHATS,
    title: 'Find something to share',
    takes: [text('text', 200)],
    run: shareable,
  }),
  'chat.card.decide': change({
    may: { ...CHATS, area: 'time' },
    title: 'Approve or decline shared leave',
    takes: [
      id('leave'),
      as('choice', z.enum(['approve', 'reject'])),
      text('reason', 300),
      as('seen', z.number().int()),
    ],
    run: decideSharedLeave,
  }),

  'chat.send': change({
    may: CHATS,
    title: 'Send a message',
    takes: [as('message', SEND)],
    run: sendMessage,
  }),
  'chat.send.each': change({
    may: CHATS,
    title: 'Send several people a message',
    takes: [
      listOf(person('people'), MOST_AT_ONCE),
      text('text', LONGEST_MESSAGE),
      as('message id', CLIENT_ID),
    ],
    run: sendToEach,
  }),
  'chat.upload': change({
    may: CHATS,
    title: 'Send a file in chat',
    takes: [as('content', z.string()), text('name', 300), text('type', 200)],
    // Gets the arguments as one array, unlike run, which gets them spread out. The order of the
    // three names follows takes: content, name, type.
    prepare(call, [b64, name, mime]): Promise<ReceivedFile> {
      return receiveFile(call, { b64, name, mime })
    },
    // Works from the received file alone; the content, name and type that were sent are not needed
    // a second time.
    run: call => keepUpload(call, call.prepared),
  }),
  'chat.edit': change({
    may: CHATS,
    title: 'Change a message',
    takes: [message, text('text', LONGEST_MESSAGE), people('mentions')],
    run: editMessage,
  }),
  'chat.delete': change({
    may: CHATS,
    title: 'Delete a message',
    takes: [message],
    run: deleteMessage,
  }),
  'chat.react': change({
    may: CHATS,
    title: 'React to a message',
    takes: [message, as('emoji', z.enum(REACTION_SET)), on],
    run: react,
  }),
  'chat.pin': change({
    may: CHATS,
    title: 'Pin a message',
    takes: [message, on],
    run: pinMessage,
  }),
  'chat.save': change({
    may: CHATS,
    title: 'Save a message for later',
    takes: [message, on],
    run: saveMessage,
  }),
  'chat.call': change({
    may: CHATS,
    title: 'Start a call',
    takes: [
      channel,
      as(
        'link',
        z
          .string()
          .trim()
          .max(500)
          .regex(
            /^(https:\/\/[^\s/]+\.[^\s]+)?$/i,
            'Paste the whole link of the meeting: it begins with https://.',
          ),
      ),
    ],
    // The right to write is checked before a meeting is opened, or somebody who may not write here
    // would leave an unused meeting behind. The pattern for the link also lets an empty one
    // through, and that is the case in which openMeeting is called; a link that was pasted is
    // taken as it is.
    async prepare(call, [id, link]) {
      checkMayWrite(call, needConversation(call, id))
      return link || (await openMeeting(call))
    },
    // Looks up the conversation and checks the right again, since opening a meeting takes time and
    // either may have changed meanwhile. The body comes from call.prepared and not from the link
    // argument, which is empty when the meeting was opened for the caller.
    run(call, id, _link) {
      const conversation = needConversation(call, id)
      checkMayWrite(call, conversation)
      postMessage(call, conversation, { kind: 'call', body: call.prepared })
    },
  }),

  'chat.read': change({
    may: CHATS,
    title: 'Mark a conversation as read',
    takes: [channel, as('message', NO)],
    run: readUpTo,
  }),
  'chat.unread': change({
    may: CHATS,
    title: 'Mark a conversation as unread',
    takes: [channel],
    run: markUnread,
  }),
  'chat.delivered': change({
    may: CHATS,
    title: 'Tell that messages arrived',
    takes: [as('marks', z.array(z.object({ c: SHORT, upTo: NO })).max(100))],
    // The person is taken from the call and not from the arguments, so the marks count for the
    // caller and nobody can report for somebody else.
    run: (call, marks) => noteDelivered(call, call.me.id, marks),
  }),
  'chat.typing': change({
    may: CHATS,
    title: 'Show that somebody is typing',
    takes: [channel, orNull(as('thread', NO))],
    run: tellTyping,
  }),

  'chat.activity': read({
    may: CHATS,
    title: 'See mentions and answers',
    takes: [as('question', z.object({ view: z.enum(['unread', 'all']) }))],
    // Unwraps the question, as activityOf takes the plain view.
    run: (call, { view }) => activityOf(call, view),
  }),
  'chat.activity.mark': change({
    may: CHATS,
    title: 'Mark mentions and answers as seen',
    takes: [listOf(id('items'), 500), as('change', z.object({ read: z.literal(true) }))],
    // The change can be nothing but { read: true }, so it holds no choice and is dropped. Any
    // other value, read: false included, is refused before this runs.
    run: (call, ids, _change: { read: true }) => markSeen(call, ids),
  }),

  'chat.dm.open': change({
    may: CHATS,
    title: 'Write to somebody',
    takes: [listOf(person('people'), 50)],
    run: openDirect,
  }),
  'chat.channel.create': change({
    may: CHATS,
    title: 'Start a channel',
    takes: [
      as(
        'channel',
        z.object({
          ...{ name: z.string().max(60), about: z.string().max(250), private: z.boolean() },
          members: z.array(SHORT).max(500),
        }),
      ),
    ],
    run: createChannel,
  }),
  'chat.channel.update': change({
    may: CHATS,
    title: 'Change a channel',
    takes: [
      as(
        'change',
        z.object({
          ...{ id: SHORT, name: z.string().max(60).optional(), about: z.string().max(250).optional() },
          private: z.boolean().optional(),
        }),
      ) as never,
    ],
    run: updateChannel,
  }),
  'chat.channel.prefs': change({
    may: CHATS,
    title: 'Choose what a conversation tells',
    takes: [
      channel,
      as(
        'choice',
        z.object({ notify: z.enum(NOTIFY_LEVELS).optional(), starred: z.boolean().optional() }),
      ) as never,
    ],
    run: setPreferences,
  }),
  'chat.channel.members': change({
    may: CHATS,
    title: 'Add people to a channel or take them out',
    takes: [channel, people('add'), listOf(id('remove'), 500)],
    run: changeMembers,
  }),
  'chat.channel.join': change({
    may: CHATS,
    title: 'Join a channel',
    takes: [channel],
    run: joinChannel,
  }),
  'chat.channel.leave': change({
    may: CHATS,
    title: 'Leave a channel',
    takes: [channel],
    run: leaveChannel,
  }),
  'chat.channel.archive': change({
    may: CHATS,
    title: 'Archive a channel or bring it back',
    takes: [channel, on],
    run: archiveChannel,
  }),
  'chat.archived': read({
    may: CHATS,
    title: 'See archived channels',
    takes: [],
    run: archivedChannels,
  }),

  'chat.settings': read({
    may: CHATS,
    title: 'See chat settings',
    takes: [],
    // Answers for the caller alone: there is no argument that could name another person.
    run: call => ({ receipts: showsReceipts(call, call.me.id) }),
  }),
  'chat.settings.save': change({
    may: CHATS,
    title: 'Change chat settings',
    takes: [as('settings', z.object({ receipts: z.boolean() }))],
    // The object leaves room for further settings in the request, while showReceipts takes the
    // bare boolean.
    run: (call, { receipts }) => showReceipts(call, receipts),
  }),
}
