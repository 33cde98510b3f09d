import { weekStart } from '../../../../model/dates'
import { groupBy } from '../../../../model/group-by'
import { remembered, rememberedBy } from '../../../../model/remembered'
import type { Skill, Slot } from '../../../kernel/skill'
import type { Clock } from '../days/named-days'
import { daysIn } from '../days/read-days'
import { asks, comparable, isOwn, mayBeSame, saysLittle, soundOf, type Word, wordsOf } from './read-words'
import { isSlip, withoutOne } from './slips'

/** One way in which people ask for a skill. */
export interface Phrase {
  skill: Skill
  /** its words in their order, with the names of what stands between them */
  parts: (Word | string)[]
  words: Word[]
  stems: ReadonlySet<string>
  /** days that belong to it, as in "Who joined this month?" */
  days: string[]
  /** it names whose, as in "Fix {who}'s attendance": nothing of one's own */
  isOfOther: boolean
  weight: number
}

/** All skills by the words that people ask for them with. */
export interface SkillIndex {
  phrasesOf: ReadonlyMap<Skill, Phrase[]>
  /** all words of a skill's phrases, and of what people often name for it */
  wordsOf: ReadonlyMap<Skill, ReadonlySet<string>>
  /** the kinds of things that a word names: "VAT" is a filing */
  kindsOf: ReadonlyMap<string, readonly string[]>
  /** many ask for it with "my": where nobody is named, it's about whoever asks */
  isForAsker(skill: Skill): boolean
  /** phrases that hold a word */
  with(stem: string): readonly Phrase[]
  /** how much a word tells of what is wanted, from 0 to 1; `stem` is what it was meant to be */
  weightOf(word: Word, stem?: string): number
  /** other forms of a Bangla verb that nobody has in this one: "dhuklo" is a form of ঢুকেছি */
  formsOf(word: Word): readonly string[]
  /** what a typed word may be among the words of all phrases: written in the other script, or with a slip */
  meant(word: Word): readonly string[]
}

const built = new WeakMap<readonly Skill[], SkillIndex>()

/** Built once for a set of skills. */
export function indexOf(skills: readonly Skill[]): SkillIndex {
  const index = built.get(skills) ?? build(skills)
  built.set(skills, index)
  return index
}

/** What a word tells that no phrase has. */
const UNKNOWN = 0.6

function build(skills: readonly Skill[]): SkillIndex {
  const phrases = skills.flatMap(skill => [...skill.asked, skill.title].map(text => readPhrase(skill, text)))
  const holding = new Map<string, Phrase[]>()
  const typedAs = new Map<string, string>()
  for (const phrase of phrases)
    for (const { stem, typed } of phrase.words) {
      typedAs.set(typed, stem)
      const others = holding.get(stem)
      if (!others) holding.set(stem, [phrase])
      else if (others.at(-1) !== phrase) others.push(phrase)
    }

  const named = skills.flatMap(skill =>
    Object.values<Slot>(skill.takes).flatMap(slot =>
      (slot.such ?? [])
        .flatMap(text => wordsOf(comparable(text)))
        // "tax paid for suppliers" is a cost, "paid" isn't
        .filter(word => !saysLittle(word) && !word.isPast)
        .map(word => ({ ...word, skill, kind: kindNamed(slot) })),
    ),
  )
  for (const { typed, stem } of named) typedAs.set(typed, stem)
  const kindsOf = new Map(
    Array.from(
      groupBy(named, ({ stem }) => stem),
      ([stem, all]) => [stem, [...new Set(all.map(({ kind }) => kind))]],
    ),
  )

  const most = Math.log(1 + skills.length)
  const rarity = new Map(
    Array.from(holding, ([stem, found]) => {
      const known = new Set(found.map(({ skill }) => skill)).size
      return [stem, Math.max(0.25, Math.log(1 + skills.length / known) / most)]
    }),
  )
  const weightOf = (word: Word, stem = word.stem) =>
    saysLittle(word) ? 0.08 : asks(word) ? 0.3 : (rarity.get(stem) ?? UNKNOWN)
  for (const phrase of phrases) phrase.weight = phrase.words.reduce((sum, word) => sum + weightOf(word), 0)

  const heard = new Map<string, { written: string; stem: string }[]>()
  for (const [typed, stem] of typedAs)
    for (const written of new Set([typed, stem])) {
      const { script, sounds } = soundOf(written)
      const key = `${script === 'latin' ? 'bangla' : 'latin'} ${sounds}`
      if (sounds) heard.set(key, [...(heard.get(key) ?? []), { written, stem }])
    }
  const soundingLike = (word: string) => {
    const { script, sounds } = soundOf(word)
    const alike = heard.get(`${script} ${sounds}`) ?? []
    return alike.filter(({ written }) => mayBeSame(word, written)).map(({ stem }) => stem)
  }
  /** "Comision", "nambar": English as it sounds */
  const misspelt = ({ typed }: Word) => {
    const { script, sounds } = soundOf(typed)
    if (script !== 'latin' || sounds.length < 4) return []
    // the words of one script are kept under the other, where they are looked for
    const alike = (heard.get(`bangla ${sounds}`) ?? []).filter(
      ({ written }) => written[0] === typed[0] && Math.abs(written.length - typed.length) < 3,
    )
    return [...new Set(alike.map(({ stem }) => stem))]
  }
  /** "office" is অফিস as well */
  const alsoIn = remembered((stem: string) => (soundOf(stem).sounds.length > 2 ? soundingLike(stem) : []))
  const forms = new Map<string, string[]>()
  for (const [typed, stem] of typedAs) {
    const root = /^[\u0980-\u09ff]/.test(typed) && rootOf(typed)
    if (root) forms.set(root, [...new Set([...(forms.get(root) ?? []), stem])])
  }
  const slips = slipsOf(typedAs)
  const little = new Set(phrases.flatMap(({ words }) => words.filter(saysLittle).map(({ stem }) => stem)))
  const phrasesOf = groupBy(phrases, ({ skill }) => skill)
  const namedFor = groupBy(named, ({ skill }) => skill)
  return {
    phrasesOf,
    wordsOf: new Map(
      Array.from(phrasesOf, ([skill, own]) => [
        skill,
        new Set([
          ...own.flatMap(({ stems }) => [...stems]),
          ...(namedFor.get(skill) ?? []).map(({ stem }) => stem),
        ]),
      ]),
    ),
    kindsOf,
    isForAsker(skill) {
      const own = phrasesOf.get(skill) ?? []
      return own.filter(({ words }) => words.some(isOwn)).length > own.length / 4
    },
    formsOf: ({ typed }) => {
      const root = rootOf(typed)
      return root ? (forms.get(root) ?? []) : []
    },
    with: stem => holding.get(stem) ?? [],
    weightOf,
    meant: rememberedBy(
      ({ typed }) => typed,
      (word: Word) => {
        if (holding.has(word.stem) || kindsOf.has(word.stem)) return [word.stem, ...alsoIn(word.stem)]
        // all forms of those are known
        if (asks(word)) return []
        const spelled = [word.typed, word.stem, word.typed.replace(BANGLA_ENDING, '')]
        const alike = [...new Set([...spelled.flatMap(soundingLike), ...(ONE_SOUND.get(word.typed) ?? [])])]
        const slipped = alike.length ? alike : slips(word)
        const known = slipped.length ? slipped : misspelt(word)
        // "sorry" sounds like শেয়ার, and has nothing to do with shares
        return saysLittle(word) ? known.filter(stem => little.has(stem)) : known
      },
    ),
  }
}

/** "Carton niye ki bolse": one sound alone is that of many words. */
const ONE_SOUND = new Map(
  Object.entries({
    niye: wordsOf(comparable('নিয়ে')).map(({ stem }) => stem),
  }),
)

/** Skills that take the same things share their list. */
export const kindNamed = ({ such }: Slot) => (such ? `{${such[0]}}` : '{named}')

/** How the root of a Bangla verb sounds, whatever form it has; one sound alone may be any. */
function rootOf(typed: string) {
  const root = typed.replace(VERB_ENDING, '')
  const { sounds } = soundOf(root)
  return root !== typed && sounds.length > 1 ? sounds : ''
}

const VERB_ENDING =
  /(?<=^[a-z]{2,})(?:[ie]?(?:chh?|s)(?:i|e|en|ilo|ilam|ilen)|lam|len|lo|be|ben|bo)$|(?<=^[\u0980-\u09ff]{2,})ে?(?:ছি|ছে|ছেন|ছিল|ছিলাম|ছিলেন|লাম|লেন|লো?|বে|বেন|বো?)$/

/** "Kagojer", "soptaher" */
const BANGLA_ENDING = /(?<=^[a-z]{4,})(?:er|ke|te|gulo|gula)$/

/** Only where days stand in a phrase is asked, not which they are. */
const ANY_TIME: Clock = { today: '2026-01-01', weekStart, isOpen: () => true }

export function readPhrase(skill: Skill, asked: string): Phrase {
  const text = comparable(asked)
  const days = daysIn(text, ANY_TIME)
  const isDay = ({ at }: Word) => days.some(day => day.at <= at && at < day.end)
  const slots = Array.from(text.matchAll(/\{(\w+)\}/g), ({ 1: name = '', index }) => ({ name, at: index }))
  const parts = wordsOf(text)
    .filter(word => !isDay(word))
    .map(word => slots.find(({ at }) => at === word.at - 1)?.name ?? word)
    .filter((part, place, all) => typeof part === 'string' || !leadsToDays(skill, part, all[place + 1]))
  const words = parts.filter(part => typeof part !== 'string')
  return {
    skill,
    parts,
    words,
    stems: new Set(words.map(({ stem }) => stem)),
    days: days.map(({ at, end }) => daysSaid(text.slice(at, end))),
    isOfOther: slots.some(
      ({ name, at }) =>
        (skill.takes[name] as Slot | undefined)?.kind === 'person' &&
        WHOSE.test(text.slice(at + name.length + 2)),
    ),
    weight: 0,
  }
}

const WHOSE = /^(?:'s|-?\s?এর)(?![\p{L}\p{M}])/u

/** The same for "this week" and "ei soptahe". */
export const daysSaid = remembered((text: string) => daysIn(text, ANY_TIME)[0]?.label ?? text.toLowerCase())

/** In requests that word is a part of the days. */
function leadsToDays({ takes }: Skill, { typed }: Word, next: Word | string | undefined) {
  const kind = typeof next === 'string' ? (takes[next] as Slot | undefined)?.kind : undefined
  return /^(days?|month)$/.test(kind ?? '') && /^(in|on|for|from|during|since|of|by)$/.test(typed)
}

/**
 * What a word with one slip is meant to be. One wrong letter is forgiven in long words only: a lease is no leave.
 */
function slipsOf(typedAs: ReadonlyMap<string, string>) {
  const shortened = new Map<string, string[]>()
  for (const word of typedAs.keys())
    if (word.length > 4 && /^[a-z]+$/.test(word))
      for (const less of withoutOne(word)) shortened.set(less, [...(shortened.get(less) ?? []), word])
  return ({ typed, stem }: Word) => {
    // a longer one is no word with a slip
    if (!/^[a-z]{4,40}$/.test(typed)) return []
    const meant = [typed, stem].flatMap(each =>
      [
        ...(shortened.get(each) ?? []),
        ...withoutOne(each).flatMap(less => [less, ...(shortened.get(less) ?? [])]),
      ].flatMap(word => {
        const is = typedAs.get(word)
        return is && word.length > 4 && isSlip(each, word) ? is : []
      }),
    )
    return [...new Set(meant)]
  }
}
