/*
 * Answers questions that list leads: open ones, meetings, customers won, and leads lost with their
 * reasons. Each skill takes values read from the question, asks for the leads through work,
 * narrows them down and returns text with a link to the page, with separate wording for an empty
 * result. Open leads come from openLeads, while won and closed ones come from lists cut at LATEST.
 * Follow-ups go through next, to the same skill or another one. Days are compared as text, by the
 * first ten characters of a timestamp, with both ends of a range included.
 */
import { shortDay, wallTimeOf } from '../../../model/dates'
import { meetingWords } from '../../../model/leads/journey'
import { isOverdue, type Lead, stageNumber } from '../../../model/leads/lead'
import { plainName } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { timeText } from '../../../model/time/pattern-words'
import { plural, pluralWord } from '../../../model/words'
import { clockOn, daysIn, writtenSo } from '../../assistant'
import { pointsOf } from '../../kernel/points'
import { quote } from '../../kernel/quote'
import {
  type Found,
  oneOf,
  pastDays,
  skill,
  somebody,
  someDays,
  someForm,
  someText,
  type Work,
} from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { dayBefore, FOR_SO_LONG, lastContact } from './call-skills'
import {
  linkTo,
  listedAgain,
  openLeads,
  ownerOf,
  QUOTATION,
  someHeat,
  someOwn,
  somePhones,
  toReach,
  WHICH,
  withFirm,
} from './find-lead'
import { othersUnseen } from './for-sellers'
import { nameOf } from './lead-skills'
import { boughtSince, everSince, sourceNames, sourcesCalled } from './leads-from'
import { whatBecame } from './what-became'

/**
 * Sets the direction of an age question. AGE catches words for both oldest and newest, and
 * whatever it caught that doesn't match here counts as oldest.
 */
const NEWEST = /newest|latest|notun|নতুন/iu
/** "Which lead is the oldest?", "কোন লিডটা সবচেয়ে পুরনো" */
const AGE = new RegExp(
  '(?<!\\p{L})(?:oldest|newest|latest)(?!\\p{L})|(?:sh?obch[ea]y?e|সবচেয়ে) (?:pur[ao]|notun|পুর|নতুন)[\\p{L}\\p{M}]*'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Which leads have no next step?", "kon lead er porer step thik kora nai" */
const NO_STEP = new RegExp(
  [
    '(?:no|without (?:an?y? )?|nothing) ?(?:next (?:step|call|action)|follow[ -]?up|planned|scheduled)(?!\\p{L})',
    '(?:(?:porer|next|পরের) (?:step|dhap|kaj|call|স্টেপ|ধাপ|কাজ|কল)|follow[ -]?up|ফলো ?আপ)(?: [\\p{L}\\p{M}]+){0,3}? ?(?:na?i|nei|নাই|নেই|হয়নি)(?![\\p{L}\\p{M}])',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

const someSource = {
  ...someText('where they came from', ['facebook', 'website', 'referral', 'walk-in', 'whatsapp', 'ফেসবুক']),
  takesSeveral: true as const,
}

/**
 * Filters add up: a lead has to pass each one that is given, and a question without any lists all
 * open leads that were read. Quotations and missing next steps are the exception and have answers
 * of their own.
 */
const which = skill({
  name: 'leads_which',
  title: 'Look which leads are open',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Which leads came from {from}?',
    'Which leads are {heat}?',
    'Which leads does {who} have?',
    'Show the leads of {who}',
    'Which leads came in {when}?',
    'Show my leads',
    'কোন লিডগুলো {from} থেকে এসেছে?',
    '{who} এর কাছে কোন কোন লিড আছে?',
    '{when} কোন কোন লিড এসেছে?',
  ],
  // Only questions about closing are caught here. They set the heat along with the topic, so the
  // list holds hot leads even though nobody said “hot”.
  hears: text => (CLOSING.test(text) ? { heat: 'Hot', about: 'closing' } : undefined),
  takes: {
    from: someSource,
    heat: someHeat,
    state: oneOf('only those that should have been called by now', {
      late: ['overdue', 'deri', 'দেরি', 'লেট'],
    }),
    who: somebody('whose; without it, all whom they see'),
    own: someOwn,
    when: pastDays('when they came in'),
    about: oneOf('where they ask which of them will buy, at a time or at all', {
      closing: [
        'likely to close',
        'close to being won',
        'close to winning',
        'close to buying',
        'close to a deal',
        'nearly won',
        'almost won',
        'jitar kase',
        'jitar kachakachi',
        'jite jachhe',
        'জেতার কাছে',
        'জেতার কাছাকাছি',
        'জিতে যাচ্ছে',
      ],
    }),
    bought: oneOf('where they ask how many of them bought since', {
      bought: ['buy', 'became customers', 'kinse', 'kineche', 'kinlo', 'কিনেছে', 'কিনছে', 'কিনল'],
    }),
    age: someForm('only where they ask for the oldest or the newest: that word', AGE),
    unplanned: someForm('only where they ask which have no next step, in their words', NO_STEP),
    offered: someForm('only where they ask which got a proposal or a quotation: that word', QUOTATION),
    phones: somePhones,
  },
  // The first of the three that returns something wins. A question on missing next steps is tried
  // first, then one that narrows the same list, and last what became of those leads.
  next: (text, before) =>
    withoutStepOf(text, before) ?? listedAgain('leads_which')(text, before) ?? whatBecame(text, before),
  async run(
    work,
    { from: named, heat: asked, state, who, when: then, about, bought, age, unplanned, offered, phones },
  ) {
    // Both of these answers keep only the seller and drop the other filters. Where a question
    // named a quotation and a missing step, the quotation wins.
    if (offered) return notedQuotations(work, who)
    if (unplanned) return withoutStep(work, who)
    // the days are those on which they would buy, and nobody writes those down
    const [heat, when] = about ? ['Hot' as const, undefined] : [asked, then]
    const noDay = about
      ? 'When a lead will buy isn’t kept here. The likeliest are those that are hot and were called.\n'
      : ''
    // "From Facebook yesterday, who has it?": each is told with its seller
    const source = named?.replace(ASKS_MORE, '')
    const sources = source ? await sourcesCalled(work, source) : undefined
    // A string from sourcesCalled is a finished answer and ends the run here. Otherwise it gave
    // the sources to keep, or there was no source to look up.
    if (typeof sources === 'string') return { text: sources }
    const from = sources && sourceNames(sources)
    // Purchases are looked up when they are asked for, or when both a source and days are given,
    // but not beside a heat. Asked for directly, a result is the whole answer. Otherwise its text
    // goes along with the open leads, unless state is set.
    const since =
      (bought || (sources && when)) && !heat ? await boughtSince(work, { sources, who, when }) : undefined
    if (bought && since) return since
    const { leads, me, next } = await openLeads(work)
    // Cutting off the time of day keeps the last day whole: for a range from the 1st to the 31st,
    // a lead that came in on the evening of the 31st still counts. With the time left on, its text
    // would sort after the bare date and the lead would drop out.
    const cameThen = ({ cameIn }: Lead) =>
      !when || (cameIn.slice(0, 10) >= when.from && cameIn.slice(0, 10) <= when.to)
    const found = leads.filter(
      lead =>
        cameThen(lead) &&
        (!heat || lead.heat === heat) &&
        // whoever was never called is only new
        (!about || lead.callsMade > 0) &&
        (!who || lead.owner === who.id) &&
        (!state || isOverdue(lead, wallTimeOf(work.now))),
    )
    // For a question on closing, the leads furthest along come on top. Leads in the same stage
    // keep the order they had, because the sort is stable, and found itself is not changed.
    const open = about ? found.toSorted((one, other) => stageNumber(other) - stageNumber(one)) : found
    const those = sources ? open.filter(({ cameFrom }) => sources.includes(cameFrom)) : open
    const shown = age ? byAge(those, age) : those
    const page = work.link('All leads', 'leads.list')
    // Tells the filters back in words, so that readers see what the count stands for. Parts that
    // are unset drop out: hot leads of the person asking give “hot, yours”, and no filter at all
    // gives an empty string.
    const what = [
      state,
      heat?.toLowerCase(),
      from && `from ${from}`,
      who && (who.id === work.me.id ? 'yours' : `with ${who.name}`),
      when && `new ${when.label}`,
      age && `the ${NEWEST.test(age) ? 'newest' : 'oldest'} first`,
    ]
      .filter(Boolean)
      .join(', ')
    // A set next means that more leads follow than were read, so the answer says how many it
    // looked through. The Indian grouping writes 123456 as 1,23,456.
    const among = next ? ` Of the ${leads.length.toLocaleString('en-IN')} that came in first.` : ''
    // With no open lead to list, what was bought since is still told first. Where no filter was
    // named, “there” completes the sentence in place of the empty words.
    if (!shown.length)
      return {
        text: [
          ...(since && !state ? [since.text] : []),
          `${noDay}No open lead that you can see is ${what || 'there'}: see ${page}.${among}`,
        ].join('\n'),
      }
    return {
      text: [
        `${noDay}**${plural(shown.length, 'open lead')}**${what && `, ${what}`}:${among}`,
        ...pointsOf(
          shown,
          lead =>
            `${toReach(work, lead, phones)}: ${[age && `came in on ${shortDay(lead.cameIn.slice(0, 10), true)}`, lead.stage.replace(/^\d · /, ''), ownerOf(me, lead)].filter(Boolean).join(', ')}`,
          page,
        ),
        ...(since && !state ? [since.text] : []),
      ].join('\n'),
      found: plural(shown.length, 'lead'),
      isWritten: true,
    }
  },
})

/**
 * Cuts a further question off the source, so “Facebook, who has it” becomes “Facebook”. The
 * question word must open the text or follow a space or comma, and no letter may come right after
 * it. If nothing is left after the cut, run goes on without a source.
 */
const ASKS_MORE = /(?:^|[\s,]+)(?:and )?(?:who|whose|which|how|are|is|did|has)(?!\p{L}).*$/isu

/**
 * Text order of cameIn puts the oldest first, and newest is that list turned round. Both steps
 * work on copies, so the list that was passed in keeps its order.
 */
function byAge(leads: Lead[], age: string) {
  const oldest = leads.toSorted((one, other) => one.cameIn.localeCompare(other.cameIn))
  return NEWEST.test(age) ? oldest.toReversed() : oldest
}

/** A day that is over is as good as none, so those are told as well. */
/** "Fahim's leads", "which of them have no next step?": his, where they were narrowed by nothing else */
function withoutStepOf(text: string, { who, phones: _, ...others }: Record<string, unknown>) {
  // Another value that is set means the earlier list was narrowed further, and withoutStep would
  // answer for more leads than were shown. Phones don't count, as they change how a lead is told
  // and not which leads are listed.
  const isOfThose = WHICH.test(text) && !OF_ALL.test(text) && !Object.values(others).some(Boolean)
  return isOfThose && NO_STEP.test(text)
    ? { skill: 'leads_which', values: { who, unplanned: text } }
    : undefined
}
/**
 * “Leads” without “these” or “those” right before it starts over with all of them. “Which leads
 * have no next step” matches and is therefore no follow-up, while “which of those leads” doesn't
 * match.
 */
const OF_ALL = /(?<!(?:these|those) )(?:lead|লিড)/iu

/**
 * Tells of two groups: leads with an empty doBy, and those that are overdue by the wall time of
 * now, longest overdue first. The second group is listed even when the first is empty, but found
 * counts the first alone.
 */
async function withoutStep(work: Work, who?: { id: string }): Promise<Found> {
  const { leads, me, next } = await openLeads(work)
  const seen = leads.filter(({ owner }) => !who || owner === who.id)
  const free = seen.filter(({ doBy }) => !doBy)
  const over = seen.filter(lead => isOverdue(lead, wallTimeOf(work.now))).toSorted(soonest)
  const page = work.link('All leads', 'leads.list')
  const among = next ? ` Of the ${leads.length.toLocaleString('en-IN')} that came in first.` : ''
  // Without this early answer, a seller with no open leads would be told that none of 0 leads is
  // without a next step.
  if (!seen.length) return { text: `No open lead that you can see is there: see ${page}.` }
  return {
    text: [
      free.length
        ? `**${plural(free.length, 'open lead')}** without a next step:${among}`
        : `None of the ${plural(seen.length, 'open lead')} is without a next step.${among}`,
      ...pointsOf(free, lead => `${withFirm(work, lead)}, ${ownerOf(me, lead)}`, page),
      ...(over.length ? [`For ${over.length}, the day of the next step has passed:`] : []),
      ...pointsOf(
        over,
        lead =>
          `${withFirm(work, lead)}, ${ownerOf(me, lead)}: was due on ${shortDay(lead.doBy.slice(0, 10), true)}`,
        page,
      ),
    ].join('\n'),
    found: plural(free.length, 'lead'),
    isWritten: true,
  }
}

const soonest = (one: Lead, other: Lead) => one.doBy.localeCompare(other.doBy)

/** No step of a lead says that it got one, though somebody may have noted it. */
async function notedQuotations(work: Work, who?: { id: string }) {
  const { leads, me } = await openLeads(work)
  const { items } = await work.ask('leads.notes.list', { owner: who?.id, limit: LATEST })
  // Joins notes to open leads by id. A note that names no quotation, or whose lead is not among
  // the open ones, gives an empty array, which flatMap drops. The note's text is kept beside its
  // lead, because the answer quotes it as the only evidence.
  const noted = items.flatMap(({ lead: id, text }) => {
    const lead = QUOTATION.test(text) && leads.find(one => one.id === id)
    return lead ? { lead, text } : []
  })
  const page = work.link('All leads', 'leads.list')
  if (!noted.length)
    return {
      text: `No step of a lead says that it got a proposal or a quotation, and none of their newest notes names one: see ${page}.`,
    }
  return {
    text: [
      `The newest note on **${plural(noted.length, 'open lead')}** names one. Nothing else here says who got it:`,
      ...pointsOf(
        noted,
        ({ lead, text }) => `${withFirm(work, lead)}, ${ownerOf(me, lead)}: ${quote(text)}`,
        page,
      ),
    ].join('\n'),
    found: plural(noted.length, 'lead'),
    isWritten: true as const,
  }
}

/** "Which deals should close this month?", "deals closing in January", "ei mashe kon deal close howar kotha": that is no time when they came in. */
const CLOSING = new RegExp(
  [
    '(?<![\\p{L}\\p{M}])(?:which|what|kon|কোন)\\s.*(?:deal|lead|customer|ডিল|লিড|কাস্টমার).*',
    '(?:(?:likely|about|expected|going|ready|supposed|due|meant|set) to (?:close|buy|sign|order)|(?:will|may|might|could|should|sh[ou]*d|must) (?:close|buy|sign)',
    '|(?<=(?:deals?|leads?|customers?) (?:(?:are|r|is) |(?:do|does|have|has) \\S+ (?:ha?ve? |got )?)?)clos(?:e|es|ing)',
    '|(?:close|ক্লোজ) (?:hobe|hote pare|h[oa]w?ar kotha|হবে|হতে পারে|হওয়ার কথা))(?![\\p{L}\\p{M}])',
    '|^(?:(?:my|our|the) )?(?:deals?|leads?) (?:closing|to close|due to close|expected to close)(?!\\p{L})',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Who did we meet last month but hasn't bought yet?", "গত মাসে মিটিং হয়েছে কিন্তু এখনো কেনেনি এমন কাস্টমার কারা" */
const MET_AND_UNSOLD = writtenSo(
  // "which of my leads had a meeting already?"
  '^(?:which|who|what) .*leads? (?:.{0,20} )?had (?:a|an|the|their) (?:meeting|demo)(?!\\p{L})|',
  "(?<![\\p{L}\\p{M}])(?:met|meet|meetings?|demos?|মিটিং|ডেমো|দেখা)(?![\\p{L}\\p{M}]).*(?:(?:not|never|n['’]?t|no) (?:\\p{L}+ ){0,2}(?:buy|bought|order(?:ed)?|paid|sales?)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ken[ei]?|kin[ei]?|order (?:kor|de|di)[a-z]*) ?(?:ni|nai|na)(?![a-z])|কে?(?:নে|িনে) ?(?:নি|নাই|না)|অর্ডার (?:করে|দেয়) ?(?:নি|নাই))",
)

/**
 * Takes the time words out of a question on who was met, as in “last month”. English months are
 * known by their endings, so “in January” and “in October” both fit. A question without such words
 * leaves when unset, and then meetings of any day count.
 */
const WHEN_MET = writtenSo(
  '(?<!\\p{L})(?:(?:this|last) (?:week|month|year)|yesterday|in \\p{L}+(?:ary|ch|il|ay|ne|ly|st|ber))(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ei|g[ao]to|এই|গত) (?:sh?opta(?:ho|he)?|mash?e?|bochh?or|সপ্তাহে?|মাসে?|বছর)(?![\\p{L}\\p{M}])',
)

/**
 * Answers two kinds of question. With unsold set, it lists open leads who came to a meeting.
 * Otherwise it lists what is booked, and for days that have already begun it also counts what took
 * place.
 */
const meetings = skill({
  name: 'leads_meetings',
  title: 'Look which meetings with customers are booked',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Which customer meetings are {when}?',
    'Which demos are booked {when}?',
    'Whom does {who} meet {when}?',
    'How many meetings does the sales team have {when}?',
    '{when} কোন কাস্টমারের সাথে মিটিং আছে?',
  ],
  takes: {
    when: someDays('the days; without it, all that are still to come'),
    who: somebody('who holds them; without it, everybody'),
    unsold: someForm('only where they ask who was met and hasn’t bought yet, in their words', MET_AND_UNSOLD),
  },
  // A text that opens with a word such as “remind”, “tell” or “call” is left alone even when the
  // rest fits, because it asks for something to be done and not for a list.
  hears: text =>
    MET_AND_UNSOLD.test(text) &&
    !/^(?:please |pls )?(?:tell|ask|message|remind|let|call|note|add)(?!\p{L})/iu.test(text)
      ? { unsold: text, when: WHEN_MET.exec(text)?.[0] }
      : undefined,
  hearsFirst: true,
  // A follow-up such as “how many came?” runs this skill again with all the values from before, so
  // the days and the seller stay the same.
  next: (text, before) => (WHO_CAME.test(text) ? { skill: 'leads_meetings', values: before } : undefined),
  async run(work, { when, who, unsold }) {
    const { leads, me, demos, sales, next } = await openLeads(work)
    const { w, ws } = meetingWords(sales)
    if (unsold) {
      // Being among the open leads is what stands for not having bought: no purchase is checked
      // here. Only the status Attended counts as met, so a meeting whose outcome was never entered
      // is not listed.
      const met = leads.filter(
        ({ demoAt, demoStatus, owner }) =>
          demoStatus === 'Attended' &&
          (!when || (demoAt.slice(0, 10) >= when.from && demoAt.slice(0, 10) <= when.to)) &&
          (!who || owner === who.id),
      )
      const days = when ? ` ${when.label}` : ''
      const page = work.link('All leads', 'leads.list')
      return {
        text: met.length
          ? [
              `**${plural(met.length, 'open lead')}** had a ${w}${days} and ${pluralWord(met.length, "hasn't", "haven't")} bought yet:`,
              ...pointsOf(
                met.toSorted((one, other) => one.demoAt.localeCompare(other.demoAt)),
                lead =>
                  `${withFirm(work, lead)}, ${ownerOf(me, lead)}: met on ${shortDay(lead.demoAt.slice(0, 10), true)}`,
                page,
              ),
            ].join('\n')
          : `No open lead that you can see had a ${w}${days}: see ${page}.`,
        found: plural(met.length, 'lead'),
        isWritten: true,
      }
    }
    const counted = (count: number) => `**${count}** ${pluralWord(count, w, ws)}`
    // Outcomes are asked for only when the days have begun, since meetings that all lie ahead have
    // none. A range that runs across today gets both the figures and the list of what is booked.
    const figures =
      when && when.from <= work.today
        ? await work.ask('leads.figures.get', { from: when.from, to: when.to, person: who?.id })
        : undefined
    // The figures may be told when no seller is named, when the asker is that seller, or when they
    // came back with a revenue, which is taken as a sign that the asker may see another person's
    // numbers.
    const isOwn = !who || who.id === work.me.id || figures?.revenue !== undefined
    // For past days the figures are the whole answer, so without the right to them there is
    // nothing else to tell. If the days reach today or later, the run goes on and lists the
    // bookings without the figures.
    if (when && when.to < work.today && !isOwn) return othersUnseen(work)
    const held = isOwn ? figures?.meetings : undefined
    // Needs both days and figures, otherwise it stays empty. With 4 joined and 1 missed it tells
    // of both, and with 0 missed the second clause falls away.
    const took =
      when && held
        ? `${counted(held.joined)}${who ? ` of ${who.name}` : ''} took place ${when.label}${held.missed ? `, and to ${held.missed} the lead didn't come` : ''}: see ${work.link('Leads', 'leads.team')}.`
        : ''
    // Days that are wholly over end here with the counts alone. Without figures the run goes on to
    // the bookings, even for such days.
    if (held && when && when.to < work.today) return { text: took, found: `${held.joined} ${ws}` }
    // Without days the range starts today and ends at the text '9999', which sorts after a date in
    // any earlier year and so sets no upper end. A range that began before today keeps its start,
    // so that past meetings still waiting for an outcome are listed too.
    const [from, to] = when ? [when.from, when.to] : [work.today, '9999']
    // Brings the meetings kept on leads and the separate demos into one shape, so that days,
    // seller and order are handled once for both. Leads whose meeting has an outcome are left out,
    // or they would be told twice: in the figures and among the bookings.
    const booked = [
      ...leads
        .filter(({ demoAt, demoStatus }) => demoAt && !OVER.includes(demoStatus))
        .map(lead => ({ at: lead.demoAt, by: lead.owner, text: linkTo(work, lead), biz: lead.biz })),
      ...demos.map(({ at, by, name, biz }) => ({ at, by, text: name, biz })),
    ]
      .filter(({ at, by }) => at.slice(0, 10) >= from && at.slice(0, 10) <= to && (!who || by === who.id))
      .sort((one, other) => one.at.localeCompare(other.at))
    const page = work.link('All leads', 'leads.list')
    const days = `${who ? ` with ${who.name}` : ''} ${when?.label ?? 'still to come'}`
    const among = next ? ` Of the ${leads.length.toLocaleString('en-IN')} leads that came in first.` : ''
    // What took place is told only when one of its counts is above zero. The heading of the
    // bookings then says “without an outcome yet” in place of the days, which the line above it
    // has already named.
    const over = held?.joined || held?.missed ? [took] : []
    // If nothing is booked, the sentence on what took place is the answer by itself. Only without
    // that is it said that there are none.
    if (!booked.length)
      return {
        text: over[0] ?? `No ${ws} with leads${days}, as far as you can see in ${page}.${among}`,
      }
    return {
      text: [
        ...over,
        `${counted(booked.length)} with leads${over.length ? ' without an outcome yet' : days}:${among}`,
        ...pointsOf(
          booked,
          ({ at, by, text, biz }) =>
            `${shortDay(at.slice(0, 10), true)}, ${timeText(at.slice(11, 16))}: ${text}${biz && ` (${biz})`}, ${nameOf(me, by)}`,
          page,
        ),
      ].join('\n'),
      found: `${booked.length} ${ws}`,
      isWritten: true,
    }
  },
})

/** "How many meetings did Tasnim have?", "how many came?": to those, and not to work */
const WHO_CAME = new RegExp(
  '^(?:(?:and|so|ar|আর) )?(?:(?:how many|who)(?: of (?:them|those))? (?:came|showed up|turned up|joined|attended|took place|happened|were held)|(?:koy|koto) ?(?:jon|ta) (?:[ae]s|ho[iy])\\S*|(?:কয়|কত) ?(?:জন|টা) (?:এ|আ|হ)\\S*)[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * Outcomes that end a meeting. A lead's meeting with any other status still counts as booked, even
 * when its day has passed.
 */
const OVER: Lead['demoStatus'][] = ['Attended', 'Cancelled', 'No-show']

/** "Which deals did we win?", "for how much?", "ar koto takar?" */
const FOR_HOW_MUCH = new RegExp(
  '^(?:(?:and|so|ar|আর|mot|মোট|for|worth|in total) )*(?:how much(?: (?:money|in total|altogether|together|were they worth|did they (?:all )?pay(?: us)?))?|(?:koto|কত) (?:taka|টাকা)(?:r|র)?(?: (?:mot|মোট|deal|ডিল|bikri|বিক্রি))?)[^\\p{L}\\p{N}]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * This and the next three are alternatives set into LEFT_ALONE, where lookaheads let them stand in
 * any order. A question needs a customer, talking or buying, a length of time and a negation, as
 * in “which customers have we not called for months”. A customer beside a word such as “quiet” is
 * enough without the rest.
 */
const OF_CUSTOMERS = '(?:customers?|clients?|buyers?|kreta|কাস্টমার|ক্লায়েন্ট|ক্রেতা|বায়ার)'
const TALKS = '(?:talk|sp[eo]ke|call|contact|phone|rung|ring|touch|kotha|jogajog|কথা|কল|ফোন|যোগাযোগ)'
/**
 * “Buyer” is held out, because it is also a word for a customer: a question that only names buyers
 * would otherwise count as one about buying.
 */
const BUYS_AGAIN = '(?:b[ou]y(?!er)|bought|order|kin|কিন|অর্ডার)'
const FOR_LONG =
  '(?:for (?:a )?(?:long|while|ages|months)|in (?:a while|ages|months)|long(?:est)?|lately|recently|since|[\\d০-৯]+ ?(?:days?|weeks?|months?|din|sh?optaho?|mash?|দিন|সপ্তাহ|মাস)|onek ?din|bohu ?din|অনেক ?দিন|বহু ?দিন)'
/** "Which customers have we not talked to for long?", "আমার কোন কাস্টমার অনেকদিন কিছু কিনে নাই": of those who bought, and of no open lead */
const LEFT_ALONE = writtenSo(
  `^(?=.*(?<![\\p{L}\\p{M}])${OF_CUSTOMERS})(?=.*(?<![\\p{L}\\p{M}])(?:${TALKS}|${BUYS_AGAIN}))(?=.*(?<![\\p{L}\\p{M}])${FOR_LONG})`,
  "(?=.*(?:(?<!\\p{L})(?:not|never|no|nobody|none|stopped|[a-z]+n['’]?t)(?!\\p{L})|(?<=[\\p{L}\\p{M}] ?)(?:nai|nei|ni|na|নাই|নেই|নি|না)(?![\\p{L}\\p{M}]))).*$",
  `|^(?=.*(?<![\\p{L}\\p{M}])${OF_CUSTOMERS}).*(?<![\\p{L}\\p{M}])(?:quiet|silent|chup|চুপ)`,
)
const OF_LEADS = /lead|লিড/iu
/** "Which salesman closed the last deal?": the newest customer stands there with whoever won them */
const LAST_SALE =
  /^(?:who|which \p{L}+)(?: has)? (?:closed|won|made|got|sold) (?:the |our )?(?:last|latest|newest|most recent) (?:deal|sale|customer|order)(?!\p{L})/iu
/**
 * Matches when no word for talking or silence occurs, so that the question is about buying alone.
 * “Which customers ordered nothing for months” fits, and “which customers have we not called”
 * doesn't.
 */
const ONLY_BUYS = writtenSo(`^(?!.*(?<![\\p{L}\\p{M}])(?:${TALKS}|quiet|silent|chup|চুপ))`)

/** Longest ago first. Nobody is called again by plan once they bought, so the sale itself is often the last that is known. */
async function leftAlone(
  work: Work,
  {
    items,
    asked,
    since,
    phones,
    who,
  }: { items: Lead[]; asked: string; since?: string; phones?: string; who?: { id: string } },
): Promise<Found> {
  const isOfSales = ONLY_BUYS.test(asked)
  const { me } = await openLeads(work)
  // The last known day is settled for each customer before the filter compares it. That day has to
  // lie before since, so whoever was last spoken to on that very day is left out. Without since
  // they are all kept.
  const those = items
    .map(lead => {
      // For a question on buying alone the contact is left blank, and blank text never sorts after
      // a date, so the day of the sale stands. Otherwise the later of the two wins: a sale on the
      // 3rd and a call on the 10th give the 10th. When both fall on one day, the sale is told.
      const { how, on } = isOfSales ? { how: '', on: '' } : lastContact(lead)
      const bought = lead.paidOn.slice(0, 10)
      return on > bought ? { lead, how, on } : { lead, how: 'bought', on: bought }
    })
    .filter(({ on }) => !since || on < since)
    .toSorted((one, other) => one.on.localeCompare(other.on))
  const page = work.link('All leads', 'leads.list', { tab: 'closed' })
  const what = isOfSales ? 'bought anything' : 'been spoken to'
  if (!those.length)
    return {
      text: `No customer that you can see has not ${what}${since ? ` since ${shortDay(since, true)}` : ''}: see ${page}.`,
    }
  return {
    text: [
      isOfSales
        ? `Leads hold when customers bought first; later orders stand in the books alone. **${plural(those.length, 'customer')}**, longest ago first:`
        : `**${plural(those.length, 'customer')}**${since ? ` without a call, a meeting or a sale since ${shortDay(since, true)}` : ''}, longest ago first:`,
      ...pointsOf(
        those,
        ({ lead, how, on }) =>
          `${toReach(work, lead, phones)}${me.admin && !who ? `, ${ownerOf(me, lead)}` : ''}: ${how === 'bought' ? `bought on ${shortDay(on, true)}${isOfSales ? '' : ', and no call or meeting is noted since'}` : `last ${how} on ${shortDay(on, true)}`}`,
        page,
      ),
    ].join('\n'),
    found: plural(those.length, 'customer'),
    parties: those.map(({ lead }) => lead.biz || lead.name),
    isWritten: true,
  }
}

/**
 * Customers here are leads that were won. Those known only from the books are added when the
 * question has no filter. A question on long silence leaves for leftAlone before the other filters
 * are applied.
 */
const customers = skill({
  name: 'leads_customers',
  title: 'Look who bought from us',
  module: 'leads',
  by: 'leads.customers.list',
  asked: [
    'Which customers did we win {when}?',
    'Who bought {product}?',
    'Which customers did {who} win {when}?',
    'Which customers came from {from}?',
    'How many customers do I have?',
    'List of customers',
    'Customer list',
    'কাস্টমারদের লিস্ট দাও',
    'আমাদের কাস্টমার কারা?',
    'Which deals did we win {when}?',
    '{when} কোন কোন কাস্টমার পেয়েছি?',
    '{product} কে কে কিনেছে?',
    '{when} কোন কোন ডিল জিতেছি?',
  ],
  takes: {
    when: pastDays('when they bought first; without it, ever'),
    product: someText('what they bought', ['polo', 'shirts', 'uniforms', 'uniform', 'ইউনিফর্ম', 'শার্ট']),
    from: someSource,
    who: somebody('who won them; without it, all whom they see'),
    phones: somePhones,
    age: someForm('only where they ask for the oldest or the newest: that word', AGE),
    quiet: someForm(
      'only where they ask who was not spoken to, or bought nothing, for long: the whole question',
      LEFT_ALONE,
    ),
  },
  // Silence is tested before the last sale. The whole question is passed on as quiet, because run
  // reads the length of time from it, and leftAlone reads whether it is about buying or talking.
  hears: text =>
    LEFT_ALONE.test(text) ? { quiet: text } : LAST_SALE.test(text) ? { age: 'newest' } : undefined,
  // without a time, or of one seller, what was sold this month is another sum
  next: (text, { when, product, from, who }) =>
    // "who are Tasnim's customers?", "kar sathe onekdin kotha hoy nai"
    LEFT_ALONE.test(`customers ${text}`) && !OF_LEADS.test(text)
      ? { skill: 'leads_customers', values: { who, quiet: `customers ${text}` } }
      : FOR_HOW_MUCH.test(text) && when && !product && !from && !who
        ? { skill: 'leads_revenue', values: { when, won: 'won' } }
        : undefined,
  async run(work, { when, product, from: named, who, phones, quiet, age }) {
    const sources = named ? await sourcesCalled(work, named) : undefined
    if (typeof sources === 'string') return { text: sources }
    const { items, next } = await work.ask('leads.customers.list', { owner: who?.id, limit: LATEST })
    // Takes the first range in the question that starts before today, since a silence can't begin
    // today or later. Its start becomes since. Failing that, words matched by FOR_SO_LONG let
    // dayBefore work out a day, and with neither there is no limit.
    const day = daysIn(quiet ?? '', clockOn(work.today)).find(({ from }) => from < work.today)
    const since = day?.from ?? (quiet && FOR_SO_LONG.test(quiet) ? dayBefore(work.today, quiet) : undefined)
    // With no customers at all there is nobody to sort by silence, so the usual empty answer
    // further down takes over.
    if (quiet && items.length) return leftAlone(work, { items, asked: quiet, since, phones, who })
    const then = items.filter(
      ({ paidOn, cameFrom }) =>
        (!when || (paidOn.slice(0, 10) >= when.from && paidOn.slice(0, 10) <= when.to)) &&
        (!sources || sources.includes(cameFrom)),
    )
    // Looks for the product in the plan of each customer left by the filters. If none fits, those
    // customers are listed all the same, under a line saying that the product wasn't found, so the
    // reader can see what they did buy.
    const bought = product ? work.called(then, ({ plan }) => plan, product) : then
    // the newest come first
    const found = bought.length ? bought : then
    // Only a wish for the oldest turns the list round. The newest, or no word on age, leaves it as
    // it came.
    const isOldest = age !== undefined && !NEWEST.test(age)
    const shown = isOldest ? found.toReversed() : found
    const { me } = await openLeads(work)
    const page = work.link('All leads', 'leads.list', { tab: 'closed' })
    const whose = `${who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''}${sources ? ` from ${sourceNames(sources)}` : ''}${when ? ` won ${when.label}` : ''}`
    const among = next ? ` Of the ${LATEST} who bought last.` : ''
    // The books are asked only when nothing narrows the list, because the names and roles read
    // there can't be checked against days, product, seller or source. The won leads are passed
    // along so that nobody is listed in both places.
    const invoiced = when || product || who || sources ? [] : await customersInBooks(work, items)
    // An empty list of won leads doesn't mean there are no customers, so any found in the books
    // are told before it is said that no lead was won.
    if (!shown.length)
      return invoiced.length
        ? { text: [...invoiced, `No lead was won yet: see ${page}.`].join('\n'), isWritten: true }
        : { text: `No customer${whose} that you can see: see ${page}.${among}` }
    return {
      text: [
        ...(product && !bought.length ? [`I can't find “${product}” in what they bought.`] : []),
        `**${plural(shown.length, 'customer')}**${whose}${bought.length && product ? `, who bought ${product}` : ''}${isOldest ? ', the oldest first' : ''}:${among}`,
        ...pointsOf(
          shown,
          lead =>
            `${toReach(work, lead, phones)}: ${[lead.plan, shortDay(lead.paidOn.slice(0, 10), true), me.admin && !who && `won by ${nameOf(me, lead.owner)}`].filter(Boolean).join(', ')}`,
          page,
        ),
        ...invoiced,
      ].join('\n'),
      found: plural(shown.length, 'customer'),
      isWritten: true,
    }
  },
})

/**
 * The most entries asked for at once from the lists of notes, customers and closed leads. Filters
 * run after that cut, so an older match is not found; the list of customers mentions this when
 * more remain.
 */
const LATEST = 200

/** Whoever gets invoices is a customer, also without ever having been a lead. */
async function customersInBooks(work: Work, won: { name: string; biz: string }[]) {
  // If whereOpen gives nothing, the books count as empty and no lines are added, so the answer on
  // won leads still goes out.
  const { items = [] } = (await whereOpen(work.ask('acc.parties.list'))) ?? {}
  // Both the person and the firm of each won lead are known names, because a party in the books
  // may stand under either. They are compared in the form plainName gives, on both sides.
  const known = new Set(won.flatMap(({ name, biz }) => [plainName(name), plainName(biz)]))
  const others = items.filter(({ name, roles }) => roles.includes('customer') && !known.has(plainName(name)))
  if (!others.length) return []
  return [
    `**${plural(others.length, won.length ? 'more customer' : 'customer')}** in the books:`,
    ...pointsOf(others, ({ name }) => name, work.link('Money', 'money.invoices')),
  ]
}

const CUSTOMERS = writtenSo('(?<![\\p{L}\\p{M}])(?:customers?|clients?|buyers?|কাস্টমার|ক্রেতা|বায়ার)')

/** Won once, and gone since */
async function whoCancelled(work: Work, { from, to, label }: { from: string; to: string; label: string }) {
  // Returns lines and not an answer, so that the lost skill can set them above its own. Entries
  // with an empty cancelledOn are dropped before their day is compared, and what is left has to
  // fall within the range.
  const { items } = await work.ask('leads.closed.list', { group: 'cancelled', limit: LATEST })
  const gone = items.filter(
    ({ cancelledOn }) => cancelledOn && cancelledOn.slice(0, 10) >= from && cancelledOn.slice(0, 10) <= to,
  )
  if (!gone.length) return [`No customer that you can see cancelled ${label}.`]
  return [
    `**${plural(gone.length, 'customer')}** cancelled ${label}:`,
    ...pointsOf(
      gone,
      lead => `${withFirm(work, lead)}, on ${shortDay(lead.cancelledOn.slice(0, 10), true)}`,
      work.link('All leads', 'leads.list', { tab: 'closed' }),
    ),
  ]
}

/**
 * The days are those on which leads came in, and not those on which they were lost. “Lost this
 * month” therefore counts the losses among this month's new leads, and a second sum covers leads
 * that came in at other times.
 */
const lost = skill({
  name: 'leads_lost',
  title: 'Look why leads were lost',
  module: 'leads',
  by: 'leads.figures.get',
  asked: [
    'Why do we lose leads?',
    'How many leads did we lose {when}?',
    'How many leads has {who} lost {when}?',
    'Which deals did we lose {when}?',
    'Why do customers say no {when}?',
    'কাস্টমাররা কেন না বলছে {when}?',
    '{when} কয়টা লিড হারিয়েছি?',
  ],
  takes: {
    when: pastDays('when those leads came in; without it, all so far'),
    who: somebody('whose; without it, all whom they see'),
    customers: someForm('where they ask about customers, who may have cancelled', CUSTOMERS),
  },
  // Only the days are handed on. A seller named before is dropped, so a follow-up on leads still
  // open covers everybody whom the asker sees.
  next: (text, { when }) => whatBecame(text, { when }),
  async run(work, { when, who, customers }) {
    const { from, to, label } = when ?? everSince(work)
    // Cancelled customers are looked up only when the question speaks of customers. The empty
    // string after them leaves a blank line before the lost leads.
    const gone = customers ? [...(await whoCancelled(work, { from, to, label })), ''] : []
    const { lost, funnel, revenue } = await work.ask('leads.figures.get', { from, to, person: who?.id })
    const all = sumOf(lost, ({ count }) => count)
    const page = work.link('Leads', 'leads.team')
    // of very many, the last ones are named
    const { items } = await work.ask('leads.closed.list', { limit: LATEST })
    // Applies the same seller and days as the figures, so that the names belong to the count
    // beside them. The names come from a list that stops at LATEST while the count doesn't, so a
    // reason can have a count and no names.
    const namesOf = (reason: string) =>
      items
        .filter(
          lead =>
            lead.lost === reason &&
            (!who || lead.owner === who.id) &&
            lead.cameIn.slice(0, 10) >= from &&
            lead.cameIn.slice(0, 10) <= to,
        )
        .slice(0, MOST_NAMED)
        .map(lead => linkTo(work, lead))
        .join(', ')
    const whose = !revenue || who?.id === work.me.id ? ' of yours' : who ? ` of ${who.name}` : ''
    const came = `${plural(funnel.in, 'lead')}${whose} that came in ${label}`
    // "how many did we lose this month?" may mean one that came in long before
    const ever = when && (await work.ask('leads.figures.get', { ...everSince(work), person: who?.id })).lost
    // With 9 lost in all time and 4 of them among the leads of these days, 5 came in before or
    // after. Without days the first sum already covers everything, so there is no second request
    // and the result is 0.
    const others = ever ? sumOf(ever, ({ count }) => count) - all : 0
    const besides = others
      ? [
          `Of those that came in before or after, ${others} ${pluralWord(others, 'was', 'were')} lost so far: on which day isn’t kept.`,
        ]
      : []
    // Two cases end here, and each is worded differently: no lead came in at all, or some came in
    // and none was lost. Both still tell of losses among leads from other days.
    if (!funnel.in || !all)
      return {
        text: [
          ...gone,
          funnel.in
            ? `None of the ${came} was lost, as far as you can see in ${page}.`
            : `No lead${whose} came in ${label}, so none of those was lost: see ${page}.`,
          ...besides,
        ].join('\n'),
      }
    return {
      text: [
        ...gone,
        `**${all}** of the ${came} ${pluralWord(all, 'was', 'were')} lost:`,
        ...pointsOf(
          lost,
          ({ reason, count }) => [`${reason}: ${count}`, namesOf(reason)].filter(Boolean).join(', '),
          page,
        ),
        ...besides,
      ].join('\n'),
      found: `${all} lost`,
      isWritten: true,
    }
  },
})

/**
 * With 7 leads lost for one reason, the line says 7 and links up to 5 of them.
 */
const MOST_NAMED = 5

export const whichLeadsSkills = [which, meetings, customers, lost]
