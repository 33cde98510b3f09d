import type { ChangeCall, ReadCall } from './call'

/** Work for later: written in the transaction that wants it, done when due, also after a restart. */
export interface Job<Data = any> {
  name: string
  /** what must wait for the world outside, before `run`; when it fails, the job is tried again later */
  prepare?(call: ReadCall, data: Data): Promise<void>
  run(call: ChangeCall, data: Data): void
}

export const job = <Data>(name: string, work: Omit<Job<Data>, 'name'>): Job<Data> => ({ name, ...work })
