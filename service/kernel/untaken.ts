import { Held } from './held'

/** Bytes. Half of it lets 170 people of one company take in the list of all 10,000 (3 MB) at the same moment. */
const ROOM = 1024 * 1024 * 1024
/** Any company's, however much others hold: a file of the largest size, and hundreds of pages. */
const OWN = 64 * 1024 * 1024

/** Bytes. What is smaller is never refused because too much leaves at once. */
export const LARGE = 1024 * 1024

/** A company, or those outside of it. */
export type Taker = number | string | undefined

/** People without an account have a company's room together, so that what they leave makes nobody wait who works there. */
export const outside = (company: number) => `outside ${company}`

/** Answers stay in the memory until they are taken in. Whoever has much of it here waits with the next until some have left. */
export class Untaken {
  private readonly held = new Held()

  /** Files leave half of it to the pages of the same company, and come one by one where it has much here, as each may be large. */
  hasRoom(who: Taker, isFile = false, isBegun = false) {
    const most = Math.max(OWN, ROOM - this.held.inAll)
    return this.held.of(who) <= (!isFile ? most : isBegun ? OWN / 2 : most / 2)
  }

  /** `gone` says that it was taken in, or that nobody waits for it any more. */
  add(who: Taker, size: number, gone: AbortSignal) {
    if (gone.aborted) return
    this.held.add(who, size)
    gone.addEventListener('abort', () => this.held.add(who, -size))
  }
}
