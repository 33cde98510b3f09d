/*
 * Answers questions about a seller's leads and calls: which calls are due, which leads were left
 * alone, and how far the day's target is; a fourth skill proposes moving a call to another day. In
 * each skill the patterns and hooks turn a sentence into values, and run turns those values into
 * an answer. The three that look things up start from openLeads and write text with links, while
 * the one that moves a call returns an act. Days are handled as year-month-day text, so they
 * compare and sort as strings, and an empty string stands for no day and sorts before every real
 * one.
 */
import { latinDigits } from '../../../model/bangla-digits'
import {
  addDays,
  clockText,
  daysBetween,
  earlierOf,
  monthsAfter,
  parseBdDateTime,
  shortDay,
} from '../../../model/dates'
import { meetingWords } from '../../../model/leads/journey'
import type { Lead } from '../../../model/leads/lead'
import type { LeadsBoot } from '../../../model/leads/methods'
import { anyOf, WHOLE } from '../../../model/number-words'
import { plural, pluralWord } from '../../../model/words'
import { withoutAddressing, writtenSo } from '../../assistant'
import { seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import {
  act,
  dayAhead,
  type Found,
  needed,
  skill,
  somebody,
  someDays,
  someDaysOrNow,
  someForm,
  someGroup,
  someName,
  Unclear,
  type Work,
} from '../../kernel/skill'
import { ANY_TIME_OF_DAY } from '../../kernel/time-of-day'
import { soMuchLater, withoutCallAgain } from './call-again'
import { callTime, DAY_AND_TIME } from './call-time'
import { LONGEST_TOLD } from './call-told'
import {
  listedAgain,
  oneLead,
  openLeads,
  ownerOf,
  someHeat,
  somePhones,
  toReach,
  WHICH_ONES,
} from './find-lead'
import { HOW_MUCH_LEFT, noSalesTarget, targetsOfPay } from './sales-target-skill'

/** "Whom was I supposed to call, but haven't?", "kake call korar kotha silo, kora hoy nai": what is due, and not who was never called */
const MEANT_TO_CALL = writtenSo(
  "(?<!\\p{L})(?:supposed|meant|due|going) to (?:call|phone|ring|follow up)(?!\\p{L}).*(?:n['’]?t|not|never)(?!\\p{L})",
  '|(?:call|phone|follow ?up|কল|ফোন|ফলো ?আপ)[^,;?]{0,15} (?:kotha|কথা) (?:chh?ilo?|silo|ছিলো?)(?![\\p{L}\\p{M}]).*(?:nai|ni|নাই|নি|নেই)(?![\\p{L}\\p{M}])',
)

/**
 * Splits the open leads by the day their next step is due. Without days it covers whatever is due
 * by today, late ones included. With days that lie ahead, late leads aren't part of the list and
 * are mentioned beside it instead.
 */
const callsDue = skill({
  name: 'leads_due',
  title: 'Look whom to call next',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Who do I call next?',
    'Which leads do I have to call today?',
    'Which leads are overdue?',
    'Which leads are late?',
    'How many leads do I have to call?',
    'Who should I follow up with today?',
    'আজ কাকে কল করতে হবে?',
    'কোন লিডগুলো বাকি আছে?',
    'আজ কতগুলো লিডকে কল দিতে হবে?',
    'আজ কয়টা লিড কল করতে হবে?',
    'My call list',
    'Call list for today',
    'Which customers should I call today?',
    'Whom do I have to ring today?',
    'Whom should the sales team call {when}?',
    'Whom do I have to call {when}?',
    'আজকের কল লিস্ট দাও',
    'আজ কার কার সাথে ফলোআপ আছে?',
    'Which follow-ups do I have?',
    'How many calls does {who} still have to make {when}?',
    '{who} এর {when} কয়টা কল বাকি?',
  ],
  takes: {
    when: someDaysOrNow('the days of the calls; without it, all that is due by today'),
    who: somebody('who is to make them; without it, whoever asks, or the whole team where they have none'),
    heat: someHeat,
    phones: somePhones,
    missed: someForm('only where they ask who was to be called and wasn’t: the question', MEANT_TO_CALL),
  },
  // No day is read from such a question, so unless one comes from elsewhere, run takes whatever is
  // due up to today, which is what was meant to be done and wasn't.
  hears: text => (MEANT_TO_CALL.test(text) ? { missed: text } : undefined),
  next: listedAgain('leads_due'),
  async run(work, { when, who, heat }) {
    const { leads, me, sales, next } = await openLeads(work)
    // Whoever names themselves is answered as “your”, not by name.
    const other = who && who.id !== me.id ? who : undefined
    // Today is also the default range. If today is the 10th, a lead due on the 7th belongs to
    // “today”, because the range begins no later than today; for “the 11th” it doesn't, and is
    // found through late below.
    const { from, to, label } = when ?? { from: work.today, to: work.today, label: 'today' }
    // what is late is still to be done today
    const isThen = (day: string) => day && day <= to && (day >= from || from <= work.today)
    // A lead without a due day has an empty doBy and drops out in isThen. The sort works on the
    // filtered copy, so the list from openLeads keeps its order, which is the order late starts
    // from.
    const due = leads
      .filter(lead => isThen(lead.doBy.slice(0, 10)) && (!heat || lead.heat === heat))
      .sort((one, other) => one.doBy.localeCompare(other.doBy))
    // Ownership is checked against the person asked about, or else the asker. Whether the answer
    // is about the whole team hangs on this list being empty, so it has to be built before that
    // choice.
    const own = due.filter(({ owner }) => owner === (who ?? me).id)
    // whoever runs sales mostly has no leads of their own
    const isOfAll = me.admin && !who && !own.length
    const page = isOfAll || other ? work.link('All leads', 'leads.list') : work.link('Today', 'leads.today')
    const shown = isOfAll ? due : own
    const hot = heat ? `${heat.toLowerCase()} ` : ''
    // Where next is set, the leads at hand are just the first ones, and a count for the whole team
    // has to say so.
    const among = isOfAll && next ? ` Of the ${leads.length} that came in first.` : ''
    // Made without regard to the days asked for, and used just where those days begin after today.
    // For a range that reaches today, late leads are in the list already.
    const late = leads
      .filter(
        ({ owner, doBy }) =>
          doBy && doBy.slice(0, 10) < work.today && (who ? owner === who.id : me.admin || owner === me.id),
      )
      .toSorted((one, other) => one.doBy.localeCompare(other.doBy))
    // The owner is named where the list mixes the leads of several people; elsewhere the heading
    // already tells whose they are.
    const line = (lead: Lead) =>
      `${toReach(work, lead, 'to call them')}${isOfAll ? `, ${ownerOf(me, lead)}` : ''}: ${dueWords(lead, work.today, sales)}`
    const isAhead = late.length > 0 && from > work.today
    // Reads “1 is late already, and comes first” or “3 are late already, and come first”. The mark
    // at the end is left off, as one use goes on with a list and the other ends the sentence.
    const first = `${late.length} ${pluralWord(late.length, 'is late already, and comes', 'are late already, and come')} first`
    // With nothing due on the days ahead, the late leads are the useful part of the answer and are
    // listed in full. Where there is something to show, one sentence about them is enough.
    if (!shown.length)
      return {
        text: [
          `None of ${isOfAll ? 'the' : other ? `${other.name}’s` : 'your'} ${hot}leads is due ${label}: see ${page}.${among}`,
          ...(isAhead ? [`${first}:`, ...pointsOf(late, line, page)] : []),
        ].join('\n'),
        ...(isAhead && { isWritten: true as const }),
      }
    return {
      text: [
        `**${plural(shown.length, `${hot}lead`)}**${isOfAll ? ' of the sales team' : other ? ` of ${other.name}` : ''} to call or follow up ${when ? label : 'by today'}, in this order:${among}`,
        ...pointsOf(shown, line, page),
        ...(isAhead ? [`${first}.`] : []),
      ].join('\n'),
      found: plural(shown.length, 'lead'),
      isWritten: true,
    }
  },
})

/**
 * Finding such a word doesn't change the call that is planned. It just adds the note that nothing
 * will ring.
 */
const REMINDS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:remind(?:er)?|mone kor(?:ai|iy|ay|a)\\p{L}*|মনে কর(?:িয়ে|ায়ে|াইয়া))(?![\\p{L}\\p{M}])',
)

/**
 * Reads a new day or time for a call and returns the move as an act. MOVE_CALLS, PUT_AT and
 * PLANS_CALL are constants declared further down, which works because they are read inside the
 * functions; REMINDS is used while the skill is being built and has to stand above it.
 */
const later = skill({
  name: 'lead_call_later',
  title: 'Move the call to a lead',
  module: 'leads',
  by: 'legacy:apiCallLater',
  asked: [
    'Call the lead {lead} on {day}',
    'Remind me to call the lead {lead} {day}',
    'Move the call to the lead {lead} to {day}',
    'Move my call with {lead} to {day}',
    '{lead} লিডকে {day} কল করব',
    'Follow up with the lead {lead} on {day}',
    '{lead} লিডকে {day} আবার ফোন করতে হবে',
  ],
  hears(text) {
    // The forms are tried in order and the first that matches gives the parts. If none does, the
    // empty object leaves lead unset and the result is undefined.
    const { lead, day: then, time } = MOVE_CALLS.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    // “shonibar bikal 4 tay” is a day and a time
    const { day, time: at = time } = (then && withoutCallAgain(`call ${then}`).again) || {}
    // A sentence counts just with both a lead and a day that could be read. “Move the call to X to
    // the blue one” may fit a form, but is dropped if no day comes out of its end.
    return lead && day ? { lead: withoutAddressing(lead), day, ...(at && { time: at }) } : undefined
  },
  // Finds the new day or time in a whole sentence, without the lead. The request at the end is
  // looked at first, since an earlier part may name the time the call had until now.
  readsAll(text) {
    if (text.length > LONGEST_TOLD) return undefined
    const [, put] = PUT_AT.exec(text) ?? []
    // PUT_AT has swallowed the “at”, so it is put back before the bare rest is read as a time.
    // “…the 11am call with Tania on Tuesday, put it at 2” is read as “at 2”, and 11am is left
    // alone. If the rest is no time, the search goes on for a day.
    const [time] = put ? (ANY_TIME_OF_DAY.exec(`at ${put}`) ?? []) : []
    if (time) return { time }
    const day = soMuchLater(text)
    // The two empty results differ: an empty object means that a call is planned but no day was
    // found, undefined that no such plan was recognised.
    return day ? { day } : PLANS_CALL.test(text) ? (withoutCallAgain(text).again ?? {}) : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    day: dayAhead('the day; without it, today, where they name a time that is still to come'),
    time: someForm(
      'the time of day, such as "11:00" or "3 pm"; without it, when calls begin',
      ANY_TIME_OF_DAY,
    ),
    remind: someForm('only where they want to be reminded of it: that word', REMINDS),
  },
  async run(work, { lead: typed, day: named, time: said, remind }) {
    const lead = await oneLead(work, typed)
    // “Call her at 3 pm” means today, but with neither a day nor a time there is nothing to go by,
    // and the next step asks for the day instead of guessing one.
    const day = named ?? (said ? work.today : undefined)
    if (!day) throw new Unclear('day', { question: 'On which day?', options: [] })
    const at = await callTime(work, day, said)
    // The clock shown is read back from the very value that the act sends, so whoever didn't name
    // a time sees which one was chosen. The cast relies on callTime returning something that
    // parses.
    const time = clockText(parseBdDateTime(at) as Date)
    // The act carries the lead's present doBy in seen, which is the state this proposal was based
    // on. The title and details repeat the day and time in words so that the move can be checked
    // before it is done.
    return {
      ...(remind && { text: 'Nothing rings then: it stands in your calls of that day.' }),
      acts: [
        act('legacy:apiCallLater', [lead.id, at], {
          title: `Call ${lead.name} on ${shortDay(day, true)}`,
          details: [
            { k: 'Lead', v: lead.name },
            { k: 'When', v: `${shortDay(day, true)}, ${time}` },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
          seen: seenIn('leads.lead.get', [lead.id], { doBy: lead.doBy }),
        }),
      ],
      isWritten: true,
    }
  },
})

/** "I can't make the 11am call with Tania on Tuesday, put it at 2" */
const PUT_AT =
  /[,;.] (?:(?:so|please|pls) )*(?:put|make|move|set|push) (?:it|that) (?:at|to|for) ([^,;]{1,20})$/iu

/** "Nasrin apa ke quotation pathaisi, mongolbar follow up korbo": before the plan may stand what was done */
const PLANS_CALL = writtenSo(
  "(?<![\\p{L}\\p{M}])(?:i(?:['’]ll| will)? (?:follow ?up|call|phone|ring|chase)(?!\\p{L})|(?:follow ?up|call|phone|ফলো ?আপ|কল|ফোন) (?:kor|di|de|কর|দি|দে)(?:bo?|বো?)[^\\p{L}\\p{M}]*$)",
)

/** "Move the call to Uttara Mart to Tuesday 11am", "the Uttara Mart call should be Sunday, not Tuesday", "হারুন ভাইয়ের ফলোআপ ৮ তারিখে করো" */
const MOVE_CALLS = [
  `^(?:please )?(?:move|shift|push|postpone|reschedule) (?:the |my )?(?:next )?call (?:to|with) (?:the lead )?(?<lead>.+) (?:to|until|till) ${DAY_AND_TIME}`,
  `^(?:the |my )?(?<lead>(?!next )[^,:;?]{3,60}?)(?:['’]s)? (?:call|follow[- ]?up) (?:should|has to|needs to|must) be (?:on )?(?<day>[^,;?]{3,30}?)(?:,? (?:not|instead)(?!\\p{L})[^?]*)?[\\s.!]*$`,
  '^(?<lead>[^,:;?]{3,60}?)(?: ?(?:y?er|r)|(?:য়)?ের| এর|র) (?:follow ?up|call|ফলো ?আপ|কল) ?(?:ta|টা)? (?<day>[^,:;?]{3,30}?) (?:(?:niye |shoriye |নিয়ে |সরিয়ে )?(?:koro|ano|asho|nao|dao|den|jao|rakho|করো|আনো|আসো|নাও|দাও|দেন|যাও|রাখো))[\\s.!।]*$',
].map(form => writtenSo(form))

/** Among those that are open. */
function dueWords({ doBy, demoAt, callsMade }: Lead, today: string, sales: LeadsBoot['sales']) {
  // Expects a lead with a doBy; both lists in callsDue have dropped those without one. Midnight
  // stands for a day without a time, so a doBy ending in T00:00:00 gives “today”, and one ending
  // in T15:00:00 adds the clock.
  const time = parseBdDateTime(doBy)
  const clock = time && !doBy.endsWith('T00:00:00') ? ` at ${clockText(time)}` : ''
  const day = doBy.slice(0, 10)
  // If the due moment is exactly that of the meeting, it is the meeting that is due and not an
  // ordinary call, so its name goes in front.
  const what = demoAt === doBy ? `${meetingWords(sales).w} ` : ''
  const then = day < today ? `late since ${shortDay(day)}` : day === today ? 'today' : shortDay(day, true)
  return `${what}${then}${clock}${callsMade ? '' : ', never called'}`
}

/** "Which leads did nobody call?", "kon lead ke keu call kore nai"; not "for a long time", which others were called before */
const NEVER_CALLED = new RegExp(
  [
    '(?<![\\p{L}\\p{M}])(?:never|yet|ever|ekhono|ekbaro|এখনো|এখনও|একবারও',
    '|(?:without|with no|have no|has no|had no)(?= (?:(?:an?|any|one|single) )*(?:phone )?calls?(?! (?:for|in|since)(?!\\p{L})))',
    '|(?<=(?:call|phone|কল|ফোন) )(?:chara|ছাড়া)',
    "|(?:no(?:body| ?one)|not|[a-z]+n['’]?t)(?= (?:\\S+ ){0,3}?(?:call|phone|rung|ring|contact))",
    '|(?<=(?:call|phone|কল|ফোন) (?:\\S+ ){0,2})[\\p{L}\\p{M}]*(?:nai|ni|নাই|নি))(?![\\p{L}\\p{M}])',
    '(?<!(?:onek ?din|অনেক ?দিন).*)(?!.* (?:long|lately|recently|while)(?!\\p{L}))',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Which leads have gone quiet this month?", "no contact for 2 weeks": those that were spoken to before */
const GONE_QUIET = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:quiet|silent|(?:gone?|going|went|turned) (?:cold|dead)|(?:no|any) contact|chup(?:chap)?|(?:thh?anda|ঠান্ডা) (?:ho[iy]|হ[য়ই])[\\p{L}\\p{M}]*|jogajog|চুপ(?:চাপ)?|যোগাযোগ)(?![\\p{L}\\p{M}])(?!.* since(?!\\p{L}))'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "For 10 days", "2 soptaho dhore", "৩ সপ্তাহের বেশি"; "the last 2 weeks" are days of their own */
export const FOR_SO_LONG = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}]|(?:last|past|g[ao]to|গত) )(?:(?:(?:more|longer) than|over|at least) )?(?<count>[\\d০-৯]{1,3}|${anyOf(WHOLE)}) ?(?<unit>days?|din|দিন|weeks?|sh?[oa]ptaho?|সপ্তাহ|months?|mash?|মাস)(?:er|ের)?(?: (?:er |এর )?(?:beshi|বেশি))?(?: (?:dhore|ধরে))?(?![\\p{L}\\p{M}]| (?:ago|agh?e|আগে))`.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Counts back from today by a length such as “2 weeks”. Pass it text that FOR_SO_LONG matches, as
 * the count and the unit are taken from its named groups.
 */
export function dayBefore(today: string, long: string) {
  const { count = '', unit = '' } = FOR_SO_LONG.exec(long)?.groups ?? {}
  // Number words are looked up first, because Number would turn “two” into NaN. Digits, Bangla
  // ones too, fall through to the conversion.
  const many = WHOLE.get(count.toLowerCase()) ?? Number(latinDigits(count))
  if (/^(?:m|ম)/i.test(unit)) return monthsAfter(today, -many)
  // The first letter decides the unit: m for months above, d for days, and whatever else the
  // pattern lets through is weeks. “2 weeks” goes back 14 days and “10 days” goes back 10.
  return addDays(today, -many * (/^(?:d|দ)/i.test(unit) ? 1 : 7))
}

/** "Nobody called them since last week": whoever was called in that week is one of them. */
const SINCE_LAST = new RegExp(
  '(?<!\\p{L})since(?= (?:the )?(?:last|previous) (?:week|month)(?!\\p{L}))|(?<=(?:g[ao]to|গত) (?:sh?opta[a-z]*|mash?|সপ্তাহ|মাস) )(?:theke|থেকে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Who in my team hasn't touched their leads?", "ke ke lead e hat dey nai" */
const WHICH_SELLERS =
  /^(?:and |so )?(?:who|which (?:of )?(?:(?:my|our|the) )?(?:sellers?|sales\p{L}*|people|guys))(?!\p{L})(?=.* (?:their|any|a single) (?:\p{L}+ )?leads?(?!\p{L}))|(?<![\p{L}\p{M}])(?:ke ke|kara|কে কে|কারা)(?![\p{L}\p{M}])(?=.*(?:lead|লিড))/iu

/** "Which leads has nobody called this week?", "and how many are late?" */
const HOW_MANY_LATE = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:(?:how many|which)(?: of (?:them|those|these))?(?: ones?)? (?:are|is) (?:late|overdue)|(?:(?:egulor|ogulor|tader|এগুলোর|ওগুলোর|তাদের) (?:moddhe |মধ্যে )?)?(?:koy ?ta|koto ?gul[ao]|kon ?gul[ao]|কয় ?টা|কত ?গুল[াো]|কোন ?গুল[াো]) (?:late|deri|লেট|দেরি))[^\\p{L}\\p{M}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "New leads since Sunday nobody has called yet?" */
const NEW_LEADS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:new|newest|fresh|notun|নতুন) (?:(?:je|ja|যে) )?(?:leads?|inquir(?:y|ies)|enquir(?:y|ies)|লিড)(?: ?(?:gul[ao]|গুলো|গুলা))?)(?![\\p{L}\\p{M}])',
)

/**
 * Keeps orders out of quietLeads.hears: “tell Fahim which new leads nobody called” asks for a
 * message and not for a list.
 */
const TELLS_SOMEBODY =
  /^(?:please |pls )?(?:tell|ask|message|remind|let|inform|notify|give|call|assign)(?!\p{L})/iu
/** As words for the days stand there */
const SINCE = writtenSo(
  '(?<!\\p{L})(?:since \\p{L}+day|(?:this|last) (?:week|month)|to-?day|yesterday)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ei|g[ao]to|এই|গত) (?:sh?opta(?:ho|he)?|mash?e?|সপ্তাহে?|মাসে?)(?: (?:theke|থেকে))?(?![\\p{L}\\p{M}])',
)

/**
 * Anchored at both ends, so a question that goes on with a further condition isn't taken for this
 * plain one.
 */
const NOT_CALLED =
  /^(?:and )?which leads (?:were not|weren['’]?t) called(?: (?:(?:this|last) \p{L}+|today|yesterday))?[^\p{L}\p{N}]*$/iu

/** "Split the new leads nobody has called between Fahim and Tasnim" */
const GIVES_OUT = /^(?:(?:please|pls) )?(?:split|divide|share|distribute|give|assign|hand|pass)(?!\p{L})/iu

/**
 * Answers several kindred questions from one set of leads. run decides in a fixed order: gone
 * quiet first, unless it is about never called leads or about sellers, then nothing found, then
 * how many are late, then by seller, and otherwise the plain list.
 */
const quietLeads = skill({
  name: 'leads_quiet',
  title: 'Look which leads nobody has called for long',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Which leads have had no call for over a week?',
    'Which leads did nobody call {since}?',
    'Which leads have we not called {since}?',
    'Which leads are going cold?',
    'Which deals are stuck?',
    'কোন ডিলগুলো আটকে আছে?',
    'Which leads has nobody called yet?',
    'Which leads were never called?',
    'কোন লিডগুলোকে এখনও ফোন করা হয়নি?',
    'কোন লিডকে অনেক দিন কল করা হয়নি?',
    '{since} কোন লিডকে কল দেওয়া হয়নি?',
    "Which of {who}'s leads has nobody spoken to for long?",
    '{who} এর কোন লিডে অনেক দিন কেউ কথা বলেনি?',
    "Who hasn't touched their leads {since}?",
    'কে কে নিজের লিডে হাত দেয়নি?',
  ],
  // “new leads since Sunday nobody has called yet?” gives the whole sentence as fresh and “since
  // Sunday” as since. Both signs are needed, new leads and no call, and orders to tell somebody or
  // to divide the leads are left out.
  hears: text =>
    // a weekday in Bangla is read with the whole sentence
    NEW_LEADS.test(text) &&
    NEVER_CALLED.test(text) &&
    !TELLS_SOMEBODY.test(text) &&
    !GIVES_OUT.test(text) &&
    !/(?:bar|বার)(?![\p{L}\p{M}])/u.test(text)
      ? { fresh: text, ...(SINCE.exec(text) && { since: SINCE.exec(text)?.[0] }) }
      : NOT_CALLED.test(text)
        ? { ...(NEVER_CALLED.test(text) && { never: text }) }
        : undefined,
  takes: {
    since: someDays('from when on nobody called; without it, the last seven days'),
    last: someForm('only for “since last week” or “since last month”: its “since”', SINCE_LAST),
    long: someForm('for how long nobody called, such as “2 weeks”', FOR_SO_LONG),
    never: someForm('only for those that nobody ever called, in their words, such as “never”', NEVER_CALLED),
    fresh: someForm(
      'only for new leads, in their words: those that came in since then and had no call',
      NEW_LEADS,
    ),
    gone: someForm('only for those that have gone quiet, in their words, such as “gone quiet”', GONE_QUIET),
    who: somebody('whose; without it, all whom they see'),
    group: someGroup,
    sellers: someForm('where they ask which sellers left their leads alone', WHICH_SELLERS),
    phones: somePhones,
    late: someForm(
      'where they ask how many of those are late, just that: “how many are late”',
      HOW_MANY_LATE,
    ),
  },
  // “Which ones?” after an answer by seller drops sellers and keeps the rest, so the same leads
  // are now listed one by one. “How many are late?” keeps the values as well and adds late, so it
  // counts among the leads just spoken of.
  next: (text, before) =>
    before.sellers && WHICH_ONES.test(text)
      ? { skill: 'leads_quiet', values: { ...before, sellers: undefined } }
      : HOW_MANY_LATE.test(text)
        ? { skill: 'leads_quiet', values: { ...before, late: text } }
        : listedAgain('leads_quiet')(text, before),
  async run(work, { since, last: isSinceLast, long, never, fresh, gone, who, group, sellers, phones, late }) {
    // "nobody called since Monday" isn't never
    const isNever = never !== undefined && !since && !long
    // Leads that are no longer open aren't in this list, so no answer below speaks of them.
    const { leads, me, next } = await openLeads(work)
    const longAgo = dayBefore(work.today, long ?? '1 week')
    // afterLast moves “since last week” to the start of the week after it. Last week began at most
    // 13 days ago and last month at least 28, so its limit of 14 days tells them apart: a start on
    // the 8th, seen on the 18th, gives the 15th, while a month gives the 1st of the present one.
    // beginOf turns a range that doesn't begin before today back into the past.
    const from = !since
      ? longAgo
      : isSinceLast
        ? afterLast(since.from, work.today)
        : beginOf(since, work.today)
    // "not this week" holds for whoever came yesterday as well, "not for a week" doesn't
    const isSinceThen = since !== undefined
    // Admins see everybody's leads and others just their own, even when they name somebody else.
    // The later branches draw on this list, so the restriction has to stand here.
    const seen = leads.filter(
      ({ owner }) =>
        (me.admin || owner === me.id) && (!who || owner === who.id) && (!group || group.has(owner)),
    )
    const page = work.link('All leads', 'leads.list')
    const whose = `${who && who.id !== me.id ? ` of ${who.name}` : me.admin && !who ? '' : ' of yours'}${next ? `, of the ${leads.length} that came in first,` : ''}`
    const cameIn = fresh && since ? ` that came in since ${shortDay(from, true)}` : ''
    // Quiet means for a week at least, or for as long as they said. If “this month” ends on the
    // 31st and today is the 18th, the limit is the 11th; a period that ended earlier keeps its own
    // end.
    const until = earlierOf(since?.to ?? longAgo, longAgo)
    // Leaves before the filter by calls, because here a meeting counts as contact too.
    if (gone && !isNever && !sellers) return goneQuiet(work, { me, seen, until, whose, phones })
    // A lead without a call gets an empty day, which is before any from: it passes as not called
    // and sorts to the top. For new leads the day they came in is compared as well, but just where
    // a since was named.
    const quiet = seen
      .map(lead => ({ lead, last: lead.lastCall?.when.slice(0, 10) ?? '' }))
      .filter(({ lead, last }) =>
        fresh
          ? !last && (!since || lead.cameIn.slice(0, 10) >= from)
          : isNever
            ? !last
            : last < from && (isSinceThen || lead.cameIn.slice(0, 10) < from),
      )
      .sort((one, other) => one.last.localeCompare(other.last))
    if (!quiet.length)
      return {
        text:
          isNever || fresh
            ? `Every open lead${whose}${cameIn} was called at least once: see ${page}.`
            : `Every open lead${whose} was called since ${shortDay(from, true)}${isSinceThen ? '' : ', or is newer'}: see ${page}.`,
      }
    // “Since today” would read oddly, so a range that starts today is just called “today”.
    const then = isNever || fresh ? 'yet' : from === work.today ? 'today' : `since ${shortDay(from, true)}`
    // The leads handed on are already filtered, so the count is of those without a call and not of
    // everything that is late.
    if (late)
      return lateAmong(
        work,
        me,
        quiet.map(({ lead }) => lead),
        `with no call ${then}`,
      )
    // Needs seen as well as quiet, to tell how large a part of somebody's leads was left alone.
    if (sellers)
      return bySeller(
        work,
        { team: me.team, seen, quiet: quiet.map(({ lead }) => lead) },
        `These have open leads with no call ${then}${next ? `, of the ${leads.length} leads that came in first` : ''}:`,
      )
    return {
      text: [
        `**${plural(quiet.length, 'open lead')}**${whose}${cameIn} ${pluralWord(quiet.length, 'has', 'have')} had no call ${then}:`,
        ...pointsOf(
          quiet,
          ({ lead, last }) =>
            `${toReach(work, lead, phones)}, ${ownerOf(me, lead)}: ${last ? `last called on ${shortDay(last, true)}` : neverCalled(lead)}`,
          page,
        ),
      ].join('\n'),
      found: plural(quiet.length, 'lead'),
      isWritten: true,
    }
  },
})

function lateAmong(work: Work, me: LeadsBoot['me'], leads: Lead[], which: string): Found {
  // A lead due today isn't late yet, and one without a due day can't be.
  const late = leads.filter(({ doBy }) => doBy && doBy.slice(0, 10) < work.today)
  const of = `the ${plural(leads.length, 'lead')} ${which}`
  if (!late.length) return { text: `None of ${of} is late: no agreed call or next step is overdue.` }
  return {
    text: [
      `**${late.length}** of ${of} ${pluralWord(late.length, 'is', 'are')} late:`,
      ...pointsOf(
        late,
        lead =>
          `${toReach(work, lead)}, ${ownerOf(me, lead)}: was due on ${shortDay(lead.doBy.slice(0, 10), true)}`,
        work.link('All leads', 'leads.list'),
      ),
    ].join('\n'),
    found: plural(late.length, 'lead'),
    isWritten: true,
  }
}

const neverCalled = ({ cameIn }: Lead) => `never called, came in on ${shortDay(cameIn.slice(0, 10), true)}`

/** Those that were spoken to, and then left without anything agreed: whoever is new never spoke. */
function goneQuiet(
  work: Work,
  {
    me,
    seen,
    until,
    whose,
    phones,
  }: { me: LeadsBoot['me']; seen: Lead[]; until: string; whose: string; phones?: string },
): Found {
  // Something agreed for today or later keeps a lead from counting as quiet. A cancelled meeting
  // is treated as no date at all, and an empty date compares as earlier than today.
  const isAgreed = ({ followUp, demoAt, demoStatus }: Lead) =>
    [followUp, demoStatus === 'Cancelled' ? '' : demoAt].some(at => at.slice(0, 10) >= work.today)
  // Leads with no contact have an empty on and drop out here. The limit itself is included: with
  // until on the 11th, a last call on the 11th is quiet and one on the 12th isn't.
  const quiet = seen
    .map(lead => ({ lead, ...lastContact(lead) }))
    .filter(({ lead, on }) => on && on <= until && !isAgreed(lead))
    .sort((one, other) => one.on.localeCompare(other.on))
  // Counted over everything seen, so that leads without a call, which the list passes over for
  // want of any contact, are still mentioned.
  const fresh = seen.filter(({ callsMade }) => !callsMade).length
  const page = work.link('All leads', 'leads.list')
  const others = fresh
    ? `${plural(fresh, 'other')} ${pluralWord(fresh, 'is', 'are')} new and ${pluralWord(fresh, 'was', 'were')} never called yet.`
    : ''
  if (!quiet.length)
    return {
      text: `No open lead${whose} has gone quiet: with each there was a call or a meeting after ${shortDay(until, true)}, or one is agreed. ${others} See ${page}.`,
    }
  return {
    text: [
      `**${plural(quiet.length, 'open lead')}**${whose} ${pluralWord(quiet.length, 'has', 'have')} gone quiet, with no call or meeting after ${shortDay(until, true)}, and none agreed:`,
      ...pointsOf(
        quiet,
        ({ lead, how, on }) =>
          `${toReach(work, lead, phones)}, ${ownerOf(me, lead)}: last ${how} on ${shortDay(on, true)}`,
        page,
      ),
      others,
    ]
      .filter(Boolean)
      .join('\n'),
    found: plural(quiet.length, 'lead'),
    isWritten: true,
  }
}

/**
 * Picks the later of the last call and an attended meeting; one that is merely planned doesn't
 * count. Full times are compared before they are cut to days, so a call at 10:00 and a meeting at
 * 15:00 on the same day give “met”. On a tie the call wins, and with neither, on is empty.
 */
export function lastContact({ lastCall, demoAt, demoStatus }: Lead) {
  const [called = '', met = ''] = [lastCall?.when, demoStatus === 'Attended' ? demoAt : '']
  return met > called ? { how: 'met', on: met.slice(0, 10) } : { how: 'called', on: called.slice(0, 10) }
}

/** Those who called none of theirs come first. */
function bySeller(
  work: Work,
  { team, seen, quiet }: { team: LeadsBoot['me']['team']; seen: Lead[]; quiet: Lead[] },
  intro: string,
): Found {
  const countOf = (leads: Lead[], id: string) => leads.filter(({ owner }) => owner === id).length
  // Sorted by the share left alone and then by the number: 3 of 3 comes before 5 of 10, which
  // comes before 4 of 8. Sellers with nothing left are filtered out before the division, and as
  // quiet is a part of seen, all can't be zero for the others. Leads whose owner isn't in the team
  // don't show up.
  const sellers = team
    .map(({ id, name }) => ({ id, name, left: countOf(quiet, id), all: countOf(seen, id) }))
    .filter(({ left }) => left)
    .sort((one, other) => other.left / other.all - one.left / one.all || other.left - one.left)
  return {
    text: [
      intro,
      ...pointsOf(
        sellers,
        ({ id, name, left, all }) =>
          `${work.person(id, name)}: ${left === all ? `**all ${all}**` : `${left} of ${all}`}`,
        work.link('All leads', 'leads.list'),
      ),
    ].join('\n'),
    found: plural(sellers.length, 'seller'),
  }
}

/** "For over a week" reaches back, though it reads like the week that comes. */
const beginOf = ({ from, to }: { from: string; to: string }, today: string) =>
  from < today ? from : addDays(today, -daysBetween(from, to))

/** The day on which the week or month after that one began */
const afterLast = (from: string, today: string) =>
  daysBetween(from, today) > 14 ? `${today.slice(0, 7)}-01` : addDays(from, 7)

/**
 * Has three answers, depending on where the range begins: ahead of today just the target, before
 * today the calls made in those days, and for today what is still to go.
 */
const dayTarget = skill({
  name: 'leads_target',
  title: 'Look how far you are with your calls',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'How far am I from my target?',
    'How many calls do I still have to make today?',
    'Did I reach my target today?',
    'আমার টার্গেট কতটুকু হয়েছে?',
    'আজ আর কয়টা কল করতে হবে?',
  ],
  takes: {
    when: someDays('which days; without them, today'),
    target: someForm(
      'only where they speak of a target: that word',
      /(?<!(?:call|কল)(?:s|er|ের)? )(?:target|quota|টার্গেট)/iu,
    ),
  },
  // what is left is that of today alone
  next: text => (HOW_MUCH_LEFT.test(text) ? { skill: 'leads_target', values: { when: 'today' } } : undefined),
  async run(work, { when, target: isOfTarget }) {
    const { target, doneToday } = await openLeads(work)
    // Looked up just where they speak of a target, and otherwise empty so that the answers can end
    // with it either way. The pattern passes over “call target”, which means the daily number
    // alone.
    const ofPay = isOfTarget ? await targetsOfPay(work) : ''
    const page = work.link('Today', 'leads.today')
    const { from, to, label } = when ?? { from: work.today, to: work.today, label: '' }
    // Nothing can have been done yet on days that lie ahead, so no calls are counted.
    if (from > work.today)
      return {
        text: `The target is **${plural(target, 'call')} a day**, ${label} as well: see ${page}. ${await noSalesTarget(work)}`,
      }
    // A range such as “this week” that began earlier lands here even if it includes today. Its
    // total stands beside the target for one day without being measured against it, since the two
    // cover different lengths of time.
    if (from < work.today) {
      const { total, answered, customers } = await work.ask('leads.figures.get', {
        ...{ from, to, person: work.me.id },
      })
      return {
        text: `You made **${plural(total, 'call')}** ${label}${total ? `, ${answered} of them answered` : ''}, and won **${plural(customers.won, 'customer')}**. The target is ${plural(target, 'call')} a day: see ${page}.${ofPay}`,
      }
    }
    // With a target of 40 and 32 calls made, it says “8 to go”. At 40 or 45 calls the difference
    // is 0 or below, and the target counts as reached.
    const left = target - doneToday
    return {
      text: `You made **${doneToday} of ${plural(target, 'call')}** today${left > 0 ? `: ${left} to go` : ', and reached your target'}. See ${page}.${ofPay}`,
    }
  },
})

export const callSkills = [callsDue, later, quietLeads, dayTarget]
