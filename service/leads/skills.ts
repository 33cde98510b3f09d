/*
 * Answers questions about leads, asked in English or Bangla, and prepares two changes: a moved
 * call and a new lead. Each skill pairs sample sentences and the values it takes with a `run`,
 * which reads through `work.ask` or the lead finders and gives back text. For the two changes it
 * gives back an act instead, which names the method and its arguments without calling it here. A
 * value that can't be settled is thrown as `Unclear`, with the question to put. Nothing is kept
 * between runs; what the skills share is the small helpers for days, hours and stages.
 */
import { clockText, hourLabel, parseBdDateTime, shortDay } from '../../model/dates'
import { meetingWords } from '../../model/leads/journey'
import { type Lead, stageNumber } from '../../model/leads/lead'
import type { LeadsBoot } from '../../model/leads/methods'
import { sumOf } from '../../model/numbers'
import { normText, plural, pluralWord } from '../../model/words'
import { pointsOf } from '../kernel/points'
import {
  act,
  needed,
  skill,
  somebody,
  someDay,
  someDays,
  someForm,
  someName,
  someText,
  Unclear,
  type Work,
} from '../kernel/skill'
import { ANY_TIME_OF_DAY, timeOfDay } from '../kernel/time-of-day'
import { linkTo, oneLead, openLeads } from './find-lead'

const callsDue = skill({
  name: 'leads_due',
  title: 'Look whom to call next',
  module: 'leads',
  by: 'legacy:apiBoot',
  asked: [
    'Who do I call next?',
    'Which leads do I have to call today?',
    'Which leads are overdue?',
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
    'Which leads were never called?',
    'কোন লিডগুলোকে এখনও ফোন করা হয়নি?',
    'আজকের কল লিস্ট দাও',
    'আজ কার কার সাথে ফলোআপ আছে?',
    'Which follow-ups do I have?',
  ],
  takes: {},
  async run(work) {
    const boot = await openLeads(work)
    // Leads without a `doBy` have to go here: an empty text sorts before any date, so the next
    // filter would count them as due.
    const own = boot.leads.filter(({ owner, doBy }) => owner === boot.me.id && doBy)
    // Dates are compared as text, which works because they run from year to minute. With today
    // 2026-03-10, a lead due 2026-03-09T15:00:00 is kept and one due 2026-03-11 is not. Sorting
    // the whole text puts the longest overdue first.
    const due = own
      .filter(({ doBy }) => doBy.slice(0, 10) <= work.today)
      .sort((one, other) => one.doBy.localeCompare(other.doBy))
    const page = work.link('Today', 'leads.today')
    if (!due.length) return { text: `None of your leads is due today: see ${page}.` }
    return {
      text: [
        `**${plural(due.length, 'lead')}** to call or follow up by today, in this order:`,
        ...pointsOf(due, lead => `${linkTo(work, lead)}: ${dueWords(lead, work.today, boot.sales)}`, page),
      ].join('\n'),
      found: plural(due.length, 'lead'),
      isWritten: true,
    }
  },
})

const standing = skill({
  name: 'lead_standing',
  title: 'Look how a lead stands',
  module: 'leads',
  by: 'leads.find.list',
  asked: [
    'How does the lead {lead} stand?',
    'What happened with the lead {lead}?',
    'Find the lead {lead}',
    'When did we last call the lead {lead}?',
    'Is the lead {lead} a customer?',
    '{lead} লিডের কী অবস্থা?',
    'What does the lead {lead} want?',
    'What did the lead {lead} say?',
    'Any news from the lead {lead}?',
    '{lead} লিডের খবর কী?',
    '{lead} লিডকে শেষ কবে কল করা হয়েছে?',
    'Who takes care of the lead {lead}?',
  ],
  takes: { lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?') },
  async run(work, { lead: typed }) {
    const found = await work.ask('leads.find.list', typed)
    if (!found.length)
      return {
        text: `I can't find “${typed}” among the leads that you see: look in ${work.link('All leads', 'leads.list')}.`,
      }
    // Several matches are all described instead of asking which one was meant, as looking changes
    // nothing. `later` has to settle on a single lead and goes through `oneLead`.
    return {
      text: pointsOf(
        found,
        lead => {
          const { biz, phone, callsMade, lastCall } = lead
          // The first two characters of an outcome are cut off, so it has to begin with a prefix
          // of that length. Without a last call this stays empty and is filtered out below.
          const last =
            lastCall && `the last on ${shortDay(lastCall.when.slice(0, 10))}: ${lastCall.outcome.slice(2)}`
          // The count decides, not `lastCall`: at 0 the answer is “never called”, at 3 it is “3
          // calls”, followed by the last one if there is any.
          const calls = callsMade
            ? [plural(callsMade, 'call'), last].filter(Boolean).join(', ')
            : 'never called'
          return `${linkTo(work, lead)}${biz && ` (${biz})`}: ${[stands(lead), calls, phone].filter(Boolean).join(', ')}`
        },
        work.link('All leads', 'leads.list'),
      ).join('\n'),
      found: plural(found.length, 'lead'),
      isWritten: true,
    }
  },
})

const sales = skill({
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
  ],
  takes: { when: someDays('which days; without them, this month') },
  async run(work, { when }) {
    // Without days said, the month so far counts. `days.label` goes into the sentences, so it has
    // to read well after “came in” and “made”.
    const days = when ?? thisMonth(work)
    const { funnel, customers, total, answered, sources, revenue } = await work.ask('leads.figures.get', {
      ...{ from: days.from, to: days.to },
    })
    // only who runs sales learns what it brings in; everybody else gets their own figures
    const isOwn = revenue === undefined
    const calls = plural(total, 'call')
    return {
      text: [
        `**${plural(funnel.in, 'lead')}**${isOwn ? ' of yours' : ''} came in ${days.label}, and **${plural(customers.won, 'customer')}** ${customers.won === 1 ? 'was' : 'were'} won.`,
        `${isOwn ? `You made ${calls}` : `${calls} ${total === 1 ? 'was' : 'were'} made`}, ${answered} of them answered.`,
        ...pointsOf(
          sources,
          ({ source, count, won }) => `${source}: ${count}${won ? `, ${won} won` : ''}`,
          work.link('Leads', 'leads.team'),
        ),
      ].join('\n'),
      found: plural(funnel.in, 'lead'),
    }
  },
})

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
    'Sales of {who} {when}',
    '{when} কে সবচেয়ে বেশি বিক্রি করেছে?',
    '{who} {when} কত বিক্রি করেছে?',
    '{who} {when} কয়টা কল করেছে?',
    'কোন সেলসম্যান সবচেয়ে ভালো করছে?',
  ],
  takes: { when: someDays('which days; without them, this month'), who: somebody('one of the sellers') },
  async run(work, { when, who }) {
    const days = when ?? thisMonth(work)
    const { people } = await work.ask('leads.figures.get', { from: days.from, to: days.to })
    const page = work.link('Leads', 'leads.team')
    // The row without an id stands for leads that nobody owns, so it is no seller. Customers won
    // decide the order and calls break a tie: 3 won with 10 calls comes before 2 won with 40.
    const shown = people
      .filter(({ id }) => id && (!who || id === who.id))
      .sort((one, other) => other.won - one.won || other.calls - one.calls)
    // Only a missing row leads here. A seller who is in the figures but won nobody still gets a
    // line, with 0 customers.
    if (!shown.length)
      return {
        text: `${who ? `${who.name} has` : 'There are'} no sales ${days.label} that you can see in ${page}.`,
      }
    return {
      text: [
        `Customers won and calls made ${days.label}:`,
        ...pointsOf(
          shown,
          ({ id, name, won, calls }) =>
            `${work.person(id, name)}: **${plural(won, 'customer')}**, ${plural(calls, 'call')}`,
          page,
        ),
      ].join('\n'),
      found: plural(shown.length, 'seller'),
    }
  },
})

const open = skill({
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
  ],
  takes: { who: somebody('whose; without it, those of all whom they see') },
  async run(work, { who }) {
    // Of the counts in this answer only `open` and `late` are used, so the range is simply today.
    const { people } = await work.ask('leads.figures.get', { from: work.today, to: work.today })
    const page = work.link('All leads', 'leads.list')
    // Rows with nothing open are left out. The row of unowned leads stays as long as nobody was
    // named, and is shown below as “Nobody’s yet”.
    const shown = people.filter(({ id, open }) => open && (!who || id === who.id))
    if (!shown.length)
      return {
        text: `No lead${who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''} is open that you can see in ${page}.`,
      }
    // Adds nothing at 0, so 12 open and 3 late reads “12 leads are open, 3 of them late”. The
    // `late` that `sumOf` unpacks below is the number in a row and hides this function only inside
    // that arrow.
    const late = (count: number) => (count ? `, ${count} of them late` : '')
    const all = sumOf(shown, ({ open }) => open)
    return {
      text: [
        `**${plural(all, 'lead')}** ${pluralWord(all, 'is', 'are')} open${late(sumOf(shown, ({ late }) => late))}:`,
        ...pointsOf(
          shown,
          ({ id, name, ...theirs }) =>
            `${id ? work.person(id, name) : 'Nobody’s yet'}: ${theirs.open}${late(theirs.late)}`,
          page,
        ),
      ].join('\n'),
      found: plural(all, 'lead'),
    }
  },
})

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
    // Comes before any counting: those who don't see unowned leads would otherwise find none in
    // their list and be told that every lead is taken.
    if (!me.admin && !me.assigner)
      return {
        text: 'Leads that nobody has taken are seen by those who run sales or hand leads out: ask them.',
      }
    const { people } = await work.ask('leads.figures.get', { from: work.today, to: work.today })
    const free = leads.filter(({ owner }) => !owner)
    // The larger of two counts is told: the unowned leads in the list, and the open ones in the
    // figures' row without an id, or 0 if there is no such row. With 20 in the list and 35 in the
    // figures, the text says 35 while the points are made from the 20.
    const all = Math.max(free.length, people.find(({ id }) => !id)?.open ?? 0)
    if (!all) return { text: `Every open lead has somebody who works it: see ${page}.` }
    return {
      text: [
        `**${plural(all, 'lead')}** ${pluralWord(all, 'has', 'have')} nobody yet. Give them out in ${page}.`,
        ...pointsOf(
          free,
          lead =>
            `${linkTo(work, lead)}${lead.biz && ` (${lead.biz})`}, since ${shortDay(lead.cameIn.slice(0, 10))}`,
          page,
        ),
      ].join('\n'),
      found: plural(all, 'lead'),
      isWritten: true,
    }
  },
})

/**
 * Ends today, not on the last day of the month: on 2026-03-10 it runs from 2026-03-01 to
 * 2026-03-10.
 */
const thisMonth = ({ today }: Work) => ({
  from: `${today.slice(0, 7)}-01`,
  to: today,
  label: 'this month',
})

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
    // “Move the call to Uttara Mart to Tuesday 11am” gives Uttara Mart, Tuesday and 11am. The lead
    // takes as much as it can, so a name with “to” in it stays whole and the last “to” begins the
    // day. A bare “11” without “at”, minutes or am/pm stays part of the day.
    const [, lead, day, time] = MOVE_CALL.exec(text) ?? []
    return lead && day ? { lead, day, ...(time && { time }) } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    day: needed(someDay('the day'), 'On which day?'),
    time: someForm(
      'the time of day, such as "11:00" or "3 pm"; without it, when calls begin',
      ANY_TIME_OF_DAY,
    ),
  },
  async run(work, { lead: typed, day, time: said }) {
    const lead = await oneLead(work, typed)
    const at = await callTime(work, day, said)
    // Read back from `at`, so that whoever named no time sees the one that was filled in. The cast
    // relies on `callTime` having put together a full date and time.
    const time = clockText(parseBdDateTime(at) as Date)
    return {
      acts: [
        act('legacy:apiCallLater', [lead.id, at], {
          title: `Call ${lead.name} on ${shortDay(day, true)}`,
          details: [
            { k: 'Lead', v: lead.name },
            { k: 'When', v: `${shortDay(day, true)}, ${time}` },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
        }),
      ],
      isWritten: true,
    }
  },
})

/** "Move the call to Uttara Mart to Tuesday 11am" */
const MOVE_CALL =
  /^(?:please )?(?:move|shift|push|postpone|reschedule) (?:the |my )?(?:next )?call (?:to|with) (?:the lead )?(.+) (?:to|until|till) (.+?)(?:,? ((?:at )?\d{1,2}(?:[:.]\d\d)? ?[ap]m|at \d{1,2}(?:[:.]\d\d)?|\d{1,2}:\d\d))?[\s.!]*$/i

/** Calls are made within the day's hours alone, so whoever names another time is asked again. */
async function callTime(work: Work, day: string, said: string | undefined) {
  const [start, stop] = (await openLeads(work)).callHours
  // Without a time, calls begin at 10, or at the first calling hour if that is later: a start at 9
  // gives 10:00, a start at 11 gives 11:00.
  const time = said ? timeOfDay('time', said, AFTERNOON) : clockOf(Math.max(start, 10))
  const at = `${day}T${time}:00`
  const askAgain = (why: string) => new Unclear('time', { question: `${why} At what time?`, options: [] })
  // `at` has no zone of its own, so Bangladesh's offset is added to compare it with the present
  // moment. The filled-in time is checked too: at noon, “today” without a time means 10:00, which
  // has passed, and leads to the question.
  if (work.now >= new Date(`${at}+06:00`)) throw askAgain('That time has passed.')
  // Times are compared as text, which needs two-digit hours: “9:00” would sort after “10:00”. The
  // closing hour itself still counts, so with a stop at 20, 20:00 passes and 20:30 is asked again.
  if (time < clockOf(start) || time > clockOf(stop))
    throw askAgain(`Calls are made from ${hourLabel(start)} to ${hourLabel(stop)}.`)
  return at
}

/** "At 3" is in the middle of it. */
const AFTERNOON = '14:00'

const clockOf = (hour: number) => `${String(hour).padStart(2, '0')}:00`

/**
 * `hears` is given `newLeadIn` while the module loads, before its lines are reached. That works
 * for a function declaration; as a `const` further down it would throw. The constants below are
 * read only once a skill runs or hears something.
 */
const addLead = skill({
  name: 'lead_add',
  title: 'Add a lead',
  module: 'leads',
  by: 'leads.add',
  asked: [
    'Add a new lead: {name}, phone {phone}',
    'Add {name} as a lead',
    'Create a lead for {name}',
    'Save {name} as a new lead',
    '{name} এর নামে নতুন লিড যোগ করো',
  ],
  hears: newLeadIn,
  takes: {
    name: needed(someText('their name, or that of their business'), 'What is their name?'),
    phone: needed(someText('their phone number'), 'What is their phone number?'),
    channel: someText('where they were found, as the company calls it'),
  },
  async run(work, { name, phone, channel: typed = '' }) {
    // The number is looked up before the channel is settled, so nobody is asked how they found a
    // lead who is in the list already. The first match is enough to stop.
    const [known] = await work.ask('leads.find.list', phone)
    if (known)
      return {
        text: `${phone} is the number of ${linkTo(work, known)}, who is in Leads already.`,
        isWritten: true,
      }
    const channels = await work.ask('leads.channels')
    // The typed word only picks a channel; what is saved is the company's own spelling of it. A
    // missing or unfamiliar one leads to the question, with the channels as options.
    const channel = channels.find(one => normText(one) === normText(typed))
    if (!channel)
      throw new Unclear('channel', {
        question: 'How did you find them?',
        options: channels.map(label => ({ label })),
      })
    return {
      acts: [
        act('leads.add', [{ name, phone, channel }], {
          title: `Add the lead ${name}`,
          details: [
            { k: 'Name', v: name },
            { k: 'Phone', v: phone },
            { k: 'Found by', v: channel },
            { k: 'For', v: work.me.name },
          ],
          show: { page: 'leads.list', params: {} },
        }),
      ],
    }
  },
})

/** "Notun ekta lead add koro, Nordic Knit, phone 01711223344" */
function newLeadIn(text: string) {
  // The number is cut out first, together with the words that announce it, because the name may
  // run to the end of the sentence. The example above leaves “Notun ekta lead add koro, Nordic
  // Knit”, of which “Nordic Knit” is the name. Without a number nothing is heard here.
  const [typed, phone = ''] = PHONE_IN.exec(text) ?? []
  const [wish, name = '', after = ''] = (typed && ADDS_LEAD.exec(text.replace(typed, ' '))) || []
  const called = (name || after).replace(/^[\s,:.-]+|[\s,:.-]+$/g, '')
  return wish && called ? { name: called, phone: phone.trim() } : undefined
}

/**
 * Ten to eighteen digits, spaces or hyphens, in Latin or Bangla digits and with or without a plus.
 * Shorter numbers in a sentence are therefore not taken for a phone.
 */
const PHONE_IN =
  /[\s,]*(?:(?:her|his|their) )?(?:(?:phone|mobile|number|no|ফোন|মোবাইল|নম্বর)\.?:?\s*)*(\+?[\d০-৯][\d০-৯ -]{8,16}[\d০-৯])/iu
/**
 * The name is in the first group when it stands before “as a lead”, and in the second when it
 * follows “lead”; only one of them is ever filled. The second form needs an opening word such as
 * “add” or “new”.
 */
const ADDS_LEAD =
  /^(?:please )?(?:(?:add|save|create) (.{2,80}?) as (?:an? )?(?:new )?lead|(?:(?:add|create|save|new|notun|নতুন|ekta|একটা|an?|the) )+(?:lead|লিড)(?: (?:add|jog|entry|create|save|অ্যাড|যোগ|এন্ট্রি) (?:koro|korun|koren|kore dao|করো|করুন|করেন|করে দাও))?(?: (?:called|named|for|name|নাম))?[\s,:]+(.{2,80}))[\s.]*$/iu

/** Among those that are open. */
function dueWords({ doBy, demoAt }: Lead, today: string, sales: LeadsBoot['sales']) {
  const time = parseBdDateTime(doBy)
  // Midnight stands for a day without a time, so no clock is shown for it.
  const clock = time && !doBy.endsWith('T00:00:00') ? ` at ${clockText(time)}` : ''
  const day = doBy.slice(0, 10)
  // When the lead is due at the very moment of its meeting, the company's own word for a meeting
  // goes in front.
  const what = demoAt === doBy ? `${meetingWords(sales).w} ` : ''
  // Whatever isn't before today reads “today”, so later days must be filtered out first, as
  // `callsDue` does. A time earlier today isn't late yet: only the day counts.
  return `${what}${day < today ? `late since ${shortDay(day)}` : 'today'}${clock}`
}

/**
 * The order matters: a cancelled customer is a former one whatever the stage says, and stage 7 is
 * a customer before `closed` is looked at. Otherwise an open lead shows its stage without the
 * number, so “3 · X” reads “X”.
 */
function stands(lead: Lead) {
  if (lead.cancelledOn) return 'a former customer'
  if (stageNumber(lead) === 7) return 'a customer'
  return lead.closed ? `closed: ${lead.lost}` : lead.stage.replace(/^\d · /, '')
}

/**
 * The skills aren't exported one by one, so a new one can be reached from outside only through
 * this list.
 */
export const skills = [callsDue, standing, open, unowned, sales, sellers, later, addLead]
