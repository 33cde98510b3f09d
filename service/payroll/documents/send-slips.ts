import { sumOf } from '../../../model/numbers'
import { NO_CHALLAN } from '../../../model/payroll/documents/challans'
import type { SlipsOrder, SlipsState } from '../../../model/payroll/pay-documents'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { job } from '../../kernel/job'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { currentRun, linesOf } from '../months/runs'
import { challansOf } from './challans'
import { documentToSend, sendDocument } from './issue-document'
import { addressOf } from './pay-document'

/** Who has had the slip of a month: nobody is sent it twice. */
export const SentSlips = kind<{ month: string; profile: string; to: string; at: string }>('pay_slip_sent', {
  area: 'payroll',
  columns: ['month', 'profile'],
  indexes: [['month', 'profile']],
})

interface OneSlip extends SlipsOrder {
  profile: string
}

const orderOf = ({ profile, ...order }: OneSlip) =>
  ({ ...order, kind: 'slip', id: profile, to: '', pur: '' }) as const

const sendSlip = job<OneSlip, ReceivedFile | undefined>('payroll.slip', {
  async prepare(call, slip) {
    if (call.records(SentSlips).first({ month: slip.per, profile: slip.profile })) return undefined
    return documentToSend(call, orderOf(slip))
  },
  run(call, slip) {
    const { per: month, profile } = slip
    if (!call.prepared || call.records(SentSlips).first({ month, profile })) return
    const { to } = sendDocument(call, orderOf(slip), call.prepared)
    call.records(SentSlips).add({ month, profile, to, at: call.now.toISOString() })
  },
})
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
  const sent = new Set(
    call
      .records(SentSlips)
      .find({ month })
      .map(({ profile }) => profile),
  )
  const { total, done, failed } = call.progress(sendSlip, month) ?? { total: 0, done: 0, failed: 0 }
  const running = done + failed < total
  const tax = sumOf(lines, line => line.tax)
  return {
    people: lines.map(({ profile, name }) => ({
      ...{ id: profile, name, to: addressOf(call, profile) },
      outcome: sent.has(profile) ? 'sent' : total && !running && addressOf(call, profile) ? 'failed' : '',
    })),
    ...{ running, done, total },
    ...(tax > 0 && {
      deposit: { m: month, tax, ...(challansOf(call, { from: month, to: month })[month] ?? NO_CHALLAN) },
    }),
  }
}
