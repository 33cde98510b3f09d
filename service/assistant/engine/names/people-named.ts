import { groupBy } from '../../../../model/group-by'
import { isTitleOfName, mayBeTitle } from '../../../../model/names'
import { isOnStaff, type Person } from '../../../../model/people/person'
import type { ReadCall } from '../../../kernel/call'
import { keptWhile } from '../../../kernel/kept-while'
import { mayCall } from '../../../kernel/rights'
import type { Rec } from '../../../kernel/store/kind'
import { wordsIn } from '../../../kernel/store/letters'
import { everyone, People } from '../../../people'
import { namedTogether } from '../messages/tellings'
import { asks, isOwn, MOST_NAMED, saysLittle, soundOf, type Word } from '../reading/read-words'
import { isSlip } from '../reading/slips'
import type { Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import { isRole } from './called-by-role'
import { standsAsName } from './name-or-word'

type Somebody = Readonly<Rec<Person>>

/**
 * People by each word of their names: a request is held against it word by word, however many work here. `given` leaves out what
 * they call themselves, which is theirs to choose: nobody may take others' messages by it.
 */
const names = keptWhile([People], call => {
  const { list } = everyone(call)
  return {
    all: byTheirWords(list, ({ name, preferredName }) => `${name} ${preferredName}`),
    given: byTheirWords(list, ({ name }) => name),
  }
})

type Names = ReturnType<typeof byTheirWords>

function byTheirWords(people: readonly Somebody[], nameOf: (one: Somebody) => string) {
  const byWord = new Map<string, Somebody[]>()
  for (const person of people)
    for (const word of new Set(wordsIn(nameOf(person)))) {
      if (isTitleOfName(word)) continue
      const others = byWord.get(word)
      if (others) others.push(person)
      else byWord.set(word, [person])
    }
  let bySound: Map<string, string[]> | undefined
  return {
    byWord,
    heardAs(sounds: string) {
      bySound ??= groupBy([...byWord.keys()], word => soundOf(word).sounds)
      return bySound.get(sounds) ?? []
    },
  }
}

/** Who calls themselves “Boss” or “HR” isn't whoever others mean by it. */
const namesFor = (call: ReadCall, word: string) =>
  names(call)[withoutEnding(word).some(one => isRole(call, one)) ? 'given' : 'all']

interface Found {
  people: Somebody[]
  /** it is spelled as they spell it */
  isSure: boolean
  /** or may be another name, which only sounds like theirs: "Salim" for Salma */
  isOther?: boolean
}

/** Who is meant by a name, a part of it, or an id. */
export function peopleNamed(call: ReadCall, typed: string): Found {
  if (!mayCall(call, call.me, 'people.dir')) return { people: [], isSure: true }
  const { list, byId, nameOf } = everyone(call)
  const known = byId.get(typed)
  if (known) return { people: known.removed ? [] : [known], isSure: true }
  const parts = wordsIn(typed.replace(/['’]s?$/, ''))
  const asked = parts.filter(word => !(ADDRESSING.has(word) || PLURAL.test(word) || isBeforeName(call, word)))
  const words = asked.length ? asked : parts
  if (!words.length) return { people: [], isSure: true }

  const isSpelledSo = (person: Somebody) => words.every(word => isSpelledFor(person, word))
  const { found, by } = search(words, word => namesFor(call, word))
  const people = still([...new Set([...bearersOf(call, words, found), ...found])])
  const [only, ...others] = people
  if (!only) {
    const offered = typed.includes('(') ? list.filter(({ id }) => nameOf(id) === typed.trim()) : []
    return { people: offered, isSure: true }
  }
  const isSure = by === exactly
  if (!others.length)
    return { people, isSure, ...(by === asHeard && !isSpelledSo(only) && { isOther: true }) }
  // as it was offered to them, or all of a name that is also part of others
  const whole = typed.trim().toLowerCase()
  const called = people.filter(
    ({ id, name }) => nameOf(id).toLowerCase() === whole || name.toLowerCase() === whole,
  )
  return { people: called.length ? called : people, isSure }
}

/** Whose names have all of these words, as exactly as anybody's. */
function search(words: string[], namesFor: (word: string) => Names) {
  for (const by of [exactly, asHeard, beginning]) {
    const found = still(everybodyWith(words.map(word => by(namesFor(word), word))))
    if (found.length) return { found, by }
  }
  return { found: [], by: undefined }
}

/** Where somebody found may only call themselves so: whoever would be meant without them, as হাসিনা is also Hasina. */
function bearersOf(call: ReadCall, words: string[], people: Somebody[]) {
  if (!people.some(({ preferredName }) => preferredName)) return []
  const { found, by } = search(words, () => names(call).given)
  if (by === beginning) return found.length > 1 ? [] : found
  return found.filter(person => words.every(word => isSpelledFor(person, word)))
}

/** Whose name, or how it begins, was most likely meant where a letter is wrong: "jahanra", "mizn" */
export const namedAlike = (call: ReadCall, typed: string) =>
  mayCall(call, call.me, 'people.dir')
    ? still([
        ...new Set(
          [...names(call).given.byWord].flatMap(([name, people]) =>
            name.length > SHORT && isSlip(typed.toLowerCase(), name.slice(0, typed.length + 1)) ? people : [],
          ),
        ),
      ])
    : []
/** With one letter wrong, a short name is another. */
const SHORT = 4

const isBeforeName = (call: ReadCall, word: string) =>
  isTitleOfName(word) || (mayBeTitle(word) && !namesFor(call, word).byWord.has(word))

/** As long as a person's name may be. */
const LONGEST_NAME = 120

/** Where names stand in a request. */
export function namesIn(
  call: ReadCall,
  text: string,
  words: Word[],
  {
    isOther,
    isKnown,
    isCommon,
    isEnglish,
  }: Record<'isOther' | 'isKnown' | 'isCommon' | 'isEnglish', (word: Word) => boolean>,
) {
  if (!mayCall(call, call.me, 'people.dir')) return []
  const found: { text: string; at: number; end: number }[] = []
  /** "Shakil Ahmed" is nobody here, though Tanvir Ahmed is. */
  const isOfStranger = (word: Word, before: Word | undefined) =>
    before !== undefined &&
    before.typed.length > 2 &&
    !isBeforeName(call, before.typed) &&
    /^\s$/.test(text.slice(before.end, word.at)) &&
    !isOther(before) &&
    !isCommon(before) &&
    // "Faisal Chowdhury" is no Chowdhury here, though a word that people use sounds like Faisal
    (!isKnown(before) || /^[\p{Lu}\u0980-\u09ff]/u.test(text.slice(before.at))) &&
    !isName(before) &&
    !namedFirst(call, word.typed)
  // বানান, which is how a word is spelled, sounds like Banu
  const isName = (word: Word) => {
    const { typed } = word
    const known = namesFor(call, typed)
    return (
      exactly(known, typed).length > 0 ||
      (!isCommon(word) && (isBangla(typed) ? asHeard(known, typed) : alike(known, typed)).length > 0) ||
      (isBangla(typed) && isPutAsName(word) && asHeard(known, typed).some(one => isSpelledFor(one, typed)))
    )
  }
  const isPutAsName = (word: Word) =>
    standsAsName(text, words, words.indexOf(word), {
      hasCase: !isBangla(word.typed) && !namesFor(call, word.typed).byWord.has(word.typed),
      isEnglish: isEnglish(word),
    })
  /** Baki is also what is left, and Din a day: then the place in the sentence tells. */
  const isMeant = (word: Word, next: Word | undefined) => {
    if (!isOther(word) && !isCommon(word)) return true
    const isWhole = next && /^\s$/.test(text.slice(word.end, next.at)) && isName(next)
    return (
      (isWhole && peopleNamed(call, text.slice(word.at, next.end)).people.length > 0) || isPutAsName(word)
    )
  }
  /** "Mizan bhai", "Engr. Mizan", "tell Mizan …", "Mizan ke bolen …" is Mizanur, where only one is called so. */
  const isCalled = (word: Word, next: Word | undefined, before: Word | undefined) => {
    const isTold =
      ADDRESSES.test(before?.typed ?? '') ||
      TO_WHOM.test(next?.typed ?? '') ||
      TASK_FOR.test(text.slice(0, word.at)) ||
      A_TASK.test(text.slice(word.end))
    return (
      // "Tania Sultana ke call korlam" is no Shirin Sultana
      !(isName(word) && isOfStranger(word, before)) &&
      (ADDRESSED.test(next?.typed ?? '') ||
        isBeforeName(call, before?.typed ?? '') ||
        ((isTold || isAskedNext(word) || isListed(word)) && !isCommon(word) && !isOther(word))) &&
      beginning(namesFor(call, word.typed), word.typed).length === 1
    )
  }
  /** "Is Delwar in?", "and habib?", "ar rafiq er?" */
  const isAskedNext = ({ at, end }: Word) =>
    JUST_GOES_ON.test(text.slice(0, at)) && ONLY_THEIRS.test(text.slice(end))
  /** "Are Nusrat, Rubel and mizan in?": two names, and then one more */
  const isListed = ({ at, typed }: Word) => {
    const before = found.at(-1)
    return typed.length >= SHORT && before !== undefined && LISTED_WITH.test(text.slice(before.end, at))
  }
  /** "Tell Nusrat, tanvr and Habib to come": whoever isn't found in such a list is asked for, and never a part of what the first reads. */
  const isToldAsWell = (word: Word) => {
    const [first] = found
    return (
      first !== undefined &&
      TELLS_LAST.test(text.slice(0, first.at)) &&
      namedTogether(text, [...found, { text: word.typed, at: word.at, end: word.end }]).length >
        found.length &&
      !(isCommon(word) || isOther(word)) &&
      (beginning(namesFor(call, word.typed), word.typed).length > 0 ||
        (!isKnown(word) && namedAlike(call, word.typed).length > 0))
    )
  }
  let last: Word | undefined
  let stranger: Word | undefined
  /** "Engr. Md." before a name */
  let titled: { at: number; end: number } | undefined
  for (const [place, word] of words.entries()) {
    if (found.length === MOST_NAMED) break
    const before = found.at(-1)
    const title = titled && /^[\s.:]*$/.test(text.slice(titled.end, word.at)) ? titled : undefined
    titled = isBeforeName(call, word.typed) ? { at: title?.at ?? word.at, end: word.end } : undefined
    if (titled) {
      last = word
      continue
    }
    const at = title?.at ?? word.at
    // "Tanvir bhai ke bolo", "Farhana apar number"
    if (last && before?.end === last.end && ADDRESSED.test(word.typed)) {
      before.end = word.end
      last = word
      continue
    }
    // "Nur Jahan Begum" is no Begum here, as she is no Jahan
    const isStillStranger =
      last !== undefined &&
      last === stranger &&
      isName(word) &&
      /^\s$/.test(text.slice(last.end, word.at)) &&
      !namedFirst(call, word.typed)
    if (isStillStranger || (isName(word) && isOfStranger(word, last))) stranger = word
    if (isStillStranger) {
      last = word
      continue
    }
    if (isName(word) && last && before?.end === last.end && /^[\s.]+$/.test(text.slice(last.end, word.at))) {
      // "Karim Rahim" may be two people, or one
      const both = text.slice(before.at, word.end)
      if (both.length <= LONGEST_NAME && peopleNamed(call, both).people.length)
        Object.assign(before, { text: both, end: word.end })
      else if (isMeant(word, words[place + 1])) {
        if (namedFirst(call, word.typed))
          found.push({ text: text.slice(word.at, word.end), at: word.at, end: word.end })
        else {
          // nor is "Rokeya Begum" Rokeya Parvin
          found.pop()
          stranger = word
        }
      }
    } else if (
      isCalled(word, words[place + 1], words[place - 1]) ||
      isToldAsWell(word) ||
      (isName(word) && (title || isMeant(word, words[place + 1])) && !isOfStranger(word, last))
    )
      found.push({ text: text.slice(at, word.end), at, end: word.end })
    last = word
  }
  /** "সুলতানা রাজিয়াকে": nobody here has Sultana for a first name, and nobody is called Razia. */
  const isLastOfStranger = (at: number, end: number) => {
    const next = words.find(word => word.at === end + 1)
    return (
      next !== undefined &&
      CALLED_ON.test(text.slice(next.at)) &&
      ![isName, isKnown, isCommon, isOther].some(is => is(next)) &&
      !ADDRESSED.test(next.typed) &&
      !/\s/.test(text.slice(at, end)) &&
      !namedFirst(call, text.slice(at, end))
    )
  }
  const { nameOf } = everyone(call)
  const people = found.filter(({ at, end }) => {
    if (isLastOfStranger(at, end)) return false
    const behind = text.slice(end, end + NEAR)
    const isTeamTold = (TELLS_LAST.test(text.slice(0, at)) && TEAM.test(behind)) || TO_TEAM.test(behind)
    return !OF_FIRM.test(behind) && !isTeamTold
  })
  return people.map(({ text: typed, at, end }) => {
    const { people, isOther } = peopleNamed(call, typed)
    const [only, ...others] = people
    return { text: only && !others.length && !isOther ? nameOf(only.id) : typed, at, end }
  })
}

/** What is done to somebody, or theirs */
const CALLED_ON = writtenSo('^[\\p{L}\\p{M}]{3,}?(?: ?(?:ke|er)|কে|ের|র)(?![\\p{L}\\p{M}])')
const LISTED_WITH = writtenSo('^(?:, ?|,? (?:and|n|&|ar|r|o|আর|ও|এবং) )$')
const JUST_GOES_ON = writtenSo('^(?:and|what about|how about|ar|r|আর) $')
const ONLY_THEIRS = writtenSo("^(?:'?s| ?e?r| ?এর)?[^\\p{L}\\p{M}\\p{N}]*$")

/** "New task for mizan: …", "give mizan a task: …" */
const TASK_FOR = /^.{0,20}\b(?:task|item|to-?do) for $/i
const A_TASK = /^ an? (?:new )?(?:task|to-?do|job)\b/i

/** "Karim & Sons", "Rahman Traders": a firm, though somebody here is called so. */
const OF_FIRM =
  /^\s+(?:(?:&|and|n|এন্ড|অ্যান্ড|এণ্ড)\s+(?:sons?|bro(?:ther)?s|co|company|সন্স|ব্রাদার্স|কোং)|traders?|enterprises?|ltd|limited|brothers|industries|ট্রেডার্স|এন্টারপ্রাইজ|লিমিটেড|ব্রাদার্স)(?![\p{L}\p{M}])/iu
const NEAR = 20

/** "Tell Arif's team to join", "arif er team ke bolo": what they are told isn't for him. */
const TELLS_LAST = /(?:^|\s)(?:tell|message|msg|text|inform|notify|ask|remind|let)\s+$/i
const TEAM = /^['’]s (?:team|line|people|crew)(?!\p{L})/iu
const TO_TEAM = /^(?:['’]s| e?r| এর)? (?:team|line|টিম|লাইন) ?(?:ke|কে)(?![\p{L}\p{M}])/iu

/** "Is my boss on leave?", "boss er number": whoever that is. "Who is my manager?" asks for nothing else. */
export function ownManagerIn(call: ReadCall, words: Word[]) {
  const place = words.findIndex(
    ({ stem }, at) => stem === 'manager' && (words.slice(at - 1, at).some(isOwn) || isNamedAlone(words, at)),
  )
  const manager = words[place]
  const own = words.slice(place - 1, place).find(isOwn)
  const rest = words.filter(word => word !== own && word !== manager)
  // "did my manager approve my leave" is about the leave, "tell my manager that my machine is broken" is for them
  // "tell my supervisor", after what they are to know
  const isTold = ADDRESSES.test(words[place - (own ? 2 : 1)]?.typed ?? '')
  const asksMore =
    isTold ||
    ((rest.some(word => !saysLittle(word) && !asks(word) && !NAME.test(word.typed)) || isIfThere(rest)) &&
      (TO_WHOM.test(words[place + 1]?.typed ?? '') || !rest.some(({ typed }) => MY.test(typed))))
  if (!manager || !asksMore || !mayCall(call, call.me, 'people.dir')) return undefined
  const name = ownManager(call)
  return name ? { text: name, at: (own ?? manager).at, end: manager.end } : undefined
}

export function ownManager(call: ReadCall) {
  const { byId, nameOf } = everyone(call)
  return nameOf(byId.get(call.me.id)?.managerId)
}

/** "The store manager's number", "payroll officer ke bolo": whoever alone has that job. */
export function holderIn(call: ReadCall, text: string): Span | undefined {
  if (!mayCall(call, call.me, 'people.dir')) return undefined
  const typed = text.slice(0, MOST_HELD).toLowerCase()
  for (const [title, holders] of jobHolders(call)) {
    const at = typed.indexOf(title)
    const end = at + title.length
    const [only, ...others] = holders
    if (at < 0 || !only || others.length) continue
    if (BEFORE_HOLDER.test(typed.slice(0, at)) || BEHIND_HOLDER.test(typed.slice(end)))
      return { text: everyone(call).nameOf(only.id), at, end }
  }
  return undefined
}

/** Each job is held against it. */
const MOST_HELD = 300

/** By jobs of more than one word: "accountant" may be any. */
const jobHolders = keptWhile([People], call =>
  groupBy(
    everyone(call).list.filter(person => isOnStaff(person) && person.jobTitle.includes(' ')),
    ({ jobTitle }) => jobTitle.toLowerCase(),
  ),
)

const BEFORE_HOLDER = /(?:^|\s)(?:of|is|tell|ask|call|message|does|did|has|was) (?:the |our |my )?$/
/** "Accounts officer er post ta kobe bondho hobe" is about the job, whoever has one like it. */
const BEHIND_HOLDER =
  /^(?:'s\b| (?:er|ke) )(?! *(?:job|post|position|vacancy|circular|offer|interview|candidates?|applicants?|application|chakri|niyog|abedon)(?:s|e|er|ta)?\b)/

/** "Bhai, boss er number ta den": not the manager of anything that is named before. */
const isNamedAlone = (words: Word[], place: number) =>
  (/^(?:er|ke|এর|কে)$/.test(words[place + 1]?.typed ?? '') ||
    /^[\u0980-\u09ff]+(?:ের|কে)$/.test(words[place]?.typed ?? '')) &&
  words.slice(0, place).every(word => saysLittle(word) && !OF_OR_ALL.test(word.typed))

const OF_OR_ALL = writtenSo('^(?:er|r|এর|sh?ob|sh?okol|সব|সকল)$')

/** "Is my boss in today?", "amar supervisor ki aj ache?": they know who it is. */
const isIfThere = (words: Word[]) =>
  (words[0]?.typed === 'is' || words.some(({ typed }) => /^(?:a(?:ch?h?|s)en?|আছেন?)$/.test(typed))) &&
  !words.some(({ typed }) => /^(?:who|ke|কে)$/.test(typed))

const NAME = /^(?:name|nam|নাম)$/
const MY = /^(?:my|amar|আমার)$/
const TO_WHOM = /^(?:ke|কে)$/
const ADDRESSES = /^(?:tell|message|msg|text|inform|notify|ask|remind|let)$/

/** "Lead gula Tasnim ke dao": it ends the word before the name. */
const PLURAL = /^(?:gul[aoi]|গুল[াোি])$/

const ADDRESSING = new Set(
  'bhai vai bhaiya apa apu sir saheb shaheb madam mam ভাই আপা আপু স্যার সাহেব ম্যাডাম'.normalize('NFKC').split(' '),
)

/** The same behind a name, with the endings that names get */
const ADDRESSED = new RegExp(
  `^(?:${[...ADDRESSING].join('|')})(?:s|r|er|yer|ke|র|ের|য়ের|কে)?$`.normalize('NFKC'),
)

export const isAddressing = (word: string) => ADDRESSED.test(word)

/** "হারুন সাহেবের সাথে", "azad bhai er sathe": a name without how people politely go on with it */
export const withoutAddressing = (name: string) =>
  name.replace(ADDRESSED_BEHIND, '').replace(TITLE_FIRST, '').trim() || name
const TITLE_FIRST = writtenSo('^(?:doctor|ডাক্তার|ডাঃ|ডা[.:]?) (?=\\S)')
const ADDRESSED_BEHIND = writtenSo(
  `(?:(?<=\\S) (?:${[...ADDRESSING].join('|')})(?:r|er|yer|ke|র|ের|য়ের|কে)?)?(?: (?:er|r|ke|এর|কে))?(?: (?:sh?athe|sh?onge|সাথে|সঙ্গে))?$`,
)

const isBangla = (word: string) => /^[\u0980-\u09ff]/.test(word)

/** Whether somebody is called so by their first name. */
export function namedFirst(call: ReadCall, word: string) {
  const sounds = withoutEnding(word).map(each => soundOf(each).sounds)
  return asHeard(namesFor(call, word), word).some(({ name, preferredName }) =>
    [name, preferredName].some(each => sounds.includes(soundOf(wordsIn(each)[0] ?? '').sounds)),
  )
}

/** With the endings that names get in a sentence: "Karims", "Karimer", "করিমের", "করিমেরটা". */
function withoutEnding(word: string) {
  const endings = isBangla(word) ? /(?:(?:ের|র)টা|ের|কে|র)$/ : /(?:e?rta|s|er|ke|r)$/
  const plain = word.replace(endings, '')
  return plain.length > 2 && plain !== word ? [word, plain] : [word]
}

const exactly = ({ byWord }: Names, word: string) =>
  withoutEnding(word)
    .map(each => byWord.get(each) ?? [])
    .find(people => people.length) ?? []

const plain = (typed: string) => typed.replaceAll('sh', 's').replaceAll('ee', 'i').replaceAll('oo', 'u')
/** "Moriyam" for Moriom, "Hasena" for Hasina */
const asSaid = (typed: string) =>
  plain(typed)
    .replaceAll(/iy(?=[ao])|e/g, 'i')
    .replaceAll('o', 'a')

/** Whether a word that sounds like a part of their name is that one, its vowels and a slip considered. */
export const isSpelledFor = (
  { name, preferredName }: Pick<Somebody, 'name' | 'preferredName'>,
  typed: string,
) =>
  wordsIn(`${name} ${preferredName}`).some(own =>
    withoutEnding(typed).some(
      word =>
        soundOf(word).sounds === soundOf(own).sounds &&
        endsInVowel(word) === endsInVowel(own) &&
        (isBangla(word) === isBangla(own)
          ? asSaid(word) === asSaid(own) || (word.length !== own.length && isSlip(word, own))
          : haveSameVowels(word, own)),
    ),
  )

/** সেলিম isn't Salma: each vowel that is written in Bangla is heard in the other as well, where an "a" or "o" may be left out. */
function haveSameVowels(word: string, other: string) {
  const [bangla, latin] = isBangla(word) ? [word, other] : [other, word]
  const written = [...bangla.replace(/^ই(?=য)/, '')].flatMap(letter => HEARD_AS[letter] ?? [])
  const heard = plain(latin)
    .replaceAll('o', 'a')
    .replace(/(?<![aeiou])y$/, 'i')
    .replaceAll(/[^aeiu]/g, '')
  return new RegExp(`^[ae]*${written.map(vowel => `[${vowel}][ae]*`).join('')}$`).test(heard)
}

/** An "e" is written for several: আক্তার is Akter, সেলিম is Salim. */
const HEARD_AS: Record<string, string | undefined> = {
  ...{ আ: 'ae', 'া': 'ae', 'ো': 'ae', ও: 'ae', 'ৌ': 'ae' },
  ...{ ই: 'ie', ঈ: 'ie', 'ি': 'ie', 'ী': 'ie', 'ৈ': 'ie', 'ে': 'aie', এ: 'aie' },
  ...{ উ: 'u', ঊ: 'u', 'ু': 'u', 'ূ': 'u' },
}

/** "Shumi" and "Sumee" for Sumi, and "Jamal" for জামাল: letters that people choose as they like */
function alike({ byWord, heardAs }: Names, word: string) {
  return withoutEnding(word).flatMap(each => {
    const { sounds } = soundOf(each)
    const heard = heardAs(sounds)
    const same = heard.filter(
      name => plain(name) === plain(each) || (sounds.length > 2 && isInBangla(name, each)),
    )
    // with two consonants, Roni isn't Rani
    const close =
      same.length || sounds.length < 3 ? same : heard.filter(name => asSaid(name) === asSaid(each))
    return close.flatMap(name => byWord.get(name) ?? [])
  })
}

/** "Raheem" for Rahim, or রহিম. */
function asHeard(known: Names, word: string) {
  const spelled = [exactly, alike].map(find => find(known, word)).find(people => people.length)
  if (spelled) return spelled
  const { byWord, heardAs } = known
  const heard = withoutEnding(word).map(each => {
    const { script, sounds } = soundOf(each)
    if (sounds.length < (script === 'latin' ? 3 : 2)) return []
    const close = heardAs(sounds).filter(
      name =>
        script === 'bangla' ||
        (name[0] === each[0] && Math.abs(name.length - each.length) < 3 && !isOfWoman(name, each)),
    )
    // হাসিনা is Hasina before she is Hossain
    const ending = close.filter(name => endsInVowel(name) === endsInVowel(each))
    // বয়লার is no Babul: with few consonants, the ending has to tell
    return ending.length || sounds.length < 3 ? ending : close
  })
  return (heard.find(found => found.length) ?? []).flatMap(name => byWord.get(name) ?? [])
}

const isInBangla = (name: string, typed: string) =>
  isBangla(name) &&
  !isBangla(typed) &&
  endsInVowel(name) === endsInVowel(typed) &&
  haveSameVowels(typed, name)

/** Rahim isn't Rahima. */
const isOfWoman = (name: string, typed: string) => name === `${typed}a`

const endsInVowel = (word: string) => /(?:[aeiou\u09be-\u09cc]|[iy]ah)$/.test(word)

function beginning({ byWord }: Names, word: string) {
  if (word.length < 3) return []
  return [...byWord.keys()]
    .filter(
      name =>
        (name.startsWith(word) && !isOfWoman(name, word)) ||
        (isBangla(word) && withoutEnding(word).some(each => isHeardFirst(each, name))),
    )
    .flatMap(name => byWord.get(name) ?? [])
}

/** মিজান for Mizanur */
function isHeardFirst(word: string, name: string) {
  const { sounds } = soundOf(word)
  // হাবিব has three consonants, of which two sound the same
  const consonants = word.match(/[\u0995-\u09b9]/g) ?? []
  if (
    sounds.length < 2 ||
    consonants.length < 3 ||
    isBangla(name) ||
    !soundOf(name).sounds.startsWith(sounds)
  )
    return false
  const begins = Array.from(name, (_, place) => name.slice(0, place + 1))
  return begins.some(each => soundOf(each).sounds === sounds && haveSameVowels(word, each))
}

function everybodyWith([first = [], ...others]: Somebody[][]) {
  const sets = others.map(people => new Set(people))
  return [...new Set(first)].filter(person => sets.every(people => people.has(person)))
}

/** Those who left are meant where nobody else is. */
function still(people: Somebody[]) {
  const here = people.filter(isOnStaff)
  return here.length ? here : people
}
