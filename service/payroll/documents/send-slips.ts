import { sumOf } from '../../../model/numbers'
import { NO_CHALLAN } from '../../../model/payroll/documents/challans'
import type { SlipsOrder, SlipsState } from '../../../model/payroll/pay-documents'
import { netPay } from '../../../model/payroll/salary-line'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { Lines, type StoredLine } from '../months/month-records'
import { currentRun, linesOf } from '../months/runs'
import { challansOf } from './challans'
import { documentToSend, sendDocument } from './issue-document'
import { addressOf } from './pay-document'

/** Who has had the slip of a month, and what it said: nobody is sent it twice, unless their pay was put right since. */
export const SentSlips = kind<{ month: string; profile: string; to: string; at: string; said?: string }>(
  'pay_slip_sent',
  { area: 'payroll', columns: ['month', 'profile'], indexes: [['month', 'profile']] },
)

const saidOn = (line: StoredLine) => [line.total, line.tax, netPay(line)].join(' ')
const isAsSent = (line: StoredLine, { said = saidOn(line) }: { said?: string }) => said === saidOn(line)

interface OneSlip extends SlipsOrder {
  profile: string
}

const orderOf = ({ profile, ...order }: OneSlip) =>
  ({ ...order, kind: 'slip', id: profile, to: '', pur: '' }) as const

const sendSlip = job<OneSlip, ReceivedFile | undefined>('payroll.slip', {
  async prepare(call, slip) {
    return lineToSend(call, slip) && documentToSend(call, orderOf(slip))
  },
  run(call, slip) {
    const line = lineToSend(call, slip)
    if (!call.prepared || !line) return
    const { to } = sendDocument(call, orderOf(slip), call.prepared)
    const { per: month, profile } = slip
    call.records(SentSlips).add({ month, profile, to, at: call.now.toISOString(), said: saidOn(line) })
  },
})

/** Nothing where they have their slip, or aren't paid after all. */
function lineToSend(call: ReadCall, { per: month, profile }: OneSlip) {
  const line = call.records(Lines).first({ profile, month, isVoid: false })
  const sent = call.records(SentSlips).find({ month, profile }).at(-1)
  return line && !(sent && isAsSent(line, sent)) ? line : undefined
}

export const slipJobs = [sendSlip]

export function sendSlips(call: ChangeCall, order: SlipsOrder) {
  const { people, running } = slipsState(call, order.per)
  if (running) refuse('They are on their way already.')
  const waiting = people.filter(({ to, outcome }) => to && outcome !== 'sent')
  if (!waiting.length) refuse('Everybody with an address has theirs.')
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
  const sent = new Map(
    call
      .records(SentSlips)
      .find({ month })
      .map(slip => [slip.profile, slip]),
  )
  const { total, done, failed } = call.progress(sendSlip, month) ?? { total: 0, done: 0, failed: 0 }
  const running = done + failed < total
  const tax = sumOf(lines, line => line.tax)
  return {
    people: lines.map(line => {
      const { profile, name } = line
      const to = addressOf(call, profile)
      const slip = sent.get(profile)
      const hasFailed = total > 0 && !running && to && !slip
      const outcome = slip && isAsSent(line, slip) ? 'sent' : hasFailed ? 'failed' : ''
      return { id: profile, name, to, outcome }
    }),
    ...{ running, done, total },
    ...(tax > 0 && {
      deposit: { m: month, tax, ...(challansOf(call, { from: month, to: month })[month] ?? NO_CHALLAN) },
    }),
  }
}
