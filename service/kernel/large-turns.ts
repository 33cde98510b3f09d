import { refuse } from './refusal'

/** Milliseconds for which one keeps the next waiting: a slow line takes so little that others can come in beside it. */
const LONGEST_TURN = 5_000
/** And for which one waits at most: a proxy cuts a line on which nothing happens for a minute. */
const LONGEST_WAIT = 40_000

/** What the next of each company waits for. */
const lines = new Map<number | string, Promise<void>>()

/** Waits until nothing else very large comes in from the same company, and answers with what lets in the next. */
export async function turnToSend(who: number | string) {
  let end = () => {}
  const sent = new Promise<void>(resolve => {
    end = resolve
  })
  const before = lines.get(who)
  const all: Promise<void> = Promise.all([before, sent]).then(() => {
    if (lines.get(who) === all) lines.delete(who)
  })
  lines.set(who, all)
  if (before && !(await isOver(before))) {
    end()
    refuse('Your company is sending other large things just now. Try again in a minute.', 'wait')
  }
  setTimeout(end, LONGEST_TURN).unref()
  return end
}

const isOver = (turn: Promise<void>) =>
  new Promise<boolean>(resolve => {
    const tooLong = setTimeout(() => resolve(false), LONGEST_WAIT)
    void turn.then(() => {
      clearTimeout(tooLong)
      resolve(true)
    })
  })
