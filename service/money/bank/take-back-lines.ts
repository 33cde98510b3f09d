import { groupBy } from '../../../model/group-by'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { type BankLine, BankLines, Imports, SharedLines } from './bank-records'

/** Those of a longer statement leave by and by, and people save in between. */
const AT_ONCE = 500

interface Share {
  lines: string[]
  reason: string
  by: string
}

/** Lines of a file, by which other statement has them as well: they stay with that one when the file is taken back. */
export function sharedWith(call: ReadCall, upload: string): Map<string, string> {
  const { place, from, to } = call.records(Imports).need(upload)
  const others = call
    .records(Imports)
    .find({ place, status: 'imported' })
    .filter(other => other.id !== upload && other.from <= to && other.to >= from)
  return new Map(
    others.flatMap(({ id }) =>
      (call.records(SharedLines).get(id)?.lines ?? []).map(line => [line, id] as const),
    ),
  )
}

/** The other lines of a file that was taken back leave To review. Until the last one has, `isTakenBack` tells of it. */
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
  const found = call.records(BankLines).find({ id: { in: lines } })
  const [first] = found
  if (!first) return
  const shared = sharedWith(call, first.import)
  for (const [other, own] of groupBy(found, ({ id }) => shared.get(id)))
    if (other) handOver(call, own, other)
    else
      for (const { id, state } of own) {
        const left = state === 'waiting' && { state: 'excluded' as const, reason, by, at }
        call.records(BankLines).change(id, { ...left, withdrawn: true }, reason)
      }
}

function handOver(call: ChangeCall, lines: Rec<BankLine>[], to: string) {
  const count = (upload: string, more: number) =>
    call.records(Imports).change(upload, { lines: call.records(Imports).need(upload).lines + more })
  count(lines[0]?.import ?? '', -lines.length)
  count(to, lines.length)
  for (const { id } of lines) call.records(BankLines).change(id, { import: to })
}

export const isTakenBack = (call: ReadCall, line: BankLine) =>
  call.records(Imports).get(line.import)?.status === 'superseded'

export function isLeaving(call: ReadCall, place: string) {
  const steps = call.progress(takeBackShare, place)
  return steps !== undefined && steps.done + steps.failed < steps.total
}
