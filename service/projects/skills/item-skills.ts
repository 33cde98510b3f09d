/*
 * Turns sentences in English, Bangla and Bangla in Latin letters into changes to work items:
 * adding, moving between states, handing over, setting the day, finishing and deleting. Where a
 * skill has `hears`, patterns cut the sentence into raw words; `takes` says what each value is and
 * what to ask when it lacks; `run` gets the values and answers with text, with acts that describe
 * the change, or with an `Unclear` that asks back. New items meet in `adding`, and changes of day
 * in `dueOn`. The patterns of different skills exclude one another, so widening one calls for a
 * look at its neighbours.
 */
import { latinDigits } from '../../../model/bangla-digits'
import type { ChatMessage } from '../../../model/chat/chat'
import { messagePreview } from '../../../model/chat/message-text'
import { addDays, MONTH_ABBR } from '../../../model/dates'
import { dueDateText } from '../../../model/due-date-text'
import { givenName } from '../../../model/names'
import type { ItemDetail } from '../../../model/projects/item'
import type { Project } from '../../../model/projects/project'
import {
  type Priority,
  priorityName,
  REPEAT_LABELS,
  type StateCategory,
  type WebLink,
} from '../../../model/projects/work'
import { plural } from '../../../model/words'
import { BEFORE_THAT, forWhomUnsaid, thingUnsaid, whomUnsaid, writtenSo } from '../../assistant'
import { leftIn } from '../../kernel/as-seen'
import { withHourFixed } from '../../kernel/hours-from-now'
import { refuse } from '../../kernel/refusal'
import {
  act,
  dayAhead,
  dueDay,
  fromWhom,
  JUST_MADE,
  MADE,
  needed,
  oneOf,
  skill,
  somebody,
  someCorrection,
  someForm,
  someRecord,
  someText,
  Unclear,
  undoBy,
  type Work,
} from '../../kernel/skill'
import { timeOfDay } from '../../kernel/time-of-day'
import { whereOpen } from '../../kernel/where-open'
import { hasLeft } from '../../people'
import { commenting, commentOn, READ_BY_OTHERS } from './comment-skill'
import {
  AT_HOUR,
  DUE_LEFT,
  dayAtEnd,
  dueInMessage,
  isDayAlone,
  isOnlyLastDay,
  namesDay,
  withDueApart,
  withoutLastDay,
} from './due-in-message'
import {
  ALSO,
  blockersOf,
  isOpen,
  itemLink,
  itemToChange,
  KEY,
  openItemsOf,
  standingOf,
  WHICH_ITEM,
} from './find-item'
import { itemAct, moveTo, standsIn } from './item-acts'
import { itemBesideWish, itemInProject, reminderInBangla } from './item-in-bangla'
import { itemOrdered } from './item-ordered'
import { AT_PART_OF_DAY, PART_OF_NAMED_DAY, REMINDER_SOON } from './later-today'
import { milestoneDueOn, milestoneMoved, milestoneRatherThanItem } from './milestone-day'
import { daysMore, MORE_DAYS, movedBy, SOONER } from './moved-by'
import { givenTo, withAskerNamed, withNameFirst } from './named-first'
import { noteToSelf } from './note-to-self'
import { jobWithIt, otherJob } from './other-job'
import { PRIORITY_SAID, priorityCalled, withoutPriority, withUrgencyApart } from './priority-said'
import {
  projectDueOn,
  projectMoved,
  projectRatherThanItem,
  saysProject,
  WHICH_ITEM_OR_PROJECT,
} from './project-changes'
import { projectLink, projectMeant, projectsCalled } from './project-skills'
import { HOW_OFTEN, type Repeats, repeatCalled, withRepeatApart } from './repeat-said'
import {
  FOR_ME_ALONE,
  isSeenOutside,
  seenByOthers,
  teamOfItem,
  warnedOfReaders,
  warnedOfWhomItIsAbout,
  whoSees,
  whoSeesItems,
} from './who-sees-item'

/**
 * Used twice: as the alternatives in `TO_STATUS` and as the choices that `status` is matched with,
 * so a word added here is both heard and understood. The words go into a pattern unescaped, so a
 * dot or bracket in one of them would act as pattern syntax. The fixed words that `setStatus`
 * returns, such as “blocked” and “started”, have to stay in this table.
 */
const STATUS_WORDS: Record<StateCategory, string[]> = {
  done: [
    'done',
    'finished',
    'complete',
    'completed',
    'close',
    'closed',
    'shesh',
    'sesh',
    'ses',
    'শেষ',
    'সম্পন্ন',
  ],
  doing: [
    ...['in progress', 'started', 'doing', 'shuru korechi', 'shuru korsi', 'shuru korlam'],
    ...['চলছে', 'শুরু করেছি', 'শুরু করছি', 'শুরু করলাম'],
  ],
  waiting: ['waiting', 'on hold', 'blocked', 'অপেক্ষায়'],
  todo: ['to do', 'todo', 'open'],
  backlog: ['backlog', 'someday', 'later'],
  canceled: ['cancel', 'cancelled', 'canceled', 'dropped', 'drop', 'bad dao', 'বাতিল', 'বাদ'],
}

const ALL_STATUS_WORDS = new Set(Object.values(STATUS_WORDS).flat())

/** What names an item without a doubt. */
const ITEM = `(${KEY}(?:${ALSO}${KEY})*|it|this|that|my next (?:task|item|job)|“[^”]{2,200}”)`
/**
 * Anchors the pattern at both ends, so that a longer sentence with another wish in it is not heard
 * by half. The wrapper adds no capturing group, which keeps the first group of `pattern` the first
 * of the whole. `normalize` matters for Bangla letters such as “য়”, which can be written as one
 * character or two: the text has to come in the same form to match.
 */
const heard = (pattern: string) => new RegExp(`^(?:please |now )*${pattern}[.!।]*$`.normalize('NFKC'), 'iu')
/**
 * Captures the item first and the status second. “complete” stands before “completed” among the
 * words, but the end anchor makes the match go on to the longer one. `setDay` tests this pattern
 * too, to leave such sentences to `setStatus`.
 */
const TO_STATUS = heard(
  `(?:set|mark|move|change|put) ${ITEM} (?:(?:to|as|in|into) )?(${[...ALL_STATUS_WORDS].join('|')})`,
)
const FINISHED = heard(`(?:i(?:['’]ve| have)? )?(?:finished|completed|close|finish) ${ITEM}`)
/** "Water filter order kore dichi, kaj ta shesh dekhao", "I ordered the filters, mark it as done": what was done names the item. */
const TOLD_DONE = new RegExp(
  [
    '^(?:ami |আমি )?(.{3,80}?)(?: (?:kore|diye|pathiye|করে|দিয়ে|পাঠিয়ে))? \\S{1,12}(?:chh?i|si|lam|ছি|লাম)[,।.]? (?:kaj|task|item|eta|ota|কাজ|টাস্ক|এটা|ওটা) ?(?:ta|টা)? (?:shesh|sesh|done|complete|শেষ)(?: (?:mark|হিসেবে))? (?!kor(?:b|t|ch|s|l)|কর(?:ব|ত|ছ|ল))(?:dekh|kor|দেখ|কর)\\S*(?: d\\S+| দা?\\S+)?$',
    "^i(?:'ve| have)? (?:just )?\\S+ (?:the )?(.{3,80}?),? (?:and |so )?(?:please )?(?:mark|set|tick) (?:it|the task) (?:as |to |off |off as )?(?:done|finished|completed?)[.!]*$",
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "The samples are done, mark it", "collar er kaj ta hoye gese, done kore dao" */
const DONE_SO_MARK = [
  '^(.{2,80}?) (?:is|are|has been) (?:all |already |now )?(?:done|finished|completed?|sorted)[,.;]? (?:(?:so|and|please|pls) )*(?:mark|tick|set|close|check)(?: (?:it|that|them))?(?: (?:off|as|to|done|finished|completed?))*[.!]*$',
  '^(.{2,80}?)(?: ?(?:er|এর|ের))?(?: (?:kaj|task|কাজ|টাস্ক))? ?(?:ta|টা)? (?:(?:sh?esh|done|complete|শেষ|ডান)(?: (?:hoye|হয়ে) (?:g|গ)\\S+| hoi\\S+| হয়েছে)?|(?:hoye|হয়ে) (?:g|গ)\\S+)[,.;।]? (?:(?:eta|ota|please|এটা|ওটা) )*(?:sh?esh|done|complete|close|off|শেষ|ডান|ক্লোজ) (?:kor|mark|mer|dekh|কর|মের|দেখ)\\S*(?: [dদ]\\S+)?[.!।]*$',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))
const JUST_NOW =
  '(?: (?:today|now|yesterday|this morning|aa?j(?:ke)?|kal(?:ke)?|আজ(?:কে)?|কাল(?:কে)?)(?: (?:sh?okal|dupur|bikal|সকাল|দুপুর|বিকাল)(?:e|ে))?)?'
const KEYS = `(${KEY}(?:${ALSO}${KEY})*)`
/** "Cancel PRO-9", "PRO-9 batil koro" */
const CANCELLED = heard(
  `(?:(?:cancel|drop) ${KEYS}|${KEYS} ?(?:ta|টা)? (?:batil|cancel|বাতিল) (?:kor|কর)\\S*(?: [dদ]\\S+)?)`,
)
/** "PRO-9 shesh", "PRO-9 done kore dao", "PRO-9 hoye geche", "PRO-9 kore felsi", "PRO-9 is done", "PRO-9 courier e diye disi ajke sokale" */
const ENDED = heard(
  `(?:(?:ami|আমি) )?(${KEY}(?:${ALSO}${KEY})*|“[^”]{2,200}”) ?(?:${[
    '(?:(?:er )?(?:kaj|task) ?)?(?:ta|টা)? (?:(?:kora |করা )?(?:sh?esh|done|complete|শেষ|ডান)(?: (?:kor|কর)\\S*(?: [dদ]\\S+)?)?',
    '(?:(?:kora|sh?esh|করা|শেষ) )?(?:(?:hoye|হয়ে) (?:g(?:e(?:chh?|s)e|[ae]lo)|গ(?:েছে|েল|েলো))|ho(?:iy?|ye)(?:chh?|s)e|হ(?:য়ে|ই)(?:ছে|সে))',
    '(?:kore|করে) (?:fel|ফেল)(?:e?(?:chh?|s)i|lam|ে?ছি|লাম)|kor(?:e?(?:chh?|s)i|lam)|কর(?:ে?ছি|লাম))',
    `(?:(?:\\p{L}+ )?(?:e|te) |[\\p{L}\\p{M}]+ে )?(?:(?:pathai?y?[ae]|pathiy?e|di[ay]e?|পাঠিয়ে|দিয়ে) (?:di|fel|দি|ফেল)(?:ye|e)?(?:chh?|s|ছ|য়েছ)(?:i|ি)|patha(?:i[sc]h?i|lam))${JUST_NOW}`,
  ].join('|')}|(?:is|are) (?:all )?(?:done|finished|completed?)(?: (?:from|on) my side)?${JUST_NOW})`,
)
/** "Ami MER-9 shuru korsi" */
const BEGUN = heard(
  `(?:(?:ami|amra|amar|আমি|আমরা|আমার) )?(${KEY})(?: ?(?:er|এর|ের))?(?: (?:kaj|কাজ))? ?(?:ta|টা)? (?:sh?uru|শুরু) (?:kor(?:e?(?:chh?|s)i|lam)|কর(?:ে?ছি|লাম)|(?:kore|করে) (?:di|দি)\\S+)(?: (?:aa?j(?:ke)?|ekhon|আজ(?:কে)?|এখন))?(?:[,;।] (?:update|status|আপডেট|স্ট্যাটাস) (?:kore |করে )?(?:kor|d|কর|দ)[\\p{L}\\p{M}]+)?`,
)
/** "Reopen PRO-6": a lead that is opened again has no key */
const REOPENED = heard(`re-?open (?:the (?:task|item) )?(${KEY})(?: again)?`)
/** "Pause the sixth floor project", "sixth floor project ta bondho rakho" */
const PROJECT_PAUSED = new RegExp(
  '^(?:(?:please )?pause (?:the |our )?([^,:?]{2,80}? project)|([^,:?]{2,80}? (?:project|প্রকল্প|প্রজেক্ট)) ?(?:ta|টা|টি)? (?:(?:apatoto|আপাতত) )?(?:bondho|sthogit|pause|বন্ধ|স্থগিত) (?:rakh|kor|রাখ|কর)\\S*(?: d\\S+| দ\\S+)?)[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "The sixth floor project is finished", "sixth floor project ta shesh" */
const PROJECT_STANDS =
  /^(?:the |our )?(?<project>[^,:?]{2,80}? (?:project|প্রকল্প|প্রজেক্ট))(?: ?(?:ta|টা|টি))?(?: (?:is|has been|was))?(?: (?:now|all))? (?<stands>finished|completed?|done|on hold|cancell?ed|sh?esh|শেষ)(?: (?:ho[iy]\S+|হয়ে\S*)(?: g\S+| গ\S+)?)?[.!।\s]*$/iu
/**
 * “Move”, “transfer” and “shift” count here only when “to me” follows, since “move OPS-12 to
 * Friday” is about a day. `TO_DAY` refuses “me” in turn. Change the two together, or one sentence
 * is heard by two skills or by none.
 */
const TO_PERSON = heard(
  `(?:assign|give|hand|pass|(?:move|transfer|shift)(?= .+ to me(?!\\p{L}))) ${ITEM} (?:over )?to (.+?)(?: (?:instead(?: of \\p{L}+)?|please|pls))*`,
)
/** "Give Sumi MER-5"; without the key, anything may be given to her */
const KEY_TO_PERSON = heard(
  `(?:give|hand|assign) (?<who>\\p{L}+(?: \\p{L}+)?) (?:the )?(?<item>${KEY})(?: (?:too|please|pls))*`,
)
/** "… to Rubel, due Sunday", "… to Rubel by Sunday" */
const WITH_DAY =
  /^(?<name>.+?)(?:,| and| with)?(?: (?:(?:make|it|it['’]s|is) )*due(?: (?:on|by))?| by| before) (?<day>[^,]+)$/iu
/** "PRO-9 ta amake dao" */
const ME = /^(?:ama|আমা)$/i
/** "Babul er marker er kaj ta amake dao": he has it until now */
const TO_ME = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:amake|আমাকে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|aw|en|in)|দ(?:াও|েন|িন))|(?:give|hand|assign) .+ to me)(?![\\p{L}\\p{M}])',
  // "Delwar er belt er kaj ta ami korbo"
  "|(?<![\\p{L}\\p{M}])(?:(?:ami|আমি) (?:korbo|nibo|করবো?|নেবো?|নিবো?)|i(?:[’']ll| will)? (?:do|take) it)[^\\p{L}\\p{M}]*$",
)
/** "PRO-9 ta Nila ke dao", "Nila ke PRO-9 dao" */
const TO_PERSON_IN_BANGLA = (
  [
    `(?<item>${KEY}|“[^”]{2,200}”)(?: ?(?:e?r|এর|র) (?:kaj|task|কাজ|টাস্ক))? ?(?:ta|ti|টা|টি)? (?<who>[\\p{L}\\p{M} ]{2,40}?) ?-?(?:ke|কে)`,
    `(?<who>[\\p{L}\\p{M} ]{2,40}?) ?-?(?:ke|কে) (?<item>${KEY}|“[^”]{2,200}”) ?(?:ta|ti|টা|টি)?`,
  ] as const
).map(
  said =>
    new RegExp(
      `^${said} (?:assign (?:kor|কর)|d(?:ao|aw|en|in|iye d)|দ(?:াও|েন|িন|িয়ে দ))[\\p{L}\\p{M}]*(?: d\\p{L}+)?[.!।]*$`.normalize(
        'NFKC',
      ),
      'iu',
    ),
)
/** "… to Saturday, I'm waiting for the numbers": why says nothing of the day */
const TO_DAY = heard(
  `(?:move|put off|postpone|push|reschedule|change|shift) ${ITEM} (?:to|until|till) (?!me(?!\\p{L}))(.+?)(?:[,;] (?!\\d).+)?`,
)
/** "Make PRO-5 due 3 Jan", "set PRO-5's due date to Friday", "PRO-5 is now due on Sunday" */
const DUE_ON = heard(
  `(?:(?:make|set|change|put|mark) )?${ITEM}(?:['’]s)? (?:(?:to be|is|now) )*(?:due|deadline)(?: (?:date|day|on|by|to|for|as|is|now))* (.+?)(?: now)?`,
)
/** "Sixth floor project er deadline 25 january koro, karon …" */
const DUE_IN_BANGLA = new RegExp(
  `^(${KEY}|“[^”]{2,200}”|[^,:?]{2,80}? (?:project|task|kaj|প্রকল্প|প্রজেক্ট|টাস্ক|কাজ)) ?(?:ta|টা)? ?(?:e?r|এর|ের|র)? (?:deadline|(?:due |last )?date|ডেডলাইন|(?:শেষ )?তারিখ|ডেট) ([^,:]{3,30}?)(?: ?(?:e|te|এ|তে))? (?:(?:kor|de|di|কর|দ)[\\p{L}\\p{M}]*)(?: d\\p{L}+| দ[\\p{L}\\p{M}]+)?(?:[,;] .+)?[.!।]*$`.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * The short month names with any letters behind them, so that “Jan” covers “january” as well.
 */
const MONTHS = `(?:${MONTH_ABBR.join('|')})[a-z]*`
const DATE = `[\\d০-৯]{1,2} ?(?:tarikh|তারিখ|${MONTHS})`
/**
 * The last words of a day in Bangla: a weekday ending in “bar” with or without a date behind it,
 * “kal” or “porshu”, or a date by itself. It goes into larger patterns inside a group, as its
 * alternatives would otherwise split them.
 */
const DAY = [
  `(?:(?:agami|porer|আগামী|পরের) )?[\\p{L}\\p{M}]+(?:bar|বার)(?:,? ${DATE})?`,
  '(?:agami|আগামী)?(?:kal|কাল)|porshu|পরশু',
  DATE,
].join('|')
/** "PRO-9 ta robibar e sorao", "… রবিবারে সরিয়ে দাও": leave, shifts and interviews have days of their own */
const MOVED_IN_BANGLA = writtenSo(
  '^(?!.*(?:chh?uti|leave(?! policy)|shift|interview|meeting|training|ছুটি|শিফট|ইন্টারভিউ|মিটিং|ট্রেনিং))',
  `([^,:?]{2,100}?)(?: ?(?:ta|টা))? (${DAY}(?:ke|কে)?)(?: ?(?:ke|e|te|কে|এ|ে|তে))?(?: (?:porjonto|পর্যন্ত))? `,
  '(?:(?:sh?or|pich|সর|পিছ)(?:ao|ai|an|iy?e|aye?|াও|ান|িয়ে|ায়ে?)|(?:niye|নিয়ে) (?:ja|যা)(?:o|n|ও|ন))',
  '(?: [dদ][\\p{L}\\p{M}]+| (?:nen|nao|নেন|নাও))?[\\s.!।]*$',
)
/** "Amar late kaj ta robibar e nao, courier office bondho" */
const LATE_ONE_MOVED = writtenSo(
  `^((?:amar|আমার) (?:late|deri|লেট|দেরি) (?:kaj|task|কাজ|টাস্ক) ?(?:ta|টা)?) (${DAY})(?: ?(?:e|te|এ|ে|তে))? (?:n|d|kor|ন|দ|কর)[\\p{L}\\p{M}]+(?:[,;.।] .+)?[\\s.!।]*$`,
)
/** "PRO-9 ta 16 tarikh koro" */
const KEY_ON_DAY = writtenSo(
  `^(${KEY}) ?(?:ta|টা)? (${DAY})(?: ?(?:e|te|এ|তে|ে))? (?:(?:kore|sh?esh|করে|শেষ) )?(?:kor(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন)|`,
  // "MER-10 robibar er moddhe sesh korte hobe, date boshay dao"
  '(?:(?:er|এর) )?(?:moddhe|মধ্যে) (?:sh?esh|শেষ) (?:korte|করতে) (?:hobe|হবে)(?:[,;।] (?:date|tarikh|ডেট|তারিখ) [^,;?]+?)?|',
  // "photo gula robibar e tulbo"
  '[a-z]{2,8}bo|[\\p{L}\\p{M}]{1,8}বো?)[\\s.!।]*$',
)
const DELETED = heard(`(?:delete|remove) ${ITEM}`)
/** "Cancel the reminder to call the bank", "delete the work item PRO-9", "bank er reminder ta muche dao" */
const DELETED_BY_KIND = new RegExp(
  [
    '^(?:please |pls )?(?:(?:delete|remove|erase) (?:(?:the|my|that|this) )?(?:reminder|task|work item|to-?do)|(?:cancel|drop) (?:(?:the|my|that|this) )?reminder)(?::| (?:called|named|to|about|for|of)(?= ))? ?(?<named>[^,;?]{2,200}?)?(?: (?:please|pls))?[\\s.!]*$',
    '^(?<called>[^,;?]{2,200}?)(?:(?: ?er|r| এর|ের|র| korar| করার))? (?:reminder|রিমাইন্ডার) ?(?:ta|ti|টা|টি)? (?:delete|remove|cancel|much?h?e|batil|baa?d|ডিলিট|মুছে|বাতিল|ক্যান্সেল|বাদ)(?: (?:kor|d|fel|কর|দ|ফেল)[\\p{L}\\p{M}]*)+[\\s.!।]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Delete the sixth floor project": where that is done is said there */
const PROJECT_DELETED = writtenSo(
  '^(?:please |pls )?(?:delete|remove|erase) (?<project>(?:(?!(?:from|of|in|on|to) )[^\\s,;?]+ ){1,8}project)(?: (?:please|pls))?[\\s.!]*$',
  '|^(?<called>[^,;?]{2,80}? (?:project|প্রকল্প|প্রজেক্ট)) ?(?:ta|টা|টি)? (?:delete|remove|much?h?e|ডিলিট|মুছে)(?: (?:kor|d|fel|কর|দ|ফেল)[\\p{L}\\p{M}]*)+[\\s.!।]*$',
)
/**
 * Takes the quoted words as the title and all behind them as one rest, with a leading “for”, “by”,
 * “due” or “on” cut off. Those words can't tell a person from a day, so `itemSaid` decides that
 * with `isDayPhrase`.
 */
const NEW_ITEM =
  /^(?:please )?(?:make|add|create)(?: me)?(?: an?)?(?: new)? (?:task|item|to-?do)[\s:,]*(?:called |named )?["“'‘](.+?)["”'’][\s,]*(?:(?:for|by|due|on) )?(.*?)[.!]*$/i

/** "Write up the findings as a task for Arif due Wednesday" */
const AS_TASK =
  /^(?:please )?(.{5,}?) as an? (?:new )?(?:task|item|to-?do) (?:for|due|by) (.{2,40}?)(?: (?:by|due|on) (.{2,30}?))?[.!]*$/i

/** "Create a task for Rubel": what he is to do is still to be said. */
const ONLY_FOR =
  /^(?:please )?(?:(?:make|add|create)(?: an?)?(?: new)?|new) (?:task|item|to-?do) for (\p{L}+)[.!:\s]*$/iu
const ONLY_WHOM = /^for \p{L}+$/iu
/** "Give Kamal the job to renew the fire licence" */
const JOB_TO =
  /^(?:please )?(?:give|assign|hand) (?!me\b)(?<taker>\p{L}+(?: \p{L}+)?) (?:the|an?) (?:job|task|work|responsibility) (?:to|of) (?<job>\p{L}.{2,}?)[.!\s]*$/iu
/** "Sohel ke kal machine check korar kaj dao": what it says of the work stands before it, and was missed. */
const REMIND = 'di(?:y?o|y?en|ben)|দিও|দিয়ো|দিয়েন|দিবেন'.normalize('NFKC')
const MAKES =
  '(?:(?:add|create|make|অ্যাড) )?(?:kor(?:o|en|un)|করো|করেন|করুন)|bana(?:o|w|n)|(?:baniye|বানিয়ে) [dদ]\\S+|বানাও|বানান'.normalize(
    'NFKC',
  )
/**
 * Matches only when nothing but the verb is left, as after “Tanvir ke ekta task dao”, where `run`
 * then asks what is to be done instead of adding an item called “dao”.
 */
const ONLY_GIVES = new RegExp(`^(?:dao|den|din|দাও|দেন|দিন|${REMIND}|${MAKES})[\\s.!।]*$`, 'iu')
/** "Amader jonno ekta kaj dao: line check", "amake mone koriye dio bank e jete" */
const GIVES_FIRST = new RegExp(
  `^(?:(?:dao|den|din|দাও|দেন|দিন)(?:\\s?:\\s*|\\s+(?=\\S+ \\S))|(?:${REMIND})\\s+)`,
  'iu',
)

/** "১১টায় ব্লেড বদলাতে হবে", "sokal 9 tay …" */
const HOUR_FIRST = new RegExp(
  '^(?:(?:sh?okal|dupur|bikal|bikel|rat|সকাল|দুপুর|বিকাল|বিকেল|রাত)(?:e|ে)? )?[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})? ?(?:tay|tar dike|টায়|টার দিকে)(?![\\p{L}\\p{M}])|[\\d০-৯] ?(?:tay|টায়)[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "And one more for Saturday, order a new seal", "আরেকটা, রবিবার: …" */
const ONE_MORE = writtenSo(
  '^(?:(?:and|also|please|ar|আর) )*(?:(?:add|make|create) )?(?:one more|another(?: one)?|(?:ar|aro) ?ekta|আর ?একটা|আরেকটা)(?: (?:task|item|reminder|kaj|টাস্ক|কাজ))?(?:,? (?:(?:for|on|by) )?(?<day>[^,:]{2,30}?))?\\s*[:,–]\\s*(?:to )?(?<title>[^?]{4,200}?)[\\s.!।]*$',
)

/** "ট্রেনিংয়ের কথা সকাল ৯টায়", "buyer meeting er kotha": on a list, the thing itself says it. */
const ITS_MATTER = writtenSo(
  '(?: (?:er|r|এর|র)|(?:(?<=[ংইউ])য়)?ের|(?<=[াো])র|(?<=[ao])r) (?:kotha|কথা)(?:ta|টা)?(?=[\\s.!।]*$| (?:(?:sh?okal|dupur|bik[ae]l|raa?t|সকাল|দুপুর|বিক[াে]ল|রাত)(?:e|ে)? )?[\\d০-৯]{1,2}(?:[:.][\\d০-৯]{2})? ?(?:tay|টায়)[\\s.!।]*$)',
)

/** "Bikale report dekhte", "এক ঘণ্টা পর …": later today */
const LATER_TODAY = new RegExp(
  '^(?:dupure|bik[ae]le|sh?ondha[iy]|raate|ratre|দুপুরে|বিক[াে]লে|সন্ধ্যায়|রাতে|(?:[\\d০-৯]{1,2}|ek|adha?|এক|আধা?) ?(?:gh?onta|min(?:ute)?|ঘ[ণন]্টা|মিনিট) (?:pore?|পরে?))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
/**
 * The English forms end in a space, so something has to follow “before”: “a week before the audit”
 * counts. The Bangla ones stand behind their number, as in “3 din age”.
 */
const DAYS_BEFORE = new RegExp(
  '(?<![\\p{L}\\p{M}\\p{N}])(?:(?:[\\d০-৯]{1,3}|an?|one|two|three|the) (?:days?|weeks?|months?) before |(?:[\\d০-৯]{1,3}|ek|dui|tin|এক|দুই|তিন) ?(?:din|week|sh?optaho?|mash?|দিন|সপ্তাহ|মাস) (?:agh?e|আগে)(?![\\p{L}\\p{M}]))'.normalize(
    'NFKC',
  ),
  'iu',
)
/** "Shokale …" is said of the next morning. */
const IN_MORNING = /^(?:sh?okale|সকালে)(?![\p{L}\p{M}])(?! [\d০-৯])/iu

const ONLY_HOUR = /^(?:at )?[\d০-৯]{1,2}(?:[:.][\d০-৯]{2})?(?: ?(?:[ap]\.?m|tay?|টায়|টা))?[\s.!।]*$/iu

/**
 * Adds one item for one person. `hears` only cuts the sentence up; most of the care is in `run`,
 * because a title can also arrive without having gone through `hears` and may still hold a day, an
 * hour, a name or the urgency. `run` therefore takes these out again itself, and asks when what
 * remains names no work.
 */
const addItem = skill({
  name: 'item_add',
  title: 'Add a work item',
  module: 'projects',
  by: 'projects.issue.save',
  asked: [
    'Make a task “{title}” for {day}',
    'Add a task: {title}',
    'Remind me to {title}',
    'Make a task for {who} to {title}',
    'Create a task for {who} to {title}',
    'Create a to-do for {who}: {title}',
    'Give {who} a task: {title}',
    'নতুন কাজ যোগ করো: {title}',
    'Put on my list: {title}',
    'আমাকে মনে করিয়ে দাও {title}',
    '{who} কে একটা কাজ দাও: {title}',
    '{who} কে {title} একটা কাজ দাও',
    '{who} এর জন্য একটা কাজ বানাও: {title}',
  ],
  // Takes the parts off in a fixed order: first the urgency, then the repeat, and only then does
  // `itemSaid` look for title, person and day. Its patterns are anchored, so words such as
  // “urgent” left at an end could keep them from matching or end up in the title.
  hears(said) {
    const { typed, priority } = withUrgencyApart(said)
    // A wish that nobody else may see the item ends the reading at once. `run` adds nothing for it
    // and only tells who would see it, so the title needs no more than its first word cut off
    // here.
    const hidden = FOR_ME_ALONE.exec(typed)?.[0]
    // "… keu jeno na jane" turns no wish around: all behind its first word is said of the item
    if (hidden && OF_ITEM.test(typed)) return { title: typed.replace(/^\S+\s+/, ''), hidden }
    const { text, repeat } = withRepeatApart(typed)
    const item = itemSaid(text)
    // "Remind me on Sunday to find a replacement for Tanvir" is never his to read on his list
    const isOwn = /^(?:please |pls )?remind me(?!\p{L})/iu.test(typed) && / for \p{L}/u.test(typed)
    const [part] = PART_OF_NAMED_DAY.exec(typed.normalize('NFKC')) ?? []
    // Gives undefined when `itemSaid` found nothing, whatever urgency or repeat was heard. The
    // order of the spreads counts: `who: 'me'` is a default that a `who` in `item` replaces.
    return (
      item && {
        ...(isOwn && { who: 'me' }),
        ...item,
        ...(repeat && { repeat }),
        ...(part && { part }),
        ...(priority && { priority }),
      }
    )
  },
  // Puts `who` and `day` there as undefined first, so that both keys exist even where the order
  // names neither; the values of `ordered` then overwrite them.
  readsAll(text) {
    const ordered = itemOrdered(text)
    return ordered && { who: undefined, day: undefined, ...ordered }
  },
  // Hears a further item in the wake of an earlier one and keeps its `who`. “One more for
  // Saturday, order a new seal” gives the day “Saturday” and the title “order a new seal”. Where
  // the words between are no day, as in “another for Rubel: …”, it returns undefined instead of
  // taking a name for a date.
  next(_, { who }, whole = '') {
    const { day, title } = ONE_MORE.exec(whole)?.groups ?? {}
    return title && !(day && !namesDay(day))
      ? { skill: 'item_add', values: { ...(who !== undefined && { who }), ...(day && { day }), title } }
      : undefined
  },
  takes: {
    title: needed(someText('what is to be done'), 'What is to be done?'),
    who: somebody('who does it; without it, they themselves'),
    day: dueDay('the day by which it is due'),
    project: someText('the project that it belongs to, by its name'),
    priority: someForm('only where they say so: "urgent", "high priority"', PRIORITY_SAID),
    hidden: someForm('only where nobody else may see it, such as "only for me"', FOR_ME_ALONE),
    part: someForm('only where they name a part of that day, such as “morning”', PART_OF_NAMED_DAY),
    repeat: someForm('only where it comes again and again: daily, weekly, monthly or yearly', HOW_OFTEN),
    it: someText('what “it” or “them” in it stands for, where whoever reads it later can’t know'),
  },
  run: async (
    work,
    { title: typed, who: doer, day: named, project: place, priority, hidden, part, repeat: often, it },
  ) => {
    // "add a task to Rubel: …" is his, and in no project
    const taker = place && !doer ? await whoIsCalled(work, place) : undefined
    // With a taker found, the place was a person after all, and `project` becomes undefined;
    // otherwise the doer and the place stay as they were given.
    const { whom = doer, project } = taker ? { whom: taker } : { project: place }
    if (hidden || FOR_ME_ALONE.test(typed)) return { text: await seenByOthers(work) }
    // Looks for an unclear “it”, “her” or “for them” only where a value for `it` came along. The
    // value `'unsaid'` means that nobody said what is meant, so it is asked; any other value is
    // put into the title, because whoever reads the item later doesn't see the conversation.
    const unsaid = it ? (thingUnsaid(typed) ?? whomUnsaid(typed) ?? forWhomUnsaid(typed)) : undefined
    if (unsaid && it === 'unsaid')
      throw new Unclear('it', {
        question: unsaid.question ?? `Who or what is “${unsaid.word}”? The item has to name it.`,
        options: [],
      })
    const told = it && unsaid ? unsaid.withThing(it) : typed
    // From here on each step works on what the one before left over. The opening verb or “to” goes
    // first, then the repeat, then the urgency and the hour. The test for several wishes stands
    // before the day is cut out, since it recognises them by words such as “and on Sunday about”.
    const apart = withRepeatApart(told.replace(GIVES_FIRST, '').replace(/^to (?=\p{L})/iu, ''))
    if (SEVERAL_TO_DO.test(apart.text)) return { text: ONE_BY_ONE }
    const hour = withHourFixed(withoutPriority(apart.text), work.now)
    // “For the 18th: talk to Jahanara” splits into “the 18th” and “talk to Jahanara”, and is
    // turned into “talk to Jahanara by the 18th”, so that `withDueApart` finds the day at the end.
    // If what stands before the colon is no day, as in “Rubel: check the line”, `isDayAlone` says
    // so and the title is left as it was.
    const { on = '', toDo: then = hour.title } = DAY_FIRST.exec(hour.title)?.groups ?? {}
    const isDayFirst = isDayAlone(on)
    const { title, day = hour.day } = withDueApart(
      isDayFirst ? `${then} by ${on}` : hour.title,
      work.today,
      named,
    )
    // A repeat given as its own value goes before one found in the title. It also counts further
    // down: without another day, a repeating item is due today.
    const repeat = often ? repeatCalled(often) : apart.repeat
    // "Tanvir ke ekta task dao, 15 jan er moddhe"
    if (ONLY_GIVES.test(title) || isOnlyLastDay(title, work.today))
      throw new Unclear('title', { question: 'What is to be done?', options: [] })
    // "Add a task", "for Rubel"
    if (!whom && ONLY_WHOM.test(title))
      throw new Unclear('title', { question: 'What is to be done?', options: [] }, `${title}:`)
    // "make a task for whoever handles office stuff", "remind me half an hour before the interview"
    if (FOR_UNKNOWN.test(title))
      throw new Unclear('title', { question: 'What is to be done, and by whom? Name them.', options: [] })
    // “Half an hour before the interview” names a time but no work. It would pass as a title, so
    // it is caught here, before any name or day is looked up.
    if (ONLY_BEFORE.test(title))
      throw new Unclear('title', { question: 'What is to be done then, and on which day?', options: [] })
    // "Remind me tomorrow", "at 10"
    if (ONLY_HOUR.test(title))
      throw new Unclear('title', { question: 'What is to be done then?', options: [] }, title)
    const plain = withoutLastDay(title, work.today)
      .replace(MUST, '')
      .replace(DUE_LEFT, '')
      .replace(BEFORE_THAT, '')
      .replace(ITS_MATTER, '')
    // Settles the person before anything is proposed: `givenTo` may find one in the title as well
    // as in `whom`. Somebody who has left gets no item, and the answer says so. When nobody is
    // found, `who` stays empty and the item goes to the one who asks.
    const { title: said, who } = await givenTo(work, plain, whom)
    const left = who && (await hasLeft(work, who.id))
    if (left) return { text: left.text }
    // "… , high priority, for Rafiq by Tuesday" ends in it only once the rest is gone
    const toDo = withoutPriority(withAskerNamed(work.me, await withNameFirst(work, said, who), who))
    // True only for an item of one's own outside any project. It chooses the warning: about who
    // else can read it, or about the person it concerns.
    const isOwn = !project && (who ?? work.me).id === work.me.id
    const spelled = title.normalize('NFKC')
    // A morning without an hour is that of the next day, whether it stands in the title or came as
    // `part`. It counts only when no day was found: asked on a Monday, “sokale report dekhte” is
    // due on Tuesday.
    const isNextMorning = IN_MORNING.test(spelled) || /^(?:morning|sh?[ou]kal|সকাল)/iu.test(part ?? '')
    const hasHour =
      Boolean(part) ||
      isNextMorning ||
      [AT_HOUR, AT_PART_OF_DAY, HOUR_FIRST, LATER_TODAY].some(said => said.test(spelled))
    // "… a week before the audit" is no day that can be told from here
    if (!day && (DAYS_BEFORE.test(spelled) || BEFORE_THAT.test(spelled) || ON_THEIR_DAY.test(spelled)))
      throw new Unclear('day', { question: 'I can’t tell which day that is. By which day?', options: [] })
    // A day that was named or cut out goes first, then one found inside the title. If both are
    // missing, the act below takes tomorrow for a morning, today for an hour or a repeat, and
    // otherwise no date at all. Asking about a day that can't be told has to come before this, or
    // such an item would quietly get one of these.
    const due = day ?? dueInMessage(title, work.now.toISOString(), work.today)
    // An hour without a day means today, so one that is over would make the item late from the
    // start. Repeating items and mornings are left out, as they don't depend on that hour.
    if (!due && !repeat && !isNextMorning && isHourOver(work, spelled))
      throw new Unclear('day', {
        question: 'That time has passed today. On which day?',
        options: [{ label: 'Tomorrow' }],
      })
    // Gathers what the person should know beside the act. An item has a day but no hour, so an
    // hour or part of the day is said not to ring. `filter` drops the empty ones, and with none
    // left the answer carries no text.
    const notes = [
      isOwn ? await warnedOfReaders(work, toDo) : await warnedOfWhomItIsAbout(work, toDo, who ?? work.me),
      part && !spelled.includes(part)
        ? `I can't take “${part}” into account: nothing rings then. It stands on the list for the day.`
        : hasHour && 'Nothing rings at that hour: it stands on the list for the day.',
    ].filter(Boolean)
    return {
      ...(notes.length && { text: notes.join('\n') }),
      acts: await adding(work, {
        title: toDo,
        who: who ?? work.me,
        // "… shukrobar er moddhe" may stand in what is to be done; an hour alone is one of today
        day: due ?? (isNextMorning ? addDays(work.today, 1) : hasHour || repeat ? work.today : undefined),
        repeat,
        project: project ? await projectMeant(work, project, () => true) : undefined,
        priority: priorityCalled(priority ?? told),
      }),
    }
  },
})

/** "I have to call the bank, remind me": so says each line of a list. */
const MUST = /^(?:i (?:must|(?:have|need|got) to)|need to) (?=\p{L})/iu

/** The only colleague whom a name means that no project has */
async function whoIsCalled(work: Work, name: string) {
  // Projects go first: if any project answers to the name, it is meant as a project and no person
  // is looked for. After that exactly one colleague has to fit. With two of the same name, or with
  // a directory that can't be opened, the result is undefined and the name is treated as a
  // project.
  const { projects } = await work.ask('projects.boot')
  if (projectsCalled(work, projects, name).length) return undefined
  const [only, ...others] = work.called(
    (await whereOpen(work.ask('people.dir'))) ?? [],
    person => person.name,
    name,
  )
  return others.length ? undefined : only
}

/**
 * The lookahead lets “for someone: check the line” pass, as a colon or comma later on means that
 * work is named as well.
 */
const FOR_UNKNOWN = /^for (?:whoever|whomever|some(?:one|body)|any(?:one|body)) (?!.*[:,])/iu
const ONLY_BEFORE =
  /^(?:(?:half )?an? (?:hour|day|week|month)|(?:\d+|one|two|three|four|five|ten) (?:min(?:ute)?s?|hours?|days?|weeks?|months?))(?: before(?: (?:the |my |our )?\p{L}+(?: \p{L}+)?)?)?$/iu

/** "Remind me on Friday about the blades and on Sunday about the marker", "check the blades, for Babul to oil the cutter" */
const SEVERAL_TO_DO =
  /^and (?!\S+$)|(?:,| and) (?:again )?(?:on|at) \S+(?: \S+)? (?:to|about) |, for \p{L}+ to /iu
const ONE_BY_ONE =
  'I added nothing, as that may be several things to do. Tell me each of them by itself, with its day.'
/** "For the 18th: talk to Jahanara" */
const DAY_FIRST = /^(?:(?:for|on|by) )?(?<on>[^:]{2,30}): (?<toDo>\S.+)$/isu
/** "Wish her on her birthday" */
const ON_THEIR_DAY =
  /(?<!\p{L})(?:on|before|after) (?:his|her|their|\p{L}+['’]s) (?:birthday|anniversary|(?:first|last) day)(?!\p{L})/iu

/** "Remind me at 4" in the evening, whichever half of the day that is */
function isHourOver({ now, today }: Work, title: string) {
  // Takes the first form that finds an hour. Bangla digits are turned into Latin ones before the
  // test, as `\d` knows only those, and just 0 to 23 counts as an hour.
  const at = [AT_HOUR, HOUR_FIRST].map(form => form.exec(title)?.[0]).find(Boolean)
  // "keep the dryer at 60" is no hour
  if (!at || !/(?<!\d)(?:1?\d|2[0-3])(?!\d)/.test(latinDigits(at))) return false
  // The offset is that of Bangladesh, so the result doesn't depend on the clock zone of the
  // server. With “at 4” read as 16:00, the hour is over when asked at 17:00 and not yet at 15:00;
  // at 16:00 sharp it counts as over.
  return now >= new Date(`${today}T${timeOfDay('title', at, LATE)}:00+06:00`)
}
/** Of 4 in the morning and 4 in the afternoon, the latter is never further from there. */
const LATE = '18:00'

/** "Add a task that nobody else sees: …", "amake mone koriye dio, keu jeno na dekhe" */
const OF_ITEM =
  /^(?:please )?(?:remind me|(?:make|add|create|put|set)\b.{0,30}?(?<!\p{L})(?:task|item|to-?do|reminder|list)(?!\p{L}))|mone kor\S+ d|মনে করিয়ে দ|(?:task|kaj|reminder|টাস্ক|কাজ|রিমাইন্ডার)\S* .{0,20}(?:add|jog|likh|rakh|dao|যোগ|লিখ|রাখ|দাও)/iu

/**
 * Tries the forms one after another and returns the first that fits, so their order is part of the
 * meaning: special wordings such as an item in a project stand before the general order, and
 * quoted titles come last. The result holds raw words, and undefined means that this is no wish
 * for an item.
 */
function itemSaid(text: string) {
  const inProject = itemInProject(text)
  if (inProject) return inProject
  const { soon, toDo: later } = REMINDER_SOON.exec(text)?.groups ?? {}
  // The time is moved behind the work, so that the title begins with what is to be done and `run`
  // can still find the time in it.
  if (soon && later) return { title: `${later} ${soon}`, who: 'me' }
  const ordered = itemOrdered(text)
  if (ordered) return ordered
  // “Give kamal the job to renew the fire licence by friday” gives the taker “kamal” and the job
  // “renew the fire licence by friday”, from whose end `dayAtEnd` then takes the day.
  const { taker = '', job = '' } = JOB_TO.exec(text)?.groups ?? {}
  if (taker && !isDayPhrase(taker)) return { who: taker, ...dayAtEnd(job) }
  // Returns a person without a title, which makes the skill ask what is to be done. For “create a
  // task for friday” the name is a day, so nothing is returned here and the later forms get their
  // turn.
  const [, whom = ''] = ONLY_FOR.exec(text) ?? []
  if (whom && !isDayPhrase(whom)) return { who: whom }
  const told = noteToSelf(text) ?? reminderInBangla(text) ?? itemBesideWish(text)
  if (told) return told
  // What follows “as a task for” may be a person or a day. If it is a day, it becomes `day` and a
  // second day behind it is not used; if it is a person, the second one becomes `day`.
  const [, work, whose = '', due] = AS_TASK.exec(text) ?? []
  if (work && whose)
    return isDayPhrase(whose)
      ? { title: work, day: whose }
      : { title: work, who: whose, ...(due && { day: due }) }
  const [, title, rest] = NEW_ITEM.exec(text) ?? []
  return title ? { title, ...(rest && (isDayPhrase(rest) ? { day: rest } : { who: rest })) } : undefined
}

/**
 * Makes an item of one chat message for the person who asks. The sentence carries no values:
 * `hears` returns an empty object, which still counts as heard, and the message comes as `record`.
 */
const addFromMessage = skill({
  name: 'item_from_message',
  title: 'Make a work item of a chat message',
  module: 'projects',
  by: 'projects.issue.save',
  asked: ['Make an item in Projects from this chat message', 'Turn this message into a task'],
  hears: text => (/^make an item in projects from this chat message\b/i.test(text) ? {} : undefined),
  takes: {
    record: needed(
      someRecord('the chat message'),
      'Which message? Choose “Make it an item” in the menu beside it.',
    ),
  },
  async run(work, { record }) {
    if (record.source !== 'chat')
      return refuse('Choose “Make it an item” beside a message first.', 'notfound')
    const { root: message } = await work.ask('chat.thread', Number(record.id))
    if (message.deleted) return { text: 'That message was deleted.' }
    const { channelId: c, parentId: t, author, at } = message
    // A reply has a parent, and `t` then names the thread in which the link has to open; for a
    // message of the channel itself it is left out.
    const url = work.address('chat', { c, m: record.id, ...(t && { t: String(t) }) })
    const link = { url, title: `${givenName(author)}’s message` }
    const title = messagePreview(message).text
    // Counts from `at`, the time of the message, and not from now as `addItem` does: “tomorrow” in
    // a message of Monday means Tuesday, even if the item is made on Thursday.
    const day = dueInMessage(message.body, at, work.today)
    return { acts: await adding(work, { title, who: work.me, day, links: [link], message }), isWritten: true }
  },
})

/**
 * What `adding` needs, with names already looked up: `who` and `project` are records and `day` is
 * a date. `message` is passed on for the files that hang on it; the link back to it is in `links`.
 */
interface NewItem {
  title: string
  who: { id: string; name: string }
  day?: string | undefined
  repeat?: Repeats | undefined
  links?: WebLink[]
  message?: ChatMessage
  project?: Project | undefined
  priority?: Priority | undefined
}

/**
 * Builds the act that saves a new item, shared by `addItem`, `addFromMessage` and `assign`. Keys
 * without a value are left out of the item instead of being sent as undefined. The message is
 * named only when it has files, and the details show the same values as the item, so a new field
 * belongs in both places.
 */
async function adding(work: Work, { title, who, day, repeat, links, message, project, priority }: NewItem) {
  const boot = await work.ask('projects.boot')
  const team = teamOfItem(boot, { project, who: who.id })
  const item = {
    ...{ title, assigneeId: who.id },
    ...(team && { teamId: team.id }),
    ...(day && { due: day }),
    ...(repeat && { repeat }),
    ...(links && { links }),
    ...(message?.files.length && { message: message.id }),
    ...(project && { projectId: project.id }),
    ...(priority && { priority }),
  }
  // The acts come in the order in which they have to happen: for staff in a place without any
  // team, `BEGIN` makes the first one before the item is saved.
  return [
    // nobody opened Projects yet, and without a team there is no place for it
    ...(boot.me.staff && !boot.teams.length ? [BEGIN] : []),
    act('projects.issue.save', [item], {
      title: `Add “${title}”`,
      details: [
        { k: 'Item', v: title },
        { k: 'For', v: who.name },
        { k: 'Due', v: day ? dueDateText(day, work.today) : 'No date' },
        { k: 'Who sees it', v: whoSees(team) },
        ...(repeat ? [{ k: 'Repeats', v: REPEAT_LABELS[repeat] }] : []),
        ...(project ? [{ k: 'Project', v: project.name }] : []),
        ...(team ? [{ k: 'Team', v: team.name }] : []),
        ...(priority ? [{ k: 'Priority', v: priorityName(priority) }] : []),
        ...(links ?? []).map(link => ({ k: 'Link', v: link.title })),
        ...(message?.files ?? []).map(({ name }) => ({ k: 'File', v: name })),
      ],
      show: { page: who.id === work.me.id ? 'projects.mywork' : 'projects.issues', params: {} },
      // whoever it is for is told in these words, and whoever sees the team's work reads them
      ...((who.id !== work.me.id || isSeenOutside(team)) && { weight: 'danger' }),
      // its steps and comments would go with it
      undo: {
        ...undoBy('projects.issue.delete', [MADE]),
        asLeft: leftIn('projects.issue', [MADE], [...ITS_STATE, 'comments', 'subIssues']),
      },
      // Looks at the item once it has its id. If it is open and has this title and this person but
      // another day than the one asked for, a second act is returned that sets the day. If it
      // can't be opened or differs in title or person, nothing follows.
      async onMade(id) {
        const made = await whereOpen(work.ask('projects.issue', id))
        const isOnlyDay = made && isOpen(made) && made.title === title && made.assigneeId === who.id
        return isOnlyDay && day && day !== made.due ? dueOn(work, made, day) : undefined
      },
    }),
  ]
}

const ITS_STATE = ['title', 'doc', 'body', 'stateId', 'assigneeId', 'due'] as const

const BEGIN = act('projects.start', [], {
  title: 'Begin with Projects',
  details: [{ k: 'Makes', v: 'A first team, open to everybody' }],
  show: { page: 'projects.issues', params: {} },
})

/**
 * Tells a day from a person where the same words lead to both, as in “for friday” and “for rubel”.
 * Any digit counts as a day. Weekdays in Latin Bangla have to be the whole phrase, apart from one
 * further word, and need three letters before “bar”: “robibar” is a day, while “Akbar” has only
 * two and stays a name.
 */
const isDayPhrase = (text: string) =>
  /[\d০-৯]|today|tonight|tom+or+ow|tmrw|week|month|(mon|tues|wednes|thurs|fri|satur|sun)day|আজ|কাল|পরশু|বার$|^(?:aa?j(?:ke)?|kal(?:ke)?|p[ao]rshu|[a-z]{3,}bar)(?: [a-z]+e?)?$/i.test(
    text,
  )

/** "Mark QA-2 as done and comment “needle plate changed”" */
const WITH_NOTE = /,? (?:and|with) (?:an? |add an? )?(?:comment|note)(?: that|:)? .+$/i
/**
 * The lookbehind keeps the introducing words out of the match, and quotes are excluded, so `and
 * comment "plate changed"` yields just “plate changed”. `setStatus` also uses it as the form of
 * its `note` value.
 */
const NOTE = /(?<= (?:and|with) (?:an? |add an? )?(?:comment|note)(?: that|:)? ["“]?)[^\s"“][^"“”]+/i

/** "…, tell Tanvir too", "… mizan ke janao" is another wish, and no reason. */
const WISHES_MORE =
  '[,;.] ?(?:and )?(?:please )?(?:tell|ask|message|inform|remind|let) |[,;.] ?[\\p{L}\\p{M} ]{2,40} ?(?:ke|কে) (?:[oও] )?(?:bol|jana|বল|জানা)'
/** "MER-4 is blocked, the courier is on strike", "pro-1 waiting for the marker": why is written there as well */
const BLOCKED = new RegExp(
  [
    `^(?:(?:and|ar|আর) )?(?<blocked>${KEY})(?:(?: ?(?:er|এর|ের))? (?:kaj|কাজ))? ?(?:ta|টা)? (?:(?:is|has been|still|ekhono|এখনো) )*(?:blocked|stuck|on hold|waiting(?! (?:for|on) )|(?=waiting (?:for|on) )|(?:atke|আটকে) (?:(?:ase|achh?e|ge(?:s|chh?)e)|আছে|গেছে))`,
    `(?:[,.;:–-]+\\s*|\\s+)?(?:(?:because|as|since|karon|কারণ) )?(?!\\s|${KEY}|(?:by|why|who|what|which|since when|keno|ke|ki|কেন|কে|কী|কি)(?![\\p{L}\\p{M}]))(?<why>(?:(?!${WISHES_MORE})[^?]){3,300}?)?[.!।\\s]*$`,
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "I'm stuck on MER-5, waiting for the pattern", "ami MER-5 e atke asi, pattern ashe nai" */
const STUCK_ON = writtenSo(
  `^(?:(?:i['’]?m|i am|we['’]?re|we are) (?:still |a bit )*(?:stuck|blocked) (?:on|with|at|in) (?<blocked>${KEY})(?: thing)?|(?:ami|amra|আমি|আমরা) (?<held>${KEY}) ?(?:te|e|y|তে|এ|ে|য়)? (?:atke|আটকে) [\\p{L}\\p{M}]+)(?:[,.;:–-]+\\s*(?<why>[^?]{3,300}?))?[.!।\\s]*$`,
)

/**
 * Moves an item, or a whole project, to another state and can write a comment with it. `hears`
 * turns many wordings into one item and one status word. `run` first makes sure that the move is
 * possible and changes something.
 */
const setStatus = skill({
  name: 'item_status',
  title: 'Set where a work item stands',
  module: 'projects',
  by: 'projects.issue.save',
  asked: [
    'Set {item} to {status}',
    'Mark {item} as {status}',
    'Cancel the task {item}',
    'I finished {item}',
    '{item} শেষ করেছি',
    '{item} কাজটা শেষ',
  ],
  hears(typed) {
    // The note is cut off before the patterns run, since they are anchored at the end: “mark
    // OPS-12 as done and comment …” matches only as “mark OPS-12 as done”. The blocked forms read
    // `typed` instead, because their reason stands in that same tail.
    const text = typed.replace(WITH_NOTE, '')
    const [note] = NOTE.exec(typed) ?? []
    // `STUCK_ON` has two group names for the same thing, `blocked` in English and `held` in
    // Bangla. The default brings them together, so the rest needs to know only `blocked`.
    const { held, blocked = held, why } = (BLOCKED.exec(typed) ?? STUCK_ON.exec(typed))?.groups ?? {}
    if (blocked) return { item: blocked, status: 'blocked', ...(why && { why }) }
    const [, item, status] = TO_STATUS.exec(text) ?? []
    const [, told, toldInEnglish] = TOLD_DONE.exec(text) ?? []
    const marked = DONE_SO_MARK.map(said => said.exec(text)?.[1]).find(Boolean)
    // Projects are tried before the forms for finished work, because “the sixth floor project is
    // finished” should keep the status as it was said, and because those forms take almost any
    // words as the name of an item.
    const { project, stands } = PROJECT_STANDS.exec(text)?.groups ?? {}
    if (project && stands) return { item: project, status: stands }
    const paused = PROJECT_PAUSED.exec(text)?.slice(1).find(Boolean)
    if (paused) return { item: paused, status: 'on hold' }
    // The forms with a key or a quoted title go before the looser ones that only describe the
    // work. `TOLD_DONE` has one group for Bangla and one for English, of which just one can be
    // filled.
    const finished = (FINISHED.exec(text) ?? ENDED.exec(text))?.[1] ?? marked ?? told ?? toldInEnglish
    if (finished) return { item: finished, status: 'done', ...(note && { note }) }
    const [, again] = REOPENED.exec(text) ?? []
    if (again) return { item: again, status: 'to do' }
    const [, begun] = BEGUN.exec(text) ?? []
    if (begun) return { item: begun, status: 'started' }
    // The pattern holds the keys twice, once for “cancel PRO-9” and once for “PRO-9 batil koro”,
    // so the group that is filled has to be looked for.
    const cancelled = CANCELLED.exec(text)?.slice(1).find(Boolean)
    if (cancelled) return { item: cancelled, status: 'cancelled' }
    // The plain form comes last, although it was matched further up: by now the special wordings
    // had their turn.
    return item && status ? { item, status, ...(note && { note }) } : undefined
  },
  takes: {
    ...WHICH_ITEM_OR_PROJECT,
    status: needed(oneOf('where it stands now', STATUS_WORDS), 'Where does it stand now?'),
    note: someForm('only where they want something written there with it', NOTE),
    why: someText('why it is blocked, where they say so'),
  },
  // A project is settled first and returns at once, so that no item is looked up under its name.
  // For an item, the checks that answer with text come before the act: something open that it
  // waits for, being done already, a note meant for oneself alone, and no change at all.
  async run(work, { status, note: told, why, ...which }) {
    const note = told ?? why
    const project = await projectRatherThanItem(work, which.item)
    if (project) return projectMoved(work, project, status)
    const item = await itemToChange(work, which)
    // Only a move to done is held up by another item, and the first open one is named in the
    // answer. All other states can be set while it waits.
    const blocker = status === 'done' && blockersOf(item)[0]
    if (blocker)
      return {
        text: `${itemLink(work, item)} waits for ${itemLink(work, blocker)}. That comes first.`,
        isWritten: true,
      }
    if (status === 'done' && item.doneAt)
      return { text: `${itemLink(work, item)} is done already.`, isWritten: true }
    if (note && FOR_ME_ALONE.test(note)) return { text: READ_BY_OTHERS }
    // With a note this check is skipped: even if the state stays as it is, the comment is still to
    // be written.
    if (!note && (await standsIn(work, item, status)))
      return {
        text: `${itemLink(work, item)} stands so already: ${(await standingOf(work, item)).split(' · ')[0]}.`,
        isWritten: true,
      }
    // The move comes first and the comment second. A reason for being blocked is written as a
    // comment like any other note.
    return { acts: [await moveTo(work, item, status), ...(note ? [commenting(item, note)] : [])] }
  },
})

/**
 * Gives an item to another person, with a new day if one is said along with it. Where the words
 * name further work to be done with the item, a new item is made for that and the old one keeps
 * its person.
 */
const assign = skill({
  name: 'item_assign',
  title: 'Give a work item to somebody',
  module: 'projects',
  by: 'projects.issue.save',
  asked: [
    'Assign {item} to {who}',
    'Give {item} to {who}',
    'Give the task {item} to {who}',
    'Let {who} do {item}',
    '{item} {who}-কে দাও',
    'Give my task {item} to {who}',
  ],
  // Tries the clearest wordings first: taking it oneself, then a person before a key, then “not
  // her but him”. Only after these are the general forms asked, which would read a name or a day
  // wrongly in such sentences.
  hears(typed) {
    const { called, own = called, taken = own } = TAKEN_OVER.exec(typed)?.groups ?? {}
    if (taken) return { item: taken, who: 'me' }
    const { item: key, who: doer } = KEY_TO_PERSON.exec(typed)?.groups ?? {}
    if (key && doer) return { item: key, who: doer.replace(ME, 'me') }
    const [from] = fromWhom.form?.exec(typed) ?? []
    // The former owner is cut out before the general forms run. “Move MER-4 from Sajid to Imran”
    // becomes “give MER-4 to Imran”; the verb changes too, because `TO_PERSON` takes “move” only
    // with “to me”.
    const text = from ? withoutWhoHadIt(typed, from) : typed
    const { item: theirs, from: notFor, who: taker } = NOT_FOR_THEM.exec(typed)?.groups ?? {}
    if (theirs && notFor && taker) return { item: theirs, who: taker, from: notFor }
    const told = TO_PERSON_IN_BANGLA.map(said => said.exec(text)?.groups).find(Boolean)
    const [, item = told?.item, who = told?.who] = TO_PERSON.exec(text) ?? []
    // Splits a day off the person: “Nila, due Sunday” gives “Nila” and “Sunday”. Without one the
    // pattern fails and `name` falls back to all of `who`.
    const { name = who, day } = WITH_DAY.exec(who ?? '')?.groups ?? {}
    // "move MER-4 from Monday to Tuesday", "… from to do to done"
    if (name && from && (isDayPhrase(name) || ALL_STATUS_WORDS.has(name.toLowerCase()))) return undefined
    // “Amake” is read as “ama” with the ending “ke”, so the stem that is left has to be turned
    // into “me”.
    return item && name
      ? { item, who: name.replace(ME, 'me'), ...(day && { day }), ...(from && { from }) }
      : undefined
  },
  takes: {
    ...WHICH_ITEM,
    who: needed(somebody('who does it from now on'), 'Who takes it?'),
    from: fromWhom,
    forMe: someForm('only where they want it themselves, in their words', TO_ME),
    day: dayAhead('the day by which it is due from now on, where they say so'),
    job: {
      ...someText('what is to be done with it, only where they say so: “the register to fill”'),
      aside: jobWithIt,
    },
  },
  async run(work, { who: taker, forMe, day, job, ...which }) {
    const item = await itemToChange(work, which)
    // In “Babul er kaj ta amake dao” the name found is the one who has the item now. If the wish
    // is for oneself and that person holds it, the taker is the one who asks.
    const who = forMe && item.assigneeId === taker.id ? work.me : taker
    const left = await hasLeft(work, who.id)
    if (left) return { text: left.text }
    // `otherJob` gives a title when the job differs from what the item is about. A new item is
    // then added for the taker, and the rest of the method, which changes the old one, is not
    // reached.
    const title = job && otherJob(item.title, job)
    if (title) return { acts: await adding(work, { title, who, day }) }
    // Nothing has to be handed over here, but a day said with it still counts and becomes a change
    // of day only.
    if (item.assigneeId === who.id)
      return day
        ? { acts: [dueOn(work, item, day)] }
        : { text: `${itemLink(work, item)} is with ${who.name} already.`, isWritten: true }
    const change = { k: 'Who', v: `${item.assigneeName || 'Nobody'} → ${who.name}` }
    const { teams } = await work.ask('projects.boot')
    const isInTeam = teams.some(({ id, members }) => id === item.teamId && members.includes(who.id))
    const does = `Give ${item.key} to ${who.name}${day ? `, due ${dueDateText(day, work.today)}` : ''}`
    // whoever gets it is told, and sees it from then on, whatever else of its team is open to them
    const weight = isInTeam ? ('danger' as const) : ('access' as const)
    const details = [change, ...(day ? [dayChanged(work, item, day)] : [])]
    // The weight is left out in one case only: the asker takes the item and is in its team.
    // Another member of the team makes it `danger`, and whoever is outside the team, the asker
    // included, makes it `access`.
    const told = { does, details, ...((!isInTeam || who.id !== work.me.id) && { weight }) }
    // Holds the earlier value of each field that the act changes, so `due` is in it only when a
    // day is set. A field added to the change has to be added here as well.
    const before = { assigneeId: item.assigneeId, ...(day && { due: item.due }) }
    return { acts: [itemAct(item, { assigneeId: who.id, ...(day && { due: day }), before }, told)] }
  },
})

/** "I'll take MER-9 myself", "MER-9 ami nibo" */
const TAKEN_OVER = writtenSo(
  `^(?:(?:ok|then)[\\s,]+)*i(?:['’]?ll| will| can)? (?:take|do|handle) (?<taken>${KEY})(?: (?:over|myself|then|from (?:her|him|\\p{L}+)))*[\\s.!]*$`,
  `|^(?<own>${KEY})(?: ?(?:er|এর))?(?: (?:kaj|কাজ))? ?(?:ta|টা)? (?:ami|আমি) (?:ni(?:bo|lam|cch?hi|tesi)|kor(?:bo|tesi|techi)(?=[,;।] )|নি(?:বো?|লাম|চ্ছি)|করব(?:ো)?(?=[,;।] ))(?:[,;।] (?:amar|আমার) (?:nam ?e|name e|নামে) (?:d(?:ao|en|in)|kor(?:o|en)|দ(?:াও|েন|িন)|কর(?:ো|েন)))?[\\s.!।]*$`,
  // "Nadia apu er collar er kaj ta ami korbo, amar name e dao"
  '|^(?:[^,:?]{2,30} (?:apa|apu|bh?ai|vai|আপা|আপু|ভাই) ?(?:er|r|এর|ের|র) )?(?<called>[^,:?]{3,60}?)(?: ?(?:er|এর|ের))?(?: (?:kaj|task|কাজ|টাস্ক)) ?(?:ta|টা)? (?:ami|আমি) (?:kor|ni|কর|নি)[\\p{L}\\p{M}]+[,;।]? (?:amar|আমার) (?:nam ?e|name e|নামে) (?:d|kor|দ|কর)[\\p{L}\\p{M}]+[\\s.!।]*$',
)

/** "Wiring er kaj ta Sumir na, Rubel ke dao", "ওয়্যারিংয়ের কাজটা সুমিকে না, রুবেলকে দাও" */
const NOT_FOR_THEM = writtenSo(
  '^(?<item>[^,:?]{3,80}?)(?: ?(?:er|এর|ের))?(?: (?:kaj|task|item|কাজ|টাস্ক|আইটেম))? ?(?:ta|টা)? ',
  '(?<from>[\\p{L}\\p{M}]{2,30}(?: (?:er|ke|এর|কে))? (?:na|noy|না|নয়))[,;।]? ',
  '(?<who>[\\p{L}\\p{M}]{2,30}?) ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:dao|daw|den|din|দাও|দেন|দিন)[\\s.!।]*$',
)

/** "Move MER-4 from Sajid to Imran", "MER-4 Sajid er kach theke Imran ke dao" */
const withoutWhoHadIt = (text: string, from: string) =>
  text
    .replace(from, '')
    .replace(/ {2,}/g, ' ')
    .replace(/^(?:please )?(?:move|transfer|shift)(?= )/i, 'give')

/**
 * Changes the day of an item, a project or a milestone, either to a named day or by a number of
 * days. The same rule for counting, `dayAfter`, serves all three.
 */
const setDay = skill({
  name: 'item_due',
  title: 'Change the day of a work item',
  module: 'projects',
  by: 'projects.issue.save',
  asked: [
    'Put off {item} until {day}',
    'Move {item} to {day}',
    'Set the due date of {item} to {day}',
    'The task {item} is due {day}',
    'Make {item} due {day}',
    '{item} এর তারিখ {day} করো',
    '{item} {day} পর্যন্ত পিছিয়ে দাও',
    'Postpone {item} to {day}',
    'Give the task {item} {more} more days',
    'আমার {item} কাজটা {more} পিছিয়ে দাও',
  ],
  hears(text) {
    const byDays = movedBy(text)
    if (byDays) return byDays
    const milestone = milestoneMoved(text)
    if (milestone) return milestone
    // “Move OPS-12 to done” would fit `TO_DAY` with “done” as the day, so sentences that name a
    // state are let go first. Of the forms, the first that matches is used, and each has the item
    // as its first group and the day as its second.
    const [, item, day] = TO_STATUS.test(text)
      ? []
      : ([TO_DAY, DUE_ON, DUE_IN_BANGLA, MOVED_IN_BANGLA, LATE_ONE_MOVED, KEY_ON_DAY]
          .map(form => form.exec(text))
          .find(Boolean) ?? [])
    return item && day ? { item, day } : undefined
  },
  takes: {
    ...WHICH_ITEM_OR_PROJECT,
    day: dayAhead('the day by which it is due'),
    milestone: someText('the milestone that is moved instead, by its name'),
    more: someForm('by how many days it is moved, such as "3 days"', MORE_DAYS),
    sooner: someForm('only where it is due so many days sooner, in their words', SOONER),
    corrects: someCorrection,
  },
  async run(work, { day: named, more, sooner, corrects, milestone: called, ...which }) {
    const count = daysMore(more)
    // With today at 2025-03-10 and an item due on 2025-03-07, three more days give 2025-03-13, not
    // 2025-03-10. Due on 2025-03-12 and three days sooner gives 2025-03-09, which is over, so the
    // day is asked for. Dates are compared as text, which works because year, month and day stand
    // in that order. An empty due date sorts before today and counts from today too.
    const dayAfter = (due: string) => {
      // what is late already gets its days from now on
      const from = due > work.today ? due : work.today
      const day = count ? addDays(from, sooner ? -count : count) : named
      if (!day || (count && day < work.today))
        throw new Unclear('day', { question: 'By which day?', options: [] })
      return day
    }
    // A milestone named by itself goes before a project, so the project is not even looked for
    // then. Without one, the same words are tried as a project, as a milestone and at last as an
    // item.
    const project = called ? undefined : await projectRatherThanItem(work, which.item)
    if (project) return projectDueOn(work, project, dayAfter(project.target))
    const milestone = await milestoneRatherThanItem(work, called ?? which.item)
    if (milestone) return milestoneDueOn(work, milestone, dayAfter(milestone.target))
    const item = await itemToChange(work, which)
    // "2 days later" (done), "no, 3": three days from when it was due before
    const before = more && corrects === JUST_MADE ? await dueBefore(work, item) : undefined
    // When a move just made is corrected, the count starts from the day before that move. An item
    // due on the 12th and moved by two days stands at the 14th; “no, 3” makes it the 15th and not
    // the 17th.
    const day = dayAfter(before ?? item.due)
    // The same day again would be an act that changes nothing, and probably the day was misheard,
    // so another one is asked for.
    if (day === item.due) {
      const question = `${item.key} is due ${dueDateText(day, work.today)} as it is. By which day instead?`
      throw new Unclear('day', { question, options: [] })
    }
    return { acts: [dueOn(work, item, day)] }
  },
})

/**
 * Finds the earlier day in what is kept for undoing the first entry done in this conversation. It
 * counts only if that entry was about the same item. With no entry, no undo or another id the
 * result is undefined, and `setDay` then counts from the present day of the item. The cast checks
 * nothing, so the first undo argument has to keep its `id` and `due`.
 */
async function dueBefore(work: Work, { id }: ItemDetail) {
  const [done] = await work.ask('vexo.done', work.thread)
  const [was] = (done?.undo?.args ?? []) as { id?: string; due?: string }[]
  return was?.id === id ? was.due : undefined
}

/**
 * The one way in which this code changes only the day, used by `setDay`, by `assign` and after an
 * item was made. `before` takes the day from `item`, so the item passed in has to be freshly read.
 */
const dueOn = (work: Work, item: ItemDetail, day: string) =>
  itemAct(
    item,
    { due: day, before: { due: item.due } },
    { does: `Make ${item.key} due ${dueDateText(day, work.today)}`, details: [dayChanged(work, item, day)] },
  )

const dayChanged = (work: Work, { due }: ItemDetail, day: string) => ({
  k: 'Due',
  v: `${due ? dueDateText(due, work.today) : 'No date'} → ${dueDateText(day, work.today)}`,
})

/**
 * Moves several items of one's own to done in a single act. It has no `hears`, so no pattern here
 * leads to it.
 */
const finishItems = skill({
  name: 'items_finish',
  title: 'Move finished work to Done',
  module: 'projects',
  by: 'projects.issue.bulk',
  asked: [
    'Move my finished items to Done',
    'Close everything I have finished',
    'Tidy up my finished tasks',
    'আমার শেষ হওয়া কাজগুলো সরাও',
  ],
  takes: { items: someText('the keys of those that are finished, where they named them') },
  async run(work, { items = '' }) {
    const own = await openItemsOf(work)
    // Keys are found in any case, as the text is put in capitals first: “mer-4” counts as “MER-4”.
    // Without a key `match` gives null, from which `Set` makes an empty set.
    const named = new Set(items.toUpperCase().match(/[A-Z][A-Z\d]*-\d+/g))
    // Named keys are taken as they are, as long as they are among one's own open items. Without
    // names, only items count that have steps, all of them done, and that wait for nothing: 3 of 3
    // is finished, while 0 of 0 says nothing and is left out.
    const finished = own.filter(({ key, subs, subsDone, blocked }) =>
      named.size ? named.has(key) : subs > 0 && subs === subsDone && !blocked,
    )
    if (finished.length)
      return {
        acts: [
          act('projects.issue.bulk', [finished.map(({ id }) => id), { cat: 'done' }], {
            title: `Move ${plural(finished.length, 'item')} to Done`,
            details: finished.map(({ key, title }) => ({ k: key, v: title })),
            show: { page: 'projects.mywork', params: {} },
          }),
        ],
        ...(!named.size && { why: 'All of their steps are done.' }),
      }
    if (!own.length) return { text: 'You have no open items, so there is nothing left to move.' }
    // Reached when there are open items but none is known to be finished, or when the keys named
    // fit none of them. At most eight are offered to choose from.
    throw new Unclear('items', {
      question: 'Which of these are finished?',
      multi: true,
      options: own.slice(0, 8).map(({ key, title }) => ({ label: `${key} ${title}` })),
    })
  },
})

/** "Oi reminder ta muche dao" */
const POINTS_ONLY = /^(?:[eo]i|oita|sh?ei|ager|amar|[এও]ই|সেই|আগের|আমার)$/iu

/** "Take the picnic off my list" */
const OFF_LIST =
  /^(?:please |pls )?(?:take|strike|cross|remove) (?:the )?([^,;?]{2,80}?)(?: (?:thing|task|one|item))? (?:off|from) (?:my|the) (?:list|to-?dos?)[\s.!]*$/iu

/**
 * Deletes one item. Projects are recognised too, but only to say where that is done, so that no
 * item with a similar name goes in their place.
 */
const deleteItem = skill({
  name: 'item_delete',
  title: 'Delete a work item',
  module: 'projects',
  by: 'projects.issue.delete',
  deletes: true,
  asked: ['Delete the task {item}', 'Delete the item {item}', 'Remove the task {item}', '{item} কাজটা মুছে দাও'],
  hears(text) {
    const { project, called: ofProject = project } = PROJECT_DELETED.exec(text)?.groups ?? {}
    // A thing taken off a list and a project to be deleted both end up as the name of an item
    // here, without their quotes; `run` then finds out which of the two it is.
    const off = OFF_LIST.exec(text)?.[1] ?? ofProject
    if (off) return { item: off.replaceAll(/["“”]/g, '') }
    const { named, called = named } = DELETED_BY_KIND.exec(text)?.groups ?? {}
    // If the sentence asks to delete a reminder or task but names none, “that” stands for it.
    // `DELETED` comes first, as it asks for a key, a quoted title or a pointing word.
    const item = DELETED.exec(text)?.[1] ?? called ?? (DELETED_BY_KIND.test(text) ? 'that' : undefined)
    // “Oi reminder ta muche dao” leaves “Oi” as the name, which only points at something; it is
    // turned into “that” so that nobody looks for a title “Oi”.
    return item ? { item: item.replace(POINTS_ONLY, 'that') } : undefined
  },
  takes: WHICH_ITEM_OR_PROJECT,
  async run(work, which) {
    const project = await projectRatherThanItem(work, which.item)
    if (project)
      return {
        text: `${projectLink(work, project)} is a project, and I only delete single items. Whoever may delete it finds that on its page, under “More”.`,
        isWritten: true,
      }
    const item = await itemToChange(work, which)
    const { id, key, title, canDelete } = item
    // The words said “project”, no project was found, and the item that turned up says nothing of
    // one in its title. That is likely another thing altogether, so nothing is deleted.
    if (saysProject(which.item) && !saysProject(title))
      return {
        text: `I know no project called so, and deleted nothing: see ${work.link('Projects', 'projects.list')}.`,
      }
    if (!canDelete)
      return {
        text: `Only who made ${itemLink(work, item)}, the team lead or an admin can delete it. You can archive it there.`,
        isWritten: true,
      }
    // Unlike the act in `adding`, this one has no `undo`, and its details say that steps and
    // comments go as well.
    return {
      acts: [
        act('projects.issue.delete', [id], {
          title: `Delete ${key}`,
          details: [{ k: 'Deletes for good', v: `${title}, with its steps and comments` }],
          show: { page: 'projects.issues', params: {} },
        }),
      ],
      isWritten: true,
    }
  },
})

/**
 * The skills for single items, as one list for whoever registers or tests them. A sentence is
 * meant to be heard by one of them at most; a new skill with `hears` has to keep to that beside
 * all the others.
 */
export const itemSkills = [
  addItem,
  addFromMessage,
  setStatus,
  assign,
  setDay,
  commentOn,
  finishItems,
  deleteItem,
  whoSeesItems,
]
