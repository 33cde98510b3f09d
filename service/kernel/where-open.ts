import { Refusal } from './refusal'

/** For a part of an answer that isn't open to everybody who has the rest: nothing where it's refused. */
export const whereOpen = <Answer>(asked: Promise<Answer>) =>
  asked.catch((error: unknown) => {
    if (error instanceof Refusal) return undefined
    throw error
  })
