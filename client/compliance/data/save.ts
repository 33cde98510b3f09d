import { toast } from 'sonner'
import { errorOr } from '../../core/error-texts'
import { complianceStore } from './compliance-store'

/** Does something on the service and brings the screens up to date; says "Not sent: …" and the like when it's refused. */
export async function saveOr<Answer>(
  failed: string,
  work: () => Promise<Answer>,
): Promise<{ answer: Answer } | undefined> {
  try {
    const answer = await work()
    await complianceStore.reload()
    return { answer }
  } catch (error) {
    toast.error(`${failed}: ${errorOr(error, 'Something went wrong.')}`)
    return undefined
  }
}

/** For forms, which show what went wrong themselves. */
export async function saved<Answer>(work: Promise<Answer>) {
  const answer = await work
  await complianceStore.reload()
  return answer
}
