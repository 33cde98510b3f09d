/*
 * Answers people who ask what their manager or a colleague wants to hear from them. `hears` turns
 * the words into a name, or into empty values where the manager or nobody is named, and `run`
 * gathers the hours to explain and, for a named person, what askedBy finds in approvals, notices
 * and chat. The patterns at the end decide which sentences belong here: WANTS_IT_DONE turns
 * requests for work away first, then ASKS_ME looks for a name, and EXPLAINS catches questions that
 * name nobody.
 */
import { addDays, dayOfMoment, shortDay } from '../../../model/dates'
import { writtenSo } from '../../assistant'
import { quote } from '../../kernel/quote'
import { skill, somebody, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { answeringManager } from '../../people'
import { waitingItems } from './approval-skills'
import { hoursToExplain, TO_EXPLAIN } from './hours-to-explain'

/** What waits for their own answer: what their manager asks about their hours, and whatever else somebody asked them. */
export const askedOfYou = skill({
  name: 'asked_of_you',
  title: 'Look what you are asked to explain or answer',
  module: 'time',
  by: 'notify.list',
  hearsFirst: true,
  asked: [
    'What does {who} want to know from me?',
    'What did {who} ask me?',
    'Why do I have to explain my hours?',
    'What does my manager want to know?',
    '{who} আমার কাছে কী জানতে চেয়েছে?',
    'আমাকে কী ব্যাখ্যা দিতে হবে?',
  ],
  hears(text) {
    // Has to come first: "what did Tanvir ask me to approve?" also fits the first form of ASKS_ME,
    // by its "ask me", and would be taken for a question.
    if (WANTS_IT_DONE.test(text)) return undefined
    // The first form that fits wins, and `?? {}` lets the destructuring pass where none does.
    // "What did Lipi ask me?" gives "Lipi".
    const { who, whom = who } = ASKS_ME.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    // "My manager" is no name to look up, so it gives empty values, and `run` then tells of the
    // hours alone.
    if (whom) return MANAGER.test(whom) ? {} : { who: whom }
    return EXPLAINS.test(text) ? {} : undefined
  },
  takes: { who: somebody('who asks; without it, whoever does') },
  // The values of the answer before go along, so the same person's questions are shown again, with
  // their links.
  next: (text, before) => (HOW_TO_ANSWER.test(text) ? { skill: 'asked_of_you', values: before } : undefined),
  async run(work, { who: named }) {
    // Whoever names themselves is treated as if they had named nobody.
    const who = named?.id === work.me.id ? undefined : named
    // Questions about hours come from the manager who answers for them, so with any other name the
    // hours stay out. The match is by name, as answeringManager gives no id here.
    const isTheirs = !who || (await answeringManager(work, work.me.id)) === who.name
    const hours = isTheirs ? await hoursToExplain(work) : []
    const others = who ? await askedBy(work, who) : []
    if (!hours.length && !others.length)
      return {
        text: `Nothing${who ? ` from ${who.name}` : ''} waits for your answer: no question about your hours${who ? ', no comment and no message' : ''}.`,
      }
    return {
      text: [
        ...(hours.length
          ? [who ? TO_EXPLAIN.replace('Your manager', `**${who.name}**, your manager,`) : TO_EXPLAIN]
          : []),
        ...hours,
        ...(others.length ? [`${hours.length ? 'Also from' : 'From'} ${who?.name}:`, ...others] : []),
      ].join('\n'),
      isWritten: true,
    }
  },
})

/** What they wrote to them lately, and what they want approved */
async function askedBy(work: Work, who: { id: string; name: string }) {
  // The three don't depend on each other and are asked at once. Chat can come back undefined
  // through whereOpen, and is then read as no messages.
  const [heard, chat, waiting] = await Promise.all([
    work.ask('notify.list'),
    whereOpen(work.ask('chat.activity', { view: 'all' })),
    waitingItems(work, { person: who.id }),
  ])
  // Counted back from today: on 28 November the first day that still counts is 29 October.
  const since = addDays(work.today, -LATELY)
  const comments = heard.items
    .filter(({ by, text, at }) => by === who.name && COMMENTED.test(text) && dayOfMoment(at) >= since)
    .map(({ text, link, at }) => {
      // The part before "?" is the page, the rest its parameters. Without a "?" `query` is
      // undefined, which URLSearchParams reads as no parameters.
      const [page = '', query] = link.split('?')
      return {
        at,
        line: `${work.link(text, page, Object.fromEntries(new URLSearchParams(query)))}, ${shortDay(dayOfMoment(at))}`,
      }
    })
  const messages = (chat ?? [])
    .filter(({ message }) => message.authorId === who.id && message.body.trim())
    .map(({ message: { id, channelId, body, at } }) => ({
      at,
      line: `${quote(body, 160)} · ${work.link(shortDay(dayOfMoment(at)), 'chat', { c: channelId, m: String(id) })}`,
    }))
  // What waits for approval comes first and is told in full. Comments and messages share the
  // LATEST places, newest first, so five newer messages push out every comment.
  return [
    ...waiting.items.map(({ title, page, params }) => `- ${work.link(title, page, params)}`),
    ...[...comments, ...messages]
      .toSorted((one, other) => other.at.localeCompare(one.at))
      .slice(0, LATEST)
      .map(({ line }) => `- ${line}`),
  ]
}

const [LATEST, LATELY] = [5, 30]
const COMMENTED = / (?:commented on|mentioned you) /

/** "What did he ask me to approve?", "… to do?" is work, and no question */
const WANTS_IT_DONE = writtenSo(
  '(?<!\\p{L})(?:me|us) to (?!explain|answer|say|tell)\\p{L}|approv|(?<![\\p{L}\\p{M}])(?:on[ou]modon|korte|অনুমোদন|অ্যাপ্রুভ|করতে)(?![\\p{L}\\p{M}])',
)

/** "How do I answer that?" */
const HOW_TO_ANSWER = writtenSo(
  '^(?:(?:and|so|ok)[\\s,]+)*(?:how|where) (?:do|can|should|must) i (?:answer|reply|explain|tell|write)(?: (?:to )?(?:it|that|this|him|her|them))?[^\\p{L}]*$',
  '|^(?:(?:eta|ota|এটা|ওটা)(?:r|র)? )?(?:uttor|jobab|উত্তর|জবাব) (?:ki ?[vb]habe|kothay|কীভাবে|কিভাবে|কোথায়) (?:di|de|দি|দে)[\\p{L}\\p{M}]*[^\\p{L}]*$',
)

const MANAGER = writtenSo('^(?:(?:my|our|amar|আমার) )?(?:manager|boss|supervisor|lead|ম্যানেজার|বস|সুপারভাইজার)$')
/**
 * Takes one to three words, as few as the rest of the form allows: "tanvir bhai amar kache ki
 * jante chaise?" gives "tanvir bhai". A pronoun can't begin the name, so "what did you ask me?"
 * names nobody.
 */
const THEM =
  '(?<who>(?!(?:i|you|we|they|he|she|it|the|ami|apni|tumi|আমি|আপনি)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}.]+(?: [\\p{L}\\p{M}.]+){0,2}?)'
/** "What does Tanvir sir want to know from me?", "Tanvir sir amar kache ki jante chaise?" */
const ASKS_ME = [
  writtenSo(
    `^(?:(?:so|and|hi|ok)[\\s,]+)*what (?:does|did|is|was|has) ${THEM} (?:(?:want|need|like|wanting|trying)(?:s|ed)? (?:to (?:know|hear|ask)(?: (?:from|of))?(?: me)?|from me)|ask(?:ed|ing)? (?:from |of )?me)(?!\\p{L})`,
  ),
  writtenSo(
    `^(?:did|has|does) ${THEM} (?:ask(?:ed)?|want to know) (?:me )?(?:some|any)thing(?: from me)?(?!\\p{L})`,
  ),
  writtenSo(
    `^why (?:is|does|did|has) ${THEM} (?:ask(?:ing|ed)?|want to know) (?:me )?about (?:my|the) (?:hours|time|week|attendance|check)`,
  ),
  writtenSo(
    `^${THEM} (?:(?:amar|আমার) (?:ka(?:ch?h?|s)(?:e|ey| theke)|কাছে|কাছ থেকে)|(?:amake|amare|আমাকে|আমারে)) (?:(?:ki|কি|কী) )+(?:jan|jig|jiggesh|proshno|question|জান|জিজ্ঞ|জিগ|প্রশ্ন)[\\p{L}\\p{M}]*`,
  ),
  writtenSo(
    `^${THEM} (?:amar|আমার) (?:ka(?:ch?h?|s)e|কাছে) (?:(?:ki|কি|কী) )+(?:ch[ao][yiae]|চা|চে)[\\p{L}\\p{M}]*[^\\p{L}]*$`,
  ),
]

/** "It says tell your manager what happened", "why do I have to explain the week of 23 January?", "amake kiser jobab dite hobe?" */
const EXPLAINS = writtenSo(
  '(?<!\\p{L})tell (?:your|my) manager what happened|^(?:what|why) (?:do|must|should|am) i (?:have to |need to |asked to |supposed to )?(?:explain|justify)(?!\\p{L})',
  '|^(?:what|which|is there (?:a|any)|any) questions? (?:is |are )?(?:waiting|waits?|open|left) (?:for|to) (?:me|my answer)',
  '|^(?:amake|আমাকে) (?:ki(?:ser| niye)?|কী(?:সের| নিয়ে)?|কি(?:সের| নিয়ে)?) (?:jobab|jawab|kh?oifiyot|bekkha|জবাব|কৈফিয়ত|ব্যাখ্যা)',
)
