/*
 * Turns a request such as “Remove the note from Noor Fashion” into an act that deletes one note.
 * The patterns pull out the lead and, where quoted, some words of the note; run then finds the
 * lead, reads its history and narrows that down to a single note. Nothing is deleted in run
 * itself: it hands back an act carrying the ids of the lead and the note.
 */
import { writtenSo } from '../../assistant'
import { act, needed, skill, someName, someText, Unclear } from '../../kernel/skill'
import { linkTo, oneLead } from './find-lead'

export const deleteNoteSkill = skill({
  name: 'lead_note_delete',
  title: 'Delete a note on a lead',
  module: 'leads',
  by: 'leads.note.delete',
  deletes: true,
  asked: [
    'Delete the note on the lead {lead}',
    'Delete my note on {lead}',
    'Remove the note from {lead}',
    '{lead} এর নোটটা মুছে দাও',
    '{lead} er note ta delete koro',
  ],
  hears(text) {
    const { note, lead } = DELETES_NOTE.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    return lead ? { lead, ...(note && { note }) } : undefined
  },
  takes: {
    lead: needed(someName('name, business or phone number of the lead', ['leads']), 'On which lead?'),
    note: someText('which one, by some of its words'),
  },
  async run(work, { lead: typed, note: said }) {
    const lead = await oneLead(work, typed, { orClosed: true })
    // The act needs the id of a note, so history entries without one are dropped before anything
    // is counted.
    const notes = (await work.ask('legacy:apiHistory', lead.id)).filter(({ id }) => id)
    const meant = notes.filter(({ detail }) => said && detail.toLowerCase().includes(said.toLowerCase()))
    // Words that match no note leave all of them to choose from. With “call Monday” and “wants
    // red” on the lead, “RED” picks the second, while “blue” picks neither and both are offered.
    const [note, ...others] = meant.length ? meant : notes
    if (!note?.id)
      return { text: `There is no note on ${linkTo(work, lead)} that you can delete.`, isWritten: true }
    if (others.length)
      throw new Unclear('note', {
        question: 'Which note?',
        options: [note, ...others].slice(0, MOST).map(({ detail, at }) => ({ label: detail, hint: at })),
      })
    return {
      acts: [
        act('leads.note.delete', [lead.id, note.id], {
          title: `Delete a note on ${lead.name}`,
          details: [{ k: 'Deletes for good', v: note.detail }],
          show: { page: 'leads.lead', params: { id: lead.id } },
        }),
      ],
      isWritten: true,
    }
  },
})
const MOST = 8

const DELETES_NOTE = [
  /^(?:please |pls )?(?:delete|remove|erase) (?:the|my|that|this)? ?(?:last |newest )?note (?:["“](?<note>[^"”]+)["”] )?(?:on|from|of|about|at) (?:the )?(?:lead )?(?<lead>[^,;:?]{2,60}?)[\s.!]*$/iu,
  writtenSo(
    // "Karim bolse Noor Fashion er note ta muche dao" only tells of it
    '^(?!\\S+(?: \\S+)? (?:bol(?:e?ch?h?e|se)n?|বল(?:ে?ছে)ন?) )(?<lead>[^,;:?]{2,60}?)(?: ?(?:er|r|এর|ের|র)) (?:(?:lead|লিড)(?:er|ের)? )?(?:note|নোট)(?: ?(?:ta|টা))? (?:delete|muche|mucche|মুছে|ডিলিট) [\\p{L}\\p{M}]+[\\s.!।]*$',
  ),
]
