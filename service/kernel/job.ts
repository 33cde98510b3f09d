import type { ChangeCall, ReadCall } from './call'

/** Work for later: written in the transaction that wants it, done when due, also after a restart. */
export interface Job<Data = any, Prepared = any> {
  name: string
  /** what must wait for the world outside, before `run`; when it fails, the job is tried again later */
  prepare?(call: ReadCall, data: Data): Promise<Prepared>
  run(call: ChangeCall & { prepared: Prepared }, data: Data): void
}

export const job = <Data, Prepared = unknown>(
  name: string,
  work: Omit<Job<Data, Prepared>, 'name'>,
): Job<Data, Prepared> => ({ name, ...work })
