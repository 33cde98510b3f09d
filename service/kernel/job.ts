import type { ChangeCall, ReadCall } from './call'

/** Work for later: written in the transaction that wants it, done when due, also after a restart. */
export interface Job<Data = any, Prepared = any> {
  name: string
  /** what must wait for the world outside, before `run`; when it fails, the job is tried again later */
  prepare?(call: ReadCall, data: Data): Promise<Prepared>
  /**
   * For calls and posts, which must not go out twice: `prepare` is begun once and never again. Where no answer came, as it
   * failed or the service stopped meanwhile, `run` hears `undefined`, and what became of it is for a person to say. So it is
   * with what was due before a copy was brought back: give `later` the moment at which it was to go out.
   */
  once?: true
  /** what one key waits for, such as a slow receiver, holds up no other */
  apart?: true
  /** done also in a company that may not work just now; nothing else leaves in its name */
  always?: true
  /**
   * What becomes of all of it that was due longer ago than this, in ms, when a paused company opens again: it leaves no more,
   * as nobody expects it now.
   */
  missed?: { after: number; run(call: ChangeCall, all: Data[]): void }
  run(call: ChangeCall & { prepared: Prepared }, data: Data): void
}

/** Longer than holidays hold anything up. */
export const LONG_PAUSE = 7 * 86_400_000

export const job = <Data, Prepared = unknown>(
  name: string,
  work: Omit<Job<Data, Prepared>, 'name' | 'once'>,
): Job<Data, Prepared> => ({ name, ...work })

/** One that goes out once at most. */
export const onceOnly = <Data, Prepared>(
  name: string,
  work: { prepare(call: ReadCall, data: Data): Promise<Prepared> } & Pick<
    Job<Data, Prepared | undefined>,
    'run' | 'missed'
  >,
): Job<Data, Prepared | undefined> => ({ name, once: true, ...work })
