/*
 * Answers questions about using Chat itself, and about who can read its messages. Both skills give
 * prepared sentences and ask no service for data; the first picks its hints by topic, the second
 * picks its wording by who is asked about and whether chat messages are meant at all.
 */
import { CHATS } from '../../../model/chat/rights'
import { oneOf, skill, somebody, someForm } from '../../kernel/skill'

/** What people look for in Chat, with the words that they use for it. */
const TOPICS = {
  quiet: {
    words: ['mute', 'quiet', 'silent', 'notify', 'bell', 'sound', 'মিউট', 'শব্দ'],
    text: 'Press the name of the conversation at its top. Under “Notify me about”, “Nothing” mutes it.',
  },
  leaving: {
    words: [
      'leave a chat',
      'leave a group',
      'leave the group',
      'leave a channel',
      'get out of',
      'ber hobo',
      'বের হব',
    ],
    text: 'Press the name of the channel at its top: “Leave channel” stands at the end of its details.',
  },
  group: {
    words: ['group', 'groups', 'গ্রুপ'],
    text: 'Managers start one with the plus above the conversations: “New message” takes a few people, “New channel” a whole team. Whoever leads nobody writes to one person at a time.',
  },
  file: {
    words: ['picture', 'photo', 'file', 'attach', 'voice', 'video', 'chobi', 'ছবি', 'ফাইল', 'ভিডিও'],
    text: 'Press the plus beside the message box for a picture or another file, or the microphone for a voice message, and send it.',
  },
  message: {
    words: ['delete', 'edit', 'unsend', 'forward', 'pin', 'seen', 'মুছব', 'মুছতে', 'ডিলিট'],
    text: 'Open the menu of the message itself. There you edit, delete, forward or save it, and “Message info” of your own says who has seen it.',
  },
} as const

/**
 * The word lists of the topics are turned into the choices for the one value it takes, so a new
 * topic needs only an entry in that table. Each list is copied because the table is read-only.
 */
export const howChatWorks = skill({
  name: 'chat_how',
  title: 'Say how something is done in Chat',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: [
    'How do I mute a channel?',
    'How do I make a group in chat?',
    'How do I delete a message that I sent?',
    'How do I send a picture in chat?',
    'চ্যাটে ছবি পাঠাব কীভাবে?',
    'চ্যাটে গ্রুপ কীভাবে খুলব?',
    'মেসেজ কীভাবে মুছব?',
  ],
  takes: {
    topic: oneOf(
      'what they want to do',
      Object.fromEntries(Object.entries(TOPICS).map(([topic, { words }]) => [topic, [...words]])),
    ),
  },
  run: async (work, { topic }) => {
    // A known topic becomes a list of one, so both cases are printed alike; without a topic all
    // the hints are given.
    const told = topic ? [TOPICS[topic as keyof typeof TOPICS]] : Object.values(TOPICS)
    return { text: [`In ${work.link('Chat', 'chat')}:`, ...told.map(({ text }) => `- ${text}`)].join('\n') }
  },
})

/** What is true of them is no promise for papers, leave or pay. */
const MESSAGES = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:messages?|msgs?|chats?|texts?|inbox|dms?|conversations?|mess?ages?|mesej|meseg)(?:er|gulo|gula)?|(?:মেসেজ|ম্যাসেজ|মেসেজগুলো|চ্যাট|বার্তা|ইনবক্স)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * It speaks for chat messages alone, which is why it takes the thing asked about as a value of its
 * own, apart from the person.
 */
export const whoReadsMessages = skill({
  name: 'chat_private',
  title: 'Say who can read your messages',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: [
    'Who can read my messages?',
    'Can {who} read my messages?',
    'Are my messages private?',
    'আমার মেসেজ কে কে পড়তে পারে?',
    '{who} কি আমার মেসেজ পড়তে পারে?',
  ],
  takes: {
    who: somebody('whether they can; without it, who can'),
    what: someForm('what of theirs it is, where that is chat messages: "messages"', MESSAGES),
  },
  run: async ({ me }, { who, what }) => {
    // Comes before the person is looked at: “Can Tanvir read my leave papers?” names nobody's
    // messages, and must not be answered with what holds for Chat.
    if (!what)
      return {
        text: `I can tell you that only of chat messages. ${CHATS.personal} Who sees something else, ask a People admin.`,
      }
    // "my manager" may be read as whoever asks
    const isOther = who && who.id !== me.id
    // Somebody else is named in the answer; for the person asking, or for nobody, the general
    // sentence stands alone.
    return {
      text: isOther
        ? `${who.name} can read only what they wrote or got themselves. ${CHATS.personal}`
        : CHATS.personal,
    }
  },
})
