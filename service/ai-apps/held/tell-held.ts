/*
 * Words the state of a held request for the app that asked. tellHeld looks the request up by id
 * for one connection, and tell picks the text by state. Telling a final state also writes to the
 * record, which is why the lookup runs inside noteDown.
 */
import { withFullStop } from '../../../model/words'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { noteDown } from '../../kernel/perform'
import type { Rec } from '../../kernel/store/kind'
import { pageAddress } from '../../notify'
import { type Connection, type Held, HeldActions } from '../records'
import { titleAsData } from '../tools/as-data'
import { ANSWER } from '../tools/catalogue'
import type { Told } from '../tools/told'
import { isOver } from './still-waiting'

/** How something ended that an app had asked for. */
export const tellHeld = (call: ReadCall, connection: Rec<Connection>, id: string): Told =>
  noteDown(call, 'ai', noting => {
    const held = noting.records(HeldActions).get(id)
    // An id of another connection gets the same answer as an unknown one, so an app learns nothing
    // about requests that aren't its own.
    return held?.connection === connection.id
      ? tell(noting, held)
      : { text: 'Nothing waits under this id.', failed: true }
  })

/** Once the app knows the end, the same request is a new one. */
export function tell(call: ChangeCall, held: Rec<Held>): Told {
  const { id, state, error = '' } = held
  const title = titleAsData(held.title)
  if (isOver(call, held))
    return { text: `${title}: nobody answered for a day, so it wasn't done.`, failed: true }
  if (state === 'waiting') return { text: waitingText(call, held) }
  // These return before isTold is set, so the same request asked again soon finds this record
  // instead of adding a second one.
  if (state === 'approved' || state === 'running')
    return {
      text: `${title}: approved, and not known to be done yet. Look in VexoKX before you ask for it again.`,
    }
  // Reached only by declined, failed and done. With isTold set, isAskedAgain is false for this
  // record.
  call.records(HeldActions).change(id, { isTold: true })
  if (state === 'declined') return { text: `${title}: they said no, so nothing was done.`, failed: true }
  if (state === 'failed') return { text: `${title}: approved, but ${withFullStop(error)}`, failed: true }
  return { text: `Approved and done: ${title}` }
}

function waitingText(call: ReadCall, { id, title }: Rec<Held>) {
  const page = pageAddress(call, 'ai')
  return `${titleAsData(title)}: not done yet. This waits for their yes in VexoKX, on their phone or at ${page}. Once they answered, use ${ANSWER} with the id ${id}.`
}
