import type { PresencePerson } from '../../model/kernel/live'

/** One open page telling that somebody has a record open. */
export interface PresenceReport {
  key: string
  person: { id: string; name: string }
  state: 'here' | 'typing' | 'left'
}

interface Visit {
  name: string
  seen: number
  typed: number
}

const HERE_FOR = 50_000
const TYPING_FOR = 6_000
/** Pages show four faces and count the rest; of a thousand, nobody reads the names. */
const MOST_NAMED = 100

/** Who has which record open; in memory only, as it is a hint that a restart may forget. */
export class Presence {
  private readonly records = new Map<string, Map<string, Visit>>()
  private swept = 0

  report({ key, person, state }: PresenceReport, now: number) {
    if (now - this.swept > HERE_FOR) this.sweep(now)
    const visits = this.records.get(key) ?? new Map<string, Visit>()
    this.records.set(key, visits)
    if (state === 'left') visits.delete(person.id)
    else {
      const typed = state === 'typing' ? now : (visits.get(person.id)?.typed ?? 0)
      visits.set(person.id, { name: person.name, seen: now, typed })
    }
  }

  /** The others on a record, as `viewer` sees them. */
  others(key: string, viewer: string, now: number): PresencePerson[] {
    return this.present(key, now)
      .filter(([id]) => id !== viewer)
      .slice(0, MOST_NAMED)
      .map(([id, { name, typed }]) => ({ id, name, ...(now - typed < TYPING_FOR && { typing: true }) }))
  }

  /** Many close their page without a word, on records that nobody opens again. */
  private sweep(now: number) {
    this.swept = now
    for (const key of this.records.keys()) this.present(key, now)
  }

  private present(key: string, now: number) {
    const visits = this.records.get(key)
    if (!visits) return []
    for (const [id, visit] of visits) if (now - visit.seen > HERE_FOR) visits.delete(id)
    if (!visits.size) this.records.delete(key)
    return [...visits]
  }
}
