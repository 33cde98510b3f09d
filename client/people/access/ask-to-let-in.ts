import { letterDate } from '../../../model/letters/letter-texts'
import { firstName } from '../../../model/names'
import { ask } from '../../ui/ask'

/** Before somebody's sign-in is switched on; asks only whoever would stop the deletion of an account by it. */
export async function askToLetIn({ name, deletion }: { name: string; deletion?: string | undefined }) {
  return (
    !deletion ||
    ask({
      title: `Keep ${firstName(name)}’s account?`,
      body: `They asked to delete it, and their details are erased on ${letterDate(deletion)}. Once they can sign in again, nothing is erased, and we tell them by email.`,
      confirm: 'Let them sign in',
      tone: 'warn',
    })
  )
}
