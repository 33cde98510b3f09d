import type { ChatSendPayload } from '../../../model/chat/chat'
import { onlyTopic } from '../../../model/chat/only-topic'
import type { Named } from '../../../model/chat/others-named'
import { asRequestInBangla } from '../../../model/chat/request-in-bangla'
import { saidAloud } from '../../../model/chat/said-aloud'
import { doubtfulDay, tidyMessage } from '../../../model/chat/tidy-message'
import {
  askedOfEach,
  asOneOfThem,
  asQuestion,
  besideReader,
  inSentences,
  toReader,
  toThem,
  withName,
  withOtherNamed,
} from '../../../model/chat/to-them'
import { isForAllTogether, toAllTogether, withOfYou } from '../../../model/chat/told-together'
import { withoutTelling } from '../../../model/chat/told-why'
import { youInBangla } from '../../../model/chat/you-in-bangla'
import { dayRangeText, MONTH_ABBR, shortDay } from '../../../model/dates'
import { givenName, joinNames } from '../../../model/names'
import type { Gender } from '../../../model/people/face'
import { timeText } from '../../../model/time/pattern-words'

import { lowerFirst, plural, upperFirst } from '../../../model/words'
import { DAYS_POINTED_AT, placeForThing, writtenSo } from '../../assistant'

import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import {
  act,
  dayAhead,
  MADE,
  needed,
  oneOf,
  type Proposal,
  skill,
  somebody,
  someDay,
  someForm,
  someName,
  someOthers,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { ANY_TIME_OF_DAY, stillAhead, timeOfDay, timeSaid } from '../../kernel/time-of-day'
import { worksAtHome } from '../../kernel/works-at-home'
import { leadsNamed, leadToMeet, meetingBooked, meetingCancelled } from '../../leads'
import { hasLeft } from '../../people'
import { conversationCalled, directWith } from './conversations'
import { HOW_LONG, howLong } from './how-long'
import { movedMeeting, WEEK_OR_MONTH } from './moved-meeting'
import { forWhat, whatToMeetFor, whereToMeet } from './what-to-meet-for'

/** Message boxes ask for both in these words. */
const improveMessage = skill({
  name: 'message_improve',
  title: 'Improve a message',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: ['Improve this message: {draft}', 'Correct the spelling of my message: {draft}'],
  hears(text) {
    const draft = /^Help me with this message for .+?\. My draft: "(.*)"\. Check anything/s.exec(text)?.[1]
    return draft === undefined ? undefined : { draft }
  },
  takes: {
    draft: needed(someText('the message as it is'), 'What does the message say so far?'),
    day: someText('which day is meant, where a weekday and its date differ'),
  },
  async run(work, { draft, day }) {
    const doubt = doubtfulDay(draft, work.today)
    if (doubt && !day) {
      const [weekday, ...date] = doubt.meant[0].split(' ')
      throw new Unclear('day', {
        question: `${date.join(' ')} is a ${weekday}. Which day do you mean?`,
        options: doubt.meant.map(label => ({ label })),
      })
    }
    return { text: tidyMessage(doubt && day ? draft.replace(doubt.said, day) : draft, await namesOf(work)) }
  },
})

const writeMessage = skill({
  name: 'message_write',
  title: 'Write a message',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: ['Write a message', 'Help me write a message'],
  hears: text =>
    /^I want to write a message in .+\. Ask me what it should say/s.test(text) ? {} : undefined,
  takes: { what: someText('what the message should say') },
  async run(work, { what }) {
    if (!what)
      throw new Unclear('what', { question: 'What should it say?', options: await likelyMessages(work) })
    return { text: tidyMessage(what, await namesOf(work)) }
  },
})

const spokenOf = someText('whom “she” or “he” in it may mean beside who gets it, divided by commas')

const tellSomebody = skill({
  name: 'message_send',
  title: 'Send somebody a message',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Tell {who} {what}',
    'Tell {who} that {what}',
    'Message {who}: {what}',
    'Message to {who}: {what}',
    'Text {who} {what}',
    'Ask {who}: {what}',
    'Write a message to {who} that {what}',
    'Let {who} know {what}',
    'Send {who} a message that {what}',
    'Send a message to {who}: {what}',
    '{who} কে বলো {what}',
    '{who} কে জানাও {what}',
    '{who} কে লেখো {what}',
    '{who} কে মেসেজ দাও {what}',
    '{who} কে মেসেজ পাঠাও {what}',
    '{who} কে লিখে দাও যে {what}',
    '{what}, {who} কে জানাও',
    '{what}, {who} কে বলো',
  ],
  takes: {
    who: needed(somebody('who gets it'), 'Who should get it?'),
    what: {
      ...needed(someText('the message, as they read it'), 'What should it say?'),
      goesOn: true as const,
    },
    exact: someText('the message word for word, once they were asked for it'),
    about: spokenOf,
    others: someText('who else gets the same, each alone: their whole names, divided by commas'),
    among: someOthers,
    it: someText('what “it” or “them” in it stands for, where whoever reads it can’t know'),
    topic: someText(
      'what the message is about, where only the question before it tells that, such as “the salaries of January”',
    ),
    covers: someText(
      'on which days they do something in the place of whoever asks, where the message lacks that',
    ),
  },
  async run(work, { who, what: asked, exact, about, others: more, among, it, covers, topic }) {
    const unsaid = it ? placeForThing(asked) : undefined
    if (unsaid && it === 'unsaid')
      throw new Unclear('it', {
        question: `${unsaid.question ?? (unsaid.word === asked ? `What is “${asked}” about?` : `What is “${unsaid.word}”?`)} ${givenName(who.name)} reads only this message.`,
        options: [],
      })
    const typed = it && unsaid ? unsaid.withThing(it) : asked
    if (covers === 'unsaid') throw new Unclear('covers', { question: 'On which days?', options: [] })
    const told = saidAloud(typed.replace(WHEN_FIRST, '$2 $1').replace(AND_THEN, '').replace(THAT, ''))
    const said = covers ? withDays(told, covers) : told
    // "Tell Kamal about it", "meeting niye Kamal ke janao"
    if (/^(?:about )?(?:it|this|that|[A-Z][A-Z\d]*-\d{1,9}|“[^”]*”)[\s.!]*$/i.test(said) || onlyTopic(said))
      throw new Unclear('what', { question: 'What should it say?', options: [] })
    const names = [...(await namesOf(work)), ...(await namesInBangla(work, said))]
    // "ask them where they are" is about each of those who read it
    const theirs = among || more ? inSentences(said, names, text => asOneOfThem(text, names)) : said
    // "bolo kal 7 tay ashte", but "bolo ki korbo" is for them
    const alone = theirs.replace(SAY_THAT, '')
    const request = asRequestInBangla(alone, names)
    const what = request === alone ? asQuestion(theirs) : request
    if (more) {
      const all = [who, ...(await peopleCalled(work, more))]
      const read = withTopic(isForAllTogether(said) ? withOfYou(what) : what, topic)
      return writingToEach(work, all, read, isForAllTogether(said))
    }
    const ways = (people: Named[], g: Gender) => toThem(what, people, { g })
    const read = await onlyWay(work, who, { ways, what, about, exact })
    return { acts: [await writing(work, who, withTopic(read, topic))] }
  },
})

/** "She covers for me on Sunday", "robibar amar kaj dekhte", "we need somebody for those days" */
const withDays = (said: string, days: string) =>
  POINTED_AT.test(said)
    ? said.replace(
        POINTED_AT,
        was => (/^(?:on|for|from) /i.test(days) ? '' : (/^(?:on|for) /i.exec(was)?.[0] ?? '')) + days,
      )
    : /(?<!\p{L})(?:me|my|the)(?!\p{L})/iu.test(said)
      ? `${said.replace(/[\s.!?]+$/, '')} ${days}`
      : `${days.replace(/^on /i, '')} ${said}`
const POINTED_AT = writtenSo(`(?<![\\p{L}\\p{M}])${DAYS_POINTED_AT}`)

/** "The payroll for January: you can go ahead", "Babul is resigning. Find a replacement" */
const withTopic = (text: string, topic = '') =>
  /[.!?।]$|\n/.test(topic)
    ? `${upperFirst(topic)}${topic.includes('\n') ? '\n\n' : ' '}${upperFirst(text)}`
    : topic
      ? `${upperFirst(topic)}: ${text}`
      : text

const SAY_THAT = new RegExp('^(?:bol(?:o|en|un)|বলো|বলেন|বলুন)(?: (?:je|যে))? '.normalize('NFKC'), 'iu')
/** "Tell Sumi" (what?), "that she can go home" */
const THAT = /^that (?=(?:i|we|s?he|they|the|her|his|their|my|our) )/i
/** "Ask him for an update" (who?), "tell Nusrat and bring the samples", "tell him also that it is late", "tell her why: I have to go" */
const AND_THEN =
  /^(?:and (?:(?:also|then) )?|then, |also (?:that )?|(?:why|keno|কেন)(?:: |, (?=(?:the|our|my|i|we|it|there) ))|(?:him|her|them) (?=(?:for|about) ))(?=\p{L})/iu

/** "Is Sumi here?", "tell Hasina she is late": either may be. */
async function onlyWay(
  work: Work,
  who: { id: string; name: string },
  {
    ways,
    what,
    about: earlier = '',
    exact,
  }: {
    ways(people: Named[], g: Gender): string[]
    what: string
    about?: string | undefined
    exact?: string | undefined
  },
) {
  const { people: faces } = await work.ask('people.faces')
  const leads = HIM.test(what) || youInBangla(what, []) ? await leadsNamed(work, what) : []
  const alsoNamed = (await namesInBangla(work, what)).map(name => ({ name, g: '' as const }))
  const people = [...faces, ...leads, ...alsoNamed].map(({ name, g }) => ({ name: givenName(name), g }))
  const { g = '' } = faces.find(({ id }) => id === who.id) ?? {}
  // whoever the message names comes before those spoken of earlier
  const about = leads.length ? '' : earlier
  const named = about
    .split(', ')
    .filter(Boolean)
    .flatMap(name => {
      const beside = besideReader(what, name, g)
      return (beside ? [beside] : [withName(what, name), withOtherNamed(what, name)]).flatMap(
        way => way ?? [],
      )
    })
  const ofOthers = named.flatMap(one => toThem(one, [...people, { name: about, g: '' }], { g }))
  // with the name, nobody wants to write only “her”
  // "Azad said she can come": of a name that may be hers as well, either is meant
  const isUnsure = HIM.test(what) && leads.some(lead => !lead.g)
  const colleagues = people.filter(({ name }) => !leads.some(lead => givenName(lead.name) === name))
  const ofReader = [...ways(people, g), ...(isUnsure ? ways(colleagues, g) : [])].filter(
    way => !named.length || way !== what,
  )
  // "take bolo se march e jabe" tells them of whoever was just spoken of
  const isOfOther = named.length > 0 && !IN_CHARGE.test(what) && youInBangla(what, [])?.length === 2
  const all = new Set([...ofOthers, ...(isOfOther ? [] : ofReader)])
  // "your" chooses the one way that has it
  const isIn = (way: string) =>
    way
      .toLowerCase()
      .split(/[^\p{L}\p{M}]+/u)
      .includes(String(exact).trim().toLowerCase())
  const [chosen, ...more] = exact ? [...all].filter(isIn) : []
  if (exact) return chosen && !more.length ? chosen : exact
  const [only, ...others] = all
  if (only && !others.length) return only
  throw new Unclear('exact', {
    question: `What should ${givenName(who.name)} read?`,
    options: [...all].map(way => ({
      label: tidyMessage(
        way,
        people.map(({ name }) => name),
      ),
    })),
  })
}

/** Whoever hears that may well be the one who is. */
const IN_CHARGE = writtenSo('da[yi]+tt?[eo]|pr?odhan|in ?charge|দায়িত্বে|প্রধান|ইনচার্জ')
const HIM = /\b(?:s?he|him|his|hers?)\b/i

/** "Remind Zubair about the statement": it is written as somebody would remind them. */
const remind = skill({
  name: 'message_remind',
  title: 'Remind somebody by message',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Remind {who} to {what}',
    'Remind {who} about {what}',
    'Remind {who} that {what}',
    '{who} কে {what} এর কথা মনে করিয়ে দাও',
    '{who} কে মনে করিয়ে দাও {what}',
  ],
  takes: {
    who: needed(somebody('who is reminded'), 'Who should be reminded?'),
    what: needed(someText('of what, as they read it'), 'Of what?'),
    exact: someText('of what, word for word, once they were asked for it'),
    about: spokenOf,
    among: someOthers,
  },
  async run(work, { who, what: said, exact, about, among }) {
    const what = said
      .replace(WHEN_FIRST, '$2 $1')
      .replace(/^(?:to|about|that(?! if)) /i, '')
      .replace(ABOUT, '')
    if (SENT_THEN.test(what))
      return {
        text: `A message goes out at once, so I prepared none. Say “add a task for ${givenName(who.name)} to …, due …”, and it stands on their list for that day.`,
      }
    const names = await namesOf(work)
    if (AGAIN_AND_AGAIN.test(what))
      return {
        text: `A message goes out once, so I prepared none. Say “add a task for ${givenName(who.name)} to … every day”, and it comes back on their list each time.`,
      }
    const asked = asRequestInBangla(
      among ? inSentences(what, names, text => asOneOfThem(text, names)) : what,
      names,
    )
    // chosen as it was offered: “Your leave”
    const chosen = exact && (names.some(name => exact.startsWith(name)) ? exact : lowerFirst(exact))
    const read =
      chosen ??
      (await onlyWay(work, who, { ways: (people, g) => [toReader(asked, people, g)], what: asked, about }))
    return { acts: [await writing(work, who, `A reminder: ${read}`)] }
  },
})

/** "Remind Tahmina about the ID cards, tomorrow morning": when they want it sent */
const SENT_THEN =
  /^(?:the|his|her|their|my|our|your) [^,]{2,60}, (?:(?:on|next) )?(?:tomorrow|(?:mon|tues|wednes|thurs|fri|satur|sun)day)(?: (?:morning|noon|afternoon|evening))?[\s.!]*$/iu

/** "Remind Mizanur about the doors every morning until it's done" */
const AGAIN_AND_AGAIN =
  /^(?:the|his|her|their|my|our|your) [^,]{2,60}? (?:every|each) (?:day|morning|afternoon|evening|week|month|\p{L}{3,6}day)(?: (?:until?|till) .{2,40})?[\s.!]*$/iu

/** "Remind Kamal on Sunday at 11 to send the figures" */
const THEN =
  '(?:(?:on|at|by|before|this|next) )?(?:[a-z]{3,6}day|tomorrow|tonight|noon|morning|afternoon|evening|the \\d{1,2}(?:st|nd|rd|th)|\\d{1,2}(?:[:.]\\d\\d)?(?: ?[ap]m)?)'
const WHEN_FIRST = new RegExp(`^(${THEN}(?: ${THEN}){0,2}) to (\\p{L}.*?)[.!]*$`, 'iu')

/** "Sample er kotha" */
const ABOUT = writtenSo('(?: (?:er|r|এর|র)|(?<=[ংইউ])য়ের|ের) (?:kotha|কথা)(?:ta|টা)?[\\s.!।]*$')

/** "Can I come late tomorrow, doctor": it takes no leave, so their manager reads it as they said it. */
const otherHours = skill({
  name: 'message_hours',
  title: 'Tell your manager about your hours',
  module: 'chat',
  by: 'chat.people',
  guides: true,
  asked: [
    "I'll be late today",
    'Can I come late tomorrow?',
    'Can I leave early today?',
    'Can I work from home tomorrow?',
    'I want to go home',
    'আমি আজ দেরি করে আসব',
    'আমি আজ একটু আগে যেতে চাই',
    'আজ কি একটু আগে যেতে পারি?',
    'আমার আজ আসতে দেরি হবে',
  ],
  // with the reason, which may stand behind the question
  hears: text =>
    /^(?:can|may|could) i (?:come|start|leave|go)\b.*\b(?:late|later|early|earlier)\b/is.test(text) ||
    MAY_GO_AT.test(text) ||
    LATE_MYSELF.test(text) ||
    LATE_IN_BANGLA.test(text.replace(TO_MANAGER, '')) ||
    worksAtHome(text) ||
    GOES_AT.test(text) ||
    HOME_NOW.test(text)
      ? { what: text }
      : undefined,
  // "can I go home at 4? My daughter has a fever"
  readsAll: text => ({ what: text }),
  takes: {
    what: {
      ...needed(
        someForm('what they said, as their manager reads it', /\S.*/s),
        'What should your manager know?',
      ),
      goesOn: true as const,
    },
  },
  async run(work, { what }) {
    const [{ reportsTo }, { team }] = await Promise.all([
      work.ask('people.get', work.me.id),
      work.ask('people.boot'),
    ])
    const called = TELLS_BY_NAME.exec(what)?.groups?.name?.toLowerCase()
    const [named, ...others] = team.filter(({ name }) => givenName(name).toLowerCase() === called)
    const manager = named && !others.length ? named : team.find(({ name }) => name === reportsTo)
    if (!manager) return { text: 'Your record names no manager. Tell a People admin.' }
    const text = what.replace(TO_MANAGER, '').replace(TELLS_BY_NAME, '')
    return { acts: [await writing(work, manager, withoutTelling(text))] }
  },
})

/** "Apa ke bolen ami kal deri kore asbo", "I'll be late, tell my boss": she reads what she is to be told */
const MANAGER = '(?:apa|apu|madam|sir|boss|manager|supervisor|bhai|vai|আপা|আপু|ম্যাডাম|স্যার|বস|ম্যানেজার|ভাই)'
const IS_TOLD = `(?:(?:amar|আমার) )?${MANAGER} ?(?:ke|re|কে|রে) (?:ektu |একটু )?(?:bol(?:o|en|un|ben)|koi(?:yen|ben|o)|kon|(?:bole|koiya|janiye|janaiya) d\\S+|jana(?:o|n|ben)|বলো|বলেন|বলুন|বলবেন|(?:বলে|জানিয়ে) দ\\S+|জানাও|জানান)`
/** "Tell whoever needs to know": that is their manager. */
const MANAGER_OR_ALL = `(?:(?:my )?${MANAGER}|them|(?:whoever|anybody who|anyone who) (?:needs|has|wants)(?: to know)?(?: it)?)`
const TO_MANAGER = new RegExp(
  [
    `^${IS_TOLD}(?: (?:je|যে))?[\\s,:]+`,
    `(?<![\\s,;.।])[\\s,;.।]+${IS_TOLD}[^\\p{L}\\p{N}]*$`,
    // "bus miss korsi, apa ke bolen ami 9 tay ashbo"
    `(?<=[,;.।]) ${IS_TOLD}(?: (?:je|যে))?(?= \\S)`,
    `(?<![\\s,;.])[\\s,;.]+(?:(?:and|please|pls|can you) )*(?:(?:tell|inform) ${MANAGER_OR_ALL}|let ${MANAGER_OR_ALL} know)[^\\p{L}\\p{N}]*$`,
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Can I leave at 4 today? My daughter has a fever" */
const MAY_GO_AT =
  /^(?:can|may|could) i (?:come|start|leave|go)(?: in| out| home| back)?(?: (?:to)?(?:day|morrow))? (?:at|by|before|after|around) \d/i

/** "I want to leave at 3 today" is about that day, not about resigning. */
const GOES_AT =
  /^i(?:['’]d like to| (?:want|need|have) to| wanna| must) (?:leave|go(?: home)?)\b.{0,30}\b(?:early|(?:at|by|before|around) \d|\d ?[ap]m)/i

/** "I want to go home", "matha betha, ekhon bari jaite chai": neither the page Home nor a day off */
const HOME_NOW = new RegExp(
  [
    "^(?:[^,.;?]{3,60}[,.;] *)?i(?:['’]d like to| (?:want|need|have) to| wanna| must) go home(?: (?:now|today|please))*[^\\p{L}\\p{N}]*$",
    '|(?<![\\p{L}\\p{M}])(?:e?khon|akhon|এখন) (?:(?:ami|আমি) )?(?:bari|basha(?:y|te)?|বাড়ি|বাসায়?) (?:ja(?:bo|(?:ite|wa) (?:chai|hobe|lagbe))|jete (?:chai|hobe)|যাবো?|(?:যেতে|যাইতে) (?:চাই|হবে))[^\\p{L}\\p{N}]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Running late", "will be 10 min late today": who leaves out whom it is about means themselves. */
const LATE_MYSELF =
  /^(?:(?:sorry|sir|boss|hi|hey|bhai|vai|apa)[\s,]+)*(?:(?:am |might |may )?(?:running|coming)|(?:will|might|may|going to|gonna) (?:be|come)|(?=(?:a )?(?:bit|little) late)) ?(?:(?:a )?(?:bit|little|few|\d+) )?(?:(?:min(?:ute)?s?|hours?|hrs?) )?late(?: (?:today|tomorrow|for work|to work|by .*|because .*|due to .*|as .*))?(?:[,.!;] ?[^?]*)?$/is

/** "Running late, tell Mahmud I'll be there at 12": he reads it without that */
const TELLS_BY_NAME =
  /(?<=[,.;]) (?:(?:and|so|please|pls|can you) )*(?:tell|inform) (?<name>\p{L}+)(?: (?:bhai|vai|apa|sir))?(?: that)?(?= (?:i|we)(?!\p{L}))/iu

/** "Ami kal 1 ghonta deri korbo", "কাল একটু আগে বের হব"; not "ami keno late hobo", nor what somebody else is to be told, in whatever order */
const LATE_IN_BANGLA = new RegExp(
  [
    '^(?!tell |.*(?<![\\p{L}\\p{M}])(?:ki|koto|keno|jodi|ke|কি|কত|কেন|যদি|কে)(?![\\p{L}\\p{M}]))[^?]*(?<![\\p{L}\\p{M}])',
    '(?:(?:deri|late|দেরি|লেট)(?: (?:kore|e|করে))? (?:korbo|hobo|ash?bo|jabo|করবো?|হবো?|আসবো?|যাবো?)',
    '|(?:agh?ey?|taratari|আগে|তাড়াতাড়ি) (?:(?:chole|ber|চলে|বের) )?(?:hobo|jabo|berobo|হবো?|যাবো?|বেরোবো?))(?![\\p{L}\\p{M}])',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

const KIND_WORDS = {
  congratulate: 'Congratulations',
  thank: 'Thank you',
  birthday: 'Happy birthday',
}

const kindWords = skill({
  name: 'message_kind',
  title: 'Thank or congratulate somebody',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Congratulate {who} on {what}',
    'Write a congratulation to {who} for {what}',
    'Thank {who} for {what}',
    'Wish {who} a happy birthday',
    '{who} কে {what} জন্য অভিনন্দন জানাও',
    '{who} কে ধন্যবাদ জানাও {what}',
  ],
  takes: {
    who: needed(somebody('who gets it'), 'Who should get it?'),
    kind: needed(
      oneOf('which of these', {
        congratulate: ['congratulate', 'congratulation', 'congratulations', 'congrats', 'অভিনন্দন'],
        thank: ['thank', 'thanks', 'ধন্যবাদ'],
        birthday: ['happy birthday', 'birthday', 'জন্মদিন'],
      }),
      'Shall I thank or congratulate them?',
    ),
    what: { ...someText('for what'), aside: text => FOR_THE.exec(text)?.[1] },
    why: {
      ...someText('what they did, where that is a sentence of its own'),
      aside: text => (BEHIND_THANKS.exec(text) ?? THANKS_FOR_IN_BANGLA.exec(text))?.[1],
    },
  },
  async run(work, { who, kind, what = '', why }) {
    const name = givenName(who.name)
    const alone = what.replace(IN_PUBLIC, '')
    if (alone !== what)
      return {
        text: `I prepared nothing, as such a message is for ${name} alone. For everybody to read it, ask me for a notice, such as “Post a notice: ${KIND_WORDS[kind]}, ${name}, ${kind === 'thank' ? 'for' : 'on'} ${alone}”.`,
      }
    // "the deal she closed", but "for helping her" of a man
    const read = (told: string) => {
      const ways = (people: Named[], g: Gender) => [toThem(told, people, { g, isTold: true })[0] ?? told]
      return onlyWay(work, who, { ways, what: told })
    }
    const thing = why ? what.replace(/[,;.][^,;.]*$/, '').replace(ONLY_THANKS, '') : what
    const forWhat =
      thing && kind !== 'birthday' ? ` ${kind === 'thank' ? 'for' : 'on'} ${await read(thing)}` : ''
    const behind = why ? ` ${upperFirst(await read(why))}` : ''
    return {
      acts: [await writing(work, who, `${KIND_WORDS[kind]}${forWhat}, ${name}!${behind}`)],
    }
  },
})

/** "Thank Shirin for training the new girls, in front of everyone" */
const IN_PUBLIC = writtenSo(
  '[,\\s]+(?:in front of (?:every(?:one|body)|all|the (?:whole )?\\p{L}+)|publicly|in public|sh?obar sh?amne|সবার সামনে)[\\s.!।]*$',
)

/** "Say thanks to Rakib for the vessel": nobody thanks for vessel. */
const FOR_THE = /(?<!\p{L})(?:thank|congrat)[^,;.!?]*? (?:for|on) ((?:the|an?) [^,;.!?]+?)[\s.!]*$/iu
const ONLY_THANKS = writtenSo('^(?:thank|dhonn?o?bad|ধন্যবাদ|অভিনন্দন).*$')
/** "Thank Fahim, he logged all his calls", "Tasnim ke thanks dao, o bhalo kaj korse" */
const BEHIND_THANKS = writtenSo(
  '(?:thank|congrat|dhonn?o?bad|ধন্যবাদ|অভিনন্দন)[^,;.!?]*[,;.] ?((?:(?:s?he|they|o|se|shey|uni|ও|সে|উনি|তিনি) [^?]{4,}?|[^?,;.]{4,60}(?:s|ch|chh)en?|[^?,;.]{4,60}ছেন?))[\\s.!।]*$',
)

/** "Meet Tanvir tomorrow morning", "kal shokale"; an hour beside it says more */
const IN_MORNING = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:morning|sh?[ou]kal(?:e|er dike)?|সকাল(?:ে|ের দিকে)?)(?![\\p{L}\\p{M}])(?!.*[\\d০-৯])',
)

/** "Tahmina ke dhonnobad dao beton ta shomoy moto korar jonno" */
const THANKS_FOR_IN_BANGLA = writtenSo(
  '(?:thanks?|dhonn?o?bad|ধন্যবাদ) (?:d|jan|bol|দ|জান|বল)[\\p{L}\\p{M}]+ ([^,;.!?]{4,}? (?:jonn?[eo]|জন্য))[\\s.!।]*$',
)

/** There is no shared calendar: they are asked whether the time suits them. */
const askToMeet = skill({
  name: 'meeting_ask',
  title: 'Ask somebody for a meeting',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Set up a meeting with {who} on {day} about {topic}',
    'Schedule a meeting with {who} {day}',
    'Book a meeting with {who} {day} at {time}',
    'Meeting with {who} {day} {time} about {topic}',
    'I want to meet {who} {day}',
    '{who} এর সাথে {day} মিটিং রাখো',
    '{who} কে {day} মিটিংয়ে ডাকো {topic} নিয়ে',
    '{who} এর সাথে {topic} নিয়ে একটা মিটিং ঠিক করো',
  ],
  hears(text) {
    const { first, who, last, topic } = MEETING_ON.exec(text)?.groups ?? {}
    const then = `${first ?? ''} ${last ?? ''}`
    const [time] = ANY_TIME_OF_DAY.exec(then) ?? []
    // "robibar sokal 10 tay": the morning belongs to the day as well
    const part = /^[^\d০-৯]*/u.exec(time ?? '')?.[0] ?? ''
    const day = then
      .replace(time ?? '', part)
      .replace(/\s+/g, ' ')
      .trim()
    return who && topic && day ? { who, day, topic, ...(time && { time }) } : undefined
  },
  takes: {
    who: needed(
      somebody('whom they want to meet'),
      'I keep no calendar of meetings, but can ask somebody for you. Whom?',
    ),
    day: dayAhead('the day; without it, today, where they say an hour that is still ahead'),
    time: someForm('the time of day', ANY_TIME_OF_DAY),
    part: someForm('only where they name the morning, and no hour', IN_MORNING),
    long: someForm('only where they say how long it takes, such as “15 minutes”', HOW_LONG),
    topic: {
      ...someText('what it is about'),
      aside: whatToMeetFor,
    },
    beside: someText('who else is to come, each asked by themselves: their names, divided by commas'),
    more: {
      ...someText('what else they read: where it is, or a sentence behind the question'),
      aside: whereToMeet,
    },
  },
  async run(work, { who, day: on, time, part, long, topic, beside, more = '' }) {
    const day = on ?? todayAt(work, time)
    const lead = time && (await leadToMeet(work, who.name))
    if (lead) return meetingBooked(work, lead, day, timeOfDay('time', time, '13:00'))
    const at = time
      ? ` at ${timeText(stillAhead(work, day, timeOfDay('time', time, '13:00')))}`
      : part
        ? ' in the morning'
        : ''
    const matter = topic
      ?.replace(HOW_LONG, '')
      .trim()
      .replace(WITH_THEM, '')
      .replace(SITS_DOWN, '')
      .replace(INTO_CALENDAR, '')
    const about = matter
      ? forWhat(matter.replace(/\bh(?:er|is)\b/gi, 'your').replace(OF_THEIRS, 'your '))
      : ''
    const others = beside ? `, with ${joinNames(beside.split(', ').map(givenName))}` : ''
    // "in the canteen. Bring the samples"
    const [, where = '', then = ''] = /^(\p{Ll}[^.]*)?[.\s]*(.*)$/su.exec(more) ?? []
    const asked = `Can we meet${long ? ` for ${howLong(long)}` : ''} on ${shortDay(day, true)}${at}${where && ` ${where}`}${about}${others}?`
    const ways = (people: Named[], g: Gender) => [toReader(then, people, g)]
    const behind = then && ` ${upperFirst(await onlyWay(work, who, { ways, what: then }))}`
    return {
      text: 'I keep no calendar of meetings, so I would ask them:',
      acts: [await writing(work, who, `${asked}${behind}`)],
    }
  },
})

/** "Meeting with Rubel at 3pm", said in the morning */
function todayAt({ now, today }: Work, typed = '') {
  const time = timeSaid(typed, '13:00')
  if (time && now < new Date(`${today}T${time}:00+06:00`)) return today
  throw new Unclear('day', { question: 'On which day?', options: [] })
}

/** "ইমরান ভাইয়ের সাথে": behind a name, and nobody's own */
const POLITE = '(?:bh?ai|vai|apa|apu|sir|ভাই|আপা|আপু|স্যার)'
/** "Robibar sokal 10 tay Mahmud er sathe ekta meeting rakho, sales target niye": what it is about may be asked for as well, and two are asked each by themselves */
const MEETING_ON = writtenSo(
  `^(?<first>[^,:?]{2,40}?(?<! (?:ar|ebong|আর|ও|এবং)) )?(?<who>(?!${POLITE}(?:y?er|r|(?:য়)?ের|র)? )[\\p{L}\\p{M}]{2,30}(?: ${POLITE})?) ?(?:y?er|r|এর|(?:য়)?ের|র) (?:sh?athe|sh?onge|সাথে|সঙ্গে) (?<last>[^,:?]{2,40}? )?(?:ekta |একটা )?(?:meeting|মিটিং) `,
  '(?:rakh|d|kor|fix kor|set kor|thik kor|রাখ|দ|কর|ঠিক কর|ফিক্স কর)[\\p{L}\\p{M}]+(?: d[a-z]+| দ[\\p{L}\\p{M}]+)?, *(?<topic>[^,]{2,60}?) (?:niye|নিয়ে)[\\s.!।]*$',
)

/** "Or target niye", “ওর টার্গেট নিয়ে”: of whomever they meet */
const OF_THEIRS = writtenSo('^(?:[ou]r|tar|[uo]nar|ওর|তার|তাঁর|[উও]নার) ')
/** "রবিবার নাদিয়ার সাথে কস্টিং নিয়ে মিটিং": “with” belongs to her. */
const WITH_THEM = writtenSo('^(?:sh?athe|sh?onge|সাথে|সঙ্গে) ')

/** "Kamal bhai er sathe bosbo budget niye": that they sit down together is no part of what it is about */
const SITS_DOWN = writtenSo(
  '^(?:(?:ami|amra|ektu|আমি|আমরা|একটু) )*(?:(?:er |এর )?(?:ekta |একটা )?(?:meeting|মিটিং) (?:d|দ)(?:ao|en|in|াও|েন|িন)|(?:bosha|বসা)(?:o|n|ও|ন),?|bosh?(?:bo|i|te (?:chai|hobe)),?|বস(?:বো?|ি|তে (?:চাই|হবে)),?|(?:meet|dekha|মিট|দেখা) (?:korbo|korte chai|করবো?|করতে চাই))(?: (?:ektu|একটু))?(?: |$)',
)
/** "… about the budget, put it in the calendar" */
const INTO_CALENDAR = writtenSo(
  '[\\s,;.]+(?:and )?(?:(?:put|add|enter|write|note) (?:it|that|this) (?:in(?:to)?|on|to)(?: (?:the |my |our )?calend[ae]r)?|(?:calend[ae]r|ক্যালেন্ডার) ?(?:e|এ|ে)? [\\p{L}\\p{M}]+)(?: (?:please|pls))?[\\s.!।]*$',
)

const callOffMeeting = skill({
  name: 'meeting_cancel',
  title: 'Call off a meeting with somebody',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Cancel the meeting with {who} on {day}',
    'Call off my meeting with {who}',
    'The meeting with {who} on {day} is cancelled',
    '{who} এর সাথে {day} মিটিং বাতিল করো',
  ],
  hears(text) {
    const { who, day, lead } = (CALLED_OFF.exec(text) ?? CALLED_OFF_IN_BANGLA.exec(text))?.groups ?? {}
    return who || lead
      ? { ...(who && { who }), ...(lead && { lead }), ...(day && { day }), ...why(text) }
      : undefined
  },
  takes: {
    who: somebody('the colleague whom they were to meet'),
    lead: someName('the lead or the business that it is with, where that is no colleague', ['leads']),
    day: someDay('the day of the meeting'),
    time: someForm('its time of day', ANY_TIME_OF_DAY),
    why: { ...someText('why, as they read it'), aside: text => why(text)?.why },
  },
  async run(work, { who, lead: called = who?.name, day, time, why }) {
    const lead = called && (await leadToMeet(work, called))
    if (lead) return meetingCancelled(work, lead, day)
    if (!who)
      throw new Unclear('who', {
        question: `${called ? `No meeting with “${called}” is booked. ` : ''}With whom is it?`,
        options: [],
      })
    const on = day ? ` on ${shortDay(day, true)}` : ''
    const at = time ? ` at ${timeText(timeOfDay('time', time, '13:00'))}` : ''
    return {
      text: 'I keep no calendar of meetings, so I would tell them:',
      acts: [await writing(work, who, `I have to cancel our meeting${on}${at}${why ? `: ${why}` : ''}.`)],
    }
  },
})

/** "…, I'm ill", "… because the bank is closed", "…, ami Dhaka thakbo" */
function why(text: string) {
  const [, why] = REASON_LAST.exec(text) ?? []
  return why ? { why } : undefined
}
const REASON_LAST =
  /(?:[,;.!]\s+(?:(?:because|as|since|karon|কারণ) )?|\s(?:because|karon|কারণ) )(?!(?:please|pls|and|tell|also|ar|sorry|thanks?|s?he|his|hers?|se|uni|আর|সে|উনি)(?![\p{L}\p{M}]))([^,;.!?]*\S \S[^;?]*?)[\s.!।]*$/iu

/** "Cancel my meeting with Tania, she is sick" */
const CALLED_OFF =
  /^(?:please |pls )?(?:cancel|call off) (?:my|our|the) meeting with (?!the )(?<who>[\p{L}.]+(?: (?!(?:and|on|at|to)\b)[\p{L}.]+){0,2}?)(?: (?:on )?(?<day>today|tomorrow|[a-z]{3,6}day|\d{1,2} [a-z]{3,9}))?(?:(?:[,;.!]| because)\s.*)?[\s.!]*$/iu

/** "Azad er sathe meeting ta cancel", "সিটি হাসপাতালের মিটিংটা ক্যান্সেল, ডাক্তার দেশের বাইরে": without “with”, it is called by the business */
const CALLED_OFF_IN_BANGLA = writtenSo(
  '^(?:(?:amar|আমার) )?(?:(?<who>[\\p{L}\\p{M}. ]{2,40}?)(?: ?(?:er|r)|ের| এর|র) (?:sh?athe|sh?onge|সাথে|সঙ্গে)|(?<lead>(?!(?:aj|kal|আজ|কাল))[\\p{L}\\p{M}\\d&. ]{3,40}?)(?: ?(?:er|r)|ের| এর|র))',
  ' (?:meeting|মিটিং) ?(?:ta|টা)? (?:cancel|batil|bad|ক্যান্সেল|বাতিল|বাদ)(?: (?:kor|kore|d|কর|করে|দ)[\\p{L}\\p{M}]*)*(?:[,;.।] .*)?[\\s.!।]*$',
)

/** Who can't come to a meeting needs no leave for it, but whoever called it should know. */
const missMeeting = skill({
  name: 'meeting_miss',
  title: 'Tell somebody that you can’t come to a meeting',
  module: 'chat',
  by: 'chat.send',
  asked: ["I can't come to the meeting", "I can't attend the training", 'আমি মিটিংয়ে আসতে পারব না'],
  hears: text => (MISSES.test(text) ? { what: text } : undefined),
  takes: {
    who: needed(somebody('who is to know'), 'Whom should I tell?'),
    what: needed(someText('what they say of it, in their words'), 'What should it say?'),
  },
  run: async (work, { who, what }) => ({ acts: [await writing(work, who, what)] }),
})

const MISSES = writtenSo(
  "^(?:sorry[\\s,]+)?(?:i )?(?:can['’]?t|cannot|won['’]?t|will not)(?: be able to)? (?:(?:come|make it|get) to|attend|join)",
  ' (?:\\S+ ){0,2}(?:meeting|training|briefing|class|course)(?!\\p{L})[^,;?]*(?:, sorry)?$',
  '|^(?:(?:ami|আমি) )?(?:[^\\s,;?]+ ){0,3}(?:(?:meeting|training|class) ?t?e|(?:মিটিং|ট্রেনিং|ক্লাস)(?: ?এ|য়ে|ে)) (?:(?:ami|আমি) )?',
  '(?:(?:aa?sh?te|jete|আসতে|যেতে) (?:par(?:bo?|ch?hi)|পার(?:বো?|ছি))|ash?bo|jabo|আসবো?|যাবো?) (?:na|না)[\\s.!।]*$',
)

const moveMeeting = skill({
  name: 'meeting_move',
  title: 'Ask somebody to move a meeting',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Move my meeting with {who} to {time}',
    "Move tomorrow's meeting with {who} to {time}",
    'Reschedule the meeting with {who} to {to}',
    '{who} এর সাথে মিটিংটা {time} নিয়ে যাও',
  ],
  hears: text => movedMeeting(text),
  takes: {
    who: somebody('the colleague whom they were to meet'),
    lead: someName('the lead or the business that it is with, where that is no colleague', ['leads']),
    day: someDay('the day on which the meeting is now'),
    to: dayAhead('the other day to which it is moved'),
    time: someForm('the time of day to which it is moved', ANY_TIME_OF_DAY),
    during: someForm('the week or month to which it is moved, where they leave the day open', WEEK_OR_MONTH),
  },
  async run(work, { who, lead: called = who?.name, day, to, time, during }) {
    if (during && who && !(called && (await leadToMeet(work, called)))) {
      const on = day ? ` on ${shortDay(day, true)}` : ''
      return {
        text: 'I keep no calendar of meetings, so I would ask them:',
        acts: [await writing(work, who, `Can we move our meeting${on} to ${during}? Which day suits you?`)],
      }
    }
    if (!to && !time) throw new Unclear('to', { question: 'To which day?', options: [] })
    const lead = called && (await leadToMeet(work, called))
    if (lead) {
      const [booked = '', at = ''] = lead.demoAt.split('T')
      const hour = time ? timeOfDay('time', time, '13:00') : at.slice(0, 5)
      // “the meeting with Mehedi Sunday 3pm”, which is on Saturday: that is the other day
      const then = to ?? day ?? booked
      if (then < work.today) throw new Unclear('to', { question: 'To which day?', options: [] })
      return meetingBooked(work, lead, then, hour)
    }
    if (!who)
      throw new Unclear('who', {
        question: 'I keep no calendar of meetings, but can ask them. With whom is it?',
        options: [],
      })
    const on = day ? ` on ${shortDay(day, true)}` : ''
    const hour = time && timeOfDay('time', time, '13:00')
    const then = to ?? day
    const at = hour && timeText(then ? stillAhead(work, then, hour) : hour)
    const when = [to && shortDay(to, true), at].filter(Boolean).join(' at ')
    return {
      text: 'I keep no calendar of meetings, so I would ask them:',
      acts: [await writing(work, who, `Can we move our meeting${on} to ${when}?`)],
    }
  },
})

const writeInChannel = skill({
  name: 'chat_post',
  title: 'Write in a channel',
  module: 'chat',
  by: 'chat.send',
  asked: [
    'Write in the channel {where}: {what}',
    'Post in the channel {where} that {what}',
    'Tell the group {where} that {what}',
    '{where} গ্রুপে লেখো: {what}',
  ],
  hears(text) {
    const all = (TO_ALL_IN_CHAT.exec(text) ?? TO_ALL_IN_BANGLA.exec(text))?.groups?.what
    if (all) return { where: 'General', what: all }
    const { channel, named, what } =
      (IN_CHANNEL.exec(text) ?? IN_GROUP_IN_BANGLA.exec(text) ?? IN_NAMED.exec(text))?.groups ?? {}
    const where = channel ?? named
    return where && what ? { where, what } : undefined
  },
  takes: {
    where: needed(someText('the name of the channel'), 'In which channel?'),
    what: needed(someText('the message, as they read it'), 'What should it say?'),
  },
  async run(work, { where, what }) {
    const { id, kind, name } = await conversationCalled(work, where)
    if (kind !== 'channel') return refuse(`“${where}” is no channel.`, 'notfound')
    return { acts: [await sending(work, { channelId: id }, { to: name, title: `Write in ${name}`, what })] }
  },
})

/** "Tell everybody in the chat that we close early": whoever works here reads General. */
const TO_ALL_IN_CHAT =
  /^(?:please )?(?:tell|write to|message|let) (?:everybody|everyone|all)(?: know)? (?:in|on|by|through) (?:the )?chat(?: that|:)? (?<what>.+)$/is
/** "Sobaike chat e janao kal 10 tay fire drill" */
const TO_ALL_IN_BANGLA = new RegExp(
  '^(?:(?:sh?obaike|সবাইকে) (?:chat ?e|চ্যাটে)|(?:chat ?e|চ্যাটে) (?:sh?obaike|সবাইকে)) (?:janao|janan|janiye d[ae]o|bol[oe]n?|likh[oe]n?|জানাও|জানান|জানিয়ে দাও|বলো|বলেন|লেখো)(?: (?:je|যে))?[:,]? (?<what>.+)$'.normalize(
    'NFKC',
  ),
  'isu',
)
/** "Post in general that we close early" */
const IN_CHANNEL =
  /^(?:please )?(?:post|write|say|announce)(?: this)? in (?:(?:the )?(?<channel>.{2,40}?) (?:channel|group|chat)|(?<named>#\S+|general))(?: that|:)? (?<what>.+)$/is
/** "Post in management: the board meeting moved": before a colon it is a channel, whatever the message is about */
const IN_NAMED =
  /^(?:please )?(?:post|write|announce)(?: this)? (?:in|to|on) (?!(?:the |an? |my |our )?(?:english|bangla|bengali|short|notices?|notice board|e?mail|letter|reply|report|books?|it|this|that|all|everybody|everyone)(?!\p{L}))(?:the )?(?<named>[\p{L}\p{M}\d&' -]{2,40}?)\s*:\s*(?<what>.+)$/isu
/** "Production group e likho je kal sokale meeting" */
const IN_GROUP_IN_BANGLA =
  /^(?<channel>.{2,40}?) (?:(?:group|channel) ?e|(?:গ্রুপ|চ্যানেল)ে) (?:likh\S*|post|janao|bolo|লেখো|লিখে|জানাও|বলো)(?: (?:d[ae]o|den|koro|দাও|দিন))?(?: je| যে|:)? (?<what>.+)$/isu

async function writing(work: Work, { id, name }: { id: string; name: string }, what: string) {
  if (!(await work.ask('chat.people')).some(one => one.id === id))
    return refuse((await hasLeft(work, id))?.text ?? notInChat([name]))
  const { channels } = await work.ask('chat.boot')
  const channelId = directWith(channels, id)?.id ?? ''
  return sending(work, { channelId, to: id }, { to: name, title: `Write to ${givenName(name)}`, what })
}

/** Whoever was only invited reads nothing before they join. */
const notInChat = (names: string[]) =>
  `${joinNames(names)} can’t be reached in Chat yet, as they haven’t joined it. Tell them in person, or write once they have.`

async function peopleCalled(work: Work, names: string) {
  const [people, all] = await Promise.all([work.ask('chat.people'), work.ask('people.dir')])
  return names.split(',').map(typed => {
    const name = typed.trim()
    const same = [people, all].map(some => some.filter(one => one.name === name)).find(some => some.length)
    const [only, ...others] = same ?? work.called(people, one => one.name, name)
    if (only && !others.length) return only
    throw new Unclear('others', {
      question: `I can't tell who “${name}” is. Who else should get it? Write their whole names.`,
      options: [],
    })
  })
}

async function writingToEach(
  work: Work,
  all: { id: string; name: string }[],
  what: string,
  isTogether = false,
): Promise<Proposal> {
  const inChat = new Set((await work.ask('chat.people')).map(({ id }) => id))
  const missed = all.flatMap(({ id, name }) => (inChat.has(id) ? [] : name))
  const people = all.filter(({ id }) => inChat.has(id))
  const text = missed.length ? { text: notInChat(missed) } : {}
  const [only, ...others] = people
  if (!only) return refuse(notInChat(missed))
  if (!others.length) return { ...text, acts: [await writing(work, only, what)] }
  const names = await namesOf(work)
  const body = withoutThisYear(work.today, tidyMessage(inSentences(what, names, askedOfEach), names))
  if (isTogether) {
    const called = people.map(({ name }) => name)
    const read = toAllTogether(body, called)
    // what goes to each by itself can be taken back
    return { ...text, acts: await Promise.all(people.map(one => writing(work, one, read))) }
  }
  const each = act('chat.send.each', [people.map(({ id }) => id), body, randomText()], {
    title: `Write to ${plural(people.length, 'person', 'people')}, each alone`,
    details: [
      { k: 'To', v: joinNames(people.map(({ name }) => name)) },
      { k: 'Message', v: body },
    ],
    show: { page: 'chat', params: {} },
    weight: 'danger',
  })
  return { ...text, acts: [each] }
}

/** Days are read as people write them: “on 5 Feb”. */
const withoutThisYear = (today: string, text: string) =>
  text.replaceAll(DAY_OF_YEAR, (all, day, year) => (today.startsWith(year) ? day : all))
const DAY_OF_YEAR = new RegExp(`(?<!\\d)(\\d{1,2} (?:${MONTH_ABBR.join('|')})) (\\d{4})(?!\\d)`, 'g')

async function sending(
  work: Work,
  { channelId, to }: Pick<ChatSendPayload, 'channelId' | 'to'>,
  told: { to: string; title: string; what: string },
) {
  const body = withoutThisYear(work.today, tidyMessage(told.what, await namesOf(work)))
  const message = {
    ...{ channelId: to ? '' : channelId, ...(to && { to }), body, clientId: randomText() },
    ...{ files: [], secs: {}, dims: {}, cards: [], mentions: [] },
    ...{ quoteId: null, parentId: null, alsoChannel: false, vexo: true },
  }
  return act('chat.send', [message], {
    title: told.title,
    details: [
      { k: 'To', v: told.to },
      { k: 'Message', v: body },
    ],
    show: { page: 'chat', params: channelId ? { c: channelId } : {} },
    weight: 'danger',
    // answers to it stay
    undo: { ...undoBy('chat.delete', [MADE]), isOwnAlone: true },
  })
}

/** What people write most, with what the app knows about them. */
async function likelyMessages({ ask, today }: Work) {
  const query = { scope: 'mine', status: 'approved', typeId: '', from: today } as const
  const leave = (await ask('time.leave.list', query).catch(() => undefined))?.items
  const next = leave?.toSorted((one, other) => one.start.localeCompare(other.start))[0]
  return [
    ...(next ? [`I'm on leave ${dayRangeText(next.start, next.end)}.`] : []),
    "I'm running late today.",
    `Can we talk for ten minutes on ${shortDay(today, true)}?`,
  ].map(label => ({ label }))
}

/** The words of a text that are a colleague's name in Bangla script, as they stand there */
async function namesInBangla(work: Work, text: string) {
  const words = text.match(/[\u0980-\u09ff]{2,}/gu) ?? []
  const names = words.length ? await namesOf(work) : []
  // “মাহমুদের” is Mahmud's
  const isOne = (word: string) => word.length > 2 && work.called(names, name => name, word).length > 0
  return words.filter(word => isOne(word) || isOne(word.replace(/(?:ের|র|কে)$/u, '')))
}

async function namesOf({ ask }: Work) {
  return (await ask('chat.people')).map(({ name }) => givenName(name))
}

export const writingSkills = [
  ...[improveMessage, writeMessage, tellSomebody, remind],
  ...[writeInChannel, otherHours, kindWords, askToMeet, missMeeting, moveMeeting, callOffMeeting],
]
