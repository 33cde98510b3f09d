import type { AnswerOf, ArgsOf, MethodName } from '../../model/rpc'
import { type ChangeCall, ReadCall } from './call'
import type { Company } from './company'
import { runDueJobs } from './jobs'
import type { Office } from './office'
import { inTransaction, perform } from './perform'
import { refuse } from './refusal'

/** A piece of the sample company's past. Done once, also in a company that an older build began. */
export interface SampleStep {
  key: string
  run(sample: Sample): Promise<void> | void
}

export interface Sample {
  /** today, until which the past reaches */
  now: Date
  /** Calls a method as the person with this address, at a moment of the past. */
  call<Name extends MethodName>(
    who: string,
    at: string | Date,
    fn: Name,
    ...args: ArgsOf<Name>
  ): Promise<AnswerOf<Name>>
  /** Does what no method offers. */
  inside<T>(at: string | Date, work: (call: ChangeCall) => T): T
  /** Does what became due by a moment, such as telling people. */
  until(at: string | Date): Promise<void>
}

/** Brings the sample company's past up to what this build's modules tell of it; a step that breaks off leaves nothing behind. */
export async function growSample(office: Office, company: Company, now: Date) {
  const isDone = (key: string) => company.db.get('SELECT 1 FROM counter WHERE name = ?', `sample:${key}`)
  const steps = office.modules.list.flatMap(module => module.sample ?? []).filter(step => !isDone(step.key))
  const past = { ...office, mute: true }
  for (const step of steps) {
    await company.db.longTransaction(async () => {
      await step.run(sampleOf(past, company, now))
      company.count(`sample:${step.key}`)
    })
  }
  if (steps.length) await runDueJobs(past, { company: company.number, now: now.getTime() })
  return steps.length
}

function sampleOf(office: Office, company: Company, now: Date): Sample {
  return {
    now,
    async call(who, at, fn, ...args) {
      const moment = new Date(at)
      const caller = () => {
        const read = new ReadCall(company, office, moment)
        const person = office.modules.members.byEmail(read, who) ?? refuse(`Nobody has the address ${who}.`)
        return { way: 'member', person, session: 'sample' } as const
      }
      const { data } = await perform(office, { company, caller, now: moment }, fn, args)
      return data as AnswerOf<typeof fn>
    },
    inside: (at, work) =>
      inTransaction({ company, caller: () => ({ way: 'clock' }), now: new Date(at) }, office, 'sample', work)
        .answer,
    until: async at => {
      await runDueJobs(office, { company: company.number, now: new Date(at).getTime() })
    },
  }
}
