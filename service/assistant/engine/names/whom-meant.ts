import type { ReadCall } from '../../../kernel/call'
import type { Skill } from '../../../kernel/skill'
import { everyone } from '../../../people'
import { lastUses, usesIn } from '../after-answer/how-it-stands'
import { peopleTold } from '../after-answer/people-listed'
import { lastTold, linesPicked, THAT_IS } from '../after-answer/points-told'
import { type Said, type Turn, type Use, WHOM_TO_ASK } from '../engine'
import { isKnownWord } from '../learned'
import { readRequest, saysHim } from '../reading/read-request'
import { comparable, saysLittle, type Word } from '../reading/read-words'
import type { SkillIndex } from '../reading/skill-index'
import { slotsOf } from '../reading/slots-of'
import type { Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import type { Asked } from '../thinking'
import { peopleNamed } from './people-named'
import { isNewPage, TELLS } from './record-shown'
import { genderSaid, mayBe, meantOf, type SpokenOf, spokenOf } from './spoken-of'
import { strangerHandled } from './stranger-handled'

export interface WhomMeant {
  /** whom the conversation was about last */
  earlier: string | undefined
  /** whom the last answer was about */
  spoken: SpokenOf | undefined
  /** the only one whom what was said last is about */
  spokeOf: string | undefined
  /** somebody was named since, of which nothing came */
  isSince: boolean
  /** whom “she” or “his” in a text means */
  her(text: string): string | undefined
}

/** Whom a conversation is about; `whom` is who was named right before, in the same text. */
export function whomMeant(
  call: ReadCall,
  index: SkillIndex,
  turn: Turn,
  { asked, whom }: { asked: Asked; whom: string | undefined },
): WhomMeant {
  const { messages, skills } = turn
  const uses = usesIn(messages)
  const justUsed = messages.findLast(said => said.who === 'vexo' && said.uses?.length)
  if (!whom && isStillAsked(messages, justUsed))
    return { earlier: undefined, spoken: undefined, spokeOf: undefined, isSince: false, her: () => undefined }
  // of a lead that they picked, “his number” isn't its seller's
  const isOther = !TELLS.test(asked.text) && isOfRecord(linesPicked(messages))
  const since = whom || isOther ? [] : namedSince(call, index, turn, justUsed)
  const earlier = whom ?? since.at(-1) ?? personIn(call, skills, uses)
  const before = messages
    .slice(-STILL_SPOKEN_OF)
    .toReversed()
    .flatMap(said => (said.who === 'vexo' && said.uses?.toReversed()) || [])
    .flatMap(use => personIn(call, skills, [use]) ?? [])
  const now = since.length ? { likely: since, others: [] } : justSpokenOf(call, index, turn)
  const spoken = whom || !now ? undefined : { ...now, before }
  const shown = whom ? undefined : personShown(call, turn, asked)
  return {
    earlier,
    spoken,
    spokeOf: since.length ? onlyOne(since) : personIn(call, skills, lastUses(messages)),
    isSince: since.length > 0,
    her(text) {
      if (shown?.isNew && mayBe(call, shown.name, genderSaid(text))) return shown.name
      return spoken || (earlier && !whom && !mayBe(call, earlier, genderSaid(text)))
        ? meantOf(call, spoken ?? { likely: [], others: [], before }, text)
        : (earlier ?? shown?.name)
    },
  }
}

/** "Who is the hiring manager for accounts?" (not understood), "tell him …": nobody knows who that is. */
function isStillAsked(messages: Said[], justUsed: Said | undefined) {
  const question = messages.slice(0, -1).findLast(({ who }) => who === 'person')
  const isOpen = question && (!justUsed || messages.indexOf(question) > messages.indexOf(justUsed))
  return isOpen === true && ASKS_FOR_SOMEBODY.test(comparable(question.text))
}
const ASKS_FOR_SOMEBODY = writtenSo(
  "^(?:(?:and|so) )?who(?:se|['’]?s)? |(?:manager|boss|supervisor|leader|ম্যানেজার|বস|সুপারভাইজার|লিডার) (?:ke|কে)[^\\p{L}\\p{M}]*$",
)

/** So many messages back “he” may still mean somebody, where it can’t be whoever was named since. */
const STILL_SPOKEN_OF = 12

const isOfRecord = ([line = '', ...others]: string[]) =>
  !others.length && /^\[[^\]]+\]\((?!people:)/.test(line)

/**
 * "Show Shirin's leave", "Hasina won't come tomorrow", "ok, approve it": Hasina was spoken of last, though nothing came of that. So
 * is whoever they picked from a list.
 */
function namedSince(call: ReadCall, index: SkillIndex, { messages }: Turn, justUsed: Said | undefined) {
  const said = messages.slice(justUsed ? messages.indexOf(justUsed) + 1 : 0, -1)
  const isToldOf = ({ who, text }: Said) => who === 'person' || text.startsWith(THAT_IS)
  for (const { text } of said.filter(isToldOf).toReversed()) {
    const { people, words } = readRequest(call, index, { text: comparable(text) })
    const named = people.length ? people.map(one => one.text) : calledInShort(call, index, words)
    if (named.length) return named
  }
  return []
}

/** "mizan wont be in": Mizanur */
const calledInShort = (call: ReadCall, index: SkillIndex, words: Word[]) =>
  words.flatMap(word => {
    const [one, ...others] =
      saysLittle(word) || isKnownWord(index, word) ? [] : peopleNamed(call, word.typed).people
    return one && !others.length ? everyone(call).nameOf(one.id) : []
  })

const onlyOne = <One>([only, ...others]: One[]) => (others.length ? undefined : only)

/**
 * "Who was late yesterday?", "when did she come?": of one that was listed, though others were spoken of before; nothing where nobody was.
 * "Is Nusrat in?", "is she free at 3?" (ask Tanvir), "tell her …": still Nusrat, as he was only named because the answer isn't known here.
 */
function justSpokenOf(call: ReadCall, index: SkillIndex, turn: Turn): SpokenOf | undefined {
  const { messages, skills } = turn
  const place = messages.findLastIndex(said => said.who === 'vexo' && said.uses?.length)
  const uses = lastUses(messages)
  const spokeOf = personIn(call, skills, uses)
  // "Tell Kamal that Salma is ill", "tell her …"
  const written = uses.flatMap(({ values }) => (typeof values.what === 'string' ? values.what : []))
  const inText = written.flatMap(text => readRequest(call, index, { text: comparable(text) }).people)
  if (spokeOf && inText.length)
    return { likely: [...new Set([spokeOf, ...inText.map(({ text }) => text)])], others: [] }
  if (spokeOf) return spokenOf(call, turn, [spokeOf])
  const question = messages.slice(0, place + 1).findLastIndex(({ who }) => who === 'person')
  if (isFoundByChance(turn))
    return justSpokenOf(call, index, { ...turn, messages: messages.slice(0, question + 1) })
  const text = messages.at(-1)?.text ?? ''
  const told = peopleTold(call, turn)
  const [, inCharge = ''] = IN_CHARGE.exec(lastTold(messages)) ?? []
  if (inCharge && inCharge !== everyone(call).nameOf(call.me.id) && peopleNamed(call, inCharge).people.length)
    return { likely: [inCharge], others: told }
  const asked = comparable(messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? '')
  const { people, words } = readRequest(call, index, { text: asked })
  // "How does Iqbal Rafi stand?" is about a lead, and not about Rafi, who works here
  const stranger = comparable(strangerHandled(turn, undefined) ?? '')
  const isColleague = ({ at, end }: Span) => !stranger.includes(asked.slice(at, end))
  const called = people.filter(isColleague).map(({ text }) => text)
  // "Has Tahmina filed the return?" names her, though the answer lists only the return
  if (!told.length) return called.length ? { likely: called, others: [] } : undefined
  const isUntold = messages.slice(question).some(one => one.who === 'vexo' && one.text.includes(CANT_TELL))
  const named = called.length || !isUntold ? called : calledInShort(call, index, words)
  // "Who is the hiring manager?" (Rafiqul or Sharmin may know), "tell him …", but not "ask him"
  const isForThem = ASKS_THEM.test(text)
  const isSentOn = uses.some(
    ({ skill, values }) =>
      skill === WHOM_TO_ASK && (!values.topic || words.some(saysHim) || (isUntold && !isForThem)),
  )
  // "can I swap Saturday with Hasina?" (ask Nusrat), "ask her": whoever may allow it
  const isToAllow = isForThem && MAY_I.test(asked)
  if (isSentOn && !isToAllow && !TURNS_TO.test(asked)) {
    // "Who sends the size set?" (ask Ayesha), "tell him …": whoever sends it, and that isn't known
    if (WHO_DOES_IT.test(asked)) return undefined
    if (named.length) return { likely: named, others: told, isAside: true }
    const before = justSpokenOf(call, index, { ...turn, messages: messages.slice(0, question + 1) })
    if (before) return before
    // "Any message from Jahanara?" (which conversation?), "what did she say?" (ask Tanvir)
    const earlier = lastNamed(call, index, messages.slice(Math.max(0, question - STILL_SPOKEN_OF), question))
    if (earlier.length) return { likely: earlier, others: told, isAside: true }
    // "What does he want?" of a customer (ask Tanvir), "his phone?": not Tanvir's
    if (words.some(saysHim)) return undefined
    // "Why is the cash box off?" (ask Ayesha), "ask him …": somebody else
    if (!told.some(name => mayBe(call, name, genderSaid(text)))) return undefined
  }
  return spokenOf(call, turn, isToAllow ? [] : named)
}

const CANT_TELL = "I can't tell you that"
const ASKS_THEM = writtenSo('(?<![\\p{L}\\p{M}])(?:ask|jig+[aei]?sh?|জিজ্ঞ)')

/** "How is the winter order?", "ask him for an update": whoever leads it, and not whoever is late with a part of it; of a lead, its seller */
const IN_CHARGE =
  /^- (?:Led by |\[[^\]]+\]\(leads:\d+\) [^\n]*?, with )(\p{Lu}[\p{L}.]+(?: \p{Lu}[\p{L}.]+)+)/mu

/** Whom a question named last that had no answer of its own */
function lastNamed(call: ReadCall, index: SkillIndex, messages: Said[]) {
  for (const { who, text } of messages.toReversed()) {
    const { people } =
      who === 'person' ? readRequest(call, index, { text: comparable(text) }) : { people: [] }
    if (people.length) return people.map(one => one.text)
  }
  return []
}

/** "Who can help me?", "kake bolbo?" ask for just that person. */
const TURNS_TO = writtenSo(
  '(?<!\\p{L})(?:whom?(?: else)? (?:do|should|shall|can|could|must|may|might|would|will|to|knows?|handles?|helps?|looks?|is (?:responsible|in charge))(?!\\p{L})|(?:kake|kar kachh?e)(?!\\p{L}))|কাকে|কার কাছে',
)

const MAY_I = writtenSo(
  '^(?:(?:and|so) )?(?:(?:can|may|could) i |am i allowed to )|(?<![\\p{L}\\p{M}])(?:par(?:i|bo)|পারি|পারবো?) (?:ki|naki|কি|নাকি)[^\\p{L}\\p{M}]*$',
)

const WHO_DOES_IT = writtenSo(
  '^(?:(?:and|so) )?who(?:se)? |(?<![\\p{L}\\p{M}])(?:ke|কে) [\\p{L}\\p{M}]+[^\\p{L}\\p{M}]*$',
)

/** Whose profile lies open: “she” is them, until others were spoken of there. */
function personShown(call: ReadCall, turn: Turn, asked: Asked) {
  const id = asked.page?.page === 'people.profile' ? asked.page.params.id : undefined
  const { list, nameOf } = everyone(call)
  if (!id || !list.some(one => one.id === id)) return undefined
  return { name: nameOf(id), isNew: isNewPage(turn, asked) }
}

export function personIn(call: ReadCall, skills: Skill[], uses: Use[]) {
  for (const { skill, values } of uses.toReversed())
    for (const [name, { kind }] of slotsOf(skills.find(one => one.name === skill))) {
      const value = values[name]
      if (typeof value !== 'string' || value === 'me') continue
      // who was only searched for was meant, too
      if (kind === 'person' || (skill === 'find' && peopleNamed(call, value).people.length === 1))
        return value
    }
  return undefined
}
