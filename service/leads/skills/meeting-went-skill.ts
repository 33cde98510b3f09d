/*
 * Turns what someone says about a meeting with a lead into a logged outcome, a note, or both.
 * Listening and reading pull the details out of the text, and run then finds the lead and weighs
 * the booked meeting against today. Only a meeting that is still open and whose day has come gets
 * a new status. Otherwise the reply says why none was logged, and what was said there is still
 * offered as a note.
 */
import { shortDay } from '../../../model/dates'
import { meetingWords } from '../../../model/leads/journey'
import { timeText } from '../../../model/time/pattern-words'
import { seenIn } from '../../kernel/as-seen'
import { act, needed, oneOf, skill, someDay, someName, someText } from '../../kernel/skill'
import { linkTo, oneLead, openLeads } from './find-lead'
import { meetingTold } from './meeting-told'
import { undoOfNote } from './undo-of-lead'

/** "Just came out of Azad's office, he wants two samples": what follows is what they said, however it was told that they met */
function toldBehind(text: string) {
  // The part before the first comma, semicolon, colon or danda must have 5 to 80 characters, and
  // what follows needs at least two words. "Met Azad, he wants two samples" gives the note "he
  // wants two samples", while "Met Azad, fine" gives nothing.
  const [, note] = /^[^,;:।]{5,80}[,;:।] (.*\S \S.*)$/su.exec(text) ?? []
  return note ? { note } : undefined
}

export const meetingWent = skill({
  name: 'lead_met',
  title: 'Log how a meeting with a lead went',
  module: 'leads',
  by: 'legacy:apiDemoStatus',
  asked: [
    'Log the meeting with the lead {lead}: {went}',
    'The meeting with the lead {lead} is done: {note}',
    'The lead {lead} did not come to the meeting',
    '{lead} লিডের সাথে মিটিং হয়েছে: {note}',
  ],
  hears: text => meetingTold(text),
  readsAll: text => meetingTold(text) ?? toldBehind(text),
  takes: {
    lead: needed(someName('name, business or phone number of a lead', ['leads']), 'Which lead?'),
    went: oneOf('whether it took place; without it, it did', {
      'it took place': ['it took place', 'happened', 'done', 'met', 'হয়েছে'],
      'they didn’t come': ['they didn’t come', 'no show', 'did not come', 'আসেনি'],
      'it wasn’t held': ['it wasn’t held', 'did not happen', 'হয়নি'],
    }),
    day: { ...someDay('the day it was on, where they say so'), isOver: true },
    note: { ...someText('what was said there'), aside: text => meetingTold(text)?.note },
  },
  async run(work, { lead: typed, went = 'it took place', day, note }) {
    const lead = await oneLead(work, typed)
    const { w } = meetingWords((await openLeads(work)).sales)
    // This answer leaves open whether the lead stayed away or the meeting was called off, so it
    // asks back. It returns before any act is built, so a note told along with it isn't written
    // either.
    if (went === 'it wasn’t held')
      return {
        text: `I logged nothing on the ${w} with ${linkTo(work, lead)}: did they not come, or was it called off? Say “${lead.name} didn’t come to the ${w}” or “cancel the ${w} with ${lead.name}”, or give it another day.`,
        isWritten: true,
      }
    const { demoAt, demoStatus } = lead
    // The stamp is cut by position: "2026-12-07T15:00:00" gives the day "2026-12-07" and the time
    // "15:00".
    const on = `${shortDay(demoAt.slice(0, 10), true)}, ${timeText(demoAt.slice(11, 16))}`
    const isOpen = ['Scheduled', 'Rebooked after no-show'].includes(demoStatus)
    // Days are compared as text, which works because year, month and day come in that order with
    // leading zeros. A meeting later today already counts as due.
    const isDue = isOpen && demoAt.slice(0, 10) <= work.today
    const show = { page: 'leads.lead', params: { id: lead.id } }
    const noted = note
      ? [
          act('legacy:apiAddNote', [lead.id, note], {
            title: `Write a note on ${lead.name}`,
            details: [
              { k: 'Lead', v: lead.name },
              { k: 'Note', v: note },
            ],
            show,
            undo: undoOfNote(lead.id, note),
          }),
        ]
      : []
    // The day that they said never picks another meeting: if it differs from the booked one, the
    // reply only names the booked day. "It wasn’t held" has already returned above, so whatever
    // isn't "it took place" is a no-show here.
    if (isDue)
      return {
        ...(day && day !== demoAt.slice(0, 10) && { text: `The ${w} that waits to be logged was on ${on}.` }),
        acts: [
          act('legacy:apiDemoStatus', [lead.id, went === 'it took place' ? 'Attended' : 'No-show'], {
            title: `Log the ${w} with ${lead.name}: ${went}`,
            details: [
              { k: 'Lead', v: lead.name },
              { k: 'Was on', v: on },
            ],
            show,
            seen: seenIn('leads.lead.get', [lead.id], { demoAt, demoStatus }),
          }),
          ...noted,
        ],
        isWritten: true,
      }
    const why = isOpen
      ? `The ${w} with ${linkTo(work, lead)} that is booked is still to come, on ${on}, and stays so.`
      : `No ${w} with ${linkTo(work, lead)} waits to be logged.`
    return noted.length
      ? { text: `${why} What they said goes into a note.`, acts: noted, isWritten: true }
      : { text: `${why} I changed nothing.`, isWritten: true }
  },
})
