import unhomoglyph from 'unhomoglyph'
import { normalForm } from '../../model/normal-form'
import { hasStarted, isOnStaff } from '../../model/people/person'
import type { ReadCall } from '../kernel/call'
import { refuse } from '../kernel/refusal'
import { everyone } from './everyone'

/** Who signs, decides and is paid is read by name: whoever gives a colleague's to somebody else says that they mean it. */
export function checkNamesake(call: ReadCall, typed: string, { isMeant = false, of = '' }) {
  if (isMeant) return
  const look = lookOf(typed)
  const colleague = everyone(call).list.find(
    person => person.id !== of && isOnStaff(person) && hasStarted(person) && lookOf(person.name) === look,
  )
  if (colleague)
    refuse(
      `A colleague is called ${colleague.name} already${colleague.jobTitle && ` (${colleague.jobTitle})`}. People would take one for the other: add a middle name or an initial if you can.`,
      'namesake',
    )
}

/** What eyes take a name for: without accents, spaces and signs, each letter as the one that it looks like. */
const lookOf = (name: string) =>
  unhomoglyph(normalForm(name, 'NFKD').replace(NOTHING_TO_READ, '')).toLowerCase()

const NOTHING_TO_READ = /[^\p{L}\p{M}\p{N}]|\p{Default_Ignorable_Code_Point}|[\u0300-\u036f]/gu
