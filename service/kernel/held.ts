/** Bytes in the memory, by whose they are: a company's number, or an address. */
export class Held {
  inAll = 0
  private readonly sizes = new Map<number | string | undefined, number>()

  of(who: number | string | undefined) {
    return this.sizes.get(who) ?? 0
  }

  add(who: number | string | undefined, more: number) {
    const size = this.of(who) + more
    if (size) this.sizes.set(who, size)
    else this.sizes.delete(who)
    this.inAll += more
  }
}
