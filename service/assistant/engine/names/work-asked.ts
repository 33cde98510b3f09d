import type { WorkItem } from '../../../../model/projects/work'
import { remembered } from '../../../../model/remembered'
import { changes } from '../changes'
import type { Use } from '../engine'
import { isKnownWord, likelySkillsFor } from '../learned'
import { WHOM_TO_TELL } from '../messages/passed-on'
import { isWish } from '../reading/is-wish'
import {
  comparable,
  counts,
  meansOther,
  sameInMeaning,
  saysMuch,
  type Word,
  wordsOf,
} from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { isAmong, isTime } from '../reading/spans'
import { tellsToChange } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isHeard } from './meant-by-name'
import { inTitles } from './work-words'

export interface WorkAsked {
  uses: Use[]
  /** whether it is surely meant: all that was said stands in its title, or only this is called by several such words */
  isSure: boolean
  /** whether only this holds all that was said, in its title or the name of its project */
  isOnlyOne: boolean
}

/** "Did Rafiqul close the books of December?" is about that month, and not about the work “Close the books of last month”. */
export function isHeardOfThen({ turn, index, request }: Thinking) {
  const [{ skill, chance } = { skill: undefined, chance: 0 }] = likelySkillsFor(index, request)
  return (
    request.days.length > 0 &&
    chance > BEYOND_DOUBT &&
    skill !== undefined &&
    skill.module !== 'projects' &&
    turn.skills.includes(skill) &&
    slotsOf(skill).some(([, { kind }]) => isTime(kind))
  )
}
const BEYOND_DOUBT = 0.9

/**
 * "Size set ta ki courier e chole geche?", "how far are we with the social audit": where nothing else was understood of who has
 * something, when it is due or whether it's done, how the work stands that is called by most of those words.
 */
export async function workAskedAfter(thinking: Thinking): Promise<WorkAsked | undefined> {
  const { call, turn, index, request } = thinking
  if (isHeardOfThen(thinking)) return undefined
  const said = request.words.filter(word => isTelling(thinking, word))
  const isOther =
    COUNTED.test(request.text) ||
    isOfThing(request.text) ||
    OF_SEVERAL.test(request.text) ||
    (said.length === 1 && WHO_ACTS.test(request.text.slice(0, said[0]?.at))) ||
    (WHO_IS.test(request.text) && !DOES_IT.test(request.text))
  const isAsked = !isOther && (request.isQuestion || HOW_IT_STANDS.test(request.text))
  // "did Hasina read it?" isn't about whatever is to be read
  if (said.length === 1 && OF_IT.test(request.text)) return undefined
  if (!isAsked || !said.length || said.length > MOST_SAID) return undefined
  if (said.some(({ typed }) => typed.length > LONGEST_WORD)) return undefined
  if (tellsToChange(request) || isWish(index, request)) return undefined
  const [byKey, byName, byDate] = ['item_standing', 'project_standing', 'project_dates'].map(name =>
    turn.skills.find(skill => skill.name === name),
  )
  if (!byKey || !byName) return undefined
  // who gave it, how urgent it is
  const asked = Object.fromEntries(
    slotsOf(byKey).flatMap(([name, { form }]) => (form?.test(request.text) ? [[name, request.text]] : [])),
  )
  const boot = await call.ask('projects.boot')
  const projects = boot.projects.filter(({ archived }) => !archived)
  const isIn = said.map(word => remembered((own: string) => wordsOf(own).some(one => isOneWord(word, one))))
  const heldIn = (text: string) => {
    const own = wordsOf(comparable(text)).filter(saysMuch)
    return { own, held: said.filter((_, place) => own.some(({ typed }) => isIn[place]?.(typed))) }
  }
  // "jacket project er deadline kobe", "what is delaying the jacket order?": what one is about stands in its summary
  const [about, ...others] = OF_PROJECT.test(request.text)
    ? projects.filter(({ name, summary }) => heldIn(`${name} ${summary}`).held.length === said.length)
    : []
  if (about && !others.length)
    return { uses: [toUse(byName, { project: about.name })], isSure: true, isOnlyOne: true }
  // "nordhem er jacket kata": of what is named, the project only says where it lies
  const named = new Map(projects.map(({ id, name }) => [id, heldIn(name).held]))
  const places = new Set([...named.values()].flat())
  const ofItem = said.filter(word => !places.has(word))
  const found = (await call.ask('projects.issues', {
    doneDays: LATELY,
    saying: (ofItem.length ? ofItem : said).map(spellingsOf),
  })) as WorkItem[]
  const works = [
    ...projects.map(({ name }) => ({
      ...{ title: name, doer: '', place: [] },
      use: toUse(byName, { project: name }),
    })),
    // "when are the lines installed?" stands with the dates of its project
    ...(byDate ? boot.milestones : []).flatMap(({ name, projectId }) => {
      const project = projects.find(({ id }) => id === projectId)
      return byDate && project
        ? {
            ...{ title: name, doer: '', place: named.get(projectId) ?? [] },
            use: toUse(byDate, { project: project.name, step: name }),
          }
        : []
    }),
    ...found.map(({ key, title, projectId, assigneeName: doer }) => ({
      ...{ title, doer, place: (ofItem.length && named.get(projectId)) || [] },
      use: toUse(byKey, { ...asked, item: key }),
    })),
  ].map(({ title, doer, place, use }) => {
    const { own, held } = heldIn(title)
    return {
      ...{ use, doer },
      held: held.length ? [...new Set([...held, ...place])] : [],
      share: held.length / own.length,
    }
  })
  const most = Math.max(0, ...works.map(({ held }) => held.length))
  const all = works.filter(({ held }) => held.length === most)
  // “the size set” is a piece of work before it is a part of “First size set approved”
  const items = all.filter(({ use }) => use.skill !== byDate?.name)
  const alike = items.length ? items : all
  const [best] = alike
  // "Rubel er training kotodur" isn't about Shirin's, which one word of it names
  const isTheirs =
    !request.people.length ||
    alike.some(({ doer }) => !doer || request.people.some(({ text }) => doer.startsWith(text)))
  const isEnough =
    most > 1 ||
    (isTheirs &&
      (HOW_FAR.test(request.text) ||
        // "shirin er training er kaj ta kobe suru?"
        (request.people.length > 0 && SAYS_WORK.test(request.text)) ||
        (await isOnlyWork(thinking, said))))
  if (!best || 2 * most <= said.length || !isEnough)
    return (await workItself(thinking)) ?? filingCalled(thinking, said)
  const isProject = best.use.skill === byName.name && alike.every(({ share }) => share <= best.share)
  const meant = isProject ? [best] : alike
  return meant.length > MOST_ALIKE
    ? undefined
    : {
        uses: meant.map(({ use }) => (most < said.length ? { ...use, isGuess: true } : use)),
        isSure:
          (most === said.length && (2 * best.share >= 1 || meant.length === 1)) ||
          (most > 1 && 2 * best.share >= 1 && meant.length === 1),
        isOnlyOne: most === said.length && meant.length === 1,
      }
}

/** "Jacket er marker ta kar kache", "can we start cutting or is the marker not ready yet": the marker */
async function workItself({ request: { text }, asIf }: Thinking): Promise<WorkAsked | undefined> {
  const itself = text.replace(BEFORE_ITSELF, '')
  const work = itself === text ? undefined : await workAskedAfter(asIf(itself))
  return work && { ...work, isSure: false, isOnlyOne: false }
}
const BEFORE_ITSELF = writtenSo(
  '^[\\p{L}\\p{M}]+(?: (?:er|r|এর)|ের) (?=[\\p{L}\\p{M}]+ ?(?:ta|টা)(?![\\p{L}\\p{M}]))',
  '|^(?:can|may|should) (?:i|we) [^,;?]+,? or (?=(?:is|are|has|have) )',
)

/** "Who has no ID card?", "I lost mine, who do I tell?", "where is the fire exit?": of the thing itself, and not of work with it. */
export const isOfThing = (text: string) =>
  WHOM_TO_TELL.test(text) || (OF_THING.test(text) && !SAYS_WORK.test(text))
const OF_THING = writtenSo(
  "(?<!\\p{L})(?:how (?:do|can|should) (?:i|we)|where(?:['’]?s)?|who (?:do|should|can) (?:i|we)|(?:i|we)(?:['’]ve| have)? lost|(?:who|which|whose) .{0,60}?(?:no|without|missing|lacks?))(?!\\p{L})",
  '|(?<![\\p{L}\\p{M}])(?:n[ea]i|hara[iy]\\S*|kothay|kib?h?abe|নেই|নাই|হারি\\S*|হারা\\S*|কোথায়|কীভাবে|কিভাবে)(?![\\p{L}\\p{M}])',
)
const SAYS_WORK = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:task|item|work|kaj|কাজ|টাস্ক)(?:s|ta|er|টা|টির?|ের|টার)?(?![\\p{L}\\p{M}])',
)

/** What finds all that may be this word: one wrong letter leaves how it begins or how it ends. */
export const spellingsOf = (word: Word) => [
  ...new Set([
    ...[word.typed, word.stem, ...sameInMeaning(word), inTitles(word) ?? word.typed],
    ...(word.typed.length > 3 ? [word.typed.slice(0, 3), word.typed.slice(-3)] : []),
  ]),
]

/** A single word, such as “training”, is mostly said of something else. */
async function isOnlyWork({ call, index }: Thinking, [word, ...others]: Word[]) {
  if (!word || others.length) return false
  if (!isKnownWord(index, word)) return true
  const { groups } = await call.ask('search.all', word.stem, { limit: 1 })
  return groups.length > 0 && groups.every(({ key }) => key === 'items' || key === 'projects')
}

/** "Has the customs agent been paid?", "did the lease get signed?": looked for among other things, of which none is called so. */
export async function isCalledWorkAlone({ call, turn }: Thinking, [use, ...others]: Use[]) {
  const skill = turn.skills.find(({ name }) => name === use?.skill)
  if (!use || !skill || others.length || changes(call, skill)) return false
  const [typed, ...more] = slotsOf(skill).flatMap(([name, { kind, form }]) =>
    kind === 'text' && !form && use.values[name] ? String(use.values[name]) : [],
  )
  if (!typed || more.length || typed.length > LONGEST_NAME) return false
  const { groups } = await call.ask('search.all', typed, { limit: 1 })
  return groups.length > 0 && groups.every(({ key }) => key === 'items')
}
const LONGEST_NAME = 60

/** "Who has the committee minutes": work as well, though it comes again with each quarter. */
async function filingCalled({ call, turn }: Thinking, said: Word[]): Promise<WorkAsked | undefined> {
  const skill = turn.skills.find(({ name }) => name === 'filing_day')
  const filing = said.map(({ typed }) => typed).join(' ')
  if (!skill || said.length < 2) return undefined
  const { groups } = await call.ask('search.all', filing, { only: 'compliance', limit: 1 })
  return groups.length ? { uses: [toUse(skill, { filing })], isSure: true, isOnlyOne: false } : undefined
}

const [MOST_SAID, LATELY, MOST_ALIKE] = [8, 30, 3]
/** Hardly any title has a longer one, and so many of them can still be searched for together. */
const LONGEST_WORD = 24

export const isTelling = ({ request }: Thinking, word: Word) =>
  word.typed.length > 1 &&
  // what is left of “9,000”
  !/^[0০]+$/.test(word.typed) &&
  saysMuch(word) &&
  !counts(word) &&
  !meansOther(word) &&
  !OF_ANY_WORK.test(word.typed) &&
  !NUMBER.test(word.typed) &&
  !isAmong([...request.days, ...request.people], word)

/** "Push it by two days" isn't about the needles for two months. */
const NUMBER = writtenSo(
  '^(?:one|two|three|four|five|six|seven|eight|nine|ten|ek|dui|tin|char|pa[cn]ch|এক|দুই|তিন|চার|পাঁচ)$',
)

/** A short word is the beginning of many others, and whoever was “marked” late asks for no marks. */
export const isOneWord = (word: Word, own: Word) =>
  !(word.isPast && /[a-z]s$/.test(own.typed)) &&
  (inTitles(word) === own.stem ||
    (word.typed.length > 3 ? isHeard(word, own) : word.typed === own.typed || word.stem === own.stem))

/** “The generator repair” isn't “Compare three offers for generators”, while “the belt replacement” is “Replace the belt”. */
export function isCalledOtherwise(thinking: Thinking, last: Word, own: Word[]) {
  const { words, text } = thinking.request
  const place = words.indexOf(last)
  const [before, next] = [words[place - 1], words[place + 1]]
  const isOther = (word: Word) =>
    isTelling(thinking, word) &&
    !IN_BANGLA.test(word.typed) &&
    !own.some(one => isOneWord(word, one) || hasSameRoot(word, one))
  return (
    (next?.at === last.end + 1 && isOther(next)) ||
    // "the picnic bus booking"
    (before?.end === last.at - 1 && THE.test(text.slice(0, before.at)) && isOther(before))
  )
}
const THE = /(?<!\p{L})(?:the|my|our|an?) (?:\p{L}+ )?$/iu
/** "Likha", "disi", "korbo": what was done with it is part of no name. */
const IN_BANGLA = /[aio\u0980-\u09ff]$/

const hasSameRoot = ({ typed }: Word, own: Word) =>
  typed.length > 6 &&
  own.typed.length > 4 &&
  typed.startsWith(own.typed.slice(0, Math.max(4, own.typed.length - 2)))

/** “Which projects are running?” isn’t about the lease that runs out. */
const OF_SEVERAL = /^(?:which|what) (?:projects|items|tasks)(?!\p{L})/iu

/** What is said of whatever has to be done */
const OF_ANY_WORK = writtenSo(
  '^(?:(?:task|item|work|project|job|kaj|problem|issue|sh?omos+h?a|কাজ|টাস্ক|প্রজেক্ট|প্রকল্প|সমস্যা)(?:s|ta|er|টা|টির?|ের|টার)?',
  '|day|week|date|far|along|going|go(?:es|ne)?|com(?:es?|ing)|stands?|status|update|news|progress|happen(?:ed|ing)|ready|due|deadline|late|finish(?:ed)?|complete[d]?|done|paid|get|got|start(?:s|ed)?|beg[aiu]n(?:s|ning)?|working|handling|doing|responsible|charge|time|already|first|last|next|left|remaining|supposed|planned|expected',
  '|sh?ath?e|sh?onge|সাথে|সঙ্গে|dur|sh?esh|kor(?:s|ch)\\S*|khobor|obostha|agai\\S*|age?iye\\S*|egi?ye\\S*|sh?uru|kina|hat[ei]|dekh\\S*|moto|deri|baki|cho?l\\S*|gech?h?e|gese|ge[cs]h?e|ho[iy]\\S*',
  // what is done with it, which no English title says in Bangla, and how it is handed in
  '|hand|submit(?:ted)?|prep(?:aration|arations|ared)?|prostuti|joma|d(?:ite|ibo|ewa|eya|eoa)|kat(?:a|ar|te)|kena(?:r)?|ban(?:a[a-z]*|iy?e)|(?:patha|laga|sh?ora|bosh?a)(?:no|nor|te)|ghor[ae]r?|tol(?:a|ar|te)|(?:dhuk|pou?chh?)\\S*|arrived?',
  '|প্রস্তুতির?|জমা|দিত[ে]?|দেওয়া|কাটার?|কেনার?|বান[া-ি]\\S*|(?:পাঠা|লাগা|সরা|বসা)নোর?|ঘোরার?|তোলার?|(?:ঢুক|পৌঁছ)\\S*|কতদূর',
  '|দূর|শেষ|শুরু|কিনা|খবর|অবস্থা|এগি\\S*|আগা\\S*|হাতে|দেখ\\S*|মতো?|দেরি|বাকি|চল\\S*|গেছে|গেল|হয়\\S*|হই\\S*|রেডি)$',
)

/** "Where are we with the audit?", "audit er prostuti kemon", "when does cutting begin?": that is asked of work alone. */
const HOW_FAR = writtenSo(
  '^when (?:does|do|did|will|can|is|are) [^?,]{3,60}(?<!\\p{L})(?:start|begin|finish|done|ready|due)(?:s|ed|ning)?(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:kobe(?: theke)?|কবে(?: থেকে)?) [^?,]{3,40} (?:sh?uru|sh?esh|শুরু|শেষ)|',
  "(?<![\\p{L}\\p{M}])(?:where are we (?:with|on)|how far (?:is|are|along)|how(?:['’]?s| is| are) .{2,60} (?:going|coming along)|koto ?dur|prostuti|কত ?দূর|প্রস্তুতি)(?![\\p{L}\\p{M}])",
)

const OF_PROJECT = writtenSo(
  '(?<=\\S )(?:project|order|shipment|প্রজেক্ট|প্রকল্প|অর্ডার|শিপমেন্ট)(?:er|ের|ta|টা)?(?![\\p{L}\\p{M}])',
)

/** "How many", "how much", "কত মিনিট", but not “how far” */
export const COUNTED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:how (?:many|much(?! time)|often)|(?:koto|koy|কত|কয়)(?! ?(?:dur|দূর))(?: ?(?:jon|ta|ti|taka|din|bar|gulo|জন|টা|টি|টাকা|দিন|বার))?|kotogulo)(?![\\p{L}\\p{M}])',
)

const OF_IT = /(?<!\p{L})(?:it|that|this)(?!\p{L})/iu

/** "Who decides?" isn't about whoever has the task “Decide on the picnic”, nor "did he call?" about “Call Shahana”. */
const WHO_ACTS =
  /^(?:(?:and|so) )?(?:who (?:(?:has|did|does)(?: ?n['’]?t| not)? )?|(?:did|has|does|will) (?:s?he|they|any(?:one|body)|some(?:one|body)) )$/i

/** "Who is the fire officer?" asks for nobody's work. */
const WHO_IS = /^who(?:['’]?s| is| are| was) /iu
const DOES_IT = /ing(?!\p{L})| (?:on|with|in|to) |(?:responsible for|in charge of) /iu

/** Without a question mark */
const HOW_IT_STANDS = writtenSo(
  '(?:^|, )(?:and |so |hey )?(?:who(?:se|s)?|when|how|where|why|is|are|has|have|did|was|were|will|by when|till when|until when|status|any (?:news|update))(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:ke|kar|kobe|kokhon|kothay|koto dur|kotodur|keno|ki|kina|naki|kober|kemon|কে|কার|কবে|কখন|কোথায়|কত দূর|কতদূর|কেন|কি|কী|কিনা|নাকি|কবের|কেমন)(?![\\p{L}\\p{M}])',
  // "marker er kaj"
  '|^[^,:?]{2,40}(?: (?:e?r|এর)|ের) (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)?[\\s.।]*$',
)
