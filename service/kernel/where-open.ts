import { Refusal } from './refusal'

const CLOSED = ['forbidden', 'notfound']

/**
 * For a part of an answer that isn't open to everybody who has the rest: nothing where it's closed to them. What couldn't
 * be read is no such part: left out, it would say that nothing is there.
 */
export const whereOpen = <Answer>(asked: Promise<Answer>) =>
  asked.catch((error: unknown) => {
    if (error instanceof Refusal && CLOSED.includes(error.code)) return undefined
    throw error
  })
