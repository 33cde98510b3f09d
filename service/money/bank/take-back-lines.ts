import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { type BankLine, BankLines, Imports } from './bank-records'

/** Those of a longer statement leave by and by, and people save in between. */
const AT_ONCE = 500

interface Share {
  lines: string[]
  reason: string
  by: string
}

/** The lines of a file that was taken back leave To review. Until the last one has, `isTakenBack` tells of it. */
export function takeBackLines(call: ChangeCall, upload: string, reason: string) {
  const { place } = call.records(Imports).need(upload)
  const lines = call
    .records(BankLines)
    .findMany({ import: upload })
    .map(({ id }) => id)
  const shares = inShares(lines, AT_ONCE).map(lines => ({ lines, reason, by: call.me.id }))
  const [only, ...more] = shares
  if (more.length) call.inSteps(takeBackShare, shares, { key: place })
  else if (only) leaveOut(call, only)
}

export const takeBackShare = job<Share>('money.bank_lines_back', {
  run(call, share) {
    leaveOut(call.inNameOf(call.member(share.by) ?? refuse('Whoever took this back was erased.')), share)
  },
})

function leaveOut(call: ChangeCall, { lines, reason, by }: Share) {
  const at = call.now.toISOString()
  for (const { id, state } of call.records(BankLines).find({ id: { in: lines } })) {
    const left = state === 'waiting' && { state: 'excluded' as const, reason, by, at }
    call.records(BankLines).change(id, { ...left, withdrawn: true }, reason)
  }
}

export const isTakenBack = (call: ReadCall, line: BankLine) =>
  call.records(Imports).get(line.import)?.status === 'superseded'

export function isLeaving(call: ReadCall, place: string) {
  const steps = call.progress(takeBackShare, place)
  return steps !== undefined && steps.done + steps.failed < steps.total
}
