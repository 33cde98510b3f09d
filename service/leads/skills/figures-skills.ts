/*
 * Answers questions on how selling goes: leads that came in, customers won, calls, meetings, who
 * sold how much, and which leads are open or untaken. Patterns catch wordings and short
 * follow-ups, and a skill's run asks for the figures and writes them out as text. A follow-up goes
 * through next, which names a skill and hands over the days and person already meant, so one
 * question leads into another. Counts come from leads.figures.get, single leads from openLeads,
 * and the taka of some sellers from soldBy. Where no days are named, thisMonth or everSince
 * supplies them.
 */
import { shortDay } from '../../../model/dates'
import type { PersonFigures } from '../../../model/leads/figures'
import type { Lead } from '../../../model/leads/lead'
import { formatTaka } from '../../../model/money-text'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { mostAsked, writtenSo } from '../../assistant'
import { PERCENT } from '../../kernel/figure'
import { pointsOf } from '../../kernel/points'
import {
  daysOfMoney,
  type Found,
  oneOf,
  skill,
  somebody,
  someForm,
  someGroup,
  type Work,
} from '../../kernel/skill'
import { openLeads, ownerOf, someHeat, someOwn, WHICH_ONES, withFirm } from './find-lead'
import { boughtSince, everSince, sourcesCalled } from './leads-from'
import { whatBecame } from './what-became'
import { whoRunsSales } from './who-runs-sales'

/** "Koto takar order jitsi" */
export const WON = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:won|win|jit(?:[sc]h?i|l[ao]m|echh?i|e[cs]h?i)|জিত(?:েছি|ছি|সি|লাম))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "How many calls did we make?", "who made the most?", "ke beshi korse"; “who sold the most?” is a question of its own */
const WHO_MOST = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:who (?:made|did|had) (?:the )?(?:most|least|fewest)(?: of (?:them|those))?',
  '|(?:ke|কে) (?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:besh?i|kom|বেশি|কম) (?:kor|কর)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "How many deals did we win?", "by whom?", "কে কে করল" */
const WHO_DID = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:by whom?|who(?: all)?(?: (?:did|made|won|sold|got|closed))?(?: (?:it|them|that|those|how many|how much))?|(?:ke ke|kara|ke|কে কে|কারা|কে) (?:koto|koyta|কত|কয়টা)? ?(?:kor|jit|bech|কর|জিত|বেচ)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}\\p{N}]*$',
)
/** "How many leads came in?", "কোথা থেকে": of applicants, that is asked as well */
const FROM_WHERE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:(?:from )?where(?: (?:did|do|are|were) (?:they|those|these))?(?: (?:come|came|all))?(?: from)?|(?:kotha|kothay|কোথা|কোথায়) ?(?:theke|থেকে)(?: (?:ash?|esh?|আস|এস)[\\p{L}\\p{M}]*)?)[^\\p{L}\\p{M}\\p{N}]*$',
)
/**
 * Tied to both ends of the text, so only a bare follow-up such as “and when did they come in?”
 * fits. A longer question that merely starts with “when” is left alone, because nothing but
 * punctuation and spaces may come after the last word.
 */
const WHEN_THEY_CAME = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:when(?: (?:did|have) they (?:come|came)(?: in)?)?|(?:kobe|কবে)(?: (?:kobe|কবে))?(?: (?:ash?|esh?|আস|এস)[\\p{L}\\p{M}]*)?)[^\\p{L}\\p{M}\\p{N}]*$',
)
/** "How many calls did I make today?", "r koyta baki?" */
const HOW_MANY_LEFT = writtenSo(
  '^(?:(?:and|so|a?r|আর) )*(?:how many (?:more|(?:are |do i have )?(?:left|to go|still to (?:make|do)))(?: (?:to go|left|calls?))*|(?:koy|koto|কয়|কত) ?(?:ta|টা) (?:baki|বাকি)(?: (?:ache|ase|আছে))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "How many leads did Tasnim get?", "Tasnim koyta lead paise"; what somebody sold or won is told of sellers */
const GOT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:g[eo]ts?|receive[ds]?|c[ao]me|conver\\p{L}+|কনভার্শন|pa(?:i|y|c)\\p{L}*|pe(?:l|y)\\p{L}*|পেয়ে|পেল|পাই|পাচ্ছ)',
)

/** "How many customers has Tasnim won in all?", "mot koto customer" */
const SO_FAR = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:in (?:all|total)|altogether|overall|all[- ]time|so far|ever|to date|(?:until|till?|up to) now|(?:ekhon|e) porjonto|mot|(?:এখন|এ) পর্যন্ত|মোট)(?![\\p{L}\\p{M}])',
)

/** "Who called the most?", "ke beshi phone dise" */
const CALLED = writtenSo('(?<![\\p{L}\\p{M}])(?:call(?:s|ed)?|phoned?|কল|ফোন)(?![\\p{L}\\p{M}])')

/** "Who had how many meetings this week?" */
const MEETINGS = writtenSo('(?<![\\p{L}\\p{M}])(?:meetings?|demos?|visits?|মিটিং|ডেমো)(?![\\p{L}\\p{M}])')

/** "What is our conversion rate?", "which source brings the most?": a few days of a new month say nothing of that. */
const SHARE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:conversions?|convert|percent(?:age)?|rate|ratio|sources?|channels?|where (?:do|does|are) (?:.{1,40} )?(?:come|coming) from|(?:kotha|kothay|কোথা) ?(?:theke|থেকে)|কনভার্শন|সোর্স)(?![\\p{L}\\p{M}])',
)

/** "How many leads do we get from Facebook?", "ফেসবুকের লিড কয়টা কিনেছে": of those alone */
const FROM_THERE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:facebook|fb|whats ?app|web ?site|referrals?|walk[ -]?ins?|ফেসবুক|ওয়েবসাইট|হোয়াটসঅ্যাপ|রেফারেল)',
)

/**
 * The optional words in takes (won, calls, meetings, share, soFar) act mostly as switches: run
 * looks at whether they are there, to choose the days and which sentence comes first. Only share
 * is also read for its wording, by RATE and CONVERTED.
 */
export const sales = skill({
  name: 'leads_figures',
  title: 'Look how sales go',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'How many leads came in {when}?',
    'How are sales going?',
    'How many calls did we make {when}?',
    'How many customers did we win {when}?',
    'Where do our leads come from?',
    'How many meetings were booked {when}?',
    '{when} কয়টা লিড এসেছে?',
    '{when} কতগুলো কল করা হয়েছে?',
    'সেলসের কী অবস্থা?',
    'How is the sales team doing {when}?',
    'How many new leads {when}?',
    'How many leads became customers {when}?',
    'Where did the leads come from {when}?',
    '{when} কতজন কাস্টমার পেয়েছি?',
    '{when} নতুন লিড কত?',
    'সেলস টিমের কী খবর?',
    'How many deals did we win {when}, and for how much in total?',
    '{when} কয়টা ডিল জিতেছি, আর মোট কত টাকার?',
    'How many leads did {who} get {when}?',
    '{when} {who} কয়টা লিড পেয়েছে?',
  ],
  // those that “are still new” stand in that stage, whenever they came
  hears: text => (/^how many new (?:leads|deals)(?!\p{L})/iu.test(text) ? {} : undefined),
  takes: {
    when: daysOfMoney(
      'which days; without them, this month, and for a rate or where they come from all so far',
    ),
    who: { ...somebody('who got those leads; without it, those of all whom they see'), form: GOT },
    won: someForm('only where they ask what was won, such as "won"', WON),
    calls: someForm('only where they ask for calls: that word', CALLED),
    meetings: someForm('only where they ask for meetings: that word', MEETINGS),
    share: someForm('only where they ask for a rate, or which source brings most: that word', SHARE),
    soFar: someForm('only where they ask for all until now, such as “in all”', SO_FAR),
    from: someForm('only where they ask for the leads from one source: its name', FROM_THERE),
  },
  // Keeps the days of the answer that was just given. An answer about a rate or about all so far
  // had no month, so when stays undefined there; otherwise “this month” is spelled out, so that
  // the next skill doesn't fall back on days of its own.
  next(text, { share, soFar, when = share || soFar ? undefined : 'this month', who, won, calls }) {
    // the list is of where leads came from
    if (WHO_MOST.test(text) || (!who && WHO_DID.test(text)))
      return { skill: 'leads_sellers', values: { when, soFar, calls } }
    // Comes back to this same skill but leaves out calls and meetings, so the answer opens with
    // the leads and goes on to their sources.
    if (FROM_WHERE.test(text)) return { skill: 'leads_figures', values: { when, soFar, who } }
    if (WHEN_THEY_CAME.test(text)) return { skill: 'leads_which', values: { when, who } }
    // “How many left?” makes sense here only after an answer about calls, hence the check on calls
    // first. With nobody named, the target of whoever asks is meant.
    if (calls && HOW_MANY_LEFT.test(text))
      return { skill: 'sales_target', values: { when, who: who ?? 'me' } }
    // Though they ask for a number, the leads themselves are given, narrowed by bought to those
    // who became customers.
    if (HOW_MANY_BOUGHT.test(text)) return { skill: 'leads_which', values: { when, who, bought: 'bought' } }
    // After an answer about what was won, “which ones?” means the customers; otherwise it means
    // the leads that came in.
    if (WHICH_ONES.test(text))
      return { skill: won ? 'leads_customers' : 'leads_which', values: { when, who } }
    return whatBecame(text, { when, who })
  },
  async run(work, { when, who, won, calls: ofCalls, meetings: ofMeetings, share, soFar, from }) {
    // A named source gets an answer of its own, but only for leads: calls and meetings aren't
    // split by source in these figures. sourcesCalled gives either the sources or a sentence, and
    // that sentence is then the whole answer.
    if (from && !ofCalls && !ofMeetings) {
      const sources = await sourcesCalled(work, from)
      return typeof sources === 'string' ? { text: sources } : boughtSince(work, { sources, who, when })
    }
    // Named days win over everything else. Without them, a question about a rate, a source or “in
    // all” reaches back over everything, and any other stays within this month.
    const days = when ?? (share || soFar ? everSince(work) : thisMonth(work))
    const figures = await work.ask('leads.figures.get', { from: days.from, to: days.to, person: who?.id })
    const { funnel, customers, total, answered, meetings, sources } = figures
    // only who runs sales learns what it brings in, and that of all together; everybody else gets their own figures
    const isOwn = figures.revenue === undefined || who?.id === work.me.id
    const revenue = who ? undefined : figures.revenue
    const calls = plural(total, 'call')
    // “Conversion rate” makes this true, while “source” or “channel” doesn't: those also fill
    // share, but ask where leads come from and not for a percentage.
    const ofRate = RATE.test(share ?? '')
    // Counts the leads that came in during those days and have paid at any time since, which
    // differs from customers.won, the customers won within the days. With 40 in and 7 paid it says
    // 18%, as 17.5 is rounded up. With no leads in, the line is left out, which also avoids
    // dividing by zero.
    const since = funnel.in
      ? [
          funnel.paid
            ? `Of the leads that came in ${ofRate ? days.label : 'then'}, **${Math.round((100 * funnel.paid) / funnel.in)}%** have bought since.`
            : 'None of the leads that came in then has bought yet.',
        ]
      : []
    const made = `${isOwn ? `You made **${calls}**` : `**${calls}** ${total === 1 ? 'was' : 'were'} made`} ${days.label}, ${answered} of them answered.`
    const met = `**${plural(meetings.booked, 'meeting')}** ${pluralWord(meetings.booked, 'was', 'were')} booked ${ofMeetings ? days.label : 'for then'}, ${meetings.joined} took place.`
    // What they asked about stands first, and each sentence appears only once. Asked for calls,
    // the order is calls, leads, share bought, meetings; asked for meetings, it is meetings,
    // leads, share bought, calls. If both were asked for, calls open the answer and meetings
    // follow further down. Whoever adds a sentence has to keep the two lists of conditions, before
    // and after the one on leads, in step.
    return {
      text: [
        ...(ofCalls ? [made] : ofMeetings ? [met] : ofRate ? since : []),
        `**${plural(funnel.in, 'lead')}**${isOwn ? ' of yours' : who ? ` of ${who.name}` : ''} came in ${days.label}, and **${plural(customers.won, 'customer')}** ${customers.won === 1 ? 'was' : 'were'} won${revenue && customers.won ? `, for **${soldText(revenue)}** in total before VAT` : ''}.`,
        ...(ofRate ? [] : since),
        ...(ofCalls ? [] : [made]),
        ...(meetings.booked && (ofCalls || !ofMeetings) ? [met] : []),
        ...(sources.length ? ['Where they came from, and how many of those have bought since:'] : []),
        ...pointsOf(
          sources,
          ({ source, count, won }) => `${source}: ${count}, ${won || 'none'} bought`,
          work.link('Leads', 'leads.team'),
        ),
      ].join('\n'),
      found: plural(funnel.in, 'lead'),
      figures: {
        // leads came in, and customers were won
        ...((won || CONVERTED.test(share ?? '')) && {
          main: { size: customers.won, unit: 'customer' },
        }),
        rate: funnel.in ? { size: Math.round((100 * funnel.paid) / funnel.in), unit: PERCENT } : null,
        answered: { size: answered, unit: 'call' },
      },
    }
  },
})

/**
 * “How many leads convert?” wants a number of customers, so they become the main figure;
 * “conversion” doesn't start with these letters and stays a matter of the rate. RATE fits both
 * words, so both open with the percentage.
 */
const CONVERTED = /^convert/i
const RATE = /^(?:conver|percent|rate|ratio|কনভার্শন)/i

/** "How many of them bought?", "how many of those did we win?", "er moddhe koyta kinlo?": of the leads that came in then */
const HOW_MANY_BOUGHT = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:how many of (?:them|those|these) (?:(?:did|have|has) (?:we|i) (?:actually |really |already )?(?:w[io]n|clos(?:e|ed)|convert(?:ed)?|s[eo]ll?d? to)|(?:were |are |have been |got |did we get )?(?:won|converted))(?: (?:so far|since|yet|already))?|how many(?: of (?:them|those|these))? (?:have |has |did |actually |really )*(?:b[ou]*ght|buy|became customers?|become customers?|converted)(?: (?:so far|since|yet|already|anything|something))?|(?:(?:er|oder|tader|egular|এর|ওদের|তাদের|এগুলোর) (?:moddh?e|majhe|মধ্যে|মাঝে) )?(?:koy|koto|কয়|কত) ?(?:ta|ti|jon|টা|টি|জন)? (?:ki?n|ji?t|won|customer h|কিন|জিত|কাস্টমার হ)\\S*)[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "৳1,26,000 and ৳5,000 a month" */
const soldText = ({ once, monthly }: { once: number; monthly: number }) =>
  [(once || !monthly) && formatTaka(once), monthly && `${formatTaka(monthly)} a month`]
    .filter(Boolean)
    .join(' and ')

/** "Who sold nothing?", "who made no calls?", "ke bikri kore nai", কে কিছু বিক্রি করেনি */
const SOLD_NOTHING = new RegExp(
  [
    '(?:sold|sell|won|win|made|called) (?:nothing|nobody|no ?one|no (?:sales?|deals?|customers?|calls?))(?!\\p{L})',
    "(?:not|never|n['’]?t) (?:yet )?(?:s[eo]ll?d?|w[io]n|call(?:ed)?|ma[dk]e (?:an?y? )?(?:sales?|deals?|calls?))(?!\\p{L})",
    '(?:has|have|had|with) (?:no|zero) (?:sales?|deals?|calls?)(?!\\p{L})',
    '(?:bikri|sales?|sell|call|বিক্রি|সেলস?|কল) (?:[\\p{L}\\p{M}]+ ?)?(?:n[ai]i?|nei|নি|নাই|নেই)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)
/** "Who has more open leads, Fahim or Tasnim?": both stand among all */
const HAS_MOST_OPEN =
  /^who(?:['’]?s| has)(?: got)? (?:the )?(?:most|more|fewest|least) open (?:leads|deals)(?!\p{L})/iu
/**
 * Read against the words in none, to tell which kind of nothing is meant: “made no calls” looks at
 * calls, “sold nothing” at customers won.
 */
const OF_CALLS = /call|কল/iu
/** "Who hasn't called anyone today?", "ke aj call kore nai": sellers, and nobody's time at work */
const CALLED_NOBODY = writtenSo(
  "^who (?:(?:has|have|did|is|was)(?:n['’]?t| not)(?: yet)? call(?:ed|ing)?|made no calls?)(?: (?:any(?:one|body|(?: \\p{L}+)?)|a(?: single)? lead))?(?: (?:yet|today|yesterday|so far|this \\p{L}+))*[^\\p{L}]*$",
  '|^(?:(?:aj(?:ke)?|আজ(?:কে)?) )?(?:ke|kara|কে|কারা)(?: (?:ke|কে))? (?:(?:aj(?:ke)?|আজ(?:কে)?) )?(?:(?:ekta|ekhono|kono|একটা|এখনো|কোনো)(?:o|ও)? )*(?:call|phone|কল|ফোন)(?:o|ও)? (?:kore?|dey?|করে?|দেয়?) ?(?:na?i|ni|নাই|নি)[^\\p{L}\\p{M}]*$',
)

/** "How many leads did each seller get?" */
const GOT_LEADS = writtenSo(
  '(?<!\\p{L})leads(?=(?: \\S+){1,5} (?:get|got|receive)(?!\\p{L}))|(?<![\\p{L}\\p{M}])(?:lead|লিড)(?= (?:pa(?:i|y)?[sc]|pe[yl]|পেয়ে|পাই|পেল))',
)

/**
 * Puts sellers side by side, or shows one of them together with their team. Unlike leads_figures
 * it works on the people in the figures, and asks for the figures of one person only to add how
 * many calls were answered and which meetings took place.
 */
const sellers = skill({
  name: 'leads_sellers',
  title: 'Look who sold how much',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'Who sold the most {when}?',
    'Who is our best seller {when}?',
    'How much did {who} sell {when}?',
    'How many customers did {who} win {when}?',
    'How many calls did {who} make {when}?',
    'How is {who} selling {when}?',
    "How much did {who}'s team sell {when}?",
    'How many customers does each seller have?',
    'Sales of {who} {when}',
    '{when} কে সবচেয়ে বেশি বিক্রি করেছে?',
    '{who} {when} কত বিক্রি করেছে?',
    '{who} {when} কয়টা কল করেছে?',
    'কোন সেলসম্যান সবচেয়ে ভালো করছে?',
  ],
  // whoever is compared stands among all
  hears(text) {
    // The whole text is handed on as none, since run still has to read from it whether calls or
    // sales are meant.
    if (CALLED_NOBODY.test(text)) return { none: text }
    // Who “has” more customers is a matter of all they ever won, so soFar is set here to keep run
    // from looking at this month alone.
    if (HAS_MORE.test(text)) return { soFar: 'in all' }
    const calls = CALLED.exec(text)?.[0]
    // An empty object still takes the question, just without any values, whereas undefined leaves
    // it to others. Keep that difference when changing this.
    return COMPARES_SELLERS.test(text) ? { ...(calls && { calls }) } : undefined
  },
  takes: {
    when: daysOfMoney('which days; without them, this month'),
    who: somebody('one of the sellers'),
    group: someGroup,
    none: someForm('only where they ask who sold nothing or made no calls, in their words', SOLD_NOTHING),
    calls: someForm('only where they ask for calls: that word', CALLED),
    meetings: someForm('only where they ask for meetings: that word', MEETINGS),
    soFar: someForm('only where they ask for all until now, such as “in all”', SO_FAR),
    got: someForm('only where they ask how many leads each got, in their words', GOT_LEADS),
  },
  // The first form that fits wins. “Did they answer?” moves to leads_figures with calls set,
  // because that answer opens with how many were answered. A follow-up on somebody's calls or
  // meetings stays here, but only if a person is already meant; a bare “target?” goes to
  // sales_target.
  next: (text, { who, when, soFar }) =>
    DID_THEY_ANSWER.test(text)
      ? { skill: 'leads_figures', values: { who, when, soFar, calls: 'calls' } }
      : who && OF_THEIR_CALLS.test(text)
        ? { skill: 'leads_sellers', values: { who, when, soFar } }
        : ONLY_TARGET.test(text)
          ? { skill: 'sales_target', values: { who, when } }
          : whatBecame(text, { who, when }),
  async run(work, { when, who, group, none, calls: byCalls, meetings, soFar, got }) {
    const figuresOf = ({ from, to }: { from: string; to: string }) =>
      work.ask('leads.figures.get', { from, to })
    // the first days of a month say nothing of who sells best
    const isOfAll =
      !when &&
      (soFar !== undefined ||
        !(byCalls || meetings || none || got || (await figuresOf(thisMonth(work))).customers.won))
    // With no days named, all time is used if they asked for it, or if they asked plainly who
    // sells and nobody has won a customer this month. On the 2nd with no customer won, “Who sold
    // the most?” therefore covers everything so far, while “Who called the most?” stays with this
    // month even if nobody has called. The extra look at this month's figures happens only when no
    // other condition has settled it.
    const days = when ?? (isOfAll ? everSince(work) : thisMonth(work))
    const { people, customers, revenue } = await figuresOf(days)
    const page = work.link('Leads', 'leads.team')
    // A named person brings their team along and outranks a group. With neither, meant is
    // undefined and the filter below goes by activity instead.
    const meant = who ? await withTheirTeam(work, who) : group
    const among = group && !who ? ` ${group.label}` : ''
    // People who were asked for by name or group are listed even with nothing to show; otherwise
    // only those with an open lead, a win, a call or a paying customer are. The row without an id
    // is no seller and is kept out. Sorting goes by customers won, then calls: 3 won with 20 calls
    // stands above 3 won with 10. Asked for calls, their number comes first and wins break the
    // tie.
    const sellers = people
      .filter(one => (meant ? meant.has(one.id) : one.id && (one.open || one.won || one.calls || one.paying)))
      .sort(
        (one, other) =>
          (byCalls ? other.calls - one.calls : 0) || other.won - one.won || other.calls - one.calls,
      )
    const isOfCalls = OF_CALLS.test(none ?? '')
    // For a question about nothing, only those at zero remain: zero calls if calls were meant,
    // else zero customers won.
    const shown = none ? sellers.filter(({ won, calls }) => !(isOfCalls ? calls : won)) : sellers
    // Reached when there are sellers but none of them is at zero. It has to come before the check
    // for an empty list, which would otherwise say that there are no sales at all.
    if (none && !shown.length && sellers.length)
      return {
        text: `Everybody who sells${among} ${isOfCalls ? 'made calls' : 'won a customer'} ${days.label}, as far as you can see in ${page}.`,
        people: [],
      }
    // The total revenue may stand under the list only if those shown won every customer of the
    // period. With 2 and 1 won out of 3 it fits; if somebody outside the list won a fourth, it
    // would credit them with too much, so soldBy adds up their own sales instead.
    const isAll = sumOf(shown, ({ won }) => won) === customers.won
    const sold = revenue && isAll ? revenue.once + revenue.monthly : await soldBy(work, shown, days)
    // Only for a single row, as these lines name nobody: under a leader with a team, “4 of the 9
    // calls were answered” could be taken for the whole team.
    const theirs = who && shown.length === 1 ? await callsAndMeetings(work, who.id, days) : undefined
    if (!shown.length)
      return {
        text: `${who ? `${who.name} has` : 'There are'} no sales${among} ${days.label} that you can see in ${page}.`,
      }
    // The heading follows the same precedence as the rows: none first, then meetings, then calls.
    // Each row tells both customers won and calls, with the one asked about in bold and in front.
    // How many customers somebody has in all is left out when the days already cover everything,
    // where it would say the same twice.
    return {
      text: [
        `${none ? `These ${isOfCalls ? 'made no calls' : 'won no customer'}` : meetings ? 'Meetings booked for then, customers won and calls made' : byCalls ? 'Calls made and customers won' : 'Customers won and calls made'}${among} ${days.label}:`,
        ...pointsOf(
          shown,
          ({ id, name, won, calls, paying, demos, cameIn }) =>
            `${work.person(id, name)}: ${got ? `**${plural(cameIn, 'lead')}** came in, ` : ''}${meetings ? `**${plural(demos, 'meeting')}**, ` : ''}${byCalls ? `**${plural(calls, 'call')}**, ${plural(won, 'customer')}` : `**${plural(won, 'customer')}**, ${plural(calls, 'call')}`}${paying && !isOfAll ? `; ${plural(paying, 'customer')} in all` : ''}`,
          page,
        ),
        ...(theirs?.lines ?? []),
        ...(sold
          ? [`${shown.length > 1 ? 'Together' : 'Sold for'}: **${formatTaka(sold)}** before VAT.`]
          : []),
      ].join('\n'),
      found: plural(shown.length, 'seller'),
      ...(theirs && { figures: { answered: { size: theirs.answered, unit: 'call' } } }),
    }
  },
})

/** "Who has more customers, Fahim or Tasnim?" is of all until now. */
const HAS_MORE = /^who(?:['’]?s| has)(?: got)? (?:the )?more customers(?!\p{L}).* or /iu
/** "Who won more customers, Fahim or Tasnim?", "fahim na tasnim ke beshi bikri kore" */
const COMPARES_SELLERS = new RegExp(
  [
    '^compare .+ (?:and|with|to) .+ (?:in|by) (?:sales|calls|customers)[^\\p{L}\\p{N}]*$',
    "^who(?:['’]?s| is| has| did)? (?:sell|sold|won|win|made?|bring|brought)\\p{L}* (?:more|better)(?: (?:customers|leads|calls|sales))?(?:,? .*)? or ",
    '^which (?:one |of (?:the|our) )?(?:two )?(?:sell(?:er|s|ing)|sales)\\p{L}* .*(?:better|best|more|ahead)(?!\\p{L}).* or ',
    '^how (?:much|many) more (?:\\S+ )?(?:did|has) \\S+ (?:sell|sold|w[io]n)(?: \\S+)? than ',
    '^\\S+ (?:na|naki|ar|er|o|না|নাকি|আর) \\S+(?: (?:(?:er|এর) )?(?:moddhe|modhe|মধ্যে))? (?:ke|কে) (?:besh?i|bh?alo|বেশি|ভালো) (?:bikri|customer|call|sale|বিক্রি|কাস্টমার|কল|সেল)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "How many calls did Fahim make?", "how many picked up?", "koyta dhorse?", "how many meetings?": still his */
const OF_THEIR_CALLS = new RegExp(
  `^(?:(?:and|so|ar|আর) )?(?:how many(?: of (?:them|those))? (?:(?:were |was )?(?:picked up|answered|reached|connected|received)|(?:of them )?(?:calls|meetings|demos|customers)(?: (?:booked|held|won|answered))?)|(?:koy|koto) ?(?:ta|ti|jon|gulo)? (?:dhor|rec[ei]+ve|meeting|call|customer)\\S*(?: (?:kor|hoi|ho[iy]|pa[iy])\\S*)?|(?:কয়|কত) ?(?:টা|টি|জন|গুলো)? (?:ধর|রিসিভ|মিটিং|কল|কাস্টমার)\\S*(?: (?:কর|হ|পে)\\S*)?)[^\\p{L}\\p{N}]*$`.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Who called the most?", "did they answer?": whoever was called, and nobody's messages */
const DID_THEY_ANSWER = writtenSo(
  '^(?:(?:and|so|but|ar|আর) )?(?:(?:did|do|have) (?:they|people|customers|anybody|anyone|any of them) (?:all )?(?:answer|pick up|reply|respond)(?:ed)?|(?:ora |tara |keu |ওরা |তারা |কেউ )?(?:ki |কি )?(?:phone |ফোন )?(?:dhor|ধর)(?:se|ech?h?e|ছে|েছে|সে)(?: (?:ki|naki|কি|নাকি))?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "What was the target?", "টার্গেট কত ছিল" */
const ONLY_TARGET = writtenSo(
  "^(?:(?:and|so|ar|but|what(?:['’]?s| is| was)?|is|was|the|his|her|their|[ou]r|tar|আর|ওর|তার) )*(?:target|টার্গেট)(?: ?(?:ta|টা))?(?: (?:koto|ki|chh?ilo|silo|কত|কী|কি|ছিলো?))*[^\\p{L}\\p{N}]*$",
)

/**
 * Asks for the figures once more with a person, to learn how many calls were answered. Lines are
 * made only for what happened, so somebody with neither calls nor meetings gets an empty list. A
 * single call has its own sentence, because “1 of the 1 calls” would read badly.
 */
async function callsAndMeetings(work: Work, person: string, { from, to }: { from: string; to: string }) {
  const { total, answered, meetings } = await work.ask('leads.figures.get', { from, to, person })
  const lines = [
    ...(total
      ? [
          total === 1
            ? `The call was ${answered ? '' : 'not '}answered.`
            : `${answered} of the ${total} calls ${pluralWord(answered, 'was', 'were')} answered.`,
        ]
      : []),
    ...(meetings.booked
      ? [
          `${plural(meetings.booked, 'meeting')} ${pluralWord(meetings.booked, 'was', 'were')} booked for then, ${meetings.joined} took place.`,
        ]
      : []),
  ]
  return { lines, answered }
}

/** Taka of what some of them sold, as their commission has it; nothing where that doesn't hold each sale. Sellers see their own. */
export async function soldBy(work: Work, some: PersonFigures[], { from, to }: { from: string; to: string }) {
  const { people } = await work.ask('leads.commission', { from, to })
  // Flattens the months of the chosen people into single commission lines, then keeps those earned
  // and paid within the days, both ends included. The dates are compared as text, which works as
  // long as they are written year first, as today is in thisMonth.
  const sales = people
    .filter(({ id }) => some.some(one => one.id === id))
    .flatMap(({ months }) => Object.values(months).flatMap(({ lines }) => lines))
    .filter(({ kind, paidOn }) => kind === 'earned' && paidOn >= from && paidOn <= to)
  // The number of lines has to equal the customers won. With 3 won and only 2 lines, a sum would
  // be too low and still look complete, so undefined comes back and the caller leaves the amount
  // out.
  return sales.length === sumOf(some, ({ won }) => won) ? sumOf(sales, ({ charge }) => charge) : undefined
}

/** Of whoever leads sellers, people ask for what their team sold. */
async function withTheirTeam(work: Work, who: { id: string; name: string }) {
  const colleagues = await work.ask('people.dir')
  // The directory tells whom somebody reports to by name, not by id, so names are compared here.
  // Only those directly below are added, not the people who report to them in turn.
  return new Set([who.id, ...colleagues.flatMap(({ id, reportsTo }) => (reportsTo === who.name ? id : []))])
}

/** "Who has no leads?", "kar hate lead nai", কার কোনো লিড নেই */
const NO_LEADS = new RegExp(
  [
    "(?<!\\p{L})who(?:(?: has| have| got)? (?:no|zero)|(?: does| has)(?:n['’]?t| not)(?: have| got)?(?: any)?)(?: open)? leads?(?!\\p{L})",
    '(?<![\\p{L}\\p{M}])(?:kar|kader|কার|কাদের) [^?।]{0,40}(?:lead|লিড) ?(?:nai|nei|নাই|নেই)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/**
 * Tells how many leads are open now, and who has them. There is no when to take, as an open lead
 * is counted whenever it came in.
 */
export const open = skill({
  name: 'leads_open',
  title: 'Count open leads',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'How many open leads do I have?',
    'How many leads are open?',
    'How many deals are still open?',
    'How many open leads does {who} have?',
    'আমার কয়টা লিড খোলা আছে?',
    '{who} এর হাতে কয়টা লিড আছে?',
    'কয়টা ডিল এখনও খোলা?',
    'How much is in the sales pipeline?',
    'Which open deal is the biggest?',
    'পাইপলাইনে কত টাকার ডিল আছে?',
  ],
  // Both patterns have to fit before this counts as a question of worth. “Which open deal is the
  // biggest?” has “biggest” and “open deal”, while “how much did we sell?” has only the first and
  // is left to others.
  hears: text =>
    HAS_MOST_OPEN.test(text)
      ? {}
      : WORTH.test(text) && OPEN_DEALS.test(text)
        ? { about: 'worth' }
        : undefined,
  takes: {
    who: somebody('whose; without it, those of all whom they see'),
    own: someOwn,
    heat: someHeat,
    none: someForm('only where they ask who has no lead, in their words', NO_LEADS),
    about: oneOf('where they ask for how much money those are, or which is the biggest', {
      worth: ['worth', 'value', 'biggest', 'largest', 'taka', 'টাকা', 'সবচেয়ে বড়', 'sobcheye boro'],
    }),
  },
  // “How many of them are late?” comes back here without anything new, because the usual answer
  // already tells the late ones for each person and in total.
  next: (text, { who }) =>
    asksForWorth(text)
      ? { skill: 'leads_open', values: { who, about: 'worth' } }
      : HOW_MANY_LATE.test(text)
        ? { skill: 'leads_open', values: { who } }
        : whatBecame(text, { who }),
  async run(work, { who, about, none, heat }) {
    // The figures hold only counts per person and know nothing of heat, so these questions go
    // through the leads themselves. This returns early and therefore outranks none and about.
    if (heat) return ofHeat(work, heat, who)
    // What is used from here on is how much each person has open, late or paying, not what
    // happened over some days, so today alone is asked for.
    const { people } = await work.ask('leads.figures.get', { from: work.today, to: work.today })
    const page = work.link('All leads', 'leads.list')
    if (none && !who) {
      // Somebody without an open lead is listed only if they have paying customers, which sets
      // sellers apart from colleagues who simply don't sell. The row without an id stands for
      // leads nobody has, and is no person to name.
      const free = people.filter(({ id, open, paying }) => id && !open && paying)
      const found = free.length ? plural(free.length, 'seller') : 'No seller'
      return {
        text: [
          `${found} without an open lead, as far as you can see in ${page}${free.length ? ':' : '.'}`,
          ...pointsOf(free, ({ id, name }) => work.person(id, name), page),
        ].join('\n'),
        ...{ found, people: free.map(({ id }) => id) },
      }
    }
    // The row without an id stays in here, unlike among the sellers, and is shown as “Nobody’s
    // yet”. Once a person is named, only their own row is left.
    const shown = people.filter(({ id, open }) => open && (!who || id === who.id))
    if (!shown.length)
      return {
        text: `No lead${who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''} is open that you can see in ${page}.`,
      }
    const late = (count: number) => (count ? `, ${count} of them late` : '')
    // Includes leads nobody has yet: 4 with one seller and 2 untaken make 6, so the total agrees
    // with the rows beneath it.
    const all = sumOf(shown, ({ open }) => open)
    return {
      text: [
        ...(about
          ? [
              'Open leads carry no amount here, so I can’t tell how much they are worth or which is the biggest.',
            ]
          : []),
        `**${plural(all, 'lead')}** ${pluralWord(all, 'is', 'are')} open${late(sumOf(shown, ({ late }) => late))}:`,
        ...pointsOf(
          shown,
          ({ id, name, ...theirs }) =>
            `${id ? work.person(id, name) : 'Nobody’s yet'}: ${theirs.open}${late(theirs.late)}`,
          page,
        ),
      ].join('\n'),
      found: plural(all, 'lead'),
      figures: { late: { size: sumOf(shown, ({ late }) => late), unit: 'lead' } },
    }
  },
})

/** "How many leads do we have?", "how many of them are late?" */
const HOW_MANY_LATE = writtenSo(
  '^(?:(?:and|so|ar|আর) )?(?:how many(?: of (?:them|those|these))?(?: (?:is|are))? (?:late|overdue)|(?:(?:er|oder|tader|egular|এর|ওদের|তাদের|এগুলোর) (?:moddh?e|মধ্যে) )?(?:koy|koto|কয়|কত) ?(?:ta|টা) (?:late|deri|লেট|দেরি))[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "How many leads are hot?" */
async function ofHeat(work: Work, heat: string, who?: { id: string; name: string }): Promise<Found> {
  const { leads, me, now } = await openLeads(work)
  // An empty doBy means that no time is set. It has to be ruled out first, because an empty string
  // sorts before any other text and each such lead would count as late.
  const isLate = ({ doBy }: Lead) => doBy !== '' && doBy < now
  // Leads nobody has are counted too as long as no person is named. The count and the list both
  // come from this array, so they can't disagree.
  const found = leads.filter(lead => lead.heat === heat && (!who || lead.owner === who.id))
  const page = work.link('All leads', 'leads.list')
  const whose = who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''
  const late = found.filter(isLate).length
  const which = `${plural(found.length, `${heat.toLowerCase()} lead`)}${whose}`
  return {
    text: found.length
      ? [
          `**${which}** ${pluralWord(found.length, 'is', 'are')} open${late ? `, ${late} of them late` : ''}:`,
          ...pointsOf(
            found,
            lead => `${withFirm(work, lead)}, ${ownerOf(me, lead)}${isLate(lead) ? ', late' : ''}`,
            page,
          ),
        ].join('\n')
      : `No ${heat.toLowerCase()} lead${whose} is open that you can see in ${page}.`,
    found: plural(found.length, 'lead'),
    isWritten: true,
  }
}

/** "Which one is worth the most?", "er moddhe sobcheye boro konta": of leads, and of nobody who has them */
function asksForWorth(text: string) {
  const { by, asksWho } = mostAsked(text) ?? {}
  // “Who has the biggest one?” asks for a person and is turned down here. When mostAsked finds
  // nothing, both values are undefined and the result is false.
  return !asksWho && (by === 'size' || by === 'amount')
}

/** "How much is in the pipeline?", which hiring has as well; "which open deal is the biggest?" */
const OPEN_DEALS = new RegExp(
  [
    '^(?!.*(?:candidate|applicant|hiring|recruit|interview|people)).*(?:pipeline|পাইপলাইন)',
    '^(?=.*(?:deal|lead|ডিল|লিড)).*(?<![\\p{L}\\p{M}])(?:open|khola|cholche|cholse|খোলা|চলছে)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'isu',
)
/**
 * The checks for letters and marks around the words stand in for \b, which knows only Latin word
 * characters and would misjudge where a Bangla word ends. Normalizing brings letters such as ড়,
 * which can be stored in two ways, into one form; text is matched reliably only if it was
 * normalized the same way.
 */
const WORTH = new RegExp(
  "(?<![\\p{L}\\p{M}])(?:how much|worth|value|valued|amount|biggest|largest|smallest|taka|takar|sh?obch[ea]y?e boro|টাকা|টাকার|সবচেয়ে (?:বড়|ছোট)|what(?:['’]?s| is| do we have) in (?:the|our|my)(?: sales)? pipeline)(?![\\p{L}\\p{M}])".normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Lists open leads without an owner, for those who may hand them out. It takes no values, so any
 * wording that reaches it gets the same full answer.
 */
const unowned = skill({
  name: 'leads_unowned',
  title: 'Look which leads nobody has taken',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Which leads have no owner yet?',
    'Which leads has nobody taken?',
    'Are there new leads that nobody picked up?',
    'How many leads have nobody yet?',
    'Which leads are not assigned yet?',
    'কোন লিডগুলো এখনও কেউ নেয়নি?',
    'কোন লিড এখনও কাউকে দেওয়া হয়নি?',
  ],
  takes: {},
  async run(work) {
    const { leads, me } = await openLeads(work)
    const page = work.link('All leads', 'leads.list', { tab: 'assign' })
    // Has to come before anything is counted. Whoever can't see untaken leads would find none, and
    // be told that every open lead has somebody.
    if (!me.admin && !me.assigner)
      return {
        text: `Leads that nobody has taken are seen only by those who hand leads out: ask ${await whoRunsSales(work)}.`,
      }
    const { people } = await work.ask('leads.figures.get', { from: work.today, to: work.today })
    const free = leads.filter(({ owner }) => !owner)
    // The number is taken from two places, the leads at hand and the figures' row without an id,
    // and the larger one counts. With 3 leads at hand and 5 in the figures, the answer says 5 and
    // names the 3.
    const all = Math.max(free.length, people.find(({ id }) => !id)?.open ?? 0)
    if (!all) return { text: `Every open lead has somebody who works it: see ${page}.` }
    // The first ten characters of cameIn are its date; the time of day is cut off before shortDay
    // writes it.
    return {
      text: [
        `**${plural(all, 'lead')}** ${pluralWord(all, 'has', 'have')} nobody yet. Give them out in ${page}.`,
        ...pointsOf(
          free,
          lead => `${withFirm(work, lead)}, since ${shortDay(lead.cameIn.slice(0, 10))}`,
          page,
        ),
      ].join('\n'),
      found: plural(all, 'lead'),
      isWritten: true,
    }
  },
})

/**
 * Runs from the first of the month up to today, not to its end. A today of 2031-04-17 gives
 * 2031-04-01 to 2031-04-17, as the first seven characters are the year and month. On the first of
 * a month both ends are the same day.
 */
export const thisMonth = ({ today }: Work) => ({
  from: `${today.slice(0, 7)}-01`,
  to: today,
  label: 'this month',
})

/**
 * The sellers and unowned skills aren't exported by themselves, so this list is the only way to
 * them from outside. A new skill here has to be added to it as well.
 */
export const figuresSkills = [sales, sellers, open, unowned]
