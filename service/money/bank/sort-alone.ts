import type { ChangeCall } from '../../kernel/call'
import { Refusal } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { isClosed } from '../close/month-records'
import type { BankLine } from './bank-records'
import { decideLine } from './decide'
import { countPosted } from './rules'
import { suggester } from './suggest'

/** Sorts what is certain without anybody's tap; the rest waits. */
export function sortAlone(call: ChangeCall, lines: Rec<BankLine>[]) {
  let suggest = suggester(call)
  for (const line of lines) {
    const { proposal, reason, certain } = suggest(line) ?? {}
    // what is closed opens for nobody but a person
    if (!proposal || !certain || isClosed(call, line.date)) continue
    try {
      decideLine(call, line.id, proposal.decision, {}, { ...certain, reason: reason ?? '' })
    } catch (failure) {
      // such as a month that was closed: somebody sees to it
      if (failure instanceof Refusal) continue
      throw failure
    }
    if (certain.rule) countPosted(call, certain.rule)
    // what it paid isn't open any more
    if (proposal.decision.kind === 'match') suggest = suggester(call)
  }
}
