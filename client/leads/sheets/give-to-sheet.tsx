/*
 * Gives a lead to another member of the team, with an optional note. The note is the only state;
 * the receiver is fixed by the id in to, and their name is looked up in the team. Saving closes
 * the sheet first and then passes the new owner, the toast text and the server call to change.
 */
import { useState } from 'react'
import { firstName } from '../../../model/names'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { NoteForThem } from '../assign/note-for-them'
import { useLeads } from '../data/leads-data'
import { useLeadActions } from '../data/use-lead-actions'
import { LeadDrawer } from '../kit/lead-drawer'
import { leadKicker } from './lead-kicker'
import type { LeadSheetProps } from './sheet-props'

/** Hands a lead to a colleague, who hears of it by mail. */
export function GiveToSheet({ lead, to, open, onClose }: LeadSheetProps & { to: string }) {
  const { me } = useLeads()
  const { change } = useLeadActions()
  const [note, setNote] = useState('')
  // The name is only for the wording. What is saved is the id.
  const name = me.team.find(({ id }) => id === to)?.name ?? ''

  const save = () => {
    onClose()
    // A note of nothing but spaces becomes empty, so the toast doesn't claim that a note went
    // along.
    const text = note.trim()
    const done = `${firstName(lead.name)} given to ${name}${text ? ', with your note' : ''}.`
    // The server takes a map from lead id to new owner, here with a single entry.
    void change(lead, { owner: to }, done, () => rpc('legacy:apiAssign', { [lead.id]: to }, text))
  }

  return (
    <LeadDrawer
      open={open}
      onClose={onClose}
      kicker={leadKicker(lead, lead.biz)}
      title={`Give ${firstName(lead.name)} to ${name}`}
      label={`Give ${lead.name} to ${name}`}
      footer={<Button onClick={save}>Give to {name}</Button>}
    >
      <NoteForThem value={note} onChange={setNote} />
    </LeadDrawer>
  )
}
