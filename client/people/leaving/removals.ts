/*
 * Builds the questions asked before somebody is taken off People, each together with the action
 * that follows a yes. The builders change nothing themselves: they return a `DeleteRequest`, and
 * its `run` goes through `remove`, which calls the server and then shows a toast. The wording
 * depends on where the person stands, while the call itself varies only in the id and in whether
 * `notReal` goes along.
 */
import { toast } from 'sonner'
import { hasStarted, type PersonStatus } from '../../../model/people/person'
import { rpc } from '../../core/rpc'
import type { DeleteRequest } from '../../ui/use-confirm-step'

interface Somebody {
  id: string
  name: string
  status: PersonStatus
  /** worked here before, and is joining again */
  returns?: true | undefined
}

const IF_HIRED =
  'If they have an offer through Hiring, it is withdrawn, and they are emailed that joining is closed.'

/** The question before somebody is deleted: for good when they never started, else only off the lists. */
export function deletionOf(person: Somebody): DeleteRequest {
  const { id, name, returns } = person
  // Tested before `hasStarted`, because somebody who is joining again has a record from earlier.
  // Whatever their status says, they must not get the text that promises everything goes.
  if (returns)
    return {
      title: `Is ${name} not coming back?`,
      body: 'They leave the joining list, and their invite link stops working.',
      kept: `They worked here before: their record stays, as it was when they left. ${IF_HIRED}`,
      action: 'Take off joining',
      // The three cases of `deletionOf` send the same call with just the id. The case picked here
      // decides the words and isn't told to the server, so a change to what the server keeps or
      // deletes needs a matching change in these texts.
      run: () => remove(id, `${name} is off joining`),
    }
  if (!hasStarted(person))
    return {
      title: `Delete ${name}?`,
      body: 'They never started, so everything goes: the invite, the joining form, and any ID, bank details and photos they uploaded. Their invite link stops working.',
      kept: IF_HIRED,
      action: 'Delete for good',
      run: () => remove(id, `${name} deleted`),
    }
  return {
    title: `Delete ${name} from People?`,
    body: "They come off the Directory and every team list, and can't sign in.",
    kept: 'Their payslips, compliance records and earnings history are kept, as the Labour Act requires. They still appear in old reports. “Taken off” on the Directory brings them back.',
    action: 'Delete from People',
    run: () => remove(id, `${name} is off the Directory`),
  }
}

export const notRealRemovalOf = ({ id, name }: Somebody): DeleteRequest => ({
  title: `Is ${name} a test or duplicate record?`,
  body: 'Only for someone who never really worked here. They come off the Directory, Roles and access and every team list, without a leaving checklist. Switch their sign-in off first in Roles and access.',
  kept: 'Nothing is deleted and nobody is emailed. The record is kept as Left, and the audit log says it was a test or duplicate. “Taken off” on the Directory brings them back.',
  action: 'Take off every list',
  // The flag is what sets this call apart from the ones in `deletionOf`.
  run: () => remove(id, `${name} is off every list`, { notReal: true }),
})

/** Somebody who was approved, and whose first day is still ahead. */
export const noShowRemovalOf = ({ id, name }: Somebody): DeleteRequest => ({
  title: `Is ${name} not coming?`,
  body: "They come off the Directory and every team list, without a leaving checklist, and can't sign in.",
  kept: 'Their record and what they signed are kept. “Taken off” on the Directory brings them back.',
  action: 'Take off every list',
  run: () => remove(id, `${name} is off every list`, { notReal: true }),
})

/**
 * The toast comes after the call has resolved. A rejected call skips it and passes the error on to
 * whoever called `run`, so nobody reads that a person is gone when the removal failed.
 */
async function remove(id: string, done: string, how?: { notReal: boolean }) {
  await rpc('people.remove', id, how)
  toast.success(done)
}
