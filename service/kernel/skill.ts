import type { Role } from '../../model/access'
import type { Seen } from '../../model/as-seen'
import type { PageTarget, Pair, VexoQuestion, VexoSource, VexoTask } from '../../model/assistant/conversation'
import type { LabelledModule } from '../../model/assistant/module-labels'
import type { VexoPage } from '../../model/assistant/page'
import type { ArgsOf, MethodName } from '../../model/rpc'
import type { SearchKind } from '../../model/shell/search'
import type { Ask } from './call'
import type { Member } from './caller'
import type { FiguresApart } from './figure'
import type { Standing } from './settled'

export interface Next {
  skill: string
  values: Record<string, unknown>
}

/**
 * One thing the assistant can do for people: look something up, or prepare a change. It goes through methods that they
 * could call themselves, so it never sees or does more than they may.
 */
export interface Skill<Takes extends Slots = any> {
  /** by which models and the trail know it, such as `leave_left` */
  name: string
  /** as a menu would say it; the trail shows it, and people choose by it where several skills may be meant */
  title: string
  /** the part of the product that people read it is busy with */
  module: LabelledModule
  /** only those who may call this method have the skill */
  by: MethodName
  /** prepares changes: no question may reach it. Said only where that method reads */
  changes?: boolean
  /** deletes something for good: prepared only where they said so */
  deletes?: true
  /**
   * Says how or where people do something themselves, or does it in their place: an answer also for whoever wants it done, and
   * on whichever day.
   */
  guides?: true
  /**
   * How people ask for it, in English and Bangla, with what they name in braces: "How much leave does {who} have left?".
   * The built-in answers go by these words; the most telling come first.
   */
  asked: string[]
  /** reads such a request exactly, where its form is known: nothing when it is something else */
  hears?(text: string): Partial<Record<keyof Takes, string>> | undefined
  /**
   * what it takes, read anew from all that they said, once it is known to be asked for: for what can't be undone, where no word may be
   * lost. What isn't there, it leaves as it was filled in. As it knows the whole, a “not” in that turns nothing around any more.
   */
  readsAll?(text: string): Partial<Record<keyof Takes, string | undefined>> | undefined
  /** what it hears is a question that no other skill may take for a wish, such as “can I tell everybody?” */
  hearsFirst?: true
  /**
   * reads what makes sense only right after its answer or its card, such as “and how much went out?” after what came in, without the days in it:
   * which skill tells that, and what of the last question still holds; `whole` has the days as well
   */
  next?(text: string, before: Record<string, unknown>, whole?: string): Next | undefined
  /** what tells each month of what this told, for “per month?” right after it; nothing where none does */
  byMonth?(before: Record<string, unknown>): Next | undefined
  /** the skill that “cancel it” means right after this one showed or corrected something; it takes the same days */
  cancelledBy?: string
  /** the skill that puts right what this one told of their own day: “I left at 6, correct it” means that day */
  correctedBy?: string
  /** the skill that “remind them” means right after this one told who still has to do something; it takes the same values */
  remindedBy?: string
  /** the skill that holds its first time against its second and says which is more, and what of it is meant without another word */
  comparedBy?: { skill: string; about?: string }
  /** the skill that tells of everybody what this one tells of whoever asks: who may use it and doesn't say “my” means that */
  ofEverybody?: string
  /**
   * the skill that does for a colleague, or tells of one, what this one does for whoever asks: “Monir needs a certificate” is said in
   * the words in which people ask for their own
   */
  ofOther?: string
  /** the skill that tells of one person what this one tells of everybody, for “and Sumi?” right after it; without a time, both tell of today */
  ofOne?: string
  /** the skill that tells something like it to whoever may not use this one, where they ask about just that */
  elseBy?: { skill: string; about?: string }
  /** what whoever may not use it is told where they want just that: who does it, and what they can do themselves */
  refuses?(text: string): string | undefined
  /**
   * how people ask for those of whom it isn't so, where it can only list those of whom it is: that is then said first, and nobody
   * is “them”
   */
  othersAsked?: Slot<string | undefined>
  takes: Takes
  run(work: Work, values: ValuesOf<Takes>): Promise<Found | Proposal>
}

/** Ties the values to what a skill takes. */
export const skill = <const Takes extends Slots>(one: Skill<Takes>): Skill => ({
  ...one,
  ...(one.othersAsked && { takes: { ...one.takes, others: one.othersAsked } }),
  async run(work, values) {
    const found = await one.run(askingOnce(work), values as ValuesOf<Takes>)
    const isOfOthers = one.othersAsked && values.others && !('acts' in found) && found.text.includes('\n- ')
    return isOfOthers ? notOfOthers(found) : found
  },
})

const notOfOthers = (found: Found): Found => ({
  ...found,
  text: `I can’t list those of whom that isn’t so. This is of whom it is:\n\n${found.text}`,
  people: [],
})

/** One answer often needs the same figures in several places: they are looked up once. */
function askingOnce(work: Work): Work {
  const told = new Map<string, Promise<unknown>>()
  const look = work.ask as (...asked: unknown[]) => Promise<unknown>
  const ask = (...asked: unknown[]) => {
    const key = JSON.stringify(asked)
    const answer = told.get(key) ?? look(...asked)
    told.set(key, answer)
    return answer
  }
  return { ...work, ask: ask as Ask }
}

/** What a skill has to work with. */
export interface Work {
  /** calls a method in the name of the person who asked; a refusal is told to them */
  ask: Ask
  me: Member
  now: Date
  /** what they typed, for `asksIf` */
  asked?: string | undefined
  /** the conversation, where something was said in it before */
  thread?: string | undefined
  /** in Dhaka */
  today: string
  page: VexoPage
  /** marks words of the answer so that they open a page */
  link(label: string, page: string, params?: Record<string, string>): string
  /** the address of a page, for what goes on to lead there outside of an answer */
  address(page: string, params?: Record<string, string>): string
  /**
   * The ids of all who may call a method: nobody is sent to somebody who can't see what they ask about. Where it is open to more
   * than are asked, `least` is the role that those have.
   */
  whoMay(name: MethodName, least?: Role): readonly string[]
  /** somebody's name, which opens their profile */
  person(id: string, name: string): string
  /**
   * Those of a list that somebody means by a name, in either script. Where there is none, nothing is said to be missing: they may
   * call it otherwise, so that an answer tells what there is.
   */
  called<One>(all: readonly One[], nameOf: (one: One) => string, typed: string): One[]
}

/** What was looked up. */
export interface Found {
  /**
   * The answer as people read it, and all that a model learns: sentences, "- " for points, **bold**, `work.link` for records.
   * At most twenty records, then how many more there are and where. What people say next, such as “approve it”, is understood by
   * these words: ask that again after rewording one.
   */
  text: string
  /** in a word or two, for the trail: "4 people" */
  found?: string
  /** holds what somebody else wrote, such as a document or a message: nothing after it deletes, sends or pays unasked */
  isWritten?: true
  /** the web pages that it comes from */
  sources?: VexoSource[]
  /**
   * The ids of those whom they asked for, where it tells of others as well, or doesn't name them all: “them” is who came, and not
   * who is missing. Without it, “them” are those of its only list.
   */
  people?: string[]
  /**
   * Customers and suppliers that it tells of, by their full names and in its order: “they” is the only one, or the first where
   * they asked for the biggest.
   */
  parties?: string[]
  /** By these, “what is the difference?” and “how much together?” are answered. */
  figures?: FiguresApart
  /** how it stands with what this tells of: “is it …?” and “why …?” are answered with that, before all else */
  stands?: Standing
}

/** Changes that are ready to be made, each with exactly these details. */
export interface Proposal {
  acts: ProposedAct[]
  /** why, where more than the request stands behind it */
  why?: string
  /** also what was looked up on the way */
  text?: string
  /** this text, or the title of a change, quotes what somebody else wrote */
  isWritten?: true
}

export interface ProposedAct {
  fn: MethodName
  args: unknown[]
  /** what happens, in a few words: "Approve Karim's leave" */
  title: string
  /** all that the person should see before they say yes */
  details: Pair[]
  /** the `k` of what only comes of it there: done once more, the same wish may show another, or none */
  follows?: string[]
  /** where it can be seen afterwards */
  show: PageTarget
  /**
   * "danger" sends something to people or moves money, "access" changes who can see something or get in: for where its
   * method says only that it changes something
   */
  weight?: 'danger' | 'access'
  /** what its card goes by, where somebody else may go on with it before the yes */
  seen?: Seen
  /** what is left to do once it is done, where people may think that it is all: "Nobody else has it yet." */
  next?: string
  /** takes it back when they want that right afterwards; without it, it stays */
  undo?: UndoCall & UntilMovedOn
  /** the deed of the assistant that this takes back */
  takesBack?: string
  /** where nobody wants a second one: what changes the one that was made, as it is corrected once others went on with it */
  onMade?(id: string): Promise<ProposedAct | undefined>
}

export interface UndoCall {
  fn: MethodName
  args: unknown[]
  /** what comes of it, where it isn't all as before */
  then?: string
  /** how it stands until somebody else goes on with it, as then it can't be taken back */
  seen?: Seen
  /** in place of `seen`, where only what came of it tells how it stands: these are looked up once it is done */
  asLeft?: { fn: MethodName; args: unknown[]; names: string[] }
}

/** Nothing is taken back that others went on with: each undo tells by what that shows, or that nothing of theirs can go with it. */
export type UntilMovedOn = { seen: Seen } | { asLeft: NonNullable<UndoCall['asLeft']> } | { isOwnAlone: true }

/** Stands in what an undo holds for the id of what was made, or for the key that undoes it. */
export const MADE = '{made}' as never

export const undoBy = <Name extends MethodName>(fn: Name, args: ArgsOf<Name>, then?: string): UndoCall => ({
  ...{ fn, args },
  ...(then && { then }),
})

/** Ties the arguments to the method. */
export const act = <Name extends MethodName>(
  fn: Name,
  args: ArgsOf<Name>,
  rest: Omit<ProposedAct, 'fn' | 'args'>,
): ProposedAct => ({ fn, args, ...rest })

/** Asks the person instead of guessing: the run goes on with what they pick. */
export class Unclear extends Error {
  constructor(
    /** what the answer fills in */
    readonly slot: string,
    readonly question: VexoQuestion,
    /** what they said of it already, which the answer goes on: "from 2027-02-01 until" */
    readonly begun = '',
  ) {
    super(question.question)
  }
}

/** What a skill must or may know, by name. */
export type Slots = Record<string, Slot>

export interface Slot<Value = unknown> {
  kind: keyof SlotValues
  /** what it is, for models */
  about: string
  /** what people are asked when they didn't say it; without this it may be missing */
  question?: string
  /** of a choice: each with the words people use for it */
  options?: Record<string, string[]>
  /** of a text: things that people often name there, by which a request for the skill is known */
  such?: string[]
  /** of a text: how it reads in a sentence, such as a time of day; of days or a person: how a sentence reads that names them for this */
  form?: RegExp
  /** of a text: finds it where people add it in words that nobody is known to ask with: "…, dentist" */
  aside?(text: string): string | undefined
  /** of a text with a form: no other text of the skill holds what stands there */
  isApart?: true
  /** of a name or a kind of thing: the skill tells of several at once, “Jamuna and Nakshi”, “rent and salaries”, and adds them up */
  takesSeveral?: true
  /** of a text: what they add right after belongs into it, such as “20 min” to “I will be late” */
  goesOn?: true
  /** of a text: the kinds of records that people call by their names there */
  names?: readonly SearchKind[]
  /** of days: only those that are over have an answer, so that "the 14th" is the last one */
  isOver?: true
  /** of days over which something adds up: the month in which its year begins, from which “until October” counts */
  yearBegins?: 1 | 7
  /** of a month: those that are over have an answer, and the next, which is prepared ahead */
  orNext?: true
  /**
   * Of days: some are entered once they are over, such as those of leave, so that "12 December" is that of last week rather
   * than of next year. Beside such words "the 28th" is the nearest one, too.
   */
  orOver?: true | RegExp
  /** of such days: they are wanted off, so that a date of more than a month ago is that of next year */
  isWanted?: true
  /** of days: without them, the answer tells how things stand now */
  orNow?: true
  /** of a day: by when something is to be done, so that "pay the bills of October" names none */
  isDue?: true
  /** of a day: what is arranged for Thursday on a Thursday is for the next one */
  isAhead?: true
  /** only a type */
  value?: Value
}

/** Those whom a question is about, such as whoever asks' own team, or a department. */
export interface Group {
  has(person: string): boolean
  people(): string[]
  /** "in your team" */
  label: string
}

interface SlotValues {
  /** "me" is whoever asks */
  person: { id: string; name: string }
  /** "my team", "production" */
  group: Group
  /**
   * "next week", "December", "the next 30 days"; `again` where it may as well be a later one, such as "Wednesday", and `isOpen`
   * where they named only the first day: "from 1 February"
   */
  days: { from: string; to: string; label: string; again?: 'week' | 'year'; isOpen?: true }
  day: string
  /** `2026-12` */
  month: string
  /** in their own words */
  text: string
  number: number
  choice: string
  /** what was attached, or lies open on the page they ask from */
  record: VexoTask
}

/**
 * Letters that a model or an app may write for each, more than anybody needs to name it: what stands there is held against
 * all names and ways to say a day, which takes minutes for a million.
 */
export const LONGEST: Record<keyof SlotValues, number> = {
  ...{ person: 200, group: 200, days: 300, day: 300, month: 300, number: 100, choice: 300, record: 2000 },
  // such as a whole letter
  text: 50_000,
}

export type ValuesOf<Takes extends Slots> = {
  [Name in keyof Takes]: Takes[Name] extends Slot<infer Value> ? Value : never
}

type Optional<Kind extends keyof SlotValues> = (about: string) => Slot<SlotValues[Kind] | undefined>

const slotOf =
  <Kind extends keyof SlotValues>(kind: Kind): Optional<Kind> =>
  about => ({ kind, about })

export const somebody = slotOf('person')
export const someGroup = slotOf('group')('only those of one team or department')
export const someDays = slotOf('days')
/** Whether they are worked is mostly asked before: “the 21st” and “December” are the next, and yesterday's date is still yesterday. */
export const daysToWork = (about: string) => ({
  ...someDays(about),
  ...{ orOver: true as const, isWanted: true as const },
})
export const pastDays = (about: string) => ({ ...someDays(about), isOver: true as const })
/** Over which money adds up, or hours and leave: “until October” is what came before in that year. */
export const inIncomeYear = <Days extends Slot>(days: Days) => ({ ...days, yearBegins: 7 as const })
export const inCalendarYear = <Days extends Slot>(days: Days) => ({ ...days, yearBegins: 1 as const })
export const daysOfMoney = (about: string) => inIncomeYear(pastDays(about))
export const someDaysOrNow = (about: string) => ({ ...someDays(about), orNow: true as const })
export const someDay = slotOf('day')
export const dueDay = (about: string) => ({ ...someDay(about), isDue: true as const })
export const dayAhead = (about: string) => ({ ...someDay(about), isAhead: true as const })
export const pastDay = (about: string) => ({ ...someDay(about), isOver: true as const })
export const someMonth = slotOf('month')
export const paidMonth = (about: string) => ({ ...someMonth(about), orNext: true as const })
export const someText = (about: string, such?: string[]): Slot<string | undefined> => ({
  ...{ kind: 'text', about },
  ...(such && { such }),
})
/** What is known in a sentence by how it reads. */
export const someForm = (about: string, form: RegExp): Slot<string | undefined> => ({
  ...{ kind: 'text', about, form },
})
/** A pattern for words that stand by themselves, in either script. */
export const wordOf = (...words: string[]) => `(?<![\\p{L}\\p{M}])(?:${words.join('|')})(?![\\p{L}\\p{M}])`
const WHO = wordOf(
  'who|whose|which|how many|ke|kar|kara|kader|(?:kot[ao]|koy) ?jon|কে|কার|কারা|কাদের|(?:কত|কয়) ?জন',
)
const ANY_OF_THEM = wordOf('any(?:body|one| of (?:them|those|these|us))')
const NOT = wordOf(
  `no|not|never|nothing|without|(?:do|does|did|is|are|was|were|has|have|had)n['’]?t|(?:[\\p{L}\\p{M}]*[eiy] ?)?n(?:i|ai|ei)|নাই|নেই|(?<=(?:e|y|ে|য়) )(?:na|না)|[\\p{L}\\p{M}]*(?:[িে]|য়) ?(?:নি|নাই)`,
)
const STILL_TO = wordOf(
  '(?:still|yet) (?:to|has|have|needs?)|(?:has|have) (?:\\S+ ){0,3}to (?:finish|complete|do|pass|read|sign|confirm)|baki|বাকি',
)
/** "Who got no raise?", "kar beton bareni", for a skill that lists those who did. */
export const someNot = someForm(
  'only where they ask for those of whom it isn’t so, in their words, such as “not”',
  new RegExp(`${NOT}(?<=(?:${WHO}|${ANY_OF_THEM}).*)`.normalize('NFKC'), 'iu'),
)
export const OF_WHOM_IT_IS_SO =
  'only where they ask for those of whom it is so, in their words, such as “passed” or “came”'
/** "Who passed?", "ke ke pass koreche", for a skill that lists those who didn't: `done` are the words for it. */
export const someWhoDid = (done: string) =>
  someForm(
    OF_WHOM_IT_IS_SO,
    new RegExp(`${wordOf(done)}(?<=^(?!.*(?:${NOT}|${STILL_TO})).*${WHO}.*)`.normalize('NFKC'), 'iu'),
  )
/** "From Fahim to Tasnim", "Fahim er kach theke": whoever has it until now takes nothing over, and the card shows them. */
export const fromWhom = someForm(
  'only where they say who has it until now',
  new RegExp(
    '(?<![\\p{L}\\p{M}])(?:from [\\p{L}.]+(?: [\\p{L}.]+)?(?= to )|[\\p{L}\\p{M}]+ ?(?:er|r|ের|র|এর) (?:(?:ka(?:chh?|s)|hat|কাছ|হাত) )?(?:theke|থেকে)(?: (?:niye|নিয়ে))?)(?![\\p{L}\\p{M}])'.normalize(
      'NFKC',
    ),
    'iu',
  ),
)
/** The name of a record that they speak of, such as a project. */
export const someName = (about: string, names: readonly SearchKind[], such?: string[]) => ({
  ...someText(about, such),
  names,
})
/** For a skill that does all of it or nothing: what a wish is narrowed down by, in their own words. Then it prepares nothing. */
export const somePart = someText(
  'only where they want less than all that this does: what narrows it down, such as "the two oldest" or "only the morning"',
)
export const notInPart = (part: string, instead: string) => ({
  text: `I can't take “${part}” into account here, so I prepared nothing: ${instead}`,
})
export const someNumber = slotOf('number')
export const someRecord = slotOf('record')
export const oneOf = <const Options extends Record<string, string[]>>(
  about: string,
  options: Options,
): Slot<(keyof Options & string) | undefined> => ({ kind: 'choice', about, options })

/**
 * For a skill that can change what it just made in one step, under the name `corrects`: "no, 3 days" then takes nothing back
 * first. What still waits for a yes was only said.
 */
export const [JUST_MADE, JUST_SAID] = ['replaces the one just made', 'replaces the one just said'] as const
export const someCorrection = oneOf('only to correct what this was used for just before', {
  [JUST_MADE]: [],
  [JUST_SAID]: [],
})

/** "Cancel it": the days only tell which one that is. */
export const ALL_OF_IT = 'all of that one'
export const someWhole = oneOf(
  'only where they mean all of the one just spoken of, whatever days were named',
  {
    [ALL_OF_IT]: [],
  },
)

/** "Tell Hasina and Sumi that their leave is approved": each of them is one of "they". */
export const AMONG_OTHERS = 'several people get the same'
export const someOthers = oneOf('only where several people get the same, each alone', { [AMONG_OTHERS]: [] })

/** It can't do without: people are asked when they didn't say it. */
export const needed = <Value>(slot: Slot<Value | undefined>, question: string): Slot<Value> => ({
  ...(slot as Slot<Value>),
  question,
})
