import { toast } from 'sonner'
import { useStep } from '../../ui/form/use-saving'
import { reloadChat } from '../data/chat-store'

/** Makes a change to a conversation and says so; true once everything shows it. */
export type ChangeChannel = (name: string, work: () => Promise<unknown>, done?: string) => Promise<boolean>

export function useChannelChange(reloadMembers: () => Promise<void>) {
  const { busy, step } = useStep()
  const change: ChangeChannel = async (name, work, done) => {
    if (!(await step(name, work))) return false
    if (done) toast.success(done)
    await Promise.all([reloadChat(), reloadMembers()])
    return true
  }
  return { busy: Boolean(busy), change }
}
