/** Bytes of all answers that wait here for slow readers: half of it lets 250 people of one company take in 1 MB each at once. */
const ROOM = 512 * 1024 * 1024
/** Any company's, however much the others hold: three files of the largest size. */
const OWN = 96 * 1024 * 1024
/** What pages ask for all the time needs no room. */
const SMALL = 64 * 1024

interface Waiting {
  whose: number | string
  size: number
  enter(): void
}

/** Large answers stay in the memory until they are taken in. Whoever has as much here as is still free waits with the next one. */
export class AnswerRoom {
  private readonly held = new Map<number | string, number>()
  private heldInAll = 0
  private waiting: Waiting[] = []

  /** Whether there is room for an answer now; then it's held until it has left. One that `must` can't be had again. */
  take(whose: number | string, size: number, must = false) {
    const own = this.held.get(whose) ?? 0
    if (!must && size > SMALL && own && own + size > Math.max(OWN, ROOM - this.heldInAll)) return false
    this.hold(whose, size)
    return true
  }

  /** Waits until `take` has room, and takes it. */
  wait(whose: number | string, size: number) {
    return new Promise<void>(enter => this.waiting.push({ whose, size, enter }))
  }

  leave(whose: number | string, size: number) {
    this.hold(whose, -size)
    this.waiting = this.waiting.filter(({ whose, size, enter }) => {
      if (!this.take(whose, size)) return true
      enter()
      return false
    })
  }

  private hold(whose: number | string, more: number) {
    const size = (this.held.get(whose) ?? 0) + more
    if (size) this.held.set(whose, size)
    else this.held.delete(whose)
    this.heldInAll += more
  }
}
