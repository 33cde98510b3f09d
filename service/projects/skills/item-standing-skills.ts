/*
 * Answers questions about one work item: where it stands, how urgent it is, who added it, which
 * project it lies in, since when it stands so, what was written there and what it needs next.
 * Patterns for English, romanised Bangla and Bangla script turn a question into slots, and a
 * skill's run finds the item by those slots and joins sentences built by the small helpers below.
 * A name that fits a project better than an item is handed to the project skills. whereItStands
 * and howItStands serve both skills, so a change to either shows in both answers.
 */
import { dayOfMoment, daysBetween, shortDay } from '../../../model/dates'
import { dueText } from '../../../model/due-date-text'
import { isSameName, joinNames } from '../../../model/names'
import type { ItemDetail } from '../../../model/projects/item'
import { priorityName } from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import type { Standing } from '../../kernel/settled'
import { skill, someForm, type Work, wordOf } from '../../kernel/skill'
import {
  asksBegin,
  blockersOf,
  commentTold,
  howEachStands,
  isOpen,
  itemLink,
  itemMeant,
  itemsById,
  itemsNamed,
  KEY,
  lastComment,
  standingOf,
  WHICH_ITEM,
} from './find-item'
import { moveTo } from './item-acts'
import { projectItems } from './project-items-skill'
import { projectsCalled, standingOfProject } from './project-skills'

/**
 * A bare list of alternatives, shared by ASKS_HOW_URGENT and ASKED_OF_KEY. Each wraps it in a
 * group, as its bars would otherwise split the whole pattern around it.
 */
const URGENT = 'priority|urgent|important|jo?r[uo]+ri|জরুর[িী]|প্রায়োরিটি|গুরুত্ব'
/**
 * The lookarounds name \p{M} beside \p{L} because Bangla vowel signs are marks, not letters, and a
 * word could otherwise be cut off before its sign. NFKC writes য় as two code points, so the
 * pattern fits only text in that same form. Without the g flag, test and exec keep no position
 * between calls, so the constant can be shared.
 */
const ASKS_HOW_URGENT = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${URGENT})(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)

/** "Who gave me MER-5?", "MER-5 ke dise", "when was it reported?" */
const WHO_GAVE_IT = new RegExp(
  '(?<!\\p{L})when (?:was|were|did) [^?]* (?:reported|added|created|noted)(?!\\p{L})|(?<!\\p{L})who (?:has )?(?:gave|given|sent me|assigned|added|made|created|wrote|asked me to do)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ke|কে) (?:(?:amake|amar|আমাকে) )?(?:dis|di(?:ye)?chh?|add(?! kor(?:o|en|un)(?!\\p{L}))|দি(?:স|ছ|য়েছ))[\\p{L}\\p{M}]*'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Which project is the care label job part of?" */
const WHICH_PROJECT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:which|what|kon|কোন) (?:project|order|প্রজেক্ট|প্রকল্প|অর্ডার))',
)

/** "What did the buyer write on the collar task?", "comment e ke ki likhse": all of it, and whether there is anything */
const WHAT_IS_WRITTEN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?<!(?:answer|reply to|resolve|about|on) (?:the )?)comment(?:s|ed)?|remarks?|(?:written|wrote|said|noted) (?:there|on|in|under)|(?:lekha|likha) (?:ac?h?e|ase)|(?:ki|ke) (?:ki )?(?:likh|lekh)[a-z]+|কমেন্ট|মন্তব্য|লেখা আছে|(?:কী|কি|কে) (?:(?:কী|কি) )?লিখ[\\p{L}\\p{M}]+)(?![\\p{L}\\p{M}])',
)

/** "Collar er comment er task tay buyer ki ki bolse lekha ache?", "fire door er kaj e ki comment ache" */
const WRITTEN_ON_TASK = writtenSo(
  '^(?<task>[^,:?]{3,50}?) ?(?:er|এর|ের|র) (?:task|kaj|item|কাজ|টাস্ক) ?(?:ta|টা)? ?(?:[ey]|te|তে|এ|ে|য়)? (?=[^:?]*(?<![\\p{L}\\p{M}])(?:ki|ke|keu|kichh?u|sh?ob|কী|কি|কে|কেউ|কিছু|সব)(?![\\p{L}\\p{M}]))[^:?]*?(?<written>comments?|lekha|likh[a-z]*|কমেন্ট|মন্তব্য|লেখা|লিখ[\\p{L}\\p{M}]*)(?: (?:a[cs]h?e|ase|kor[a-z]*|di[a-z]*|dekh[a-z]*|আছে|কর[\\p{L}\\p{M}]*|দি[\\p{L}\\p{M}]*|দেখ[\\p{L}\\p{M}]*))*[^\\p{L}\\p{M}]*$',
)

/** "Who booked the shell fabric, Rakib or Nadia?" */
const EITHER = writtenSo(
  '(?<=^who (?:did |does |has |is )?[^?]{5,60})(?:[,:] ?|\\? )\\p{L}+ or \\p{L}+(?=[^\\p{L}]*$)',
  '|(?<=(?<!\\p{L})ke [^?]{3,40})[,?] ?\\p{L}+ (?:na|naki) \\p{L}+(?=[^\\p{L}]*$)',
)

/** "How is MER-7 going, did the buyer say anything?", "MER-7 er ki obostha, buyer kichu janaise?" */
const WITH_NEWS = [
  `^(?:how|where)(?:['’]?s| is| are| does)? (?<key>${KEY})(?: [^,?]{2,30})?[,?]+ ?(?:and )?(?<written>(?:did|has|have) [^,?]{2,40} (?:sa(?:y|id)|wr[io]te|written|comment(?:ed)?|repl(?:y|ied)|answer(?:ed)?)(?: (?:anything|something|back|yet|there))*)[^\\p{L}]*$`,
  `^(?<key>${KEY})(?: ?(?:er|এর|ের|র))?(?: (?:kaj|কাজ) ?(?:ta|টা)?)? (?:(?:ki|কী|কি) (?:obostha|khobor|অবস্থা|খবর)|(?:koto|কত) ?(?:dur|দূর)(?: [\\p{L}\\p{M}]+)?)[,?।]+ ?(?<written>[^,?]{0,40}(?:kichh?u|kisu|keu|কিছু|কেউ) (?:jana|bol|likh|comment|জানা|বল|লিখ|কমেন্ট)[\\p{L}\\p{M}]*(?: [\\p{L}\\p{M}]+)?)[^\\p{L}\\p{M}]*$`,
].map(form => writtenSo(form))

/** "By when?", "kobe r moddhe korte hobe", "কবের মধ্যে" */
const BY_WHEN = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:by|till|until) when(?: (?:do|must|should) (?:i|we) (?:have to |need to )?(?:do|finish|sign|send)(?: it| this| that)?)?|(?:(?:[eo]i?ta|এটা|ওটা) )?(?:kobe(?: ?e?r)?|koto tarikh(?:er)?|কবে(?:র)?|কত তারিখের) (?:mod+h?[ey]|মধ্যে)(?: (?:(?:sh?esh|শেষ) )?(?:kor|d|lag|কর|দ|লাগ)[\\p{L}\\p{M}]*(?: (?:hobe|হবে))?)?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/**
 * This and DHORE use only groups that don't capture, since ASKED_HOW_LONG reads the item from
 * group 1 and a capture placed before it would shift the number.
 */
const STUCK =
  '(?:open|unfinished|waiting|stuck|blocked|on hold|pending|held up|in progress|atk[ea]|ataka|por[ea]|jhul[ea]|ch[ao]l[a-z]*|আটকে|আটকা|পড়ে|ঝুলে|চল[\\p{L}\\p{M}]*)'
const DHORE =
  '(?:(?:kot[ao]|koy|ko) ?din (?:dhore|jabot|dhoira|theke)|kobe theke|(?:কত|কয়) ?দিন (?:ধরে|যাবত|থেকে)|কবে থেকে)'
/** "How long has MER-7 been waiting?", "koydin dhore atke ache" */
const SINCE_WHEN = writtenSo(`(?<![\\p{L}\\p{M}])(?:how long|since when|${DHORE})(?![\\p{L}\\p{M}])`)
/**
 * Decides in sinceWhen whether the days are counted from the due day or from the last change of
 * status.
 */
const LATE = writtenSo('(?<![\\p{L}\\p{M}])(?:late|overdue|deri|দেরি|লেট)(?![\\p{L}\\p{M}])')
/**
 * Group 1 of each form is the item, and the first form that fits wins. “How long has MER-7 been
 * waiting?” gives “MER-7” by the first, “how long has the collar sample been on hold” gives
 * “collar sample” by the last. That last one takes nearly any title, so it steps aside for words
 * such as invoice, leave or loan, which belong to other questions. The arrow around writtenSo
 * keeps map from passing the index as a further part of the pattern.
 */
const ASKED_HOW_LONG = [
  `^(?:how long|since when) (?:has|is|was|have|are) (?:the (?:task|item|job) )?(${KEY}) (?:been )?(?:\\p{L}+ )?${STUCK}[^\\p{L}\\p{M}]*$`,
  `^(?:${DHORE} )?(${KEY})(?: ?(?:ta|টা|er|এর))?(?: (?:kaj|কাজ) ?(?:ta|টা)?)?(?: ${DHORE})? (?:\\p{L}+ )?${STUCK}(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$`,
  `^(?!(?:amar|আমার) )([^,:?]{3,50}?)(?: ?(?:er|এর|ের|র))? (?:task|kaj|item|কাজ|টাস্ক) ?(?:ta|টা)? ${DHORE} (?:\\p{L}+ )?${STUCK}(?: [\\p{L}\\p{M}]+)?[^\\p{L}\\p{M}]*$`,
  `^${DHORE} [^,?]{2,40}?(${KEY})(?: ?(?:ta|টা|er|এর))?(?: (?:kaj|কাজ) ?(?:ta|টা)?)?[^\\p{L}\\p{M}]*$`,
  `^(?:how long|since when) (?:has|have|is|are) (?:the|my|our) (?![^?]*(?:leave|request|approval|invoice|bill|payment|lead|application|applicant|claim|expense|loan|salary))([^,?]{4,50}?) (?:been )?(?:waiting|stuck|blocked|on hold|held up|in progress)[^\\p{L}]*$`,
].map(form => writtenSo(form))

/**
 * The patterns in takes are read while the module loads, so they must be declared above this.
 * hears and run may name constants from further down, as they read them only when called.
 */
const lookUp = skill({
  name: 'item_standing',
  title: 'Look up a work item',
  module: 'projects',
  by: 'projects.issue',
  asked: [
    'Where does {item} stand?',
    'What is the status of the task {item}?',
    'Who is working on {item}?',
    'What should I know or do about this item?',
    '{item} কাজটা কোথায় আছে?',
  ],
  // Goes from the most particular question to the plainest, and the first hit returns. The whole
  // question goes into since, because sinceWhen looks there for a word for late. “Is MER-9
  // urgent?” passes the first two checks, then gives item “MER-9” and priority “urgent”. Text that
  // fits no form gives undefined.
  hears(text) {
    const stuck = SINCE_WHEN.test(text) && ASKED_HOW_LONG.map(asked => asked.exec(text)?.[1]).find(Boolean)
    if (stuck) return { item: stuck, since: text }
    const news = WITH_NEWS.map(form => form.exec(text)?.groups).find(Boolean)
    if (news?.key && news.written) return { item: news.key, written: news.written }
    const item = [ASKED_BY_KEY, ASKED_IF_DONE, ASKED_OF_KEY, ASKED_IN_BANGLA]
      .map(asked => asked.exec(text)?.[1])
      .find(Boolean)
    const [priority] = ASKS_HOW_URGENT.exec(text) ?? []
    const [giver] = WHO_GAVE_IT.exec(text) ?? []
    const { task, written } = WRITTEN_ON_TASK.exec(text)?.groups ?? {}
    // “fire door er kaj e ki comment ache” gives task “fire door” and written “comment”. Here the
    // item is a title and not a key, so run may find several items for it.
    if (task && written) return { item: task, written }
    return item ? { item, ...(priority && { priority }), ...(giver && { giver }) } : undefined
  },
  takes: {
    ...WHICH_ITEM,
    priority: someForm('only where they ask how urgent it is, in their words', ASKS_HOW_URGENT),
    giver: someForm('only where they ask who gave it to somebody, in their words', WHO_GAVE_IT),
    place: someForm('only where they ask which project it belongs to, in their words', WHICH_PROJECT),
    written: someForm('only where they ask what people wrote there, in their words', WHAT_IS_WRITTEN),
    since: someForm('only where they ask how long it stands so, in their words', SINCE_WHEN),
    either: someForm('where they ask which of two it is: both names, such as “Rakib or Nadia”', EITHER),
  },
  // Follow-up questions name no item themselves, so the one from the values at hand is carried
  // over. “By when?” needs no slot of its own, as whereItStands tells the due day of an open item
  // anyway.
  next(text, { item }) {
    if (item && WHO_GAVE_IT.test(text)) return { skill: 'item_standing', values: { item, giver: text } }
    return item && BY_WHEN.test(text) ? { skill: 'item_standing', values: { item } } : undefined
  },
  // Taking the question slots out leaves in which only what itemMeant needs to find the item.
  async run(work, { priority, giver, place, written, since, either: _, ...which }) {
    const said = which.item?.trim() ?? ''
    const named = await itemsNamed(work, said)
    // An item with exactly this title goes before any project. Otherwise a project may take the
    // question, even where some items were found by the name.
    if (!named.some(({ title }) => isSameName(title, said))) {
      const inProject = said && (await ofProject(work, said, named.length > 0))
      if (inProject) return inProject
    }
    // Where several items fit and the question is about comments, the ones without comments drop
    // out. Of three items with one commented, that one is answered for; with none or two
    // commented, howEachStands gets all three.
    const noted = written && named.length > 1 ? await withComments(work, named) : []
    if (named.length > 1 && noted.length !== 1) return howEachStands(work, named)
    const item = noted[0] ?? (await itemMeant(work, which))
    // Answers to the particular questions come before the general standing, so what was asked is
    // read first. All comments are given only when they were asked for, otherwise just the last.
    // stands is added only to a plain question, one with none of these five slots.
    return {
      text: [
        ...(priority ? [`Its priority: **${priorityName(item.priority)}**.`] : []),
        ...(giver ? [addedBy(item)] : []),
        ...(place ? [await whereItBelongs(work, item)] : []),
        ...(asksBegin(work.asked) ? [beginOf(item)] : []),
        await whereItStands(work, item),
        ...(since ? [await sinceWhen(work, item, since)] : []),
        ...(written ? allWritten(item) : lastComment(item).map(said => `- ${said}`)),
      ].join('\n'),
      found: item.key,
      ...whoHas(item),
      ...(!(priority ?? giver ?? place ?? written ?? since) && { stands: await howItStands(work, item) }),
      isWritten: true,
    }
  },
})

const addedBy = ({ creatorName, createdAt }: ItemDetail) =>
  `Added by **${creatorName}** on ${shortDay(dayOfMoment(createdAt), true)}.`

/**
 * Fetches each item in full, all at once, and keeps the order of the named ones. If one request
 * fails, the whole answer fails with it.
 */
const withComments = async (work: Work, named: { id: string }[]) =>
  (await Promise.all(named.map(({ id }) => work.ask('projects.issue', id)))).filter(
    ({ comments }) => comments.length,
  )

const allWritten = ({ comments }: ItemDetail) =>
  comments.length ? pointsOf(comments, commentTold, 'the item') : ['Nobody has written a comment there yet.']

/**
 * Relies on wording from elsewhere: the status is the part of standingOf before the first “ · ”,
 * and the activity must say “moved it to” with that same status. If either text changes, the day
 * of the move is no longer found.
 */
async function sinceWhen(work: Work, item: ItemDetail, asked: string) {
  const [state = ''] = (await standingOf(work, item)).split(' · ')
  // An item due on the 10th is late by 3 days on the 13th, and one due today isn't late yet. A
  // closed item, or one without a due day, goes on to the status below.
  if (LATE.test(asked) && isOpen(item) && item.due && item.due < work.today)
    return `Late since **${shortDay(item.due, true)}**, so by ${plural(daysBetween(item.due, work.today), 'day')}.`
  // The last such move counts, as an item can come back to a status it had before. Only the part
  // before the first comma is compared, so an entry that lists several changes must name the move
  // first.
  const moved = item.activity.findLast(({ what }) => what.split(', ')[0] === `moved it to ${state}`)
  // With no move noted, the item is taken to stand so since its first entry, which needs the
  // activity to run from oldest to newest.
  const at = moved?.at ?? item.activity[0]?.at
  if (!at) return `Nobody noted since when it is “${state}”.`
  const day = dayOfMoment(at)
  const days = daysBetween(day, work.today)
  // Zero days would read oddly as a duration, so a change made today gets its own ending.
  return `It is “${state}” since **${shortDay(day, true)}**${days ? `, so for ${plural(days, 'day')}` : ', which is today'}.`
}

/**
 * An item can be done without a noted start. That case gets its own sentence, since “nobody has
 * begun” would be untrue of it.
 */
const beginOf = ({ startedAt, doneAt }: ItemDetail) =>
  startedAt
    ? `Begun on **${shortDay(dayOfMoment(startedAt), true)}**.`
    : doneAt
      ? 'When it was begun isn’t noted.'
      : 'Nobody has begun yet, and by when somebody will isn’t planned here: a work item only has the day on which it is due.'

/**
 * The second sentence covers both an item without a project and one whose project isn't in the
 * list that came back.
 */
async function whereItBelongs(work: Work, { projectId }: ItemDetail) {
  const project = (await work.ask('projects.boot')).projects.find(({ id }) => id === projectId)
  return project
    ? `It belongs to the project **${project.name}**.`
    : 'It belongs to no project that you can see.'
}

/** “The sixth floor” is a project; “the Nordhem samples” are none, but lie in the one for Nordhem. */
async function ofProject(work: Work, said: string, isItem: boolean) {
  const projects = (await work.ask('projects.boot')).projects.filter(({ archived }) => !archived)
  // A single project called by this name wins. With two or more, nothing is picked here and the
  // looser search below gets its turn.
  const [whole, ...others] = work.called(projects, ({ name }) => name, said)
  if (whole && !others.length) return standingOfProject(work, whole)
  // The looser search is skipped when items fit the name, so that a project merely related to the
  // words doesn't take the question from them. Several hits give undefined, and the caller goes on
  // with items.
  const [around, ...more] = isItem ? [] : projectsCalled(work, projects, said)
  return around && !more.length ? projectItems.run(work, { project: around.name }) : undefined
}

/** "MER-9", "show me MER-9", "is MER-9 done?" */
const ASKED_BY_KEY =
  /^(?:(?:show|open|see|me|what|whats|what['’]s|where|wheres|where['’]s|how|hows|how['’]s|who|has|made|does|is|are|the|status|comments|priority|urgent|important|about|of|on|up|with) )*([a-z][a-z\d]*-\d{1,9})(?: (?:done|ready|late|due|urgent|important|about|going|standing))?[ ?]*$/i

/** "Is MER-9 done yet?", "has MER-9 been finished already" */
const ASKED_IF_DONE =
  /^(?:is|was|has) ([a-z][a-z\d]*-\d{1,9}) (?:been )?(?:done|finished|completed|closed|started|ready)(?: (?:yet|already|now))?[ ?]*$/i

/** "MER-9 er priority ki?", "MER-9 ki joruri?", "MER-9 er deadline kobe" */
const ASKED_OF_KEY = new RegExp(
  `^(?:what(?:['’]?s| is) )?(${KEY})(?:['’]s| ?(?:e?r|ta|এর|ের|র|টা))?(?: (?:ki|কি|কী))? (?:${URGENT}|due date|deadline|status|obostha|ডেডলাইন|স্ট্যাটাস|অবস্থা)(?: ?(?:ta|টা))?(?: (?:ki|koto|kobe|kemon|naki|কি|কী|কত|কবে|কেমন|নাকি))?[ ?।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "MER-9 ki niye?", "MER-9 kobe due", "MER-9 keno late", "MER-9 ke dise amake", "who gave me MER-9" */
const ASKED_IN_BANGLA = new RegExp(
  `^(?:who (?:gave|assigned|added|made|created|asked) (?:me |us )?(?:to do )?)?(${KEY})(?: ?(?:ta|টা))?(?: (?:(?:ki|কি|কী) (?:niye|নিয়ে)|(?:kobe|কবে) (?:due|sh?esh(?: hobe)?|deadline|শেষ(?: হবে)?)|due (?:kobe|কবে)|(?:late|deri|atke|blocked|লেট|দেরি|আটকে)? ?(?:keno|কেন)(?: (?:late|deri|atke|লেট|দেরি|আটকে))?(?: (?:h|[ac]h|ase|হ|আছ)[\\p{L}\\p{M}]*)?|(?:ke|কে) (?:(?:amake|আমাকে) )?(?:di|add|দি)[\\p{L}\\p{M}]*(?: (?:amake|kor[a-z]+|আমাকে))?))?[ ?।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Help me with MER-9", "MER-9 e sahajjo koro" */
const WANTS_HELP = new RegExp(wordOf('help', 'sh?ahaj+[yj]?o', 'সাহায্য', 'হেল্প').normalize('NFKC'), 'iu')

/**
 * Unlike lookUp, this can propose a move to another status, but only when the words ask for help
 * and a next step is clear. Otherwise it just tells how things are.
 */
export const helpWithItem = skill({
  name: 'item_help',
  title: 'Look what a work item needs next',
  module: 'projects',
  by: 'projects.issue',
  asked: [
    'Help me with the item {item}',
    'What is next on {item}?',
    'What keeps {item} from being done?',
    'What is blocking {item}?',
    '{item} কাজে এরপর কী করতে হবে?',
  ],
  takes: { ...WHICH_ITEM, help: someForm('only where they want help with it, in their words', WANTS_HELP) },
  async run(work, { help, ...which }) {
    // "what's holding up the sixth floor?" is asked of a project, though items are called after it
    const said = which.item?.trim() ?? ''
    const named = await itemsNamed(work, said)
    // No item found also counts as an item here, which leaves the outcome to itemMeant. Only when
    // items fit the name loosely, and none has it as its title, may a project be meant.
    const isItem = !named.length || named.some(({ title }) => isSameName(title, said))
    const project = !isItem && (await ofProject(work, said, true))
    if (project) return project
    const item = await itemMeant(work, which)
    const text = await whereItStands(work, item)
    // also counts steps that others do, out of this person's sight
    const [{ subs = 0, subsDone = 0, blocked = 0 } = {}] = await itemsById(work, [item.id])
    // Nothing is proposed for an item that is closed, blocked or in a colleague's hands. An empty
    // assigneeId means nobody has it, so this person may take it up.
    const isReady = isOpen(item) && !blocked && [work.me.id, ''].includes(item.assigneeId)
    // Steps are checked first, so an item with 3 of 3 steps done is moved to done even if its own
    // start was never noted. With 2 of 3 done, it goes to doing if not yet started, else nothing
    // is proposed. The bare subs keeps 0 of 0 from counting as all done.
    const [next, why] =
      isReady && subs && subs === subsDone
        ? (['done', 'All of its steps are done.'] as const)
        : isReady && !item.startedAt
          ? (['doing', 'Nobody has started on it.'] as const)
          : []
    // "what is it waiting for?" wants to know, and has nothing done
    if (help && next) return { ...{ text, isWritten: true }, acts: [await moveTo(work, item, next)], why }
    // Reached also when a next step is clear but no help was asked for: the reason is then told as
    // a point, and nothing is moved.
    return {
      text: [text, ...(why ? [`- ${why}`] : []), ...lastComment(item)].join('\n'),
      found: item.key,
      ...whoHas(item),
      stands: await howItStands(work, item),
      isWritten: true,
    }
  },
})

/** “Him” afterwards */
const whoHas = ({ assigneeId }: ItemDetail) => (assigneeId ? { people: [assigneeId] } : {})

/**
 * A cancelled item is given no state at all, so it counts as neither done nor late. A done one
 * counts as started even without a noted start. The reason is empty when there are blockers, since
 * whereItStands lists them already; after that comments go before labels.
 */
const howItStands = async (work: Work, item: ItemDetail): Promise<Standing> => ({
  is: item.canceledAt
    ? {}
    : {
        ...{ ready: Boolean(item.doneAt), done: Boolean(item.doneAt) },
        started: Boolean(item.startedAt || item.doneAt),
        late: isOpen(item) && Boolean(item.due) && item.due < work.today,
      },
  why: blockersOf(item).length
    ? ''
    : item.comments.length
      ? 'No reason is entered for that. What was written there last may tell.'
      : await labelsOf(work, item),
})

/** “Waiting on buyer” */
async function labelsOf(work: Work, { labelIds }: ItemDetail) {
  // The projects are asked for only if the item has labels, which spares a request. Names come in
  // the order of that list, not of the item, and ids that aren't in it are left out.
  const { labels } = labelIds.length ? await work.ask('projects.boot') : { labels: [] }
  const names = labels.flatMap(({ id, name }) => (labelIds.includes(id) ? quote(name) : []))
  return names.length ? `All that is written down about that is its label: ${joinNames(names)}.` : undefined
}

/** Its status, its day, what it waits for and what is left to do. */
async function whereItStands(work: Work, item: ItemDetail) {
  const { due, subIssues } = item
  const standing = await standingOf(work, item)
  const day = due && dueText(due, work.today)
  // Closed steps are left out, so the list holds just what remains.
  const left = subIssues.filter(isOpen)
  // The first line is the item with its status and day: the due day while it is open, the day it
  // was done afterwards. Parts that are empty are filtered out, so an item without a due day has
  // no dangling dot. Blockers come before the steps still to do.
  return [
    `${itemLink(work, item)}: ${[standing, isOpen(item) ? day : item.doneAt && `on ${shortDay(dayOfMoment(item.doneAt), true)}`].filter(Boolean).join(' · ')}`,
    ...blockersOf(item).map(
      blocker =>
        `- Waits for ${itemLink(work, blocker)}${blocker.assigneeName && ` (${blocker.assigneeName})`}`,
    ),
    ...pointsOf(left, step => `Still to do: ${itemLink(work, step)}`, 'the item'),
  ].join('\n')
}

export const itemStandingSkills = [lookUp, helpWithItem]
