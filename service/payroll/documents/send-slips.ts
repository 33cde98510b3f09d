/*
 * Mails the slips of a month as a job with one step for each person, and reports how far it is.
 * sendSlips queues whoever still waits once the month is approved and no earlier batch is running.
 * As steps run later, prepare decides again whether a slip is due before it makes the PDF, and run
 * then files and mails it.
 */
import { sumOf } from '../../../model/numbers'
import { NO_CHALLAN } from '../../../model/payroll/documents/challans'
import { type SlipsOrder, type SlipsState, waitsForSlip } from '../../../model/payroll/pay-documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { countedLines, currentRun, linesOf } from '../months/runs'
import { challansOf } from './challans'
import { documentToSend, sendDocument, UNAPPROVED } from './issue-document'
import { payEmailOf } from './pay-document'
import { canBeEmailed, isStillRight, lastSlip, SentSlips } from './sent-slips'

interface OneSlip extends SlipsOrder {
  profile: string
}

const orderOf = ({ profile, ...order }: OneSlip) =>
  ({ ...order, kind: 'slip', id: profile, to: '', pur: '' }) as const

const sendSlip = job<OneSlip, Awaited<ReturnType<typeof documentToSend>> | undefined>('payroll.slip', {
  async prepare(call, order) {
    const whose = { month: order.per, profile: order.profile }
    const line = countedLines(call).first(whose)
    // opened again meanwhile
    if (currentRun(call, order.per)?.status !== 'approved') return undefined
    // A slip with the right amounts is still due if it was only filed and a mail server is there
    // now.
    const slip = lastSlip(call, whose)
    if (!line || (isStillRight(slip, line) && !canBeEmailed(call, slip))) return undefined
    return documentToSend(call, orderOf(order))
  },
  run(call, order) {
    // Where prepare gave undefined, the step ends without mail or error.
    if (call.prepared) sendDocument(call, orderOf(order), call.prepared)
  },
})

export const slipJobs = [sendSlip]

export function sendSlips(call: ChangeCall, order: SlipsOrder) {
  const { people, running, isApproved } = slipsState(call, order.per)
  if (!isApproved) refuse(UNAPPROVED)
  if (running) refuse('They are on their way already.')
  const waiting = people.filter(waitsForSlip)
  if (!waiting.length) refuse('Everybody with an address has theirs.')
  // The month is the key by which slipsState finds the progress again.
  call.inSteps(
    sendSlip,
    waiting.map(({ id }) => ({ ...order, profile: id })),
    { key: order.per, tell: call.me.id },
  )
  return slipsState(call, order.per)
}

export function slipsState(call: ReadCall, month: string): SlipsState {
  const run = currentRun(call, month)
  const lines = run ? linesOf(call, run.id) : []
  // Of several slips for one profile the last stays in the map, the same one that lastSlip picks.
  const slips = new Map(
    call
      .records(SentSlips)
      .find({ month })
      .map(slip => [slip.profile, slip]),
  )
  const { total, done, failed } = call.progress(sendSlip, month) ?? { total: 0, done: 0, failed: 0 }
  // With 10 in total, 7 done and 2 failed, 9 < 10 means running; without a job, 0 < 0 doesn't.
  const running = done + failed < total
  const tax = sumOf(lines, line => line.tax)
  return {
    isApproved: run?.status === 'approved',
    people: lines.map(line => {
      const slip = slips.get(line.profile)
      const to = payEmailOf(call, line.profile)
      // The counts name nobody, so a failure is inferred: the job is over, and somebody with an
      // address has no slip.
      const hasFailed = total > 0 && !running && to && !slip
      const isThere = isStillRight(slip, line) && !canBeEmailed(call, slip)
      const outcome = isThere ? (slip?.unsent ? 'filed' : 'sent') : hasFailed ? 'failed' : ''
      return { id: line.profile, name: line.name, to, outcome }
    }),
    ...{ running, done, total },
    ...(tax > 0 && {
      deposit: { m: month, tax, ...(challansOf(call, { from: month, to: month })[month] ?? NO_CHALLAN) },
    }),
  }
}
