import { normText } from '../../../model/words'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { checkWorksLeads } from '../sight'
import { salesSetup } from './sales-setup'

const MOST = 100

/** Where sellers found leads themselves; one that is there already is told as it is written. */
export function addChannel(call: ChangeCall, typed: string) {
  checkWorksLeads(call)
  const { channels } = salesSetup.get(call)
  const known = channels.find(channel => normText(channel) === normText(typed))
  if (known) return { list: channels, label: known }
  if (!typed) refuse('Say where you found them.')
  if (channels.length >= MOST) refuse('There are plenty of these already. Choose the closest one.')
  const list = [...channels, typed]
  salesSetup.save(call, { channels: list })
  return { list, label: typed }
}
