/*
 * Answers questions about leads asked in plain words, and prepares changes to them. Each skill
 * reads the open leads through openLeads, finds a single one with oneLead, or does both. The
 * skills that only look return finished text. Those that change something return acts: the method
 * to call, its arguments, and the details that tell somebody what would happen. So no run function
 * writes to a lead itself, and the wording of an act has to match its arguments.
 */
import { addDays, daysBetween, shortDay } from '../../model/dates'
import { meetingWords } from '../../model/leads/journey'
import type { LeadsBoot } from '../../model/leads/methods'
import { timeText } from '../../model/time/pattern-words'
import { plural, pluralWord } from '../../model/words'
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
} from '../kernel/skill'
import { ANY_TIME_OF_DAY, timeOfDay } from '../kernel/time-of-day'
import { linkTo, oneLead, openLeads } from './find-lead'

const giveLead = skill({
  name: 'lead_assign',
  title: 'Give a lead to a seller',
  module: 'leads',
  by: 'legacy:apiAssign',
  asked: [
    'Give the lead {lead} to {who}',
    'Assign the lead {lead} to {who}',
    'Let {who} take care of the lead {lead}',
    '{lead} লিডটা {who} কে দাও',
    '{lead} এর লিড {who} কে দিয়ে দাও',
  ],
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    who: needed(somebody('who takes it'), 'Who takes it?'),
  },
  async run(work, { lead: typed, who }) {
    const { me } = await openLeads(work)
    // Comes before the lead is looked up, so somebody who may not hand out leads gets this answer
    // whatever name they typed.
    if (!me.admin && !me.assigner)
      return { text: 'Leads are handed out by those who run sales. Ask them to give it on.' }
    // The team list that comes with the open leads decides who can take one. Somebody found by
    // name but missing from it gets a sentence, not an act.
    const seller = me.team.find(({ id }) => id === who.id)
    if (!seller) return { text: `${who.name} has no access to Leads: an owner gives it in Roles and access.` }
    const lead = await oneLead(work, typed)
    // Without this the act would offer a change from a person to the same person.
    if (lead.owner === who.id)
      return { text: `${linkTo(work, lead)} is with ${who.name} already.`, isWritten: true }
    // Only for the details, which read for instance "Nobody → Rafi Islam". The act itself sends
    // just the new owner.
    const before = nameOf(me, lead.owner)
    return {
      acts: [
        act('legacy:apiAssign', [{ [lead.id]: who.id }, ''], {
          title: `Give ${lead.name} to ${who.name}`,
          details: [
            { k: 'Lead', v: [lead.name, lead.biz].filter(Boolean).join(', ') },
            { k: 'Who', v: `${before} → ${who.name}` },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
          // who gets it is told, and sees it from then on
          weight: 'access',
        }),
      ],
      isWritten: true,
    }
  },
})

/**
 * An empty id means that the lead has no owner. An id that isn't in the team still belongs to
 * someone, so it becomes "Somebody else" and never "Nobody".
 */
const nameOf = ({ team }: LeadsBoot['me'], id: string) =>
  team.find(one => one.id === id)?.name ?? (id ? 'Somebody else' : 'Nobody')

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
    'কোন লিডকে অনেক দিন কল করা হয়নি?',
    '{since} কোন লিডকে কল দেওয়া হয়নি?',
  ],
  takes: { since: someDays('from when on nobody called; without it, the last seven days') },
  async run(work, { since }) {
    const { leads, me, next } = await openLeads(work)
    // Without a time, on 2026-12-01 this is 2026-11-24. A range that lies ahead is turned round by
    // beginOf: with seven days between its ends, it gives 2026-11-24 too.
    const from = since ? beginOf(since, work.today) : addDays(work.today, -7)
    // Only admins are told of everybody's leads. Others hear of their own, even where openLeads
    // gave them more, such as leads without an owner.
    const seen = leads.filter(({ owner }) => me.admin || owner === me.id)
    // Never called gives an empty string, which is less than any date: such leads pass the first
    // test and sort to the top. The test on cameIn keeps out those too new to have been neglected.
    // Both comparisons are strict, so with 2026-11-24 as the start a last call on the 23rd is
    // listed and one on the 24th isn't.
    const quiet = seen
      .map(lead => ({ lead, last: lead.lastCall?.when.slice(0, 10) ?? '' }))
      .filter(({ lead, last }) => last < from && lead.cameIn.slice(0, 10) < from)
      .sort((one, other) => one.last.localeCompare(other.last))
    const page = work.link('All leads', 'leads.list')
    const whose = me.admin ? '' : ' of yours'
    if (!quiet.length)
      return {
        text: `Every open lead${whose} was called since ${shortDay(from, true)}, or is newer: see ${page}.`,
      }
    // When next is set, the sentence claims no more than the leads that are due first.
    return {
      text: [
        `${next ? 'Among those that are due first, ' : ''}**${plural(quiet.length, 'open lead')}**${whose} ${pluralWord(quiet.length, 'has', 'have')} had no call since ${shortDay(from, true)}:`,
        ...pointsOf(
          quiet,
          ({ lead, last }) =>
            `${linkTo(work, lead)}, ${nameOf(me, lead.owner)}: ${last ? `last called on ${shortDay(last, true)}` : 'never called'}`,
          page,
        ),
      ].join('\n'),
      found: plural(quiet.length, 'lead'),
      isWritten: true,
    }
  },
})

/** "For over a week" reaches back, though it reads like the week that comes. */
const beginOf = ({ from, to }: { from: string; to: string }, today: string) =>
  from < today ? from : addDays(today, -daysBetween(from, to))

const noteOnLead = skill({
  name: 'lead_note',
  title: 'Write a note on a lead',
  module: 'leads',
  by: 'legacy:apiAddNote',
  asked: [
    'Add a note to the lead {lead}: {note}',
    'Note on {lead}: {note}',
    'Write down for the lead {lead}: {note}',
    '{lead} লিডে নোট লেখো: {note}',
  ],
  // Takes the sentence apart by itself, and gives undefined unless both a lead and a note were
  // found.
  hears(text) {
    const [, lead, note] = NOTED.exec(text) ?? []
    return lead && note ? { lead, note } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    note: needed(someText('the note'), 'What does it say?'),
  },
  async run(work, { lead: typed, note }) {
    const lead = await oneLead(work, typed)
    return {
      acts: [
        act('legacy:apiAddNote', [lead.id, note], {
          title: `Write a note on ${lead.name}`,
          details: [
            { k: 'Lead', v: lead.name },
            { k: 'Note', v: note },
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
        }),
      ],
      isWritten: true,
    }
  },
})

/**
 * "Please add a note to the lead Kamal: Call after six" gives "Kamal" and "Call after six". The
 * lead can't contain a colon, so the first one ends it; the note may hold further colons and,
 * through the s flag, line breaks.
 */
const NOTED =
  /^(?:please )?(?:add|write|put|save)? ?(?:an? )?note (?:to|on|for) (?:the )?(?:lead )?([^:]{2,60}): ?(.+)$/is

const bookMeeting = skill({
  name: 'lead_meeting',
  title: 'Book a meeting with a lead',
  module: 'leads',
  by: 'legacy:apiFunnel',
  asked: [
    'Book a demo with the lead {lead} on {day} at {time}',
    'Book a meeting with the lead {lead} on {day} at {time}',
    'The lead {lead} wants to meet us on {day} at {time}',
    '{lead} লিডের সাথে {day} {time} মিটিং রাখো',
  ],
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    day: needed(someDay('the day'), 'On which day?'),
    time: needed(someForm('the time of day', ANY_TIME_OF_DAY), 'At what time?'),
  },
  async run(work, { lead: typed, day, time: said }) {
    const lead = await oneLead(work, typed)
    const { sales } = await openLeads(work)
    const { w } = meetingWords(sales)
    // Has to come out as hours and minutes, because the act appends the seconds: 2026-12-02 and
    // 11:00 become 2026-12-02T11:00:00.
    const time = timeOfDay('time', said, '14:00')
    // A lead that has a meeting already gets an "Instead of" line, so that whoever agrees sees
    // which day is given up.
    return {
      acts: [
        act('legacy:apiFunnel', [lead.id, 'demo', { at: `${day}T${time}:00` }], {
          title: `Book a ${w} with ${lead.name}`,
          details: [
            { k: 'Lead', v: lead.name },
            { k: 'When', v: `${shortDay(day, true)}, ${timeText(time)}` },
            ...(lead.demoAt ? [{ k: 'Instead of', v: shortDay(lead.demoAt.slice(0, 10), true) }] : []),
          ],
          show: { page: 'leads.lead', params: { id: lead.id } },
        }),
      ],
      isWritten: true,
    }
  },
})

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
  takes: {},
  async run(work) {
    const { target, doneToday } = await openLeads(work)
    const page = work.link('Today', 'leads.today')
    // May be negative once somebody calls more than they had to. With a target of 40, 28 calls
    // leave "12 to go", while 40 or 45 both read as reached.
    const left = target - doneToday
    return {
      text: `You made **${doneToday} of ${plural(target, 'call')}** today${left > 0 ? `: ${left} to go` : ', and reached your target'}. See ${page}.`,
    }
  },
})

export const handOutSkills = [giveLead, quietLeads, noteOnLead, bookMeeting, dayTarget]
