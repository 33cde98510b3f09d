import { Held } from './held'
import { refuse } from './refusal'

const MOST_WAITING = 200
/** Bytes that a company's calls hold here until they are answered: 10,000 people may send 50 KB each at one moment. */
const MOST_HELD = 512 * 1024 * 1024

interface Line {
  answering: number
  waiting: (() => void)[]
}

/** So many calls of one session are answered at once, and the others after them: a thousand would fill the memory. */
export class Turns {
  private readonly lines = new Map<string, Line>()
  /** by the company with whose number a session begins, as it may have thousands of them */
  private readonly held = new Held()

  constructor(private readonly atOnce: number) {}

  /** Waits for a turn, and answers with what ends it. */
  async take(session: string, size = 0) {
    const company = session.replace(/\..*/, '')
    const line = this.lines.get(session) ?? { answering: 0, waiting: [] }
    if (line.waiting.length >= MOST_WAITING || this.held.of(company) + size > MOST_HELD)
      refuse('This is too much at once. Try again in a minute.', 'wait')
    this.lines.set(session, line)
    this.held.add(company, size)
    if (line.answering < this.atOnce) line.answering++
    else await new Promise<void>(resolve => line.waiting.push(resolve))
    return () => {
      this.held.add(company, -size)
      this.end(session, line)
    }
  }

  private end(session: string, line: Line) {
    const next = line.waiting.shift()
    // whoever is next takes the place
    if (next) next()
    else if (--line.answering === 0) this.lines.delete(session)
  }
}
